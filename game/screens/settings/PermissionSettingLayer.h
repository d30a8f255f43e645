// What the game knows of the player, and what he may decide about it. Its rows for the phone's permissions are hidden
// by the scene file, for now.
#pragma once

#include "game/shell/screens/AbstractLayer.h"

namespace game {

class PermissionSettingLayer : public AbstractLayer {
public:
    PermissionSettingLayer();

private:
    void OnClientEnterForeGround();
    void onUserInfoClick();
};

}  // namespace game
