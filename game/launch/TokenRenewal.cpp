#include "game/launch/TokenRenewal.h"

#include "game/bridge/account/AccountLogin.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/notices/App.h"
#include "game/shell/screens/UIManager.h"
#include "hall/log/Log.h"

namespace game {
namespace {

void tell(const char* what) {
    hall::log(hall::LogLevel::Info, "Zozuv", std::string("token renewal: ") + what);
}

}  // namespace

TokenRenewal::TokenRenewal() {
    engine::notices().observe(this, NOTIFY_ONCLIENTONLINE, [this] { renew(); });
}

void TokenRenewal::renew() {
    if (!FeatureSwitches::GetInstance().m_bForegroundOrvoAutoLogin) return;
    if (!UIManager::GetInstance().RenewsLogin()) return tell("no open screen wants it");
    tell("begins");
    AccountLogin::GetInstance().Login(OBase::OrvoPlatform::Stored, this, [](const auto& account) {
        if (!account) return tell("failed, the old ones stay");
        AccountLogin::RefreshTokenWithOrvoInfo(*account);
        tell("done");
    });
}

}  // namespace game
