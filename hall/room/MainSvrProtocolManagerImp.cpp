#include "hall/room/MainSvrProtocolManagerImp.h"

#include <cerrno>

#include "clocks/Clocks.h"
#include "hall/core/InviteData.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/core/settings/LocalSetting.h"
#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/text/Gbk.h"
#include "hall/room/LoginRequest.h"
#include "messages/room/Units.h"

namespace SorvGame {
namespace {

using namespace BexoGameSvr;
using namespace std::chrono_literals;
using Event = IMainSvrProtocolManagerEvent;

constexpr std::chrono::milliseconds kTimeOut = 30s;      // of an attempt to connect, and of the login
constexpr std::chrono::milliseconds kShortTimeOut = 3s;  // on the way back, to connect
constexpr std::chrono::milliseconds kAnswerTime = 10s;   // and to be let in
constexpr std::chrono::milliseconds kEntryTime = 90s;    // for all attempts together; LostLine.h goes on
constexpr std::chrono::milliseconds kPause = 5s;         // a server that refuses needs a moment to come back
constexpr std::chrono::milliseconds kShortPause = 1s;    // and a network that is away may be back at any time
constexpr int kMostShortStays = 20;                      // in a row
constexpr auto kLogoutTimeOut = 300ms;

constexpr int kNoServer = 45066;
constexpr int kAttemptsUsedUp = -11;
constexpr int kNoWayBack = -10;
constexpr int kEntryTooSlow = -8;

constexpr std::uint16_t kInLobby = 2;  // a player with a higher status is in a running game
constexpr std::uint32_t kUploadLog = 1;

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "ROOM", text);
}

void noteRoute(const BookRouterResult& reply) {
    note("OnBookRouterResult " + std::to_string(reply.result));
}

void logDevice() {
    const auto* system = GetSystemFactoryInstance()->GetSystemAPI();
    hall::log(hall::LogLevel::Error, "ROOM",
              "the room server is silent\nSystemVersion:" + system->GetSystemVersionString() +
                  "\nSystemName:" + system->GetSystemName() + "\nDeviceName:" + system->GetDeviceName() +
                  "\nAPNTypeStr:" + system->GetAPNTypeStr());
}

}  // namespace

CMainSvrProtocolManagerImp::CMainSvrProtocolManagerImp(CTamboHallImp& hall)
    : servers_(hall.part<CMixDataManagerImp>()),
      texts_(hall.part<CTamboResManagerImp>()),
      room_(hall),
      bookRouter_(room_.link, noteRoute),
      common_(room_.link,
              [this](const Message& message) {
                  room_.tell(&Event::OnMainSvrCommonProtocolResult, message.head, message.body);
              }),
      login_(room_, [this](const auto& reply) { OnLoginRsp(reply); }),
      logout_(room_, [this](const auto& reply) { OnLogoutRsp(&reply); }),
      heartbeat_(room_, [this] { OnSayHelloReponseTimeOut(); }) {
    heard_.push_back(room_.link.AddEventHandler(this));
}

std::uint32_t CMainSvrProtocolManagerImp::GetGameVersion() const {
    return clientVersion(m_strGameVersion, room_.hall.GetClientType());
}

// Connecting

void CMainSvrProtocolManagerImp::StartConnectToMainServer() {
    if (leaving_.isArmed()) OnLogoutRsp(nullptr);  // of the room before
    beginSeries(Status::Connecting);
    ConnectToMainServer();
}

void CMainSvrProtocolManagerImp::beginSeries(Status status) {
    status_ = status;
    m_dwEnterRoomStartTime = clocks::uptime();
    attempts_ = 0;
    servers_.mainServers().ResetMainSvrIPRetry(room_.last.GetServerID());
    room_.m_iPlayerID = -1;
    stopTimers();
}

void CMainSvrProtocolManagerImp::stopTimers() {
    for (Timer* timer : {&connecting_, &entering_, &leaving_}) timer->stop();
}

void CMainSvrProtocolManagerImp::ConnectToMainServer(std::chrono::milliseconds pause) {
    if (++attempts_ >= servers_.GetMaxRetryIPTimes()) return OnConnMainSvrFailed(kAttemptsUsedUp);
    if (pause == 0s) return attempt();
    connecting_.once(pause, [this] { attempt(); });
}

std::chrono::milliseconds CMainSvrProtocolManagerImp::sinceBeginning() const {
    return std::chrono::milliseconds(clocks::uptime() - m_dwEnterRoomStartTime);
}

// On the way back into a game the clock runs, and a new link gets through sooner than one that was struck. By and by a
// slow network gets more time, and a server that hangs up more rest.
std::chrono::milliseconds CMainSvrProtocolManagerImp::connectTime() const {
    if (!loggedIn_) return kTimeOut;
    return std::clamp(sinceBeginning(), kShortTimeOut, kAnswerTime) + heartbeat_.usualTime();
}
// Once the link stands, the answer is on its way: hanging up on it would cost all of the time again.
std::chrono::milliseconds CMainSvrProtocolManagerImp::loginTime() const {
    return loggedIn_ ? std::clamp(sinceBeginning() / 3, kAnswerTime, kTimeOut) : kTimeOut;
}
std::chrono::milliseconds CMainSvrProtocolManagerImp::pause() const {
    return std::clamp(sinceBeginning() / 4, kShortPause, kPause);
}

void CMainSvrProtocolManagerImp::attempt() {
    // Before connecting, for the link may stand at once.
    connecting_.once(connectTime(), [this] { attemptFailed(Failure::Silence); });
    const auto& settings = GetServerSettings();
    const auto& host = settings.roomHosts.at(room_.hall.GetServerType());
    if (!room_.link.ConnectToServer(host, settings.roomPort)) attemptFailed(Failure::NoWay);
}

void CMainSvrProtocolManagerImp::OnConnConnected(bool success, int error) {
    if (!success) return attemptFailed(error == ECONNREFUSED ? Failure::Refusal : Failure::NoWay);
    attempts_ = 0;
    connecting_.stop();
    room_.tell(&Event::OnConnectMainSvrSuccess, IsReConnecting());
}

void CMainSvrProtocolManagerImp::attemptFailed(Failure failure) {
    const bool isRefused = failure == Failure::Refusal;
    note("attempt " + std::to_string(attempts_) + " to reach the room server failed" +
         (isRefused ? ": it refused" : ""));
    CLocalSetting::SetInt("MainSvr", "port", 0);
    isRefused_ = false;
    room_.link.Disconnect();
    // Where nobody answers, the network is away, and the player's seat waits longer than three attempts last.
    if (IsReConnecting() && !isRefused) {
        if (sinceBeginning() >= kEntryTime) return OnConnMainSvrFailed(kAttemptsUsedUp);
        --attempts_;
    }
    if (!IsReConnecting() || failure == Failure::Silence) return ConnectToMainServer();
    ConnectToMainServer(isRefused ? kPause : kShortPause);
}

void CMainSvrProtocolManagerImp::OnConnMainSvrFailed(int error) {
    note("OnConnMainSvrFailed " + std::to_string(error));
    servers_.mainServers().ResetMainSvrIPRetry(room_.last.GetServerID());
    const bool wasReConnecting = IsReConnecting();
    status_ = Status::Idle;
    connecting_.stop();
    room_.link.Disconnect();
    room_.last.SetSceneID(0);  // but his game may still run
    const int reason = wasReConnecting && error == kAttemptsUsedUp ? kNoWayBack : error;
    const std::string text = refusalText(reason);
    ShowLocalErrMsg(reason, text);
    if (wasReConnecting) room_.tell(&Event::OnEndReconnect, -1);
    room_.tell(&Event::OnConnectMainSvrFailed, error, text);
}

// Losing the link, and coming back

void CMainSvrProtocolManagerImp::OnConnDisConnect() {
    note("OnConnectMainSvrDisconnect");
    if (room_.isIn()) return loseRoom();
    if (leaving_.isArmed()) return OnLogoutRsp(nullptr);
    const bool isRepeated = std::exchange(isRefused_, true);
    if (status_ == Status::Idle) return room_.tell(&Event::OnLeaveRoom, -1, -1, std::string());
    retryEntry(isRepeated ? pause() : 0ms);
}

// A server may hang up on whomever it has just let in.
void CMainSvrProtocolManagerImp::loseRoom() {
    const bool wasShort = clocks::uptime() - loginSentAt_ < kPause.count();
    shortStays_ = wasShort ? shortStays_ + 1 : 0;
    comeBack(shortStays_ > 1 ? kShortPause : 0ms);
    if (shortStays_ >= kMostShortStays) OnConnMainSvrFailed(kAttemptsUsedUp);
}

void CMainSvrProtocolManagerImp::OnSayHelloReponseTimeOut() {
    if (IsBaseProtocolValid()) {
        note("OnSayHelloReponseTimeOut");
        if (room_.hall.GetUploadLog()) {
            logDevice();
            room_.tell(&Event::OnUploadLog);
        }
        room_.link.Abandon();  // a move that is stuck there would be made in a later turn
    }
    StartReConnecting();
}

void CMainSvrProtocolManagerImp::StartReConnecting() {
    if (IsBaseProtocolValid() || connecting_.isArmed()) return;
    if (!loggedIn_) {
        if (status_ != Status::Idle) StartConnectToMainServer();
        return;
    }
    comeBack();
}

void CMainSvrProtocolManagerImp::comeBack(std::chrono::milliseconds pause) {
    const bool isNew = !IsReConnecting();
    beginSeries(Status::Reconnecting);
    heartbeat_.StartSayHelloTimer();
    room_.tell(&Event::OnReConnectInfo, eumReconnect::eStartRecon);
    ConnectToMainServer(pause);
    if (!isNew) return;
    note("OnStartReconnect");
    room_.tell(&Event::OnStartReconnect);
}

void CMainSvrProtocolManagerImp::ReConnectMainsvr() {
    if (!loggedIn_) return StartConnectToMainServer();
    if (room_.isIn()) room_.link.Abandon();  // with a move that may be stuck there
    StartReConnecting();
}

// The link stood, but did not bring the player into the room.
void CMainSvrProtocolManagerImp::retryEntry(std::chrono::milliseconds pause) {
    note("no way into the room since " + std::to_string(sinceBeginning().count()) + " ms");
    entering_.stop();
    room_.link.Disconnect();
    status_ = Status::Reconnecting;
    if (sinceBeginning() >= kEntryTime) {
        auto reply = std::make_unique<LoginReply>();
        reply->dwResultID = static_cast<std::uint32_t>(kEntryTooSlow);
        return OnEnterRoomFailed(*reply);
    }
    // Who isn't in yet waits for the room anyway. A table that has asked for its game counts the seconds itself.
    if (loggedIn_) room_.tell(&Event::OnReConnectInfo, eumReconnect::eStartRecon);
    ConnectToMainServer(pause);
}

void CMainSvrProtocolManagerImp::Release() {
    connecting_.stop();
    entering_.stop();
    StopSayHelloTimerTruely();
    room_.link.Disconnect();
}

// Entering

void CMainSvrProtocolManagerImp::RequestBookRouter(std::uint32_t uin, std::uint16_t serverId) {
    const auto header = forwardHeader(serverId, servers_.GetMainsvrKvdHost(), servers_.GetMainsvrKvdPort());
    if (!header) return OnConnMainSvrFailed(kNoServer);
    room_.link.SetProtocolHeadField(-1);
    room_.link.SendRaw(*header);
    bookRouter_.request({.unUin = uin, .ushSvrID = serverId});
    StartEnterRoom();
}

void CMainSvrProtocolManagerImp::StartEnterRoom() {
    status_ = Status::Entering;
    room_.myself = {};
    loginSentAt_ = clocks::uptime();
    entering_.once(loginTime(), [this] { retryEntry(); });
    login_.request(*makeLoginRequest(room_.hall, GetGameVersion()));
}

void CMainSvrProtocolManagerImp::OnLoginRsp(const LoginReply& reply) {
    if (status_ != Status::Entering) return;  // the player has left meanwhile
    isRefused_ = false;
    if (reply.dwResultID == 0 && reply.iPlayerID < 0) {  // it ends before it says who he is there
        auto failed = std::make_unique<LoginReply>();
        failed->markFailed();
        return OnLoginRsp(*failed);
    }
    entering_.stop();
    if (reply.dwResultID != 0) {
        room_.last.Reset();
        room_.link.Disconnect();
        return OnEnterRoomFailed(reply);
    }

    status_ = Status::In;
    loggedIn_ = true;
    roomCharge_ = reply.iRoomTicket;
    room_.m_iPlayerID = reply.iPlayerID;
    room_.link.SetProtocolHeadField(reply.iPlayerID);
    if (const auto* detail = findUnit(reply, ETLV_PLAYER_DETAIL)) room_.myself = detail->stPlayerDetailInfo;
    room_.myself.dwPlayerUin =
        room_.hall.GetUIN();  // the table must know him, whatever has become of his details
    room_.last.SetTableID(room_.myself.nTableID);
    room_.hall.SetUploadLog(reply.dwControlFlag & kUploadLog);
    heartbeat_.measure(std::chrono::milliseconds(clocks::uptime() - loginSentAt_));
    heartbeat_.StartSayHelloTimer();
    takeInvitation(reply);

    std::uint32_t commodity = ~0u;
    for (const auto& unit : unitsOf(reply, ETLV_BASE_GAME_CFG))
        commodity = unit.stValue.stBaseGameCfgData.dwRcmdBuyCommodityType;
    if (commodity != ~0u) room_.tell(&Event::OnRecommendCommodity, commodity);

    const bool inGame = static_cast<std::uint16_t>(room_.myself.nPlayerStatus) > kInLobby;
    room_.tell(&Event::OnEnterRoomSuccess, reply, inGame);
    if (!room_.isIn()) return;  // a listener has thought better of it
    if (inGame)
        table_.StartReplay();
    else
        room_.tell(&Event::OnReConnectInfo, eumReconnect::eReconSuccess);
    room_.tell(&Event::OnOwnDetail, room_.myself);
}

void CMainSvrProtocolManagerImp::takeInvitation(const LoginReply& reply) const {
    auto& invitation = GetInviteData();
    invitation.invited = false;
    invitation.result = 0;
    invitation.inviter = 0;
    invitation.status = 0;
    for (const auto& unit : unitsOf(reply, ETLV_GROUP_INVITE_LOGIN)) {
        const auto& info = unit.stValue.stTGroupInviteLoginInfo;
        invitation.invited = true;
        invitation.result = static_cast<std::uint32_t>(info.iResult);
        invitation.inviter = info.dwInviteUin;
        invitation.status = static_cast<std::int32_t>(info.dwInvitePlayerStatus);
    }
}

void CMainSvrProtocolManagerImp::ProcessEnterRoomFailed() {
    entering_.stop();
    login_.forget();
    if (status_ == Status::Entering) status_ = Status::Idle;
}

void CMainSvrProtocolManagerImp::OnEnterRoomFailed(const LoginReply& reply) {
    const bool wasReConnecting = IsReConnecting();
    status_ = Status::Idle;
    room_.last.SetSceneID(0);
    if (wasReConnecting) room_.tell(&Event::OnEndReconnect, -1);
    const int result = static_cast<int>(reply.dwResultID);
    const std::string text = refusalText(result, reply.text_szResultStr());
    note("OnEnterRoomFailed " + std::to_string(result) + ": " + text);
    room_.tell(&Event::OnEnterRoomFailed, reply, text);
    ShowLocalErrMsg(result, text);
}

void CMainSvrProtocolManagerImp::ShowLocalErrMsg(int result, const std::string& text) const {
    constexpr int kConnection = 102;
    room_.tell(&Event::OnReConnectInfo, eumReconnect::eEndRecon);
    room_.hall.CallGameUICmd(result == kConnection ? CALLGAMEUICMD_CONNECTION_ERROR : CALLGAMEUICMD_ERROR,
                             text);
}

std::string CMainSvrProtocolManagerImp::refusalText(int result, std::string_view serverText) const {
    constexpr struct {
        int result;
        std::uint32_t text;
    } kTexts[] = {{102, 102}, {1102, 1102}, {1103, 1103}, {-1, 44},
                  {-2, 45},   {-3, 46},     {-4, 47},     {kNoWayBack, 49}};
    constexpr std::uint32_t kAnyOther = 48;

    const auto known = std::ranges::find(kTexts, result, [](const auto& row) { return row.result; });
    if (known != std::end(kTexts)) return texts_.GetTamboHallStringByFormat(known->text, {result});
    return serverText.empty() ? texts_.GetTamboHallStringByFormat(kAnyOther, {result})
                              : GBK_HELPER::GB2312ToUTF_8(serverText);
}

// Leaving

// Who hasn't been let in yet says no word there: it would give up a game that waits for him.
void CMainSvrProtocolManagerImp::LeaveRoom() {
    const bool canSay = loggedIn_ && IsBaseProtocolValid();
    if (canSay) {
        logout_.request({.nReason = 0});
        room_.last.SetGameStatus(0);
    }
    forgetRoom();
    if (!canSay) return OnLogoutRsp(nullptr);  // nobody will answer
    leaving_.once(kLogoutTimeOut, [this] { OnLogoutRsp(nullptr); });
}

void CMainSvrProtocolManagerImp::CancelEnterRoom(bool leave) {
    leave ? LeaveRoom() : forgetRoom();
    room_.link.Disconnect();
}

void CMainSvrProtocolManagerImp::forgetRoom() {
    status_ = Status::Idle;
    loggedIn_ = false;
    shortStays_ = 0;
    room_.m_iPlayerID = -1;
    StopSayHelloTimerTruely();
    table_.stopWaiting();
    login_.forget();
    stopTimers();
}

void CMainSvrProtocolManagerImp::OnLogoutRsp(const CResponseLogoutBXGPara* reply) {
    logout_.forget();
    if (loggedIn_) room_.last.SetGameStatus(0);  // he is put out
    forgetRoom();
    room_.link.Disconnect();
    if (!reply) return room_.tell(&Event::OnLeaveRoom, -1, -1, std::string());
    // A reason below none would read as silence.
    room_.tell(&Event::OnLeaveRoom, static_cast<int>(reply->dwResultID),
               std::max(int{reply->nLogoutReason}, 0), GBK_HELPER::GB2312ToUTF_8(reply->text_szResultStr()));
}

// For others

// The other handlers tell it themselves.
void CMainSvrProtocolManagerImp::OnTimerOut(std::uint32_t command, std::int32_t context) {
    if (common_.IsInCommandScope(static_cast<std::int16_t>(command)))
        room_.tell(&JBX::IEvent::OnTimerOut, command, context);
}

IProtocolHandler* CMainSvrProtocolManagerImp::GetMainServerProtocolHandler(eumMAINSVRPROTOCOL id) {
    switch (id) {
        case eumProtocolLoginMainSvr:
            return &login_;
        case eumProtocolHello:
            return &heartbeat_.hello();
        case eumProtocolLogoutMainsvr:
            return &logout_;
        case eumProtocolMainSvrCommon:
            return &common_;
        default:
            return table_.GetMainServerProtocolHandler(id);
    }
}

}  // namespace SorvGame
