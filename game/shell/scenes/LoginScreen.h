// The login screen as the rest of the client sees it; game/screens/login has the screen itself.
//
//     MainController* controller = UIManager::GetInstance().GetMainController();
//     if (LoginScreen* login = controller->GetLoginScreen()) login->ShowMenu();
#pragma once

#include "game/shell/scenes/BaseScene.h"
#include "sdk/AccountRecords.h"

namespace game {

class LoginScreen : public BaseLayer {
public:
    using BaseLayer::BaseLayer;

    // The login buttons, or the spinner while a login is under way. Without a result the buttons are back
    // after 25 seconds.
    virtual void ShowMenu() = 0;
    virtual void HideMenu() = 0;

    // In a moment, as if the player had pressed the button of that service.
    virtual void DelayLogin(OBase::OrvoPlatform platform) = 0;
};

}  // namespace game
