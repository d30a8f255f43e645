// From a messaging service into the client: accounts, and the wish to play that came with the app's start.
#include <gmock/gmock.h>

#include <thread>

#include "clocks/TestClock.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/bridge/account/AccountNotices.h"
#include "game/bridge/account/AdsUtils.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/notices/Login.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "hall/log/Log.h"
#include "host/FunctionTable.h"
#include "sdk/IOrvoQuickLoginService.h"
#include "sdk/local/LocalSdk.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using namespace engine;
using OBase::OrvoPlatform;

struct AccountTest : ScreenTest {
    AccountTest() {
        NPlsdkAdapter::Install();
        localSdk().loginWorks = true;
        localSdk().account.openid = "mine";
        NOrvo::FindService<NOrvo::IOrvoAccountService>()->Logout();
        AccountLogin::Renew();
        QuickLogin::Renew();
        LoginInfoManager::Renew();
        notices().observe(&ear, NOTIFY_STARTACCESS, [this] { heard += "started "; });
        notices().observe(&ear, NOTIFY_ONLOGINFAILED, [this] { heard += "failed "; });
    }
    ~AccountTest() override { host::use(nullptr); }

    static OBase::_tagOrvoAccountInfo account(OrvoPlatform platform) {
        OBase::_tagOrvoAccountInfo account;
        account.platform = platform;
        account.openid = std::string(200, 'o');
        account.uin = 7;
        account.pf = "desktop";
        account.pfKey = "key";
        account.tokens = {{OBase::_tagOrvoToken::Pay, "pay", 0}, {OBase::_tagOrvoToken::Access, "access", 0}};
        return account;
    }

    static void wake(OrvoPlatform platform, const std::string& openid, const std::string& messageExt = {},
                     const OBase::OArray<NOrvo::_tagOrvoKVPair>& pairs = {}) {
        NOrvo::_tagWakeupInfo info;
        info.Platform = platform;
        info.OpenId = openid;
        info.MessageExt = messageExt;
        info.ExtInfo = pairs;
        NOrvo::IOrvoQuickLoginService::GetInstance().WakeUp(info);
    }

    Ref ear;
    std::string heard;
};

TEST_F(AccountTest, WhatTheHallGets) {
    const struct {
        OrvoPlatform platform;
        int byPlatform;
        std::string payToken;
    } cases[] = {{OrvoPlatform::Lurvi, 1, "access"},
                 {OrvoPlatform::Zank, 2, "pay"},
                 {OrvoPlatform::None, 3, "access"}};
    for (const auto& [platform, byPlatform, payToken] : cases) {
        std::string expected(2438, '\0');
        expected[0] = char(byPlatform);
        const std::pair<std::size_t, std::string> texts[] = {
            {1, std::string(128, 'o')}, {130, "access"}, {1155, "desktop"}, {1284, "key"}, {1413, payToken}};
        for (const auto& [at, text] : texts) expected.replace(at, text.size(), text);
        const TCMD_LOGIN login = loginOf(account(platform));
        EXPECT_EQ(std::string(reinterpret_cast<const char*>(&login), sizeof login), expected);
    }
}

// The video is the phone's business, and so is the thread on which it tells what became of it.
TEST_F(AccountTest, AVideoIsAnsweredOnceAndOnTheMainThread) {
    constexpr const char* kJava = "com/varnok/kwpt/PembaZIVO/AdsJNI";
    std::string played, answers;
    auto phone = std::make_shared<host::FunctionTable>();
    phone->add(kJava, "PlayAds", [&](const std::string& service, const std::string&) { played = service; });
    host::use(phone);
    AdsUtils::Renew();
    const auto play = [&](const std::string& name) {
        const auto note = [&, main = std::this_thread::get_id(), name](const char* how) {
            return [&answers, main, name, how] {
                EXPECT_EQ(std::this_thread::get_id(), main);
                answers += name + how;
            };
        };
        AdsUtils::GetInstance().PlayAds(
            {.success = note(" watched "), .fail = note(" closed "), .error = note(" failed ")});
    };
    const auto close = [](std::int32_t result) {
        std::thread([=] { host::deliver(kJava, "onADClose", result); }).join();
    };
    LoginInfoManager::GetInstance().setLoginType(LoginType::Lurvi);
    play("first");
    EXPECT_EQ(played, "lrv");
    LoginInfoManager::GetInstance().setLoginType(LoginType::None);
    play("second");
    EXPECT_EQ(played, "zank");
    close(1);
    close(1);
    EXPECT_EQ(answers, "");
    frames();
    EXPECT_EQ(answers, "second watched ");

    for (const std::int32_t result : {0, 2}) play("next"), close(result), frames();
    play("last");
    std::thread([] { host::deliver(kJava, "onError"); }).join();
    frames();
    EXPECT_EQ(answers, "second watched next closed next closed last failed ");
}

TEST_F(AccountTest, WhoGetsIntoTheHall) {
    EXPECT_FALSE(AccountLogin::LoginWithOrvoInfo(account(OrvoPlatform::Guest)));
    EXPECT_TRUE(AccountLogin::LoginWithOrvoInfo(account(OrvoPlatform::Zank)));
    EXPECT_EQ(LoginInfoManager::GetInstance().getUin(), 7u);
    auto phone = std::make_shared<host::FunctionTable>();
    phone->add("com/varnok/kwpt/PembaZIVO/ActivityMain", "isNetworkAvailable", [] { return false; });
    host::use(phone);
    EXPECT_FALSE(AccountLogin::LoginWithOrvoInfo(account(OrvoPlatform::Lurvi)));
    EXPECT_EQ(LoginInfoManager::GetInstance().getLoginType(), LoginType::None);
    frames();
    EXPECT_EQ(heard, "started failed ");
}

TEST_F(AccountTest, ForgettingTheAccountInUse) {
    auto& accounts = LoginInfoManager::GetInstance();
    accounts.useAccount(LoginType::Lurvi, "lurvi", 1);
    accounts.useAccount(LoginType::Zank, "zank", 2);
    EXPECT_EQ(accounts.getOpenID(), "zank");
    accounts.resetInfo();
    EXPECT_EQ(accounts.getLoginType(), LoginType::None);
    EXPECT_EQ(accounts.getOpenID(), "lurvi");
    accounts.resetInfo();
    EXPECT_EQ(accounts.getUin(), 0u);

    const struct {
        LogoutType which;
        std::uint32_t zank, lurvi;
    } cases[] = {
        {LogoutType::Zank, 0, 1}, {LogoutType::Lurvi, 2, 0}, {LogoutType::Both, 0, 0}, {LogoutType(4), 2, 1}};
    for (const auto& [which, zank, lurvi] : cases) {
        accounts.useAccount(LoginType::Lurvi, "lurvi", 1);
        accounts.useAccount(LoginType::Zank, "zank", 2);
        accounts.resetInfo(which);
        EXPECT_EQ(accounts.getUin(), lurvi) << int(which);
        accounts.setLoginType(LoginType::Zank);
        EXPECT_EQ(accounts.getUin(), zank) << int(which);
    }
}

TEST_F(AccountTest, TokensRunOut) {
    auto& accounts = LoginInfoManager::GetInstance();
    clocks::TestClock clock(1'000'000);
    accounts.setZankTokenAndExpireTime("access", 2000);
    accounts.setZankPayToken("pay", 1500);
    accounts.setLRVTokenAndExpireTime("access", 1800);
    const auto valid = [&](LoginType type) {
        accounts.setLoginType(type);
        return std::pair(accounts.isAccessTokenOK(), accounts.isPayTokenOK());
    };
    EXPECT_EQ(valid(LoginType::Zank), std::pair(true, true));
    clock += 500s;
    EXPECT_EQ(valid(LoginType::Zank), std::pair(true, false));
    EXPECT_EQ(valid(LoginType::Lurvi), std::pair(true, true));
    clock += 300s;
    EXPECT_EQ(valid(LoginType::Lurvi), std::pair(false, false));
}

TEST_F(AccountTest, TheServicesAnswerGoesToWhoAskedLast) {
    auto& accounts = AccountLogin::GetInstance();
    const auto ask = [&](Ref* owner, std::string name) {
        accounts.Login(OrvoPlatform::Zank, owner, [this, name](const auto& account) {
            heard += name + (account ? ":" + account->openid : " in vain") + " ";
        });
    };
    const auto answer = [] {
        obase_target_unity_update();
        frames();
    };
    ask(&ear, "renewal");
    ask(&ear, "login");
    answer();
    EXPECT_EQ(std::exchange(heard, {}), "login:mine ");

    localSdk().loginWorks = false;
    ask(&ear, "login");
    answer();
    EXPECT_EQ(std::exchange(heard, {}), "login in vain ");

    ask(std::make_unique<Ref>().get(), "closed screen");
    answer();
    EXPECT_EQ(heard, "");
}

TEST_F(AccountTest, WhatTheOperatorsHaveToSay) {
    const std::pair<std::string, std::vector<std::string>> cases[] = {
        {"", {}},
        {",,&&", {}},
        {"MsgID=7&MsgContent=维护,MsgID=8,Color=red&MsgContent=a=b", {"维护", "a"}},
    };
    for (const auto& [text, contents] : cases) {
        localSdk().notices = text;
        EXPECT_EQ(getNoticeInfo("1"), contents) << text;
    }
}

TEST_F(AccountTest, WhyTheAppHasBeenOpened) {
    constexpr auto kLurvi = OrvoPlatform::Lurvi, kZank = OrvoPlatform::Zank;
    const struct {
        OrvoPlatform platform;
        std::string openid, messageExt;
        OBase::OArray<NOrvo::_tagOrvoKVPair> pairs;
        unsigned kinds;
        std::uint32_t inviter;
    } cases[] = {
        {kLurvi, "", "3000000001x4x10087x7", {}, WakeUp::Lurvi, 3000000001},
        {kLurvi, "", "1x4x10087", {}, WakeUp::Lurvi, 0},
        {kLurvi, "", "1x70000x10087x7", {}, WakeUp::Lurvi, 0},
        {kLurvi, "", "1x4ax10087x7", {}, WakeUp::Lurvi, 0},
        {kLurvi, "", "1x4x10087x7x8", {}, WakeUp::Lurvi, 0},
        {kLurvi, "o", "LRV_DaduViduvi", {}, WakeUp::Lurvi | WakeUp::LurviCentre, 0},
        {kZank, "", "", {{"gamedata", "5x4x10087x7"}}, WakeUp::Zank, 5},
        {kZank, "", "", {{"launchfrom", "zk_daduviduvi"}}, WakeUp::Zank | WakeUp::ZankCentre, 0},
        // Whoever opens the app may write anything into the texts.
        {OrvoPlatform::None, "", "Platform=1&launchfrom=zk_daduviduvi", {}, 0, 0},
    };
    for (const auto& row : cases) {
        QuickLogin::Renew();
        auto& quickLogin = QuickLogin::GetInstance();
        std::thread([&] { wake(row.platform, row.openid, row.messageExt, row.pairs); }).join();
        EXPECT_EQ(quickLogin.wakeUp().kinds, 0u);
        frames();
        EXPECT_EQ(quickLogin.wakeUp().kinds, row.kinds) << row.messageExt;
        EXPECT_EQ(quickLogin.takeInvitation().value_or(Invitation{}).inviter, row.inviter) << row.messageExt;
    }
}

TEST_F(AccountTest, AnotherAccountIsAskedFor) {
    NOrvo::FindService<NOrvo::IOrvoAccountService>()->Login(OrvoPlatform::Zank);
    notices().observe(&ear, NOTIFY_ON_WAKEUP, [&] { heard += "goes on "; });
    notices().observe(&ear, NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK,
                      [&](OrvoPlatform to) { heard += "changes to " + std::to_string(int(to)) + " "; });
    notices().observe(&ear, NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_CANCEL, [&] { heard += "stays "; });
    const struct {
        OrvoPlatform platform;
        std::string openid;
        const char* answer;
        std::string heard;
        bool follows;  // the invitation
    } cases[] = {
        {OrvoPlatform::Zank, "", nullptr, "goes on ", true},
        {OrvoPlatform::Zank, "mine", nullptr, "goes on ", true},
        {OrvoPlatform::Zank, "another", "Button_ok", "changes to 2 ", true},
        {OrvoPlatform::Lurvi, "mine", "Button_ok", "changes to 1 ", true},
        {OrvoPlatform::Lurvi, "", "Button_cancel", "stays ", false},
    };
    for (const auto& row : cases) {
        wake(row.platform, row.openid, "5x4x10087x7", {{"gamedata", "5x4x10087x7"}});
        frames(2);
        ASSERT_EQ(isOpen(UI_TYPE_MESSAGE_BOX), row.answer != nullptr) << row.openid;
        if (row.answer) tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find(row.answer));
        EXPECT_EQ(std::exchange(heard, {}), row.heard);
        EXPECT_EQ(QuickLogin::GetInstance().takeInvitation().has_value(), row.follows);
        frames();
    }
}

// The log may leave the phone.
TEST_F(AccountTest, TheLogHoldsNeitherTheAccountNorWhatAWakeUpBrings) {
    std::string log;
    hall::setLogSink([&log](const hall::LogEntry& entry) { log += entry.text; });
    QuickLogin::GetInstance();
    wake(OrvoPlatform::Zank, "OPENID", "EXT", {{"atoken", "SECRET"}});
    AccountLogin::LoginWithOrvoInfo(account(OrvoPlatform::Zank));
    frames();
    hall::setLogSink({});
    EXPECT_THAT(log, testing::HasSubstr("atoken"));
    for (const char* value : {"OPENID", "EXT", "SECRET", "ooo"})
        EXPECT_THAT(log, testing::Not(testing::HasSubstr(value))) << value;
}

}  // namespace
}  // namespace game
