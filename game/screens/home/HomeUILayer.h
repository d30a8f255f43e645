// The lobby: who the player is and what he owns, the ways into the games, and the buttons to everything else.
//
// A list of rooms hides it instead of closing it, and `openScreen(ways::Home)` brings it back.
//
// LobbyReconnect.h has what is seen while the line is down, FirstWinPlaque.h the plaque under the player's name,
// ActivityButtons.h those that glow, RankPanel.h what is offline.
#pragma once

#include <optional>

#include "game/notices/Friends.h"
#include "game/notices/Players.h"
#include "game/playing/Playing.h"
#include "game/screens/home/ActivityButtons.h"
#include "game/screens/home/FirstWinPlaque.h"
#include "game/screens/home/LobbyReconnect.h"
#include "game/screens/home/RankPanel.h"
#include "game/settings/player/PlayerOnlineInfo.h"

namespace game {

class VipLevelNode;

class HomeUILayer : public UIBaseLayer {
public:
    HomeUILayer();

    void ComeBack();  // shown, listening and up to date again
    void InitView();  // what is known of the player now

    // --- Buttons that a task may press for the player.
    void OnBtnFanfanClick();
    void OnBtnMatchClick();
    void OnBtnAnqiClick();
    void OnBtnMingqiClick();
    void OnBtnDantiaoClick();
    void PlayNodeRight2Animation();
    void OnBtnPageClick();  // offline
    void OnRankTabClick(int tab) { m_ranks->OnRankTabClick(tab); }

private:
    void Start() override;
    void OnDestroy() override;

    // --- Building
    void PlayAllAnimation();
    void OnFrameChanged();

    // --- The player
    void ShowActivities() { showActivityButtons(*m_pRootNode); }
    void ShowMyself(const PlayerOnlineInfo* me);
    void RefreshLockView(const PlayerOnlineInfo* me);
    void CheckZankVip(const PlayerOnlineInfo* me);
    void CheckZankLRVStartup();
    void ResetMoreButtonSize();

    // --- Ways into the games
    void OnBtnSiguoClick();
    void OnBtnRightPageClick();
    void EnterFourPlayers(std::int32_t scene, std::int32_t roomType);
    void WaitBehind(bool hasOpened);

    // --- Other buttons
    void OnBtnMoreClick();
    void OnBtnHeadClick();
    void ShowToast(std::string_view text);

    // --- What the servers are asked for, and what they tell
    void DelayReq();
    void OnLoadMyInfo();
    void AskServerTime();
    void OnMatchEntrance();
    void UpdateMailRedPoint();
    void OnGetTaskList();
    void OnNoticeLoad();
    void OnPaySuccess();
    void onSendCoinCallBack(const CoinsSent& answer);
    void loadRankDataCompleted() { m_ranks->loadRankDataCompleted(); }
    void UpdateRankInfo(const HeadPicture& picture);
    void OnShareSuccess();
    void OnShareError(int why);
    void ShowReconnectTips() { m_reconnect->ShowReconnectTips(); }
    void NotifyReConnSuccess() { m_reconnect->NotifyReConnSuccess(); }
    void OnCheckMyInfoTimer1();
    void OnCheckMyInfoTimer2();

    std::optional<FirstWinPlaque> m_firstWin;
    std::optional<RankPanel> m_ranks;
    engine::Own<LobbyReconnect> m_reconnect = engine::make<LobbyReconnect>();
    VipLevelNode* m_pVip = nullptr;
    engine::Node *m_pPage1 = nullptr, *m_pPage2 = nullptr, *m_pMore = nullptr;
    std::optional<Playing> m_amongRooms;
    bool m_bEntering = false;     // the panels still move
    bool m_bNoticeAsked = false;  // a notice without a version would be asked for again and again
};

}  // namespace game
