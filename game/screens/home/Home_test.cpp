// The lobby, with the test as player, servers and next screens at once.
#include <gmock/gmock.h>

#include "clocks/TestClock.h"
#include "engine/assets/Prefs.h"
#include "engine/media/Http.h"
#include "engine/media/Keyboard.h"
#include "engine/ui/Ui.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/LoginModel.h"
#include "game/models/MatchModel.h"
#include "game/models/TimeModel.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Activities.h"
#include "game/notices/Login.h"
#include "game/notices/Network.h"
#include "game/notices/Players.h"
#include "game/screens/common/VipLevelNode.h"
#include "game/screens/home/HomeUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Vip.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

// Ways out of the lobby lead to plain layers that leave a word in `opened`, so a test reads from
// there what was entered and in which order. The player has an id from the start but no profile
// until knowMe() runs; tests that need a level call it before openHome().
struct HomeTest : ScreenTest {
    static constexpr std::uint32_t kMe = 10001;

    HomeTest() {
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        addScreen(ways::Rooms, [this](const RoomList& list) {
            return open(UI_TYPE_SELECT_FIELD, "rooms " + std::to_string(list.roomType));
        });
        addScreen(ways::Match, [this] { return open(UI_TYPE_MATCH, "match"); });
        addScreen(ways::Notice, [this](int) { return open(UI_TYPE_NOTICE, "notice"); });
    }
    // Ends the recording that the member `web` begins, so that no later test is answered from this
    // one's table.
    ~HomeTest() override { useHttp(nullptr); }

    // This is the model's own entry, so what is written here is what the lobby reads. A write
    // alone redraws nothing; tests post a notice afterwards or let the lobby come back.
    static PlayerOnlineInfo& me() { return PlayerModel::GetInstance().AddPlayerInfo(kMe); }
    // Plays the server's answer into the model, which also tells the listeners. The level is
    // written after it, so the answer can't overwrite it, but whatever is drawn during the answer
    // still sees the old level.
    void knowMe(int level) {
        TCMD_LOGIN_INFO info;
        info.dwUin = kMe;
        info.iRspQueryFlag = LogicSvc_PersonalInfo::BIT_FLAG_QUERY_PLAYER_INFO;
        PlayerModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_PERSONAL_INFO, info});
        me().iLevel = level;
    }
    HomeUILayer& openHome() {
        home = openScreen<HomeUILayer>();
        if (!home) throw std::runtime_error("home does not open");
        // The ways into the games refuse taps while the panels move in, and a second outlasts
        // that. Tests that count time have to add it to their own waits.
        seconds(1);
        return *home;
    }
    static void lineIs(bool up) {
        notices().post(up ? NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE : NOTIFY_ONDISCONNECTINCHOOSEPLAYSCENE);
    }
    // The word is noted even when `opens` is false. The && then skips openScreen, and the lobby is
    // told that nothing has opened.
    bool open(eUIType type, const std::string& what) {
        opened.push_back(what);
        return opens && openScreen<UIBaseLayer>(Screen::Manner{.type = type, .showMask = false});
    }
    std::string text(std::string_view name) { return textOf(home->find(name)); }
    bool shown(std::string_view name) { return home->find(name)->visible(); }
    // Empties the list as well, so each check sees only what was opened since the one before.
    std::vector<std::string> taken() { return std::exchange(opened, {}); }

    // Member initialisers run before the constructor's body, so requests are recorded from the
    // first Init() on.
    HttpTable& web = recordHttp();
    HomeUILayer* home = nullptr;
    std::vector<std::string> opened;
    bool opens = true;  // the other screens
};

TEST_F(HomeTest, FindsAllItsWidgets) {
    knowMe(5);
    // Throws away the names that were missed before the lobby opened; the second call then reports
    // the lobby's own.
    takeMissingNames();
    openHome();
    EXPECT_THAT(takeMissingNames(), IsEmpty());
}

TEST_F(HomeTest, LevelsOpenTheGames) {
    struct {
        const char *button, *opens;
        int needed;
    } const kModes[] = {
        {"button_anqi", "rooms 0", 3}, {"button_mingqi", "rooms 1", 1}, {"button_match", "match", 5}};
    // Each game is tried one level too low and at the level it needs: button_anqi at 2 opens
    // nothing and the lobby stays, at 3 it opens "rooms 0" and the lobby hides. The name `opens`
    // hides the fixture's flag within this loop.
    for (const auto& [button, opens, needed] : kModes) {
        for (const int level : {needed - 1, needed}) {
            SCOPED_TRACE(std::string(button) + " at level " + std::to_string(level));
            knowMe(level);
            openHome();
            if (std::string_view(button) == "button_match") {
                // Made touchable by hand so that the tap arrives at both levels, in whatever state
                // the lobby has left the button. The other two games are on the page behind
                // button_siguo, which needs half a second to turn.
                setTouchable(home->find(button), true);
            } else {
                tap(*home->find("button_siguo"));
                seconds(0.5f);
            }
            tap(*home->find(button));
            const bool enters = level == needed;
            EXPECT_EQ(taken(), enters ? std::vector<std::string>{opens} : std::vector<std::string>{});
            EXPECT_EQ(home->find("Node_right")->parent()->visible(), !enters);
            // Entering a game only hides the lobby, so all layers are cleared to have the next
            // level met by a new one.
            UIManager::GetInstance().ClearAllUILayer();
            frames();
        }
    }
}

TEST_F(HomeTest, TheRestOfTheButtonsGoesAwayWhenSomethingOpens) {
    addScreen(ways::Mail, [this] { return open(UI_TYPE_MAIL, "mail"); });
    openHome();
    tap(*home->find("ImageMoreClick"));
    EXPECT_TRUE(shown("Node_more"));
    tap(*home->find("ImageMailClick"));
    EXPECT_FALSE(shown("Node_more"));
}

TEST_F(HomeTest, TheActivityCentreIsToldToFillItsList) {
    addScreen(ways::Activity, [this](ActivityCentre) { return open(UI_TYPE_ACTIVITY, "activities"); });
    openHome();
    // The notice goes into the same list as the screen, which proves the order: the centre must be
    // open before the notice is posted, or it would not hear it.
    notices().observe(home, NOTIFY_ON_QUERY_ALL_ACTIVITY, [this] { opened.push_back("list"); });
    tap(*home->find("BtnActivity"));
    EXPECT_THAT(taken(), ElementsAre("activities", "list"));
}

TEST_F(HomeTest, AnActivityButtonGlowsWhileSomethingIsNew) {
    auto& activities = ActivityModel::GetInstance();
    knowMe(5);
    me().iVipLevel = 3;
    openHome();
    // In order: the VIP activity has its button, that button glows, the activity centre glows. The
    // last stays false throughout, since a new VIP activity must not light up the centre.
    const auto look = [this] {
        return std::array{shown("Node_ActivityVip"), shown("BtnActivityVip/ImageRedIcon"),
                          shown("BtnActivity/ImageRedIcon")};
    };
    EXPECT_EQ(look(), (std::array{false, false, false})) << "none is open";
    ZIVOActivity::CRspFetchActivityInfo list;
    list.add_astActivityInfo().iActivityID = ACTIVITY_VIP_LEVEL;
    activities.OnCommandDataRecv({SC_TAMBOHALL_ALL_ACTIVITY, list});
    EXPECT_EQ(look(), (std::array{true, true, false}));
    // No notice is posted here, so the change of state has to reach the lobby by itself. The VIP
    // level further down is written straight into the entry and needs one.
    activities.SetFirstRedPointState(ACTIVITY_VIP_LEVEL, false);  // he has looked at it
    EXPECT_EQ(look(), (std::array{true, false, false}));
    me().iVipLevel = 100;
    notices().post(NOTIFY_ON_COIN_CHANGE);
    EXPECT_FALSE(shown("Node_ActivityVip")) << "that is no level";
}

TEST_F(HomeTest, ComesBackListeningAndAsksOnce) {
    knowMe(5);
    openHome();
    tap(*home->find("button_dantiao"));
    EXPECT_THAT(taken(), ElementsAre("rooms 2"));
    me().llCoin = 70;
    notices().post(NOTIFY_ON_COIN_CHANGE);
    EXPECT_EQ(text("Text_coinnum"), "…") << "it listens behind the list";

    // The list has to go first, as a layer above the lobby would keep the taps from it.
    UIManager::GetInstance().GetUILayer(UI_TYPE_SELECT_FIELD)->Hide();
    home->ComeBack();
    // Coming back twice must be the same as once: the coins are up to date, and a later tap still
    // opens a single list.
    home->ComeBack();
    EXPECT_EQ(text("Text_coinnum"), "70");
    tap(*home->find("button_dantiao"));
    EXPECT_THAT(taken(), IsEmpty()) << "the panels still move";
    seconds(0.6f);
    tap(*home->find("button_dantiao"));
    EXPECT_THAT(taken(), ElementsAre("rooms 2"));
}

// A way can fail by its screen refusing to open or by having no screen at all. In both cases the
// lobby must not hide, or the player would be left with nothing to press.
TEST_F(HomeTest, StaysWhereNoOtherScreenOpens) {
    knowMe(5);
    openHome();
    opens = false;
    tap(*home->find("button_dantiao"));
    EXPECT_TRUE(home->find("Node_right")->parent()->visible());
    forgetScreens();  // no screen stands at the end of the way
    tap(*home->find("button_dantiao"));
    EXPECT_TRUE(home->find("Node_right")->parent()->visible());
}

TEST_F(HomeTest, WhatHasOpenedWhileItWasAwayLiesAboveIt) {
    knowMe(5);
    // Opened before the lobby, yet it has to lie above it: the first tap on button_dantiao gets
    // nowhere, and the same tap enters the rooms once the letter is hidden.
    auto* letter = openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_VIP_INVITATION_OPEN});
    openHome();
    tap(*home->find("button_dantiao"));
    EXPECT_THAT(taken(), IsEmpty());
    letter->Hide();
    tap(*home->find("button_dantiao"));
    EXPECT_THAT(taken(), ElementsAre("rooms 2"));
}

TEST_F(HomeTest, WhoWritesIsNotInterruptedByALostLine) {
    openHome();
    Own<Ref> field = make<Ref>();
    // The line is not restored between the rounds. The loss that was kept quiet while he wrote
    // must therefore not stop the next notice from being shown.
    for (const bool isWriting : {true, false}) {
        isWriting ? keyboard().open(field.get(), {}) : keyboard().close();
        lineIs(false);
        EXPECT_EQ(keyboard().isOpen(), isWriting);
        EXPECT_EQ(isOpen(UI_TYPE_LOBBY_RECONNECT), !isWriting) << "each new attempt tells so again";
    }
}

TEST_F(HomeTest, ALostLineCountsAsksAndLeavesNothing) {
    // The count starts at 15 seconds, so of these moments only 17 finds the question open.
    // Restoring the line must clear everything at each of them.
    const std::pair<const char*, float> kMoments[] = {
        {"at once", 0}, {"while it counts", 7}, {"at the question", 17}};
    knowMe(5);
    openHome();
    for (const auto& [moment, after] : kMoments) {
        SCOPED_TRACE(moment);
        lineIs(false);
        // A second loss must not stack a second layer, which would be left over when the line is
        // restored once.
        lineIs(false);
        ASSERT_TRUE(isOpen(UI_TYPE_LOBBY_RECONNECT));
        const Node& tips = *UIManager::GetInstance().GetUILayer(UI_TYPE_LOBBY_RECONNECT);
        EXPECT_THAT(textOf(const_cast<Node&>(tips).find("Text_tips")), testing::HasSubstr("15"));
        seconds(after);
        EXPECT_EQ(isOpen(UI_TYPE_MESSAGE_BOX), after > 16);
        lineIs(true);
        EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX) || isOpen(UI_TYPE_LOBBY_RECONNECT));
        frames(2);
    }

    // He says "OK" again and again, until he is told that it won't help; then the next loss is shown.
    lineIs(false);
    int rounds = 0;
    // Each round waits 16.2 seconds, past the count of 15, and presses "OK" on the question. The
    // loop ends when pressing it no longer brings the count back, after kRounds rounds at most.
    for (; isOpen(UI_TYPE_LOBBY_RECONNECT); ++rounds) {
        seconds(16.2f);
        ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
        frames(2);
    }
    EXPECT_LE(rounds, LobbyReconnect::kRounds);
    // This last box is the one that says it won't help. Once it is closed, a new loss has to start
    // from the beginning, and hiding the lobby has to take the count along.
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
    frames(2);
    lineIs(false);
    EXPECT_TRUE(isOpen(UI_TYPE_LOBBY_RECONNECT));
    home->Hide();
    EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT));
}

TEST_F(HomeTest, AsksForABrokenNoticeOnce) {
    const auto asked = [&] {
        return std::ranges::count_if(web.sent, [](const HttpRequest& request) {
            return request.url.find("notice.json") != request.url.npos;
        });
    };
    knowMe(5);
    // An empty object, a list, a bare number and fields of the wrong type: none yields a usable
    // version. Three more seconds leave time for a repeated request, which would push the count
    // past before + 1.
    for (const char* broken : {"{}", "[]", "3", R"({"version":"x","start":[]})"}) {
        SCOPED_TRACE(broken);
        web.answer("notice.json", 200, broken);
        const auto before = asked();
        openHome();
        seconds(3);
        EXPECT_EQ(asked(), before + 1);
        EXPECT_THAT(taken(), IsEmpty());
        home->Hide();
        frames();
    }
}

TEST_F(HomeTest, ShowsEachNoticeOnceInItsTime) {
    clocks::TestClock clock;
    web.answer("notice.json", 200,
               R"({"version":6,"start":"2026-01-01 00:00:00","end":"2026-01-02 00:00:00"})");
    LoginModel::GetInstance().ReqNoticeInfo();
    frames(2);
    // The moments below are taken from the parsed notice, so the test doesn't depend on the time
    // zone in which the text is read.
    const LoginNotice notice = LoginModel::GetInstance().GetNotice();
    ASSERT_EQ(notice.version, 6);

    knowMe(5);
    // The order matters. The moments just outside must show nothing and must not use up the
    // notice, `end` itself still counts as inside, and the second visit at `end` finds it already
    // shown, though the lobby is a new one.
    const std::pair<std::int64_t, bool> kMoments[] = {
        {notice.start - 1, false}, {notice.end + 1, false}, {notice.end, true}, {notice.end, false}};
    for (const auto& [moment, isShown] : kMoments) {
        // The notice counts in seconds, the clock in milliseconds.
        clock.set(moment * 1000);
        openHome();
        EXPECT_EQ(taken().size(), isShown ? 1 : 0) << moment;
        UIManager::GetInstance().ClearAllUILayer();
        frames();
    }
}

TEST_F(HomeTest, ANoticeThatComesWhileHeLooksAtTheRoomsWaitsForHim) {
    clocks::TestClock clock;
    knowMe(5);
    openHome();
    tap(*home->find("button_dantiao"));
    EXPECT_THAT(taken(), ElementsAre("rooms 2"));
    web.answer("notice.json", 200,
               R"({"version":6,"start":"2026-01-01 00:00:00","end":"2026-01-02 00:00:00"})");
    LoginModel::GetInstance().ReqNoticeInfo();
    frames(2);
    // The notice is due from here on, but a hidden lobby must not open it over the rooms.
    // ComeBack() looks again and shows it at once.
    clock.set(LoginModel::GetInstance().GetNotice().start * 1000);
    EXPECT_THAT(taken(), IsEmpty());
    home->ComeBack();
    EXPECT_THAT(taken(), ElementsAre("notice"));
}

TEST_F(HomeTest, WhatNobodyHasToldOfHimYetIsNotNothing) {
    me().strDisplayNick.clear();  // the room knows him already
    openHome();
    // Coins nobody has told of read "…", not 0, and the name stays empty. A tap on a game then
    // says "cross_check" instead of naming a level he may well have.
    EXPECT_EQ(text("Text_nickName") + text("Text_coinnum"), "…");
    tap(*home->find("button_siguo"));
    seconds(0.6f);
    tap(*home->find("button_anqi"));
    EXPECT_EQ(tip(), game::textOf("cross_check"));
    knowMe(0);
    // knowMe() writes the level after its answer has been heard, so the lobby is told once more
    // before the tap. Level 0 is now known to be too low, which gives a different tip.
    notices().post(NOTIFY_ON_COIN_CHANGE);
    tap(*home->find("button_anqi"));
    EXPECT_NE(tip(), game::textOf("cross_check"));
}

TEST_F(HomeTest, WithoutAnswersThePlayerIsAskedToWaitThenToLogInAgain) {
    int logouts = 0;
    Ref ear;
    notices().observe(&ear, REQUEST_LOGOUT_DIRECT, [&] { ++logouts; });
    openHome();
    // With the second spent in openHome(), the request to wait is checked at 5.5 seconds and the
    // question at 18.5. Its "OK" must ask for the logout exactly once.
    seconds(4.5f);
    EXPECT_TRUE(isOpen(UI_TYPE_NETWORK_TIPS));
    seconds(13);
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
    EXPECT_EQ(logouts, 1);
}

TEST_F(HomeTest, TheQuestionGoesWhenTheAnswersComeAfterAll) {
    openHome();
    seconds(18);
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    // The answer alone has to close the question; no frame passes before the check.
    knowMe(5);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
}

TEST_F(HomeTest, TheFirstWinBringsMoreEveryTwentyTwoHours) {
    knowMe(5);
    AppStatusSvr::CRspGetServerTime time;
    time.llUTCTime = 1'700'000'000;
    TimeModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_SERVER_TIME, time});
    // Twenty-two hours are 79'200 seconds, so 3'727 are left. openHome() and the wait below use up
    // two whole ones, and 3'725 read 01:02:05. With 1 second left, the same wait runs past the end
    // and the image appears.
    me().dwLastFirstWinTime = 1'700'000'000 - 79'200 + 3'727;
    openHome();
    seconds(1.1f);
    EXPECT_EQ(text("txt_vovidadud"), "01:02:05");
    EXPECT_FALSE(shown("Image_vovidadud2"));
    me().dwLastFirstWinTime = 1'700'000'000 - 79'200 + 1;
    notices().post(NOTIFY_VOVIDADUDTIMEUPDATE);
    seconds(1.1f);
    EXPECT_TRUE(shown("Image_vovidadud2"));
}

TEST_F(HomeTest, AGuestIsOfferedAnAccount) {
    knowMe(5);
    LoginInfoManager::GetInstance().setLoginType(LoginType::Guest);
    openHome();
    // A guest is named by his id, "V" and kMe, and gets the offer of an account in place of the
    // two start buttons.
    EXPECT_EQ(text("Text_nickName"), "V10001");
    EXPECT_TRUE(shown("NodeChangeAccount"));
    EXPECT_FALSE(shown("Button_lrvStart") || shown("Button_zankStart"));
}

TEST_F(HomeTest, TheBadgeShowsEveryLevel) {
    struct {
        int level, growth;
        const char* text;
        bool wide;
    } const kLevels[] = {
        {0, 30, "30/100", false}, {9, 10, "10/3000", false}, {10, 30'000'000, "30000000/4000", true},
        {15, 7, "0/0", true},     {16, 30, "30/100", false},
    };
    Node& place = *scene;
    // Player 77 has no entry until the loop adds one, so the badge is first built for somebody
    // unknown and must show its background without a digit.
    VipLevelNode& badge = *VipLevelNode::create(&place, {}, 77, true);
    EXPECT_FALSE(badge.find("Image_num2_0_0")->visible()) << "nobody knows him";
    EXPECT_TRUE(badge.find("Image_bg1")->visible());
    // Growth above the limit is not cut (30000000/4000), level 15 has no next one and reads 0/0,
    // and 16 is drawn like level 0. Two digits move the first from x 100 to 113.
    for (const auto& row : kLevels) {
        SCOPED_TRACE(row.level);
        PlayerOnlineInfo& player = PlayerModel::GetInstance().AddPlayerInfo(77);
        player.iVipLevel = row.level;
        player.iVipValue = row.growth;
        badge.InitView();
        EXPECT_EQ(textOf(badge.find("Text_val")), row.text);
        EXPECT_EQ(badge.find("Image_num2")->visible(), row.wide);
        EXPECT_EQ(badge.find("Image_num2_0_0")->position().x, row.wide ? 113 : 100);
    }
}

}  // namespace
}  // namespace game
