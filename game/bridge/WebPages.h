// The web pages that the screens open, by their names in "config/pages.plist". The services show them above the game.
//
//     {"BtnHelp", [] { openPage("customerService"); }}
#pragma once

#include <string_view>

namespace game {

void openPage(std::string_view name, std::string_view rest = {});  // what follows in the address

}  // namespace game
