#include "game/models/player/FeatureSwitches.h"

#include "game/log/Log.h"
#include "game/models/web/Services.h"
#include "game/notices/App.h"
#include "hall/core/TamboHall.h"
#include "hall/web/WebJson.h"

namespace game {
namespace {

struct Switch {
    const char* name;
    bool FeatureSwitches::*feature;
};
constexpr Switch kSwitches[] = {
    {"LoginRewardAdsFlag", &FeatureSwitches::m_bLoginRewardAds},
    {"enableandroidzankvip", &FeatureSwitches::m_bEnableZankVip},
    {"enablewhitelist", &FeatureSwitches::m_bEnableWhiteList},
    {"openallroom", &FeatureSwitches::m_bOpenAllRoom},
    {"autoorvologin", &FeatureSwitches::m_bOrvoAutoLogin},
    {"foregroundautologin", &FeatureSwitches::m_bForegroundOrvoAutoLogin},
    {"enablevelmo", &FeatureSwitches::m_bEnableVelmo},
};

}  // namespace

void FeatureSwitches::GetCGI() {
    m_bCgiReceived = false;
    ask("switches", {.tag = "10001"}, this,
        [this](const std::string& body) { OnHttpCgiRequestCompleted(body); });
}

void FeatureSwitches::OnHttpCgiRequestCompleted(std::string_view body) {
    const auto reply = SorvGame::readJsonObject(body);
    if (!reply) {
        return warn("PlayerModel::OnHttpCgiRequestCompleted parsing json fail");
    }
    for (const auto& [name, feature] : kSwitches)
        this->*feature = SorvGame::jsonText(*reply, name) == "1" || SorvGame::jsonInteger(*reply, name) == 1;
    if (auto* hall = SorvGame::GetTamboHallInstance()) {
        hall->SetIOSReleaseLirra("");
        hall->SetIOSReleaseCGI("");
    }
    m_bVipOn = true;
    m_bCgiReceived = true;
    engine::notices().post(NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS);
    note("PlayerModel::OnHttpCgiRequestCompleted CGIResponse == true");
}

void FeatureSwitches::CGITimeOut() {
    if (m_bCgiReceived) return;
    note("PlayerModel::CGITimeOut CGIResponse == false ");
    m_bVipOn = false;
    engine::notices().post(NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS);
}

}  // namespace game
