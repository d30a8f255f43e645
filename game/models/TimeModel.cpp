/*
 * Holds what the servers last told of the time, of the player's hours and of the operators'
 * settings. Questions go out on a repeating timer and on the first touch after a pause; answers
 * overwrite the fields, and a notice then sends listeners to the getters. The timer and the
 * observer capture this model, so Destroy() has to take both away again.
 */
#include "game/models/TimeModel.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/board/tables/PVPMatchCfg.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/config/ConfigTable.h"
#include "game/log/Log.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/web/Services.h"
#include "game/notices/Mail.h"
#include "game/notices/Players.h"
#include "game/notices/Rooms.h"
#include "game/playing/Playing.h"
#include "hall/web/WebJson.h"
#include "messages/runtime/Exchange.h"

namespace game {
namespace {

constexpr float kRefresh = 300;

}  // namespace

std::span<const TimeModel::Route> TimeModel::routes() {
    static constexpr Route kRoutes[] = {route<SC_TAMBOHALL_SERVER_TIME, &TimeModel::OnRspServerTime>,
                                        route<SC_TAMBOHALL_VELMO_EVENT, &TimeModel::OnNotifyVelmoEvent>};
    return kRoutes;
}

void TimeModel::Init() {
    NetModel::Init();
    serverTime_ = serverZone_ = 0;
    onlineTimes_.clear();
    matchOpenLevel_ = -1;
    ResetVelmoEventMsg();
    engine::ticker().every(this, "refresh", kRefresh, [this](float) {
        ReqServerTime();
        ReqRealTimeConfigInfo();
    });
    engine::notices().observe(this, engine::kFingerDown, [this] { OnTouch(); });
    // The first configuration is asked for here rather than left to the timer; the servers' time
    // isn't asked for directly in Init().
    ReqRealTimeConfigInfo();
}

void TimeModel::Destroy() {
    NetModel::Destroy();
    engine::ticker().cancelAll(this);
    engine::notices().removeAll(this);
}

// --- the servers' time

void TimeModel::OnTouch() {
    constexpr std::uint64_t kRest = 10'000;
    const std::uint64_t now = clocks::uptime();
    // The exchange stores each touch, whether or not a question follows, so the pause is counted
    // between touches and not from the last question. Touches at 50'000, 55'000 and 66'000 leave
    // pauses of 5'000 and 11'000: the last one asks.
    const bool isBack = now - std::exchange(touchedAt_, now) >= kRest;
    const bool isLoggedIn = PlayerModel::GetInstance().GetMyUin() != 0;
    if (isBack && isLoggedIn && !isPlayed(Play::Game)) ReqServerTime();
}

void TimeModel::OnRspServerTime(const AppStatusSvr::CRspGetServerTime& answer) {
    serverTime_ = answer.llUTCTime;
    serverZone_ = answer.iZone;
    engine::notices().post(NOTIFY_VOVIDADUDTIMEUPDATE);
}

// --- how long he has played

void TimeModel::OnNotifyVelmoEvent(const AppStatusSvr::CNotifyVelmoEvent& event) {
    if (event.iRemindedType == 0) return;
    note("TimeModel::OnNotifyVelmoEvent " + gemlo_pdx::summary(event));
    // Answered before the switch is looked at, so the servers get their reply even when the player
    // is shown nothing.
    request(CS_TAMBOHALL_VELMO_EVENT, {event.iRemindedType});
    if (!FeatureSwitches::GetInstance().m_bEnableVelmo) return;
    velmoEvent_ = event;
    engine::notices().post(NOTIFY_VELMO_EVENT);
}

void TimeModel::ResetVelmoEventMsg() {
    velmoEvent_ = {};
}

int TimeModel::SecToHour(int seconds) {
    return std::max(seconds, 0) / 3600;
}

// --- what changes without a new version

void TimeModel::ReqRealTimeConfigInfo() {
    download("realTimeConfig", "10015", this, [this](const std::string& body) { OnGetRealTimeInfo(body); });
}

void TimeModel::OnGetRealTimeInfo(std::string_view body) {
    const auto config = SorvGame::readJsonObject(body);
    if (!config) return;
    // A configuration without the level gives 0, which keeps -1 for the time before one has come.
    // A body that is no JSON object has changed nothing.
    matchOpenLevel_ = SorvGame::jsonLooseInteger(*config, "MatchOpenLevel").value_or(0);

    for (const auto& [id, room] : configTable<PVPMatchCfgLoader>().rows()) {
        const Json::Value& times = (*config)["OnlineNumTimes_" + std::to_string(room.sceneId)];
        onlineTimes_[room.sceneId] = times.isNumeric() ? times.asFloat() : 0;
    }
    engine::notices().post(NOTIFY_MATCH_ENTRANCE);
}

float TimeModel::GetOnlineNumTimes(std::int32_t scene) const {
    const auto times = onlineTimes_.find(scene);
    // 1 leaves a number as it is when multiplied.
    return times == onlineTimes_.end() ? 1 : times->second;
}

}  // namespace game
