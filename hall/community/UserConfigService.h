// Keeps the statistics service informed of the player: a report when he comes, one when he goes, and a hello every two
// minutes in between. The service has a small configuration for its clients, which among others names that period; the
// latest one lies in the save folder.
//
// The session with the community server owns it.
#pragma once

#include "hall/community/CommunityRequests.h"
#include "hall/community/messages/Statistics.h"
#include "hall/community/messages/UserConfig.h"
#include "hall/core/TamboHall.h"
#include "hall/core/timers/Timers.h"

namespace SorvGame {

class CGameLogin;

class CUserConfigService {
public:
    CUserConfigService(CTamboHallImp& hall, IBaseProtocolHandler& link);

    void Login();              // whoever is logged in to the hall now
    void startSayHello();      // the same, without a report that he has come
    void Logout(bool report);  // nothing happens when he has gone already

    const UserConfig& config() const { return config_; }

private:
    void load();
    StatisticsSender sender() const;
    void OnResponseUserConfig(const UserConfigNotice& notice);
    void sayHello();
    void sayHellos();

    CTamboHallImp& hall_;
    const CGameLogin& login_;
    CommunityRequests::CStatisticsLogin loginReport_;
    CommunityRequests::CStatisticsLogout logoutReport_;
    CommunityRequests::CStatisticsHello hello_;
    CommunityRequests::CUserConfigNotice notice_;
    Timer hellos_;

    UserConfig config_;
    Md5Digest digest_{};       // of the text that the configuration came in
    StatisticsSender sender_;  // without a user id while nobody is logged in
    StatisticsFields goodbye_;
};

}  // namespace SorvGame
