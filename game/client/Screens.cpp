#include "game/client/Screens.h"

#include "game/screens/common/GuestLoginLayer.h"
#include "game/screens/home/HomeUILayer.h"
#include "game/screens/login/LoginChooseLayer.h"
#include "game/shell/screens/ScreenList.h"
#include "game/shell/screens/UIManager.h"

namespace game {
namespace {

// It lies in the main scene itself, below all other screens.
void openLogin(const engine::Value&) {
    if (auto* controller = UIManager::GetInstance().GetMainController())
        controller->SetLoginScreen(engine::make<LoginChooseLayer>(*controller));
}

}  // namespace

void installScreens() {
    addScreen(UI_TYPE_LOGIN_CHOOSE, openLogin);
    addScreen<HomeUILayer>(UI_TYPE_HOME);
    addScreen<GuestLoginLayer>(UI_TYPE_GUEST_LOGIN);
}

}  // namespace game
