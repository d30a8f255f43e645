// How the table looks, as GameController asks for it; GameLayer draws it. The view decides nothing: names, faces and
// ranks come from the models, and what the player touches goes back as one of the `TableActions`. So a test can play a
// whole game with a notebook in the view's place.
//
// Seats are those of the drawn table: 0 is mine, then top, left, right. A seat that the room doesn't have shows nothing.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/Scene.h"
#include "game/board/view/NewChessBoardLayer.h"

namespace game {

// What the player can do at the table. Each asks first whether it is possible now.
class TableActions {
public:
    virtual ~TableActions() = default;

    // --- Before the game
    virtual void OnBtnGameStart() = 0;
    virtual void OnBtnChessLayout() = 0;       // chooses a formation
    virtual void OnBtnGroupPlayerReady() = 0;  // ready to play along with the friend at the table
    virtual void OnBtnInviteFriendClick() = 0;

    // --- In the game
    virtual void OnBtnSkip() = 0;  // passes
    virtual void OnBtnGiveUp() = 0;
    virtual void OnBtnForPeace() = 0;                    // offers a draw
    virtual void OnBtnAutoPass() = 0;                    // no longer passes by himself
    virtual void OnBtnOpenRecordChessOpt(int seat) = 0;  // counts the pieces that this side has lost

    // --- At any time
    virtual void OnBtnQuit() = 0;
    virtual void OnBtnChat() = 0;
    virtual void OpenPlayerInfoView(int seat) = 0;
};

class TableView : public engine::Layer {
public:
    enum class StartButton { Start, GroupReady, GroupWaits };  // GroupWaits: pressed, the friend hasn't yet
    enum class Button { Pass, Surrender, Draw };
    enum class HeadTag { Offline, Dead, Surrendered, RanAway };

    // --- The table
    virtual void InitUI(NewChessBoardLayer& board,
                        const std::string& roomName) = 0;  // all anew, for the next game
    virtual void SwitchPanelByState(bool playing) = 0;     // the buttons of the game, or those before it
    virtual void PlayGameStartAnimation() = 0;
    virtual void PlayGameEndTipAction(int result) = 0;  // 0 drawn, 1 won, 2 lost; until it is stopped
    virtual void StopGameEndTipAction() = 0;

    // --- Buttons
    virtual void showStartButton(StartButton button) = 0;
    virtual void Set3ButtonEnable(Button button, bool enable) = 0;
    virtual void setPassButtonNumber(int left) = 0;
    virtual void ShowAutoSkip(bool show) = 0;  // that he passes by himself, and how to end it
    virtual void waitForAnswer(bool waits) = 0;  // to a draw, or to the wish to give up
    virtual void lockButtons(bool lock) = 0;   // while the board is enlarged

    // --- The people
    virtual void InitPlayerHeadView() = 0;  // who sits where, anew from the models
    virtual void ShowHeadTag(int seat, HeadTag tag) = 0;
    virtual void HideHeadTag(int seat) = 0;
    virtual void showOfflineMark(int seat, bool offline) = 0;
    virtual void addReadyTips(int seat) = 0;
    virtual void removeReadyTips() = 0;
    virtual engine::Node* getHeadbgSpriteBySeat(int seat) const = 0;
    virtual engine::Node* getEmojiRoot(int seat) const = 0;

    // --- Clocks and counters. None: nothing is shown.
    virtual void showStepClock(int seat, std::optional<int> secondsLeft) = 0;  // of 20
    virtual void updateStepCountLabel(std::optional<int> steps) = 0;
    virtual void showRoundTimer(std::optional<int> secondsLeft) = 0;  // until the next game begins by itself
    virtual void waitOtherPlayersJoin(bool waits) = 0;                // for the others' wish to play again
    virtual void showReconnectTips(std::optional<int> secondsLeft) = 0;  // swallows all touches
};

// Gives the controller its view: launch names GameLayer, a test its notebook.
using MakeTableView = engine::Own<TableView> (*)(TableActions& actions);

}  // namespace game
