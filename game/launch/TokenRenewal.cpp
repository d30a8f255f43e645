/*
 * Answers NOTIFY_ONCLIENTONLINE with a fresh login from the stored account and puts its tokens in
 * place, provided that the switch is on and an open screen wants it.
 */
#include "game/launch/TokenRenewal.h"

#include "game/bridge/account/AccountLogin.h"
#include "game/log/Log.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/notices/App.h"
#include "game/shell/screens/UIManager.h"

namespace game {

TokenRenewal::TokenRenewal() {
    engine::notices().observe(this, NOTIFY_ONCLIENTONLINE, [this] { renew(); });
}

void TokenRenewal::renew() {
    if (!FeatureSwitches::GetInstance().m_bForegroundOrvoAutoLogin) return;
    if (!UIManager::GetInstance().RenewsLogin()) return note("token renewal: no open screen wants it");
    note("token renewal: begins");
    AccountLogin::GetInstance().Login(OBase::OrvoPlatform::Stored, this, [](const auto& account) {
        // An empty account means that the login failed; returning here leaves the tokens in use
        // untouched.
        if (!account) return note("token renewal: failed, the old ones stay");
        AccountLogin::RefreshTokenWithOrvoInfo(*account);
        note("token renewal: done");
    });
}

}  // namespace game
