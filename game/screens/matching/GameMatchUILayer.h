// The search for who will play, between the start button and the game: the player's own head, changing heads in the
// places of those who are still unknown, what a game costs here, and for three seconds a way back. Where nothing more is
// heard of the search, the way opens again, and leads out of the room.
//
// The tables open it by its way and tell it of the game: see game/models/room/MatchingScreen.h.
#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/models/room/MatchingScreen.h"
#include "game/settings/player/PlayerOnlineInfo.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class VipLevelNode;

// A player's place on the screen.
struct MatchSeatView {
    engine::Node *head = nullptr, *effect = nullptr;  // the effect goes round a head that is still unknown
    engine::Text *name = nullptr, *level = nullptr;
    VipLevelNode* vip = nullptr;

    void Show(const PlayerOnlineInfo& player);
    void Empty();
};

class GameMatchUILayer : public UIBaseLayer, public MatchingScreen {
public:
    GameMatchUILayer();

    void ShowMatchSuccess(std::function<void()> then) override;
    void Hide() override;

private:
    void Start() override;
    void InitControls();
    void RefreshView();

    // --- The search
    void PlayMatchEffect();
    void PlayTipsAnimation();
    void updateRandomHead();
    void CloseBackButton();
    void WaitForNews();
    void OpenWayOut();
    void OnBtnGoBackClick();

    // --- Its end
    void OnGameIsOver();
    void CheckPlayerInfos();
    bool KnowsAll() const;
    void ShowMatchPlayerEffect();

    std::vector<MatchSeatView> m_seats;  // as they are numbered at the table: mine, then top, left, right
    std::size_t m_unknown = 1;           // the first whose player is searched for
    engine::Node *m_imgBack = nullptr, *m_btnBack = nullptr;
    engine::Text* m_txtFee = nullptr;
    engine::Own<engine::Reel> m_timeline;
    std::function<void()> m_successCallback;
    int m_checkCount = 0;
    bool m_isOverdue = false;
};

}  // namespace game
