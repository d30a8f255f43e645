// What the player owns and buys, at the local servers, and what becomes of answers that they would not give.
#include <gmock/gmock.h>

#include <set>

#include "game/bridge/testing/OnlineTest.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/items/PurchaseCheck.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/rewards/LoginRewardModel.h"
#include "game/notices/Items.h"
#include "game/notices/Tasks.h"
#include "game/playing/Playing.h"
#include "game/settings/MyUserDefault.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Store.h"
#include "game/text/StringParser.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/LogicSvc_ItemOperation.h"
#include "messages/community/ZIVOBuyCoins.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr std::uint32_t kMe = 10001;
// Numbers of requests, as the local server notes them in `heard`: the list of his things, and a
// purchase of goods.
constexpr std::int16_t kMyItems = 15903, kBuy = 16045;
constexpr std::int32_t kCrown = 2007030002, kMeteor = 2007130001, kBugle = 2010010001, kDouble = 2007000011;

// Runs the models against the local servers. Notices and opened screens are written into `told` as
// text, in the order in which they come, so that a test can compare the whole sequence.
struct PropertyTest : OnlineTest {
    // Nobody is logged in yet. Tests that need the servers call come(); the others write into the
    // purse or hand over answers themselves.
    PropertyTest() {
        UIManager::GetInstance().EnterScene(open());
        ConfigLoadModel::GetInstance().Init();
        players.Init();
        players.SetMyUin(kMe);
        items.Init();
        store.Init();
        rewards.Init();
        const auto hear = [this](const auto& notice) {
            // The observer keeps a reference to the notice, so only notices that outlive the
            // fixture may be passed to `hear`.
            engine::notices().observe(&ear, notice, [this, &notice] { told.emplace_back(notice.name); });
        };
        hear(NOTIFY_ONGOODSPAY);
        hear(NOTIFY_ON_BUY_COIN);
        hear(NOTIFY_ONBUYCARD);
        hear(NOTIFY_ON_SELL_ITEM);
        hear(NOTIFY_ON_DQ_MARKET);
        hear(NOTIFY_LOGINREWARD_GET);
        engine::notices().observe(&ear, NOTIFY_ON_LIRRAMSG_FITONITEM, [this](const Wearing& wearing) {
            // A result other than 0 counts as refused, whatever `worn` says.
            told.push_back(wearing.result ? "refused" : wearing.worn ? "worn" : "taken off");
        });
        // One call may add several lines: one for each item, then the message if there is one.
        addScreen(ways::ItemsReceived, [this](const ReceivedItems& received) {
            for (const auto& [id, count] : received.items)
                told.push_back(std::to_string(count) + " of " + std::to_string(id));
            if (!received.message.empty()) told.push_back(received.message);
            return true;
        });
        addScreen(ways::SignIn, [this] { return told.emplace_back("sign in"), true; });
        addScreen(ways::Recharge, [this](RechargeTab tab) {
            return told.push_back("recharge " + std::to_string(tab)), true;
        });
    }
    // The screens hold `this` and have to go before the fixture does.
    ~PropertyTest() override { forgetScreens(); }

    void come() {
        logIn("lurvi-ming");
        // ASSERT leaves only this helper; the test that called it goes on.
        ASSERT_TRUE(stepUntil([&] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));
        players.ReqPersonalInfo(kMe, 0);
        players.ReqGetCoinDiamond();
        // Waits for diamonds, so an estate that is changed before come() must keep at least one.
        ASSERT_TRUE(stepUntil([&] { return players.GetMyInfo() && players.GetMyInfo()->iDiamond > 0; }));
        refresh();
    }
    // What the servers know of him has come to the client, too.
    void refresh() {
        bool isHere = false;
        // Observes for this call only, since `isHere` lives no longer either.
        engine::Ref once;
        engine::notices().observe(&once, NOTIFY_ONFETCHMYITEMMSG, [&] { isHere = true; });
        items.ReqGetItemList();
        // The notice alone isn't enough: a question about the purse may still be open, from an
        // earlier purchase, and the comparison below would see old money.
        ASSERT_TRUE(stepUntil([&] {
            return isHere && !net().isOpen({CS_TAMBOHALL_FETCH_MY_ITEM, CS_TAMBOHALL_QUERY_PERSONAL_INFO});
        }));
        EXPECT_EQ(me().llCoin, estate().coins);
        EXPECT_EQ(me().iDiamond, estate().diamonds);
    }
    static void loseLine() {
        hall().part<SorvGame::CGameHallProtocolManagerImp>().DoSimulatorDisconnect();
        frames();
    }
    void reconnect() {
        hall().part<SorvGame::CCommunityLink>().ConnectToLirraSvr();
        auto& session = hall().part<SorvGame::CGameHallProtocolManagerImp>();
        // IsBuying stays true until it is known what has become of the last purchase, so its end
        // shows that the matter is settled.
        ASSERT_TRUE(stepUntil([&] { return session.IsBaseProtocolValid() && !items.IsBuying(); }));
        refresh();
    }
    // What he is told next.
    std::vector<std::string> hears(std::size_t count = 1) {
        // If nothing comes, the list is returned as it is and the caller's matcher shows what is
        // missing. Lines beyond `count` that are there already are handed over, too, and `told` is
        // empty afterwards.
        stepUntil([&] { return told.size() >= count; });
        return std::exchange(told, {});
    }
    template <class Record>
    void answer(TamboHallCallbackID<Record> id, std::type_identity_t<Record> record) {
        // Goes straight to the model, past the local server, so that a test can give answers that
        // the server wouldn't. Only the coupon market belongs to the store; everything else goes
        // to ItemModel.
        CXModelBase& model = id == SC_TAMBOHALL_DQ_MARKET ? static_cast<CXModelBase&>(store) : items;
        model.OnCommandDataRecv({id, record});
    }
    // The text of the open message box, which closes.
    std::string box(int button = MessageBoxUILayer::kOk) {
        auto* open = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        // An empty text means that no box is open; tests use that to show that he was told
        // nothing.
        if (!open) return "";
        const std::string text = engine::textOf(open->find("Text_tips"));
        tap(*open->find(button == MessageBoxUILayer::kOk ? "Button_ok" : "Button_cancel"));
        frames();
        return text;
    }

    // What the servers know of him. A change here reaches the client only when it asks again.
    localserver::Estate& estate() { return server.community.property.of(kMe); }
    const PlayerOnlineInfo& me() { return players.AddPlayerInfo(kMe); }

    PlayerModel& players = PlayerModel::GetInstance();
    ItemModel& items = ItemModel::GetInstance();
    MyPropertyStoreManager& store = MyPropertyStoreManager::GetInstance();
    LoginRewardModel& rewards = LoginRewardModel::GetInstance();
    engine::Ref ear;
    std::vector<std::string> told;
};

TEST_F(PropertyTest, AFrameIsBoughtAndWornAndTakenOff) {
    come();
    const auto diamonds = me().iDiamond;
    items.GoodsBuyMsgSend(kCrown, PRICE_DIAMONDS, 7);
    // Sent before the first answer. If it left, 176 diamonds would be gone instead of 88, and he
    // would have more than 7 days.
    items.GoodsBuyMsgSend(kCrown, PRICE_DIAMONDS, 7);  // a second tap
    EXPECT_THAT(hears(), ElementsAre("NOTIFY_ONGOODSPAY"));
    refresh();
    EXPECT_EQ(me().iDiamond, diamonds - 88);
    ASSERT_TRUE(store.getPropertyInfo(kCrown));
    // Some moments of the 7 days may have passed; rounding up still shows 7.
    EXPECT_EQ(store.getPropertyInfo(kCrown)->iRestDay, 7);

    items.ReqFitonItem({{kCrown}});
    EXPECT_THAT(hears(), ElementsAre("worn"));
    refresh();
    EXPECT_EQ(items.GetFaceItemId(), kCrown);
    EXPECT_EQ(store.getPropertyInfo(kCrown)->iState, STATUSOFUSE_INUSE);
    EXPECT_TRUE(stepUntil([this] { return me().iAvatarID == kCrown; })) << "others see it, too";
    // The same request as before: for a frame that he wears already it means taking it off.
    items.ReqFitonItem({{kCrown}});
    EXPECT_THAT(hears(), ElementsAre("taken off"));
    items.ReqFitonItem({{kMeteor}});  // he hasn't got that
    EXPECT_THAT(hears(), ElementsAre("refused"));
}

TEST_F(PropertyTest, MoneyChangesIntoCoinsCardsAndGoods) {
    // More than 32 bits hold, so a place that cuts the number short shows. It is set before he
    // comes so that the client learns it with his first purse.
    estate().coins = 5'000'000'000;
    come();
    items.ReqExchangeCoin(6000);
    EXPECT_THAT(hears(), ElementsAre("NOTIFY_ON_BUY_COIN"));
    // Checked without a refresh: the purse has to be right by the time the notice is heard.
    EXPECT_EQ(me().llCoin, 5'000'006'000);
    items.GoodsBuyMsgSend(kDouble, PRICE_COINS, 1);
    EXPECT_THAT(hears(), ElementsAre("NOTIFY_ONGOODSPAY"));
    items.OnBuyCardMsgSend(kWeekCardItem);
    EXPECT_THAT(hears(), ElementsAre("NOTIFY_ONBUYCARD"));
    refresh();
    // The score card and the week card together leave him 4,500 coins more than the 5,000,006,000
    // after the exchange.
    EXPECT_EQ(estate().coins, 5'000'010'500);
    EXPECT_EQ(items.GetItemInfo(kDouble)->count, 3);
    EXPECT_EQ(store.getPropertyInfo(kWeekCardItem)->iRestDay, 7);

    // One diamond too few for 6000 coins, which cost 60. The client hasn't heard of the change, so
    // the request leaves and it is the server that refuses.
    estate().diamonds = 59;
    items.ReqExchangeCoin(6000);
    stepUntil([&] { return UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX); });
    EXPECT_EQ(box(), textOf("buyfailed") + "1009");
    EXPECT_THAT(told, IsEmpty());
    EXPECT_EQ(estate().coins, 5'000'010'500);
}

TEST_F(PropertyTest, FragmentsBecomeAFrameAndFindsBecomeCoins) {
    come();
    EXPECT_EQ(items.GetItemInfo(kFragmentItem)->count, 8);
    items.ReqMergeFragment(kFragmentItem, 1);
    stepUntil([&] { return UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX); });
    EXPECT_EQ(box(), textOf("MergeFailed") + "1012");

    // With 8 fragments he had too few for one merge; 20 are enough for the two that follow.
    server.community.property.give(kMe, kFragmentItem, 12);
    items.ReqMergeFragment(kFragmentItem, 1);
    EXPECT_THAT(hears(), ElementsAre("7 of 2007130001"));
    // Now he has the frame for ever and more days would be worth nothing, so the next merge brings
    // 3000 coins and a message that says so.
    server.community.property.give(kMe, kMeteor, kForever);
    items.ReqMergeFragment(kFragmentItem, 1);
    EXPECT_THAT(hears(2), ElementsAre("3000 of 2004000003", "合成成功，获得7天流星"));
    EXPECT_TRUE(stepUntil([&] { return me().llCoin == estate().coins; })) << "his purse shows them";

    const auto coins = estate().coins;
    items.ReqSellItem(kBugle, 3);
    EXPECT_THAT(hears(), ElementsAre("NOTIFY_ON_SELL_ITEM"));
    // Three bugles at 200 coins each. They were all he had, so the item has to leave the bag as
    // well.
    EXPECT_EQ(estate().coins, coins + 600);
    EXPECT_TRUE(stepUntil([&] { return me().llCoin == estate().coins; }));
    EXPECT_TRUE(stepUntil([&] { return !items.GetItemInfo(kBugle); }));
    EXPECT_TRUE(store.IsHaveForeverItem(kMeteor));
}

TEST_F(PropertyTest, OneScoreCardCountsAtATime) {
    constexpr std::int32_t kProtection = 2007000012;
    come();
    const auto press = [&](std::int32_t card, bool use) {
        items.ReqUseScoreItem(card, use);
        // Asks for the opposite. If it left, it would undo the first press and the card would end
        // in the wrong state.
        items.ReqUseScoreItem(card, !use);  // a second tap, before the answer
        // Waits for the list, too: the answer to the press is followed by a new bag, and the
        // checks read `inUse` from there.
        EXPECT_TRUE(stepUntil([] {
            return !NetManager::sharedNetManager().isOpen(
                {CS_TAMBOHALL_USE_SCORE_ITEM, CS_TAMBOHALL_FETCH_MY_ITEM});
        }));
        return box();
    };
    EXPECT_EQ(press(kDouble, true), "");
    EXPECT_TRUE(items.GetItemInfo(kDouble)->inUse);
    // The other card is still in use, so this one is refused; it is accepted once the first has
    // been stopped.
    EXPECT_EQ(press(kProtection, true), textOf("UseSameTypeScoreCard"));
    EXPECT_EQ(press(kDouble, false), "");
    EXPECT_EQ(press(kProtection, true), "");
    EXPECT_TRUE(items.GetItemInfo(kProtection)->inUse);

    server.community.isSilent = true;
    items.ReqUseScoreItem(kProtection, false);
    // The line goes while the question is open. He is first told that the result isn't known;
    // after the new connection the bag shows the card out of use, and he is told that it is done.
    loseLine();
    EXPECT_EQ(box(), textOf("ResultUnknown"));
    server.community.isSilent = false;
    reconnect();
    EXPECT_EQ(box(), textOf("ResultDone"));
    EXPECT_FALSE(items.GetItemInfo(kProtection)->inUse);

    server.community.property.give(kMe, kClearNegScoreItem, 1);
    // The item needs a negative score to clear: a lost game leaves him at -10, and he ends at 0
    // with the item used up.
    server.community.players.played(kMe, localserver::Mode::Flip, false, -10);
    int cleared = 0;
    engine::notices().observe(&ear, NOTIFY_ON_USE_ITEM_CLEAR_NEG_SCORE, [&] { ++cleared; });
    items.ReqUseClearNegScore(kClearNegScoreItem, 1);
    EXPECT_TRUE(stepUntil([&] { return cleared == 1; }));
    EXPECT_FALSE(server.community.property.find(kMe, kClearNegScoreItem));
    EXPECT_EQ(server.community.players.gainsOf(kMe).flipScore, 0);
}

TEST_F(PropertyTest, TheCouponMarketSellsEachThingOnceAndRenewsForMore) {
    come();
    store.ReqDQMarket(0, 0, DQ_MARKET_QUERY);
    EXPECT_THAT(hears(), ElementsAre("NOTIFY_ON_DQ_MARKET"));
    ASSERT_EQ(store.GetDQMarketInfo().nItemCount, 9);
    // A copy, since the next answer replaces the whole market.
    const auto goods = store.GetDQMarketInfo().astItemState[0];
    // GetMarketCfg prefers the offer for coupons, so `iPrice` below is the number of coupons that
    // one purchase takes from his 260.
    const TMarketCfg* offer = store.GetMarketCfg(goods.iGoodsID, goods.iCount);
    ASSERT_TRUE(offer);
    store.ReqDQMarket(goods.iGoodsID, goods.iCount, DQ_MARKET_BUY);
    store.ReqDQMarket(goods.iGoodsID, goods.iCount, DQ_MARKET_BUY);  // a second tap
    EXPECT_THAT(hears(), ElementsAre("NOTIFY_ON_DQ_MARKET"));
    EXPECT_EQ(store.GetDQMarketInfo().astItemState[0].iFlag, 1);
    EXPECT_EQ(estate().coupons, 260 - offer->iPrice);

    estate().coupons = 29;
    // With 29 coupons the first renewal leaves 19. The second would cost 20 and is refused, so
    // coupons and count stay as they were.
    for (const int left : {19, 19}) {  // 10 at first, then 20
        store.ReqDQMarket(0, 0, DQ_MARKET_REFRESH);
        // Waits for the answer of this round. The notice comes after a refusal as well, so both
        // rounds end here.
        hears();
        EXPECT_EQ(estate().coupons, left);
        EXPECT_EQ(store.GetDQMarketInfo().dwRefreshCount, 1);
        EXPECT_EQ(store.GetDQMarketInfo().nItemCount, 9) << "a refusal leaves the goods";
    }
    EXPECT_EQ(box(), textOf("buyfailed") + "1010");
}

TEST_F(PropertyTest, TheDailySignInIsTakenOnce) {
    come();
    rewards.Update();
    EXPECT_THAT(hears(), ElementsAre("sign in"));
    EXPECT_EQ(rewards.getWeekDayNum(), 3);
    EXPECT_EQ(rewards.getMonthDayNum(), 5);
    rewards.ReqLoginReward(ZIVOLoginReward::LOGIN_REWARD_GET);
    rewards.ReqLoginReward(ZIVOLoginReward::LOGIN_REWARD_GET);  // a second tap
    // The three lines come from one request. A second one that got through would add its own, and
    // the coins below would be 1600 more.
    EXPECT_THAT(hears(), ElementsAre("800 of 2004000003", "1 of 2009010001", "NOTIFY_LOGINREWARD_GET"))
        << "the screen that would tell it isn't open";
    ASSERT_EQ(rewards.getPrizeList().size(), 2);
    EXPECT_TRUE(rewards.HaveMonthPrize());
    EXPECT_EQ(estate().coins, 12800 + 800);

    // Today's reward has been taken, so this one is refused. Only the screen asked for in the next
    // line may appear, and the coins stay at 13,600.
    rewards.ReqLoginReward(ZIVOLoginReward::LOGIN_REWARD_GET_WITH_AD);
    rewards.ShowLoginReward();
    EXPECT_THAT(hears(), ElementsAre("sign in")) << "what was refused says nothing";
    EXPECT_TRUE(rewards.IsOnlyShown());
    EXPECT_EQ(estate().coins, 12800 + 800);
    EXPECT_EQ(box(), "");

    // Lasts to the end of the test, so everything from here on happens during the tutorial.
    const Playing tutorial(Play::Tutorial);
    // Opens the sign-in again, and the next day is 4. Waiting for that number proves that the
    // answer has come before `told` is expected to be empty.
    server.community.signIn.of(kMe).lastDay = 0;
    rewards.Update();
    EXPECT_TRUE(stepUntil([&] { return rewards.getWeekDayNum() == 4; }));
    EXPECT_THAT(told, IsEmpty()) << "whoever is led by the hand isn't disturbed";
}

TEST_F(PropertyTest, WhoLooksAtTheSignInMeanwhileReadsWhatItHasBrought) {
    come();
    rewards.Update();
    EXPECT_THAT(hears(), ElementsAre("sign in"));
    rewards.ReqLoginReward(ZIVOLoginReward::LOGIN_REWARD_GET);
    // Asked for while the reward is still on its way: the screen has to wait and comes last, after
    // what the reward has brought.
    rewards.ShowLoginReward();
    EXPECT_TRUE(stepUntil([&] { return told.size() == 4; }));
    EXPECT_THAT(hears(),
                ElementsAre("800 of 2004000003", "1 of 2009010001", "NOTIFY_LOGINREWARD_GET", "sign in"));
    refresh();
}

// --- answers

// Whatever becomes of an answer: he is told, what he sees is what he has, and he may go on.
TEST_F(PropertyTest, NothingIsPaidTwiceAndNobodyIsLeftWaiting) {
    // The order matters: the checks at the end take everything up to Late as answered and
    // everything from Never on as unanswered.
    enum Fate { Answered, Twice, Late, Never, LineLost };
    const struct {
        const char* what;
        std::int16_t command;
        std::function<void()> ask;
    } kinds[] = {
        {"goods", 16045, [&] { items.GoodsBuyMsgSend(kCrown, PRICE_DIAMONDS, 7); }},
        {"a card", 16082, [&] { items.OnBuyCardMsgSend(kWeekCardItem); }},
        {"coins", 16081, [&] { items.ReqExchangeCoin(6000); }},
        {"coupon goods", 16095,
         [&] {
             const auto& goods = store.GetDQMarketInfo().list_astItemState();
             // The first goods not yet sold. Each of the five fates uses up one, so the market
             // must have at least five; the end of the list isn't checked.
             const auto next = std::ranges::find(goods, 0, &ZIVODianQuanMarket::ItemState::iFlag);
             store.ReqDQMarket(next->iGoodsID, next->iCount, DQ_MARKET_BUY);
         }},
        {"a sale", 16099, [&] { items.ReqSellItem(kBugle, 1); }},
    };
    auto& community = server.community;
    std::function<void()> send;  // the answer in question
    // Enough for all rounds of all kinds, so that no purchase is refused for want of money.
    estate().diamonds = 10'000;
    estate().coupons = 10'000;
    come();
    // The coupon purchase picks its goods from this answer, so it has to be there before the first
    // round.
    store.ReqDQMarket(0, 0, DQ_MARKET_QUERY);
    hears();
    for (const auto& [what, command, ask] : kinds) {
        for (const Fate fate : {Answered, Twice, Late, Never, LineLost}) {
            SCOPED_TRACE(what + std::string(", ") + std::to_string(fate));
            community.property.give(kMe, kBugle, 2);
            // The next one is sold when this one ends.
            std::erase_if(estate().bag, [](const auto& thing) { return thing.item == kWeekCardItem; });
            refresh();
            // Holds back the answer to the request in question and lets all others pass, so the
            // test decides when it arrives, and how often. The cast to void gives both branches
            // the same type.
            community.frames.onReply = [&](std::int16_t answered, auto answer) {
                answered == command ? void(send = answer) : answer();
            };
            // After refresh(), so that only requests of this round are counted: two taps, but one
            // request.
            community.heard.clear();
            ask();
            ask();
            ASSERT_TRUE(stepUntil([&] { return send != nullptr; }));
            EXPECT_EQ(std::ranges::count(community.heard, command), 1);
            // Longer than a question waits. With Late the answer still comes after that, with
            // Never it doesn't come at all.
            if (fate == Late || fate == Never) seconds(16);
            if (fate == LineLost) loseLine();
            if (fate != Never && fate != LineLost) send();
            if (fate == Twice) send();
            // Taken away before the new connection, or answers to this command would still be held
            // back while the client finds out what has happened.
            community.frames.onReply = nullptr;
            // Otherwise the next round would take this answer for its own and not wait.
            send = nullptr;
            if (fate == LineLost) reconnect();

            EXPECT_TRUE(stepUntil([&] {
                const auto owns = [&](const localserver::Thing& thing) {
                    const ItemInfo* seen = items.GetItemInfo(thing.item);
                    return seen && seen->count == thing.count;
                };
                // Equal sizes and every thing of the server found in the bag: neither a missing
                // thing nor one too many goes unseen.
                return !items.IsBuying() && me().llCoin == estate().coins &&
                       me().iDiamond == estate().diamonds && me().iCoupon == estate().coupons &&
                       items.GetItems().size() == estate().bag.size() &&
                       std::ranges::all_of(estate().bag, owns);
            }));
            // Even a late answer settles the matter, and no box is left. Without one, purse and
            // bag show that the purchase was made, and he is told so.
            EXPECT_EQ(box(), fate <= Late ? "" : textOf("ResultDone"));
            const bool hasNotice = !std::exchange(told, {}).empty();
            // An answer has to bring at least one notice; where none came, either is accepted.
            EXPECT_TRUE(hasNotice || fate >= Never);
        }
    }
}

// The servers may be gone for longer than a question waits.
TEST_F(PropertyTest, NothingIsBoughtUntilPurseAndBagAreThere) {
    come();
    server.community.isSilent = true;
    items.GoodsBuyMsgSend(kCrown, PRICE_DIAMONDS, 7);
    ASSERT_TRUE(stepUntil([&] { return server.community.hasHeard(kBuy); }));
    seconds(16);
    EXPECT_EQ(box(), textOf("ResultUnknown"));
    // The questions about purse and bag go unanswered as well, so the state stays unknown however
    // long it takes.
    seconds(40);
    server.community.heard.clear();
    // Returns false without sending anything. The sale in the next line goes the same way, as it
    // also changes the purse.
    EXPECT_FALSE(items.GoodsBuyMsgSend(kCrown, PRICE_DIAMONDS, 7));
    items.ReqSellItem(kBugle, 1);
    EXPECT_EQ(box(), "") << "he has been told already";

    server.community.isSilent = false;
    for (int second = 0; second < 20 && items.IsBuying(); ++second) {
        seconds(1);
        // The condition counts its own calls and is true at the sixth, which gives answers some
        // steps to arrive after each second.
        stepUntil([frame = 0]() mutable { return ++frame > 5; });
    }
    EXPECT_FALSE(items.IsBuying());
    EXPECT_EQ(box(), textOf("ResultNothing"));
    // `heard` was emptied before the second attempt. So neither that attempt nor the lost purchase
    // was sent again once the servers answered.
    EXPECT_FALSE(server.community.hasHeard(kBuy));
    EXPECT_TRUE(items.GoodsBuyMsgSend(kCrown, PRICE_DIAMONDS, 7));
}

TEST_F(PropertyTest, ARefusalIsExplainedAndChangesNothing) {
    answer(SC_TAMBOHALL_GOODS_PAY, {.iResult = 1008});
    EXPECT_EQ(box(), textOf("coinNotEnough"));
    EXPECT_THAT(hears(), ElementsAre("recharge 1"));
    // The same refusal, but he declines: no recharge screen opens. The exact list at the end of
    // the test would show one.
    answer(SC_TAMBOHALL_GOODS_PAY, {.iResult = 1008});
    EXPECT_EQ(box(MessageBoxUILayer::kCancel), textOf("coinNotEnough"));
    answer(SC_TAMBOHALL_GOODS_PAY, {.iResult = 7});
    EXPECT_EQ(box(), textOf("buyfailed") + "7");
    // The 9 diamonds and 9 coins of a refused exchange mustn't get into his purse, which stays at
    // 0.
    answer(SC_TAMBOHALL_BUY_COINS, {.iResult = 7, .iLeftDiamond = 9, .llLeftCoins = 9});
    EXPECT_EQ(box(), textOf("buyfailed") + "7");
    EXPECT_EQ(me().llCoin, 0);
    answer(SC_TAMBOHALL_FETCH_MY_ITEM, {.iResult = 7});
    answer(SC_TAMBOHALL_DQ_MARKET, {.iCmdID = DQ_MARKET_BUY, .iResult = 1008});
    EXPECT_EQ(box(), textOf("coinNotEnough"));
    // The notice goes out while the answer is handled; the recharge screen opens only when he
    // presses the button.
    EXPECT_THAT(told, ElementsAre("NOTIFY_ON_DQ_MARKET", "recharge 1"));
}

TEST_F(PropertyTest, HowLongThingsLast) {
    constexpr std::uint32_t kServerTime = 5000;  // another clock than the phone's
    const auto isGiven = [&](std::int32_t validTime) {
        DBAssistSvr::CRspGetItemInfo list{.dwServerTime = kServerTime};
        // `validTime` is a moment on the servers' clock. The client has to count from
        // `dwServerTime`, or the small numbers here would lie far in its past.
        list.add_astItem() = {.iID = kCrown, .iCount = 1, .iValidTime = validTime};
        answer(SC_TAMBOHALL_FETCH_MY_ITEM, list);
        return store.getPropertyInfo(kCrown);
    };
    constexpr struct {
        int seconds, days, hours;
    } kLeft[] = {{1, 1, 1}, {600, 1, 1}, {3601, 1, 2}, {86'400, 1, 0}, {86'401, 2, 1}, {90'000, 2, 1}};
    for (const auto& [seconds, days, hours] : kLeft) {
        const auto frame = isGiven(kServerTime + seconds);
        ASSERT_TRUE(frame) << seconds;
        EXPECT_EQ(frame->iRestDay, days) << seconds;
        EXPECT_EQ(frame->iRestHour, hours) << seconds;
        EXPECT_FALSE(store.IsHaveForeverItem(kCrown));
    }
    for (const int forever : {0, -1}) {
        EXPECT_EQ(isGiven(forever)->iRestDay, kForever);
        EXPECT_TRUE(store.IsHaveForeverItem(kCrown));
    }
    // No time is left at all. The thing has to vanish, and its 0 mustn't be taken for the 0 that
    // means for ever.
    EXPECT_FALSE(isGiven(kServerTime));
    EXPECT_FALSE(store.IsHaveForeverItem(kCrown)) << "expired, not for ever";

    EXPECT_TRUE(isGiven(kServerTime + 600));
    // Exactly the 600 seconds that it had, so the last moment already counts as expired, and no
    // new list is needed for that.
    clock += 10min;
    EXPECT_FALSE(items.GetItemInfo(kCrown)) << "it expires while it lies in the bag";
}

// --- what comes before a purchase

TEST_F(PropertyTest, TheJudgeLooksIntoThePurse) {
    // The client's own purse, filled by hand: the judge works here without a server.
    PlayerOnlineInfo& purse = players.AddPlayerInfo(kMe);
    const auto judge = [&](BuyKind kind, std::int64_t price, int cardDays = 0) {
        return items.JudgePopUpKind(kind, {.cardDayNum = cardDays, .propertyPrice = price, .validity = 1});
    };
    purse.llCoin = 3'000'000'000;
    purse.iDiamond = 90;
    EXPECT_EQ(judge(BUYKIND_COIN, 3'000'000'001), COINDIRECT) << "nobody has told what he has";
    using namespace LogicSvc_PersonalInfo;
    // From here on coins and diamonds count as known. Before, the judge let a price pass that was
    // one coin too high and left the decision to the servers.
    purse.iKnownSections = BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_DIAMOND;
    // A purse that holds exactly the price is enough; one coin or diamond more is too much.
    EXPECT_EQ(judge(BUYKIND_COIN, 3'000'000'000), COINDIRECT);
    EXPECT_EQ(judge(BUYKIND_RENEWCOIN, 3'000'000'001), COINNOTENOUGH);
    EXPECT_EQ(judge(BUYKIND_DIAMOND, 90), DIAMONDDIRECT);
    EXPECT_EQ(judge(BUYKIND_RENEWDIAMOND, 91), DIAMONDNOTENOUGH);
    EXPECT_EQ(judge(BUYKIND_EXCHANGECOIN, 90), NOPOPUP) << "it has left";
    // No kind has the number 1; the judge answers that there is nothing to do.
    EXPECT_EQ(judge(BuyKind(1), 0), NOPOPUP);

    EXPECT_EQ(judge(BUYKIND_DIAMOND, 90, 7), CARDCONFIRM);
    // Money comes before the question about the card: he isn't asked to confirm what he can't pay.
    EXPECT_EQ(judge(BUYKIND_DIAMOND, 91, 7), DIAMONDNOTENOUGH);
    EXPECT_EQ(box(), "");
    EXPECT_EQ(judge(BUYKIND_DIAMOND, 90, 30), NOPOPUP);
    // The month card still has a day, and the box says so. Hence NOPOPUP: he has been told, and
    // the screen needs to ask nothing.
    EXPECT_EQ(box(), textOf("monthCardRestDay") + "1" + textOf("day") + textOf("timeToBuy"));
}

TEST_F(PropertyTest, TheCheckBuysWhatNeedsNoQuestion) {
    const auto asksFirst = [](bool asks) { MyUserDefault::sharedUserDefault().setZuanshiEnable(asks); };
    const PopUpInfo coins{.coinNum = 6000, .propertyPrice = 60};
    const PopUpInfo frame{
        .propertyID = kCrown, .propertyKind = PRICE_DIAMONDS, .propertyNum = 7, .propertyPrice = 88};
    const PopUpInfo card{.propertyID = kDouble, .propertyKind = PRICE_COINS, .propertyNum = 1};
    come();
    asksFirst(false);
    // `told` is the expected notice here and hides the fixture's list of that name.
    for (const auto& [kind, info, told] : {std::tuple(BUYKIND_EXCHANGECOIN, coins, "NOTIFY_ON_BUY_COIN"),
                                           {BUYKIND_DIAMOND, frame, "NOTIFY_ONGOODSPAY"},
                                           {BUYKIND_RENEWDIAMOND, frame, "NOTIFY_ONGOODSPAY"},
                                           {BUYKIND_COIN, card, "NOTIFY_ONGOODSPAY"}}) {
        // With the question switched off the check buys at once, so NOPOPUP means that the request
        // has left, and the notice has to follow.
        EXPECT_EQ(judgePopUpKind(kind, info), NOPOPUP) << kind;
        EXPECT_THAT(hears(), ElementsAre(told)) << kind;
    }

    server.community.heard.clear();
    asksFirst(true);
    for (const auto& [kind, info] : {std::pair(BUYKIND_EXCHANGECOIN, coins), {BUYKIND_DIAMOND, frame}}) {
        EXPECT_EQ(judgePopUpKind(kind, info), DIAMONDCONFIRM) << kind;
        PopUpInfo dear = info;
        dear.propertyPrice = 1'000'000;
        // The price is looked at before the player's wish to be asked.
        EXPECT_EQ(judgePopUpKind(kind, dear), DIAMONDNOTENOUGH) << kind;
    }
    // The week card may be renewed on its last day, the month card from 3 days on; with a day more
    // the answer is NOPOPUP.
    for (const auto& [length, left, answer] :
         {std::tuple(7, 1, CARDCONFIRM), {7, 2, NOPOPUP}, {30, 3, CARDCONFIRM}, {30, 4, NOPOPUP}})
        EXPECT_EQ(judgePopUpKind(BUYKIND_DIAMOND, {.cardDayNum = length, .validity = left}), answer) << left;
    refresh();
    // refresh() asks for the list, and that is all the server has heard since the question was
    // switched on. A purchase would stand before it.
    EXPECT_THAT(server.community.heard, ElementsAre(kMyItems)) << "nothing was bought";
}

TEST_F(PropertyTest, ACardIsOfferedWithTheDaysThatAreLeftOfIt) {
    TableSession& session = TableSession::GetInstance();
    session.m_nWeekCardValidateDay = 2;
    session.m_nMonthCardValidateDay = 5;
    for (const auto& [card, length, left] :
         {std::tuple(kWeekCardItem, 7, 2), {kMonthCardItem, 30, 5}, {kCrown, 0, 0}}) {
        // Throws if the item has no offer for coins or diamonds, which ends the test instead of
        // reading past the list.
        const PopUpInfo info = store.GetPopUp(store.GetMarketCfgVecByID(card).at(0));
        EXPECT_EQ(info.cardDayNum, length) << card;
        EXPECT_EQ(info.validity, left) << card;
    }
}

TEST_F(PropertyTest, AReducedPriceIsTheOneThatCounts) {
    TMarketCfg offer{
        .iLabel = MARKET_LABEL_DISCOUNT, .iPriceType = PRICE_COINS, .iDiscount = 80, .iPrice = 100'000'000};
    const auto price = [&](const char* until) {
        offer.szDiscountDate = until;
        return store.GetPopUp(offer).propertyPrice;
    };
    EXPECT_EQ(price("2026/01/02"), 80'000'000);  // of 1 January 2026
    // The discount still holds on its last day.
    EXPECT_EQ(price("2026/01/01"), 80'000'000);
    EXPECT_EQ(price("2025/12/31"), 100'000'000);
    // A date that can't be read counts as over, so the full price is asked.
    EXPECT_EQ(price("some day"), 100'000'000);
    offer.iLabel = 0;
    // With the label, an empty date would mean a discount without end. Without it the date isn't
    // looked at.
    EXPECT_EQ(price(""), 100'000'000);
}

TEST_F(PropertyTest, WhatIsShownIsWhatTheStoreTakes) {
    using localserver::Currency;
    // Compares each configured offer with the local store, by item, size and currency; the cast
    // needs both to number the currencies alike. A different price would show him one sum and take
    // another.
    for (const auto& [id, offer] : configTable<MarketCfgLoader>().rows()) {
        const auto* there =
            server.community.store.findOffer(offer.iItemID, offer.iNum, Currency(offer.iPriceType));
        ASSERT_TRUE(there) << id;
        EXPECT_EQ(there->price.amount, store.GetPrice(offer)) << id;
        // Without configuration the item would be missing from both lists of the store.
        EXPECT_TRUE(ItemModel::GetItemCfg(offer.iItemID)) << id;
    }
}

TEST_F(PropertyTest, EachThingIsOfferedOnceAndForTheRightMoney) {
    std::vector<TMarketCfg> shown = store.GetMarketHeadCfg();
    EXPECT_EQ(shown.size(), 11);
    std::ranges::copy(store.GetMarketItemCfg(), std::back_inserter(shown));
    std::set<std::int32_t> seen;
    for (const TMarketCfg& offer : shown) {
        // One set for both lists: an item may appear neither twice in one of them nor once in
        // each.
        EXPECT_TRUE(seen.insert(offer.iItemID).second) << offer.szName;
        EXPECT_NE(offer.iPriceType, PRICE_COUPONS) << offer.szName;
        EXPECT_GT(store.GetPrice(offer), 0) << offer.szName;
    }
    for (const TMarketCfg& offer : store.GetMarketCfgVecByID(kCrown))
        EXPECT_EQ(offer.iPriceType, PRICE_DIAMONDS);
    // In the size of 15 there is a coupon offer, which goes first; 7 has none, so the one for
    // diamonds is found; 8 isn't offered at all.
    EXPECT_EQ(store.GetMarketCfg(kCrown, 15)->iPriceType, PRICE_COUPONS)
        << "where there is an offer for them";
    EXPECT_EQ(store.GetMarketCfg(kCrown, 7)->iPriceType, PRICE_DIAMONDS);
    EXPECT_EQ(store.GetMarketCfg(kCrown, 8), nullptr);
}

}  // namespace
}  // namespace game
