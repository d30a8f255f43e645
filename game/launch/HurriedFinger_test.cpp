// Taps that follow each other as a hurried player's do: what costs something happens once.
#include "engine/ui/PageView.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/room/GameModel.h"
#include "game/notices/Activities.h"
#include "game/screens/store/older/BuyCoinLayer.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Store.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// Taps widgets of the launched game in quick succession and checks what reached the test server or
// changed in the player's account. Each test opens a screen, finds a widget by screen and name,
// taps it repeatedly, then compares balances, counted requests, friends, gifts or shown text. The
// tests on a slow line put a handler in server.community.frames.onReply, which decides whether an
// answer goes out at once, later or not at all. One test turns the question round and requires
// that quick taps on digits, counters and page arrows are all heard.
struct HurriedFingerTest : LaunchedTest {
    HurriedFingerTest() { engine::files().addSearchPath("UI"); }

    // The point is taken once, before the first tap, so the repeats land on the same spot even if
    // another screen has opened over it or the widget has moved.
    void tapThrice(const engine::Node& widget, float pause) {
        const engine::Vec2 at = middle(widget);
        tap(at);
        for (int again = 0; again < 2; ++again) wait(pause), tapAgain(at);
        wait(1);
    }
    // Neither lookup is checked for null, so the screen must be open and hold the widget.
    static engine::Node& find(eUIType screen, std::string_view widget) {
        return *UIManager::GetInstance().GetUILayer(screen)->find(widget);
    }
};

TEST_F(HurriedFingerTest, BuysAThingOnce) {
    for (const float pause : {0.1f, 0.2f, 0.267f, 0.3f}) {
        SCOPED_TRACE(pause);
        openScreen(ways::Store, STORE_TAB_ITEM);
        wait(2);
        // Coins and diamonds are added up, so the check holds whichever of them pays.
        const std::int64_t before = estate().coins + estate().diamonds;
        // The first tap opens the details. The other two fall on the same spot with the details in
        // front, and must not buy.
        tapThrice(find(UI_TYPE_STORE, "ImageClick"), pause);
        ASSERT_TRUE(isOpen(UI_TYPE_PROPERTY_DETAIL));
        EXPECT_EQ(estate().coins + estate().diamonds, before) << "he has only looked at it";

        const int price = std::stoi(engine::textOf(&find(UI_TYPE_PROPERTY_DETAIL, "ItemPrice")));
        // With 1000 before and a price of 300, three taps must leave 700, not 100.
        tapThrice(find(UI_TYPE_PROPERTY_DETAIL, "Button_2"), pause);
        EXPECT_EQ(estate().coins + estate().diamonds, before - price);
        UIManager::GetInstance().Close(UI_TYPE_PROPERTY_DETAIL);
        UIManager::GetInstance().Close(UI_TYPE_STORE);
    }
}

TEST_F(HurriedFingerTest, PutsAThingToUseOnce) {
    constexpr std::int16_t kWear = 15923;
    auto& heard = server.community.heard;
    openScreen(ways::Store, STORE_TAB_BAG);
    wait(2);
    for (const float pause : {0.1f, 0.2f, 0.3f, 1.f}) {
        SCOPED_TRACE(pause);
        // Without this the counts would add up from one pause to the next.
        heard.clear();
        tapThrice(find(UI_TYPE_STORE, "ImageClick"), pause);
        // Repeats within a third of a second are dropped, but taps a full second apart are
        // separate wishes, so all 3 must arrive.
        EXPECT_EQ(std::ranges::count(heard, kWear), pause < 1 ? 1 : 3);
    }
}

TEST_F(HurriedFingerTest, AsksAndOrdersOnce) {
    constexpr std::int16_t kPlayer = 16033, kKeys = 16098, kCoins = 16081;
    estate().diamonds = 50'000;
    PlayerModel::GetInstance().ReqGetCoinDiamond();
    wait(1);
    const auto questions = [&](std::int16_t command, const engine::Node& button) {
        // Opening the screen may have sent requests too, and only those caused by the taps are to
        // be counted.
        server.community.heard.clear();
        tapThrice(button, 0.2f);
        return std::ranges::count(server.community.heard, command);
    };
    openScreen(ways::AddFriend);
    press(UI_TYPE_FRIEND_ADD, "Btn_ShowKB");
    for (const char digit : std::string("20004")) press(UI_TYPE_FRIEND_ADD, std::string("Btn_KB") + digit);
    EXPECT_EQ(questions(kPlayer, find(UI_TYPE_FRIEND_ADD, "Btn_Search")), 1);
    UIManager::GetInstance().Close(UI_TYPE_FRIEND_ADD);

    openScreen(ways::Activity, Activities::All);
    engine::notices().post(NOTIFY_ON_QUERY_ALL_ACTIVITY);
    wait(1);
    EXPECT_EQ(questions(kKeys, find(UI_TYPE_ACTIVITY, "Act_10/BtnItem")), 1);
    UIManager::GetInstance().Close(UI_TYPE_ACTIVITY);

    BuyCoinLayer& coins = *openScreen<BuyCoinLayer>();
    wait(1);
    EXPECT_EQ(questions(kCoins, *coins.find("Button_buy")), 1);
}

// Also where he hits the edges of two neighbours.
TEST_F(HurriedFingerTest, IsHeardEachTimeWhereHeMeansIt) {
    // Static, so that the lambdas below can use them without capturing anything.
    static constexpr int kTracked = 3, kPlatoon = 17;
    struct Tap {
        std::string widget;
        engine::Vec2 offMiddle{};
    };
    const auto typed = [] { return engine::textOf(&find(UI_TYPE_FRIEND_ADD, "txt_context")); };
    // Choosing 17, adding twice and taking one away gives 0 + 1 + 1 - 1 = 1; a lost tap would
    // change the sum.
    const auto counted = [] {
        return std::to_string(GameModel::GetInstance().GetRecordChess(kTracked, kPlatoon));
    };
    const auto page = [] {
        // Right, left, right leads from page 0 to 1, 0 and 1. A cast to a reference throws if the
        // container is no PageView.
        return std::to_string(dynamic_cast<engine::PageView&>(find(UI_TYPE_CHAT, "EmojiContainer")).page());
    };
    const struct {
        const char* what;
        std::function<void()> open;
        eUIType screen;
        std::vector<Tap> taps;
        std::function<std::string()> result;
        const char* expected;
    } kCases[] = {
        {"a number",
         [] {
             // The taps type 200, then 1, 4 and 5; the delete key removes the 5 and the 9 follows,
             // which makes 200149.
             openScreen(ways::AddFriend);
             press(UI_TYPE_FRIEND_ADD, "Btn_ShowKB");
         },
         UI_TYPE_FRIEND_ADD,
         {{"Btn_KB2"},
          {"Btn_KB0"},
          {"Btn_KB0"},
          {"Btn_KB1", {0, -28}},
          {"Btn_KB4", {0, 28}},
          {"Btn_KB5", {-60, 0}},
          {"Btn_KBDel"},
          {"Btn_KB9"}},
         typed,
         "200149"},
        {"the pieces that are gone",
         [] { openScreen(ways::PieceTracker, kTracked); },
         UI_TYPE_RECORD_CHESS,
         {{"Button_17"}, {"Button_add"}, {"Button_add", {50, 0}}, {"Button_jian", {-50, 0}}},
         counted,
         "1"},
        {"pages",
         [] {
             openScreen(ways::Chat);
             press(UI_TYPE_CHAT, "ButtonEmoji");
         },
         UI_TYPE_CHAT,
         {{"Right", {-88, 0}}, {"Left", {88, 0}}, {"Right", {-88, 0}}},
         page,
         "1"},
    };
    for (const auto& one : kCases) {
        SCOPED_TRACE(one.what);
        one.open();
        wait(1);
        for (const Tap& next : one.taps) {
            // The widget is looked up anew for each tap, and only frames() runs between taps, with
            // no pause.
            tapAgain(middle(find(one.screen, next.widget)) + next.offMiddle);
            frames();
        }
        // Read before the screen closes, because the typed text and the page are taken from its
        // widgets.
        EXPECT_EQ(one.result(), one.expected);
        UIManager::GetInstance().Close(one.screen);
    }
}

TEST_F(HurriedFingerTest, OnASlowLineAcceptsOnce) {
    constexpr std::int16_t kFriendship = 12798, kFriends = 12799;
    std::vector<std::function<void()>> late;
    openScreen(ways::Friends);
    press(UI_TYPE_FRIEND, "Btn_Msg");
    wait(1);
    // Answers to these two commands are kept for later, while the rest go out at once.
    server.community.frames.onReply = [&](std::int16_t answered, auto send) {
        answered == kFriendship || answered == kFriends ? late.push_back(send) : send();
    };
    server.community.heard.clear();
    // The taps are a second apart, so it is the unanswered request, not the short pause, that must
    // hold back the second and third.
    for (int taps = 0; taps < 3; ++taps) tap(find(UI_TYPE_FRIEND, "ListView_Msg/Btn_Accept")), wait(1);
    EXPECT_EQ(std::ranges::count(server.community.heard, kFriendship), 1);
    for (const auto& answer : late) answer(), wait(0.5f);
    EXPECT_EQ(tip(), textOf("FriendAddSuccess"));
}

TEST_F(HurriedFingerTest, AcceptsOneApplicant) {
    auto& people = server.community.people;  // two of them have applied
    openScreen(ways::Friends);
    press(UI_TYPE_FRIEND, "Btn_Msg");
    wait(1);
    const std::size_t before = people.friendsOf(uin());
    const engine::Vec2 first = middle(find(UI_TYPE_FRIEND, "ListView_Msg/Btn_Accept"));
    tap(first);
    wait(0.45f);  // the next one has moved up
    // The same spot now belongs to the second applicant, who must not be accepted by a tap meant
    // for the first.
    tapAgain(first);
    wait(1);
    EXPECT_EQ(people.friendsOf(uin()), before + 1);
    // The button is looked up again and is now the second applicant's, who can still be accepted,
    // and only once.
    tapThrice(find(UI_TYPE_FRIEND, "ListView_Msg/Btn_Accept"), 0.2f);
    EXPECT_EQ(people.friendsOf(uin()), before + 2);
}

TEST_F(HurriedFingerTest, AsksNothingTwiceOfAFriendOnASlowLine) {
    openScreen(ways::Friends);
    press(UI_TYPE_FRIEND, "Btn_Msg");
    wait(1);
    std::vector<std::function<void()>> answers;
    server.community.frames.onReply = [&](std::int16_t, auto send) { answers.push_back(send); };
    for (int i = 0; i < 3; ++i) {
        tap(find(UI_TYPE_FRIEND, "ListView_Msg/Btn_Accept"));
        wait(1);
    }
    // Removed before the answers go out: a request they cause would otherwise add to the vector
    // while the loop walks through it.
    server.community.frames.onReply = nullptr;
    std::string words;
    for (const auto& send : answers) {
        send();
        wait(0.2f);
        // A tip that stays the same from one answer to the next is added once, while a different
        // one makes the text longer and fails the comparison.
        if (!words.ends_with(tip())) words += tip();
    }
    EXPECT_EQ(words, textOf("FriendAddSuccess"));
}

TEST_F(HurriedFingerTest, GivesCoinsOnceThoughTheirLimitIsLate) {
    constexpr std::int16_t kLimit = 24002;
    openScreen(ways::Friends);
    press(UI_TYPE_FRIEND, "Btn_GameFri");
    wait(1);
    server.community.frames.onReply = [](std::int16_t command, auto send) {
        // The answer about the limit never comes, yet exactly one gift must go through: neither
        // none nor three.
        if (command != kLimit) send();
    };
    for (int i = 0; i < 3; ++i) {
        tap(find(UI_TYPE_FRIEND, "ListView_GameFri/Btn_SendCoin"));
        wait(1);
    }
    EXPECT_EQ(server.community.people.giftsBy(uin()), 1u);
}

}  // namespace
}  // namespace game
