#include "game/launch/Screens.h"

#include "game/screens/common/GuestLoginLayer.h"
#include "game/screens/home/HomeUILayer.h"
#include "game/shell/screens/ScreenList.h"

namespace game {

void installScreens() {
    addScreen<HomeUILayer>(UI_TYPE_HOME);
    addScreen<GuestLoginLayer>(UI_TYPE_GUEST_LOGIN);
}

}  // namespace game
