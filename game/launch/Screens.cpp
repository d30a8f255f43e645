#include "game/launch/Screens.h"

#include "game/screens/common/GuestLoginLayer.h"
#include "game/screens/home/HomeUILayer.h"
#include "game/shell/screens/Ways.h"

namespace game {

void installScreens() {
    addScreen<HomeUILayer>(ways::Home);
    addScreen<GuestLoginLayer>(ways::GuestLogin);
}

}  // namespace game
