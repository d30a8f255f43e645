/*
 * Puts the lobby into the states worth a picture and lists them by name in kHome, most with the
 * step that brings them about. A step changes the player's record and login type just long enough
 * for the lobby to redraw, taps a button, posts a notice, or calls the open lobby itself. Steps
 * can be combined, and a look drawn by seeAs lasts only until something makes the lobby draw the
 * player again.
 */
#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/broadcasts/BroadcastManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Network.h"
#include "game/notices/Players.h"
#include "game/screens/home/HomeUILayer.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Home.h"

namespace game {
namespace {

// The screen as another player would see it; I am myself again for what is drawn next.
void seeAs(LoginType type, const std::function<void(PlayerOnlineInfo&)>& change) {
    auto& players = PlayerModel::GetInstance();
    auto& accounts = LoginInfoManager::GetInstance();
    PlayerOnlineInfo& me = players.AddPlayerInfo(players.GetMyUin());
    // A full copy, since `me` refers to the model's own entry and `change` may touch any field.
    // Listeners have to redraw within post(), because the lines after it put the login type and
    // the entry back.
    const PlayerOnlineInfo known = me;
    const LoginType own = accounts.getLoginType();
    change(me);
    accounts.setLoginType(type);
    engine::notices().post(NOTIFY_ON_COIN_CHANGE);
    accounts.setLoginType(own);
    me = known;
}

void beRich(PlayerOnlineInfo& me) {
    me.strDisplayNick = "千里走单骑的老将军";
    me.llCoin = 1234567890;
    me.iDiamond = 99999;
    me.iCoupon = 100000;
    me.iVipLevel = 12;
    me.iVipValue = 4200;
    me.iZankVipFlag = 4;
    me.iAvatarCount = 1;
    me.iAvatarID = 2007030002;
}

// As on a slow line, while his profile is on its way.
void beUnknown(PlayerOnlineInfo& me) {
    // The right side is built in full before it is assigned, so dwUin survives while the other
    // fields fall back to their defaults.
    me = {.dwUin = me.dwUin};
}

void seeAllLocked() {
    seeAs(LoginType::Zank, [](PlayerOnlineInfo& me) { me.iLevel = 0; });
    tap("button_siguo");
}

void loseLine() {
    engine::notices().post(NOTIFY_ONDISCONNECTINCHOOSEPLAYSCENE);
}

// All that may be there at once, but for the guest's bubble.
void seeAllOfIt() {
    seeAs(LoginType::Zank, beRich);
    BrocastMsg::BrocastMessage message{.nBroType = 1002, .nSpeed = 5};
    message.set_szContent("恭喜 [ffd24a]千里走单骑的老将军[-] 打开红色宝箱，获得 [ff9a6b]3000金币[-]！");
    BroadcastManager::GetInstance().AddBrocastDate(message);
    tap("ImageMoreClick");
}

// The lobby is looked up when the step runs, as kHome is built before there is one. With no lobby
// open the step does nothing.
auto atHome(void (*see)(HomeUILayer& home)) {
    return [see] {
        if (auto* home = UIManager::GetInstance().GetUILayer<HomeUILayer>(UI_TYPE_HOME)) see(*home);
    };
}

const Pictures kHome = {
    "home",
    {
        {"home"},
        {"rich", [] { seeAs(LoginType::Zank, beRich); }},
        {"not known yet", [] { seeAs(LoginType::Zank, beUnknown); }},
        {"guest", [] { seeAs(LoginType::Guest, [](auto&) {}); }},
        {"four players", [] { tap("button_siguo"); }},
        {"four players, locked", seeAllLocked},
        {"more", [] { tap("ImageMoreClick"); }},
        {"all of it", seeAllOfIt, {.after = 4.5f}},
        {"ranks are offline", atHome([](auto& home) { home.OnBtnPageClick(); })},
        {"friends, were they not offline", atHome([](auto& home) {
             home.OnRankTabClick(1);
             home.find("Node_RankList")->setVisible(true);
         })},
        {"line lost", loseLine},
        {"line lost for long", loseLine, {.after = 17}},
    },
};

}  // namespace
}  // namespace game
