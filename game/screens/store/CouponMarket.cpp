/*
 * Turns the coupon market's state, as the store manager holds it, into goods for a shelf, and runs
 * the countdown to its daily renewal. Query() asks for fresh state and goods() reads what the
 * store has at that moment. The tick started by ShowDQTimer queries again when the renewal is due,
 * until HideDQTimer stops it. The refresh button asks for a renewal ahead of time, paid in
 * coupons.
 */
#include "game/screens/store/CouponMarket.h"

#include "clocks/Clocks.h"
#include "engine/loop/Ticker.h"
#include "engine/ui/Ui.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/store/Shelf.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/Plan.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

constexpr std::int64_t kHour = 3600, kDay = 24 * kHour, kRenewalHour = 10;
constexpr int kMostRenewals = 10, kFirstPrice = 10;  // each costs twice as much as the one before

// Gives the next ten o'clock of the clock's day, strictly after now. At 09:00 the last renewal was
// 23 hours ago, so the result is an hour ahead; at 10:00:00 sharp it is a full day ahead.
std::int64_t renewalAfter(std::int64_t now) {
    const std::int64_t sinceRenewal = (now - kRenewalHour * kHour) % kDay;
    return now - sinceRenewal + kDay;
}

MyPropertyStoreManager& store() {
    return MyPropertyStoreManager::GetInstance();
}

// False as long as the player's info hasn't arrived, so nobody is turned away on a guess. That
// check also has to come before GetMyInfo() is used.
bool isNoVip() {
    const PlayerModel& players = PlayerModel::GetInstance();
    return players.knowsOfMe(LogicSvc_PersonalInfo::BIT_FLAG_QUERY_PLAYER_INFO) &&
           players.GetMyInfo()->iVipLevel < 1;
}

void offerMembership(std::string_view why) {
    MessageBoxUILayer::Ask(
        textOf(why), &store(), [] { openScreen(ways::Recharge, RECHARGE_TAB_DIAMOND); },
        textOf("GoToActivity"));
}

void OnDQItemClick(const ItemCount& goods) {
    if (isNoVip()) return offerMembership("DQMarketNotVIPTip");
    openScreen(ways::CouponGoods, goods);
}

// "确定花费20点券刷新商品吗？今天还可刷新9次"
std::string renewalQuestion(int price, int left) {
    return textOf("DQMarketBuy1") + std::to_string(price) + textOf("Coupons") + textOf("DQMarketBuy3") +
           textOf("DQMarketBuy4", {left});
}

}  // namespace

CouponMarket::CouponMarket(engine::Node& timer) : m_timer(timer) {
    bind(*this, timer,
         {.widgets = {{"txt_time", &m_txtTime}, {"BtnRefresh", &CouponMarket::OnBtnDQRefreshClick}}});
}

void CouponMarket::Query() {
    store().ReqDQMarket(0, 0, DQ_MARKET_QUERY);
}

std::optional<GoodsView> CouponMarket::viewOf(const ZIVODianQuanMarket::ItemState& goods) {
    const TItemInfoCfg* item = ItemModel::GetItemCfg(goods.iGoodsID);
    const TMarketCfg* offer = store().GetMarketCfg(goods.iGoodsID, goods.iCount);
    // Goods without an item entry or a market offer for just this count are left out of the shelf.
    if (!item || !offer) return std::nullopt;
    const bool isBought = goods.iFlag == 1;
    GoodsView view{.item = goods.iGoodsID,
                   .name = item->szName + "(" + std::to_string(goods.iCount) + offer->szUnit + ")",
                   .description = ItemModel::GetItemDesc(*item),
                   .action = std::to_string(offer->iPrice),
                   .currency = currencyPicture(PRICE_COUPONS),
                   .isSold = isBought};
    // The order matters: bought goods return without a press, then those owned forever, and only
    // what is left can be tapped.
    if (isBought) return view;
    if (store().IsHaveForeverItem(goods.iGoodsID)) return ownedForever(std::move(view));
    // Keeps its own copy of id and count, so it doesn't depend on the store's list, which a later
    // answer may change.
    view.press = [what = ItemCount{goods.iGoodsID, goods.iCount}] { OnDQItemClick(what); };
    return view;
}

std::vector<GoodsView> CouponMarket::goods() const {
    std::vector<GoodsView> goods;
    for (const auto& state : store().GetDQMarketInfo().list_astItemState())
        if (auto view = viewOf(state)) goods.push_back(std::move(*view));
    return goods;
}

// --- the countdown

void CouponMarket::ShowDQTimer() {
    engine::show(&m_timer, true);
    m_renewal = renewalAfter(clocks::seconds());
    UpdateDQTimer();
    // Stops a tick that is still running, so that showing the timer twice doesn't leave two.
    engine::ticker().cancel(this, "UpdateDQTimer");
    engine::ticker().every(this, "UpdateDQTimer", 1, [this](float) { UpdateDQTimer(); });
}

void CouponMarket::HideDQTimer() {
    engine::show(&m_timer, false);
    engine::ticker().cancel(this, "UpdateDQTimer");
}

// The app may have slept through the renewal, hence no look at ten o'clock alone.
void CouponMarket::UpdateDQTimer() {
    const std::int64_t now = clocks::seconds();
    if (now >= m_renewal) {
        // Moved on before the query, so it is sent once and not at every tick until the answer
        // comes. It counts from now: after three days asleep there is still only one query.
        m_renewal = renewalAfter(now);
        Query();
    }
    const std::int64_t left = m_renewal - now;
    char text[16];
    // The hours aren't cut at 24, as a full day is left right at the renewal: 86400 gives
    // 24:00:00, and 5025 gives 01:23:45.
    std::snprintf(text, sizeof text, "%02d:%02d:%02d", int(left / kHour), int(left / 60 % 60),
                  int(left % 60));
    engine::setText(m_txtTime, text);
}

// --- the renewal

void CouponMarket::OnBtnDQRefreshClick() {
    const std::uint32_t renewals = store().GetDQMarketInfo().dwRefreshCount;
    // Has to come before the shift below, which a large count would overflow. The count is at most
    // 9 there, so the highest price is 10 << 9 = 5120.
    if (renewals >= kMostRenewals) return MessageBoxUILayer::ShowMessage(textOf("DQMarketRefreshMax"));
    if (isNoVip()) return offerMembership("DQMarketNotVIPTip1");
    const int price = kFirstPrice << renewals;
    if (!ItemModel::CanPay(PRICE_COUPONS, price))
        return MessageBoxUILayer::ShowMessage(textOf("DQMarketNotEnoughTip", {price}));
    // The number left includes the renewal being asked about: after one renewal the price is 20
    // and 9 are left.
    MessageBoxUILayer::Ask(renewalQuestion(price, kMostRenewals - int(renewals)), this,
                           [] { store().ReqDQMarket(0, 0, DQ_MARKET_REFRESH); });
}

}  // namespace game
