// How the latest login with the account service stands. Whoever starts one says so here, the network gateway
// writes the result, and the login screen or an open screen waits for it.
#pragma once

#include "game/shell/models/CXSingleton.h"

namespace game {

struct OrvoLogin : CXSingleton<OrvoLogin> {
    bool m_bWaitOrvoLogin = false;
    bool m_bOrvoLoginResult = false;  // one has arrived, and nobody has looked at it yet
    bool m_bOrvoLoginSuccess = false;
    bool m_bAutoLogin = false;              // the login screen has started it
    bool m_bAutoLoginRefreshToken = false;  // an open screen has, to renew the tokens
};

}  // namespace game
