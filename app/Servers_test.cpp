// What a newcomer does first: he starts the program, ticks the box, presses a button, and is home.
#include "app/Servers.h"

#include <gmock/gmock.h>

#include "engine/assets/DictFile.h"
#include "engine/assets/Files.h"
#include "engine/media/Device.h"
#include "engine/media/Http.h"
#include "engine/media/Keyboard.h"
#include "engine/scene/StageTest.h"
#include "engine/ui/Ui.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/NetManager.h"
#include "game/bridge/WebPages.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/launch/AppDelegate.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Login.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/text/StringParser.h"
#include "hall/core/TestWait.h"
#include "hall/core/net/LoopbackPeer.h"
#include "hall/logger/testing/OwnLog.h"
#include "hall/web/WebSettings.h"
#include "host/Host.h"
#include "host/testing/HeardLog.h"
#include "localserver/LocalServer.h"
#include "sdk/IOrvoAccountService.h"

namespace app {
namespace {

using namespace game;
using localserver::LocalServer;
using testing::ElementsAre;

// Runs the whole client against servers in the same process. A LocalServer writes its settings,
// the client is pointed at them and launched, and the tests then tap widgets as a player would.
// Nothing moves by itself: playUntil and playSecond step the client and the servers in turn, so an
// answer arrives only while one of them runs. Tests look at both ends, at the screens and the
// player's data here and at what the servers have recorded there.
struct ServersTest : engine::StageTest {
    ServersTest() {
        // The settings file must be written first, for useServers refuses a file that is missing.
        servers.install(folder);
        EXPECT_TRUE(useServers(folder + LocalServer::kSettings));
        for (const auto& player : servers.world.players)  // or the sign-in would come over what they touch
            servers.community.signIn.of(player.uin).lastDay = localserver::SignIn::today();
        // The tests tick the box themselves, and the first expects to be held back without it, so
        // no earlier consent may remain.
        MyUserDefault::sharedUserDefault().setIsAgreeLoginPrivacy(false);
        // Built only now, and not as a plain member, so that the client begins with the servers
        // already chosen.
        program.emplace();
        program->applicationDidFinishLaunching();
        NOrvo::FindService<NOrvo::IOrvoAccountService>()->Logout();  // whoever has played before
    }
    // The client goes first, while its servers still exist. The real servers come back last, so
    // that the choice doesn't outlast the test.
    ~ServersTest() override {
        program.reset();
        releaseShared();
        forgetScreens();
        useRealServers();
    }

    // The servers answer in their own time, the game's moves on by a frame each.
    template <class Done>
    bool playUntil(Done done) {
        // Each round moves the game on and then gives the servers a millisecond. The result is
        // false when waitFor gives up before the condition holds.
        return hall::waitFor(done, [this] {
            frames();
            servers.Update(std::chrono::milliseconds(1));
        });
    }
    // Null while no such widget is in the scene. A test that taps what it finds must therefore
    // have waited for it.
    static engine::Node* widget(std::string_view name) { return engine::find(engine::stage().scene(), name); }
    static bool isHome() { return UIManager::GetInstance().GetUILayer(UI_TYPE_HOME) != nullptr; }

    // A failed ASSERT leaves only this helper, and the calling test goes on.
    void logIn() {
        for (const auto& player : servers.world.players) {  // gifts would lie above the home screen
            servers.community.vipGifts.of(player.uin).lastDay = localserver::SignIn::today();
            servers.community.signIn.of(player.uin).lastDay = localserver::SignIn::today();
        }
        ASSERT_TRUE(playUntil([] { return widget("CheckBox") != nullptr; }));
        tap(*widget("CheckBox"));
        tap(*widget("Button_zank"));
        // The home screen may open before the player's own data has come, and tests read that data
        // straight afterwards.
        ASSERT_TRUE(playUntil([] { return isHome() && PlayerModel::GetInstance().GetMyInfo(); }));
    }
    // The answer comes while playUntil runs. The optional tells an empty page from one that hasn't
    // come yet.
    std::string readPage(const std::string& address) {  // as a browser does
        engine::Ref browser;
        std::optional<std::string> page;
        engine::http().send({.url = address}, &browser,
                            [&](const engine::HttpResponse& answer) { page = answer.body; });
        EXPECT_TRUE(playUntil([&] { return page.has_value(); })) << address;
        return page.value_or("");
    }
    // Thirty rounds whatever happens, and without waiting in the servers. It suits checks that
    // something has not changed, for which there is no condition to wait for.
    void playSecond() {
        for (int i = 0; i < 30; ++i) {
            frames();
            servers.Update(std::chrono::milliseconds(0));
        }
    }
    // A closed screen gives the same empty text as an open one without words, so tests can compare
    // with "" and needn't ask whether it is open.
    static std::string textIn(eUIType screen) {
        auto* open = UIManager::GetInstance().GetUILayer(screen);
        return open ? engine::textOf(open->find("Text_tips")) : "";
    }
    static std::string tips() { return textIn(UI_TYPE_LOBBY_RECONNECT); }
    static std::string message() { return textIn(UI_TYPE_MESSAGE_BOX); }

    // The menu is hidden while a login is under way and shows again after a failure, so it tells
    // whether the player can press a button.
    static bool menuShown() { return widget("Node_menu")->visible(); }
    // The box must be open. The frames afterwards let the tap take effect before the test looks
    // again.
    static void tapOk() {
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
        frames();
    }

    // Members are built in this order and destroyed in reverse: the folder is needed by the log
    // below it, and the servers must outlive the program.
    const std::string folder = engine::files().writable() + "servers/";
    const host::HeardLog log;
    const ZKGLoggerSystem::OwnLog ownLog{folder};
    LocalServer servers;
    std::optional<AppDelegate> program;
};

TEST_F(ServersTest, FromLaunchToTheHomeScreen) {
    for (const char* button : {"Button_lurvi", "Button_zank"}) {
        SCOPED_TRACE(button);
        ASSERT_TRUE(playUntil([&] { return widget(button) != nullptr; }));
        seconds(0.5f);
        tap(*widget(button));
        // Time enough for a login wrongly begun without consent to hide the menu.
        seconds(1);
        EXPECT_TRUE(menuShown()) << "not without consent";

        // Ticked in both rounds: the second also shows that consent given before a logout doesn't
        // count for the next login.
        tap(*widget("CheckBox"));
        tap(*widget(button));
        ASSERT_TRUE(playUntil(isHome));
        const auto& players = PlayerModel::GetInstance();
        // Coins above zero show that the player's data has come from the servers, not just that
        // the screen has opened.
        EXPECT_TRUE(playUntil([&] { return players.GetMyInfo() && players.GetMyInfo()->llCoin > 0; }));

        engine::notices().post(REQUEST_LOGOUT_DIRECT);
    }
    EXPECT_THAT(servers.refusals, testing::IsEmpty());
    EXPECT_THAT(log.text(), testing::HasSubstr("account event REQUEST_LOGOUT_DIRECT"));
    // The log may be sent away, so the player's token must not stand in it.
    EXPECT_THAT(log.text(), testing::Not(testing::HasSubstr(servers.world.findPlayer({}, "desktop")->token)));
}

TEST_F(ServersTest, ChangesTheServiceWithoutAnotherTouch) {
    ASSERT_TRUE(playUntil([&] { return widget("CheckBox") != nullptr; }));
    tap(*widget("CheckBox"));
    tap(*widget("Button_zank"));
    ASSERT_TRUE(playUntil(isHome));
    engine::notices().post(REQUEST_LOGOUT_DIRECT_LRV_LOGIN);
    // He has left home as soon as the notice is posted. Without this check the next wait could be
    // met by the old home screen.
    EXPECT_FALSE(isHome());
    EXPECT_TRUE(playUntil(isHome));
    EXPECT_EQ(LoginInfoManager::GetInstance().getLoginType(), LoginType::Lurvi);
}

TEST_F(ServersTest, AfterAFailureHeTriesAgain) {
    // Installed for its certificate alone. It is never updated, so it answers nobody.
    LocalServer stranger;
    stranger.install(folder + "stranger");
    // A reference to the client's own setting, so that assigning to it changes whom the client
    // trusts. The copy below is what each round puts back.
    auto& trusted = SorvGame::GetWebSettings().trustedCertificates;
    const auto own = trusted;
    const std::function<void()> faults[] = {
        [&] { servers.login.fault = localserver::webFaults().at("refuse"); },
        [&] { trusted = folder + "stranger/" + LocalServer::kCertificate; },
    };
    ASSERT_TRUE(playUntil([&] { return widget("CheckBox") != nullptr; }));
    tap(*widget("CheckBox"));
    for (const auto& happens : faults) {
        happens();
        tap(*widget("Button_zank"));
        // The menu must be gone first, or the wait below would end at once on the menu from before
        // the tap.
        EXPECT_FALSE(menuShown());
        ASSERT_TRUE(playUntil(menuShown));
        tapOk();
        // Both faults are undone whichever was set, so each round begins with sound servers. The
        // box stays ticked throughout.
        servers.login.fault = nullptr;
        trusted = own;
    }
    tap(*widget("Button_zank"));
    EXPECT_TRUE(playUntil(isHome));
}

TEST_F(ServersTest, EveryWebPageCanBeRead) {
    const engine::Value pages = engine::DictFile::read("config/pages.plist");
    for (const auto& [name, address] : pages.dictionary()) {
        if (!address.text().starts_with("http") || name == "invitePicture") continue;
        // The address is built by the game's own function, so what is read is what a player would
        // open and not the raw entry of the list.
        EXPECT_THAT(readPage(pageAddress(name, {{"tab", "Album"}})),
                    testing::ContainsRegex("<h1>.+</h1>\n<p>.+</p>"))
            << name;
    }
}

TEST_F(ServersTest, EntersARoomAndTakesASeat) {
    logIn();
    auto& net = NetManager::sharedNetManager();
    net.OnSendMessage(CS_TAMBOHALL_ENTER_GAME, TCMD_ENTER_GAME{.dwSceneID = 10087});
    ASSERT_TRUE(playUntil([&] { return log.has("OnEnterRoomSuccess"); })) << log.text();
    net.OnSendMessage(CS_TAMBOHALL_SIT_DOWN);
    // Asked of the servers' rooms, not of the client, so the seat counts only once the server has
    // given it. The pointer may be null, hence the check in the wait.
    const auto* me = servers.rooms.find(PlayerModel::GetInstance().GetMyUin());
    EXPECT_TRUE(playUntil([&] { return me && me->table; }));
    const auto& reports = servers.statistics.reports;
    // Exactly three: a fourth report arriving in the same round would let the wait run out.
    ASSERT_TRUE(playUntil([&] { return reports.size() == 3; }));
    EXPECT_EQ(reports[2].kind, 20003) << "a room was entered";
    EXPECT_THAT(servers.refusals, testing::IsEmpty());
}

TEST_F(ServersTest, AfterALostLineTheMakersHaveItsLogAndHowLongAllTook) {
    // Set before he enters, so that the room already wants logs when the line is lost.
    servers.rooms.wantsLogs = true;
    logIn();
    auto& net = NetManager::sharedNetManager();
    net.OnSendMessage(CS_TAMBOHALL_ENTER_GAME, TCMD_ENTER_GAME{.dwSceneID = 10087});
    ASSERT_TRUE(playUntil([&] { return log.has("OnEnterRoomSuccess"); })) << log.text();
    net.OnSendMessage(CS_TAMBOHALL_SIT_DOWN);
    const std::uint32_t uin = PlayerModel::GetInstance().GetMyUin();
    const auto* me = servers.rooms.find(uin);
    ASSERT_TRUE(playUntil([&] { return me && me->table; }));

    servers.rooms.fallSilent(uin);
    // Thirty times thirty rounds, 900 in all, in which the client has to notice the silence by
    // itself.
    for (int second = 0; second < 30; ++second) playSecond();
    ASSERT_TRUE(playUntil([&] { return !servers.support.archives.empty(); }));
    EXPECT_EQ(servers.support.archives.size(), 1u);
    const auto& [cookie, name, content] = servers.support.archives[0];
    const auto& player = *servers.world.findPlayer({}, "desktop");
    EXPECT_THAT(cookie, testing::HasSubstr("uin=" + std::to_string(uin) + "; accounttype=2; "));
    EXPECT_THAT(cookie, testing::HasSubstr("; openid=" + player.openId + "; "));
    EXPECT_THAT(content, testing::HasSubstr("OnEnterRoomSuccess"));
    EXPECT_THAT(content, testing::Not(testing::HasSubstr(player.token)));

    // MatchesRegex wants the whole message to fit, and neighbouring literals are joined without a
    // break: "ClientType:64" is followed at once by "LoginMainSvr Rsp".
    const std::pair<const char*, const char*> measured[] = {
        {"RecommendRoom_6100", "Request quick svrResponse SceneID:10087, SvrID:[0-9]+, RoomID:[0-9]+"},
        {"LoginMainSvr_15801",
         "LoginMainsvr Req: UIN:[0-9]+, RoomID:[0-9]+, OpenID:desktop, AccountType:2, ClientType:64"
         "LoginMainSvr Rsp: RecommendSceneID = 10087, RoomID = [0-9]+"},
        {"SitDown_15803",
         "SitDown Req: PlayerID:[0-9]+SitDown Rsp: RoomID = [0-9]+, TableID = [0-9]+, SeatID = [0-9]+"},
    };
    for (const auto& [event, told] : measured) {
        // Looked up by the event's name, so the records may arrive in any order and among others.
        const auto record = std::ranges::find(servers.support.records, event,
                                              [](const Json::Value& one) { return one["event"].asString(); });
        ASSERT_NE(record, servers.support.records.end()) << event;
        EXPECT_THAT((*record)["msg"].asString(), testing::MatchesRegex(told));
    }
    ASSERT_FALSE(servers.logging.hellos.empty());
    EXPECT_EQ(servers.logging.hellos.back().account, player.openId);
    EXPECT_THAT(servers.refusals, testing::IsEmpty());
}

TEST_F(ServersTest, ABoughtMembershipIsSeenAtHome) {
    logIn();
    // Each button opens the way to the next. Before each tap the badge must still be hidden, so it
    // can only come from the purchase.
    for (const char* button : {"ImageMoreClick", "Button_ZankVIP", "BtnOpenZankVip"}) {
        playSecond();
        EXPECT_FALSE(widget("Image_zankvip")->visible());
        ASSERT_TRUE(widget(button)) << button;
        tap(*widget(button));
    }
    EXPECT_TRUE(playUntil([] { return widget("Image_zankvip")->visible(); }));
    EXPECT_EQ(message(), textOf("ZankVipOpenSuccess"));
    EXPECT_THAT(servers.refusals, testing::IsEmpty());
}

TEST_F(ServersTest, WhoPaysGetsHisDiamondsAndTwiceAsManyAtFirst) {
    logIn();
    // The same pointer is read after each purchase, so the test counts on the player's data being
    // changed in place.
    const auto* me = PlayerModel::GetInstance().GetMyInfo();
    ASSERT_TRUE(playUntil([&] { return me->iDiamond == 680; }));
    tap(*widget("Button_diamond"));
    // The first purchase counts double: 680 + 2 * 60 = 800. The second adds the plain 60, which
    // makes 860, or 680 + 180.
    for (const int diamonds : {680 + 120, 680 + 180}) {
        playSecond();
        tap(*widget("Button_buy"));  // 60 for 6 yuan
        EXPECT_TRUE(playUntil([&] { return me->iDiamond == diamonds; })) << me->iDiamond;
    }
    EXPECT_TRUE(playUntil([&] { return me->iVipLevel == 1; }));
    EXPECT_THAT(servers.refusals, testing::IsEmpty());
}

TEST_F(ServersTest, HisWordsArriveAndHisAccountEnds) {
    // Begun before anything is tapped, since the page opened at the end of the account is later
    // taken from its list of addresses.
    const engine::RecordedDevice& device = engine::recordDevice();
    logIn();
    openScreen(ways::Settings);
    tap(*widget("Feedback"));
    tap(*widget("TextContent"));
    engine::keyboard().type("很好玩");
    tap(*widget("ButtonSend"));
    EXPECT_TRUE(playUntil([] { return !UIManager::GetInstance().GetUILayer(UI_TYPE_FEEDBACK); }));
    EXPECT_THAT(servers.support.feedback, testing::ElementsAre("很好玩"));

    tap(*widget("Cancelled"));
    tap(*widget("btn_confirm"));
    ASSERT_TRUE(playUntil([] { return widget("CheckBox") != nullptr; }));
    EXPECT_FALSE(UIManager::GetInstance().GetUILayer(UI_TYPE_SETTINGS));
    ASSERT_FALSE(device.addresses.empty());
    // The last address opened must lead to a page that really says the account is cancelled.
    EXPECT_THAT(readPage(device.addresses.back()), testing::HasSubstr("注销"));
    tap(*widget("CheckBox"));
    tap(*widget("Button_zank"));
    // The servers no longer let him in: the same steps as at first now end in a message instead of
    // the home screen.
    EXPECT_TRUE(playUntil([] { return message() != ""; }));
    EXPECT_FALSE(isHome());
}

// The line is really cut, for so many seconds, while he is asked something or not. He presses nothing.
TEST_F(ServersTest, ALostLineAtHomeIsToldAsItIsAndComesBackByItself) {
    constexpr int kLongestWayBack = 10;
    const std::string question = "?";
    logIn();
    for (const int cut : {3, 20, 60}) {
        for (const bool isAsked : {false, true}) {
            SCOPED_TRACE(std::to_string(cut) + (isAsked ? " s, at a question" : " s"));
            if (isAsked) MessageBoxUILayer::ShowMessage({.text = question, .cancel = "取消"});
            std::string seen;
            servers.community.frames.goDown();
            for (int second = 1; second <= cut; ++second) {
                playSecond();
                // Either the reconnect screen or the message box may tell him, but he must be told
                // in every second of the cut.
                const bool isTold = tips() != "" || message() == textOf("reconnect_tips");
                EXPECT_TRUE(isTold) << second;
                // A question keeps its place in the box, so while he is asked something only the
                // reconnect screen can tell of the loss.
                EXPECT_TRUE(!isAsked || message() == question) << second;
                seen += tips() + message() + "\n";
            }
            servers.community.frames.comeBack();
            int wayBack = 0;
            // Ends as soon as the reconnect screen is gone and the box is as it was before the
            // cut, with the question or empty. Back after four seconds gives 4; reaching 10 fails.
            while (wayBack < kLongestWayBack && (tips() != "" || message() != (isAsked ? question : "")))
                playSecond(), ++wayBack;
            EXPECT_LT(wayBack, kLongestWayBack) << seen;
            EXPECT_TRUE(isHome());
            // The question is closed, or it would still lie there in the next case.
            if (isAsked) tapOk();
        }
    }
}

// Nobody says that the line is dead, and the servers can be reached on another one.
TEST_F(ServersTest, ASilentLineAtHomeGivesWayToANewOne) {
    logIn();
    MessageBoxUILayer::ShowMessage({.text = "?", .cancel = "取消"});
    // Emptied so that the end of a greeting found below belongs to the new line and not to the
    // login.
    servers.community.heard.clear();
    SorvGame::loseNetwork(servers.community.frames.clientOf(PlayerModel::GetInstance().GetMyUin()).value());
    PlayerModel::GetInstance().ReqOpenInfo();
    const auto isTold = [] { return tips() != ""; };
    // A second wait starts only if the first runs out, which doubles the patience.
    ASSERT_TRUE(playUntil(isTold) || playUntil(isTold)) << "the system takes seconds to notice";
    EXPECT_EQ(message(), "?");
    EXPECT_TRUE(playUntil([] { return tips() == ""; }));
    EXPECT_TRUE(playUntil([this] { return servers.community.hasHeard(servers.community.kEndOfGreeting); }));
    EXPECT_EQ(message(), "?");
    EXPECT_TRUE(isHome());
}

TEST_F(ServersTest, WhomTheServersHaveForgottenIsBackAfterOneTouch) {
    logIn();
    engine::notices().post(REQUEST_LOGIN_AGAIN, {"?"});
    frames();
    EXPECT_FALSE(isHome());
    EXPECT_EQ(message(), "?");
    tapOk();
    // Nothing is pressed but the OK of the message, so that one touch must also have begun the
    // login.
    EXPECT_TRUE(playUntil(isHome));
}

TEST_F(ServersTest, TheStatisticsHearOfEachLoginAndLogoutOnce) {
    constexpr std::int16_t kLogin = 14700, kLogout = 14701, kHello = 14702;
    auto& community = servers.community;
    // Hands over what has come since the last call and empties the list, so each check counts its
    // own reports only. Commands outside 14700 to 14702 are dropped.
    const auto heard = [&] {
        playSecond();
        std::vector<std::int16_t> reports;
        std::ranges::copy_if(std::exchange(community.heard, {}), std::back_inserter(reports),
                             [](std::int16_t command) { return command >= kLogin && command <= kHello; });
        return reports;
    };
    logIn();
    EXPECT_THAT(heard(), ElementsAre(kLogin, kHello));
    community.frames.goDown();
    playSecond();
    community.frames.comeBack();
    // The list was emptied above, so this can't be met by the greeting of the first login.
    ASSERT_TRUE(playUntil([&] { return community.hasHeard(community.kEndOfGreeting); }));
    // A lost line is no logout: coming back brings a login and a hello, and no 14701 before them.
    EXPECT_THAT(heard(), ElementsAre(kLogin, kHello)) << "he is back";
    engine::notices().post(REQUEST_LOGOUT_DIRECT);
    EXPECT_THAT(heard(), ElementsAre(kLogout));
}

// Needs no client. First the file is missing, then it is valid JSON but a list where an object is
// wanted.
TEST(ServerFileTest, MustNameServers) {
    const std::string file = engine::files().writable() + "servers.json";
    EXPECT_FALSE(useServers(file));
    engine::files().write(file, "[]");
    EXPECT_FALSE(useServers(file));
}

}  // namespace
}  // namespace app
