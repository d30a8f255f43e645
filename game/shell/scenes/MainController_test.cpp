// What the main scene does about logins, purchases and account events, whatever screen is open.
#include "game/shell/scenes/MainController.h"

#include <gmock/gmock.h>

#include <ctime>

#include "engine/ui/Ui.h"
#include "game/notices/Notices.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/scenes/GlobalEventListener.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

// Stands in for the client and writes logins, logouts and requests into asked, in their order;
// notices, tip and takePurchase only answer.
struct Main : Client {
    std::vector<std::string> asked;
    Purchase purchase = Purchase::None;

    void logInStoredAccount() override { asked.emplace_back("login"); }
    void logOut() override { asked.emplace_back("logout"); }
    std::vector<std::string> notices(std::string_view scene) override {
        // Two notices for "2", the key that NotifyLoginSuccess uses, let a test see which of them
        // the player has before him in the end.
        return scene == "2" ? std::vector<std::string>{"一", "二"} : std::vector<std::string>{};
    }
    std::string tip(std::string_view key) override { return "tip " + std::string(key); }
    // Hands out a purchase once; the next call gives None, so a repeated notice has nothing to
    // tell.
    Purchase takePurchase() override { return std::exchange(purchase, Purchase::None); }
    void requestItems() override { asked.emplace_back("items"); }
    void requestTasks() override { asked.emplace_back("tasks"); }
};

// An empty screen that can be opened under several types, to see whether a new scene closes them.
struct Home : UIBaseLayer {
    explicit Home(eUIType type = UI_TYPE_HOME) : UIBaseLayer({.type = type}) {}
};

struct MainControllerTest : ScreenTest {
    MainControllerTest() {
        auto made = std::make_unique<Main>();
        // Taken before the move, since made is null afterwards.
        main = made.get();
        useClient(std::move(made));
        addScreen<Home>(UI_TYPE_HOME);
        // Only notes that it was opened and never calls SetLoginScreen, so the controller has no
        // login screen in these tests.
        addScreen(UI_TYPE_LOGIN_CHOOSE, [this](const Value&) { main->asked.emplace_back("login screen"); });
    }

    // Of the message box that is open.
    static std::string message() {
        auto* box = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        // Gives an empty text when no box is open, which is what the cases with "" expect.
        return box ? textOf(box->find("Text_tips")) : "";
    }
    static bool tipShown() { return km::KMHelper::findComponent<TipsLayer>(stage().scene()) != nullptr; }
    // Empties the list, so each check sees only what was asked since the last one.
    std::vector<std::string> told() { return std::exchange(main->asked, {}); }

    Main* main;
};

TEST_F(MainControllerTest, ALoginLeadsHomeWithTheLatestNotice) {
    switchMainScene(MAIN_SCENE_LOGIN);
    frames(2);
    // initWith opens the screen before the scene runs; the stored login is asked for only once the
    // root layer has entered, hence this order.
    EXPECT_THAT(told(), ElementsAre("login screen", "login"));

    notices().post(NOTIFY_ONLOGINSUCCESS, 10001);
    frames(2);
    EXPECT_TRUE(isOpen(UI_TYPE_HOME));
    EXPECT_EQ(message(), "二");
    // The home scene has its auto-login flags false, so nothing is asked.
    EXPECT_THAT(told(), ElementsAre());
    const auto* home = UIManager::GetInstance().GetUILayer(UI_TYPE_HOME);
    notices().post(NOTIFY_ONLOGINSUCCESS, 10001);  // after a reconnection
    frames(2);
    EXPECT_NE(UIManager::GetInstance().GetUILayer(UI_TYPE_HOME), home);
}

TEST_F(MainControllerTest, AFailedLoginAlwaysSaysSomething) {
    switchMainScene(MAIN_SCENE_LOGIN);
    notices().post(NOTIFY_ONLOGINFAILED, "密码错误");
    EXPECT_EQ(message(), "密码错误");
    // An empty reason falls back to the text of login_faild.
    notices().post(NOTIFY_ONLOGINFAILED, "");
    EXPECT_EQ(message(), "登录失败，请重新登录。");
}

TEST_F(MainControllerTest, APurchaseIsToldOnce) {
    switchMainScene(MAIN_SCENE_GAMESELECT);
    frames(2);
    main->purchase = Client::Purchase::Renewal;
    notices().post(NOTIFY_ONGOODSPAY);
    EXPECT_TRUE(tipShown());
    // The first notice took the renewal and requested the items, so this one requests nothing; the
    // card then adds the tasks.
    notices().post(NOTIFY_ONGOODSPAY);
    notices().post(NOTIFY_ONBUYCARD);
    EXPECT_THAT(told(), ElementsAre("items", "tasks"));
}

TEST_F(MainControllerTest, AccountEvents) {
    const GlobalEventListener listener;
    const struct {
        std::function<void()> happens;
        std::string message;
        bool out;
    } cases[] = {
        {[] { notices().post(REQUEST_LOGOUT, "停机维护"); }, "停机维护", true},
        {[] { notices().post(REQUEST_LOGOUT_BLOCK, ""); }, "tip MultiLogin", true},
        {[] { notices().post(REQUEST_LOGOUT_DIRECT); }, "", true},
        {[] { notices().post(NOTIFY_FROM_SERVER, "您好"); }, "您好", false},
        {[] { notices().post(NOTIFY_FROM_SERVER, ""); }, "", false},
        {[] { notices().post(NOTIFY_CENTER_CONTROL_FORBID, ""); }, "", false},
    };
    for (const auto& [happens, text, out] : cases) {
        SCOPED_TRACE(text);
        switchMainScene(MAIN_SCENE_GAMESELECT);
        frames(2);
        // Throws away what was asked before the event, or the last check could pass without a
        // logout.
        told();
        openScreen<Home>(UI_TYPE_GAME_CONTROLLER);
        openScreen<Home>(UI_TYPE_GAME_MENU);
        // Agreed beforehand, so that a logout visibly takes the consent back.
        MyUserDefault::sharedUserDefault().setIsAgreeLoginPrivacy(true);
        happens();
        frames(2);
        EXPECT_EQ(message(), text);
        for (eUIType type : {UI_TYPE_HOME, UI_TYPE_GAME_CONTROLLER, UI_TYPE_GAME_MENU})
            EXPECT_EQ(isOpen(type), !out) << type;
        EXPECT_EQ(MyUserDefault::sharedUserDefault().getIsAgreeLoginPrivacy(), !out);
        EXPECT_EQ(!told().empty(), out);
    }
}

TEST_F(MainControllerTest, WhoMayNotPlayIsLoggedOutOnceHeHasReadIt) {
    const GlobalEventListener listener;
    switchMainScene(MAIN_SCENE_GAMESELECT);
    frames(2);
    const std::time_t end = 1700000000;
    char date[32];
    // Formatted in local time, so the expected text follows the time zone of the machine that runs
    // the test.
    std::strftime(date, sizeof(date), "%F %T", std::localtime(&end));
    notices().post(NOTIFY_CENTER_CONTROL_FORBID, "1700000000");
    EXPECT_THAT(message(), testing::HasSubstr(date));
    // The box alone logs nobody out; that takes the tap on its OK button.
    EXPECT_TRUE(isOpen(UI_TYPE_HOME));
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
    frames(2);
    EXPECT_FALSE(isOpen(UI_TYPE_HOME));
    EXPECT_THAT(told(), ElementsAre("logout", "login screen", "login"));
}

}  // namespace
}  // namespace game
