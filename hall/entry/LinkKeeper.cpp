/*
 * Keeps the community link and the room session going while the app is hidden, the network changes
 * or a server hangs up, and tells the game when just a new login can help. A login starts the
 * watch, a timer that sets itself again and links anew when it finds the community link down.
 * Tries to renew that link go through ReConnectLirra, and ReConnecting closes both links before
 * it. How long the link has stood and how often the server has refused him decide between a quick
 * try, a longer pause and giving up.
 */
#include "hall/entry/LinkKeeper.h"

#include "clocks/Clocks.h"
#include "hall/core/net/NetManagerImp.h"
#include "hall/log/Log.h"
#include "hall/logger/ZKGLoggerService.h"
#include "hall/stats/reports/StatisticInfoCollector.h"
#include "messages/community/AppStatusSvr.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using Sink = ITamboHallEventToGame;

constexpr std::chrono::milliseconds kLongestAbsence = 10s;
constexpr std::chrono::milliseconds kWatch = 8s;
constexpr auto kSoon = 1s;
constexpr int kPlaying = 1;  // a player's status
// Counted in watches: 4 times 8 seconds make a pause of 32 at most.
constexpr int kLongestPause = 4;
// With their pauses some 30 seconds, 100, and 10 minutes: no game runs longer without him.
constexpr int kMostOfBoth = 3, kMostRefusals = 5, kMostDuringGame = 20;

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "LINKS", text);
}

// Links survive a change among mobile networks.
enum class Network { None, Wifi, Mobile };
// Types other than 0 and 1 are taken for mobile, so a change from 3 to 4 is no change at all.
Network networkOf(int apnType) {
    return apnType == 0 ? Network::None : apnType == 1 ? Network::Wifi : Network::Mobile;
}

// Words for the log. The caller acts the same whichever of them it gets.
std::string describeChange(Network last, Network current, bool isReachable) {
    if (last == Network::None) return "nLastApn APN_UNREACHABLE !!!";
    if (current == Network::None) return "Network unreachable !!!";
    if (current == Network::Mobile) return "Change to a mobile network";
    return isReachable ? "Change to wifi and wifi is reachable, starting reconnecting ..."
                       : "Change to wifi but wifi unreachable !!!";
}

}  // namespace

CLinkKeeper::CLinkKeeper(CTamboHallImp& hall)
    : hall_(hall),
      login_(hall.part<CGameLogin>()),
      communityLink_(hall.part<CCommunityLink>()),
      community_(hall.part<CGameHallProtocolManagerImp>()),
      room_(hall.part<CMainSvrProtocolManagerImp>()),
      last_(hall.part<CMixGameRecon>()),
      network_(hall.part<CNetManagerImp>()),
      statistics_(hall.part<CStatisticInfoCollector>()),
      gameStatus_(community_.link(), [this](const auto& status) {
          // A failed answer says nothing about his game, so what is known of it stays.
          if (status.nResultID == 0) last_.SetGameStatus(status.iPlayerGameStatus == kPlaying);
      }) {
    heard_.push_back(login_.AddEventHandler(this));
    heard_.push_back(community_.AddEventHandler(this));
    heard_.push_back(room_.AddEventHandler(this));
}

void CLinkKeeper::endLogin() {
    absence_.stop();
    watch_.stop();
}

// The background

void CLinkKeeper::EnterInterrupt(Links links) {
    last_.Save();  // the app may not come back
    statistics_.OnEnterInterrupt();
    hall_.SetInInterrupt(true);
    leftAt_ = clocks::uptime();
    note("EnterInterrupt Now = " + std::to_string(leftAt_));
    switch (links) {
        case Links::HoldData:
            return network_.Pause();
        case Links::CloseSoon:
            // The links live on for ten seconds, so a short look at another app costs nothing.
            // LeaveInterrupt stops the timer.
            return absence_.once(kLongestAbsence, [this] { closeLinks(); });
        case Links::Close:
            room_.StopMainSvrTimers();
            return closeLinks();
    }
}

// Without an EnterInterrupt before it, this does nothing. If the closing timer has fired, the
// community link is invalid and both are renewed. If it is still armed after ten seconds or more,
// it was stopped along with the app, and links that look valid aren't believed. Otherwise the
// community link stays and just the room session is asked to see to itself.
void CLinkKeeper::LeaveInterrupt(bool reconnectIfLost, bool reconnectNow) {
    if (!hall_.IsInInterrupt()) return;
    note("LeaveInterrupt Now = " + std::to_string(clocks::uptime()));
    // A phone may stop a hidden app altogether, its timers too.
    const bool wasAwayTooLong = absence_.isArmed() && clocks::uptime() - leftAt_ >= kLongestAbsence.count();
    absence_.stop();
    hall_.SetInInterrupt(false);
    statistics_.OnLeaveInterrupt();
    // Held data is let go even if nobody wants to reconnect.
    network_.Restore();
    if (!communityLink_.isInUse() || (!reconnectIfLost && !reconnectNow)) return;
    if (reconnectNow || wasAwayTooLong || !community_.IsBaseProtocolValid())
        ReConnecting();
    else
        room_.StartReConnecting();
}

// Losses

void CLinkKeeper::OnLoginAccepted() {
    watch_.once(kWatch, [this] { watch(); });
}

void CLinkKeeper::OnConnectLirraSvrSuccess() {
    // Loss handlers measure from here: a link that is lost within eight seconds gets no quick try.
    stoodAt_ = clocks::uptime();
    StartSendStatisticInfo();
}

// He may be waiting for it. Only a server that soon hangs up again gets rest.
void CLinkKeeper::OnConnectLirraSvrDisconnect() {
    if (community_.IsReConnecting()) return;
    // An armed watch means that a login is in force. After endLogin this must not start it again.
    if (hasHadTime() && watch_.isArmed()) watch_.once(kSoon, [this] { watch(); });
    if (isForgotten()) hall_.tell(&Sink::OnLoginStage, LOGIN_STAGE_LIRRA, false);
}

bool CLinkKeeper::hasHadTime() const {
    return clocks::uptime() - stoodAt_ >= kWatch.count();
}

// Four refusals are enough if the room turns him away too. While he has a room that doesn't, no
// number is. Without a room it takes six, or 21 if a game is known to go on: after five refusals
// he is still left to wait.
bool CLinkKeeper::isForgotten() const {
    const int refusals = community_.refusals();
    const bool hasRoom = room_.CheckNeedReConnect(), hasGame = last_.IsLastLocalGameNotEnd();
    if ((hasRoom || hasGame) && room_.isRefused()) return refusals > kMostOfBoth;
    return !hasRoom && refusals > (hasGame ? kMostDuringGame : kMostRefusals);
}

// The next round is set before the checks, so a round that has nothing to do doesn't end the
// watch. With no refusal or one the pause is 8 seconds, with three 24, with nine still 32.
void CLinkKeeper::watch() {
    // Who hangs up gets more rest each time.
    watch_.once(kWatch * std::clamp(community_.refusals(), 1, kLongestPause), [this] { watch(); });
    if (!communityLink_.isInUse() || hall_.IsInInterrupt()) return;
    if (community_.IsBaseProtocolValid() || communityLink_.isConnecting()) return;
    ReConnectLirra();
}

void CLinkKeeper::networkChanged(int last, int current) {
    note("CTamboHallImp::OnNetworkChanged! last apn = " + std::to_string(last) +
         ", current apn = " + std::to_string(current));
    if (networkOf(last) == networkOf(current) || !communityLink_.isInUse()) return;
    note(describeChange(networkOf(last), networkOf(current), IsReachable()));
    // A hidden app just closes its links. LeaveInterrupt then finds the community link invalid and
    // reconnects.
    if (hall_.IsInInterrupt())
        closeLinks();
    else
        ReConnecting();
}

// The room session has begun to find its way back. What has cut its link may have cut the other one, but a room may also
// hang up on him each second.
void CLinkKeeper::OnStartReconnect() {
    // With a room lost each second, the community link is still renewed no more than once in eight
    // seconds, as it has to stand that long first.
    if (communityLink_.isInUse() && !communityLink_.isConnecting() && hasHadTime()) ReConnectLirra();
}

void CLinkKeeper::OnEndReconnect(int error) {
    note("OnEndReconnect " + std::to_string(error));
    hall_.tell(&Sink::OnEndReconnecting, error == 0);
}

bool CLinkKeeper::IsReachable() const {
    return GetApnServiceInstance()->IsReachable();
}

void CLinkKeeper::StartSendStatisticInfo() {
    statistics_.StartSendReportInfo();
}

void CLinkKeeper::LogoutByMultiDevice() {
    communityLink_.KeshuReportLogout(false);
    room_.CancelEnterRoom(false);
}

void CLinkKeeper::ReConnectMainsvr() {
    note("ReConnectMainsvr");
    // A way back that has begun must not be cut off and started over.
    if (room_.IsReConnecting()) return;
    room_.Release();
    room_.StartReConnecting();
}

void CLinkKeeper::closeLinks() {
    note("ReleaseAllConnect");
    community_.Release(false);
    room_.Release();
}

// The community link comes first. A sink that is told of it may log out, so the room session
// follows just if the login is still in use.
void CLinkKeeper::ReConnecting() {
    note("CTamboHallImp::StartReConnecting");
    statistics_.OnBeginReconnecting();
    closeLinks();
    ReConnectLirra();
    if (communityLink_.isInUse()) room_.StartReConnecting();
}

void CLinkKeeper::ReConnectLirra() {
    note("ReConnectLirra");
    hall_.tell(&Sink::OnStartReconnecting);
    if (!communityLink_.isInUse()) return;  // a sink has logged out
    community_.StartReConnecting();
    if (communityLink_.isInUse()) communityLink_.ConnectToLirraSvr();
}

void CLinkKeeper::OnUploadLog() {
    // Without a logger there is no file to send, and the call does nothing.
    if (auto* logger = ZKGLoggerSystem::GetLoggerServiceInstance()) logger->UploadCurrFile();
}

}  // namespace SorvGame
