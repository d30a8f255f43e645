// Which data of the player the game keeps, and what for.
#pragma once

#include "game/shell/screens/AbstractLayer.h"
#include "game/shell/screens/ways/Settings.h"

namespace game {

class UserInfoManagerLayer : public AbstractLayer {
public:
    UserInfoManagerLayer()
        : AbstractLayer({.type = UI_TYPE_USER_INFO_MANAGER, .popUp = true},
                        {.layout = "MainUI/UserInfoManagerLayer.csb",
                         .widgets = {{"Btn_Close", &UserInfoManagerLayer::onCloseClicked}}}) {}
};

}  // namespace game
