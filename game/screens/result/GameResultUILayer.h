// The screen after every game: how it ended, what it brought to whom, and where to go from here.
//
// Once it has come in, it tells the player whatever else he has earned or ought to know, one thing after the other: the
// next one comes when nothing lies above the screen any more.
//
// GameOutcome.h has what it shows, ResultSum.h and ResultPlayers.h its two halves.
#pragma once

#include "game/screens/result/GameOutcome.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

struct PlayerOnlineInfo;

class GameResultUILayer : public UIBaseLayer {
public:
    GameResultUILayer() : GameResultUILayer(GameOutcome::Read()) {}

private:
    explicit GameResultUILayer(GameOutcome outcome);
    void Start() override;
    void BindExtras();
    void ShowOutcome();
    void AskForPlayers();
    void OnOpeningDone();
    void CheckNewbie();

    // --- Late answers
    void ShowPlayers();
    void UpdateInfo();
    void OnRankInfo();

    // --- What the player has earned. Each answers whether it has shown something.
    void ShowNext();
    void ShowNextSoon();
    bool ShowVelmoEvent();
    bool ShowScoreNotice();
    bool showLevelUp();
    bool ShowUnlockedLayout();
    bool showRankUp();
    bool showJunxianUp();
    bool ShowItemReward();

    // --- Buttons
    void OnBtnShareClick();
    void OnBtnReportClick();
    void OnBtnSaveClick();
    void OnGameSaved();
    void OnTouchTipsClick(engine::Widget& button, engine::TouchPhase phase);
    void OnBtnContinueClick();
    void OnBtnChangeClick();
    void ChangeFlipTable();
    void OnBtnBackClick();

    // --- The others, and the room
    bool CheckIsLeaveRoom();
    void BackToSelectRoom(int button);
    void OnLeaveRoom() { m_bLeftRoom = true; }
    void showContinueQiPao(int seat);
    void showLeaveQiPao(int seat);
    void DisableContinue();

    const GameOutcome m_outcome;
    engine::Node* m_btnContinue = nullptr;
    // Before the game; 0: not known
    int m_nOldRank = 0;
    int m_nOldPlace = 0;  // among his friends
    bool m_bKnowsMe = false;
    bool m_bLeftRoom = false;

    // --- What is still to be told
    bool m_bOpeningDone = false;
    bool m_bScoreNotice = true;
    bool m_bLayoutUnlocked = false;
    bool m_bRankUp = false;
    bool m_bJunxianUp = false;
    bool m_bItemReward = false;
};

}  // namespace game
