// What a newcomer does first: he starts the program, ticks the box, presses a button, and is home.
#include "app/Servers.h"

#include <gmock/gmock.h>

#include "engine/assets/Files.h"
#include "engine/scene/StageTest.h"
#include "engine/ui/Ui.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/launch/AppDelegate.h"
#include "game/models/player/PlayerModel.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/ScreenList.h"
#include "game/shell/screens/UIManager.h"
#include "hall/web/WebSettings.h"
#include "host/DeviceLog.h"
#include "localserver/LocalServer.h"
#include "sdk/IOrvoAccountService.h"

namespace app {
namespace {

using namespace game;
using localserver::LocalServer;

struct ServersTest : engine::StageTest {
    ServersTest() {
        host::printTo([this](auto, auto, std::string_view line) { log.append(line); });
        servers.install(folder);
        EXPECT_TRUE(useServers(folder + LocalServer::kSettings));
        UIManager::Renew();
        MyUserDefault::sharedUserDefault().setIsAgreeLoginPrivacy(false);
        program.emplace();
        program->applicationDidFinishLaunching();
        NOrvo::FindService<NOrvo::IOrvoAccountService>()->Logout();  // whoever has played before
    }
    ~ServersTest() override {
        program.reset();
        forgetScreens();
        useRealServers();
        host::printTo(nullptr);
    }

    // The servers answer in their own time, the game's moves on by a frame each.
    template <class Done>
    bool playUntil(Done done) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
        while (!done() && std::chrono::steady_clock::now() < end) {
            frames();
            servers.Update(std::chrono::milliseconds(1));
        }
        return done();
    }
    static engine::Node* widget(std::string_view name) { return engine::find(engine::stage().scene(), name); }
    static bool isHome() { return UIManager::GetInstance().GetUILayer(UI_TYPE_HOME) != nullptr; }

    static bool menuShown() { return widget("Node_menu")->visible(); }
    static void tapOk() {
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
        frames();
    }

    const std::string folder = engine::files().writable() + "servers/";
    std::string log;
    LocalServer servers;
    std::optional<AppDelegate> program;
};

TEST_F(ServersTest, FromLaunchToTheHomeScreen) {
    for (const char* button : {"Button_lurvi", "Button_zank"}) {
        SCOPED_TRACE(button);
        ASSERT_TRUE(playUntil([&] { return widget(button) != nullptr; }));
        seconds(0.5f);
        tap(*widget(button));
        seconds(1);
        EXPECT_TRUE(menuShown()) << "not without consent";

        tap(*widget("CheckBox"));
        tap(*widget(button));
        ASSERT_TRUE(playUntil(isHome));
        const auto& players = PlayerModel::GetInstance();
        EXPECT_TRUE(playUntil([&] { return players.GetMyInfo() && players.GetMyInfo()->llCoin > 0; }));

        engine::notices().post(REQUEST_LOGOUT_DIRECT);
    }
    EXPECT_THAT(servers.refusals, testing::IsEmpty());
    EXPECT_THAT(log, testing::HasSubstr("account event REQUEST_LOGOUT_DIRECT"));
    EXPECT_THAT(log, testing::Not(testing::HasSubstr(servers.world.findPlayer({}, "desktop")->token)));
}

TEST_F(ServersTest, ChangesTheServiceWithoutAnotherTouch) {
    ASSERT_TRUE(playUntil([&] { return widget("CheckBox") != nullptr; }));
    tap(*widget("CheckBox"));
    tap(*widget("Button_zank"));
    ASSERT_TRUE(playUntil(isHome));
    engine::notices().post(REQUEST_LOGOUT_DIRECT_LRV_LOGIN);
    EXPECT_FALSE(isHome());
    EXPECT_TRUE(playUntil(isHome));
    EXPECT_EQ(LoginInfoManager::GetInstance().getLoginType(), LoginType::Lurvi);
}

TEST_F(ServersTest, AfterAFailureHeTriesAgain) {
    LocalServer stranger;
    stranger.install(folder + "stranger");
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
        EXPECT_FALSE(menuShown());
        ASSERT_TRUE(playUntil(menuShown));
        tapOk();
        servers.login.fault = nullptr;
        trusted = own;
    }
    tap(*widget("Button_zank"));
    EXPECT_TRUE(playUntil(isHome));
}

TEST(ServerFileTest, MustNameServers) {
    const std::string file = engine::files().writable() + "servers.json";
    EXPECT_FALSE(useServers(file));
    engine::files().write(file, "[]");
    EXPECT_FALSE(useServers(file));
}

}  // namespace
}  // namespace app
