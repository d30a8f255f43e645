#include "game/screens/store/StoreUILayer.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "game/bridge/WebPages.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/payments/Payments.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/bag/Bag.h"
#include "game/screens/store/PropertyDetailLayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/widgets/Grid.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

constexpr int kPerRow = 4;
constexpr float kGap = 10, kTabHeight = 74;
constexpr float kPatience = 15;          // seconds
constexpr std::int32_t kNoAnswer = 999;  // in place of a server's code

// The goods for coins and diamonds. What lasts for ever he can't buy again; of cards that are used up he may want more.
std::vector<GoodsView> shelf(const std::vector<TMarketCfg>& offers) {
    std::vector<GoodsView> goods;
    for (const TMarketCfg& offer : offers) {
        const TItemInfoCfg* item = ItemModel::GetItemCfg(offer.iItemID);
        if (!item) continue;
        GoodsView view{
            .item = offer.iItemID, .name = item->szName, .description = ItemModel::GetItemDesc(*item)};
        if (item->isTimed() && MyPropertyStoreManager::GetInstance().IsHaveForeverItem(offer.iItemID)) {
            view.action = textOf("HaveForeverItem");
            view.plate = "Store/btn_wupin_gray.png";
        } else {
            const std::int64_t price = MyPropertyStoreManager::GetPrice(offer);
            view.action = std::to_string(price);
            view.currency = currencyPicture(offer.iPriceType);
            if (price < offer.iPrice) view.corner = "Store/sale.png";
            view.press = [id = offer.iItemID] { openScreen<PropertyDetailLayer>(id); };
        }
        goods.push_back(std::move(view));
    }
    return goods;
}

}  // namespace

StoreUILayer::StoreUILayer(StoreTab tab)
    : UIBaseLayer(
          {.type = UI_TYPE_STORE, .replace = true},
          {.layout = "UI/StoreUI/StoreLayer.csb",
           .widgets = {{"BtnClose", &StoreUILayer::Hide},
                       {"BtnHelp", [] { openPage("customerService"); }},
                       {"Coin/Amount", &m_txtCoin},
                       {"Diamond/Amount", &m_txtDiamond},
                       {"Coupon/Amount", &m_txtCoupon},
                       {"Coin/Button_more", opens(ways::Recharge, RECHARGE_TAB_COIN)},
                       {"Diamond/Button_more", opens(ways::Recharge, RECHARGE_TAB_DIAMOND)},
                       {"Coupon/Button_more", opens(ways::Recharge, RECHARGE_TAB_COUPON)},
                       {"NodeTab", &m_tabs},
                       {"ListView", &m_list},
                       {"ImageLoading", &m_loading},
                       {"TextLoadingFail", &m_txtFail, &StoreUILayer::ReqData},
                       {"Nothing", &m_nothing},
                       {"Keeper", &m_keeper}},
           .notices = {{NOTIFY_ON_COIN_CHANGE, &StoreUILayer::UpdateCoinDiamond},
                       {NOTIFY_ON_BUY_COIN, &StoreUILayer::UpdateCoinDiamond},
                       {NOTIFY_ONFETCHMYITEMMSG, &StoreUILayer::OnFetchMyItem},
                       {NOTIFY_ON_DQ_MARKET, &StoreUILayer::OnDQMarket},
                       {NOTIFY_ON_LIRRAMSG_FITONITEM, &StoreUILayer::OnNotifyFitItem},
                       {NOTIFY_ON_LIRRAMSG_MERGEFRAGMENT, [] { ItemModel::GetInstance().ReqGetItemList(); }},
                       {NOTIFY_ON_SELL_ITEM, &StoreUILayer::OnNotifyOnSellItem},
                       {NOTIFY_ONBUYCARD, &StoreUILayer::OnBuyCard}}}),
      m_firstTab(tab) {}

void StoreUILayer::Start() {
    m_market.emplace(*FindChildNode("NodeDQMarketTimer"));
    const bool hasMarket = FeatureSwitches::GetInstance().m_bVipOn;
    if (!hasMarket) {
        show(m_tabs.getBox(STORE_TAB_COUPON_MARKET), false);
        engine::Node* tabs = FindChildNode("NodeTab");
        tabs->setPosition(tabs->position() + engine::Vec2{0, kTabHeight});
    }
    UpdateCoinDiamond();
    m_tabs.setChecked(m_firstTab == STORE_TAB_COUPON_MARKET && !hasMarket ? STORE_TAB_HEAD_FRAME
                                                                          : m_firstTab);
}

void StoreUILayer::UpdateCoinDiamond() {
    const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
    if (!me) return;
    engine::setText(m_txtCoin, UIManager::FormatMoneyText(me->llCoin));
    engine::setText(m_txtDiamond, UIManager::FormatMoneyText(me->iDiamond));
    engine::setText(m_txtCoupon, UIManager::FormatMoneyText(me->iCoupon));
}

// --- the tab

void StoreUILayer::RefreshTab() {
    engine::setText(FindChildNode("Title"), tab() == STORE_TAB_BAG ? "背包" : "商城");
    Clear();
    switch (tab()) {
        case STORE_TAB_COUPON_MARKET:
            return m_bDQMarketReady ? RefreshCouponMarket() : ReqData();
        case STORE_TAB_BAG:
            return ReqData();
        default:
            return RefreshMarket();
    }
}

void StoreUILayer::Clear() {
    StopLoading();
    m_market->HideDQTimer();
    show(m_keeper, true);
    ShowGoods({});
    show(m_nothing, false);
}

void StoreUILayer::ReqData() {
    StartLoading();
    tab() == STORE_TAB_BAG ? ItemModel::GetInstance().ReqGetItemList() : CouponMarket::Query();
}

void StoreUILayer::ShowGoods(const std::vector<GoodsView>& goods) {
    const bool isNew = m_cells.empty();
    EnsureGridRows(m_list, m_cells, int(goods.size()), kPerRow, kGap);
    if (isNew) m_list->jumpToTop();
    for (std::size_t i = 0; i < goods.size(); ++i) m_cells[i]->SetData(goods[i]);
    show(m_nothing, goods.empty());
}

void StoreUILayer::RefreshCouponMarket() {
    StopLoading();
    const auto goods = m_market->goods();
    ShowGoods(goods);
    goods.empty() ? m_market->HideDQTimer() : m_market->ShowDQTimer();
    show(m_keeper, goods.empty());
}

void StoreUILayer::RefreshMarket() {
    const auto& store = MyPropertyStoreManager::GetInstance();
    ShowGoods(shelf(tab() == STORE_TAB_HEAD_FRAME ? store.GetMarketHeadCfg() : store.GetMarketItemCfg()));
}

void StoreUILayer::RefreshMyBag() {
    StopLoading();
    ShowGoods(bagGoods());
}

// --- waiting for it

void StoreUILayer::StartLoading() {
    StopLoading();
    show(m_loading, true);
    m_loading->run(engine::forever(engine::rotateBy(0.66f, 360)));
    engine::ticker().once(this, "Loading", kPatience, [this](float) { ShowGetDataFailTip(kNoAnswer); });
}

void StoreUILayer::StopLoading() {
    engine::ticker().cancel(this, "Loading");
    m_loading->stopActions();
    show(m_loading, false);
    show(m_txtFail, false);
}

void StoreUILayer::ShowGetDataFailTip(std::int32_t code) {
    Clear();
    engine::setText(m_txtFail, textOf("StoreGetDataFail", {code}));
    show(m_txtFail, true);
}

// --- what the servers tell

void StoreUILayer::OnFetchMyItem() {
    if (tab() == STORE_TAB_BAG) return RefreshMyBag();
    if (tab() != STORE_TAB_COUPON_MARKET) RefreshMarket();  // something may be his for ever now
}

// Of purchases and renewals that were refused the player knows already.
void StoreUILayer::OnDQMarket(const CouponMarketAnswer& answer) {
    const bool isShown = tab() == STORE_TAB_COUPON_MARKET;
    if (answer.result == 0) m_bDQMarketReady = true;
    if (isShown && answer.result == 0) return RefreshCouponMarket();
    if (isShown && answer.command == DQ_MARKET_QUERY) ShowGetDataFailTip(answer.result);
}

void StoreUILayer::OnNotifyFitItem(const Wearing& wearing) {
    if (wearing.result != 0)
        return TipsLayer::showTips(textOf("baguseheadfailed") + std::to_string(wearing.result));
    TipsLayer::showTips(textOf(wearing.worn ? "baguseheadsuccess" : "bagunuseheadsuccess"));
    ItemModel::GetInstance().ReqGetItemList();
}

void StoreUILayer::OnNotifyOnSellItem() {
    ItemModel::GetInstance().ReqGetItemList();
    Payments::ReqPurse();
    TipsLayer::showTips(textOf("HasSell"));
}

void StoreUILayer::OnBuyCard() {
    UIManager::GetInstance().Close(UI_TYPE_PROPERTY_DETAIL);
}

}  // namespace game
