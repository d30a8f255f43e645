// A stored game, seen step by step on a board of its own.
//
//     openScreen<ReviewBoardUILayer>(record, *game);
//
// While a step is shown, its move is made before the player's eyes, or he reads what has happened. It closes when he enters
// a room.
#pragma once

#include "engine/ui/Slider.h"
#include "game/board/motion/MoveAnimation.h"
#include "game/board/view/NewChessBoardLayer.h"
#include "game/models/replays/ReviewFileOneGame.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class ReviewBoardUILayer : public UIBaseLayer {
public:
    ReviewBoardUILayer(const ReviewFileSummaryRecord& record, ReviewFileOneGame game);

private:
    void Start() override;
    void OnDestroy() override;
    void InitHeadBySeat(int seat);

    // --- The player's fingers
    void OnBtnExit();
    void OnBtnPlay();
    void OnBtnPause();
    void OnBtnPre();
    void OnBtnNext();
    void sliderEvent(const engine::Slider& slider, bool released);
    void updateButtonState();  // one step at a time

    // --- The steps
    int total() const { return int(m_game.steps.size()); }
    void updateGameReviewData();  // time has passed
    void ShowStep(int step);      // -1: how it all began; beyond the last: nothing new
    void UpdateStepNum(int count);
    void Lay(const ChessLogic& board);
    void Stop();
    void ShowEvent(const GAME_STATUS_x& event);

    const ReviewFileSummaryRecord m_record;
    const ReviewFileOneGame m_game;
    const std::vector<ChessLogic> m_boards;  // before each step, and after the last
    ChessLogic m_logic;
    engine::Own<NewChessBoardLayer> m_board;
    engine::Own<MoveAnimation> m_moves;
    int m_NowIndex = -1;  // the step that is shown

    engine::Node *m_btnPlay = nullptr, *m_btnPause = nullptr, *m_btnPre = nullptr, *m_btnNext = nullptr;
    engine::Node *m_txtShortStepNum = nullptr, *m_txtStepNum = nullptr;
    engine::Slider* m_slider = nullptr;
};

}  // namespace game
