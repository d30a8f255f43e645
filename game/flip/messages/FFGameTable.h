// The flip variant's table as its messages, its board and its menu see it. `FanfanGameUILayer` implements it, and the
// board on it, `FFChessBoardLayer`, the second half.
#pragma once

#include <string>

#include "game/flip/board/CXGameRule.h"

namespace game::inline ZankJQFFQ_NAMESPACE {

// The rules have changed already when the board hears of it.
class FFGameBoard {
public:
    virtual ~FFGameBoard() = default;

    virtual void DoTurnChess(stBoardPos cell) = 0;  // a piece is turned over
    virtual void TurnChessFail() = 0;               // the server has refused to
    virtual void DoMoveChess(const stChessStep& step, const FFPath& path) = 0;
    virtual void MoveChessFail() = 0;
    virtual void RefreshAllOpenChess() = 0;
    virtual void PlayGameStartTipAction() = 0;  // who begins
    virtual void SetCanStartOpen(
        bool allowed) = 0;  // the game's first flip; until then the table is presented
};

class FFGameTable {
public:
    virtual ~FFGameTable() = default;
    virtual FFGameBoard* board() = 0;  // null: it has none any more

    // --- The messages
    virtual void InitView() = 0;          // anew, as the rules have it
    virtual void InitStepDateView() = 0;  // the number of steps
    virtual void PlayGameStartAnimation() = 0;
    virtual void HideTips() = 0;
    virtual void ToastOvertimeTips(bool mine, int times) = 0;
    virtual void ToastRepeatMoveTips(bool mine, int repeats,
                                     int steps) = 0;  // the same move, in so many turns

    // --- The board and the menu
    virtual void ShowCustomTips(const std::string& text, int seconds) = 0;
    virtual void ShowGameStateTips() = 0;      // while pieces are flipped for colours
    virtual void PlayFlyLightAnimation() = 0;  // towards who begins
};

}  // namespace game::inline ZankJQFFQ_NAMESPACE
