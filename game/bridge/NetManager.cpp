/*
 * Carries requests from the game to the hall and brings answers back to models. Requests pass
 * through OnSendMessage to hall_, which calls back with either an answer or word that none came.
 * An answer goes to its one subscriber, then to the watcher, then to the gateway's own handler if
 * there is one. Initialize must come first, for without hall_ each request is turned down. The
 * rest follows the app into the background and back, and turns changes of the line into notices
 * and reports.
 */
#include "game/bridge/NetManager.h"

#include <algorithm>

#include "clocks/Clocks.h"
#include "engine/loop/Ticker.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/UserReport.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/bridge/community/Requests.h"
#include "game/bridge/hall/HallBridge.h"
#include "game/log/Log.h"
#include "game/notices/Login.h"
#include "game/notices/Network.h"
#include "game/notices/Rooms.h"
#include "game/playing/Playing.h"
#include "game/settings/MyUserDefault.h"
#include "game/settings/player/GameInfoXMLParser.h"
#include "game/shell/models/CXModelBase.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/text/StringParser.h"
#include "game/text/TextUtils.h"
#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/core/TamboHall.h"
#include "hall/platform/text/Utf8.h"
#include "messages/community/AppStatus.h"
#include "messages/community/Pellor.h"
#include "messages/runtime/Exchange.h"
#include "sdk/Orvo.h"

namespace game {
namespace {

// A move at the table. The server answers it at once.
bool isMove(const Request& request) {
    // The kind of message is the first byte of its data; any other request number gives a null
    // message and is no move.
    constexpr std::uint8_t kMoves[] = {17, 56, 57};  // the last two in the flip variant
    const auto* message = request.get(CS_TAMBOHALL_GAME_MSG);
    return message && std::ranges::count(kMoves, message->abyData[0]) != 0;
}

}  // namespace

// Defined here and not in the header, where HallBridge is only declared: the unique_ptr needs the
// full type to destroy it.
NetManager::NetManager() = default;
NetManager::~NetManager() = default;

void NetManager::Initialize(std::int32_t gameId) {
    // Must be in place before OnZelSDKInit, whose requests would otherwise be refused, and before
    // the tickers, which use hall_ without a check.
    hall_ = std::make_unique<HallBridge>([this](const Answer& answer) { OnZelSDKMessageCallBack(answer); },
                                         [this](const Unanswered& question) { OnNoAnswer(question); });
    OnZelSDKInit(gameId);
    obase_target_unity_enable_ui_update();
    engine::ticker().every(this, "UpdateDelegate", 1, [this](float) { hall_->UpdateTimer(); });
    engine::ticker().every(this, "UpdateZelsdk", 0, [this](float) { UpdateZelsdk(); });
}

void NetManager::UpdateZelsdk() {
    hall_->UpdateFrame();
    obase_target_unity_update();
}

// --- requests and answers

void NetManager::OnZelSDKInit(std::int32_t gameId) {
    OnSendMessage(CS_TAMBOHALL_INIT, {gameId});
    ReSetZelSDK();
}

void NetManager::ReqEnterFriendInviteRoom(const TCMD_ENTER_FRIEND_INVITE_ROOM& room) {
    OnSendMessage(CS_TAMBOHALL_ENTER_FRIEND_INVITE_ROOM, room);
}

// False without a hall; otherwise the hall decides whether the request leaves.
bool NetManager::OnSendMessage(const Request& request) {
    if (!hall_) return false;
    // The watcher is told before the request is handed over. An answer can arrive while the call
    // below still runs, and the watcher would then hear of it before the move.
    if (watch_.sent && isMove(request))
        watch_.sent(request.number, SC_TAMBOHALL_GAME_MSG, secondsUntilLate());
    return hall_->OnZelSDKMessage(request);
}

int NetManager::secondsUntilLate() const {
    // Stands in while there is no hall to measure the line.
    constexpr int kShortest = 3;
    return hall_ ? hall_->secondsUntilLate() : kShortest;
}

// Both forms of isOpen and the template in the header end here, so without a hall no question
// counts as open.
bool NetManager::hasQuestion(const std::function<bool(const Request&)>& test) const {
    return hall_ && hall_->isOpen(test);
}

bool NetManager::isOpen(std::initializer_list<std::int32_t> requests) const {
    return hasQuestion([&](const Request& open) { return std::ranges::count(requests, open.number) > 0; });
}

bool NetManager::isOpen(Effect effect) const {
    return hasQuestion([effect](const Request& open) { return effectOf(open) == effect; });
}

bool NetManager::SubscribeMessage(std::int32_t answer, CXModelBase* model) {
    // emplace leaves an existing entry alone, which is how the first subscriber stays.
    return subscribers_.emplace(answer, model).second;
}

bool NetManager::UnSubscribeMessage(std::int32_t answer) {
    return subscribers_.erase(answer) > 0;
}

void NetManager::UnSubscribeAllMessage(CXModelBase* model) {
    // A model may hold several numbers, and all of them go. The map keeps bare pointers, so a
    // model has to be taken out before it is destroyed, or the next answer would be sent to it.
    std::erase_if(subscribers_, [model](const auto& entry) { return entry.second == model; });
}

// Ties a number to the method that takes its record. These run in addition to a subscriber, not
// instead of one.
const Route<NetManager> NetManager::kHandlers[] = {
    route<SC_TAMBOHALL_PLAYER_INFO, &NetManager::OnGetCGIInfo>,
    route<SC_TAMBOHALL_NETWORK_CHANGED, &NetManager::OnNetworkChanged>,
    route<SC_TAMBOHALL_PING, &NetManager::OnNotifyPing>,
    route<SC_TAMBOHALL_DISCONNECTED, &NetManager::OnServerDisconnected>,
    route<SC_TAMBOHALL_LIRRA_CONNECTED, &NetManager::OnServerConnected>,
    route<SC_TAMBOHALL_ONLINE_NUMBER, &NetManager::OnGetOnLineNum>,
    route<SC_TAMBOHALL_ONLINE_PLAYER_NUM, &NetManager::OnQueryOnlinePlayerNum>,
    route<SC_TAMBOHALL_CLIENT_COMMAND, &NetManager::OnNotifyClientCommand>,
};

bool NetManager::DispatchMessage(const Answer& answer) {
    const auto subscriber = subscribers_.find(answer.number);
    if (subscriber == subscribers_.end()) return false;
    // The entry is not touched after this call, so the model may unsubscribe or subscribe while it
    // handles the answer.
    subscriber->second->OnCommandDataRecv(answer);
    return true;
}

void NetManager::OnZelSDKMessageCallBack(const Answer& answer) {
    // Whether somebody took it makes no difference here: the watcher and the gateway's own
    // handlers hear of it in either case.
    DispatchMessage(answer);
    if (watch_.came) watch_.came(answer.number);
    // Noted when the gateway has no handler of its own, even if a model has already dealt with the
    // answer.
    if (!deliver(answer, *this, kHandlers))
        note("NetManager::OnZelSDKMessageCallBack length " + std::to_string(answer.size) + ", id " +
             std::to_string(answer.number));
}

void NetManager::OnNoAnswer(const Unanswered& question) {
    // Looked up in the same map as answers, so question.number must be the number of the answer
    // that stayed away.
    const auto subscriber = subscribers_.find(question.number);
    // True from the subscriber means that it has dealt with the matter, and the player sees
    // nothing.
    if (subscriber != subscribers_.end() && subscriber->second->OnNoAnswer(question)) return;
    if (question.isPlayers) tellPlayer(question);
}

void NetManager::tellPlayer(const Unanswered& question) {
    // Only a refusal has its own text; every other end is shown as a timeout.
    TipsLayer::showTips(textOf(question.end == End::Refused ? "NotDone" : "NetTimeOut"));
}

// --- the app leaves the foreground and comes back

void NetManager::enterBackground() {
    OnSendMessage(CS_TAMBOHALL_ENTER_BACKGROUND);
    leftAt_ = clocks::milliseconds();
}

void NetManager::enterForeground() {
    constexpr std::int64_t kLongestWait = 20'000;
    backAt_ = clocks::milliseconds();  // what the hall tells at once is told to who is just back
    OnSendMessage(CS_TAMBOHALL_ENTER_FOREGROUND);
    const std::int64_t away = backAt_ - leftAt_;
    // A player who left at 100000 and is back at 125000 was away for 25000 and gets a new
    // connection; exactly 20000 is not yet long.
    const bool isLong = away > kLongestWait || away < 0;  // the clock was set back
    if (isLong && isPlayed(Play::Game)) {
        UserReport::PostPLWReportEvent(isPlayed(Play::FlipVariant) ? "NotifyOnNetworkDisconnectedHomeFanfan"
                                                                   : "NotifyOnNetworkDisconnectedHomeSiguo");
        // Only during a game. Outside one, a long absence leads to no more than the question for
        // the time below.
        OnSendMessage(CS_TAMBOHALL_RECONNECT_MAINSVR);
    }
    // Asked after every return, however short.
    OnSendMessage(CS_TAMBOHALL_SERVER_TIME);
}

bool NetManager::isJustBack() const {
    // The limit itself still counts: true at 1000 milliseconds, false at 1001.
    return clocks::milliseconds() - backAt_ <= 1000;
}

bool NetManager::parserUpdateInfo() {
    return GameInfoXMLParser::parserWithFile(std::to_string(Utils::getGameId()) + ".xml");
}

// --- the gateway's own handlers

// During a login the community link may not stand yet. Then the question is left to `LoginModel`, which asks for more.
void NetManager::OnGetCGIInfo() {
    auto& hall = *SorvGame::GetTamboHallInstance();
    if (!hall.part<SorvGame::CGameHallProtocolManagerImp>().IsBaseProtocolValid()) return;
    // Asks only for the player's own picture and nickname, not the whole profile.
    OnSendMessage(CS_TAMBOHALL_QUERY_PERSONAL_INFO,
                  {.dwUin = hall.GetUIN(), .llQueryFlag = LogicSvc_PersonalInfo::BIT_FLAG_QUERY_FACE_NICK});
}

void NetManager::OnNetworkChanged(const TCMD_NETWORK_CHANGED& change) {
    networkType_ = change.iNewType;
}

void NetManager::OnNotifyPing(const TCMD_PING& ping) {
    note("NetManager::OnNotifyPing ping = " + std::to_string(ping.iMilliseconds));
    engine::notices().post(NOTIFY_PING, ping.iMilliseconds);
}

void NetManager::OnServerDisconnected() {
    engine::notices().post(NOTIFY_ONDISCONNECTINCHOOSEPLAYSCENE);
    // The notice goes out for every loss, the report only for the first since the last connection.
    if (disconnects_++ == 0) UserReport::PostPLWReportEvent("NotifyOnNetworkDisconnectedOutGame");
}

void NetManager::OnServerConnected() {
    // Questions that models gave to askAgain are taken up once more now that the line is back;
    // they leave through OnSendMessage like any other.
    repeats_.beginAnew();
    engine::notices().post(NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE);
    // Reads the count and sets it to 0 in one step, so that the next loss is reported as a first
    // one again. One loss gives the first name, three give the second.
    UserReport::PostPLWReportEvent(std::exchange(disconnects_, 0) == 1 ? "NotifyOnNetworkReconnectNormal"
                                                                       : "NotifyOnNetworkReconnectTwice");
}

void NetManager::OnGetOnLineNum(const TCMD_ONLINE_NUMBER& numbers) {
    for (int i = 0; i < numbers.iCount; ++i)
        MyUserDefault::sharedUserDefault().setSceneOnlineNum(numbers.aiID[i], numbers.aiOnline[i]);
}

void NetManager::OnQueryOnlinePlayerNum(const Pellor::CRspGetSceneOnlinePara& numbers) {
    // The list's size bounds the loop, and PlayerNum is read at the same index because the two
    // arrays run in parallel. Each scene gets a notice of its own.
    for (std::size_t i = 0; i < numbers.list_OnlineTypeID().size(); ++i)
        engine::notices().post(NOTIFY_UPDATE_ONLINENUM, {numbers.OnlineTypeID[i], numbers.PlayerNum[i]});
}

void NetManager::OnNotifyClientCommand(const AppStatus::CNotifyClientExeCommond& command) {
    constexpr std::uint8_t kUtf8 = 1, kGB2312 = 2;
    constexpr std::size_t kLongestText = 1023;
    constexpr std::int32_t kLogOut[] = {100, 101}, kForbidden = 10400, kBlocked = 10300;
    note("NetManager::OnNotifyClientCommand " + std::to_string(command.iFirstLvlCmd) + ", " +
         std::to_string(command.iSecLvlCmd));
    // The details are packed in a field of the command. If they cannot be read, the command ends
    // here without a notice.
    const auto order = gemlo_pdx::readPush<AppStatus::TReLoginSpecInfo>(command.bytes_szSpecInfo());
    if (!order) return;

    const std::string_view raw = order->text_szErrMsg();
    std::string text;
    // A format other than these two leaves the text empty, yet the notice is still sent with its
    // error code.
    if (order->bErrMsgCodeFormat == kUtf8) text = raw;
    if (order->bErrMsgCodeFormat == kGB2312) text = Utils::GB2312ToUTF_8(raw);
    // Cut only after the conversion, since the cut is made for UTF-8 and the text may have been
    // GB2312 until then.
    text = ZKGPlatform::CutUtf8(text, kLongestText);

    note("NetManager::OnNotifyClientCommand error " + std::to_string(order->iFirstErrCode) + ": " + text);
    const bool logsOut = std::ranges::count(kLogOut, command.iFirstLvlCmd) > 0;
    // The error code matters only for the commands 100 and 101. Command 100 with code 10400 gives
    // the notice of a ban, while the same code under command 102 is just a message from the
    // server.
    engine::notices().post(!logsOut                             ? NOTIFY_FROM_SERVER
                           : order->iFirstErrCode == kForbidden ? NOTIFY_CENTER_CONTROL_FORBID
                           : order->iFirstErrCode == kBlocked   ? REQUEST_LOGOUT_BLOCK
                                                                : REQUEST_LOGOUT,
                           {text, order->iFirstErrCode});
}

}  // namespace game
