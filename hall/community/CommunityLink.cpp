/*
 * Leads from an accepted login to the moment when the game may begin. An attempt to connect ends
 * by success, error or timer, and up to three follow each other. Whatever the login waits for ends
 * in CheckToNotifyGameSceneOnline, which lets it through once the link has stood and the profile,
 * configuration and detail are in. The game's sinks may log the player out in the middle of a
 * call, so hasStood_ and attempts_ are read again after they have been told.
 */
#include "hall/community/CommunityLink.h"

#include "clocks/Clocks.h"
#include "hall/community/messages/Background.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/log/Log.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using Sink = ITamboHallEventToGame;

constexpr int kMostAttempts = 3;
constexpr auto kConnectTime = 5s, kLongConnectTime = 10s;
constexpr auto kReplyTime = 10s;
constexpr auto kOnlineNumbers = 60s;
// These two go through the same handlers as errors that are reported, so a timeout takes the same
// way as a failure.
constexpr int kTimedOut = -5;
constexpr int kNoReply = -1;

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "Community", text);
}

}  // namespace

CCommunityLink::CCommunityLink(CTamboHallImp& hall)
    : hall_(hall),
      servers_(hall.part<CMixDataManagerImp>()),
      login_(hall.part<CGameLogin>()),
      session_(hall.part<CGameHallProtocolManagerImp>()),
      files_(hall.part<CStuffProtocolAdapterImp>()) {
    heard_.push_back(login_.AddEventHandler(this));
    heard_.push_back(session_.AddEventHandler(this));
    heard_.push_back(files_.AddEventHandler(this));
}

void CCommunityLink::endLogin() {
    for (Timer* timer : {&attempt_, &configuration_, &detail_, &online_}) timer->stop();
    // Zero here and false below are also signs to methods that are still running: they read them
    // after a sink returns and go no further.
    attempts_ = 0;
    hasStood_ = false;
    Reset();
}

void CCommunityLink::Reset() {
    loginEnded_ = false;
    received_ = {};
}

std::string CCommunityLink::timeCost() const {
    return "time cost : " + std::to_string(clocks::uptime() - requestedAt_);
}

// Connecting

void CCommunityLink::OnLoginAccepted() {
    endLogin();
    ConnectToLirraSvr();
}

void CCommunityLink::ConnectToLirraSvr() {
    attempts_ = 0;
    attempt(false);
}

void CCommunityLink::attempt(bool useDefaultAddress) {
    ++attempts_;
    requestedAt_ = clocks::uptime();
    // Armed first: if the outcome came from within the call below, a timer armed afterwards would
    // be left running.
    StartConnectLirraTimer();
    session_.ConnectToLirraSvr(useDefaultAddress);
}

void CCommunityLink::StartConnectLirraTimer(bool isPatient) {
    attempt_.once(isPatient ? kLongConnectTime : kConnectTime,
                  [this] { OnConnectLirraSvrFailed(kTimedOut); });
}

void CCommunityLink::OnConnectLirraSvrSuccess() {
    note("Connect to Lirra Succ! " + timeCost());
    attempt_.stop();
    attempts_ = 0;
    hasStood_ = true;
    hall_.tell(&Sink::OnLirraSvrConnectSuccess);
    if (!hasStood_) return;  // a sink has logged out
    KeshuReportLogin();
    if (!received_.servers || !received_.configuration) {
        // Both count as there, so that a login without RequestAppDirInfo does not wait. This comes
        // before the stage is told: if the game calls RequestAppDirInfo from there, received_ is
        // emptied again and the check below holds the login back.
        received_.configuration = received_.detail = true;
        hall_.tell(&Sink::OnLoginStage, LOGIN_STAGE_LIRRA, true);
    }
    CheckToNotifyGameSceneOnline();
}

void CCommunityLink::OnConnectLirraSvrFailed(int error) {
    attempt_.stop();
    hall::log(hall::LogLevel::Warning, "Community",
              "attempt " + std::to_string(attempts_) + " failed: " + std::to_string(error));
    if (session_.IsBaseProtocolValid()) return;
    if (attempts_ < kMostAttempts) {
        // The game hears the number of the attempt to come, 2 after the first failure. The address
        // then changes each time: list, default, list.
        hall_.tell(&Sink::OnConnectRetry, CONNTYPE_LIRRA, attempts_ + 1);
        if (attempts_ > 0) attempt(!session_.GetUseDefaultAdd());  // unless the player has logged out
        return;
    }
    attempts_ = 0;
    session_.Release();  // or it might still come up after all
    hall_.CallGameUICmd(CALLGAMEUICMD_ERROR);
    hall_.tell(&Sink::OnConnectFailed, CONNTYPE_LIRRA);
}

void CCommunityLink::OnConnectLirraSvrDisconnect() {
    note("OnConnectLirraSvrDisconnect");
    // hasStood_ stays true, so isInUse tells the game that the link is worth another
    // ConnectToLirraSvr.
    hall_.tell(&Sink::OnConnDisconnect, CONNTYPE_LIRRA);
}

void CCommunityLink::OnLirraSvrCommonProtocolResult(const _tagMsgHead& head, BytesView body) {
    hall_.tell(&Sink::OnLirraSvrCommonProtocolResult, head, body);
}

void CCommunityLink::KeshuReportLogin() {
    session_.KeshuReportLogin();
    hasStood_ = true;
}

void CCommunityLink::KeshuReportLogout(bool report) {
    session_.KeshuReportLogout(report);
    hasStood_ = false;
}

// What the login waits for

void CCommunityLink::RequestAppDirInfo() {
    if (!hasStood_) return;
    note("CTamboHallImp::RequestAppDirInfo");
    // loginEnded_ is left alone: after a login that has ended, the answers bring OnGetStuffSuccess
    // but no second OnGameLoginEnd, unless Reset was called.
    received_ = {};
    requestedAt_ = clocks::uptime();
    configuration_.once(kReplyTime, [this] { OnRspStuffFailed(kNoReply); });
    files_.RequestStuffInfo();
    detail_.once(kReplyTime, [this] { OnRspSelfDetailInfoFailed(kNoReply); });
    session_.RequestBackground(hall_.GetUIN());
}

// New files may come at any time; only those that were waited for end a login.
void CCommunityLink::OnRspGamePrivateCfg() {
    configuration_.stop();
    if (!std::exchange(received_.configuration, true)) CheckToNotifyGameSceneOnline();
}

void CCommunityLink::OnRspStuffFailed(int error) {
    note("OnRspStuffFailed errCode: " + std::to_string(error));
    hall_.CallGameUICmd(CALLGAMEUICMD_ERROR);
    hall_.tell(&Sink::OnGetStuffFailed, error);
    // A failure ends the wait as well, so the login goes on. If a sink has just logged out, the
    // check stops at hasStood_.
    OnRspGamePrivateCfg();
}

void CCommunityLink::OnResponseBackground(const tagBackgroundDetail& detail) {
    note("OnResponseSelfDetailInfo, resultId: " + std::to_string(detail.result));
    // The result is logged and no more: an answer with an error ends the wait like a good one.
    detail_.stop();
    if (!std::exchange(received_.detail, true)) CheckToNotifyGameSceneOnline();
}

void CCommunityLink::OnRspSelfDetailInfoFailed(int error) {
    hall_.CallGameUICmd(CALLGAMEUICMD_ERROR);
    OnResponseBackground({.result = error});
}

void CCommunityLink::CheckToNotifyGameSceneOnline() {
    const bool hasProfile = login_.hasProfile();
    note("CheckToNotifyGameSceneOnline  m_bGetZankBaseInfoSucceed:" + std::to_string(hasProfile) +
         ", m_bGetGamePrivateCfgRsp:" + std::to_string(received_.configuration) +
         ", m_bGetSelfDetailInfoRsp:" + std::to_string(received_.detail));
    if (!hasStood_ || !hasProfile || !received_.configuration || !received_.detail) return;

    note("zankbaseinfo and stuffinfo request " + timeCost() +
         "  m_bAlreadyLogin:" + std::to_string(loginEnded_));
    servers_.PrepareSceneTreeData();
    hall_.sinks().firstToLast([this](ITamboHallEventToGame& sink) {
        sink.OnGetStuffSuccess();
        // hasStood_ must be read first. After a logout in the line above, endLogin has put
        // loginEnded_ back to false, and the exchange would set it again for the next login.
        if (!hasStood_ || std::exchange(loginEnded_, true)) return;
        sink.OnGameLoginEnd();
    });
}

// How many play

void CCommunityLink::OnRspSceneOnlineInfo(std::span<const SceneOnline> scenes) {
    note("OnResponseSceneOnlineInfo nNum = " + std::to_string(scenes.size()));
    if (scenes.empty() || gameOf(scenes[0]) == hall_.GetGameID()) CheckToNotifyGameSceneOnline();
    // Read after the check, in which a sink may have logged out; otherwise the timer would start
    // again after endLogin had stopped it.
    if (hasStood_) StartOnlineNumberTimer();
}

void CCommunityLink::StartOnlineNumberTimer() {
    // Each answer comes by here; arming the timer again would put off the next request.
    if (!online_.isArmed()) online_.every(kOnlineNumbers, [this] { files_.RequestGameOnlineNumber(); });
}

}  // namespace SorvGame
