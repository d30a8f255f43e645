// How the game's makers log in on a desktop, without a messaging service: with test accounts, a button each. They stand in
// config/accounts.plist, which has none of them when the game is delivered.
//
//     if (const engine::Value accounts = testAccounts(); !accounts.empty()) constructUI_WIN32(*menu, accounts);
#pragma once

#include "engine/base/Value.h"
#include "engine/scene/Node.h"

namespace game {

engine::Value testAccounts();  // empty without any

// Puts the buttons into the menu, in place of what it has. Only the first press counts.
void constructUI_WIN32(engine::Node& menu, const engine::Value& accounts);

}  // namespace game
