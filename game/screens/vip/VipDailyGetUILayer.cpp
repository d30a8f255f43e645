/*
 * Shows the day's gift at once and the way to the next level when the player's data comes. Start
 * sends the question and draws the gift without waiting; the notice then runs ShowGrowth, again
 * for each later answer. Both buttons ask anew, and only the OK button closes the window.
 */
#include "game/screens/vip/VipDailyGetUILayer.h"

#include "game/models/items/ItemInfoCfg.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Players.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/Grid.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// These are compared with the plain number in the gift, so their values 1, 2 and 3 must stay.
enum GiftKind { kFirst = 1, kEveryDay, kDouble };

PlayerModel& players() {
    return PlayerModel::GetInstance();
}

void askForMe() {
    using namespace LogicSvc_PersonalInfo;
    players().ReqPersonalInfo(players().GetMyUin(), BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_PLAYER_INFO);
}

const char* layoutOf(int kind) {
    return kind == kFirst ? "UI/VipUI/VipDailyGetLayer2.csb" : "UI/VipUI/VipDailyGetLayer.csb";
}

}  // namespace

VipDailyGetUILayer::VipDailyGetUILayer(const DailyVipGift& gift)
    : UIBaseLayer({.type = UI_TYPE_VIP_DAILY_GET, .popUp = true},
                  {.layout = layoutOf(gift.kind),
                   .widgets = {{"Button_jiasu", &VipDailyGetUILayer::OnBtnSpeedUp},
                               {"Button_ok", &VipDailyGetUILayer::OnBtnOk}},
                   .notices = {{NOTIFY_GET_PLAYER_INFO, &VipDailyGetUILayer::ShowGrowth}},
                   .timelines = {{"", "UI/VipUI/Gift.csb", "once", false},
                                 {"FileNode_1", "EffectCsb/effect_shuxian_green.csb"}}}),
      m_gift(gift) {}

void VipDailyGetUILayer::Start() {
    askForMe();
    ShowGift();
}

void VipDailyGetUILayer::ShowGift() {
    constexpr float kStep = 150, kLeft = 24, kHeight = -50;
    std::vector<ItemCount> items = {{kVipGrowthItem, m_gift.growth}, {kCouponItem, m_gift.coupons}};
    // What the gift does not contain gets no cell: 15 growth and no coupons leave one.
    std::erase_if(items, [](const ItemCount& item) { return item.count <= 0; });
    const int count = int(items.size());
    // Must come before the loop, which fills m_cells up to this count.
    EnsureGridCount(FindChildNode("Node_item"), m_cells, count);
    for (int i = 0; i < count; ++i) {
        ItemView view = viewOf(items[i], true);
        view.isDouble = m_gift.kind == kDouble;
        m_cells[i]->SetData(view);
        // Keeps the group around the same middle whatever its size. Two cells stand at -126 and
        // 24, a single one at -51, halfway between; dividing as float keeps the half that this
        // needs.
        m_cells[i]->setPosition({kLeft + kStep * (float(i) - float(count) / 2), kHeight});
    }
}

// Higher levels are far apart; nobody is told how far.
void VipDailyGetUILayer::ShowGrowth() {
    constexpr int kLast = 4;
    const PlayerOnlineInfo* me = players().GetMyInfo();
    // Levels 0 to 4 get a text, so the last level named as the next one is 5.
    if (!me || me->iVipLevel < 0 || me->iVipLevel > kLast) return;
    const int next = me->iVipLevel + 1;
    const auto *from = players().GetVipGrowthCfg(me->iVipLevel), *to = players().GetVipGrowthCfg(next);
    if (!from || !to) return;
    // The table holds growth from the very beginning, while iVipValue is measured against the
    // stretch between two levels. With 100 and 300 in the table 200 are needed, and a value of 50
    // leaves 150 missing. A value beyond the stretch gives 0, never less.
    const int needed = to->iGrowth - from->iGrowth;
    const int missing = me->iVipValue < needed ? needed - me->iVipValue : 0;
    engine::setText(FindChildNode("Text_1"), textOf("VipDailyGetTips", {missing, next}));
}

void VipDailyGetUILayer::OnBtnSpeedUp() {
    openScreen(ways::Recharge, RECHARGE_TAB_DIAMOND);
    askForMe();
}

void VipDailyGetUILayer::OnBtnOk() {
    const PlayerOnlineInfo* me = players().GetMyInfo();
    // Only the first gift goes on to the window of the new level, and only if the player is known
    // to have one. The test for me here also covers its use in the next line.
    const bool isNew = m_gift.kind == kFirst && me && me->iVipLevel >= 1;
    if (isNew && FeatureSwitches::GetInstance().m_bVipOn) openScreen(ways::VipLevel, me->iVipLevel);
    askForMe();
    Hide();
}

}  // namespace game
