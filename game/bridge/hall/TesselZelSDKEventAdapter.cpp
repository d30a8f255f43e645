#include "game/bridge/hall/TesselZelSDKEventAdapter.h"

#include "game/bridge/HallRecords.h"
#include "game/notices/Network.h"
#include "hall/community/messages/PlayerMessages.h"
#include "hall/community/messages/Ranks.h"
#include "hall/core/TamboHall.h"
#include "hall/log/Log.h"
#include "hall/platform/device/SystemAPI.h"
#include "hall/protocol/OtherMsgBlock.h"
#include "messages/community/AppQuickGameSvr.h"
#include "messages/community/CPdxTLVUtil.h"
#include "messages/room/Units.h"

namespace game {
namespace {

using namespace SorvGame;

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "Zozuv", "TesselZelSDKEventAdapter::" + text);
}

void noteLock(const std::string& where, const _SvrInfo& room) {
    note(where + " : sceneId:" + std::to_string(room.unSceneID) + ", svrId:" + std::to_string(room.shSvrID) +
         ", roomId:" + std::to_string(room.shRoomID));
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

// --- What happens in the room, as the game hears of it

TCMD_NOTIFY_USERENTER userOf(const _tagPlayerInfo& player) {
    return {.iPlayerID = player.iPlayerID,
            .dwPlayerUin = player.dwPlayerUin,
            .nPlayerStatus = player.nPlayerStatus,
            .nTableID = player.nTableID,
            .nSeatID = player.nSeatID,
            .chGender = player.chGender,
            .llMoney = player.llMoney,
            .szNick = player.text_szNick(),
            .szHeadUrl = player.text_szHeadUrl(),
            .iAccountType = player.iAccountType,
            .iClientType = player.iClientType};
}

TCMD_NOTIFY_USEREXIT exitOf(const RoomEventInfo& event) {
    return {event.iPlayerID, event.nRoomID, event.nTableID, event.nSeatID, event.nReason};
}

TCMD_PLAYER playerOf(const RoomEventInfo& event) {
    return {event.iPlayerID};
}

TCMD_PLAYER_MONEY_CHANGE moneyOf(const MoneyChangeInfo& change) {
    return {change.iPlayerID,          change.nSeatID,        change.nSeatID, change.nMoneyChangeReason,
            change.llMoneyChangeValue, change.llMoneyCurValue};
}

TCMD_CALL_PLAYER callOf(const CallPlayerInfo& call) {
    TCMD_CALL_PLAYER told{.nType = call.nNotifyMsgType, .iDataLen = call.nNotifyMsgLen};
    std::ranges::copy(call.szNotifyMsg, told.abyData.begin());
    return told;
}

TCMD_CHAT_MSG chatOf(const BexoGameSvr::CNotifyTableMsgsParaBXG& chat) {
    const BytesView text = chat.bytes_szMsg();
    TCMD_CHAT_MSG told{.iTableID = chat.nTableID,
                       .iPlayerID = chat.iSrcPlayerId,
                       .iTalkID = chat.nTalkID,
                       .iType = chat.nType,
                       .iDataLen = static_cast<std::int32_t>(text.size())};
    std::ranges::copy(text, told.abyData.begin());
    return told;
}

TCMD_GROUP_MEMBER_READY memberOf(const std::uint32_t& uin) {
    return {uin};
}

// Whether he is a member there stands in bits among others.
TCMD_FRIEND_LIST::Friend friendOf(const _ResponseRelationRankPara::RankInfo& rank) {
    const auto& more = rank.m_stExData;
    const int identity =
        more.m_abIdent[0] >> 7 | (more.m_abIdent[1] & 1) << 1 | (more.m_abIdent[1] >> 1 & 1) << 2;
    return {.dwUin = rank.m_unUin,
            .iRank = rank.m_iRank,
            .iValue = rank.m_iValue,
            .iIdentity = identity,
            .szOpenID = rank.text_m_abOpenID(),
            .szNick = more.text_m_abNick(),
            .szAlbumUrl = more.text_m_abAlbumURL()};
}

template <class Record>
Record asItIs(const Record& record) {
    return record;
}

template <class Payload>
bool holds(BytesView block) {
    return block.size() >= offsetof(OtherMsgBlock, abData) + sizeof(Payload);
}

template <class Record, class Payload>
Payload payloadOf(Record (*)(const Payload&));

// A block that ends too early is dropped.
template <auto number, auto recordOf>
void pass(const Tell& tell, BytesView block) {
    using Payload = decltype(payloadOf(recordOf));
    if (!holds<Payload>(block)) return note("a short message for " + std::to_string(number));
    auto record = recordOf(readPayload<Payload>(block));
    tell({number, record});
}
template <auto number>
void pass(const Tell& tell, BytesView) {
    tell(number);
}

constexpr struct {
    std::int32_t message;
    void (*pass)(const Tell& tell, BytesView block);
} kRoomMessages[] = {
    {SC_USER_ENTER, pass<SC_TAMBOHALL_USER_ENTER, userOf>},
    {SC_USER_EXIT, pass<SC_TAMBOHALL_USER_EXIT, exitOf>},
    {SC_MONEY_CHANGE, pass<SC_TAMBOHALL_PLAYER_MONEY_CHANGE, moneyOf>},
    {SC_USER_RELOGIN, pass<SC_TAMBOHALL_PLAYER_RELOGIN, playerOf>},
    {SC_USER_OFFLINE, pass<SC_TAMBOHALL_PLAYER_OFFLINE, playerOf>},
    {SC_GAME_START, pass<SC_TAMBOHALL_GAME_START>},
    {SC_GAME_END, pass<SC_TAMBOHALL_GAME_END>},
    {SC_KICKED, pass<SC_TAMBOHALL_KICKED>},
    {SC_LOGOUT_MAINSVR, pass<SC_TAMBOHALL_LOGOUT_MAINSVR, playerOf>},
    {SC_CALL_PLAYER, pass<SC_TAMBOHALL_CALL_PLAYER, callOf>},
    {SC_GROUP_MEMBER_READY, pass<SC_TAMBOHALL_GROUP_MEMBER_READY, memberOf>},
    {SC_GROUP_READY, pass<SC_TAMBOHALL_GROUP_READY, asItIs<BexoGameSvr::CNotifyGroupReadyPara>>},
    {SC_GROUP_PLAYER_EVENT,
     pass<SC_TAMBOHALL_GROUP_NOTIFY_EVENT, asItIs<BexoGameSvr::CNotifyGroupPlayerEventPara>>},
};

}  // namespace

// --- login and links

void TesselZelSDKEventAdapter::OnLoginStage(LOGIN_STAGE stage, bool ok) {
    if (!ok) return tell(SC_TAMBOHALL_LOGIN_FAILED, {stage});
    if (stage != LOGIN_STAGE_SAFECGI) return;
    tell(SC_TAMBOHALL_AUTH_OK,
         {GetTamboHallInstance()->GetUIN(), GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath()});
}

void TesselZelSDKEventAdapter::OnGetPlayerInfo(int code, std::span<const _ResponseZankInfoPara>, int kind) {
    note("OnGetPlayerInfo Called !");
    if (code == 0 && kind == 0) tell(SC_TAMBOHALL_PLAYER_INFO);
}

void TesselZelSDKEventAdapter::OnLirraSvrConnectSuccess() {
    note("OnLirraSvrConnectSuccess");
    tell(SC_TAMBOHALL_LIRRA_CONNECTED);
}

void TesselZelSDKEventAdapter::OnNetworkChanged(int last, int current) {
    tell(SC_TAMBOHALL_NETWORK_CHANGED, {last, current});
}

// Of the room server the game hears as a room that it could not enter.
void TesselZelSDKEventAdapter::OnConnectFailed(eumCONNTYPE link) {
    if (link == CONNTYPE_LIRRA && state_ == State::Normal)
        tell(SC_TAMBOHALL_LOGIN_FAILED, {LOGIN_STAGE_SAFECGI});
}

void TesselZelSDKEventAdapter::OnConnDisconnect(eumCONNTYPE link) {
    note("OnConnDisconnect type " + std::to_string(link));
    tell(SC_TAMBOHALL_DISCONNECTED, {link});
}

void TesselZelSDKEventAdapter::OnStartReconnecting() {
    engine::notices().post(NotifyOnNetworkReconnectBegin);
}

void TesselZelSDKEventAdapter::OnEndReconnecting(bool ok) {
    if (ok) engine::notices().post(NotifyOnNetworkReconnectEnd);
}

void TesselZelSDKEventAdapter::OnResponsePing(int milliseconds) {
    tell(SC_TAMBOHALL_PING, {milliseconds});
}

void TesselZelSDKEventAdapter::OnResponseRelationRank(const _ResponseRelationRankPara& ranks) {
    note("OnResponseRelationRank Called !");
    tellLarge(SC_TAMBOHALL_RELATION_RANK, ranks);
}

void TesselZelSDKEventAdapter::OnResponseWorldRank(const _ResponseWorldRankPara& ranks) {
    note("OnResponseWorldRank Called !");
    tellLarge(SC_TAMBOHALL_WORLD_RANK, ranks);
}

// --- what the game has asked the hall for

void TesselZelSDKEventAdapter::OnResponseQueryMoney(bool, std::uint32_t uin, std::int64_t money) {
    tell(SC_TAMBOHALL_QUERY_MONEY, {uin, money});
}

void TesselZelSDKEventAdapter::OnResponseUserHead(const _ResponseGetUserHead& reply) {
    const std::string_view url = reply.text_headUrl();
    tell(SC_TAMBOHALL_USER_HEAD, {reply.unUin, std::int16_t(url.size()), url});
}

void TesselZelSDKEventAdapter::OnGetGameOnlineNumber(int, std::span<const SceneOnline> scenes) {
    TCMD_ONLINE_NUMBER numbers;
    for (const SceneOnline& scene : scenes.first(std::min(scenes.size(), numbers.aiID.size()))) {
        numbers.aiID[numbers.iCount] = std::int32_t(scene.sceneId);
        numbers.aiOnline[numbers.iCount++] = std::int32_t(scene.online);
    }
    tell(SC_TAMBOHALL_ONLINE_NUMBER, numbers);
}

void TesselZelSDKEventAdapter::OnHttpReceive(std::span<const std::uint8_t> body, int) {
    TCMD_HTTP_RESULT result{.iCode = 200};
    std::ranges::copy(body.first(std::min(body.size(), result.abyBody.size())), result.abyBody.begin());
    tell(SC_TAMBOHALL_HTTP_RESULT, result);
}

void TesselZelSDKEventAdapter::OnHttpRequestFailed(int error, int) {
    tell(SC_TAMBOHALL_HTTP_RESULT, {error});
}

// --- the way into a room

void TesselZelSDKEventAdapter::OnResponseQuickGame(const AppQuickGameSvr::CRspRecommandRoom& reply,
                                                   bool entering) {
    const auto& found = reply.stSearchResultInfo;
    if (found.iResultID != 0) return;
    LastRoom = {found.nSvrID, found.nRoomID, found.dwSceneID};
    if (!reply.bIsLocked && entering) return;
    LockedRoom = {reply.nLockSvrID, reply.nLockRoomID, found.dwSceneID};
    noteLock("OnResponseQuickGame::LockedInfo", LockedRoom);
    tell(SC_TAMBOHALL_ROOM_LOCKED, {1, found.dwSceneID});
}

void TesselZelSDKEventAdapter::OnEnterRoomSuccess(const BexoGameSvr::CResponseLoginBXGPara&, bool inGame) {
    note("OnEnterRoomSuccess. bReEnterRoom:" + std::to_string(inGame));
    LockedRoom = {};
    tell(SC_TAMBOHALL_ENTER_ROOM_SUCCESS);
}

void TesselZelSDKEventAdapter::OnEnterRoomFailed(const BexoGameSvr::CResponseLoginBXGPara& reply,
                                                 const std::string& text) {
    constexpr std::uint32_t kUnfinishedRoom[] = {10509, 10516};
    note("OnEnterRoomFailed. nResultID:" + std::to_string(reply.dwResultID));
    if (std::ranges::count(kUnfinishedRoom, reply.dwResultID)) {
        const auto* unit = findUnit(reply, BexoGameSvr::ETLV_LOCK_INFO);
        if (!unit) return;
        takeLock(unit->stLockInfo, LockedRoom);
        noteLock("OnEnterRoomFailed LockInfo", LockedRoom);
        return tell(SC_TAMBOHALL_ROOM_LOCKED, {2, LockedRoom.unSceneID});
    }
    if (state_ == State::InGame) return;
    tell(SC_TAMBOHALL_ENTER_ROOM_FAILED, {reply.dwResultID, std::string_view(text), reply.iPlayerID});
}

void TesselZelSDKEventAdapter::OnSitDownResult(const BexoGameSvr::CResponseSitDownBXGPara& reply,
                                               const std::string& text) {
    note("OnSitDownResult. nResultID:" + std::to_string(reply.dwResultID));
    if (reply.dwResultID != 0) tell(SC_TAMBOHALL_SIT_DOWN_FAILED, {reply.dwResultID, std::string_view(text)});
}

void TesselZelSDKEventAdapter::OnLeaveRoom(int result, int reason, const std::string& text) {
    note("OnLeaveRoom :: nResultID:" + std::to_string(result) + ", nReason:" + std::to_string(reason) +
         ", ResultStr:" + text);
    state_ = State::Normal;
    if (result != -1) tell(SC_TAMBOHALL_LEAVE_ROOM, {result, reason, text});
}

// --- in the room

void TesselZelSDKEventAdapter::OnGameMsg(BytesView data) {
    TCMD_GAME_MSG message;
    message.iDataLen = static_cast<std::int32_t>(std::min(data.size(), message.abyData.size()));
    if (message.iDataLen == 0) return;
    std::copy_n(data.begin(), message.iDataLen, message.abyData.begin());
    note("OnGameMsg");
    tell(SC_TAMBOHALL_GAME_MSG, message);
}

void TesselZelSDKEventAdapter::OnChatMsg(BytesView block) {
    pass<SC_TAMBOHALL_CHAT_MSG, chatOf>(tell_, block);
}

void TesselZelSDKEventAdapter::OnOtherMsg(std::int32_t id, BytesView block) {
    note("OnOtherMsg，cmdID = " + std::to_string(id));
    if (id == SC_KICKED) note("OnOtherMsg::SC_KICKED");
    if (id == SC_LOGOUT_MAINSVR) note("OnOtherMsg::SC_LOGOUT_MAINSVR");
    if (id == SC_GAME_START) state_ = State::InGame;
    if (id == SC_GAME_END || id == SC_LOGOUT_MAINSVR) state_ = State::Normal;
    if (id == SC_USER_LIST) return tellUserList(block);
    if (id == SC_USER_READY) return tellReady(block);
    if (id == TC_RECONNECT_MAINSVR && holds<eumReconnect>(block))
        return takeReconnectState(readPayload<eumReconnect>(block));

    const auto* row = std::ranges::find(kRoomMessages, id, [](const auto& row) { return row.message; });
    if (row != std::end(kRoomMessages)) row->pass(tell_, block);
}

void TesselZelSDKEventAdapter::OnLirraMsg(std::int32_t type, BytesView block) {
    constexpr std::int32_t kFriendRanks = 12;
    if (type != kFriendRanks || !holds<CResponseRelationRankInfo>(block)) return;
    const auto ranks =
        std::make_unique<CResponseRelationRankInfo>(readPayload<CResponseRelationRankInfo>(block));
    if (ranks->m_shResultID != 0) return;
    const auto list = std::make_unique<TCMD_FRIEND_LIST>();
    list->aiHeader = std::to_array(ranks->header);
    list->iCount = std::clamp<std::int32_t>(ranks->m_iNodeNum, 0, list->astFriends.size());
    list->iReserved = ranks->m_iReserved;
    std::ranges::transform(std::span(ranks->rankInfos).first(list->iCount), list->astFriends.begin(),
                           friendOf);
    tell_({SC_TAMBOHALL_FRIEND_LIST, *list});
}

void TesselZelSDKEventAdapter::tellUserList(BytesView block) {
    const auto list = readPayload<_tagPlayerInfoArray>(block);
    const int count = std::clamp<int>(list.count, 0, std::size(list.playerInfo));
    for (const auto& player : std::span(list.playerInfo, count)) tell(SC_TAMBOHALL_USER_LIST, userOf(player));
}

// The result stands in the block's head.
void TesselZelSDKEventAdapter::tellReady(BytesView block) {
    if (!holds<ReadyInfo>(block)) return note("a short answer to ready");
    std::int32_t result = 0;
    std::memcpy(&result, block.data() + offsetof(OtherMsgBlock, iResult), sizeof result);
    const auto info = readPayload<ReadyInfo>(block);
    tell(SC_TAMBOHALL_USER_READY, {result, info.player.iPlayerID, info.text_szResultStr()});
}

void TesselZelSDKEventAdapter::takeReconnectState(eumReconnect phase) {
    using enum eumReconnect;
    note("OnOtherMsg::TC_RECONNECT_MAINSVR prev state: " + std::to_string(int(state_)) +
         ", new state: " + std::to_string(int(phase)));
    if (phase == eStartRecon) state_ = State::Reconnecting;
    if (state_ != State::Reconnecting) return;
    if (phase == eReconSuccess) state_ = State::Normal;
    if (phase == eReconSuccessInGame) state_ = State::InGame;
    tell(SC_TAMBOHALL_RECONNECT_STATE, {std::int32_t(phase)});
    auto* hall = GetTamboHallInstance();  // null: who has just heard of it has ended it
    if (hall && phase == eEndRecon) hall->part<CRoomEntry>().LeaveRoom();
}

}  // namespace game
