// Tells the shell how each screen opens that stands above it (game/shell/screens/ScreenList.h).
//
//     installScreens();         // once, before launch
//
// Who builds a screen that buttons lead to gives it a row here, and takes its row out of ScreenList.cpp.
#pragma once

namespace game {

void installScreens();

}  // namespace game
