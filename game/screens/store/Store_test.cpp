// The store as its player uses it, with real servers.
#include <gmock/gmock.h>

#include "game/config/PublishTable.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/playing/Playing.h"
#include "game/screens/store/StoreTest.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Store.h"
#include "game/text/StringParser.h"
#include "sdk/IOrvoAccountService.h"
#include "sdk/Orvo.h"

namespace game {
namespace {

using localserver::Thing;
using testing::ElementsAre;
using testing::IsEmpty;

// Each case is played twice, first with one less than the price and then with exactly the price.
// The first must send no purchase and lead to recharging, the second must send one purchase and
// leave nothing.
TEST_F(StoreTest, WhoHasTooLittleIsLedToWhereHeGetsMore) {
    const struct {
        const char* goods;
        std::int64_t price;
        bool forDiamonds;
        // Also serves as the index into tabs below, so the names there must stand in the order of
        // RechargeTab.
        RechargeTab leadsTo;
    } cases[] = {{"铁道兵", 2000, false, RECHARGE_TAB_COIN},
                 {"迷彩", 2400, false, RECHARGE_TAB_COIN},  // of 3000
                 {"冰霜", 45, true, RECHARGE_TAB_DIAMOND}};
    for (const auto& [goods, price, forDiamonds, leadsTo] : cases) {
        SCOPED_TRACE(goods);
        open(STORE_TAB_HEAD_FRAME);
        pressText(UI_TYPE_STORE, goods);
        // Sets the server's figures and the client's together, for both currencies. Were only one
        // side changed, the client's check and the server's could answer differently.
        const auto has = [&](std::int64_t money) {
            estate().coins = money;
            estate().diamonds = std::int32_t(money);
            me().llCoin = me().iDiamond = std::int32_t(money);
        };
        // For 铁道兵 that is 1999 of 2000. The client has to notice it by itself, which is why no
        // kBuy may be heard.
        has(price - 1);
        EXPECT_EQ(heard(kBuy, [] { press(UI_TYPE_PROPERTY_DETAIL, "Button_2"); }), 0);
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        ASSERT_TRUE(isOpen(UI_TYPE_RECHARGE));
        const char* tabs[] = {"Button_diamond", "Button_coin", "Button_dianquan"};
        EXPECT_TRUE(engine::isSelected(screen(UI_TYPE_RECHARGE)->find(tabs[leadsTo])));
        press(UI_TYPE_RECHARGE, "Button_close");

        has(price);
        EXPECT_EQ(heard(kBuy,
                        [] {
                            // Both taps fall before any answer can have changed the button, so the
                            // layer itself must hold back the second.
                            tap(*screen(UI_TYPE_PROPERTY_DETAIL)->find("Button_2"));
                            tap(*screen(UI_TYPE_PROPERTY_DETAIL)->find("Button_2"));
                        }),
                  1)
            << "two taps at once";
        // The money was exactly the price, so a single purchase leaves 0 in the currency of the
        // offer.
        EXPECT_EQ(forDiamonds ? estate().diamonds : estate().coins, 0);
    }
    EXPECT_THAT(server.refusals, IsEmpty());
}

// Checks the same rule in three places: the button of the detail layer, the server's own answer,
// and a card of the coupon market.
TEST_F(StoreTest, WhatHeHasForEverIsSoldNoMore) {
    estate().diamonds = me().iDiamond = 2000;
    open(STORE_TAB_HEAD_FRAME);
    pressText(UI_TYPE_STORE, "勋章");
    const auto buy = [] { press(UI_TYPE_PROPERTY_DETAIL, "Button_2"); };
    // The second press sends nothing, because the first purchase has made the item his for good.
    EXPECT_EQ(heard(kBuy, [&] { buy(), buy(); }), 1);
    EXPECT_EQ(engine::textOf(screen(UI_TYPE_PROPERTY_DETAIL)->find("Button_2")), "已永久拥有");

    auto& store = server.community.store;
    estate().bag.clear();
    // Puts one of every offered item into the bag with no end time, which counts as owned for
    // ever.
    for (const auto& offer : store.offers()) estate().bag.push_back({.item = offer.item, .count = 1});
    const localserver::Estate before = estate();
    // Asks the server directly, past the client that would have stopped the purchase. It must
    // refuse and take no diamonds.
    EXPECT_EQ(store.buy(uin(), store.findOffer(2007030009, kForever, localserver::Currency::Diamonds)),
              localserver::StoreAnswers::OwnedForever);
    EXPECT_EQ(estate().diamonds, before.diamonds);

    me().iVipLevel = 1;
    // The bag was changed on the server only. The client has to fetch it before the market can
    // mark its cards as owned.
    ItemModel::GetInstance().ReqGetItemList();
    open(STORE_TAB_COUPON_MARKET);
    pressText(UI_TYPE_STORE, "已永久拥有");
    EXPECT_FALSE(isOpen(UI_TYPE_DQ_MARKET_MSG_BOX));
}

TEST_F(StoreTest, TheBagSellsWhatItShowsAndShrinks) {
    // Five entries but four names: 4711 is an item that nothing is known of, so it gets no card.
    // The frame is shown without a count, while the things for sale show theirs even when it is 1.
    estate().bag = {{2010010001, 3}, {2010010002, 1}, {2010010003, 2}, {2007030001, 1}, {4711, 1}};
    open(STORE_TAB_BAG);
    EXPECT_THAT(names(), ElementsAre("旧军号(3个)", "老怀表(1个)", "金望远镜(2个)", "橄榄枝"))
        << "and no ghost";

    const std::int64_t coins = estate().coins;
    pressText(UI_TYPE_STORE, "金望远镜(2个)");
    // Two pieces bring 4000, so each is worth 2000.
    EXPECT_EQ(engine::textOf(screen(UI_TYPE_CONFIRM)->find("coinCount")), "4000");
    // With the first entry gone, the item in question moves from the third place to the second.
    // The sale has to go by the item and not by its place, or something else would be sold.
    estate().bag.erase(estate().bag.begin());
    ItemModel::GetInstance().ReqGetItemList();  // another bag, while he thinks
    ASSERT_TRUE(live(5, [] { return names().size() == 3; }));
    EXPECT_EQ(heard(kSell, [] { press(UI_TYPE_CONFIRM, "Button_ok"); }), 1);
    EXPECT_EQ(estate().coins, coins + 4000);
    // Of the three that were left, the sold one is gone as well, without the bag being opened
    // again.
    EXPECT_THAT(names(), ElementsAre("老怀表(1个)", "橄榄枝"));

    estate().bag.clear();
    ItemModel::GetInstance().ReqGetItemList();
    ASSERT_TRUE(live(5, [] { return names().empty(); }));
    EXPECT_TRUE(screen(UI_TYPE_STORE)->find("Nothing")->visible());
}

TEST_F(StoreTest, WhatRunsOutLeavesTheOpenBag) {
    // The third value is the end in seconds of the clock. An entry without it doesn't run out.
    estate().bag = {{2007030001, 1}, {2007030003, 1, clocks::seconds() + 60}};
    open(STORE_TAB_BAG);
    EXPECT_THAT(names(), ElementsAre("橄榄枝", "铁道兵"));
    // Two seconds past the end. The test asks for no new list here, so time alone must take the
    // card away.
    wait(62);
    EXPECT_THAT(names(), ElementsAre("橄榄枝"));
}

// What a press does depends on the item: the card is used at once, the other two open a screen of
// their own first.
TEST_F(StoreTest, APressUsesWhatLiesInTheBag) {
    // The commands that the server is expected to hear, one for using a card and one for merging.
    constexpr std::int16_t kUseCard = 15933, kMerge = 16092;
    estate().bag = {{2007000011, 2}, {kClearNegScoreItem, 1}, {kFragmentItem, 10}};
    open(STORE_TAB_BAG);
    EXPECT_EQ(heard(kUseCard, [] { pressText(UI_TYPE_STORE, "双倍积分卡"); }), 1);
    pressText(UI_TYPE_STORE, ItemModel::GetItemCfg(kClearNegScoreItem)->szName);
    EXPECT_TRUE(isOpen(UI_TYPE_ITEM_USE_CLEAR_NEG_SCORE));
    UIManager::GetInstance().Close(UI_TYPE_ITEM_USE_CLEAR_NEG_SCORE);

    pressText(UI_TYPE_STORE, "流星碎片(10个)");
    // Merging takes all ten fragments, so the server no longer has an entry for them, not even one
    // with a count of 0.
    EXPECT_EQ(heard(kMerge, [] { press(UI_TYPE_MERGE_FRAGMENT, "btn_hecheng"); }), 1);
    EXPECT_TRUE(isOpen(UI_TYPE_ITEM_GET));
    EXPECT_FALSE(server.community.property.find(uin(), kFragmentItem));
}

TEST_F(StoreTest, ARefusedFrameIsNotSaidToBeTakenOff) {
    open(STORE_TAB_BAG);
    // Presses the same frame each time and gives back the tip shown half a second later. The press
    // is a toggle: the first puts the frame on, the second takes it off.
    const auto worn = [&] {
        pressText(UI_TYPE_STORE, "橄榄枝");
        wait(0.5f);
        return tip();
    };
    EXPECT_EQ(worn(), "头像框已佩戴。");
    EXPECT_EQ(worn(), "头像框已取下。");
    // Only the server's bag is emptied. The client still shows the frame, so the third press is
    // sent, and the tip must tell of the failure instead of a success.
    estate().bag.clear();
    EXPECT_THAT(worn(), testing::HasSubstr("佩戴失败"));
}

TEST_F(StoreTest, AnAnswerThatNeverComesCanBeAskedForAgain) {
    server.community.isSilent = true;
    openScreen(ways::Store, STORE_TAB_COUPON_MARKET);
    // The wait for an answer ends between 14 and 16 seconds: the first look still finds it
    // loading, the second finds the failure.
    seconds(14);
    engine::Node* failure = screen(UI_TYPE_STORE)->find("TextLoadingFail");
    EXPECT_TRUE(screen(UI_TYPE_STORE)->find("ImageLoading")->visible());
    EXPECT_FALSE(failure->visible());
    seconds(2);
    EXPECT_FALSE(screen(UI_TYPE_STORE)->find("ImageLoading")->visible());
    EXPECT_EQ(engine::textOf(failure), "没有取到商品（999），点击重试。");
    server.community.isSilent = false;
    // The text of the failure is itself the button that asks again. The server has to speak again
    // before it is tapped.
    tap(*failure);
    EXPECT_TRUE(live(5, [] { return !names().empty(); }));
    EXPECT_FALSE(failure->visible());
}

// --- the coupon market

TEST_F(StoreTest, TheCouponMarketIsRenewedForTwiceAsMuchEachTime) {
    // Without a VIP level the refresh is refused before coupons or the day's count matter.
    me().iVipLevel = 0;
    open(STORE_TAB_COUPON_MARKET);
    press(UI_TYPE_STORE, "BtnRefresh");
    EXPECT_EQ(question(), "成为VIP后才能刷新点券商城。充值钻石可提升VIP等级。");
    press(UI_TYPE_MESSAGE_BOX, "Button_cancel");

    me().iVipLevel = 1;
    // 25 coupons pay for the first renewal at 10 and leave 15, which is too little for the second
    // at 20.
    estate().coupons = me().iCoupon = 25;
    press(UI_TYPE_STORE, "BtnRefresh");
    EXPECT_EQ(question(), "确定花费10点券刷新商品吗？今天还可刷新10次");
    // Asking costs nothing: a cancelled question sends no request.
    EXPECT_EQ(heard(kMarket, [] { press(UI_TYPE_MESSAGE_BOX, "Button_cancel"); }), 0);
    press(UI_TYPE_STORE, "BtnRefresh");
    EXPECT_EQ(heard(kMarket, [] { press(UI_TYPE_MESSAGE_BOX, "Button_ok"); }), 1);
    EXPECT_EQ(estate().coupons, 15);
    // The level must be above 0 here, or the press would be answered with the VIP message and
    // never reach the check of the coupons.
    me().iVipLevel = 1;
    press(UI_TYPE_STORE, "BtnRefresh");
    EXPECT_EQ(question(), "您的点券不足20，无法刷新。");
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
}

TEST_F(StoreTest, TheCouponMarketShowsWhatIsKnownAndIsRenewedTenTimes) {
    ZIVODianQuanMarket::CRspDQMarketPara answer{.iCmdID = DQ_MARKET_QUERY};
    // Gives the answer to the model as if it had come from the server. It is captured by
    // reference, so each call delivers what was last written into it.
    const auto come = [&answer] {
        MyPropertyStoreManager::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_DQ_MARKET, answer});
    };
    open(STORE_TAB_COUPON_MARKET);
    // Starts from the market that was really received, so that the changes below are the only
    // difference.
    answer.stMarketInfo = MyPropertyStoreManager::GetInstance().GetDQMarketInfo();
    ASSERT_EQ(names().size(), 9);
    // Two of the nine goods become unknown ones, at the first and the eighth place. They are left
    // out, and seven names remain.
    answer.stMarketInfo.astItemState[0].iGoodsID = answer.stMarketInfo.astItemState[7].iGoodsID = 4711;
    come();
    EXPECT_EQ(names().size(), 7);

    me().iVipLevel = 1;
    // Enough for the dearest renewal that is asked for: the tenth costs 10 doubled nine times,
    // 5120.
    me().iCoupon = 9999;
    // The price doubles with each renewal already made: 10 with none, 20 with one, 40 with two. At
    // ten renewals no price is asked, only the message that the limit is reached.
    for (int renewals = 0, price = 10; renewals <= 10; ++renewals, price *= 2) {
        answer.stMarketInfo.dwRefreshCount = std::uint32_t(renewals);
        come();
        press(UI_TYPE_STORE, "BtnRefresh");
        EXPECT_EQ(question(), renewals == 10
                                  ? game::textOf("DQMarketRefreshMax")
                                  : "确定花费" + std::to_string(price) + "点券刷新商品吗？今天还可刷新" +
                                        std::to_string(10 - renewals) + "次");
        // Closed without an answer, so no renewal is sent and the count stays the one set by the
        // test.
        UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);
    }

    // The refusal carries an empty market. The model must not take that over, so the seven goods
    // and the count of 10 stay.
    ZIVODianQuanMarket::CRspDQMarketPara refusal{.iCmdID = DQ_MARKET_BUY, .iResult = 7};
    MyPropertyStoreManager::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_DQ_MARKET, refusal});
    EXPECT_EQ(names().size(), 7);
    EXPECT_EQ(MyPropertyStoreManager::GetInstance().GetDQMarketInfo().dwRefreshCount, 10);
}

TEST_F(StoreTest, WhoSleepsThroughTheRenewalAsksOnceAfterwards) {
    // In milliseconds, as the clock is set in them.
    constexpr std::int64_t kMinute = 60'000, kTenOClock = 1'767'261'600'000;
    clock.set(kTenOClock - 2000);
    open(STORE_TAB_COUPON_MARKET);
    clock.set(kTenOClock - 1000);
    seconds(1.1f);
    EXPECT_EQ(engine::textOf(screen(UI_TYPE_STORE)->find("txt_time")), "00:00:01");
    // The clock jumps over the moment of renewal, so the countdown never stands at 0. The store
    // must see that the time has passed, and ask once in the next five seconds, not every second.
    clock.set(kTenOClock + 5 * kMinute);
    EXPECT_EQ(heard(kMarket, [] { seconds(5); }), 1);
    // The next renewal is a day after the last. Five minutes and some seconds of it are gone,
    // which leaves a little under 23:55.
    EXPECT_THAT(engine::textOf(screen(UI_TYPE_STORE)->find("txt_time")), testing::StartsWith("23:5"));
}

// --- recharging

TEST_F(StoreTest, DiamondsAreSpentAfterAQuestion) {
    const struct {
        RechargeTab tab;
        const char *amount, *question;
        std::int16_t command;
    } cases[] = {{RECHARGE_TAB_COIN, "60", "确定花费60钻石兑换6000金币吗？", kExchange},
                 {RECHARGE_TAB_COUPON, "60", "确定花费60钻石兑换60点券吗？", kCoupons}};
    for (const auto& [tab, price, asks, command] : cases) {
        // Exactly the price, so that one exchange leaves nothing and the next press meets the lack
        // of diamonds.
        estate().diamonds = me().iDiamond = 60;
        openScreen(ways::Recharge, tab);
        // Finds the offer by the price written on it and taps the first that matches. The texts
        // are looked up at each press, since the screen may have changed in between.
        const auto pressOffer = [price = price] {
            for (engine::Text* text : texts(UI_TYPE_RECHARGE))
                if (text->name() == "Text_price1" && text->text() == price) return tap(*text);
        };
        pressOffer();
        EXPECT_EQ(question(), asks);
        EXPECT_EQ(heard(command, [] { press(UI_TYPE_MESSAGE_BOX, "Button_cancel"); }), 0);
        pressOffer();
        EXPECT_EQ(heard(command, [] { press(UI_TYPE_MESSAGE_BOX, "Button_ok"); }), 1);
        EXPECT_EQ(tip(), "兑换成功！");
        EXPECT_EQ(estate().diamonds, 0);
        // The client has to learn of the empty purse first. With the old 60 the next press would
        // ask its question again.
        ASSERT_TRUE(live(5, [] { return me().iDiamond == 0; }));
        pressOffer();
        EXPECT_EQ(question(), "") << "he has none left";
        EXPECT_EQ(tip(), "您的钻石不足。");

        // Now the client believes in 60 diamonds while the server has 0. Its own check lets the
        // exchange through, so the refusal must come from the server, and a second message must
        // tell of it.
        me().iDiamond = 60;  // the servers know better
        const localserver::Estate before = estate();
        pressOffer();
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        EXPECT_TRUE(live(5, [] { return question() != ""; })) << "he is told";
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        EXPECT_EQ(estate().coins, before.coins);
        EXPECT_EQ(estate().coupons, before.coupons);
    }
    // Holds although the last exchange of each case failed: a lack of money isn't counted among
    // these refusals.
    EXPECT_THAT(server.refusals, IsEmpty());
}

TEST_F(StoreTest, WhoHasPaidForDiamondsIsTold) {
    NPlsdkAdapter::Install();
    // The payment needs an installed platform adapter and an account that is logged in, so both
    // come before the screen.
    NOrvo::FindService<NOrvo::IOrvoAccountService>()->Login(OBase::OrvoPlatform::Lurvi);
    openScreen(ways::Recharge, RECHARGE_TAB_DIAMOND);
    // An amount that no offer would add up to. Seeing it on the screen proves that the balance was
    // fetched after the payment and not reckoned by the client.
    estate().diamonds = 1234;  // what the servers hand over
    pressText(UI_TYPE_RECHARGE, "￥6");
    EXPECT_TRUE(live(5, [] { return tip() == "购买成功！"; }));
    EXPECT_TRUE(live(5, [] {
        return engine::textOf(screen(UI_TYPE_RECHARGE)->find("Diamond")->find("Amount")) == "1234";
    }));
}

TEST_F(StoreTest, OnlyWhatWasNeverBoughtIsSaidToBringTwice) {
    // Writes one sign per offer in the order of the screen, x where the double mark is visible and
    // a dot where it is hidden.
    const auto doubles = [] {
        std::string marks;
        for (engine::Text* amount : texts(UI_TYPE_RECHARGE))
            if (amount->name() == "TextTicketNum")
                marks += amount->parent()->find("ImageDouble")->visible() ? 'x' : '.';
        return marks;
    };
    // Buys the second offer, so the second of the seven signs must be a dot.
    server.community.recharge.pay(uin(), 180);
    for (const bool upright : {false, true}) {
        // Keeps the upright play alive for one round of the loop. In the round that isn't upright
        // it stays empty.
        std::optional<Playing> flipVariant;
        if (upright) flipVariant.emplace(Play::FlipVariant);
        openScreen(ways::Recharge, RECHARGE_TAB_DIAMOND);
        EXPECT_TRUE(live(5, [&] { return doubles() == "x.xxxxx"; })) << doubles();
    }
    EXPECT_THAT(server.refusals, IsEmpty());

    // Six and seven offers have a flag each. With nine, the last has no flag among the eight, and
    // it must not promise a doubling that nobody has confirmed.
    for (const auto& [offers, marks] : {std::pair(6, "x.xxxx"), {7, "x.xxxxx"}, {9, "x.xxxxxx."}}) {
        std::vector<std::string> rows;
        for (int id = 1; id <= offers; ++id)
            rows.push_back(numberBytes(id) + textBytes("60", 1024) + textBytes("6", 1024));
        // 2052 is the length of a row in bytes: 4 for the number and 1024 for each of the two
        // texts.
        publishTable("BuyDiamondCfg.bytes", 2052, rows);
        for (const bool upright : {false, true}) {
            std::optional<Playing> flipVariant;
            if (upright) flipVariant.emplace(Play::FlipVariant);
            openScreen(ways::Recharge, RECHARGE_TAB_DIAMOND);
            ZIVOActivity::CRspBuyDiamondActivity answer{.iCmdID = ACTIVITY_QUERY};
            // 0 stands for never bought and 1 for bought; the flags that aren't given are 0.
            answer.set_szFirstBuyFlag(std::array<std::uint8_t, 8>{0, 1});  // it has room for no more
            ActivityModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_DIAMOND_ACTIVITY, answer});
            EXPECT_EQ(doubles(), marks);
        }
    }
    // The tables made here must not reach the tests that run later.
    withdrawTables();
}

TEST_F(StoreTest, TheGiftThatIsPromisedComesWithTheDiamonds) {
    openScreen(ways::Recharge, RECHARGE_TAB_DIAMOND);
    std::string gifts;
    for (engine::Text* text : texts(UI_TYPE_RECHARGE))
        if (text->name() == "TextExtra") gifts += text->text() + " ";
    // Seven offers, each followed by a space. The first two promise no gift, which gives the two
    // spaces at the start.
    EXPECT_EQ(gifts, "  另赠15 另赠40 另赠90 另赠260 另赠600 ");
    const int before = estate().diamonds;
    server.community.recharge.pay(uin(), 300);
    server.community.recharge.pay(uin(), 300);
    // The first payment brings 300 twice and the gift of 15, the second 300 once and the gift
    // again: 930 in all.
    EXPECT_EQ(estate().diamonds, before + 600 + 15 + 300 + 15);
}

// Changes the length of one offer in the shipped configuration to one that has no button, and
// checks that the button for 15 days then chooses nothing.
TEST_F(StoreTest, OnlyALengthThatIsOfferedCanBeChosen) {
    constexpr std::size_t kDays = 1036;  // in an offer's record
    std::string archive = engine::files().read("config/config.dat");
    // The first three numbers of the record, as they lie in memory. Their bytes are searched for
    // to find where the record starts.
    const std::int32_t fifteenDays[] = {2007030003, 104, 1};
    const std::size_t offer = archive.find({reinterpret_cast<const char*>(fifteenDays), sizeof fifteenDays});
    ASSERT_NE(offer, archive.npos);
    // 16 matches none of the buttons 7, 15 and 30.
    archive[offer + kDays] = 16;
    engine::files().write(ConfigLoadModel::GetConfigFileName(), archive);
    ConfigLoadModel::GetInstance().Init();
    // The file is needed only while Init reads it. Left behind, it would be read by later loads
    // too.
    engine::files().remove(ConfigLoadModel::GetConfigFileName());

    open(STORE_TAB_HEAD_FRAME);
    pressText(UI_TYPE_STORE, "铁道兵");
    // Joins the numbers of all lit buttons, so two lit at once would show up as "715", and adds
    // the price.
    const auto chosen = [] {
        std::string days;
        for (const char* button : {"7", "15", "30"})
            if (screen(UI_TYPE_PROPERTY_DETAIL)->find(button)->find("High")->visible()) days += button;
        return days + " " + engine::textOf(screen(UI_TYPE_PROPERTY_DETAIL)->find("ItemPrice"));
    };
    EXPECT_EQ(chosen(), "7 2000");
    press(UI_TYPE_PROPERTY_DETAIL, "15");
    // The press on 15 must change neither the lit button nor the price.
    EXPECT_EQ(chosen(), "7 2000");
    press(UI_TYPE_PROPERTY_DETAIL, "30");
    EXPECT_EQ(chosen(), "30 6800");
}

TEST_F(StoreTest, EmojisAreOfferedToWhoPicksOne) {
    // One coin less than the 3000 needed. The client must notice it alone, send nothing and show
    // the lack in place of the shop.
    me().llCoin = 2999;
    openScreen(ways::EmojiShop);
    EXPECT_EQ(heard(kBuy, [] { press(UI_TYPE_EMOJI_KIND_BUY, "ButtonConfirm"); }), 0);
    EXPECT_TRUE(isOpen(UI_TYPE_MONEY_LACK));
    EXPECT_FALSE(isOpen(UI_TYPE_EMOJI_KIND_BUY));
    press(UI_TYPE_MONEY_LACK, "ButtonCancel");

    me().llCoin = 3000;
    openScreen(ways::EmojiShop);
    EXPECT_EQ(heard(kBuy, [] { press(UI_TYPE_EMOJI_KIND_BUY, "ButtonConfirm"); }), 1);
    // The set has to arrive in the client's own list of items, not just on the server.
    EXPECT_TRUE(ItemModel::GetInstance().GetItemInfo(kEmojiSetItem));
}

}  // namespace
}  // namespace game
