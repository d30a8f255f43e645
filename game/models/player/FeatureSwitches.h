// Which features are switched on. A web service tells at launch; whoever waits for it hears
// NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS:
//
//     auto& switches = FeatureSwitches::GetInstance();
//     switches.GetCGI();
//     ... three seconds later:
//     switches.CGITimeOut();            // go on without the answer, and without VIP features
//
// A late answer still counts, and is told as well.
#pragma once

#include <string_view>

#include "engine/base/Ref.h"
#include "game/shared/CXSingleton.h"

namespace game {

class FeatureSwitches : public engine::Ref, public CXSingleton<FeatureSwitches> {
public:
    void GetCGI();
    void CGITimeOut();

    bool m_bCgiReceived = false;
    bool m_bVipOn = true;
    bool m_bLoginRewardAds = false;
    bool m_bEnableZankVip = false;
    bool m_bEnableWhiteList = false;  // only players on the list may log in (WhiteListModel.h)
    bool m_bOpenAllRoom = false;
    bool m_bOrvoAutoLogin = false;
    bool m_bForegroundOrvoAutoLogin = false;
    bool m_bEnableVelmo = true;  // reminders of how long he has played (TimeModel.h)

private:
    void OnHttpCgiRequestCompleted(std::string_view body);
};

}  // namespace game
