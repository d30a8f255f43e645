// The table of the tutorial. It hears events as from a room server, but there is none, and what the table asks for goes
// nowhere.
//
//     NewbieTable table;
//     table.open();
//     table.board().ScaleBoardBig();
//     table.playGame();                   // a game that has been going on for a while
#pragma once

#include "game/board/view/NewbieBoard.h"
#include "game/table/GameController.h"

namespace game {

class NewbieTable {
public:
    // On the learner's board: his engineer, and the flag that it will take.
    static constexpr Tuple kEngineer{15, 9}, kFlag{16, 9};

    void open();
    void close();                  // with all that lies above it
    GameController* find() const;  // null: it is closed
    NewbieBoard board() const { return NewbieBoard(find()->getChessBoard()); }

    void playGame();   // it's the partner's turn
    void startTurn();  // the learner's
    void takeFlag();
    void win();
};

}  // namespace game
