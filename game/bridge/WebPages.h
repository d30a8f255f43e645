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

// By address, or by the gateway's own numbers: 1 the game's agreement, 2 the privacy policy, 3 that of all services.
void JumpUrl(std::string_view address);
void showWebProtocol(int page);
// The hall's page, in the phone's app itself. Whoever has a session there goes in with it.
void showWebView(std::string_view session = {});

void openLurviGroup();  // where that service's players of the game meet

}  // namespace game
