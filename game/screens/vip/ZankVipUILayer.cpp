/*
 * Fills the membership screen and decides which of its four buttons can be seen. On start the
 * gifts from a fixed table are put into their places in the layout, then the login type and the
 * player's flag choose the buttons. A press hands the membership bound to that button to Payments.
 */
#include "game/screens/vip/ZankVipUILayer.h"

#include "game/bridge/account/LoginInfoManager.h"
#include "game/models/items/ItemInfoCfg.h"
#include "game/models/payments/Payments.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/common/ItemGrid.h"
#include "game/shell/screens/ways/Vip.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// The place is a path, since Node_1 and Node_2 occur under both gift panels and a bare name would
// be ambiguous.
constexpr struct {
    ItemCount item;
    const char* place;
} kGifts[] = {
    {{2099020001, 1}, "ImageZankVipGift/Node_1"},   {{2099020002, 1}, "ImageZankVipGift/Node_2"},
    {{2099020004, 1}, "ImageZankVipGift_0/Node_1"}, {{2099020003, 1}, "ImageZankVipGift_0/Node_2"},
    {{2007240001, kForever}, "Node_HeadFrame"},
};

// Binds the membership by value, so the returned handler can outlive this call.
auto buys(Membership membership) {
    return [membership] { Payments::GetInstance().onPayZankVip(membership); };
}

}  // namespace

ZankVipUILayer::ZankVipUILayer()
    : UIBaseLayer({.type = UI_TYPE_ZANK_VIP, .popUp = true},
                  {.layout = "UI/ZankVip/ZankVip.csb",
                   .widgets = {{"BtnClose", &ZankVipUILayer::Hide},
                               {"BtnOpenZankVip", buys(Membership::Open)},
                               {"BtnContinueZankVip", buys(Membership::Renew)},
                               {"BtnOpenZankSuperVip", buys(Membership::OpenSuper)},
                               {"BtnContinueZankSuperVip", buys(Membership::RenewSuper)}}}) {}

void ZankVipUILayer::Start() {
    for (const auto& [item, place] : kGifts) {
        const auto cell = engine::make<ItemGrid>();
        cell->SetData(viewOf(item));
        NeedChildNode(place).add(cell);
    }
    engine::setText(FindChildNode("Text_Desc3"), textOf("ZankVipDesc3"));
    CheckZankVip();
}

// Runs once, from Start, so a change of the flag shows when the screen is next started.
void ZankVipUILayer::CheckZankVip() {
    // kAny is 1 + 2 + 4, so a super member counts as a member too. Flag 4 shows both continue
    // buttons, while flag 1 shows continue and open super. Without a player record he is treated
    // as no member.
    constexpr int kSuper = 4, kAny = 7;
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    const bool canBuy = LoginInfoManager::GetInstance().getLoginType() == LoginType::Zank;
    const bool isMember = me && (me->iZankVipFlag & kAny), isSuper = me && (me->iZankVipFlag & kSuper);
    engine::show(FindChildNode("BtnOpenZankVip"), canBuy && !isMember);
    engine::show(FindChildNode("BtnContinueZankVip"), canBuy && isMember);
    engine::show(FindChildNode("BtnOpenZankSuperVip"), canBuy && !isSuper);
    engine::show(FindChildNode("BtnContinueZankSuperVip"), canBuy && isSuper);
}

}  // namespace game
