/*
 * Turns the events of the hall into numbered answers for the game, and the news of a weak or
 * returning line into engine notices. Some events are passed on only in certain states:
 * room_.state, shared with the room listener, decides whether a refusal matters, and IsLeaving
 * whether a departure was asked for. LockedRoom and LastRoom are filled on the way into a room.
 * The members are brought up to date before the game is told, because it is called at once and may
 * react from within the call.
 */
#include "game/bridge/hall/TesselZelSDKEventAdapter.h"

#include "game/bridge/HallRecords.h"
#include "game/log/Log.h"
#include "game/notices/Network.h"
#include "game/playing/Playing.h"
#include "hall/community/messages/PlayerMessages.h"
#include "hall/community/messages/Ranks.h"
#include "hall/core/TamboHall.h"
#include "hall/platform/device/SystemAPI.h"
#include "messages/community/AppQuickGameSvr.h"
#include "messages/community/CPdxTLVUtil.h"
#include "messages/room/Units.h"

namespace game {
namespace {

using namespace SorvGame;

// The default argument is evaluated where noteLock is called, so the place handed on is the
// caller's.
void noteLock(const std::string& what, const _SvrInfo& room,
              std::source_location where = std::source_location::current()) {
    note("TesselZelSDKEventAdapter::" + what + " : sceneId:" + std::to_string(room.unSceneID) +
             ", svrId:" + std::to_string(room.shSvrID) + ", roomId:" + std::to_string(room.shRoomID),
         where);
}

// The scene stands apart, in a list of its own. Where there is none, the one known before stays.
void takeLock(const BexoGameSvr::TLockInfo& lock, _SvrInfo& room) {
    // Server and room come from fixed fields and are set even when the list cannot be read: a lock
    // of 7 and 3 with a damaged list, over a known scene 10087, gives 7, 3 and 10087.
    room.shSvrID = lock.nLockedSvrID;
    room.shRoomID = lock.nLockedRoomID;
    constexpr std::uint16_t kScene = 2;
    CPdxTLVUtil list;
    std::int32_t scene = 0;
    if (const int error = list.initTLVDecodeBuffer(lock.bytes_szExtendBuf()))
        note("TesselZelSDKEventAdapter::OnEnterRoomFailed LockInfo get sceneId :: {ERROR]:ret = " +
             std::to_string(error));
    else if (list.Fetch(kScene, scene) == 0)
        room.unSceneID = static_cast<std::uint32_t>(scene);
}

}  // namespace

// --- login and links

void TesselZelSDKEventAdapter::OnLoginStage(LOGIN_STAGE stage, bool ok) {
    if (!ok) return tell(SC_TAMBOHALL_LOGIN_FAILED, {stage});
    // A failure is told at whatever stage it happens, a success at this one alone.
    if (stage != LOGIN_STAGE_SAFECGI) return;
    tell(SC_TAMBOHALL_AUTH_OK,
         {GetTamboHallInstance()->GetUIN(), GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath()});
}

void TesselZelSDKEventAdapter::OnGetPlayerInfo(int code, std::span<const _ResponseZankInfoPara>, int kind) {
    note("TesselZelSDKEventAdapter::OnGetPlayerInfo Called !");
    // The game gets the bare number; the players in the reply are not handed on.
    if (code == 0 && kind == 0) tell(SC_TAMBOHALL_PLAYER_INFO);
}

void TesselZelSDKEventAdapter::OnLirraSvrConnectSuccess() {
    note("TesselZelSDKEventAdapter::OnLirraSvrConnectSuccess");
    tell(SC_TAMBOHALL_LIRRA_CONNECTED);
}

void TesselZelSDKEventAdapter::OnNetworkChanged(int last, int current) {
    tell(SC_TAMBOHALL_NETWORK_CHANGED, {last, current});
}

// Of the room server the game hears as a room that it could not enter.
void TesselZelSDKEventAdapter::OnConnectFailed(eumCONNTYPE link) {
    // While he plays or reconnects, the state is not Normal and nothing is told.
    if (link == CONNTYPE_LIRRA && room_.state == State::Normal)
        tell(SC_TAMBOHALL_LOGIN_FAILED, {LOGIN_STAGE_SAFECGI});
}

void TesselZelSDKEventAdapter::OnConnDisconnect(eumCONNTYPE link) {
    note("TesselZelSDKEventAdapter::OnConnDisconnect type " + std::to_string(link));
    tell(SC_TAMBOHALL_DISCONNECTED, {link});
}

void TesselZelSDKEventAdapter::OnStartReconnecting() {
    engine::notices().post(NotifyOnNetworkReconnectBegin);
}

void TesselZelSDKEventAdapter::OnEndReconnecting(bool ok) {
    if (ok) engine::notices().post(NotifyOnNetworkReconnectEnd);
}

// Who thinks about his next move asks the server for nothing, and would not see that the line is weak.
void TesselZelSDKEventAdapter::OnRoomSvrLate(bool isLate) {
    // The end is posted whatever is being played, so a warning that began in a game can still be
    // taken back after it.
    if (!isLate) return engine::notices().post(NOTIFY_INGAME_WEAK_NETWORK_END);
    if (isPlayed(Play::Game)) engine::notices().post(NOTIFY_INGAME_WEAK_NETWORK_START);
}

void TesselZelSDKEventAdapter::OnResponsePing(int milliseconds) {
    tell(SC_TAMBOHALL_PING, {milliseconds});
}

void TesselZelSDKEventAdapter::OnResponseRelationRank(const _ResponseRelationRankPara& ranks) {
    note("TesselZelSDKEventAdapter::OnResponseRelationRank Called !");
    // tellLarge makes its copy on the heap, where tell would take the record by value.
    tellLarge(SC_TAMBOHALL_RELATION_RANK, ranks);
}

void TesselZelSDKEventAdapter::OnResponseWorldRank(const _ResponseWorldRankPara& ranks) {
    note("TesselZelSDKEventAdapter::OnResponseWorldRank Called !");
    tellLarge(SC_TAMBOHALL_WORLD_RANK, ranks);
}

// --- what the game has asked the hall for

void TesselZelSDKEventAdapter::OnResponseQueryMoney(bool ok, std::uint32_t uin, std::int64_t money) {
    if (ok) tell(SC_TAMBOHALL_QUERY_MONEY, {uin, money});
}

void TesselZelSDKEventAdapter::OnResponseUserHead(const _ResponseGetUserHead& reply) {
    const std::string_view url = reply.text_headUrl();
    tell(SC_TAMBOHALL_USER_HEAD, {reply.unUin, std::int16_t(url.size()), url});
}

void TesselZelSDKEventAdapter::OnGetGameOnlineNumber(int, std::span<const SceneOnline> scenes) {
    TCMD_ONLINE_NUMBER numbers;
    // Cut to what the arrays hold: of 12 scenes with space for 10, the first 10 are told and
    // iCount ends at 10.
    for (const SceneOnline& scene : scenes.first(std::min(scenes.size(), numbers.aiID.size()))) {
        numbers.aiID[numbers.iCount] = std::int32_t(scene.sceneId);
        numbers.aiOnline[numbers.iCount++] = std::int32_t(scene.online);
    }
    tell(SC_TAMBOHALL_ONLINE_NUMBER, numbers);
}

void TesselZelSDKEventAdapter::OnHttpReceive(std::span<const std::uint8_t> body, int) {
    // The event brings no status of its own, so a body that has arrived counts as 200.
    TCMD_HTTP_RESULT result{.iCode = 200};
    std::ranges::copy(body.first(std::min(body.size(), result.abyBody.size())), result.abyBody.begin());
    tell(SC_TAMBOHALL_HTTP_RESULT, result);
}

void TesselZelSDKEventAdapter::OnHttpRequestFailed(int error, int) {
    // The error takes the place of the 200 in iCode; the body stays at its default.
    tell(SC_TAMBOHALL_HTTP_RESULT, {error});
}

// --- the way into a room

void TesselZelSDKEventAdapter::OnResponseQuickGame(const AppQuickGameSvr::CRspRecommandRoom& reply,
                                                   bool entering) {
    const auto& found = reply.stSearchResultInfo;
    // A search without a result leaves both rooms as they were.
    if (found.iResultID != 0) return;
    LastRoom = {found.nSvrID, found.nRoomID, found.dwSceneID};
    // A locked player is told in either case. One who is not locked is told only when the search
    // was made without entering.
    if (!reply.bIsLocked && entering) return;
    LockedRoom = {reply.nLockSvrID, reply.nLockRoomID, found.dwSceneID};
    noteLock("OnResponseQuickGame::LockedInfo", LockedRoom);
    // The 1 marks a lock that came with a search; OnEnterRoomFailed sends 2 under the same number.
    tell(SC_TAMBOHALL_ROOM_LOCKED, {1, found.dwSceneID});
}

void TesselZelSDKEventAdapter::OnEnterRoomSuccess(const BexoGameSvr::CResponseLoginBXGPara&, bool inGame) {
    note("TesselZelSDKEventAdapter::OnEnterRoomSuccess. bReEnterRoom:" + std::to_string(inGame));
    // Cleared before the game is told, so that it finds no old lock when it reacts.
    LockedRoom = {};
    tell(SC_TAMBOHALL_ENTER_ROOM_SUCCESS);
}

void TesselZelSDKEventAdapter::OnEnterRoomFailed(const BexoGameSvr::CResponseLoginBXGPara& reply,
                                                 const std::string& text) {
    constexpr std::uint32_t kUnfinishedRoom[] = {10509, 10516};
    note("TesselZelSDKEventAdapter::OnEnterRoomFailed. nResultID:" + std::to_string(reply.dwResultID));
    // Looked at before the state, so a lock is told even during a game, and as a locked room
    // instead of a failure.
    if (std::ranges::count(kUnfinishedRoom, reply.dwResultID)) {
        const auto* unit = findUnit(reply, BexoGameSvr::ETLV_LOCK_INFO);
        // Without the unit there is no room to name: LockedRoom keeps its value and the game hears
        // nothing.
        if (!unit) return;
        takeLock(unit->stLockInfo, LockedRoom);
        noteLock("OnEnterRoomFailed LockInfo", LockedRoom);
        return tell(SC_TAMBOHALL_ROOM_LOCKED, {2, LockedRoom.unSceneID});
    }
    // Only a running game silences the refusal; someone who is reconnecting still hears of it.
    if (room_.state == State::InGame) return;
    tell(SC_TAMBOHALL_ENTER_ROOM_FAILED, {reply.dwResultID, std::string_view(text), reply.iPlayerID});
}

void TesselZelSDKEventAdapter::OnSitDownResult(const BexoGameSvr::CResponseSitDownBXGPara& reply,
                                               const std::string& text) {
    note("TesselZelSDKEventAdapter::OnSitDownResult. nResultID:" + std::to_string(reply.dwResultID));
    // Only a refusal is told here; a success leaves just the line in the log.
    if (reply.dwResultID != 0) tell(SC_TAMBOHALL_SIT_DOWN_FAILED, {reply.dwResultID, std::string_view(text)});
}

// Who has asked to leave is out, whether the room has answered or not. Who hasn't must hear of it, also when the room
// gives no reason.
void TesselZelSDKEventAdapter::OnLeaveRoom(int result, int reason, const std::string& text) {
    constexpr int kNoAnswer = -1, kUnknownReason = -1;
    note("TesselZelSDKEventAdapter::OnLeaveRoom :: nResultID:" + std::to_string(result) +
         ", nReason:" + std::to_string(reason) + ", ResultStr:" + text);
    // Set before any return below, so even a departure that is not told ends the game for the
    // other checks.
    room_.state = State::Normal;
    // Read and cleared in one step: one request accounts for one departure, and the next counts as
    // unasked.
    const bool isAwaited = std::exchange(IsLeaving, false);
    // A result 0 with reason 0 is told as 0 and 0 when he asked to leave, and as 0 and -1 when he
    // did not.
    const int why = reason == 0 && !isAwaited ? kUnknownReason : reason;
    // Tests reason, not why: a result -1 with reason 0 that nobody asked for becomes -1 and -1 in
    // the answer, but is still told.
    const bool isSilent = result == kNoAnswer && reason == kNoAnswer;
    if (!isSilent) return tell(SC_TAMBOHALL_LEAVE_ROOM, {result, why, text});
    // He asked and no answer came: an empty record goes out in place of the two -1, and the game
    // sees a plain departure.
    if (isAwaited) tell(SC_TAMBOHALL_LEAVE_ROOM, {});
}

}  // namespace game
