// A simple player who makes legal moves. He knows what a player at the table knows: his own pieces, what the
// server tells everybody, and what fights have shown of the others' pieces.
//
//     Opponent player(2, DefaultLayout, ROOM_DANTIAO_ANQI, seed);
//     player.begin();
//     player.hear(notice);                       // every one of the game
//     if (auto move = player.choose()) game.move(2, move->from, move->to);
#pragma once

#include <random>

#include "game/board/referee/Referee.h"

namespace game {

class Opponent {
public:
    struct Move {
        WndCell from, to;
    };

    Opponent(SIDE side, const Layout& layout, GameRoomType room, unsigned seed);
    Opponent(const Opponent&) = delete;
    Opponent& operator=(const Opponent&) = delete;

    void begin();
    void hear(const Notice& notice);
    std::optional<Move> choose();  // none when he cannot move

private:
    // What is known of another player's piece.
    struct Hint {
        int strength = 0;  // at least; an engineer has 1, a marshal 9
        bool hasMoved = false;
    };

    void hear(const MOVE_RESULT& move);
    double worth(const Chess& mine, Tuple to);
    double attackWorth(const Chess& mine, const Chess& other);
    double distanceToFlags(Tuple from) const;

    ChessLogic board_;
    SIDE side_;
    Layout layout_;
    std::array<Hint, CellCount> hints_{};
    int quietMoves_ = 0;  // the longer nobody fights, the bolder he gets
    std::mt19937 random_;
};

}  // namespace game
