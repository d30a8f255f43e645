// The login screen, with a player in front and the stand-in of the account service behind.
#include <gmock/gmock.h>

#include "game/bridge/account/AccountLogin.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/notices/Login.h"
#include "game/notices/Network.h"
#include "game/screens/login/DesktopLogin.h"
#include "game/screens/login/LoginChooseLayer.h"
#include "game/screens/login/PrivacyLayers.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Login.h"
#include "sdk/IOrvoQuickLoginService.h"
#include "sdk/local/LocalSdk.h"

namespace game {
namespace {

using namespace engine;
using OBase::OrvoPlatform;
using testing::ElementsAre;
using testing::IsEmpty;

// Opens the real screen over a local account service. What the service is asked ends up in asked,
// and what reaches the hall in logins, so a test can tell a request from a finished login. Consent
// and switches are in place from the start; a test takes away what it wants to see missing.
struct LoginTest : ScreenTest {
    LoginTest() {
        NPlsdkAdapter::Install();
        accounts().Logout();
        // The service reports each request as text, such as "login 1" for Lurvi.
        NOrvo::IOrvo::GetInstance().RegisterCallback(
            0, [this](int, std::string_view text) { asked.emplace_back(text); });
        AccountLogin::Renew();
        QuickLogin::Renew();
        FeatureSwitches::Renew();
        switches().m_bCgiReceived = true;
        notices().observe(&ear, NOTIFY_STARTACCESS,
                          [this] { logins.push_back(LoginInfoManager::GetInstance().getLoginType()); });
        agree(true);
    }
    ~LoginTest() override {
        // The callback holds this fixture, so it has to go before the fixture does.
        NOrvo::IOrvo::GetInstance().RegisterCallback(0, nullptr);
        // Puts back the account service that a test may have taken out.
        NPlsdkAdapter::Install();
    }

    static NOrvo::IOrvoAccountService& accounts() {
        return *NOrvo::FindService<NOrvo::IOrvoAccountService>();
    }
    static FeatureSwitches& switches() { return FeatureSwitches::GetInstance(); }
    static void agree(bool agreed) { MyUserDefault::sharedUserDefault().setIsAgreeLoginPrivacy(agreed); }
    // An account of an earlier start.
    static void remember(OrvoPlatform platform) {
        // Logs in at the service directly, past the screen. The update delivers the answer, and a
        // record is there for the next open().
        accounts().Login(platform);
        obase_target_unity_update();
        frames();
    }
    // Without an openid the wake-up names a service but no account.
    static void wake(OrvoPlatform platform, const std::string& openid = {}) {
        NOrvo::_tagWakeupInfo info;
        info.Platform = platform;
        info.OpenId = openid;
        NOrvo::IOrvoQuickLoginService::GetInstance().WakeUp(info);
        frames();
    }

    void open(LoginStart start = {}) {
        // The old screen goes first and gets a frame, and only then are the lists cleared, so
        // nothing it still did counts for the new one. Two frames afterwards let Begin run from
        // the ticker.
        UIManager::GetInstance().ClearAllUILayer();
        frames();
        asked.clear();
        logins.clear();
        openScreen<LoginChooseLayer>(start);
        frames(2);
    }
    // The account service answers.
    static void answer() {
        // The service's answer waits for this update. A test that leaves it out sees a login still
        // under way.
        obase_target_unity_update();
        frames(2);
    }
    // Takes the widget for granted; use findIfAny for one that may be missing.
    Node& widget(std::string_view name) { return *scene->find(name); }
    bool menuShown() { return widget("Node_menu").visible(); }
    bool tipShown() { return widget("Middle_tip").visible(); }
    void tapBox(const char* button) {
        // Leaves just this helper when it fails, before the missing box would be dereferenced.
        ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find(button));
    }

    Ref ear;
    std::vector<std::string> asked;  // of the account service
    std::vector<LoginType> logins;   // in the hall
};

TEST_F(LoginTest, FindsAllItsWidgets) {
    // Throws away names that earlier tests have left, so the second call tells of this screen
    // alone.
    takeMissingNames();
    open();
    EXPECT_THAT(takeMissingNames(), IsEmpty());
}

TEST_F(LoginTest, NobodyLogsInWithoutConsent) {
    agree(false);
    open();
    tap(widget("Button_zank"));
    EXPECT_TRUE(tipShown());
    // Just past the two seconds after which AskToAgree hides the tip.
    seconds(2.1f);
    EXPECT_FALSE(tipShown());
    EXPECT_THAT(asked, IsEmpty());

    // The box can be ticked at once, because MayBegin locks it only after consent.
    tap(widget("CheckBox"));
    // Drops the settings held in memory, so the next line reads what was really written.
    MyUserDefault::purgeSharedUserDefault();
    EXPECT_TRUE(MyUserDefault::sharedUserDefault().getIsAgreeLoginPrivacy()) << "stored at once";
    tap(widget("Button_zank"));
    EXPECT_FALSE(menuShown());
    EXPECT_TRUE(isOpen(UI_TYPE_LOADING));
    answer();
    EXPECT_THAT(logins, ElementsAre(LoginType::Zank));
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
    // The failed answer reaches TakeResult without an account, which shows the menu long before
    // the timer would.
    answer();
    EXPECT_TRUE(menuShown());
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING));

    tap(widget("Button_zank"));
    // No answer() this time, so only the timer of 25 seconds can help: still hidden at 24, back at
    // 25.5.
    seconds(24);
    EXPECT_FALSE(menuShown());
    seconds(1.5f);
    EXPECT_TRUE(menuShown());
    EXPECT_THAT(logins, IsEmpty());
}

TEST_F(LoginTest, TheyComeBackWhateverGoesWrong) {
    // Each fault comes back by another way: the notice from the hall, the app check in Login, and
    // the request that finds no service.
    const std::pair<const char*, std::function<void()>> faults[] = {
        {"the hall refuses, and does not say why",
         [this] {
             tap(widget("Button_zank"));
             answer();
             notices().post(NOTIFY_ONLOGINFAILED, "");
         }},
        {"the service's app has gone",
         [this] {
             localSdk().installed.clear();
             // A platform given at the start goes through DelayLogin as plain Lurvi, without the
             // switch to LurviWithoutApp that the button makes. The check runs half a second
             // later, so the menu is hidden at first.
             open({.platform = OrvoPlatform::Lurvi});
             EXPECT_FALSE(menuShown());
             seconds(0.6f);
         }},
        {"no account service",
         [this] {
             // Stays in force until the destructor installs the service again, so this fault has
             // to be the last in the list.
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
    // With the app installed the same button asks for "login 1".
    EXPECT_THAT(asked, ElementsAre("login 257"));
}

TEST_F(LoginTest, WithoutTheSwitchesThePlayerIsAskedToWait) {
    switches().m_bCgiReceived = false;
    open();
    tap(widget("Button_zank"));
    EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_THAT(asked, IsEmpty());
}

TEST_F(LoginTest, TheLastAccountLogsInByItself) {
    remember(OrvoPlatform::Zank);
    // With the switch off, the record goes to the hall within open(). With it on, the service is
    // asked first, and nothing happens before answer().
    for (const bool byService : {false, true}) {
        SCOPED_TRACE(byService);
        switches().m_bOrvoAutoLogin = byService;
        open({.byItself = true});
        EXPECT_FALSE(menuShown());
        if (byService) answer();
        EXPECT_THAT(logins, ElementsAre(LoginType::Zank));

        // The record is still there, so only the missing consent can hold the login back.
        agree(false);
        open({.byItself = true});
        answer();
        EXPECT_TRUE(menuShown());
        EXPECT_THAT(logins, IsEmpty());
        agree(true);
    }
}

TEST_F(LoginTest, TheOperatorsNoticeComesBeforeTheLogin) {
    localSdk().notices = "MsgContent=今晚维护";
    open({.byItself = true});
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_EQ(textOf(&widget("Text_tips")), "今晚维护");
}

TEST_F(LoginTest, GoesOnWithTheServiceThatHasOpenedTheApp) {
    // Woken before the screen is there and without a record: checkLoginHistory presses the
    // service's button.
    wake(OrvoPlatform::Lurvi);
    open({.byItself = true});
    EXPECT_THAT(asked, ElementsAre("login 1"));

    open();
    // Now the screen is already open, and the notice leads to DelayLogin, hence the 0.6 seconds.
    wake(OrvoPlatform::Lurvi);
    seconds(0.6f);
    EXPECT_THAT(asked, ElementsAre("login 1"));

    // It doesn't say which account, so the last one will do.
    answer();
    wake(OrvoPlatform::Lurvi);
    // The answer has left a Lurvi record. The wake-up has no openid, so the platform is enough,
    // and the hall is reached without another answer().
    open({.byItself = true});
    EXPECT_THAT(logins, ElementsAre(LoginType::Lurvi));
}

TEST_F(LoginTest, AsksWhenItWasOpenedForAnotherAccount) {
    remember(OrvoPlatform::Zank);
    open();
    wake(OrvoPlatform::Lurvi);
    tapBox("Button_ok");
    // The box's button has already brought the change of account, and the screen has stopped
    // listening.
    EXPECT_THAT(asked, ElementsAre("login 1"));
    notices().post(NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK, OrvoPlatform::Lurvi);
    EXPECT_THAT(asked, ElementsAre("login 1")) << "once is enough";

    // A new record and a new screen, which listens again, for the other answer to the same
    // question.
    remember(OrvoPlatform::Zank);
    open();
    wake(OrvoPlatform::Lurvi);
    tapBox("Button_cancel");
    frames(2);
    // Refusing leads back to the record of the last login, not to the menu.
    EXPECT_THAT(logins, ElementsAre(LoginType::Zank));
    // The refused wake-up is forgotten and can't come up at the next login.
    EXPECT_EQ(QuickLogin::GetInstance().wakeUp().kinds, 0u);
}

TEST_F(LoginTest, AGuestReadsFirstWhatHeWillLack) {
    // Looked up at each use, because open() replaces the screen and an older pointer would dangle.
    const auto screen = [] {
        return UIManager::GetInstance().GetUILayer<LoginChooseLayer>(UI_TYPE_LOGIN_CHOOSE);
    };
    open();
    agree(false);
    screen()->ShowGuestLoginTipUI();
    EXPECT_FALSE(isOpen(UI_TYPE_GUEST_LOGIN));
    agree(true);
    screen()->ShowGuestLoginTipUI();
    // Closing the box asks the service for nothing.
    tap(widget("btn_later"));
    frames();
    EXPECT_THAT(asked, IsEmpty());
    screen()->ShowGuestLoginTipUI();
    tap(widget("btn_continue"));
    // "login 5" is the guest's request, the same by the box and by the notice further down.
    EXPECT_THAT(asked, ElementsAre("login 5"));
    answer();
    // The service does answer, but LoginWithOrvoInfo turns the account down, so TakeResult shows
    // the menu.
    EXPECT_TRUE(menuShown()) << "the hall takes no guests";

    open();
    screen()->guestcallback();
    tap(widget("Button_zank"));  // out of reach below the notice
    EXPECT_THAT(asked, IsEmpty());
    tap(widget("CancelBtn"));
    // Uses findIfAny because the button should be gone, and widget() would dereference nothing.
    EXPECT_FALSE(scene->findIfAny("CancelBtn"));
    screen()->guestcallback();
    tap(widget("StartGameBtn"));
    // LogInAsGuest goes through DelayLogin, so the request comes half a second after the tap.
    seconds(0.6f);
    EXPECT_THAT(asked, ElementsAre("login 5"));
}

TEST_F(LoginTest, OnADesktopTestersHaveButtonsOfTheirOwn) {
    EXPECT_TRUE(testAccounts().empty()) << "none is delivered";
    int begun = 0;
    // Counts begun logins, since this way doesn't show up in asked.
    notices().observe(&ear, NotifyOnLoginBegin, [&] { ++begun; });
    open();
    constructUI_WIN32(widget("Node_menu"),
                      {{"USER2", Value{{"account", "123456789"}, {"password", "secret"}}}});
    EXPECT_FALSE(widget("Button_zank").visible());
    auto& secret = dynamic_cast<TextField&>(widget("Password"));
    secret.open();
    // Typed in two steps, so the second edit starts from a text that is already hidden: "**" and
    // "密" make three characters.
    keyboard().type("ab");
    keyboard().type("密");
    EXPECT_EQ(secret.text(), "***");

    // Has no account, so its button is disabled.
    tap(widget("USER1"));
    EXPECT_EQ(begun, 0);
    tap(widget("USER2"));
    // The second tap is stopped by the panel's flag, which keeps the count at one.
    tap(widget("USER2"));
    EXPECT_EQ(begun, 1);
}

// --- the papers

struct PapersTest : LoginTest {
    // The layer has to be open, as its pointer isn't checked. The frames let it close and a
    // following page appear.
    static void press(eUIType type, const char* button) {
        tap(*UIManager::GetInstance().GetUILayer(type)->find(button));
        frames(2);
    }
    static MyUserDefault& options() { return MyUserDefault::sharedUserDefault(); }
};

TEST_F(PapersTest, TheBadgeTellsFromWhichAge) {
    // Says which layer the way opens, as the badge knows only the way and not the class.
    addScreen<LoginPrivacyRightAgeLayer>(ways::RightAge);
    open();
    tap(widget("Button_age"));
    frames(2);
    ASSERT_TRUE(isOpen(UI_TYPE_LOGIN_PRIVACY_TIP1));
    // A tap beside the page doesn't close it; its button does.
    tap(Vec2{10, 10});
    EXPECT_TRUE(isOpen(UI_TYPE_LOGIN_PRIVACY_TIP1));
    press(UI_TYPE_LOGIN_PRIVACY_TIP1, "ButtonClose");
    EXPECT_FALSE(isOpen(UI_TYPE_LOGIN_PRIVACY_TIP1));
}

TEST_F(PapersTest, WhoRefusesTwiceEndsTheGame) {
    openScreen<LoginPrivacyTip1Layer>();
    press(UI_TYPE_LOGIN_PRIVACY_TIP1, "Btn_reject");
    // Takes back the first refusal and returns to the first page, where the player can still
    // agree.
    press(UI_TYPE_LOGIN_PRIVACY_TIP2, "Btn_last_step");
    EXPECT_FALSE(isOpen(UI_TYPE_LOGIN_PRIVACY_TIP2));
    press(UI_TYPE_LOGIN_PRIVACY_TIP1, "Btn_confirm");
    EXPECT_FALSE(options().getIsFirstTimeShowPrivacy());
    EXPECT_FALSE(stage().ended());

    openScreen<LoginPrivacyTip1Layer>();
    press(UI_TYPE_LOGIN_PRIVACY_TIP1, "Btn_reject");
    press(UI_TYPE_LOGIN_PRIVACY_TIP2, "Btn_reject");
    EXPECT_TRUE(stage().ended());
    // Agreeing has set the flag to false above. True after the purge shows that the second refusal
    // has set it again and written it.
    MyUserDefault::purgeSharedUserDefault();
    EXPECT_TRUE(options().getIsFirstTimeShowPrivacy()) << "it was stored";
}

TEST_F(PapersTest, ConsentToThemTicksTheBox) {
    // Two pages under different types have to behave alike. The name open hides the fixture's
    // method, which is why that one is called through this.
    for (const auto& [open, type] :
         {std::pair<void (*)(), eUIType>([] { openScreen<LoginPrivacyTip3Layer>(); },
                                         UI_TYPE_LOGIN_PRIVACY_TIP3),
          {[] { openScreen<LoginPrivacyUpdateLayer>(); }, UI_TYPE_LOGIN_PRIVACY_TIP1}}) {
        agree(false);
        // Comes before the page, because it clears all layers and would take the page away.
        this->open();
        open();
        press(type, "Btn_confirm");
        EXPECT_TRUE(options().getIsAgreeLoginPrivacy());
        EXPECT_FALSE(isOpen(type));
    }
}

}  // namespace
}  // namespace game
