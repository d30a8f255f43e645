// Puts each screen that is built at the end of its way (game/shell/screens/ScreenList.h).
//
//     installScreens();         // once, before launch
#pragma once

namespace game {

void installScreens();

}  // namespace game
