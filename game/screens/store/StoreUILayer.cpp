/*
 * Runs the store's tabs over one list of goods. A change of tab leads to RefreshTab, which clears
 * the screen and then shows goods from the configuration, or asks the servers for the coupon
 * market or the bag. Answers arrive as notices and end in the same Refresh methods, but the
 * handlers look at the open tab first, since he may have moved on meanwhile. m_bDQMarketReady
 * records that the market was answered once, after which its tab is shown without asking again.
 */
#include "game/screens/store/StoreUILayer.h"

#include "engine/scene/Action.h"
#include "game/bridge/WebPages.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/notices/Questions.h"
#include "game/screens/bag/Bag.h"
#include "game/screens/store/Shelf.h"
#include "game/shell/screens/UIManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

constexpr float kTabHeight = 74;
constexpr std::int32_t kNoAnswer = 999;  // in place of a server's code

}  // namespace

StoreUILayer::StoreUILayer(StoreTab tab)
    : UIBaseLayer({.type = UI_TYPE_STORE, .replace = true, .showMask = false},
                  {.layout = "UI/StoreUI/StoreLayer.csb",
                   .widgets = {{"BtnClose", &StoreUILayer::Hide},
                               {"BtnHelp", [] { openPage("customerService"); }},
                               {"NodeTab", &m_tabs},
                               {"ListView", &m_goods},
                               {"ImageLoading", &m_loading},
                               {"TextLoadingFail", &m_txtFail, &StoreUILayer::ReqData},
                               {"Nothing", &m_nothing},
                               {"Keeper", &m_keeper}},
                   .notices = {{NOTIFY_ONFETCHMYITEMMSG, &StoreUILayer::OnFetchMyItem},
                               {NOTIFY_ON_DQ_MARKET, &StoreUILayer::OnDQMarket},
                               {NOTIFY_ON_QUESTION, &StoreUILayer::OnQuestion},
                               {NOTIFY_ONBUYCARD, &StoreUILayer::OnBuyCard}}}),
      m_firstTab(tab) {}

void StoreUILayer::Start() {
    m_purses.emplace(NeedChildNode("TitleBar"));
    // Clear() uses m_market, so it has to exist before a tab is checked below.
    m_market.emplace(NeedChildNode("NodeDQMarketTimer"));
    const bool hasMarket = FeatureSwitches::GetInstance().m_bVipOn;
    if (!hasMarket) {
        show(m_tabs.getBox(STORE_TAB_COUPON_MARKET), false);
        engine::Node& tabs = NeedChildNode("NodeTab");
        // The tabs are moved by the height of the one that is hidden.
        tabs.setPosition(tabs.position() + engine::Vec2{0, kTabHeight});
    }
    // Whoever is sent to the market while it is switched off gets the head frames instead.
    m_tabs.setChecked(m_firstTab == STORE_TAB_COUPON_MARKET && !hasMarket ? STORE_TAB_HEAD_FRAME
                                                                          : m_firstTab);
}

// --- the tab

void StoreUILayer::RefreshTab() {
    engine::setText(FindChildNode("Title"), tab() == STORE_TAB_BAG ? "背包" : "商城");
    Clear();
    switch (tab()) {
        case STORE_TAB_COUPON_MARKET:
            return m_bDQMarketReady ? RefreshCouponMarket() : ReqData();
        case STORE_TAB_BAG:
            // The bag is asked for at each visit, and a list that is already there is shown
            // meanwhile. ReqData has to come first, because RefreshMyBag ends the loading sign
            // that it starts.
            ReqData();
            if (ItemModel::GetInstance().HasList()) RefreshMyBag();
            return;
        default:
            return RefreshMarket();
    }
}

void StoreUILayer::Clear() {
    StopLoading();
    m_market->HideDQTimer();
    show(m_keeper, true);
    ShowGoods({});
    // ShowGoods({}) has just shown this sign for an empty list. It is hidden again because nothing
    // is known yet of what the tab holds.
    show(m_nothing, false);
}

void StoreUILayer::ReqData() {
    // A tap on the failure text comes here as well, and StartLoading hides that text.
    StartLoading();
    tab() == STORE_TAB_BAG ? ItemModel::GetInstance().ReqGetItemList() : CouponMarket::Query();
}

void StoreUILayer::ShowGoods(const std::vector<GoodsView>& goods) {
    m_goods.Show(goods);
    show(m_nothing, goods.empty());
}

void StoreUILayer::RefreshCouponMarket() {
    StopLoading();
    const auto goods = m_market->goods();
    ShowGoods(goods);
    // The countdown is shown only with goods, and the keeper only without them.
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
    // This ends a turning that is still running, so that a second request doesn't add another, and
    // hides an earlier failure.
    StopLoading();
    show(m_loading, true);
    m_loading->run(engine::forever(engine::rotateBy(0.66f, 360)));
}

void StoreUILayer::StopLoading() {
    m_loading->stopActions();
    show(m_loading, false);
    show(m_txtFail, false);
}

void StoreUILayer::ShowGetDataFailTip(std::int32_t code) {
    // Clear() hides the failure text too, so it has to run before the text is shown.
    Clear();
    engine::setText(m_txtFail, textOf("StoreGetDataFail", {code}));
    show(m_txtFail, true);
}

// --- what the servers tell

void StoreUILayer::OnFetchMyItem() {
    if (tab() == STORE_TAB_BAG) return RefreshMyBag();
    if (tab() != STORE_TAB_COUPON_MARKET) return RefreshMarket();  // something may be his for ever now
    // Before the market has answered, a refresh would end the loading sign and show an empty
    // market.
    if (m_bDQMarketReady) RefreshCouponMarket();
}

// Of purchases and renewals that were refused the player knows already.
void StoreUILayer::OnDQMarket(const CouponMarketAnswer& answer) {
    const bool isShown = tab() == STORE_TAB_COUPON_MARKET;
    // This is noted on other tabs too, so the next visit to the market can show its goods at once.
    if (answer.result == 0) m_bDQMarketReady = true;
    if (isShown && answer.result == 0) return RefreshCouponMarket();
    // Only a failed query leaves the tab with nothing to show. After another command that failed,
    // the goods stay as they are.
    if (isShown && answer.command == DQ_MARKET_QUERY) ShowGetDataFailTip(answer.result);
}

// Nothing has come, and nothing will.
void StoreUILayer::OnQuestion() {
    const std::int32_t asked = tab() == STORE_TAB_BAG ? CS_TAMBOHALL_FETCH_MY_ITEM : CS_TAMBOHALL_DQ_MARKET;
    // A loading sign with its request no longer open means that the wait is over without an
    // answer. Tabs filled from the configuration don't come this far, as Clear() has hidden their
    // sign.
    if (m_loading->visible() && !NetManager::sharedNetManager().isOpen({asked}))
        ShowGetDataFailTip(kNoAnswer);
}

void StoreUILayer::OnBuyCard() {
    // The detail pop-up doesn't close itself after a purchase, so for a card it is done from here.
    UIManager::GetInstance().Close(UI_TYPE_PROPERTY_DETAIL);
}

}  // namespace game
