#include "game/launch/TokenRenewal.h"

#include "game/bridge/account/AccountLogin.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/notices/Notices.h"
#include "game/shell/screens/UIManager.h"

namespace game {

TokenRenewal::TokenRenewal() {
    engine::notices().observe(this, NOTIFY_ONCLIENTONLINE, [this] { renew(); });
}

void TokenRenewal::renew() {
    if (!FeatureSwitches::GetInstance().m_bForegroundOrvoAutoLogin) return;
    if (!UIManager::GetInstance().RenewsLogin()) return;
    AccountLogin::GetInstance().Login(OBase::OrvoPlatform::Stored, this, [](const auto& account) {
        if (account) AccountLogin::RefreshTokenWithOrvoInfo(*account);
    });
}

}  // namespace game
