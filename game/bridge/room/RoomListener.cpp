/*
 * Turns what the room session reports into callbacks for the game. A handler picks the fields that
 * count, fills the record that belongs to a callback number and hands both to tell_, mostly
 * through tell(). Game events come in through OnRoomEvent, which passes seats and money on to
 * tellSeated, tellStoodUp and tellMoney. Between calls only state is remembered: the start and end
 * of a game and the phases of a reconnect move it, and it decides whether a phase is told at all.
 */
#include "game/bridge/room/RoomListener.h"

#include "game/bridge/HallRecords.h"
#include "game/log/Log.h"
#include "hall/entry/RoomEntry.h"
#include "hall/platform/text/Gbk.h"
#include "messages/room/Units.h"

namespace game {
namespace {

using namespace BexoGameSvr;
using SorvGame::eumReconnect;

SorvGame::CMainSvrProtocolManagerImp& session() {
    return SorvGame::GetTamboHallInstance()->part<SorvGame::CMainSvrProtocolManagerImp>();
}

std::int32_t me() {
    return std::int32_t(session().GetPlayerID());
}

// At the table of an appointment a game from outside plays (hall/game).
bool isPrivate() {
    // Silences only the user list and the coming and going at the table. Money, readiness, game
    // start and end, chat and game messages are told at a private table too.
    return SorvGame::GetTamboHallInstance()->IsPrivateRoom();
}

}  // namespace

void RoomListener::OnReConnectInfo(eumReconnect phase) {
    using enum eumReconnect;
    note("RoomListener::OnReConnectInfo prev state: " + std::to_string(int(state)) +
         ", phase: " + std::to_string(int(phase)));
    // From Normal or InGame, eStartRecon is the one phase that gets past the next line. A success
    // or an end without a start before it is dropped, unless the owner has set the public state to
    // Reconnecting himself.
    if (phase == eStartRecon) state = State::Reconnecting;
    if (state != State::Reconnecting) return;
    // State changes before the game is told, so whoever reads it during the callback finds the new
    // one. After either success, further phases are dropped until the next start.
    if (phase == eReconSuccess) state = State::Normal;
    if (phase == eReconSuccessInGame) state = State::InGame;
    tell(SC_TAMBOHALL_RECONNECT_STATE, {std::int32_t(phase)});
    // Has to be fetched after tell(), not before: a pointer taken earlier could be stale by now.
    auto* hall = SorvGame::GetTamboHallInstance();  // null: who has just heard of it has ended it
    if (hall && phase == eEndRecon) hall->part<SorvGame::CRoomEntry>().LeaveRoom();
}

// --- who is there

// The player himself comes first.
void RoomListener::OnUserList(Units others) {
    if (isPrivate()) return;
    tell(SC_TAMBOHALL_USER_LIST, session().getPlayerDetailInfo());
    // The list can hold units of other types; their union or record would not be a player's, so
    // they are passed over.
    for (const auto& unit : others)
        if (unit.nType == ETLV_PLAYER_DETAIL) tell(SC_TAMBOHALL_USER_LIST, unit.stValue.stPlayerDetailInfo);
}

void RoomListener::OnOwnDetail(const TPlayerDetailInfoBXG& myself) {
    // Tells a balance, not a change: the reason and the amount of change keep the record's
    // defaults. The one seat fills both nSeat and nSeatID, as in tellMoney.
    tell(SC_TAMBOHALL_PLAYER_MONEY_CHANGE, {.iPlayerID = myself.iPlayerID,
                                            .nSeat = myself.nSeatID,
                                            .nSeatID = myself.nSeatID,
                                            .llMoney = myself.llMoney});
}

void RoomListener::OnRoomEvent(const TGameEvent& event) {
    // An event that is not listed is dropped and leaves state alone.
    switch (event.iEventID) {
        case EGEID_SITDOWN:
            return tellSeated(event);
        case EGEID_STANDUP:
            return tellStoodUp(event);
        case EGEID_MONEY_CHANGE:
            return tellMoney(event);
        case EGEID_GAME_START:
            state = State::InGame;
            return tell_(SC_TAMBOHALL_GAME_START);
        case EGEID_GAME_END:
            state = State::Normal;
            return tell_(SC_TAMBOHALL_GAME_END);
        case EGEID_READY:
            // Names only the player, so the result and text keep their defaults. OnStartGameResult
            // uses the same callback number with both filled in.
            return tell(SC_TAMBOHALL_USER_READY, {.iPlayerID = event.iPlayerID});
        case EGEID_RELOGIN:
            return tell(SC_TAMBOHALL_PLAYER_RELOGIN, {event.iPlayerID});
        case EGEID_OFFLINE:
            return tell(SC_TAMBOHALL_PLAYER_OFFLINE, {event.iPlayerID});
        case EGEID_KICKED:
            return tell_(SC_TAMBOHALL_KICKED);
    }
}

void RoomListener::tellSeated(const TGameEvent& event) {
    if (isPrivate()) return;
    const auto* player = findUnit(event, ETLV_PLAYER_DETAIL);
    // Without a detail unit the game still hears that somebody has come, but with a default
    // record.
    tell(SC_TAMBOHALL_USER_ENTER, player ? player->stPlayerDetailInfo : TPlayerDetailInfoBXG());
}

void RoomListener::tellStoodUp(const TGameEvent& event) {
    if (isPrivate()) return;
    // Two forms under one number. With an exit unit, room and table are -1 and the last field is
    // the reason: seat 2 with reason 5 gives {player, -1, -1, 2, 5}. Without it, room and table
    // are real and the reason is -1.
    if (const auto* exit = findUnit(event, ETLV_EXIT_PLAYER))
        return tell(SC_TAMBOHALL_USER_EXIT,
                    {event.iPlayerID, -1, -1, event.nSeatID, exit->stExitPlayerInfo.nNStandUpReason});
    tell(SC_TAMBOHALL_USER_EXIT, {event.iPlayerID, event.nRoomID, event.nTableID, event.nSeatID, -1});
}

void RoomListener::tellMoney(const TGameEvent& event) {
    const auto* unit = findUnit(event, ETLV_PLAYER_MONEY_CHANGE);
    // Amount and new balance stand only in this unit, so without it there is nothing to tell.
    if (!unit) return;
    const auto& money = unit->stPlayerMoneyChangeInfo;
    tell(SC_TAMBOHALL_PLAYER_MONEY_CHANGE,
         {event.iPlayerID, event.nSeatID, event.nSeatID, money.nMoneyChangeReason, money.llMoneyChangeValue,
          money.llMoneyCurValue});
}

// --- what becomes of the player's own wishes

void RoomListener::OnStartGameResult(const CResponseReadyBXGPara& reply) {
    // The answer to the player's own wish to start, hence me(). The room's text is converted from
    // GB2312 to UTF-8 before the game gets it.
    tell(SC_TAMBOHALL_USER_READY, {std::int32_t(reply.dwResultID), me(),
                                   std::string_view(GBK_HELPER::GB2312ToUTF_8(reply.text_szResultStr()))});
}

void RoomListener::OnStandUp(std::int16_t reason) {
    constexpr std::int32_t kNoSeat = 127;
    // The session gives only a reason here, no seat, so kNoSeat fills that field. The rest has the
    // form that tellStoodUp uses when a reason is known.
    if (!isPrivate()) tell(SC_TAMBOHALL_USER_EXIT, {me(), -1, -1, kNoSeat, reason});
}

void RoomListener::OnGroupReadyResult(const CRspGroupPlayerReadyPara& reply) {
    constexpr std::int32_t kIsDropped = 15804;
    // Only 0 counts as success. Other results lose their value: 1 and -1 both reach the game as
    // event 15804.
    if (reply.iResultID == 0) return tell(SC_TAMBOHALL_GROUP_MEMBER_READY, {reply.dwUin});
    tell(SC_TAMBOHALL_GROUP_NOTIFY_EVENT, {.iEventID = kIsDropped});  // the room knows of no friend with him
}

// --- what is played and said

void RoomListener::OnGameMessage(BytesView frame) {
    if (frame.empty()) return;
    TCMD_GAME_MSG message;
    setData(message, frame);
    tell_({SC_TAMBOHALL_GAME_MSG, message});
}

void RoomListener::OnNotifyCallPlayer(const CNotifyCallPlayerBXGPara& notice) {
    TCMD_CALL_PLAYER call{.nType = notice.nNotifyMsgType};
    setData(call, notice.bytes_szNotifyMsg());
    tell(SC_TAMBOHALL_CALL_PLAYER, call);
}

void RoomListener::OnTalkOnTable(const CNotifyTableMsgsParaBXG& notice) {
    TCMD_CHAT_MSG talk{.iTableID = notice.nTableID,
                       .iPlayerID = notice.iSrcPlayerId,
                       .iTalkID = notice.nTalkID,
                       .iType = notice.nType};
    setData(talk, notice.bytes_szMsg());
    tell(SC_TAMBOHALL_CHAT_MSG, talk);
}

void RoomListener::OnGroupReady(const CNotifyGroupReadyPara& notice) {
    tell(SC_TAMBOHALL_GROUP_READY, notice);
}

void RoomListener::OnGroupPlayerEvent(const CNotifyGroupPlayerEventPara& notice) {
    tell(SC_TAMBOHALL_GROUP_NOTIFY_EVENT, notice);
}

}  // namespace game
