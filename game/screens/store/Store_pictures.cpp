/*
 * Sets up the states of the store that pictures are taken of. kStore at the end pairs a name with
 * a function that opens the screens for it, and a few of these functions then press a button or
 * feed a model an answer made by hand. Such later steps run through the ticker 0.8 s after the
 * opening, all under the same owner and key, and their entries carry an .after longer than that.
 * The other entries do their work before their function returns.
 */
#include "engine/loop/Ticker.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/playing/Playing.h"
#include "game/screens/bag/ConfirmLayer.h"
#include "game/screens/store/PropertyDetailLayer.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Store.h"
#include "messages/community/DBAssistSvr.h"

namespace game {
namespace {

// The press waits for the ticker because it has to find BtnRefresh on a market that is already
// open.
void renewMarket() {
    openScreen(ways::Store, STORE_TAB_COUPON_MARKET);
    engine::ticker().once(&PlayerModel::GetInstance(), "pictures", 0.8f, [](float) { tap("BtnRefresh"); });
}

void buyWithCoupons() {
    openScreen(ways::Store, STORE_TAB_COUPON_MARKET);
    engine::ticker().once(&PlayerModel::GetInstance(), "pictures", 0.8f, [](float) {
        // The goods are read when the ticker fires, not when the screen is opened, so that the
        // market's answer has had time to come. Index 1 is the second card, and the request goes
        // straight to the model, past any question.
        auto& store = MyPropertyStoreManager::GetInstance();
        const auto& first = store.GetDQMarketInfo().astItemState[1];
        store.ReqDQMarket(first.iGoodsID, first.iCount, DQ_MARKET_BUY);
    });
}

void withoutMarket() {  // the player's features aren't known
    // The switch is off only while the screen opens, so the picture rests on what the screen reads
    // during that call. It is set to true afterwards for the pictures that follow.
    FeatureSwitches::GetInstance().m_bVipOn = false;
    openScreen(ways::Store, STORE_TAB_COUPON_MARKET);
    FeatureSwitches::GetInstance().m_bVipOn = true;
}

void refuseMarket() {
    openScreen(ways::Store, STORE_TAB_COUPON_MARKET);
    engine::ticker().once(&PlayerModel::GetInstance(), "pictures", 0.8f, [](float) {
        // A refusal made by hand: a query whose result isn't 0, given to the model as if it had
        // been received.
        ZIVODianQuanMarket::CRspDQMarketPara refusal{.iCmdID = DQ_MARKET_QUERY, .iResult = 7};
        MyPropertyStoreManager::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_DQ_MARKET, refusal});
    });
}

void emptyBag() {
    openScreen(ways::Store, STORE_TAB_BAG);
    engine::ticker().once(&PlayerModel::GetInstance(), "pictures", 0.8f, [](float) {
        // An answer that lists no items, given to the model as if received, empties the bag that
        // is on show.
        DBAssistSvr::CRspGetItemInfo nothing;
        ItemModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_FETCH_MY_ITEM, nothing});
    });
}

void readOfCard() {  // a finger rests on it
    openScreen(ways::Store, STORE_TAB_BAG);
    openScreen(
        ways::ItemTips,
        {.name = "双倍积分卡", .time = "2局", .description = "-赢棋时的军衔积分,多得100%\n", .at = {772, 430}});
}

void sell() {
    openScreen(ways::Store, STORE_TAB_BAG);
    openScreen<ConfirmLayer>(_PropertyInfo{.iItemID = 2010010003, .iNum = 3, .strName = "金望远镜"});
}

void rechargeUpright() {
    // Holds for this scope only, so it must be declared before the screen is opened.
    const Playing flipVariant(Play::FlipVariant);
    openScreen(ways::Recharge, RECHARGE_TAB_COIN);
}

// Gives back a function that keeps the item by value, so the table can hold it and run it later.
// "bought" and "too little" call it at once and then tap, as Button_2 is there only after the
// detail layer has opened.
auto goods(std::int32_t item) {
    return [item] {
        openScreen(ways::Store, STORE_TAB_ITEM);
        openScreen<PropertyDetailLayer>(item);
    };
}

const Pictures kStore = {
    "store",
    {
        {"coupon market", opens(ways::Store, STORE_TAB_COUPON_MARKET)},
        {"head frames", opens(ways::Store, STORE_TAB_HEAD_FRAME)},
        {"things", opens(ways::Store, STORE_TAB_ITEM)},
        {"bag", opens(ways::Store, STORE_TAB_BAG)},
        {"without the market", withoutMarket},
        {"market refused", refuseMarket, {.after = 1.6f}},
        {"empty bag", emptyBag, {.after = 1.6f}},
        {"read of a thing", readOfCard},
        {"sell", sell},
        {"bought with coupons", buyWithCoupons, {.after = 4}},
        {"renew the market", renewMarket, {.after = 1.6f}},
        {"head frame", goods(2007030001)},
        {"moving head frame", goods(2007130001)},
        {"discount", goods(2007030010)},
        {"chest", goods(2099010001)},
        {"bought", [] { goods(2007020001)(), tap("Button_2"); }},
        {"too little", [] { goods(2007030009)(), tap("Button_2"); }},
        {"diamonds", opens(ways::Recharge, RECHARGE_TAB_DIAMOND)},
        {"coins", opens(ways::Recharge, RECHARGE_TAB_COIN)},
        {"coupons", opens(ways::Recharge, RECHARGE_TAB_COUPON)},
        {"coins, upright", rechargeUpright},
        {"emojis", opens(ways::EmojiShop)},
    },
};

}  // namespace
}  // namespace game
