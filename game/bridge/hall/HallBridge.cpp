#include "game/bridge/hall/HallBridge.h"

#include "game/bridge/Deliver.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/Version.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/bridge/community/Requests.h"
#include "game/bridge/hall/TesselTimerManager.h"
#include "game/bridge/hall/TesselZelSDKEventAdapter.h"
#include "game/bridge/hall/ZankSelfInfoImp.h"
#include "game/shell/web/HttpsCommonProtocolHandler.h"
#include "hall/core/TamboHall.h"
#include "hall/core/login/GameLogin.h"
#include "hall/entry/LinkKeeper.h"
#include "hall/entry/StartHall.h"
#include "hall/log/Log.h"
#include "hall/logger/ZKGLoggerService.h"
#include "hall/platform/device/DeviceInfo.h"
#include "hall/platform/system/ZKGSystem.h"
#include "hall/web/WebSettings.h"

namespace game {

using namespace SorvGame;

// Each request has an action here; the table at the end names it.
struct HallBridge::Parts {
    explicit Parts(Tell callback) : tell(std::move(callback)) {}

    // --- the hall and the login
    void start(const TCMD_INIT& command);
    void reset();
    void logIn(const TCMD_LOGIN& command);
    void refreshToken(const TCMD_LOGIN& command);
    void cancelLogin() { hall().CancelLoginProcess(); }
    void tellLoginInfo();
    void enterBackground();
    void enterForeground();

    // --- the way into a room
    void enterGame(const TCMD_ENTER_GAME& command);
    void enterLockedGame() { entry().EnterGame(adapter.LockedRoom.unSceneID); }
    void enterInvitedRoom(const TCMD_ENTER_FRIEND_INVITE_ROOM& command);
    void enterLockedRoom() { enterRoom(adapter.LockedRoom); }
    void enterLastRoom() { enterRoom(adapter.LastRoom); }
    void enterRoom(const _SvrInfo& room);
    void leaveRoom() { entry().LeaveRoom(); }
    void reconnect();

    // --- in the room; GameMessageDispatcher.cpp has the numbers
    template <std::int32_t message, std::size_t size = 1>
    void ask() {
        if (auto* room = site()) room->SendOtherMsg(message, std::array<std::uint8_t, size>{});
    }
    void play(const TCMD_SEND_GAME_MSG& message);
    void talk(const TCMD_SEND_CHAT_MSG& message);

    static CTamboHallImp& hall() { return GetTamboHallInstance(); }
    static CRoomEntry& entry() { return hall().part<CRoomEntry>(); }
    static ITamboGameSite* site() { return hall().GetGameSite(); }

    const Tell tell;
    LirraMsgManager community{tell};
    TesselZelSDKEventAdapter adapter{tell, community};
    TesselTimerManager timers;
    CZankSelfInfoImp self;
    HttpsCommonProtocolHandler web;
    bool started = false;
    hall::Subscription heard;  // what the adapter hears

    struct Request {
        TamboHallRequestID id;
        bool (*act)(Parts& parts, std::span<const std::uint8_t> command);
    };
    static const Request kRequests[];
};

void HallBridge::Parts::start(const TCMD_INIT& command) {
    if (std::exchange(started, true)) return;
    hall().SetServerType(SERVER_ANDROID);
    if (!StartTamboHall(static_cast<std::int16_t>(command.iGameID), &timers))
        hall::log(hall::LogLevel::Error, "Zozuv", "the hall does not start");
    hall().SetGameVersionString(kClientVersion);
    CDeviceInfo::GetInstance()->SetGameVersionString(kClientVersion);
    hall().SetZankSelfInfo(&self);
    hall().SetGamePtr(&adapter);
}

void HallBridge::Parts::reset() {
    community.SetPayment({}, {});
    community.forgetClaims();
    hall().StopMainSvrSayHelloTimer();
    hall().Exit();
    heard = hall().AddHallEvent(&adapter);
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
        hall().SetOpenAppid(std::to_string(GetWebSettings().selfProfileAppId));
    hall().part<CGameLogin>().GameLoginBegin();
}

void HallBridge::Parts::tellLoginInfo() {
    TCMD_LOGIN_INFO info;
    info.dwUin = hall().GetUIN();
    info.iAccountType = hall().part<CGameLogin>().GetAccountType();
    info.shPlayerID = static_cast<std::int16_t>(hall().GetPlayerID());
    if (const auto* profile = FindHallModule<IZankLoginInfo>()) info.cGender = profile->GetGender();
    tell(SC_TAMBOHALL_LOGIN_INFO, {reinterpret_cast<std::uint8_t*>(&info), sizeof info});
}

void HallBridge::Parts::enterBackground() {
    hall().part<CLinkKeeper>().EnterInterrupt();
    ZKGLoggerSystem::GetLoggerServiceInstance()->EnterBackground();  // the app may not come back
}

void HallBridge::Parts::enterForeground() {
    ZKGLoggerSystem::GetLoggerServiceInstance()->EnterForeground();
    hall().part<CLinkKeeper>().LeaveInterrupt();
}

void HallBridge::Parts::enterGame(const TCMD_ENTER_GAME& command) {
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

void HallBridge::Parts::reconnect() {
    adapter.SetStatusReconnecting();
    ask<210>();
}

void HallBridge::Parts::play(const TCMD_SEND_GAME_MSG& message) {
    const auto length = std::clamp<std::size_t>(std::max(message.iDataLen, 0), 0, message.abyData.size());
    if (auto* room = site()) room->SendGameMsg(std::span(message.abyData).first(length));
}

void HallBridge::Parts::talk(const TCMD_SEND_CHAT_MSG& message) {
    struct {
        std::int32_t receiver = 0;
        std::int16_t table, player, type, talk, length;
        std::uint8_t text[1026]{};
    } block{.table = std::int16_t(message.iTableID),
            .player = std::int16_t(message.iPlayerID),
            .type = std::int16_t(message.iType),
            .talk = std::int16_t(message.iTalkID),
            .length = std::int16_t(std::clamp<std::int32_t>(message.iDataLen, 0, message.abyData.size()))};
    std::copy_n(message.abyData.begin(), block.length, block.text);
    if (auto* room = site()) room->SendChatMsg(bytesOf(block));
}

// --- the bridge

const HallBridge::Parts::Request HallBridge::Parts::kRequests[] = {
    {CS_TAMBOHALL_INIT, deliver<&Parts::start>},
    {CS_TAMBOHALL_RESET, deliver<&Parts::reset>},
    {CS_TAMBOHALL_LOGIN, deliver<&Parts::logIn>},
    {CS_TAMBOHALL_ENTER_GAME, deliver<&Parts::enterGame>},
    {CS_TAMBOHALL_ENTER_LOCKED_GAME, deliver<&Parts::enterLockedGame>},
    {CS_TAMBOHALL_DEBLOCK_ROOM, deliver<&Parts::enterLockedRoom>},
    {CS_TAMBOHALL_ENTER_BACKGROUND, deliver<&Parts::enterBackground>},
    {CS_TAMBOHALL_ENTER_FOREGROUND, deliver<&Parts::enterForeground>},
    {CS_TAMBOHALL_REENTER_ROOM, deliver<&Parts::enterLastRoom>},
    {CS_TAMBOHALL_GET_LOGIN_INFO, deliver<&Parts::tellLoginInfo>},
    {CS_TAMBOHALL_CANCEL_LOGIN, deliver<&Parts::cancelLogin>},
    {CS_TAMBOHALL_REFRESH_TOKEN, deliver<&Parts::refreshToken>},
    {CS_TAMBOHALL_SIT_DOWN, deliver<&Parts::ask<189, 2>>},
    {CS_TAMBOHALL_READY, deliver<&Parts::ask<1>>},
    {CS_TAMBOHALL_LEAVE_ROOM, deliver<&Parts::leaveRoom>},
    {CS_TAMBOHALL_START_REPLAY, deliver<&Parts::ask<190>>},
    {CS_TAMBOHALL_STAND_UP, deliver<&Parts::ask<29>>},
    {CS_TAMBOHALL_RECONNECT_MAINSVR, deliver<&Parts::reconnect>},
    {CS_TAMBOHALL_GROUP_MEMBER_READY, deliver<&Parts::ask<192, 2>>},
    {CS_TAMBOHALL_GAME_MSG, deliver<&Parts::play>},
    {CS_TAMBOHALL_CHAT_MSG, deliver<&Parts::talk>},
    {CS_TAMBOHALL_ENTER_FRIEND_INVITE_ROOM, deliver<&Parts::enterInvitedRoom>},
};

HallBridge::HallBridge(Tell tell) : parts_(std::make_unique<Parts>(std::move(tell))) {
    ZKGPlatform::ZKGSystem::CreatZKGSystemInstance();
    ZKGLoggerSystem::CreatLoggerServiceInstance();
}

HallBridge::~HallBridge() {
    ReleaseTamboHall();
}

void HallBridge::OnZelSDKMessage(TamboHallRequestID id, std::span<const std::uint8_t> command) {
    const auto log = [id](const char* what) {
        hall::log(hall::LogLevel::Info, "Zozuv", "OnZelSDKMessage::cCmdID:" + std::to_string(id) + what);
    };
    log("");
    if (!parts_->started && id != CS_TAMBOHALL_INIT) return log(" before there is a hall");
    if (findRequest(id)) {
        parts_->community.send(id, command);
        return;
    }
    const auto* request = std::ranges::find(Parts::kRequests, id, &Parts::Request::id);
    if (request == std::end(Parts::kRequests)) return log(" not handle!!!!!!!!");
    if (!request->act(*parts_, command)) log(" has a wrong record");
}

void HallBridge::UpdateFrame() {
    GetTamboHallInstance().Update();
}

void HallBridge::UpdateTimer() {
    parts_->timers.UpdateTimer();
}

}  // namespace game
