// From a messaging service into the client: accounts, and the wish to play that came with the app's start.
#include <gmock/gmock.h>

#include <thread>

#include "game/bridge/HallRecords.h"
#include "game/bridge/account/AccountLogin.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/notices/Notices.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/OrvoLogin.h"
#include "game/shell/screens/ScreenTest.h"
#include "hall/core/InviteData.h"
#include "host/FunctionTable.h"
#include "sdk/IOrvoQuickLoginService.h"
#include "sdk/local/LocalSdk.h"

namespace game {
namespace {

using namespace engine;
using OBase::OrvoPlatform;
using WakeUp = Client::WakeUp;

struct AccountTest : ScreenTest {
    AccountTest() {
        NPlsdkAdapter::Install();
        localSdk().loginWorks = true;
        localSdk().account.openid = "mine";
        NOrvo::FindService<NOrvo::IOrvoAccountService>()->Logout();
        LoginInfoManager::Renew();
        OrvoLogin::Renew();
        SorvGame::GetInviteData() = {};
        notices().observe(&ear, NOTIFY_STARTACCESS, [this] { heard += "started "; });
        notices().observe(&ear, NOTIFY_ONLOGINFAILED, [this] { heard += "failed "; });
    }
    ~AccountTest() override {
        host::use(nullptr);
        SorvGame::GetInviteData() = {};
    }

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

TEST_F(AccountTest, WithoutANetworkNobodyLogsIn) {
    AccountLogin login;
    login.LoginWithOrvoInfo(account(OrvoPlatform::Zank));
    EXPECT_EQ(LoginInfoManager::GetInstance().getUin(), 7u);
    auto phone = std::make_shared<host::FunctionTable>();
    phone->add("com/varnok/kwpt/PembaZIVO/ActivityMain", "isNetworkAvailable", [] { return false; });
    host::use(phone);
    login.LoginWithOrvoInfo(account(OrvoPlatform::Lurvi));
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
}

TEST_F(AccountTest, TheServicesAnswerIsForWhoeverWaits) {
    AccountLogin login;
    auto& state = OrvoLogin::GetInstance();
    for (const bool waits : {false, true}) {
        state.m_bWaitOrvoLogin = waits;
        NOrvo::FindService<NOrvo::IOrvoAccountService>()->Login(OrvoPlatform::Zank);
        obase_target_unity_update();
        frames();
        EXPECT_EQ(state.m_bOrvoLoginResult, waits);
        EXPECT_EQ(state.m_bOrvoLoginSuccess, waits);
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
        SorvGame::GetInviteData() = {};
        QuickLogin quickLogin;
        std::thread([&] { wake(row.platform, row.openid, row.messageExt, row.pairs); }).join();
        EXPECT_EQ(quickLogin.wakeUp().kinds, 0u);
        frames();
        EXPECT_EQ(quickLogin.wakeUp().kinds, row.kinds) << row.messageExt;
        EXPECT_EQ(SorvGame::GetInviteData().pendingInviterUin, row.inviter) << row.messageExt;
    }
}

TEST_F(AccountTest, AnotherAccountIsAskedFor) {
    auto& accounts = *NOrvo::FindService<NOrvo::IOrvoAccountService>();
    accounts.Login(OrvoPlatform::Zank);
    obase_target_unity_update();
    QuickLogin quickLogin;
    const auto asks = [](OrvoPlatform platform, const std::string& openid) {
        wake(platform, openid);
        frames(2);
        return isOpen(UI_TYPE_MESSAGE_BOX);
    };
    EXPECT_FALSE(asks(OrvoPlatform::Zank, ""));
    EXPECT_FALSE(asks(OrvoPlatform::Zank, "mine"));
    const std::pair<const char*, Notice<>> kAnswers[] = {
        {"Button_ok", NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_OK},
        {"Button_cancel", NOTIFY_ON_DADUVIDUVI_CHANGE_ACCOUNT_CANCEL}};
    for (const auto& [button, answer] : kAnswers) {
        frame({1136, 640});
        ASSERT_TRUE(asks(OrvoPlatform::Zank, "another"));
        int told = 0;
        notices().observe(&ear, answer, [&] { ++told; });
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find(button));
        EXPECT_EQ(told, 1) << answer.name;
        notices().removeAll(&ear);
        frames();
    }
}

}  // namespace
}  // namespace game
