// The rules that only the server knows: who wins a fight, who is out, when the game is over.
//
//     Referee game(ROOM_SIGUO_ANQI);
//     for (SIDE side : game.sides()) game.lay(side, layout);
//     game.begin(0);
//     for (const Notice& notice : game.move(0, from, to)) ...    // to be told to everybody, in this order
//
// Cells are the server's, and coins are counted in stakes. What the rules forbid changes nothing and gives no notices.
#pragma once

#include <array>
#include <span>
#include <variant>
#include <vector>

#include "game/board/messages/GameEvents.h"
#include "game/board/model/ChessLogic.h"

namespace game {

using Notice = std::variant<MOVE_RESULT, NOTIFY_TIME_OUT, NOTIFY_GAME_OVER, SO_MSG_INFO, NOTIFY_GAME_END>;
using Notices = std::vector<Notice>;

class Referee {
public:
    static constexpr int PassesToLose = 5;
    static constexpr int QuietMovesToDraw = 70;  // without a fight
    static constexpr int QuietMovesToWarn = 65;

    explicit Referee(GameRoomType room);
    Referee(const Referee&) = delete;
    Referee& operator=(const Referee&) = delete;

    std::span<const SIDE> sides() const { return board_.sides(); }

    bool lay(SIDE side, const Layout& layout);  // before the game
    void begin(SIDE first);

    Notices move(SIDE side, WndCell from, WndCell to);
    Notices pass(SIDE side, bool timedOut);
    void welcomeBack(SIDE side) { missedTurns_[side] = 0; }
    Notices leave(SIDE side, GAME_OVER_TYPE how);
    Notices draw();  // agreed upon

    bool isRunning() const { return running_; }
    SIDE sideToMove() const { return turn_; }
    bool isIn(SIDE side) const { return side < SideCount && in_[side]; }
    int steps() const { return steps_; }  // as the tables count them: moves, passes and players that went out
    int passes(SIDE side) const { return passes_[side]; }

    // All that is known of a piece, and where pieces may go. Its cells are the server's.
    const ChessLogic& board() const { return board_; }
    std::optional<WndCell> flagOf(SIDE side) const;

    // The position as the side may see it: in an open game all of it, else the others' pieces face-down.
    GAME_CONTEXT_DATA contextFor(SIDE side, bool isOpen = false) const;
    SHOW_SIDE_CHESS piecesOf(SIDE side) const;  // in the order of the formation
    const std::vector<CHESS_TYPE>& killsOf(SIDE side) const { return kills_[side]; }
    NOTIFY_SCORE scoreOf(SIDE side) const;
    static NOTIFY_GAME_END defeatOf(SIDE side);  // what it costs him, whatever becomes of the others

private:
    bool canMoveAny(SIDE side) const;
    SIDE after(SIDE side) const;
    void remove(SIDE side, GAME_OVER_TYPE how, Notices& notices);
    void end(bool drawn, Notices& notices);
    Notices settled(Notices notices);

    ChessLogic board_;
    std::array<bool, SideCount> in_{};
    std::array<bool, SideCount> flagShown_{};
    std::array<int, SideCount> passes_{}, missedTurns_{};  // the latter since he was last there
    std::array<std::vector<CHESS_TYPE>, SideCount> kills_;
    bool running_ = false;
    SIDE turn_ = 0;
    int steps_ = 0;
    int moves_ = 0;
    int quietMoves_ = 0;
};

}  // namespace game
