#include "game/bridge/hall/TesselZelSDKEventAdapter.h"

#include "game/bridge/HallRecords.h"
#include "game/notices/Notices.h"
#include "hall/core/TamboHall.h"
#include "hall/game/OtherMsgBlock.h"
#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"
#include "messages/community/AppQuickGameSvr.h"
#include "messages/community/CPdxTLVUtil.h"
#include "messages/room/Units.h"

namespace game {
namespace {

using namespace SorvGame;

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "Zozuv", "TesselZelSDKEventAdapter::" + text);
}

// The scene stands apart, in a list of its own. Where there is none, the one known before stays.
void takeLock(const BexoGameSvr::TLockInfo& lock, _SvrInfo& room) {
    room.shSvrID = lock.nLockedSvrID;
    room.shRoomID = lock.nLockedRoomID;
    constexpr std::uint16_t kScene = 2;
    CPdxTLVUtil list;
    std::int32_t scene = 0;
    if (const int error = list.initTLVDecodeBuffer(lock.bytes_szExtendBuf()))
        note("OnEnterRoomFailed LockInfo get sceneId :: {ERROR]:ret = " + std::to_string(error));
    else if (list.Fetch(kScene, scene) == 0)
        room.unSceneID = static_cast<std::uint32_t>(scene);
}

TCMD_NOTIFY_USERENTER userOf(const _tagPlayerInfo& player) {
    return {.iPlayerID = player.iPlayerID,
            .dwPlayerUin = player.dwPlayerUin,
            .nPlayerStatus = player.nPlayerStatus,
            .nTableID = player.nTableID,
            .nSeatID = player.nSeatID,
            .chGender = player.chGender,
            .llMoney = player.llMoney,
            .strNick = std::string(player.text_szNick()),
            .strHeadUrl = std::string(player.text_szHeadUrl()),
            .iAccountType = player.iAccountType,
            .iClientType = player.iClientType};
}

// What happens in the room and the game hears as it is. A block that ends too early is dropped.
using Row = void (*)(const Tell& tell, TamboHallCallbackID id, BytesView block);

template <class Payload>
bool holds(BytesView block) {
    return block.size() >= offsetof(OtherMsgBlock, abData) + sizeof(Payload);
}

template <class Payload>
void pass(const Tell& tell, TamboHallCallbackID id, BytesView block) {
    if (!holds<Payload>(block)) return note("a short message for " + std::to_string(id));
    auto payload = readPayload<Payload>(block);
    tell(id, {reinterpret_cast<std::uint8_t*>(&payload), sizeof payload});
}
void passAlone(const Tell& tell, TamboHallCallbackID id, BytesView) {
    tell(id, {});
}

constexpr struct {
    std::int32_t message;
    TamboHallCallbackID id;
    Row pass;
} kRoomMessages[] = {
    {SC_USER_EXIT, SC_TAMBOHALL_USER_EXIT, pass<RoomEventInfo>},
    {SC_USER_READY, SC_TAMBOHALL_USER_READY, pass<ReadyInfo>},
    {SC_MONEY_CHANGE, SC_TAMBOHALL_PLAYER_MONEY_CHANGE, pass<MoneyChangeInfo>},
    {SC_USER_RELOGIN, SC_TAMBOHALL_PLAYER_RELOGIN, pass<RoomEventInfo>},
    {SC_USER_OFFLINE, SC_TAMBOHALL_PLAYER_OFFLINE, pass<RoomEventInfo>},
    {SC_GAME_START, SC_TAMBOHALL_GAME_START, passAlone},
    {SC_GAME_END, SC_TAMBOHALL_GAME_END, passAlone},
    {SC_KICKED, SC_TAMBOHALL_KICKED, passAlone},
    {SC_CALL_PLAYER, SC_TAMBOHALL_CALL_PLAYER, pass<CallPlayerInfo>},
    {SC_GROUP_MEMBER_READY, SC_TAMBOHALL_GROUP_MEMBER_READY, pass<std::uint32_t>},
    {SC_GROUP_READY, SC_TAMBOHALL_GROUP_READY, pass<BexoGameSvr::CNotifyGroupReadyPara>},
    {SC_GROUP_PLAYER_EVENT, SC_TAMBOHALL_GROUP_NOTIFY_EVENT, pass<BexoGameSvr::CNotifyGroupPlayerEventPara>},
};

}  // namespace

// --- login and links

void TesselZelSDKEventAdapter::OnLoginStage(LOGIN_STAGE stage, bool ok) {
    if (!ok) return tell(SC_TAMBOHALL_LOGIN_FAILED, TCMD_LOGIN_FAILED{stage});
    if (stage != LOGIN_STAGE_SAFECGI) return;
    tell(SC_TAMBOHALL_AUTH_OK, TCMD_AUTH_OK{GetTamboHallInstance().GetUIN(),
                                            GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath()});
}

void TesselZelSDKEventAdapter::OnGetPlayerInfo(int code, std::span<const _ResponseZankInfoPara>, int kind) {
    if (code == 0 && kind == 0) tell(SC_TAMBOHALL_PLAYER_INFO);
}

void TesselZelSDKEventAdapter::OnNetworkChanged(int last, int current) {
    tell(SC_TAMBOHALL_NETWORK_CHANGED, TCMD_NETWORK_CHANGED{last, current});
}

// Of the room server the game hears as a room that it could not enter.
void TesselZelSDKEventAdapter::OnConnectFailed(eumCONNTYPE link) {
    if (link == CONNTYPE_LIRRA && state_ == State::Normal)
        tell(SC_TAMBOHALL_LOGIN_FAILED, TCMD_LOGIN_FAILED{LOGIN_STAGE_SAFECGI});
}

void TesselZelSDKEventAdapter::OnConnDisconnect(eumCONNTYPE link) {
    note("OnConnDisconnect type " + std::to_string(link));
    if (link == CONNTYPE_LIRRA) community_.forgetClaims();
    tell(SC_TAMBOHALL_DISCONNECTED, TCMD_DISCONNECTED{link});
}

void TesselZelSDKEventAdapter::OnStartReconnecting() {
    engine::notices().post(NotifyOnNetworkReconnectBegin);
}

void TesselZelSDKEventAdapter::OnEndReconnecting(bool ok) {
    if (ok) engine::notices().post(NotifyOnNetworkReconnectEnd);
}

void TesselZelSDKEventAdapter::OnResponsePing(int milliseconds) {
    tell(SC_TAMBOHALL_PING, TCMD_PING{milliseconds});
}

// --- the way into a room

void TesselZelSDKEventAdapter::OnResponseQuickGame(const AppQuickGameSvr::CRspRecommandRoom& reply,
                                                   bool entering) {
    const auto& found = reply.stSearchResultInfo;
    if (found.iResultID != 0) return;
    LastRoom = {found.nSvrID, found.nRoomID, found.dwSceneID};
    if (!reply.bIsLocked && entering) return;
    LockedRoom = {reply.nLockSvrID, reply.nLockRoomID, found.dwSceneID};
    tell(SC_TAMBOHALL_ROOM_LOCKED, TCMD_ROOM_LOCKED{1, found.dwSceneID});
}

void TesselZelSDKEventAdapter::OnEnterRoomSuccess(const BexoGameSvr::CResponseLoginBXGPara&, bool inGame) {
    note("OnEnterRoomSuccess. bReEnterRoom:" + std::to_string(inGame));
    LockedRoom = {};
    tell(SC_TAMBOHALL_ENTER_ROOM_SUCCESS);
}

void TesselZelSDKEventAdapter::OnEnterRoomFailed(const BexoGameSvr::CResponseLoginBXGPara& reply) {
    constexpr std::uint32_t kUnfinishedRoom[] = {10509, 10516};
    note("OnEnterRoomFailed. nResultID:" + std::to_string(reply.dwResultID));
    if (std::ranges::count(kUnfinishedRoom, reply.dwResultID)) {
        const auto* unit = findUnit(reply, BexoGameSvr::ETLV_LOCK_INFO);
        if (!unit) return;
        takeLock(unit->stLockInfo, LockedRoom);
        return tell(SC_TAMBOHALL_ROOM_LOCKED, TCMD_ROOM_LOCKED{2, LockedRoom.unSceneID});
    }
    if (state_ == State::InGame) return;
    tell(SC_TAMBOHALL_ENTER_ROOM_FAILED,
         TCMD_ENTER_ROOM_FAILED{reply.dwResultID, std::string(reply.text_szResultStr()), reply.iPlayerID});
}

void TesselZelSDKEventAdapter::OnSitDownResult(const BexoGameSvr::CResponseSitDownBXGPara& reply) {
    note("OnSitDownResult. nResultID:" + std::to_string(reply.dwResultID));
    if (reply.dwResultID != 0)
        tell(SC_TAMBOHALL_SIT_DOWN_FAILED,
             TCMD_SIT_DOWN_FAILED{reply.dwResultID, std::string(reply.text_szResultStr())});
}

void TesselZelSDKEventAdapter::OnLeaveRoom(int result, int reason, const std::string& text) {
    note("OnLeaveRoom :: nResultID:" + std::to_string(result) + ", nReason:" + std::to_string(reason));
    state_ = State::Normal;
    if (result != -1) tell(SC_TAMBOHALL_LEAVE_ROOM, TCMD_LEAVE_ROOM{result, reason, text});
}

// --- in the room

void TesselZelSDKEventAdapter::OnGameMsg(BytesView data) {
    TCMD_GAME_MSG message;
    message.iDataLen = static_cast<std::int32_t>(std::min(data.size(), message.abyData.size()));
    if (message.iDataLen == 0) return;
    std::copy_n(data.begin(), message.iDataLen, message.abyData.begin());
    tell(SC_TAMBOHALL_GAME_MSG, message);
}

void TesselZelSDKEventAdapter::OnChatMsg(BytesView block) {
    pass<BexoGameSvr::CNotifyTableMsgsParaBXG>(tell_, SC_TAMBOHALL_CHAT_MSG, block);
}

void TesselZelSDKEventAdapter::OnOtherMsg(std::int32_t id, BytesView block) {
    if (id == SC_GAME_START) state_ = State::InGame;
    if (id == SC_GAME_END) state_ = State::Normal;
    if (id == SC_USER_ENTER && holds<_tagPlayerInfo>(block))
        return tell(SC_TAMBOHALL_USER_ENTER, userOf(readPayload<_tagPlayerInfo>(block)));
    if (id == SC_USER_LIST) return tellUserList(block);
    if (id == TC_RECONNECT_MAINSVR && holds<eumReconnect>(block))
        return takeReconnectState(readPayload<eumReconnect>(block));

    const auto* row = std::ranges::find(kRoomMessages, id, [](const auto& row) { return row.message; });
    if (row != std::end(kRoomMessages)) return row->pass(tell_, row->id, block);
    note("OnOtherMsg，cmdID = " + std::to_string(id));
}

void TesselZelSDKEventAdapter::tellUserList(BytesView block) {
    const auto list = readPayload<_tagPlayerInfoArray>(block);
    const int count = std::clamp<int>(list.count, 0, std::size(list.playerInfo));
    for (const auto& player : std::span(list.playerInfo, count)) tell(SC_TAMBOHALL_USER_LIST, userOf(player));
}

void TesselZelSDKEventAdapter::takeReconnectState(eumReconnect phase) {
    using enum eumReconnect;
    note("OnOtherMsg::TC_RECONNECT_MAINSVR prev state: " + std::to_string(int(state_)) +
         ", new state: " + std::to_string(int(phase)));
    if (phase == eStartRecon) state_ = State::Reconnecting;
    if (state_ != State::Reconnecting) return;
    if (phase == eReconSuccess) state_ = State::Normal;
    if (phase == eReconSuccessInGame) state_ = State::InGame;
    tell(SC_TAMBOHALL_RECONNECT_STATE, phase);
    if (phase == eEndRecon) GetTamboHallInstance().part<CRoomEntry>().LeaveRoom();
}

}  // namespace game
