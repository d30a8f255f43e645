// The login screen, with the test as player, network gateway and account service at once.
#include <gmock/gmock.h>

#include "game/notices/Notices.h"
#include "game/screens/login/LoginChooseLayer.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/scenes/GlobalEventListener.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/OrvoLogin.h"
#include "game/shell/screens/ScreenTest.h"
#include "sdk/IOrvoAccountService.h"
#include "sdk/local/LocalSdk.h"

namespace game {
namespace {

using namespace engine;
using OBase::OrvoPlatform;
using testing::ElementsAre;
using testing::IsEmpty;

struct Gateway : Client, NOrvo::IOrvoAccountServiceObserver {
    bool switches = true, byItself = false;
    WakeUp woken;
    std::vector<OrvoPlatform> logins, changes;

    bool switchesArrived() const override { return switches; }
    bool logsInByItself() const override { return byItself; }
    void logIn(const OBase::_tagOrvoAccountInfo& account) override { logins.push_back(account.platform); }
    WakeUp wakeUp() const override { return woken; }
    void answerWakeUp() override { woken.pending = false; }
    void forgetWakeUp() override { woken = {}; }
    void askToChangeAccount(OrvoPlatform to) override { changes.push_back(to); }

    void OnAccountLoginProc(int result, const OBase::_tagOrvoAccountInfo*) override {
        OrvoLogin& login = OrvoLogin::GetInstance();
        if (!std::exchange(login.m_bWaitOrvoLogin, false)) return;
        login.m_bOrvoLoginResult = true;
        login.m_bOrvoLoginSuccess = result == 0;
    }
};

struct LoginTest : ScreenTest {
    LoginTest() {
        NPlsdkAdapter::Install();
        accounts().Logout();
        NOrvo::IOrvo::GetInstance().RegisterCallback(
            0, [this](int, std::string_view text) { asked.emplace_back(text); });
        OrvoLogin::Renew();
        auto made = std::make_unique<Gateway>();
        gateway = made.get();
        useClient(std::move(made));
        accounts().AddObserver(gateway);
        addScreen(UI_TYPE_LOGIN_CHOOSE, [](const Value&) {
            MainController& controller = *UIManager::GetInstance().GetMainController();
            controller.SetLoginScreen(make<LoginChooseLayer>(controller));
        });
        agree(true);
    }
    ~LoginTest() override {
        NOrvo::IOrvo::GetInstance().RegisterCallback(0, nullptr);
        NPlsdkAdapter::Install();
    }

    static NOrvo::IOrvoAccountService& accounts() {
        return *NOrvo::FindService<NOrvo::IOrvoAccountService>();
    }
    static void agree(bool agreed) { MyUserDefault::sharedUserDefault().setIsAgreeLoginPrivacy(agreed); }
    // An account of an earlier start.
    static void remember(OrvoPlatform platform) {
        accounts().Login(platform);
        obase_target_unity_update();
    }

    void open(bool afterSplash = false) {
        switchMainScene(MAIN_SCENE_LOGIN).m_bAutoLoginOnEntry = afterSplash;
        asked.clear();
        frames(2);
    }
    // The account service answers, and the screen looks.
    static void answer() {
        obase_target_unity_update();
        seconds(0.3f);
    }
    static Node& widget(std::string_view name) { return *stage().scene()->find(name); }
    static bool menuShown() { return widget("Node_menu").visible(); }
    static bool tipShown() { return widget("Middle_tip").visible(); }

    Gateway* gateway;
    std::vector<std::string> asked;  // of the account service
};

TEST_F(LoginTest, FindsAllItsWidgets) {
    takeMissingNames();
    open();
    EXPECT_THAT(takeMissingNames(), IsEmpty());
}

TEST_F(LoginTest, NobodyLogsInWithoutConsent) {
    agree(false);
    open();
    tap(widget("Button_zank"));
    EXPECT_TRUE(tipShown());
    seconds(2.1f);
    EXPECT_FALSE(tipShown());
    EXPECT_THAT(asked, IsEmpty());

    tap(widget("CheckBox"));
    MyUserDefault::purgeSharedUserDefault();
    EXPECT_TRUE(MyUserDefault::sharedUserDefault().getIsAgreeLoginPrivacy()) << "stored at once";
    tap(widget("Button_zank"));
    EXPECT_FALSE(menuShown());
    EXPECT_TRUE(isOpen(UI_TYPE_LOADING));
    answer();
    EXPECT_THAT(gateway->logins, ElementsAre(OrvoPlatform::Zank));
}

TEST_F(LoginTest, ConsentGivenInANoticeCounts) {
    agree(false);
    open();
    notices().post(NOTIFY_ON_DADUVIDUVI_CHANGE_PRIVACY_AGREE_STATE);
    EXPECT_TRUE(isSelected(&widget("CheckBox")));
    tap(widget("Button_lurvi"));
    EXPECT_THAT(asked, ElementsAre("login 1"));
}

TEST_F(LoginTest, TheButtonsComeBackWhenALoginFails) {
    open();
    localSdk().loginWorks = false;
    tap(widget("Button_zank"));
    answer();
    EXPECT_TRUE(menuShown());
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING));

    tap(widget("Button_zank"));
    seconds(24);
    EXPECT_FALSE(menuShown());
    seconds(1.5f);
    EXPECT_TRUE(menuShown());
    EXPECT_THAT(gateway->logins, IsEmpty());
}

TEST_F(LoginTest, TheyComeBackWhateverGoesWrong) {
    const std::pair<const char*, std::function<void()>> faults[] = {
        {"the hall refuses, and does not say why",
         [] {
             tap(widget("Button_zank"));
             answer();
             notices().post(NOTIFY_ONLOGINFAILED, "");
         }},
        {"the service's app has gone",
         [] {
             localSdk().installed.clear();
             UIManager::GetInstance().GetMainController()->DelayLogin(OrvoPlatform::Lurvi);
             EXPECT_FALSE(menuShown());
             seconds(0.6f);
         }},
        {"no account service",
         [] {
             NOrvo::IOrvoEx::GetInstance().SetService(NOrvo::IOrvoAccountService::kId, nullptr);
             tap(widget("Button_zank"));
         }},
    };
    for (const auto& [what, happens] : faults) {
        SCOPED_TRACE(what);
        open();
        happens();
        EXPECT_TRUE(menuShown());
        EXPECT_FALSE(isOpen(UI_TYPE_LOADING));
    }
}

TEST_F(LoginTest, LurviWorksWithoutItsApp) {
    localSdk().installed.clear();
    open();
    tap(widget("Button_lurvi"));
    EXPECT_THAT(asked, ElementsAre("login 257"));
}

TEST_F(LoginTest, WithoutTheSwitchesThePlayerIsAskedToWait) {
    gateway->switches = false;
    open();
    tap(widget("Button_zank"));
    EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_THAT(asked, IsEmpty());
}

TEST_F(LoginTest, TheLastAccountLogsInByItself) {
    remember(OrvoPlatform::Zank);
    for (const bool byService : {false, true}) {
        SCOPED_TRACE(byService);
        gateway->byItself = byService;
        gateway->logins.clear();
        open(true);
        EXPECT_FALSE(menuShown());
        if (byService) answer();
        seconds(0.2f);
        EXPECT_THAT(gateway->logins, ElementsAre(OrvoPlatform::Zank));

        gateway->logins.clear();
        agree(false);
        open(true);
        answer();
        EXPECT_TRUE(menuShown());
        EXPECT_THAT(gateway->logins, IsEmpty());
        agree(true);
    }
}

TEST_F(LoginTest, LogsInAgainAfterAChangeOfTheService) {
    const GlobalEventListener listener;
    remember(OrvoPlatform::Zank);
    open();
    notices().post(REQUEST_LOGOUT_DIRECT_LRV_LOGIN);
    frames(2);
    seconds(0.6f);
    EXPECT_THAT(asked, testing::Contains("login 1"));

    notices().post(REQUEST_LOGOUT_DIRECT);
    frames(2);
    answer();
    EXPECT_TRUE(menuShown());
    EXPECT_FALSE(isSelected(&widget("CheckBox")));
}

TEST_F(LoginTest, AChangeOfTheServiceWaitsForAnUpdate) {
    const GlobalEventListener listener;
    open();
    addScreen(UI_TYPE_UPDATE, [](const Value&) {});
    notices().post(REQUEST_LOGOUT_DIRECT_Zank_LOGIN);
    seconds(1);
    EXPECT_THAT(asked, ElementsAre("logout"));
    UIManager::GetInstance().GetMainController()->loadLoginLayer();  // there was none
    seconds(0.6f);
    EXPECT_THAT(asked, ElementsAre("logout", "login 2"));
}

TEST_F(LoginTest, AnswersTheServiceThatHasOpenedTheApp) {
    using WakeUp = Client::WakeUp;
    gateway->woken = {.kinds = WakeUp::LurviCentre, .platform = OrvoPlatform::Lurvi, .pending = true};
    open(true);
    EXPECT_THAT(asked, ElementsAre("login 1"));

    remember(OrvoPlatform::Zank);
    gateway->woken.pending = true;
    open(true);
    EXPECT_THAT(gateway->changes, ElementsAre(OrvoPlatform::Lurvi));
    EXPECT_TRUE(menuShown());
    notices().post(NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK);
    notices().post(NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK);
    EXPECT_THAT(asked, ElementsAre("login 1"));

    // He stays with his own account.
    remember(OrvoPlatform::Zank);
    gateway->woken.pending = true;
    open(true);
    notices().post(NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_CANCEL);
    seconds(0.2f);
    EXPECT_THAT(gateway->logins, ElementsAre(OrvoPlatform::Zank));

    // The same service, and it doesn't say which account.
    gateway->woken = {.kinds = WakeUp::LurviCentre, .platform = OrvoPlatform::Lurvi};
    remember(OrvoPlatform::Lurvi);
    gateway->woken.pending = true;
    gateway->logins.clear();
    open(true);
    answer();
    EXPECT_THAT(gateway->logins, ElementsAre(OrvoPlatform::Lurvi));
}

}  // namespace
}  // namespace game
