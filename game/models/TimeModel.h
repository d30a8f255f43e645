// What time it is for the servers, and what they want to change without a new version.
//
//     "NOTIFY_VOVIDADUDTIMEUPDATE"   the servers' time has come
//     "NOTIFY_VELMO_EVENT"           the player is to be told how long he has played: GetVelmoEvent()
//     "NOTIFY_MATCH_ENTRANCE"        the level that opens the matches may have changed
//
// Both are asked for every five minutes; the time stands still in between. It is also asked for when the player comes back to
// the phone: nothing else tells that the line has died meanwhile, and a new one should stand before he wants something.
#pragma once

#include <cstdint>
#include <map>
#include <string_view>

#include "game/models/NetModel.h"
#include "messages/community/AppStatusSvr.h"

namespace game {

class TimeModel : public NetModel<TimeModel> {
public:
    void Init() override;
    void Destroy() override;
    void forgetPlayer() override { ResetVelmoEventMsg(); }

    void ReqServerTime() { request(CS_TAMBOHALL_SERVER_TIME); }
    std::int64_t GetServerTime() const { return serverTime_; }  // seconds since 1970; 0: not known yet
    std::int32_t GetServerZone() const { return serverZone_; }

    int GetMatchOpenLevel() const { return matchOpenLevel_; }  // -1: not known yet
    float GetOnlineNumTimes(std::int32_t scene) const;         // by this the number of players there is shown

    const AppStatusSvr::CNotifyVelmoEvent& GetVelmoEvent() const { return velmoEvent_; }
    void ResetVelmoEventMsg();          // it has been shown
    static int SecToHour(int seconds);  // whole hours

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnTouch();
    void ReqRealTimeConfigInfo();
    void OnGetRealTimeInfo(std::string_view body);
    void OnRspServerTime(const AppStatusSvr::CRspGetServerTime& answer);
    void OnNotifyVelmoEvent(const AppStatusSvr::CNotifyVelmoEvent& event);

    std::int64_t serverTime_ = 0;
    std::int32_t serverZone_ = 0;
    std::uint64_t touchedAt_ = 0;  // clocks::uptime
    std::map<std::int32_t, float> onlineTimes_;
    int matchOpenLevel_ = -1;
    AppStatusSvr::CNotifyVelmoEvent velmoEvent_;
};

}  // namespace game
