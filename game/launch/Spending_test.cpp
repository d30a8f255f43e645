// Whatever spends or brings something, by touch: a row each. Whatever becomes of the answer, it is done once, the player is
// told, what he sees is what he has, and he may press the button again.
#include <gmock/gmock.h>

#include <set>

#include "game/models/activities/ActivityModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/items/MyPropertyStoreManager.h"
#include "game/models/mail/MailBoxManager.h"
#include "game/models/rewards/LoginRewardModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/tasks/TaskModel.h"
#include "game/playing/Playing.h"
#include "game/screens/formations/LayoutUnlockConfirmUILayer.h"
#include "game/screens/store/StoreTest.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/text/StringParser.h"
#include "localserver/Otherwise.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/LogicSvc_PersonalInfo.h"

namespace game {
namespace {

// The values index kFates, so both lists must be changed together and keep one order. suffer()
// decides by them when, how often and whether the held answer goes out.
enum Fate { Refused, Answered, AtOnce, AnsweredTwice, AnsweredLate, NeverAnswered, LineLost, ScreenClosed };
constexpr const char* kFates[] = {"refused",    "answered", "at once",   "twice",
                                  "after 20 s", "never",    "line lost", "screen closed"};

struct SpendingTest;
void loseAll(SpendingTest& it);

// A row of kDeals: how to come to a button that spends something, which command it sends, and what
// he reads after it. suffer() and the tests below work on these fields alone, so a new deal needs
// just a new row.
struct Deal {
    const char* name;
    // Replies to this command are held back, and requests with it are counted.
    std::int16_t command;
    void (*approach)(SpendingTest& it);          // up to the last button,
    eUIType screen;                              // which stands there
    const char* button;                          // and has this name, or reads so
    const char* success = "got";                 // what he reads then; none: he sees it in his bag
    void (*refuse)(SpendingTest& it) = loseAll;  // null: they have no reason to
    int asksAgain = 0;                           // with the same command, once it is done
};

// How the test's name ends.
std::ostream& operator<<(std::ostream& out, const Deal& deal) {
    return out << deal.name;
}

// Rows run through TEST_P with suffer() as their core: it presses, withholds the server's answer,
// lets it go as the Fate says, and compares purse, bag and words. The TEST_F cases share the
// helpers but have no row, so they may not call GetParam(). estate() is what the server holds,
// me() and ItemModel what the client believes.
struct SpendingTest : StoreTest, testing::WithParamInterface<Deal> {
    static constexpr std::int32_t kDouble = 2007000011, kBugle = 2010010001, kKey = 2010020001;
    using ScreenTest::isOpen, StageTest::seconds;

    // A name goes before a text, and the text must match entirely. Null if the screen isn't open
    // or has neither.
    static engine::Node* button(const Deal& deal) {
        if (!isOpen(deal.screen)) return nullptr;
        if (engine::Node* named = screen(deal.screen)->findIfAny(deal.button)) return named;
        for (engine::Text* text : texts(deal.screen))
            if (text->text() == deal.button) return text;
        return nullptr;
    }
    // A plain text has no enabled state, so being visible is enough for it.
    static bool canPress(const Deal& deal) {
        engine::Node* there = button(deal);
        const auto* widget = engine::cast<engine::Widget>(there);
        return there && isVisible(*there) && (!widget || widget->enabled());
    }
    // The place is measured before the first tap, because that may close the screen and take the
    // node with it. The second tap then hits whatever lies there.
    static void tapTwice(const engine::Node& node) {
        const engine::Vec2 at = middle(node);
        tap(at);
        frames();
        tap(at);
    }

    // Puts him back to the same riches on the server before a round, then waits until the client
    // knows of them. Without it the losses of one Fate would reach into the next.
    void makeRich() {
        estate() = {.coins = 50'000, .diamonds = 5'000, .coupons = 5'000};
        // The cards for fragments and bugles show their number, as in "旧军号(30个)". Whoever changes
        // the 30 below must change those rows of kDeals with it.
        estate().bag = {{2007030001, 1}};
        for (const std::int32_t thing : {kFragmentItem, kClearNegScoreItem, kDouble, kBugle, kKey})
            server.community.property.give(uin(), thing, 30);
        server.community.players.career.score -= 5;
        // The mail rows have it refuse; this takes that back.
        server.community.mail.refusal = 0;
        refresh();
    }
    void refresh() {
        TaskModel::GetInstance().ReqGetTaskList();  // it knows how long cards run
        ItemModel::AskWhatHeHas();
        wait(0.2f);
        ASSERT_TRUE(live(10, [this] { return seesWhatHeHas(); }));
    }
    // The sizes are compared as well, since all_of walks just the server's bag. If that holds six
    // things and the client shows a seventh, every one of the six matches and the answer is still
    // no.
    bool seesWhatHeHas() {
        const ItemModel& items = ItemModel::GetInstance();
        const auto& bag = server.community.property.bagOf(uin());
        return me().llCoin == estate().coins && me().iDiamond == estate().diamonds &&
               me().iCoupon == estate().coupons && items.GetItems().size() == bag.size() &&
               std::ranges::all_of(bag, [&](const localserver::Thing& thing) {
                   const ItemInfo* seen = items.GetItemInfo(thing.item);
                   return seen && seen->count == thing.count && seen->inUse == thing.inUse;
               });
    }
    // All that he has been told since the last time. Boxes close.
    std::string words() {
        std::string read = question() + tip();
        UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);
        if (isOpen(UI_TYPE_LAYOUT_UNLOCK_SUC)) read += "slot";
        UIManager::GetInstance().Close(UI_TYPE_LAYOUT_UNLOCK_SUC);
        // A box of winnings may hide another, so it goes on until none is left. Two of them read
        // "gotgot", in which a search for "got" still succeeds.
        for (; isOpen(UI_TYPE_ITEM_GET); read += "got") press(UI_TYPE_ITEM_GET, "Button_ok");
        // Waits for the tip to fade, or the next call would read it again.
        live(4, [] { return tip().empty(); });
        return read;
    }

    // Presses the button twice and lets one Fate befall the answer. The reply is caught in onReply
    // and kept in answers, so that it can be sent late, twice or not at all, while the server has
    // already done its part. In the end the client must agree with the server, be free for the
    // next deal and have told him something fitting.
    void suffer(const Deal& deal, Fate fate) {
        if (!canPress(deal)) deal.approach(*this);
        ASSERT_TRUE(canPress(deal));
        // Comes after the approach, which needs what is taken away here. The client isn't told, so
        // the button can still be pressed and it is the server that says no.
        if (fate == Refused) deal.refuse(*this);
        std::vector<std::function<void()>> answers;
        // A reply is kept even when it is also sent at once, so answers tells for every Fate that
        // the request has arrived. The hook refers to locals and is taken off before they go.
        server.community.frames.onReply = [&](std::int16_t command, auto send) {
            if (command == deal.command) answers.push_back(send);
            if (command != deal.command || fate == AtOnce) send();
        };
        // What the approach has sent isn't to be counted.
        server.community.heard.clear();
        tapTwice(*button(deal));
        ASSERT_TRUE(live(5, [&] { return !answers.empty(); }));
        wait(0.2f);
        // Two taps, one request. An answer at once lets the client go on, and the formation slot
        // then asks with the same command again: 1 + 1 = 2. While the answer is held, it can't
        // have come so far.
        EXPECT_EQ(std::ranges::count(server.community.heard, deal.command),
                  fate == AtOnce ? 1 + deal.asksAgain : 1);

        server.community.frames.onReply = nullptr;
        // The answer has to find its way without the screen that asked for it, or those it was
        // opened from.
        if (fate == ScreenClosed)
            for (const eUIType open : {deal.screen, UI_TYPE_STORE, UI_TYPE_RECHARGE, UI_TYPE_MAIL,
                                       UI_TYPE_LAYOUT, UI_TYPE_LOADING})
                UIManager::GetInstance().Close(open);
        // Long enough for the client to stop waiting for the answer in some deals and begin to
        // look for itself.
        if (fate == AnsweredLate || fate == NeverAnswered) wait(20);
        // Read before the answer goes out, as that may end the buying. When he is still buying
        // after 20 s, the late answer counts as an ordinary one; otherwise the client has already
        // compared his things and says so.
        const bool isLookedAt =
            fate == NeverAnswered || fate == LineLost ||
            (fate == AnsweredLate && !ItemModel::GetInstance().IsBuying());  // else its answer is the news
        if (fate == LineLost) server.community.frames.hangUpAll();
        // At once it has gone out already, and in two cases it never does. The others get it here:
        // refused, answered, twice, late and with the screen closed.
        if (fate != AtOnce && fate != NeverAnswered && fate != LineLost) answers[0]();
        if (fate == AnsweredTwice) answers[0]();
        wait(0.5f);
        // All three must hold in the same moment: he is back on the line, sees what he has, and
        // isn't held up by the deal.
        EXPECT_TRUE(live(30, [this] {
            const bool isOnline = server.community.frames.clientOf(uin()).has_value();
            return isOnline && seesWhatHeHas() && !ItemModel::GetInstance().IsBuying();
        }));

        const std::string read = words();
        if (fate == Refused)
            EXPECT_NE(read, "");
        else if (isLookedAt)
            EXPECT_THAT(read, testing::HasSubstr("已经核对"));
        else
            EXPECT_THAT(read, testing::HasSubstr(deal.success));
    }
};

TEST_P(SpendingTest, IsDoneOnceAndTold) {
    // Ends as it begins, with a plain answer, to show that none of the mishaps between has left
    // the button dead.
    for (const Fate fate : {Answered, Refused, AtOnce, AnsweredTwice, AnsweredLate, NeverAnswered, LineLost,
                            ScreenClosed, Answered}) {
        // The sign-in has no way to be refused.
        if (fate == Refused && !GetParam().refuse) continue;
        SCOPED_TRACE(kFates[fate]);
        makeRich();
        suffer(GetParam(), fate);
    }
}

// Whatever an overloaded server leaves out beside the answer.
TEST_P(SpendingTest, SilenceLocksNothingForGood) {
    constexpr std::int16_t kPurse = 16033;
    const Deal& deal = GetParam();
    // Adds up the pieces, not the kinds, so a second purchase of the same thing would show.
    const auto owned = [this] {
        int things = 0;
        for (const auto& thing : estate().bag) things += thing.count;
        return std::tuple(estate().coins, estate().diamonds, estate().coupons, things);
    };
    // The purse alone, the bag alone, then both stay unanswered, so the client can't find out by
    // looking what has become of the deal.
    for (const std::set<std::int16_t>& silent : {std::set{kPurse}, {kMyItems}, {kPurse, kMyItems}}) {
        SCOPED_TRACE(testing::PrintToString(silent));
        makeRich();
        if (!canPress(deal)) deal.approach(*this);
        ASSERT_TRUE(canPress(deal));
        bool isLost = false;
        server.community.frames.onReply = [&](std::int16_t command, auto send) {
            // exchange() gives the old value and sets the new one, so just the first answer to the
            // deal is dropped. Should the client ask again, that answer passes.
            if (command == deal.command && !std::exchange(isLost, true)) return;
            if (!silent.contains(command)) send();
        };
        tapTwice(*button(deal));
        wait(20);
        // By now the server has done its part once. The same sum must be there after the long
        // wait.
        const auto paid = owned();
        EXPECT_TRUE(ItemModel::GetInstance().IsBuying());
        // With the 20 s above he is locked for ten minutes at most, though nothing he asks for is
        // shown.
        EXPECT_TRUE(doze(580, [] { return !ItemModel::GetInstance().IsBuying(); }));
        EXPECT_EQ(question() + tip(), game::textOf("ResultUnseen"));
        EXPECT_EQ(owned(), paid) << "twice";
        words();
        server.community.frames.onReply = nullptr;
        // Late replies to old questions would otherwise mix with the new riches.
        wait(15);  // for what is on its way
        makeRich();
        suffer(deal, Answered);
    }
}

// Empties the server's books and leaves the client believing in the old ones. Most rows are
// refused by it.
void loseAll(SpendingTest& it) {
    it.estate() = {.coins = 0, .diamonds = 0, .coupons = 0, .bag = {}};
}

// --- the ways to the last button

void pressOn(SpendingTest& it, StoreTab tab, const char* card) {
    it.open(tab);
    it.pressText(UI_TYPE_STORE, card);
}

// Stops at the question whether he is sure; its button is the one that the rows press.
void exchange(SpendingTest& it, RechargeTab tab) {
    openScreen(ways::Recharge, tab);
    it.press(UI_TYPE_RECHARGE, "Button_buy");
}

void chooseForCoupons(SpendingTest& it) {
    it.open(STORE_TAB_COUPON_MARKET);
    const auto& store = MyPropertyStoreManager::GetInstance();
    // Takes the first goods with iFlag 0 that he doesn't own for ever. If there are none it opens
    // nothing, and the canPress() check after the approach fails.
    for (const auto& goods : store.GetDQMarketInfo().list_astItemState())
        if (goods.iFlag == 0 && !store.IsHaveForeverItem(goods.iGoodsID))
            return void(openScreen(ways::CouponGoods, {goods.iGoodsID, goods.iCount}));
}

void exchangeKeys(SpendingTest& it) {
    // The home screen offers the activity by its state, so that has to be there before the press.
    ASSERT_TRUE(
        it.live(5, [] { return ActivityModel::GetInstance().GetState(ACTIVITY_KEY_EXCHANGE).command != 0; }));
    it.press(UI_TYPE_HOME, "BtnActivity");
    ASSERT_TRUE(it.live(5, [] { return !SpendingTest::isOpen(UI_TYPE_LOADING); }));
    it.press(UI_TYPE_ACTIVITY, "Act_10");
    it.wait(1);
}

void openMail(SpendingTest& it) {
    using Item = localserver::Letter::Item;
    // A new letter for each approach, since the last one may have been emptied. The mail screen is
    // closed first, so that it opens with this letter in it.
    it.server.community.mail.send(it.uin(), {.title = "礼物", .items = {{Item::Coins, kCoinItem, 200}}});
    it.wait(1);
    UIManager::GetInstance().Close(UI_TYPE_MAIL);
    it.press(UI_TYPE_HOME, "ImageMailClick");
    ASSERT_TRUE(it.live(5, [] { return !SpendingTest::isOpen(UI_TYPE_LOADING); }));
}

void finishTask(SpendingTest& it) {
    auto& quests = it.server.community.quests;
    // The sum is taken once, when the lambda is made: if today is 100, it says 101 from then on
    // and doesn't climb with each call. A new day brings tasks whose rewards he hasn't taken yet,
    // and the game after it makes progress in them.
    quests.today = [day = quests.today() + 1] { return day; };
    quests.tellProgress(it.uin());
    it.server.community.players.played(it.uin(), localserver::Mode::TwoPlayers, true, 10);
    quests.tellProgress(it.uin());
    it.wait(1);
    UIManager::GetInstance().Close(UI_TYPE_TASK);
    it.press(UI_TYPE_HOME, "ImageTaskClick");
}

void signIn(SpendingTest& it) {
    // Without a last day he may sign in again, however often the rounds before have done so.
    it.signIn().lastDay = 0;
    UIManager::GetInstance().Close(UI_TYPE_LOGIN_REWARD);
    LoginRewardModel::GetInstance().ShowLoginReward();
    ASSERT_TRUE(it.live(5, [] { return SpendingTest::isOpen(UI_TYPE_LOGIN_REWARD); }));
    it.seconds(0.6f);
}

void unlockFormation(SpendingTest& it) {
    // Cuts his formations back to three, so that a slot unlocked in an earlier round is there to
    // be unlocked again.
    it.server.community.formations.of(it.uin()).resize(3);
    openScreen(ways::Formations);
    it.wait(1);
    openScreen<LayoutUnlockConfirmUILayer>(3);
    it.seconds(0.6f);
}

// The names become parts of test names, so they must be unique and hold just letters and digits. A
// button may be a name, a path through the tree or the text of a card. The order has no meaning,
// as dealOf() searches by name.
const Deal kDeals[] = {
    {"Goods", kBuy, [](auto& it) { pressOn(it, STORE_TAB_HEAD_FRAME, "铁道兵"); }, UI_TYPE_PROPERTY_DETAIL,
     "Button_2", "购买成功！"},
    {"Card", 16082, [](auto& it) { pressOn(it, STORE_TAB_ITEM, "周卡"); }, UI_TYPE_PROPERTY_DETAIL,
     "Button_2", "购买成功，"},
    {"Emojis", kBuy, [](auto&) { openScreen(ways::EmojiShop); }, UI_TYPE_EMOJI_KIND_BUY, "ButtonConfirm",
     "购买成功！"},
    {"Coins", kExchange, [](auto& it) { exchange(it, RECHARGE_TAB_COIN); }, UI_TYPE_MESSAGE_BOX, "Button_ok",
     "兑换成功！"},
    {"Coupons", kCoupons, [](auto& it) { exchange(it, RECHARGE_TAB_COUPON); }, UI_TYPE_MESSAGE_BOX,
     "Button_ok", "兑换成功！"},
    {"CouponGoods", kMarket, chooseForCoupons, UI_TYPE_DQ_MARKET_MSG_BOX, "btn_buy", "购买成功！"},
    {"OtherCouponGoods", kMarket,
     [](auto& it) {
         // The deal here is the new selection itself: the refresh button asks first, and the box
         // is confirmed.
         it.open(STORE_TAB_COUPON_MARKET);
         it.press(UI_TYPE_STORE, "BtnRefresh");
     },
     UI_TYPE_MESSAGE_BOX, "Button_ok", "刷新成功！"},
    {"Sale", kSell, [](auto& it) { pressOn(it, STORE_TAB_BAG, "旧军号(30个)"); }, UI_TYPE_CONFIRM,
     "Button_ok", "出售成功"},
    {"Merging", 16092, [](auto& it) { pressOn(it, STORE_TAB_BAG, "流星碎片(30个)"); }, UI_TYPE_MERGE_FRAGMENT,
     "btn_hecheng", "got"},
    {"ScoreCard", 15933, [](auto& it) { it.open(STORE_TAB_BAG); }, UI_TYPE_STORE, "双倍积分卡", ""},
    {"ForgivenScore", 16093, [](auto& it) { pressOn(it, STORE_TAB_BAG, "清负分卡"); },
     UI_TYPE_ITEM_USE_CLEAR_NEG_SCORE, "Button_ok", "使用成功"},
    {"Wearing", kWear, [](auto& it) { it.open(STORE_TAB_BAG); }, UI_TYPE_STORE, "橄榄枝", "头像框已"},
    {"FormationSlot", 16096, unlockFormation, UI_TYPE_LAYOUT_UNLOCK_CONFIRM, "Button_ok", "slot", loseAll, 1},
    {"Keys", 16098, exchangeKeys, UI_TYPE_ACTIVITY, "BtnAvaliable"},
    {"Mail", 25001,
     [](auto& it) {
         // Goes a step further than the row for all mail: into the letter, where its own button
         // stands.
         openMail(it);
         it.press(UI_TYPE_MAIL, "ListView_mail_system/Button_bg");
     },
     UI_TYPE_HAVE_ANNEX_MAIL, "Button_receive", "got",
     [](auto& it) { it.server.community.mail.refusal = 7; }},
    {"AllMail", 25002, openMail, UI_TYPE_MAIL, "Button_receive", "got",
     [](auto& it) { it.server.community.mail.refusal = 7; }},
    {"Task", 16083, finishTask, UI_TYPE_TASK, "ListView_daily/Button_get", "got",
     [](auto& it) {
         // Another day passes on the server while he looks at the finished task, so his claim is
         // for one that is no longer today's.
         auto& quests = it.server.community.quests;
         quests.today = [day = quests.today() + 1] { return day; };
     }},
    {"SignIn", 16084, signIn, UI_TYPE_LOGIN_REWARD, "btn_reward", "got", nullptr},
};

// The name must be one of the table; nothing catches an unknown one.
const Deal& dealOf(std::string_view name) {
    return *std::ranges::find(kDeals, name, &Deal::name);
}

// The pop-up opens under the finger, and its button lies where the card was.
TEST_F(SpendingTest, AHurriedFingerOnACardBuysNothing) {
    // Touches and lifts within one call, unlike tap(), so that the time between two taps is set by
    // the frames alone.
    const auto quickTap = [](engine::Vec2 at) {  // the finger doesn't rest before it
        for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended})
            engine::stage().touch(phase, engine::stage().toFrame()(at), 0);
    };
    makeRich();
    pressOn(*this, STORE_TAB_ITEM, "月卡");
    seconds(1);
    // Measured on the open pop-up, then used with the pop-up closed: the first tap hits the card
    // there, and the next ones fall where the button comes to lie.
    const engine::Vec2 at = middle(*screen(UI_TYPE_PROPERTY_DETAIL)->find("Button_2"));
    for (const int framesBetween : {3, 6, 8}) {  // a tenth of a second and more
        UIManager::GetInstance().Close(UI_TYPE_PROPERTY_DETAIL);
        open(STORE_TAB_ITEM);
        seconds(1);
        server.community.heard.clear();
        for (int taps = 0; taps < 3; ++taps) quickTap(at), frames(framesBetween);
        wait(0.5f);
        // Shows that the taps did hit the card. Otherwise hearing no purchase would prove nothing.
        EXPECT_TRUE(isOpen(UI_TYPE_PROPERTY_DETAIL));
        EXPECT_FALSE(server.community.hasHeard(16082) || server.community.hasHeard(kBuy));
    }
}

// An exchange that the servers have refused, or carried out, has no answer.
TEST_F(SpendingTest, AnUnsureDealIsToldAsItIs) {
    constexpr std::int32_t kNoSuchPack = 5, kPack = 6000;
    constexpr std::int16_t kClaim = 25001, kPurse = 16033;
    const auto claim = [](SpendingTest& it) {
        it.server.community.mail.send(it.uin(), {.title = "礼物", .items = {{.id = kBugle}}});
        MailBoxManager& box = MailBoxManager::GetInstance();
        // The list is fetched before the claim, since front() needs a letter in it.
        box.sendRequestToMail();
        it.wait(1);
        box.sendRequestGoods(box.GetMails().front().id, true);
    };
    // The loop below unpacks a case by position, so the fields must keep this order. A case names
    // just what differs: as it stands the pack is refused and nothing else happens.
    const struct {
        const char* what;
        const char* word;
        std::int32_t pack = kNoSuchPack;
        std::function<void(SpendingTest&)> before = nullptr, after = nullptr;
        // Commands that go unanswered besides the exchange itself.
        std::set<std::int16_t> lost = {};
    } kCases[] = {
        {.what = "refused", .word = "ResultNothing"},
        {.what = "carried out", .word = "ResultDone", .pack = kPack},
        {.what = "something of his expires meanwhile",
         .word = "ResultNothing",
         .before =
             [](SpendingTest& it) {
                 // The bag changes by itself ten seconds later. As that was to be expected, it may
                 // not be taken for the work of the deal.
                 it.estate().bag.push_back({2007030002, 1, clocks::seconds() + 10});
                 it.refresh();
             }},
        {.what = "he has bought before his bag was there",
         .word = "ResultSeen",
         .before = [](auto&) { ItemModel::GetInstance().forgetPlayer(); }},
        {.what = "he has just bought something else",
         .word = "ResultSeen",
         .before =
             [](SpendingTest& it) {
                 // The server books another purchase and the client asks for his things, so the
                 // purse moves for a reason that isn't this deal.
                 it.estate().diamonds -= 60;
                 ItemModel::AskWhatHeHas();
             }},
        {.what = "a mail has brought something", .word = "ResultSeen", .after = claim},
        {.what = "so it has, but nobody knows", .word = "ResultSeen", .after = claim, .lost = {kClaim}},
        {.what = "a game brings just what it has cost",
         .word = "ResultSeen",
         .pack = kPack,
         .after =
             [](SpendingTest& it) {
                 // The pack lowers his diamonds, and a game then puts them back to the old number.
                 // Comparing the purse before and after would say that nothing was done, which is
                 // wrong, so with a game in between he is told no more than what is seen.
                 GameModel::GetInstance().SetGameState(GAME_STATE_PLAY);
                 const std::int32_t before = it.me().iDiamond;
                 EXPECT_TRUE(it.live(5, [&] { return it.estate().diamonds != before; }));
                 it.estate().diamonds = before;
                 GameModel::GetInstance().SetGameState(GAME_STATE_NONE);
             }},
        {.what = "the servers don't show his bag",
         .word = "ResultUnseen",
         .after =
             [](SpendingTest& it) {
                 // The reply arrives but reports a failure, unlike the next case, where none
                 // arrives. The loop clears such rewrites afterwards.
                 localserver::amend<DBAssistSvr::CRspGetItemInfo>(it.server.community.frames, kMyItems,
                                                                  [](auto& bag) { bag.iResult = 5; });
             }},
        {.what = "they say nothing of it", .word = "ResultUnseen", .lost = {kMyItems}},
        {.what = "they don't show his diamonds",
         .word = "ResultUnseen",
         .pack = kPack,
         .after =
             [](SpendingTest& it) {
                 using namespace LogicSvc_PersonalInfo;
                 // The purse comes without the mark for diamonds, so the client may not read a
                 // number from it.
                 localserver::amend<CRspQueryInfoByBitflag>(
                     it.server.community.frames, kPurse,
                     [](auto& purse) { purse.llRspQueryFlag &= ~BIT_FLAG_QUERY_DIAMOND; });
             }},
    };
    for (const auto& [what, word, pack, before, after, lost] : kCases) {
        SCOPED_TRACE(what);
        makeRich();
        if (before) before(*this);
        server.community.frames.onReply = [&lost](std::int16_t command, auto send) {
            if (command != kExchange && !lost.contains(command)) send();
        };
        ItemModel::GetInstance().ReqExchangeCoin(pack);
        // Runs right after the request, while the deal is open.
        if (after) after(*this);
        // The order matters: both words come in the same box, first that it is unknown, then the
        // outcome once the buying has ended.
        EXPECT_TRUE(live(60, [] { return question() == game::textOf("ResultUnknown"); }));
        EXPECT_TRUE(live(240, [] { return !ItemModel::GetInstance().IsBuying(); })) << "never again";
        EXPECT_EQ(question(), game::textOf(word));
        server.community.frames.onReply = nullptr;
        server.community.frames.rewrites.clear();
        words();
    }
}

// By a server that has much to do. Who reads before that that nothing was done pays twice.
TEST_F(SpendingTest, WhatIsCarriedOutLateIsAwaited) {
    // At 38 s the client must still be waiting. A shorter patience would tell him that nothing was
    // done just before it is.
    for (const float late : {20.f, 38.f}) {
        makeRich();
        server.community.frames.onReply = [](std::int16_t command, auto send) {
            if (command != kExchange) send();
        };
        // The servers refuse this pack, so nothing is taken until the line below takes 60 diamonds
        // by hand, as a late purchase would.
        ItemModel::GetInstance().ReqExchangeCoin(5);
        wait(late);
        EXPECT_TRUE(ItemModel::GetInstance().IsBuying());
        estate().diamonds -= 60;
        ASSERT_TRUE(live(10, [] { return !ItemModel::GetInstance().IsBuying(); }));
        EXPECT_EQ(question(), game::textOf("ResultDone"));
        words();
    }
}

TEST_F(SpendingTest, NoWordOfADealCoversAGame) {
    makeRich();
    // First the answer is lost and the client has to find out for itself; then a refusal comes
    // while he sits at the table.
    for (const bool isLost : {true, false}) {
        std::function<void()> answer;
        server.community.frames.onReply = [&](std::int16_t command, auto send) {
            command == kExchange ? void(answer = send) : send();
        };
        ItemModel::GetInstance().ReqExchangeCoin(5);
        ASSERT_TRUE(live(5, [&] { return answer != nullptr; }));
        // Made after the request, so the game begins while the deal is open. It lasts to the end
        // of the round.
        const Playing table(Play::Table);
        if (!isLost) answer();
        const std::string word = isLost ? game::textOf("ResultNothing") : game::textOf("buyfailed") + "1011";
        // Waits for a box as well, so that a wrong one ends the wait at once and the next line
        // reports it.
        EXPECT_TRUE(live(50, [&] { return tip() == word || isOpen(UI_TYPE_MESSAGE_BOX); }));
        EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    }
}

TEST_F(SpendingTest, AFormationThatIsUnlockedLateCoversNoGame) {
    makeRich();
    unlockFormation(*this);
    std::function<void()> answer;
    server.community.frames.onReply = [&](std::int16_t command, auto send) {
        command == dealOf("FormationSlot").command ? void(answer = send) : send();
    };
    press(UI_TYPE_LAYOUT_UNLOCK_CONFIRM, "Button_ok");
    ASSERT_TRUE(live(5, [&] { return answer != nullptr; }));
    server.community.frames.onReply = nullptr;
    const auto isTold = [] { return isOpen(UI_TYPE_LAYOUT_UNLOCK_SUC); };
    {
        // Both end with this block, and only then may the window that was held back appear.
        const Playing table(Play::Table), game(Play::Game);
        answer();
        EXPECT_FALSE(live(2, isTold));
    }
    EXPECT_TRUE(live(2, isTold)) << "once it is over";
}

// They count the days that are left of it.
TEST_F(SpendingTest, ACardWaitsForHisTasks) {
    makeRich();
    std::vector<std::function<void()>> answers;
    server.community.frames.onReply = [&](std::int16_t command, auto send) {
        command == 19700 ? answers.push_back(send) : send();
    };
    // The question is on its way and its answer held, so the card can't be reckoned yet: no
    // request goes out and he is told to wait.
    TaskModel::GetInstance().ReqGetTaskList();
    pressOn(*this, STORE_TAB_ITEM, "月卡");
    EXPECT_EQ(heard(16082, [] { press(UI_TYPE_PROPERTY_DETAIL, "Button_2"); }), 0);
    EXPECT_EQ(tip(), game::textOf("cross_check"));
    server.community.frames.onReply = nullptr;
    // Once the lists are there, the same button sends its request, without a new approach.
    for (const auto& answer : answers) answer();
    wait(1);
    EXPECT_EQ(heard(16082, [] { press(UI_TYPE_PROPERTY_DETAIL, "Button_2"); }), 1);
}

TEST_F(SpendingTest, ACardWaitsForNoTasksThatNeverCome) {
    makeRich();
    pressOn(*this, STORE_TAB_ITEM, "月卡");
    server.community.frames.onReply = [](std::int16_t command, auto send) {
        if (command != 19700) send();
    };
    TaskModel::GetInstance().ReqGetTaskList();
    wait(60);
    // Pressed while the client is asking for the tasks once more. The card has waited long enough
    // by then and goes through all the same.
    ASSERT_TRUE(live(30, [] { return TaskModel::GetInstance().GetListNews().isAsked; })) << "again";
    EXPECT_EQ(heard(16082, [] { press(UI_TYPE_PROPERTY_DETAIL, "Button_2"); }), 1);
}

// On a slow line he goes on to the next one while the first has no answer yet.
TEST_F(SpendingTest, OneDealAfterTheOther) {
    constexpr std::pair<const char*, const char*> kPairs[] = {{"Coins", "Coupons"},
                                                              {"Coupons", "Sale"},
                                                              {"Sale", "Goods"},
                                                              {"Goods", "Merging"},
                                                              {"CouponGoods", "Coins"}};
    // Each round leaves the first deal open, tries the second, then lets the first end and does
    // the second properly.
    for (const auto& [one, other] : kPairs) {
        SCOPED_TRACE(one + std::string(", ") + other);
        const Deal &first = dealOf(one), &second = dealOf(other);
        makeRich();
        first.approach(*this);
        std::function<void()> answer;
        server.community.frames.onReply = [&](std::int16_t command, auto send) {
            // Holds the first reply alone; a later one with the same command goes through.
            command == first.command && !answer ? void(answer = send) : send();
        };
        tap(*button(first));
        ASSERT_TRUE(live(5, [&] { return answer != nullptr; }));
        for (const eUIType open : {first.screen, UI_TYPE_STORE, UI_TYPE_RECHARGE})
            UIManager::GetInstance().Close(open);
        // From here on the second command must not be heard until the first deal is answered.
        server.community.heard.clear();
        second.approach(*this);
        // The approach may not get as far as the button while the first deal is open, which is as
        // good. If it does, the press must be met with a word and no request.
        if (canPress(second)) {
            tap(*button(second));
            wait(0.3f);
            EXPECT_EQ(words(), game::textOf("cross_check"));
        }
        EXPECT_FALSE(server.community.hasHeard(second.command));

        answer();
        wait(0.5f);
        EXPECT_THAT(words(), testing::HasSubstr(first.success));
        // Reading the words has closed the message box, and with it perhaps the second deal's
        // button.
        if (!canPress(second)) second.approach(*this);
        tap(*button(second));
        wait(0.5f);
        EXPECT_THAT(words(), testing::HasSubstr(second.success));
        for (const eUIType open : {second.screen, UI_TYPE_STORE, UI_TYPE_RECHARGE})
            UIManager::GetInstance().Close(open);
    }
}

TEST_F(SpendingTest, APrizeThatHasAPriceHoldsBackAPurchase) {
    constexpr std::pair<ActivityKind, bool> kPrizes[] = {{ACTIVITY_VIP_LEVEL, true},
                                                         {ACTIVITY_TICKET, true},
                                                         {ACTIVITY_DIAMOND, true},
                                                         {ACTIVITY_KEY_EXCHANGE, true},
                                                         {ACTIVITY_ACC_LOGIN, false}};
    makeRich();
    for (const auto& [kind, hasPrice] : kPrizes) {
        SCOPED_TRACE(kind);
        ActivityModel::GetInstance().QueryActivity(kind, ACTIVITY_CLAIM, 0);
        // ReqExchangeCoin() says whether it was let through. After a claim that costs something it
        // must return false, after the free one true, hence the comparison for unequal.
        EXPECT_NE(ItemModel::GetInstance().ReqExchangeCoin(6000), hasPrice);
        // The next claim has to find the way free, or the wrong one would be holding back the
        // purchase.
        ASSERT_TRUE(live(5, [] { return !ItemModel::GetInstance().IsBuying(); }));
    }
}

// Runs both TEST_P cases once for each row, as in All/SpendingTest.IsDoneOnceAndTold/Goods, so a
// single deal can be picked by a filter.
INSTANTIATE_TEST_SUITE_P(All, SpendingTest, testing::ValuesIn(kDeals),
                         [](const auto& deal) { return deal.param.name; });

}  // namespace
}  // namespace game
