// The whole client from its launch to the home screen, against the local servers.
#include "game/client/OnlineClient.h"

#include <gmock/gmock.h>

#include "game/bridge/testing/OnlineTest.h"
#include "game/client/Screens.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Notices.h"
#include "game/shell/launch/AppDelegate.h"
#include "game/shell/scenes/MainController.h"
#include "game/shell/screens/UIManager.h"

namespace game {
namespace {

// Launches the app as a real start would, on top of a World that has already started a client. The
// order counts: the World's network ends, the client and the screens are installed, and only then
// does the app launch and use them.
struct OnlineClientTest : OnlineTest {
    OnlineClientTest() {
        NetManager::Finalize();  // the client starts its own
        useClient(std::make_unique<OnlineClient>());
        installScreens();
        app = std::make_unique<AppDelegate>();
        app->applicationDidFinishLaunching();
        // World has set the key path for its own start; it is set again once the launch is
        // through.
        phone.hall().SetPublicKeyPath((phone.folder / localserver::LocalServer::kPublicKey).string());
    }
    ~OnlineClientTest() override {
        // The app ends while its client is still installed, and only then is the client taken
        // away.
        app.reset();
        useClient(nullptr);
    }
    std::unique_ptr<AppDelegate> app;
};

TEST_F(OnlineClientTest, ALoginBringsThePlayerHome) {
    seconds(5);  // the splash, and nobody who tells which features are on
    ASSERT_TRUE(UIManager::GetInstance().GetMainController());
    engine::Ref ear;
    std::uint32_t uin = 0;
    engine::notices().observe(&ear, NOTIFY_ONLOGINSUCCESS, [&](std::uint32_t who) { uin = who; });
    client().logIn(accountOf(server.world.players[0]));
    // The notice sets uin, so 0 means that it hasn't come yet.
    ASSERT_TRUE(stepUntil([&] { return uin != 0; }));
    EXPECT_EQ(uin, 10001u);
    const auto& players = PlayerModel::GetInstance();
    // The profile is waited for separately. Until it is there GetMyInfo() can be null, so the
    // level is read only afterwards.
    EXPECT_TRUE(stepUntil([&] {
        return players.GetMyInfo() && players.GetMyInfo()->llCoin == server.community.players.purse.coins;
    }));
    EXPECT_EQ(players.GetMyInfo()->iLevel, server.community.players.purse.level);
    EXPECT_THAT(server.refusals, testing::IsEmpty());
}

}  // namespace
}  // namespace game
