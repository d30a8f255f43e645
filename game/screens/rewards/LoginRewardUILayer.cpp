/*
 * Draws the sign-in screen from the day numbers and reward table of the model, sends the claim,
 * and leads the player through the prizes. Start fills everything once; the notices then refresh
 * single parts. A claim goes to the model, whose notice calls rewardCompleted, and that opens the
 * item screen with the prizes of the day. When the player confirms them, the item screen calls
 * OnPrizesTaken, which either closes this screen or shows the prizes of the month first.
 * m_bRewarded tells such a confirmation from one for things that came from elsewhere.
 */
#include "game/screens/rewards/LoginRewardUILayer.h"

#include <map>
#include <ranges>

#include "engine/loop/Ticker.h"
#include "game/bridge/account/AdsUtils.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/log/Log.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Players.h"
#include "game/notices/Questions.h"
#include "game/notices/Tasks.h"
#include "game/screens/common/ItemGrid.h"
#include "game/screens/common/ItemTipsLayer.h"
#include "game/screens/common/PlayerCard.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;
using ZIVOLoginReward::CMD_ID;

// The gifts are rows 10 to 16 of the reward table, one for each day of the week.
constexpr int kDays = 7, kFirstGift = 10;
// The boxes follow as rows 17 to 21; the day each belongs to is in its row, not in its number.
constexpr int kBoxes = 5, kFirstBox = 17;
constexpr int kMostThings = 2;                // that have a place in one gift or box
constexpr int kZankGift = 70;                 // and the day of the week
constexpr float kBeforeMonth = 0.2f;          // seconds between the two kinds of prizes
constexpr int kFromLurvi = 4, kFromZank = 2;  // bits of iPlatformLogin

LoginRewardModel& rewards() {
    return LoginRewardModel::GetInstance();
}

const PlayerOnlineInfo* myInfo() {
    return PlayerModel::GetInstance().GetMyInfo();
}

// Both must hold: he logged in through the service this time, and his info has its bit set.
// Without info the answer is no.
bool cameFrom(LoginType service, int bit) {
    const PlayerOnlineInfo* me = myInfo();
    return LoginInfoManager::GetInstance().getLoginType() == service && me && (me->iPlatformLogin & bit) != 0;
}

// "7天", "3局", "永久"; nothing for what is only counted
std::string lengthOf(const TItemInfoCfg& item, std::int32_t count) {
    if (item.isTimed()) return ItemModel::GetItemAndCountName(item.iItemID, count);
    // A score card takes its unit from its market offer. Without an offer it is treated like a
    // thing that is only counted.
    const TMarketCfg* offer = MyPropertyStoreManager::GetInstance().GetMarketCfgByID(item.iItemID);
    return item.iType == ITEM_TYPE_SCORE_CARD && offer ? std::to_string(count) + offer->szUnit : "";
}

// "800", "3天", "800+1"
std::string amountsOf(const TPackageRewardCfg& package) {
    std::string amounts;
    for (const auto& [id, count, text] : package.rewards | std::views::take(kMostThings)) {
        const TItemInfoCfg* item = ItemModel::GetItemCfg(id);
        if (!amounts.empty()) amounts += "+";
        // An item that is not in the table still gets its plain number.
        amounts += item && item->isTimed() ? lengthOf(*item, count) : std::to_string(count);
    }
    return amounts;
}

// Lights up what belongs to today.
void light(engine::Node* frame, const char* file) {
    show(frame, true);
    engine::play(frame, file, "loop", true);
}

// One that brings nothing is as good as none.
const TPackageRewardCfg* findPackage(std::int32_t number) {
    const TPackageRewardCfg* package = LoginRewardModel::GetLoginRewardCfg(number);
    // Callers take rewards.front() without a check of their own, so a package with an empty list
    // must not get through.
    return package && !package->rewards.empty() ? package : nullptr;
}

// Of two things both are shown, smaller.
void showThings(engine::Node* place, std::string_view single, const TPackageRewardCfg& package,
                std::int32_t item) {
    const auto& things = package.rewards;
    const bool areTwo = things.size() > 1;
    show(engine::find(place, single), !areTwo);
    show(engine::find(place, "Two"), areTwo);
    // The picture need not be that of things[0]: showMonthAct passes the first of itemIDs if the
    // package has any.
    engine::setPicture(engine::find(place, single), itemPicture(item));
    // Past this line there are at least two things, so things[1] exists. A third would not be
    // drawn.
    if (!areTwo) return;
    engine::setPicture(engine::find(place, "Two/First"), itemPicture(things[0].iItemID));
    engine::setPicture(engine::find(place, "Two/Second"), itemPicture(things[1].iItemID));
}

// Splits the one prize list of the model in two. With false it gives everything that is not a
// prize of the month, whatever its source.
std::vector<ItemCount> prizes(bool ofMonth) {
    std::vector<ItemCount> items;
    for (const auto& prize : rewards().getPrizeList())
        if ((prize.iSrcType == LoginRewardModel::kMonthPrize) == ofMonth)
            items.push_back({prize.iID, prize.iPara});
    return items;
}

}  // namespace

LoginRewardUILayer::LoginRewardUILayer()
    : UIBaseLayer({.type = UI_TYPE_LOGIN_REWARD, .popUp = true},
                  {.layout = "UI/LoginRewardUI/LoginReward.csb",
                   .widgets = {{"btn_reward", &LoginRewardUILayer::OnBtnRewardClick},
                               {"btn_close", &LoginRewardUILayer::OnBtnCloseClick},
                               {"AdsCheckBox", [this](bool selected) { m_bAds = selected; }}},
                   .notices = {{NOTIFY_LOGINREWARD_GET, &LoginRewardUILayer::rewardCompleted},
                               {NOTIFY_LOGINREWARD_REFRESH_PLATFORM, &LoginRewardUILayer::ShowLRV},
                               {NOTIFY_ON_QUESTION, &LoginRewardUILayer::EnableReward}}}) {}

void LoginRewardUILayer::Start() {
    // The switch gives the first value; after that the checkbox sets m_bAds, and OnBtnRewardClick
    // reads it at the moment of the press.
    m_bAds = FeatureSwitches::GetInstance().m_bLoginRewardAds;
    show(FindChildNode("AdsRewardNode"), m_bAds);
    engine::setSelected(FindChildNode("AdsCheckBox"), true);
    EnableReward();
    showBar();
    showMonthAct();
    showWeekReward();
    ShowLRV();
    ShowZankTQ();
    CheckZankVip();
}

// --- what there is

// Today counts for the bar as soon as it can be claimed, for the number when that is done.
void LoginRewardUILayer::showBar() {
    // With day 5 still to be claimed the number is 4 and the bar stands at day 5. If the screen is
    // only shown, both stand at 4. The number is kept from falling below 0, should the day be 0.
    const int today = rewards().getMonthDayNum(), done = today - 1;
    engine::setText(FindChildNode("txt_leijidenglu"), std::to_string(std::max(done, 0)));
    engine::setPercent(FindChildNode("loadingBar"),
                       100 * getBarScale(rewards().IsOnlyShown() ? done : today));
}

// The boxes stand along the bar, but not as far apart as their days.
float LoginRewardUILayer::getBarScale(int day) const {
    // Keyed by day, so the boxes are in the order of their days whatever the order of their rows.
    // Rows without a prize are left out and the bar runs straight past them.
    std::map<int, float> boxes;
    for (int i = 0; i < kBoxes; ++i)
        if (const TPackageRewardCfg* package = findPackage(kFirstBox + i))
            boxes[package->iDay] = NeedChildNode("bg_MonthLibao_" + std::to_string(i)).position().x;
    if (day < 1 || boxes.empty()) return 0;
    // The first box on this day or later. A day that has a box of its own therefore ends exactly
    // at that box.
    const auto next = boxes.lower_bound(day);
    if (next == boxes.end()) return 1;
    // Up to the first box there is none before to measure from, so the day counts as a share of
    // the last one: day 1 of 30 gives 0.033.
    if (next == boxes.begin()) return float(day) / float(boxes.rbegin()->first);
    const auto [before, from] = *std::prev(next);
    // The days in the map differ, so the divisor is at least 1. With boxes on days 5 and 7, day 6
    // gives 0.5 and lands halfway between them.
    const float part = float(day - before) / float(next->first - before);
    const engine::Node& bar = NeedChildNode("loadingBar");
    // The boxes and the bar are measured in the same coordinates, with the position of the bar
    // taken as its left end. Moving either in the layout moves the result.
    return (from + part * (next->second - from) - bar.position().x) / bar.size().width;
}

void LoginRewardUILayer::showMonthAct() {
    const int today = rewards().getMonthDayNum();
    for (int i = 0; i < kBoxes; ++i) {
        const TPackageRewardCfg* package = findPackage(kFirstBox + i);
        if (!package) continue;
        const auto& reward = package->rewards.front();
        // The picture and the tip may show another item than the one that is given; the count
        // still comes from the reward.
        const std::int32_t item = package->itemIDs.empty() ? reward.iItemID : package->itemIDs.front();
        engine::Node* box = FindChildNode("bg_MonthLibao_" + std::to_string(i));
        showThings(box, "sp_MonthLibao", *package, item);
        engine::setText(FindChildNode(box, "txt_MonthDayCount"),
                        std::to_string(package->iDay) + textOf("day"));
        setTip(FindChildNode(box, "btn_MonthLibao"), reward, item);
        // Only days before today are covered. The box of today stays open, and is lit below if it
        // can still be claimed.
        show(FindChildNode(box, "mask_month"), package->iDay < today);
        if (package->iDay == today && !rewards().IsOnlyShown())
            light(FindChildNode(box, "Frame"), "EffectCsb/Effect_xiaokuang.csb");
    }
}

void LoginRewardUILayer::showWeekReward() {
    const int today = rewards().getWeekDayNum();
    for (int i = 0; i < kDays; ++i) {
        const TPackageRewardCfg* package = findPackage(kFirstGift + i);
        if (!package) continue;
        engine::Node* gift = FindChildNode("bg_WeekLibao_" + std::to_string(i));
        showThings(gift, "sp_WeekLibao", *package, package->rewards.front().iItemID);
        engine::setText(FindChildNode(gift, "txt_Info"), amountsOf(*package));
        // Both things share one button. Going backwards sets the tip of the first one last; if the
        // first is money, setTip passes over it and that of the second stays.
        for (const auto& reward : package->rewards | std::views::take(kMostThings) | std::views::reverse)
            setTip(FindChildNode(gift, "btn_WeekAward"), reward, reward.iItemID, reward.szText);
        // Here i counts from 0 and the days from 1: on day 3 the gifts 0 and 1 are covered and
        // gift 2 is lit.
        show(FindChildNode(gift, "mask_week"), i + 1 < today);
        if (i + 1 != today || rewards().IsOnlyShown()) continue;
        engine::setPicture(FindChildNode(gift, "Page"), "LoginReward/today.png");
        light(FindChildNode(gift, "Frame"), "EffectCsb/Effect_dakuang.csb");
        light(FindChildNode(gift, "Glow"), "EffectCsb/Effect_dakuang_di.csb");
    }
}

// Money needs no words.
void LoginRewardUILayer::setTip(engine::Node* place, const TPackageRewardCfg::Reward& reward, std::int32_t id,
                                const std::string& name) {
    const TItemInfoCfg* item = ItemModel::GetItemCfg(id);
    // This relies on the ids of all kinds of money lying together between these two. An item that
    // is not in the table gets no tip either.
    if (!item || (id >= kCoinItem && id <= kCouponItem)) return;
    const ItemTip tip{.name = name.empty() ? item->szName : name,
                      .time = lengthOf(*item, reward.iCount),
                      .description = ItemModel::GetItemDesc(*item)};
    // The tip is captured by value, because the touch comes long after this function has returned.
    engine::onTouch(place, [tip](engine::Widget& it, engine::TouchPhase phase) {
        ItemTipsLayer::Follow(it, phase, tip);
    });
}

// --- what membership of a messaging service brings

void LoginRewardUILayer::ShowZankTQ() {
    // On day 3 of the week this is row 73. If the row is absent or empty, the node is left as the
    // layout has it.
    const TPackageRewardCfg* package = findPackage(kZankGift + rewards().getWeekDayNum());
    if (!cameFrom(LoginType::Zank, kFromZank) || !package) return;
    const auto& reward = package->rewards.front();
    show(FindChildNode("Node_ZankTQ"), true);
    engine::setPicture(FindChildNode("Node_ZankTQ/sp_Item"), itemPicture(reward.iItemID));
    engine::setText(FindChildNode("Node_ZankTQ/txt_Num"), std::to_string(reward.iCount));
}

void LoginRewardUILayer::ShowLRV() {
    // Runs from Start and again when the platform notice comes, as his info may have changed by
    // then. It can switch the node on but never off.
    if (cameFrom(LoginType::Lurvi, kFromLurvi)) show(FindChildNode("Node_LRV"), true);
}

void LoginRewardUILayer::CheckZankVip() {
    showMembership(FindChildNode("Node_ZankVip"), myInfo());
}

// --- the claim

void LoginRewardUILayer::EnableReward() {
    // Off while a claim is under way, so that a second press can't send another. It has to run
    // again whenever one of the two conditions may have changed.
    engine::setEnabled(FindChildNode("btn_reward"), !rewards().IsOnlyShown() && !rewards().IsClaiming());
}

// The video may end after this screen has closed; it counts all the same.
void LoginRewardUILayer::OnBtnRewardClick() {
    if (!m_bAds) return rewards().ReqLoginReward(CMD_ID::LOGIN_REWARD_GET);
    // Only success sends the claim; the other two just report. The callbacks capture nothing of
    // this layer and reach the model through rewards(), so they work without it.
    AdsUtils::GetInstance().PlayAds(
        {.success = [] { rewards().ReqLoginReward(CMD_ID::LOGIN_REWARD_GET_WITH_AD); },
         .fail = [] { fault("PlayAds Fail"); },
         .error = [] { fault("PlayAds Error"); }});
}

void LoginRewardUILayer::rewardCompleted() {
    SoundManager::playSoundWithFilePath("music/lingqujiangli.mp3");
    if (rewards().getPrizeList().empty()) return;
    // Must be set before the item screen opens, since OnPrizesTaken does nothing without it.
    m_bRewarded = true;
    const auto ofWeek = prizes(false);
    // If only a box brought something, the step for the day is left out. The cast to void gives
    // both branches the same type.
    ofWeek.empty() ? playMonthAnimation() : void(openScreen(ways::ItemsReceived, ofWeek));
}

void LoginRewardUILayer::OnPrizesTaken() {
    if (!m_bRewarded) return;  // they came from elsewhere
    if (!rewards().HaveMonthPrize()) return Hide();
    // The screen stays open during this pause, and playMonthAnimation closes it afterwards.
    engine::ticker().once(this, "DelayPlayMonthAnimation", kBeforeMonth,
                          [this](float) { playMonthAnimation(); });
}

void LoginRewardUILayer::playMonthAnimation() {
    openScreen(ways::ItemsReceived, prizes(true));
    // This ends the sequence. Were the layer still open, confirming these prizes would call
    // OnPrizesTaken once more and could bring them up again.
    Hide();
}

}  // namespace game
