// How the game's makers log in on a desktop, without a messaging service: with test accounts, a button each. They stand in
// config/accounts.plist, which has none of them when the game is delivered.
//
//     if (const engine::Value accounts = testAccounts(); !accounts.empty()) constructUI_WIN32(*menu, accounts);
#pragma once

#include "engine/base/Value.h"
#include "engine/ui/Panel.h"

namespace game {

engine::Value testAccounts();  // empty without any

class DesktopLogin : public engine::Panel {
public:
    explicit DesktopLogin(engine::Value accounts);
    // Logs in with the account of the button's name. Only the first press counts.
    void PC_callback(engine::Widget& button);

private:
    const engine::Value m_accounts;
    bool m_isPressed = false;
};

// Puts them into the menu, in place of what it has.
void constructUI_WIN32(engine::Node& menu, const engine::Value& accounts);

}  // namespace game
