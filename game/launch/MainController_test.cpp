// What the main scene does about logins and account events, whatever screen is open.
#include "game/launch/MainController.h"

#include <gmock/gmock.h>

#include <ctime>

#include "engine/ui/Ui.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/launch/GlobalEventListener.h"
#include "game/models/broadcasts/BroadcastManager.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/App.h"
#include "game/notices/Login.h"
#include "game/notices/Network.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "sdk/IOrvoQuickLoginService.h"
#include "sdk/local/LocalSdk.h"

namespace game {
namespace {

using namespace engine;
using OBase::OrvoPlatform;
using testing::Contains;

// A bare layer that can pose as any screen type. The tests open it as the home screen, a list of
// rooms or a table, where only the type counts.
struct Home : UIBaseLayer {
    explicit Home(eUIType type = UI_TYPE_HOME) : UIBaseLayer({.type = type}) {}
};

// Sets up the main scene with plain screens in place of the real home and update ones. The account
// singletons are renewed for each test, so that no login or wake-up is carried over from the one
// before. What the account service is asked for is collected in `asked`.
struct MainControllerTest : ScreenTest {
    MainControllerTest() {
        NPlsdkAdapter::Install();
        AccountLogin::Renew();
        QuickLogin::Renew();
        FeatureSwitches::Renew();
        PlayerModel::GetInstance().Init();
        addScreen<Home>(ways::Home);
        // The end is posted while the screen is still being opened, so the login screen follows
        // within the same call. This works only because the controller observes the notice
        // beforehand.
        addScreen(ways::Update, [] { return notices().post(NOTIFY_ON_UPDATE_END), true; });  // there is none
        agree(true);
        NOrvo::IOrvo::GetInstance().RegisterCallback(
            0, [this](int, std::string_view text) { asked.emplace_back(text); });
    }
    // The callback captures this fixture and would otherwise outlive it.
    ~MainControllerTest() override { NOrvo::IOrvo::GetInstance().RegisterCallback(0, nullptr); }

    static void agree(bool agreed) { MyUserDefault::sharedUserDefault().setIsAgreeLoginPrivacy(agreed); }
    // The two frames let the stage take over the new scene before a test looks at it.
    static void goHome() {
        switchMainScene(MAIN_SCENE_GAMESELECT);
        frames(2);
    }
    static Node* box() { return UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX); }
    // No box and a box without text both give "", so an empty result stands for nothing told.
    static std::string message() { return box() ? textOf(box()->find("Text_tips")) : ""; }

    const GlobalEventListener listener;
    std::vector<std::string> asked;  // of the account service
};

TEST_F(MainControllerTest, ALoginLeadsHomeWithTheLatestNotice) {
    switchMainScene(GameMainScene(4));  // a login like 0
    frames(2);
    EXPECT_TRUE(isOpen(UI_TYPE_LOGIN_CHOOSE));

    // Both notices are shown in turn, and the later one is what the player sees.
    localSdk().notices = "MsgContent=一,MsgContent=二";
    notices().post(NOTIFY_ONLOGINSUCCESS, 10001);
    frames(2);
    EXPECT_FALSE(isOpen(UI_TYPE_LOGIN_CHOOSE));
    EXPECT_EQ(message(), "二");
    const auto* home = UIManager::GetInstance().GetUILayer(UI_TYPE_HOME);
    EXPECT_TRUE(home);
    notices().post(NOTIFY_ONLOGINSUCCESS, 10001);  // after a reconnection
    frames(2);
    // The second success builds a new scene, so the home layer must be another object than before.
    EXPECT_NE(UIManager::GetInstance().GetUILayer(UI_TYPE_HOME), home);
}

TEST_F(MainControllerTest, AFailedLoginAlwaysSaysSomething) {
    switchMainScene(MAIN_SCENE_LOGIN);
    notices().post(NOTIFY_ONLOGINFAILED, "密码错误");
    EXPECT_EQ(message(), "密码错误");
    notices().post(NOTIFY_ONLOGINFAILED, "");
    EXPECT_EQ(message(), "登录失败，请重新登录。");
}

// The first login runs into the timeout, a late failure is then swallowed, and a new login is
// reported on again. Last comes a login that breaks off before the hall's notice arrives.
TEST_F(MainControllerTest, AHallThatKeepsSilentIsToldOfOnce) {
    switchMainScene(MAIN_SCENE_LOGIN);
    frames(2);
    const auto closeBox = [] { tap(*box()->find("Button_ok")); };
    Node* menu = UIManager::GetInstance().GetUILayer(UI_TYPE_LOGIN_CHOOSE)->find("Node_menu");
    // The loading layer starts with 25 seconds, and 5 of them pass before the hall has the
    // account. It would thus close 20 seconds after the notice, had the controller not extended
    // it; that it is still open at 24.9 proves the extension.
    const auto startLogin = [menu] {
        LoadingLayer::ShowLoadingLayer(25);
        show(menu, false);
        seconds(5);
        notices().post(NOTIFY_STARTACCESS);
    };
    startLogin();
    seconds(24.9f);
    EXPECT_TRUE(isOpen(UI_TYPE_LOADING));
    EXPECT_EQ(message(), "");
    // Now 25.1 seconds have passed since the notice, just beyond the timer's 25.
    seconds(0.2f);
    EXPECT_EQ(message(), "登录超时，请检查网络后重试。");
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING));
    EXPECT_TRUE(menu->visible());
    closeBox();

    // The timeout has been told already, so this failure stays silent until NotifyOnLoginBegin
    // clears the flag.
    notices().post(NOTIFY_ONLOGINFAILED, "late");
    EXPECT_EQ(message(), "");
    notices().post(NotifyOnLoginBegin);
    notices().post(NOTIFY_ONLOGINFAILED, "no network");
    EXPECT_EQ(message(), "no network");
    closeBox();

    startLogin();
    notices().post(NOTIFY_ZankNOTINSTALL);
    notices().post(NOTIFY_STARTACCESS);  // comes a frame later than the hall's first answer
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING));
    // Longer than the timer's 25 seconds: as the loading layer was closed when the notice came, no
    // timer may have been started.
    seconds(30);
    EXPECT_EQ(message(), "");
}

// The home screen tells it itself, but is silent while it waits behind them.
TEST_F(MainControllerTest, ALostLineIsToldInTheListsOfRooms) {
    goHome();
    // Tells whether the tips are open right after the notice, without a frame in between.
    const auto lose = [] {
        notices().post(NOTIFY_ONDISCONNECTINCHOOSEPLAYSCENE);
        return isOpen(UI_TYPE_LOBBY_RECONNECT);
    };
    // Only the home screen is open here, so the controller leaves the telling to it.
    EXPECT_FALSE(lose());
    openScreen<Home>(UI_TYPE_SELECT_FIELD);
    EXPECT_TRUE(lose());
    notices().post(NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE);
    EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT));
    EXPECT_TRUE(lose());
    // The tips are opened with a count of 15. They are still there after 15.5 seconds and gone
    // after 16.5.
    seconds(15.5f);
    EXPECT_TRUE(isOpen(UI_TYPE_LOBBY_RECONNECT));
    seconds(1);
    EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT));
}

// The bar of the home screen shows it, too; here it is for scenes without one.
TEST_F(MainControllerTest, ABroadcastRunsOverTheMainSceneWhileItsSwitchIsOn) {
    // Must equal kBroadcastBar in MainController.cpp, which can't be reached from here.
    constexpr int kBar = -1028;
    goHome();
    MainController& controller = *UIManager::GetInstance().GetMainController();
    const auto shows = [&] {
        controller.getTempBroMsg();
        return controller.getRootLayer()->childByTag(kBar) != nullptr;
    };
    // Type 1003 isn't among those the controller shows; 1002, set further down, is.
    BrocastMsg::BrocastMessage message{.nBroType = 1003, .nSpeed = 20};
    message.set_szContent("今晚维护");
    BroadcastManager::GetInstance().preserveTempMsg(message);
    controller.m_showsBroadcasts = true;
    EXPECT_FALSE(shows()) << "not that kind";
    message.nBroType = 1002;
    BroadcastManager::GetInstance().preserveTempMsg(message);
    EXPECT_TRUE(shows());
    seconds(3);
    // Looks for the tag directly, since shows() would ask for the broadcast again and put up a new
    // bar.
    EXPECT_FALSE(controller.getRootLayer()->childByTag(kBar)) << "it is through";
    controller.m_showsBroadcasts = false;
    EXPECT_FALSE(shows());
}

// Each case posts one notice over an open table and names the message expected and whether the
// player is logged out by it. An empty text gets a standard message for REQUEST_LOGOUT_BLOCK, but
// shows no box for the last two notices.
TEST_F(MainControllerTest, AccountEvents) {
    const struct {
        std::function<void()> happens;
        std::string message;
        bool out;
    } cases[] = {
        {[] { notices().post(REQUEST_LOGOUT, {"停机维护"}); }, "停机维护", true},
        {[] { notices().post(REQUEST_LOGOUT_BLOCK, {""}); }, "您的账号已在其他设备上登录，请重新登录。",
         true},
        {[] { notices().post(REQUEST_LOGOUT_DIRECT); }, "", true},
        {[] { notices().post(NOTIFY_FROM_SERVER, {"您好"}); }, "您好", false},
        {[] { notices().post(NOTIFY_FROM_SERVER, {""}); }, "", false},
        {[] { notices().post(NOTIFY_CENTER_CONTROL_FORBID, {""}); }, "", false},
    };
    for (const auto& [happens, text, out] : cases) {
        SCOPED_TRACE(text);
        // Every round starts from a fresh home scene, because a case with `out` leaves the login
        // screen behind.
        goHome();
        openScreen<Home>(UI_TYPE_GAME_CONTROLLER);
        openScreen<Home>(UI_TYPE_GAME_MENU);
        agree(true);
        happens();
        frames(2);
        EXPECT_EQ(message(), text);
        for (eUIType type : {UI_TYPE_HOME, UI_TYPE_GAME_CONTROLLER, UI_TYPE_GAME_MENU})
            EXPECT_EQ(isOpen(type), !out) << type;
        EXPECT_EQ(isOpen(UI_TYPE_LOGIN_CHOOSE), out);
        // A logout also takes back the agreement to the privacy terms, which is why it is given
        // anew in each round.
        EXPECT_EQ(MyUserDefault::sharedUserDefault().getIsAgreeLoginPrivacy(), !out);
        if (box()) tap(*box()->find("Button_ok"));
    }
}

// The notice carries the end of the ban as seconds since 1970, in text. The expected date is made
// with localtime, so the test doesn't depend on the time zone. Reading the message changes nothing
// yet; the button logs him out.
TEST_F(MainControllerTest, WhoMayNotPlayIsLoggedOutOnceHeHasReadIt) {
    goHome();
    const std::time_t end = 1700000000;
    char date[32];
    std::strftime(date, sizeof(date), "%F %T", std::localtime(&end));
    notices().post(NOTIFY_CENTER_CONTROL_FORBID, {"1700000000"});
    EXPECT_THAT(message(), testing::HasSubstr(date));
    EXPECT_TRUE(isOpen(UI_TYPE_HOME));
    tap(*box()->find("Button_ok"));
    frames(2);
    EXPECT_FALSE(isOpen(UI_TYPE_HOME));
    EXPECT_TRUE(isOpen(UI_TYPE_LOGIN_CHOOSE));
}

TEST_F(MainControllerTest, AChangeOfTheServiceWaitsForAnUpdate) {
    goHome();
    // Replaces the fixture's update screen by one that doesn't report its end, so the test decides
    // when the update is over.
    addScreen(ways::Update, [] { return true; });
    notices().post(REQUEST_LOGOUT_DIRECT_LRV_LOGIN);
    seconds(1);
    // The logout is asked for at once, but the login has to wait for the end of the update.
    EXPECT_THAT(asked, testing::ElementsAre("logout"));
    notices().post(NOTIFY_ON_UPDATE_END);
    seconds(0.6f);
    EXPECT_THAT(asked, testing::ElementsAre("logout", "login 1"));
}

// The servers are told after the login how he has come.
TEST_F(MainControllerTest, AfterAChangeOfAccountItIsKnownHowHeHasCome) {
    NOrvo::FindService<NOrvo::IOrvoAccountService>()->Login(OrvoPlatform::Zank);
    goHome();
    NOrvo::_tagWakeupInfo info;
    // Another platform than the one he is in with, so a box asks him before the account is
    // changed.
    info.Platform = OrvoPlatform::Lurvi;
    NOrvo::IOrvoQuickLoginService::GetInstance().WakeUp(info);
    frames();
    ASSERT_TRUE(box());
    tap(*box()->find("Button_ok"));
    seconds(0.6f);
    EXPECT_TRUE(isOpen(UI_TYPE_LOGIN_CHOOSE));
    EXPECT_THAT(asked, Contains("login 1"));
    // The change of account includes a logout, yet the wake-up must survive it. The plain logout
    // below clears it to 0.
    EXPECT_EQ(QuickLogin::GetInstance().wakeUp().kinds, WakeUp::Lurvi);

    notices().post(REQUEST_LOGOUT_DIRECT);
    EXPECT_EQ(QuickLogin::GetInstance().wakeUp().kinds, 0u);
}

}  // namespace
}  // namespace game
