/*
 * Stages the VIP windows for a set of named pictures. Most entries open a window by its way with
 * fixed values; others first set up the player or the login, since the window depends on them. The
 * pages of the activity centre have no panel of their own here, so showPage gives them a place in
 * the scene.
 */
#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/items/ItemInfoCfg.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Players.h"
#include "game/screens/vip/ActivityVipPages.h"
#include "game/screens/vip/VipFastGrowUILayer.h"
#include "game/screens/vip/VipInvitationMailUILayer.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Vip.h"

namespace game {
namespace {

// The gift is copied into the function, because the one from the table's entry is gone by the time
// the picture is taken.
auto gets(DailyVipGift gift) {
    return [gift] { openScreen(ways::VipGift, gift); };
}

// To somebody who has come by Zank, and is such a member there.
auto offers(LoginType service, int member) {
    return [=] {
        PlayerModel& players = PlayerModel::GetInstance();
        players.AddPlayerInfo(players.GetMyUin()).iZankVipFlag = member;
        // The login type is changed only while the screen opens and then put back, so that later
        // pictures do not run as this service. The member flag stays as it is set; each of these
        // entries writes its own.
        const LoginType before = LoginInfoManager::GetInstance().getLoginType();
        LoginInfoManager::GetInstance().setLoginType(service);
        openScreen(ways::ZankVip);
        LoginInfoManager::GetInstance().setLoginType(before);
    };
}

// In the middle of the frame, as in the activity centre's panel.
void showPage(const engine::Own<Screen>& page) {
    const auto place = engine::make<engine::Node>();
    const engine::Size frame = engine::stage().size();
    // The page is drawn around its parent's origin, so the parent goes to the centre: in a frame
    // of 1000 by 600 that is 500, 300.
    place->setPosition({frame.width / 2, frame.height / 2});
    engine::stage().scene()->add(place, 10);
    page->ShowIn(place.get());
}

// Levels 1, 5 and 12 call for the three layouts of the level window: the ready-made number, one
// digit and two digits. The gifts cover the three kinds, and the first has no coupons, so it shows
// a single cell.
const Pictures kVip = {
    "vip",
    {
        {"what levels bring", opens(ways::VipLevels)},
        {"first level", opens(ways::VipLevel, 1)},
        {"fifth level", opens(ways::VipLevel, 5)},
        {"twelfth level", opens(ways::VipLevel, 12)},
        {"first gift", gets({.kind = 1, .growth = 15})},
        {"gift", gets({.kind = 2, .growth = 30, .coupons = 10})},
        {"double gift", gets({.kind = 3, .growth = 60, .coupons = 20})},
        {"invitation", opens(ways::VipInvitation)},
        {"invitation opened",
         [] {
             openScreen(ways::VipInvitation);
             // Posted here in place of the servers' answer, and late on purpose: the letter
             // ignores the notice until its fade-in has ended and it waits for a tap. The picture
             // is taken later still, at 3, when the opening is under way.
             engine::ticker().once(&PlayerModel::GetInstance(), "pictures", 1,
                                   [](float) { engine::notices().post(NOTIFY_ON_VIP_OPEN_MAIL_SUCCESS); });
         },
         {.after = 3}},
        {"invitation, once more", [] { openScreen<VipInvitationMailUILayer>(); }},
        {"fast growth", [] { openScreen<VipFastGrowUILayer>(); }},
        {"membership", offers(LoginType::Zank, 0)},
        {"member", offers(LoginType::Zank, 1)},
        {"super member", offers(LoginType::Zank, 5)},
        {"page of the invitation", [] { showPage(createScreen<ActivityVipInviteLayer>()); }},
        {"page of the first days",
         [] {
             // Two gifts, as many as the page has places for.
             showPage(createScreen<ActivityVipGrowLayer>(
                 std::vector<ItemCount>{{kVipGrowthItem, 100}, {kCouponItem, 50}}));
         }},
        {"clear a score", opens(ways::ClearNegScore, kClearNegScoreItem)},
        {"started by Zank", opens(ways::Startup, Platform::Zank)},
        {"started by Lurvi", opens(ways::Startup, Platform::Lurvi)},
    },
};

}  // namespace
}  // namespace game
