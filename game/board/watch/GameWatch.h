// A game to look at: simple opponents play it on the board, one game after the other. It shows what the room
// server's messages say, and nothing else.
//
//     watchGame(4);                                 // players: two or four; in place of the scene that is on
#pragma once

#include <deque>

#include "game/board/motion/MoveAnimation.h"
#include "game/board/referee/GameHost.h"
#include "game/board/view/NewChessBoardLayer.h"

namespace game {

class GameWatch : public engine::Layer {
public:
    explicit GameWatch(int players, unsigned seed = 1);
    ~GameWatch() override;

    const Referee* game() const { return host_.game(); }
    const ChessLogic& board() const { return logic_; }  // as it is shown

private:
    void update(float seconds) override;
    void begin();

    void hear(const NOTIFY_ROOM_TYPE& room);
    void hear(const NOTIFY_GAME_BEGIN& begin);
    void hear(const SHOW_SIDE_CHESS& pieces);
    void hear(const MOVE_RESULT& move);
    void hear(const NOTIFY_TIME_OUT& pass);
    void hear(const NOTIFY_GAME_OVER& over);
    void hear(const NOTIFY_GAME_END& end);
    void hear(const auto&) {}  // all else is for those who play
    void showTurn();
    void tell(std::string_view text);
    engine::Node* head(SIDE side);
    engine::Node* part(SIDE side, std::string_view name);  // of his head

    GameHost host_;
    ChessLogic logic_;
    std::deque<Frame> messages_;  // to be shown one after the other
    float wait_ = 0;              // until the last one has been seen
    std::optional<SIDE> turn_;    // once it has been seen
    int steps_ = 0;
    engine::Own<engine::Node> root_;
    std::unique_ptr<BoardTable> table_;
    engine::Own<NewChessBoardLayer> board_;
    engine::Own<MoveAnimation> moves_;
};

void watchGame(int players);

}  // namespace game
