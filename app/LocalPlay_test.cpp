// What a newcomer does first: he starts the program, ticks the box, presses a button, and is home.
#include "app/LocalPlay.h"

#include <gmock/gmock.h>

#include "engine/loop/Signals.h"
#include "engine/scene/StageTest.h"
#include "engine/ui/Ui.h"
#include "game/client/OnlineClient.h"
#include "game/client/Screens.h"
#include "game/models/player/PlayerModel.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/launch/AppDelegate.h"
#include "game/shell/scenes/MainController.h"
#include "game/shell/screens/ScreenList.h"
#include "game/shell/screens/UIManager.h"
#include "sdk/IOrvoAccountService.h"

namespace app {
namespace {

using namespace game;

struct LocalPlayTest : engine::StageTest {
    LocalPlayTest() {
        UIManager::Renew();
        // Consent may be left over from an earlier run, and then the first press would not be
        // refused.
        MyUserDefault::sharedUserDefault().setIsAgreeLoginPrivacy(false);
        useClient(std::make_unique<OnlineClient>());
        installScreens();
        program.emplace();
        program->applicationDidFinishLaunching();
        NOrvo::FindService<NOrvo::IOrvoAccountService>()->Logout();  // whoever has played before
    }
    ~LocalPlayTest() override {
        // The program ends first, while the client and the screens it uses are still installed.
        program.reset();
        useClient(nullptr);
        forgetScreens();
    }

    // The servers answer in their own time, the game's moves on by a frame each.
    template <class Done>
    bool playUntil(Done done) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
        while (!done() && std::chrono::steady_clock::now() < end) frames();
        // Asked once more after the loop, so what the last frame brought about still counts when
        // the five seconds are over.
        return done();
    }
    static engine::Node* widget(std::string_view name) { return engine::find(engine::stage().scene(), name); }
    static bool isHome() {
        const MainController* controller = UIManager::GetInstance().GetMainController();
        // A controller alone is not enough: it exists as well while the login screen is up.
        return controller && !controller->GetLoginScreen();
    }

    // Declared before the program, so the servers are already running when the constructor's body
    // launches it.
    LocalPlay servers;
    std::optional<AppDelegate> program;
};

// Both buttons are tried in one launch. The logout that ends the first round has to bring back the
// login screen, and an unticked box with it, since the second round expects to be refused again.
TEST_F(LocalPlayTest, FromLaunchToTheHomeScreen) {
    for (const char* button : {"Button_lurvi", "Button_zank"}) {
        SCOPED_TRACE(button);
        // ASSERT, not EXPECT: the taps below dereference the widget.
        ASSERT_TRUE(playUntil([&] { return widget(button) != nullptr; }));
        seconds(0.5f);
        tap(*widget(button));
        seconds(1);
        EXPECT_TRUE(widget("Node_menu")->visible()) << "not without consent";

        tap(*widget("CheckBox"));
        tap(*widget(button));
        ASSERT_TRUE(playUntil(isHome));
        const auto& players = PlayerModel::GetInstance();
        // The player's info is null until the servers have answered, so it is tested before its
        // coins are read.
        EXPECT_TRUE(playUntil([&] { return players.GetMyInfo() && players.GetMyInfo()->llCoin > 0; }));

        engine::signals().raise("REQUEST_LOGOUT_DIRECT");
    }
}

}  // namespace
}  // namespace app
