/*
 * Lists the offers for diamonds, coins and coupons in three tabs that share one list and its
 * cells. A change of tab leads to SwitchTab, which fetches the offers and has ShowOffers fill
 * m_cells. On the diamond tab the gifts are added at once, and the marks for doubled purchases
 * when the activity's answer comes. Cells, gifts and flags are matched by index alone, so their
 * order has to agree.
 */
#include "game/screens/store/RechargeUILayer.h"

#include "game/bridge/WebPages.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/payments/Payments.h"
#include "game/notices/Activities.h"
#include "game/playing/Playing.h"
#include "game/shell/widgets/Grid.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr float kGap = 8, kWide = 700;

// The offers of a table, in the order of their numbers.
template <class Loader>
auto offersOf() {
    // The element type is taken from the table's own rows, so each loader yields its own kind of
    // offer, and SetData is chosen by that type.
    std::vector<typename std::decay_t<decltype(configTable<Loader>().rows())>::mapped_type> offers;
    for (const auto& [id, offer] : configTable<Loader>().rows()) offers.push_back(offer);
    return offers;
}

}  // namespace

RechargeUILayer::RechargeUILayer(RechargeTab tab)
    : UIBaseLayer(
          {.type = UI_TYPE_RECHARGE, .popUp = true, .replace = true, .bgNameForSideHide = "Sp_bg"},
          {.layout = isPlayed(Play::FlipVariant) ? "UI/RechargeUI/Layer2.csb" : "UI/RechargeUI/Layer.csb",
           .widgets = {{"Tabs", &m_tabs},
                       {"ListView", &m_list},
                       {"btn_KeFu", [] { openPage("customerService"); }},
                       {"Button_close", &RechargeUILayer::OnBtnCloseClick}},
           .notices = {{NOTIFY_ON_QUERY_ACTIVITY, &RechargeUILayer::OnQueryActivity}}}),
      m_firstTab(tab) {}

void RechargeUILayer::Start() {
    Payments::ReqPurse();
    m_purses.emplace(NeedChildNode("Purses"));
    // Filling a tab needs m_list from the layout, so the first one is checked here and not in the
    // constructor.
    m_tabs.setChecked(m_firstTab);
}

void RechargeUILayer::SwitchTab(RechargeTab tab) {
    switch (tab) {
        case RECHARGE_TAB_DIAMOND:
            ShowOffers(offersOf<BuyDiamondCfgLoader>());
            // This has to follow ShowOffers, whose SetData empties the extra text. The query comes
            // last, and its answer goes through OnQueryActivity to ShowDoubles.
            ShowGifts();
            return ActivityModel::GetInstance().QueryActivity(ACTIVITY_DIAMOND);
        case RECHARGE_TAB_COIN:
            return ShowOffers(offersOf<ExchangeGoldCfgLoader>());
        case RECHARGE_TAB_COUPON:
            return ShowOffers(MyPropertyStoreManager::GetInstance().GetMarketCfgVecByID(kCouponItem));
    }
}

void RechargeUILayer::ShowOffers(const auto& offers) {
    // A list 699 wide has three offers in a row, one 700 wide has four.
    const int perRow = m_list->size().width < kWide ? 3 : 4;
    EnsureGridRows(m_list, m_cells, int(offers.size()), perRow, kGap);
    for (std::size_t i = 0; i < offers.size(); ++i) m_cells[i]->SetData(offers[i]);
    m_list->jumpToTop();
}

// The answer has a flag for each offer, but not for more than eight.
void RechargeUILayer::ShowDoubles() {
    const auto& bought = ActivityModel::GetInstance().GetState(ACTIVITY_DIAMOND).taken;
    // A cell without a flag gets no mark. With flags {1, 0} and three cells, only the second is
    // marked.
    for (std::size_t i = 0; i < m_cells.size(); ++i)
        m_cells[i]->ShowDoubleImage(i < bought.size() && bought[i] == 0);
}

void RechargeUILayer::ShowGifts() {
    const ActivityModel& activities = ActivityModel::GetInstance();
    const auto& gifts = activities.GetActivityCfg(ACTIVITY_DIAMOND).packages;
    // There may be more gifts than offers or fewer, so the loop ends with the shorter of the two.
    // A package without items leaves the text empty.
    for (std::size_t i = 0; i < std::min(gifts.size(), m_cells.size()); ++i) {
        const auto items = activities.GetPackage(gifts[i]);
        if (!items.empty()) m_cells[i]->SetExtraText(textOf("ActivityTicketItemInfo", {items.front().count}));
    }
}

void RechargeUILayer::OnQueryActivity(int kind) {
    // The answer may come after he has changed tabs, when the same cells hold coins or coupons
    // that must not be marked.
    if (kind == ACTIVITY_DIAMOND && m_tabs.currentChecked() == RECHARGE_TAB_DIAMOND) ShowDoubles();
}

}  // namespace game
