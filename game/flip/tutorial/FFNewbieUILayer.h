// The tutorial of the flip variant: the learner wins a game against a girl, each touch shown to him by a hand. What he
// sees is the real table, without a room behind it. This screen lies above it and keeps all touches; FFTutorScript.h has
// what happens.
//
//     FFNewbieUILayer::Open(FFNewbieUILayer::kFirstStep);
#pragma once

#include "game/flip/table/FanfanGameUILayer.h"
#include "game/flip/tutorial/FFTutorScript.h"
#include "game/playing/Playing.h"

namespace game {

class FFNewbieUILayer : public UIBaseLayer {
public:
    static constexpr int kFirstStep = 2, kLastStep = 38;  // the reward

    static void Open(int step);  // with the table below it
    explicit FFNewbieUILayer(int step);

private:
    void Start() override;
    void OnDestroy() override;

    // --- The table
    static void seatPlayers();
    FanfanGameUILayer* table() const;
    FFChessBoardLayer* board() const;

    // --- Step by step
    void PlayTutorStep(int step);
    void PlayNextTutorStep() { PlayTutorStep(m_nCurStep + 1); }
    void ShowTutorTips(std::string_view tip);
    void waitForTouch(const FFTutorStep& step);
    void ShowHandAnimation(stBoardPos cell);
    void HideHandAnimation();

    void BeginGame();
    void Play(const FFTutorAction& action);
    void OpenGameChess(const FFTutorAction& flip);
    void MoveGameChess(const FFTutorAction& move);
    void ResolveSides();
    void PlayWinAnimation();

    // --- The reward
    void ShowFinishUI();
    void OnBtnFinishAgain();
    void OnBtnFinishQuickStart();

    std::optional<Playing> m_upright{Play::FlipVariant};
    const bool m_bExpertStart;  // he knows the game already
    int m_nCurStep;
    engine::Node *m_nodeTips = nullptr, *m_imgClick = nullptr;
};

}  // namespace game
