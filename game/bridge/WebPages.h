// The web pages that the client opens, by their names in "config/pages.plist". The services show them above the game; on
// the desktop the player's browser does.
//
//     {"BtnHelp", opensPage("customerService")}
//     openPage("personalInformation", {{"role_id", "10001"}});
//
// The log names the page and tells nothing of its address, which may prove who the player is.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace game {

// Names and values, in the order of the address. A value may be any text.
using PageQuery = std::vector<std::pair<std::string, std::string>>;

std::string pageAddress(std::string_view name, const PageQuery& query = {});
void openPage(std::string_view name, const PageQuery& query = {});
inline auto opensPage(std::string name) {  // for the widgets of a plan
    return [name = std::move(name)] { openPage(name); };
}

void openLurviGroup();  // where that service's players of the game meet

}  // namespace game
