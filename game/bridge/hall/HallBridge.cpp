#include "game/bridge/hall/HallBridge.h"

#include "engine/assets/Files.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/bridge/community/Requests.h"
#include "game/bridge/hall/TesselTimerManager.h"
#include "game/bridge/hall/TesselZelSDKEventAdapter.h"
#include "game/bridge/hall/ZankSelfInfoImp.h"
#include "game/config/Build.h"
#include "game/log/Log.h"
#include "game/shell/web/HttpsCommonProtocolHandler.h"
#include "hall/community/StuffProtocolAdapterImp.h"
#include "hall/core/web/HttpHandlers.h"
#include "hall/entry/LinkKeeper.h"
#include "hall/entry/StartHall.h"
#include "hall/game/LirraMessages.h"
#include "hall/logger/LoggerSettings.h"
#include "hall/logger/ZKGLoggerService.h"
#include "hall/logger/network/ZKGLoggerNetwork.h"
#include "hall/platform/device/DeviceInfo.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/system/ZKGSystem.h"
#include "hall/player/HallUserDetailInfoManagerImp.h"

namespace game {

using namespace SorvGame;

namespace {

// The hall reads its configuration from the app's folder, not from the package.
void unpackConfiguration() {
    const auto* system = GetSystemFactoryInstance()->GetSystemAPI();
    for (const char* name :
         {"string", "tambohall", "tambohall_android", "tambohall_preview", "tambohall_test"}) {
        const std::string file = std::string("ZelSDKConfig/") + name + ".xml";
        engine::files().unpack(file, system->Relative2AbsolutePath(file));
    }
}

void greetLoggingServer(std::int32_t gameId) {
    using namespace ZKGLoggerSystem;
    constexpr std::size_t kLatestLines = 10240;  // bytes
    if (GetLoggerSettings().serverHost.empty()) return;
    ZKGLoggerService& logger = *GetLoggerServiceInstance();
    logger.Startup(kLatestLines, std::make_unique<ZKGLoggerNetwork>(logger, EConnType::Short, gameId),
                   gameId);
}

}  // namespace

// Each request has an action here; the table at the end names it.
struct HallBridge::Parts {
    Parts(Tell callback, TellUnanswered onNoAnswer)
        : tell(std::move(callback)), community(tell, std::move(onNoAnswer)) {}

    // --- the hall and the login
    void start(const TCMD_INIT& command);
    void end();
    void reset();
    void logIn(const TCMD_LOGIN& command);
    void refreshToken(const TCMD_LOGIN& command);
    void cancelLogin() { hall().CancelLoginProcess(); }
    void accept(const TCMD_AUTH& how) { hall().part<CGameLogin>().OnAuthSuccess(how.byFlag != 0); }
    void refuse(const TCMD_AUTH&) { hall().part<CGameLogin>().OnAuthFailure(); }
    void tellLoginInfo();
    void enterBackground();
    void enterForeground();
    void ignore() {}

    // --- what the hall knows, or can find out
    void queryMoney(const TCMD_QUERY_MONEY& query) {
        hall().part<CHallUserDetailInfoManagerImp>().QueryMoney(query.dwUin);
    }
    void queryOnlineNumber(const TCMD_QUERY_ONLINE_NUMBER& query) {
        hall().part<CStuffProtocolAdapterImp>().RequestGameOnlineNumber(std::int16_t(query.iGameID));
    }
    void requestPage(const TCMD_HTTP_REQUEST& request);

    // --- the way into a room
    void enterGame(const TCMD_ENTER_GAME& command);
    void enterLockedGame() { entry().EnterGame(adapter.LockedRoom.unSceneID); }
    void enterInvitedRoom(const TCMD_ENTER_FRIEND_INVITE_ROOM& command);
    void enterLockedRoom() { enterRoom(adapter.LockedRoom); }
    void enterLastRoom() { enterRoom(adapter.LastRoom); }
    void enterRoom(const _SvrInfo& room);
    void leaveRoom();
    void reconnect();

    // --- in the room
    template <auto ask>
    void atTable() {
        (session().table().*ask)();
    }
    void play(const TCMD_SEND_GAME_MSG& message) { session().table().SendGameMessage(dataOf(message)); }
    void talk(const TCMD_SEND_CHAT_MSG& message);

    // --- who is best. The hall has questions of its own for it.
    void rankFriends(const TCMD_FRIEND_RANK& page) {
        hall().part<CLirraMessages>().QueryFriendRankList(page.iRankID, page.iStart, page.iCount);
    }
    void rankWorld(const TCHD_WORLD_RANK& page) {
        hall().part<CLirraMessages>().QueryWorldRankList(page.nRankID, page.iStart, page.nCount);
    }

    CTamboHallImp& hall() const { return *tamboHall; }
    CRoomEntry& entry() const { return hall().part<CRoomEntry>(); }
    CMainSvrProtocolManagerImp& session() const { return hall().part<CMainSvrProtocolManagerImp>(); }

    const Tell tell;
    LirraMsgManager community;
    RoomListener room{tell};
    TesselZelSDKEventAdapter adapter{tell, community, room};
    TesselTimerManager timers;
    CZankSelfInfoImp self;
    HttpsCommonProtocolHandler web;
    TamboHallPtr tamboHall;  // null until the game starts it
    hall::Subscription hallEvents, roomEvents;

    static const Route<Parts, Request> kRequests[];
};

void HallBridge::Parts::start(const TCMD_INIT& command) {
    if (tamboHall) return;
    unpackConfiguration();
    tamboHall = StartTamboHall(static_cast<std::int16_t>(command.iGameID), SERVER_ANDROID, timers);
    session().SetGameVersionString(kClientVersion);
    CDeviceInfo::GetInstance()->SetGameVersionString(kClientVersion);
    hall().SetZankSelfInfo(&self);
    roomEvents = session().AddEventHandler(&room);
    greetLoggingServer(command.iGameID);
}

// What ends in the hall is no news for the game.
void HallBridge::Parts::end() {
    roomEvents = {};
    tamboHall.reset();
    community.loseLine();
}

void HallBridge::Parts::reset() {
    adapter.IsLeaving = false;
    room.state = RoomListener::State::Normal;  // whoever comes next is in no game yet
    community.SetPayment({}, {});
    session().StopSayHelloTimerTruely();
    hall().Exit();
    community.forgetPlayer();
    if (tamboHall)
        hallEvents = hall().AddHallEvent(&adapter);  // whoever hears of the end may end the hall, too
}

void HallBridge::Parts::refreshToken(const TCMD_LOGIN& command) {
    const auto text = [](const auto& field) {
        return std::string(field.data(), strnlen(field.data(), field.size()));
    };
    community.SetPayment(text(command.szPf), text(command.szPayToken));
    hall().part<CGameLogin>().SetLoginInfo(text(command.szOpenID), text(command.szAccessToken),
                                           LOGINTYPE(command.byPlatform));
}

void HallBridge::Parts::logIn(const TCMD_LOGIN& command) {
    refreshToken(command);
    if (command.byPlatform != TCMD_LOGIN::Other)
        hall().SetOpenAppid(LoginInfoManager::appidOf(LoginType::Zank));
    hall().part<CGameLogin>().GameLoginBegin();
}

void HallBridge::Parts::tellLoginInfo() {
    TCMD_LOGIN_INFO info;
    info.dwUin = hall().GetUIN();
    info.iAccountType = hall().part<CGameLogin>().GetAccountType();
    info.shPlayerID = static_cast<std::int16_t>(session().GetPlayerID());
    info.cGender = hall().part<CZankLoginInfoImp>().GetGender();
    tell({SC_TAMBOHALL_LOGIN_INFO, info});
}

void HallBridge::Parts::enterBackground() {
    hall().part<CLinkKeeper>().EnterInterrupt();
    ZKGLoggerSystem::GetLoggerServiceInstance()->EnterBackground();  // the app may not come back
}

void HallBridge::Parts::enterForeground() {
    ZKGLoggerSystem::GetLoggerServiceInstance()->EnterForeground();
    hall().part<CLinkKeeper>().LeaveInterrupt();
}

void HallBridge::Parts::requestPage(const TCMD_HTTP_REQUEST& request) {
    const auto data = dataOf(request);
    hall().part<CHttpHandlers>().GetHttpHandler().HttpRequestURL(std::string(std::string_view(request.szUrl)),
                                                                 {data.begin(), data.end()}, HttpType::Post,
                                                                 CS_TAMBOHALL_HTTP_REQUEST);
}

void HallBridge::Parts::enterGame(const TCMD_ENTER_GAME& command) {
    note("OnZelSDKMessage::   CS_TAMBOHALL_ENTER_GAME scendID=" + std::to_string(command.dwSceneID) +
         ", inviteUin=" + std::to_string(command.dwInviteUin) +
         ", matchID=" + std::to_string(command.iMatchID));
    hall().SetMatchID(command.iMatchID);
    entry().EnterGame(command.dwSceneID);
}

void HallBridge::Parts::enterInvitedRoom(const TCMD_ENTER_FRIEND_INVITE_ROOM& command) {
    hall().SetMatchID(command.iMatchID);
    enterRoom({command.shSvrID, command.shRoomID, command.dwSceneID});
}

void HallBridge::Parts::enterRoom(const _SvrInfo& room) {
    adapter.LastRoom = room;
    entry().EnterRoom(adapter.LastRoom);
}

void HallBridge::Parts::leaveRoom() {
    adapter.IsLeaving = true;
    entry().LeaveRoom();
}

void HallBridge::Parts::reconnect() {
    room.state = RoomListener::State::Reconnecting;
    session().ReConnectMainsvr();
}

void HallBridge::Parts::talk(const TCMD_SEND_CHAT_MSG& message) {
    BexoGameSvr::CRequestTalkOnTableBXG talk{.nTableID = std::int16_t(message.iTableID),
                                             .nType = std::int16_t(message.iType),
                                             .nTalkID = std::int16_t(message.iTalkID)};
    talk.set_szMsg(dataOf(message));
    session().table().TalkOnTable(std::int16_t(message.iPlayerID), talk);
}

// --- the bridge

const Route<HallBridge::Parts, Request> HallBridge::Parts::kRequests[] = {
    route<CS_TAMBOHALL_INIT, &Parts::start>,
    route<CS_TAMBOHALL_UNINIT, &Parts::end>,
    route<CS_TAMBOHALL_RESET, &Parts::reset>,
    route<CS_TAMBOHALL_AUTH_SUCCESS, &Parts::accept>,
    route<CS_TAMBOHALL_AUTH_FAILURE, &Parts::refuse>,
    route<CS_TAMBOHALL_LOGIN, &Parts::logIn>,
    route<CS_TAMBOHALL_ENTER_GAME, &Parts::enterGame>,
    route<CS_TAMBOHALL_ENTER_LOCKED_GAME, &Parts::enterLockedGame>,
    route<CS_TAMBOHALL_DEBLOCK_ROOM, &Parts::enterLockedRoom>,
    route<CS_TAMBOHALL_ENTER_BACKGROUND, &Parts::enterBackground>,
    route<CS_TAMBOHALL_ENTER_FOREGROUND, &Parts::enterForeground>,
    route<CS_TAMBOHALL_REENTER_ROOM, &Parts::enterLastRoom>,
    route<CS_TAMBOHALL_GET_LOGIN_INFO, &Parts::tellLoginInfo>,
    route<CS_TAMBOHALL_QUERY_MONEY, &Parts::queryMoney>,
    route<CS_TAMBOHALL_CANCEL_LOGIN, &Parts::cancelLogin>,
    route<CS_TAMBOHALL_QUERY_ONLINE_NUMBER, &Parts::queryOnlineNumber>,
    route<CS_TAMBOHALL_REFRESH_TOKEN, &Parts::refreshToken>,
    route<CS_TAMBOHALL_HTTP_REQUEST, &Parts::requestPage>,
    route<CS_TAMBOHALL_PC_LOGIN, &Parts::ignore>,
    route<CS_TAMBOHALL_NOP_8, &Parts::ignore>,
    route<CS_TAMBOHALL_NOP_17, &Parts::ignore>,
    route<CS_TAMBOHALL_NOP_400, &Parts::ignore>,
    route<CS_TAMBOHALL_SIT_DOWN, &Parts::atTable<&CRoomTable::AutoSitDown>>,
    route<CS_TAMBOHALL_READY, &Parts::atTable<&CRoomTable::ReadyGame>>,
    route<CS_TAMBOHALL_LEAVE_ROOM, &Parts::leaveRoom>,
    route<CS_TAMBOHALL_START_REPLAY, &Parts::atTable<&CRoomTable::StartReplay>>,
    route<CS_TAMBOHALL_STAND_UP, &Parts::atTable<&CRoomTable::RequestStandUpActive>>,
    route<CS_TAMBOHALL_RECONNECT_MAINSVR, &Parts::reconnect>,
    route<CS_TAMBOHALL_GROUP_MEMBER_READY, &Parts::atTable<&CRoomTable::RequestGroupMemberReady>>,
    route<CS_TAMBOHALL_GAME_MSG, &Parts::play>,
    route<CS_TAMBOHALL_CHAT_MSG, &Parts::talk>,
    route<CS_TAMBOHALL_ENTER_FRIEND_INVITE_ROOM, &Parts::enterInvitedRoom>,
    route<CS_TAMBOHALL_FRIEND_RANK, &Parts::rankFriends>,
    route<CS_TAMBOHALL_WORLD_RANK, &Parts::rankWorld>,
};

HallBridge::HallBridge(Tell tell, TellUnanswered tellUnanswered)
    : parts_(std::make_unique<Parts>(std::move(tell), std::move(tellUnanswered))) {
    ZKGPlatform::ZKGSystem::CreatZKGSystemInstance();
    ZKGLoggerSystem::CreatLoggerServiceInstance();
}

HallBridge::~HallBridge() = default;

bool HallBridge::OnZelSDKMessage(const Request& request) {
    const std::string command = "OnZelSDKMessage::cCmdID:" + std::to_string(request.number);
    note(command);
    const bool isQuestion = findRequest(request.number) != nullptr;  // whose end is told in any case
    if (!isQuestion && !parts_->tamboHall && request.number != CS_TAMBOHALL_INIT) {
        note(command + " before there is a hall");
        return false;
    }
    const bool isDone =
        isQuestion ? parts_->community.send(request) : deliver(request, *parts_, Parts::kRequests);
    if (!isDone) note(command + (isQuestion ? " not sent" : " not handle!!!!!!!!"));
    return isDone;
}

bool HallBridge::isOpen(const std::function<bool(const Request&)>& test) const {
    return parts_->community.isOpen(test);
}

int HallBridge::secondsUntilLate() const {
    constexpr std::chrono::seconds kShortest{3};
    const auto time = parts_->tamboHall ? parts_->session().lateTime() : kShortest;
    return int(std::chrono::floor<std::chrono::seconds>(time).count());
}

void HallBridge::ReleaseTamboHall() {
    parts_->end();
}

void HallBridge::UpdateFrame() {
    if (parts_->tamboHall) parts_->hall().Update();
    parts_->community.Update();
    parts_->timers.UpdateFrame();
    ZKGLoggerSystem::GetLoggerServiceInstance()->Process();
}

void HallBridge::UpdateTimer() {
    parts_->timers.UpdateTimer();
}

}  // namespace game
