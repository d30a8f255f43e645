// Tells with which services one can log in. LoginChooseLayer.h is where a player does it.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Login.h"

namespace game {

class LoginChooseUILayer : public UIBaseLayer {
public:
    LoginChooseUILayer()
        : UIBaseLayer({.type = UI_TYPE_LOGIN_CHOOSE, .popUp = true, .blockAllTouch = false},
                      {.layout = "UI/Login/LoginChooseLayer.csb",
                       .widgets = {{"Button_ok", &LoginChooseUILayer::OnBtnCloseClick}}}) {}
};

}  // namespace game
