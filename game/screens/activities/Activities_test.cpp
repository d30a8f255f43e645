// The activity centre as its player uses it, with real servers.
#include <gmock/gmock.h>

#include "engine/draw/Texture.h"
#include "engine/media/Http.h"
#include "engine/ui/RichText.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/tasks/TaskModel.h"
#include "game/notices/Activities.h"
#include "game/notices/Mail.h"
#include "game/notices/Network.h"
#include "game/notices/Tasks.h"
#include "game/screens/activities/ActivityPages.h"
#include "game/screens/activities/ActivityTab.h"
#include "game/screens/common/ItemGrid.h"
#include "game/screens/store/StoreTest.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/KMHelper.h"
#include "game/text/StringParser.h"
#include "localserver/Otherwise.h"

namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

// Starts every test with the client running against the local server, and lets it run until the
// model has a state for ACTIVITY_LIMIT_TOTAL_CHARGE, so that the centre opens on known data. The
// helpers work on the open centre: open() and choose() act as the player would, tabs(), shown()
// and page() read what is on the screen, and answer() goes past the server and speaks to the model
// directly.
struct CentreTest : LaunchedTest {
    CentreTest() {
        live(5,
             [] { return ActivityModel::GetInstance().GetState(ACTIVITY_LIMIT_TOTAL_CHARGE).command != 0; });
    }

    static Screen* centre() { return UIManager::GetInstance().GetUILayer(UI_TYPE_ACTIVITY); }
    static bool waits() { return isOpen(UI_TYPE_LOADING); }
    static std::vector<int> tabs() {
        std::vector<int> kinds;
        // The kind is read from the node's name: "Act_13" without its first four characters gives
        // 13.
        for (ActivityTab* tab : km::KMHelper::findAllComponents<ActivityTab>(centre()))
            kinds.push_back(std::stoi(tab->name().substr(4)));
        return kinds;
    }
    // The one page that is shown; null for none.
    static engine::Node* shown() {
        engine::Node* shown = nullptr;
        for (const auto& page : centre()->find("ActPanel")->children()) {
            // Goes through all pages even after one is found, so a second visible one makes the
            // test fail.
            EXPECT_FALSE(shown && page->visible()) << "one at a time";
            if (page->visible()) shown = page.get();
        }
        return shown;
    }
    // A page is known by the scene file of its first child. The result is empty when no page is
    // shown, so comparing with "" also covers a page that has not come yet.
    static std::string page() { return shown() ? shown()->children().front()->sceneFile() : ""; }
    // Returns when the loading layer has gone. A failed ASSERT leaves this helper only; the
    // calling test goes on.
    void open(std::string_view button = "BtnActivity") {
        press(UI_TYPE_HOME, button);
        ASSERT_TRUE(centre());
        ASSERT_TRUE(live(5, [] { return !waits(); }));
    }
    static void choose(int kind) {
        const std::string name = "Act_" + std::to_string(kind);
        auto* list = centre()->find<engine::ListView>("ActListView");
        // Needs at least two tabs, as the last index is the divisor: with 10 tabs, index 9 gives
        // 100 percent. The frames that follow let the list move before the tap aims at the tab.
        list->jumpToPercent(100 * float(list->indexOf(list->find(name))) / float(list->count() - 1));
        frames();
        tap(*list->find(name));
        frames();
    }
    // How many things he has got, until he puts them away.
    int gets() {
        // 0 means that the window with the things never opened. The grids are counted before the
        // button is pressed, since that puts the window away.
        if (!live(5, [] { return isOpen(UI_TYPE_ITEM_GET); })) return 0;
        seconds(0.6f);
        auto* received = UIManager::GetInstance().GetUILayer(UI_TYPE_ITEM_GET);
        const int count = int(km::KMHelper::findAllComponents<ItemGrid>(received).size());
        press(UI_TYPE_ITEM_GET, "Button_ok");
        return count;
    }
    static std::string firstText() { return engine::textOf(shown()->find("TextDesc")); }
    // Record is deduced from the id alone, so a caller can write the answer as a braced list.
    template <class Record>
    static void answer(TamboHallCallbackID<Record> id, std::type_identity_t<Record> record) {
        ActivityModel::GetInstance().OnCommandDataRecv({id, record});
    }
    static std::string tip() {
        auto* tips = km::KMHelper::findComponent<TipsLayer>(engine::stage().scene());
        return engine::textOf(km::KMHelper::findComponent<engine::RichText>(tips));
    }
};

constexpr const char *kList = "UI/ActivityUI/ActivityList.csb",
                     *kFeast = "UI/ActivityUI/ActivitySpecLoginLayer.csb";

// Looks at three states in turn: what the local server runs by default, a list of which no tab is
// left, and a centre with nothing at all.
TEST_F(CentreTest, TabsStandForWhatRunsAndHasAPage) {
    open();
    EXPECT_THAT(tabs(), ElementsAre(1, 2, 13, 10, 18, 7, 11, 21, 4, 20));
    EXPECT_EQ(page(), kFeast);
    press(UI_TYPE_ACTIVITY, "Btn_close");

    ActivityModel& model = ActivityModel::GetInstance();
    ZIVOActivity::CRspFetchActivityInfo list;
    // 4711 is a kind without a page. The answer below, with result 1012, is given to the model
    // before the centre opens again.
    for (const int kind : {12, 3, 2, 4711}) list.add_astActivityInfo().iActivityID = kind;
    answer(SC_TAMBOHALL_ALL_ACTIVITY, list);
    answer(SC_TAMBOHALL_ACC_LOGIN_ACTIVITY, {.iCmdID = ACTIVITY_QUERY, .iResult = 1012});
    open();
    EXPECT_THAT(tabs(), ElementsAre(1001, 1002, 1003, 1004, 1005))
        << "all are over, or nobody knows them: only the standing notices are left";
    press(UI_TYPE_ACTIVITY, "Btn_close");

    // Each source of tabs is emptied: the running activities, the VIP level and the extras. The
    // server is changed before the model forgets, so asking again can't bring the old state back.
    server.community.activities.running = {};
    server.community.players.career.vipLevel = 0;
    model.forgetPlayer();
    model.GetExtras().Stop();
    openScreen(ways::Activity, Activities::Vip);
    engine::notices().post(NOTIFY_ON_QUERY_ALL_ACTIVITY);
    EXPECT_THAT(tabs(), IsEmpty());
    EXPECT_TRUE(centre()->find("Nothing")->visible());
    // A regained line makes the centre ask again for the page on show. Here none is chosen, so the
    // loading layer must not appear.
    engine::notices().post(NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE);
    EXPECT_FALSE(waits()) << "there is no page to ask for";
}

TEST_F(CentreTest, OpensWithTheTabThatHeWasLedTo) {
    // 0 and 4711 match no tab, and the choice falls on the first one; 20 has a tab of its own and
    // opens there.
    for (const auto& [led, selected] : {std::pair{0, "Act_1"}, {4711, "Act_1"}, {20, "Act_20"}}) {
        openScreen(ways::Activity, {Activities::All, led});
        engine::notices().post(NOTIFY_ON_QUERY_ALL_ACTIVITY);
        ASSERT_TRUE(live(5, [] { return !waits(); }));
        // Checks every tab, so a second highlighted one would be noticed too.
        for (ActivityTab* tab : km::KMHelper::findAllComponents<ActivityTab>(centre()))
            EXPECT_EQ(tab->find("ImageHover")->visible(), tab->name() == selected) << led << tab->name();
        press(UI_TYPE_ACTIVITY, "Btn_close");
    }
}

TEST_F(CentreTest, ThereIsRoomForAnyNumberOfTabsWithLongNames) {
    std::string file = R"({"version": 9, "activity": {)";
    // Writes 25 entries. The first has a name of 1000 letters, and the seventh ended in 2021, so
    // 24 tabs are added to the usual ten. Entry 7 would have had the kind 1007.
    for (int i = 1; i <= 25; ++i)
        file += (i > 1 ? ",\"" : "\"") + std::to_string(i) +
                R"(": {"start_time": "2020-01-01 00:00:00", "end_time": ")" + (i == 7 ? "2021" : "2037") +
                R"(-01-01 00:00:00", "tab_name": ")" + std::string(i == 1 ? 1000 : 1, 'x') + "\"}";
    engine::HttpTable& web = engine::recordHttp();
    web.answer("ActivityExtraCfg.json", 200, file + "}}");
    ActivityModel::GetInstance().GetExtras().Start();
    frames(2);
    open();
    EXPECT_EQ(tabs().size(), 10 + 24);
    EXPECT_THAT(tabs(), Not(Contains(1007))) << "it is over";
    engine::useHttp(nullptr);
}

TEST_F(CentreTest, APictureIsShownOnceItHasCome) {
    engine::HttpTable& web = engine::recordHttp();
    web.answer("ActivityExtraCfg.json", 200, R"({"version": 9, "activity": {"1": {"pic": "https://web/pic/a",
        "start_time": "2020-01-01 00:00:00", "end_time": "2037-01-01 00:00:00"}}})");
    ActivityModel::GetInstance().GetExtras().Start();
    frames(2);
    // In the first round the table has no answer for the picture, so the page opens without it. In
    // the second the address yields a real image, and the centre is opened anew.
    for (const bool isThere : {false, true}) {
        if (isThere) web.answer("web/pic/a", 200, engine::files().read("UI/HomeUI/blink.png"));
        open();
        choose(ACTIVITY_EXTRA + 1);
        frames(2);
        EXPECT_EQ(shown()->find("Image_bg")->visible(), isThere);
        press(UI_TYPE_ACTIVITY, "Btn_close");
    }
    engine::useHttp(nullptr);
}

// Both rounds use the same address and so the same stored file; only the version and the image's
// bytes differ. A sheet kept from the first round would show up as an unchanged width.
TEST_F(CentreTest, ANewPictureTakesThePlaceOfTheOldOneOfItsName) {
    engine::HttpTable& web = engine::recordHttp();
    float last = 0;
    for (const auto& [version, picture] : {std::pair{"1", "blink"}, {"2", "bubble"}}) {
        web.answer("web/pic/a", 200, engine::files().read("UI/HomeUI/" + std::string(picture) + ".png"));
        web.answer("ActivityExtraCfg.json", 200,
                   R"({"activity": {"1": {"pic": "https://web/pic/a",
                   "start_time": "2020-01-01 00:00:00", "end_time": "2037-01-01 00:00:00"}}, "version": )" +
                       std::string(version) + "}");
        ActivityModel::GetInstance().GetExtras().Start();
        frames(2);
        // The centre stays open between the rounds, so the second picture has to replace one that
        // is already on show.
        if (!centre()) open();
        choose(ACTIVITY_EXTRA + 1);
        frames(2);
        const float width =
            engine::sheets().frame(engine::files().writable() + "ActExtraa.png")->size().width;
        // exchange hands back the former width and keeps the new one. As it starts from 0, the
        // first round only shows that there is a picture.
        EXPECT_NE(width, std::exchange(last, width));
    }
    engine::useHttp(nullptr);
}

TEST_F(CentreTest, WithoutItsSceneFileAPageStaysEmpty) {
    // An empty file takes the place of the scene. It lies in the writable folder and is removed at
    // the end, or it would still be there for the tests that follow.
    sceneFile("UI/ActivityUI/ActivityMonthCardLayer.csb", "");
    open();
    choose(ACTIVITY_MONTH_CARD);
    EXPECT_EQ(page(), "");
    choose(ACTIVITY_ACC_LOGIN);
    EXPECT_TRUE(live(5, [] { return page() == kList; }));
    engine::files().remove(engine::files().writable() + "UI/ActivityUI/ActivityMonthCardLayer.csb");
}

TEST_F(CentreTest, OnlyThePageThatWasChosenLastAppears) {
    open();
    // From here on the server doesn't answer, so what appears later comes from the model or from
    // answer().
    server.community.isSilent = true;
    choose(ACTIVITY_ACC_LOGIN);
    EXPECT_TRUE(waits());
    EXPECT_EQ(page(), "");
    // The loading layer gives up by itself within this time, and a tip about the network takes its
    // place.
    seconds(5.1f);
    EXPECT_FALSE(waits());
    EXPECT_THAT(tip(), testing::HasSubstr("网络"));

    choose(ACTIVITY_MONTH_CARD);
    const std::string month = page();
    EXPECT_NE(month, "");
    answer(SC_TAMBOHALL_ACC_LOGIN_ACTIVITY, {.nAccLoginDays = 9});
    engine::notices().post(NOTIFY_ON_GET_TASK_LIST);
    EXPECT_EQ(page(), month) << "a late answer to another question";

    // This page had its answer when the centre opened, so it can be shown at once even though the
    // server is silent.
    choose(ACTIVITY_SPEC_LOGIN);
    EXPECT_EQ(page(), kFeast) << "as it was before";
    EXPECT_FALSE(waits());
    EXPECT_TRUE(shown()->find<engine::Widget>("BtnGet")->enabled());
    answer(SC_TAMBOHALL_SPEC_LOGIN_ACTIVITY, {.nFlag = 1});
    EXPECT_FALSE(shown()->find<engine::Widget>("BtnGet")->enabled());
}

TEST_F(CentreTest, APageThatIsRefusedSaysSo) {
    using ZIVOActivity::CRspAccLoginActivity;
    // Changes the server's answers with command 16086 on their way out, so that the page's own
    // query is refused with 1005.
    localserver::amend<CRspAccLoginActivity>(server.community.frames, 16086,
                                             [](CRspAccLoginActivity& state) { state.iResult = 1005; });
    open();
    choose(ACTIVITY_ACC_LOGIN);
    EXPECT_TRUE(live(3, [] { return StoreTest::tip() == textOf("ActivityUnseen"); }));
    EXPECT_FALSE(waits());
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX)) << "he has claimed nothing";
    EXPECT_TRUE(ActivityModel::GetInstance().GetFirstRedPointState(ACTIVITY_ACC_LOGIN))
        << "nor seen anything";
}

// Covers a claim that succeeds and one that the server refuses because it counts fewer days than
// the page shows.
TEST_F(CentreTest, APrizeIsTakenShownAndSinks) {
    open();
    choose(ACTIVITY_ACC_LOGIN);
    ASSERT_TRUE(live(5, [] { return page() == kList; }));
    EXPECT_EQ(firstText(), "累计登录3天");
    const std::int64_t coins = estate().coins;
    tap(*shown()->find("BtnAvaliable"));
    // The second tap must not claim again: the coins below rise by 1000 once, and no message box
    // opens.
    tap(*shown()->find("BtnAvaliable"));  // in haste
    EXPECT_EQ(gets(), 2);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_EQ(estate().coins, coins + 1000);
    // The prize for 3 days has moved down, so the one for 6 days is now on top.
    EXPECT_EQ(firstText(), "累计登录6天");
    EXPECT_TRUE(live(5, [&] { return PlayerModel::GetInstance().GetMyInfo()->llCoin == coins + 1000; }));

    server.community.activities.days = 6;
    choose(ACTIVITY_ACC_LOGIN);
    ASSERT_TRUE(live(5, [] { return shown()->find("BtnAvaliable")->visible(); }));
    // The page still offers the prize for 6 days, but the server now counts 5. The claim is
    // refused, and the page must then take over the server's count.
    server.community.activities.days = 5;  // the servers count otherwise
    tap(*shown()->find("BtnAvaliable"));
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    EXPECT_TRUE(live(5, [] { return shown()->find("TextNotAvaliable")->visible(); })) << "as they count";
    EXPECT_EQ(firstText(), "累计登录6天");
    EXPECT_FALSE(isOpen(UI_TYPE_ITEM_GET));
    EXPECT_THAT(server.refusals, IsEmpty());
}

// The servers have carried it out. Only their answer is lost, alone or with the line.
TEST_F(CentreTest, WhoseClaimIsNotAnsweredReadsItAndHasHisPrize) {
    constexpr std::int32_t kKey = 2010020001;
    // One row for each kind of claim. The command is the one whose answer is held back; an empty
    // last text means that the page has no list, and its button's other caption is checked
    // instead.
    const struct {
        int kind;
        const char* button;
        std::int16_t command;
        std::string shown;  // at the top of the page in the end
    } claims[] = {
        {ACTIVITY_SPEC_LOGIN, "BtnGet", 16087, ""},
        {ACTIVITY_KEY_EXCHANGE, "BtnAvaliable", 16098, "已兑换1/10次"},
        {ACTIVITY_ACC_LOGIN, "BtnAvaliable", 16086, "累计登录6天"},
    };
    server.community.property.give(uin(), kKey, 5);
    server.community.activities.days = 6;
    auto& servers = server.community.frames;
    for (const auto& [kind, button, command, top] : claims) {
        SCOPED_TRACE(kind);
        open();
        choose(kind);
        ASSERT_TRUE(live(5, [] { return page() != "" && !waits(); }));
        wait(0.5f);
        const auto canTake = [&] { return shown()->find<engine::Widget>(button)->enabled(); };
        ASSERT_TRUE(canTake());
        // The reply is held back after the server has done the work, so the prize is given though
        // the client hears nothing. Other commands are answered as usual.
        servers.onReply = [command](std::int16_t answered, auto send) {
            if (answered != command) send();
        };
        server.community.heard.clear();
        // The place is taken once, before the first tap, so all five taps hit the same spot
        // whatever the page does meanwhile. Just one of them may become a command.
        const engine::Vec2 place = middle(*shown()->find(button));
        for (int taps = 0; taps < 5; ++taps) tap(place), wait(0.05f);
        EXPECT_EQ(std::ranges::count(server.community.heard, command), 1);
        EXPECT_FALSE(canTake());
        // Replies flow again before the client gives up waiting, so the page can fetch the true
        // state. For the login days the connections are cut as well.
        servers.onReply = nullptr;
        if (kind == ACTIVITY_ACC_LOGIN) servers.hangUpAll();
        ASSERT_TRUE(live(16, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
        EXPECT_TRUE(live(20, [] { return !ItemModel::GetInstance().IsBuying(); }));
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        // The top row must be claimable again: with 6 days the second prize is still open, and of
        // the keys some are left.
        EXPECT_TRUE(live(20, [&] {
            return top.empty() ? shown()->find("TextForButton2")->visible() : firstText() == top && canTake();
        }));
        press(UI_TYPE_ACTIVITY, "Btn_close");
    }
    // Five keys were given and one exchange was carried out, so 4 remain; a claim sent twice would
    // leave 3.
    EXPECT_EQ(server.community.property.find(uin(), kKey)->count, 4);
}

TEST_F(CentreTest, KeysFromATaskAreExchanged) {
    // These games fulfil the first task and count as one win towards the next, which therefore
    // reads 1/3 once the first has sunk.
    server.community.players.played(uin(), localserver::Mode::Flip, true, 10);
    open();
    choose(ACTIVITY_TASK);
    ASSERT_TRUE(live(5, [] { return page() == kList; }));
    tap(*shown()->find("BtnAvaliable"));
    EXPECT_EQ(gets(), 1);
    ASSERT_TRUE(live(5, [] { return firstText() == "获胜3局：1/3"; })) << "the task has sunk";

    choose(ACTIVITY_KEY_EXCHANGE);
    ASSERT_TRUE(live(5, [] { return page() == kList; }));
    const std::int64_t coins = estate().coins;
    tap(*shown()->find("BtnAvaliable"));
    EXPECT_EQ(gets(), 1);
    EXPECT_EQ(estate().coins, coins + 500);
    // This row stays on top, since 1 of its 10 exchanges is used; its button goes off for want of
    // keys.
    EXPECT_EQ(firstText(), "已兑换1/10次");
    EXPECT_FALSE(shown()->find<engine::Widget>("BtnAvaliable")->enabled()) << "that was the only key";
    EXPECT_THAT(server.refusals, IsEmpty());
}

TEST_F(CentreTest, ATaskThatHasGoneIsNotClaimed) {
    constexpr std::int16_t kClaim = 16083;
    server.community.players.played(uin(), localserver::Mode::Flip, true, 10);
    open();
    choose(ACTIVITY_TASK);
    ASSERT_TRUE(live(5, [] { return page() == kList; }));
    // Remembers the place while the button is still there. The empty task list then removes it,
    // and the tap lands where it was.
    const engine::Vec2 button = middle(*shown()->find("BtnAvaliable"));
    Murnel::CRspGetQuestInfoPara none{.iResult = 0};
    TaskModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_TASK_LIST, none});
    EXPECT_EQ(firstText(), "");
    tap(button);
    // Gives a claim time to reach the server; without the wait, its absence would prove nothing.
    wait(0.5f);
    EXPECT_FALSE(server.community.hasHeard(kClaim));
}

TEST_F(CentreTest, WhoHasPaidTooLittleIsLedToTheRecharge) {
    open();
    choose(ACTIVITY_CHARGE);
    ASSERT_TRUE(live(5, [] { return page() == kList; }));
    tap(*shown()->find("BtnGo"));
    frames();
    EXPECT_FALSE(isOpen(UI_TYPE_ACTIVITY));
    EXPECT_TRUE(isOpen(UI_TYPE_RECHARGE));
}

TEST_F(CentreTest, ARedPointLeavesWithTheFirstLook) {
    open();
    const auto hasPoint = [](int kind) {
        return centre()->find("Act_" + std::to_string(kind) + "/ImageRedPoint")->visible();
    };
    // The centre opened on this page, so its first look is already over.
    EXPECT_FALSE(ActivityModel::GetInstance().GetFirstRedPointState(ACTIVITY_SPEC_LOGIN)) << "he looks at it";
    EXPECT_TRUE(hasPoint(ACTIVITY_MONTH_CARD));
    choose(ACTIVITY_MONTH_CARD);
    EXPECT_FALSE(hasPoint(ACTIVITY_MONTH_CARD));
    // Looking clears only the point for something new. A prize that can be claimed keeps the point
    // lit.
    choose(ACTIVITY_ACC_LOGIN);
    EXPECT_TRUE(hasPoint(ACTIVITY_ACC_LOGIN)) << "a prize waits there";
}

TEST_F(CentreTest, ANameIsWholeAndReadable) {
    // The tab is made on its own, without a centre, so its label can be measured for each name.
    const auto tab = engine::make<ActivityTab>();
    const auto* label = tab->find<engine::Text>("TextName");
    for (const std::string name : {"国庆七天乐登录有礼送金币送钻石啦", "首充好礼", "五一黄金周登录送"}) {
        tab->SetData({.kind = ACTIVITY_SPEC_LOGIN, .name = name}, nullptr);
        EXPECT_EQ(label->text(), name);
        EXPECT_LE(label->box().width, 146.1f) << name;
        EXPECT_LE(label->box().height, 50) << name;
        // The size on screen is the font size times the scale: 24 at a scale of 0.7 gives 16.8 and
        // passes, at 0.6 it gives 14.4 and fails. Shrinking a long name without limit is thus
        // ruled out.
        EXPECT_GT(label->style().size * label->scale().x, 15) << name;
    }
}

TEST_F(CentreTest, ItClosesWithAllItsPages) {
    // Odd rounds close with the button. Even ones switch to the other side first and leave with
    // the back key, so both ways out are taken ten times.
    for (int i = 0; i < 20; ++i) {
        open();
        choose(ACTIVITY_MONTH_CARD);
        choose(ACTIVITY_DOWNLOAD_HALL_REWARD);
        press(UI_TYPE_ACTIVITY, i % 2 ? "Btn_close" : "ImageSelectRight");
        if (i % 2 == 0) engine::stage().releaseKey(engine::kBackKey);
        frames();
        ASSERT_FALSE(isOpen(UI_TYPE_ACTIVITY));
        ASSERT_TRUE(isOpen(UI_TYPE_HOME));
    }
    // Posted while the centre is shut: a page that had outlived it and still observed would react
    // here.
    engine::notices().post(NOTIFY_ON_GET_NOTICE_DATA);
    engine::notices().post(NOTIFY_ON_ACTIVITY_EXTRA_IMAGE, 1);
}

}  // namespace
}  // namespace game
