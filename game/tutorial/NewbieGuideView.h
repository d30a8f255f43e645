// The tutorial: a new player plays a game that is won by taking a flag, each tap shown to him by a hand. What he sees is
// the real table, without a room behind it; this screen lies above it, keeps all touches, and lets the table hear what a
// room server would have told.
//
//     openScreen(ways::Tutorial);       // NewbieModel.h knows when
//
// While it is open, `isPlayed(Play::Tutorial)`. It goes with its table, whoever closes that, and leaves nothing behind.
//
// NewbieFrames.cpp is the script, NewbieTable.h the hand at the table.
#pragma once

#include <optional>

#include "game/playing/Playing.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/tutorial/NewbieFrame.h"
#include "game/tutorial/NewbieTable.h"

namespace game {

class NewbieGuideView : public UIBaseLayer {
public:
    NewbieGuideView();

private:
    static std::span<const NewbieFrame> frames();

    void Start() override;
    void OnDestroy() override;
    void OnTouchEnded(const engine::Touch& touch) override;
    void OnImageSkipClick();
    void OnNewbieInfo();

    // --- Frame by frame
    const NewbieFrame& frame() const { return frames()[m_nCurIndex]; }
    void Play(int index);
    void PlayNext();
    void Pause(float seconds, std::function<void()> then);

    void CheckMask();
    void CheckGuideTips();
    void CheckCenterPanel();
    void CheckPointer();                  // it follows whatever it points at
    engine::Node* pointedWidget() const;  // null: the finger points at none
    std::optional<engine::Vec2> GetCurFramePointerPos() const;

    // --- What the player's taps bring about
    void EnlargeFormation();
    void CloseRules();
    void PickPiece();
    void ExchangePieces();
    void ShowWholeBoard();
    void BeginGame();
    void OfferMarks();
    void MarkFlag();
    void TakeTurn();
    void ChoosePiece();
    void TakeFlag();
    void Win();
    void GameEnd();

    std::optional<Playing> m_tutorial;
    NewbieTable m_table;
    int m_nCurIndex = 0;
    bool m_bBusy = false;  // something is shown that takes its time

    engine::Node *m_pBg = nullptr, *m_pMask = nullptr, *m_pTipsPanel = nullptr, *m_pCenterPanel = nullptr;
    engine::Node *m_pImageNext = nullptr, *m_pFinger = nullptr;
};

}  // namespace game
