// Tells how each screen opens that buttons lead to (game/shell/screens/ScreenList.h).
//
//     installScreens();         // once, before launch
//
// Who builds such a screen gives it a row here, and takes its row out of ScreenList.cpp.
#pragma once

namespace game {

void installScreens();

}  // namespace game
