/*
 * Turns what the room session reports into messages for the game. Most handlers choose a message
 * id, fill a payload and pass both to `send`, which wraps them in a block and drops them while the
 * proxy has no game. `OnRoomEvent` sorts table events: some need data from the units that came
 * with them, others pass with only their ids. Player and viewer records become `_tagPlayerInfo`
 * entries in lists of fixed size. Nothing is remembered between calls; the hall, session and proxy
 * are held by reference, so they must outlive this listener.
 */
#include "hall/game/RoomMessages.h"

#include <algorithm>

#include "hall/game/GameProxyImp.h"
#include "hall/game/OtherMsgBlock.h"
#include "messages/room/Units.h"

namespace SorvGame {
namespace {

using namespace BexoGameSvr;

// Events that the game hears as they are.
constexpr struct {
    GameEventID event;
    TamboHallOtherCmd message;
} kPlainEvents[] = {
    {EGEID_GAME_START, SC_GAME_START},
    {EGEID_GAME_END, SC_GAME_END},
    {EGEID_READY, SC_USER_READY},
    {EGEID_RELOGIN, SC_USER_RELOGIN},
    {EGEID_OFFLINE, SC_USER_OFFLINE},
    {EGEID_KICKED, SC_KICKED},
    {EGEID_PRESENT_BEAN_FAILED, SC_PRESENT_BEAN_FAILED},
};

// `length` changes only what `iDataLen` says; the block is built from the whole payload either
// way. `OnStartGameResult` uses this to announce less than it sends.
template <class Payload>
void send(const CGameProxyImp& proxy, TamboHallOtherCmd id, const Payload& payload, std::int32_t result = 0,
          std::int32_t length = sizeof(Payload)) {
    if (!proxy.hasGame()) return;
    const auto block = blockOf(id, payload, result);
    block->iDataLen = length;
    proxy.SendCmdMessageToGame(id, bytesOf(*block));
}

// Filled by position, so the order here must follow that of the fields in `RoomEventInfo`. The
// fifth value stays -1 unless a caller replaces the whole record, as `sendStoodUp` does.
RoomEventInfo infoOf(const TGameEvent& event) {
    return {event.iPlayerID, event.nRoomID, event.nTableID, event.nSeatID, -1};
}

// What the server tells of players and of viewers alike.
template <class Person>
_tagPlayerInfo personOf(const Person& person) {
    // Members that are not named take their defaults. A viewer's record stays like that, while
    // `playerOf` goes on to fill in age, avatar and the rest.
    _tagPlayerInfo info{.iPlayerID = person.iPlayerID,
                        .dwPlayerUin = person.dwPlayerUin,
                        .nPlayerStatus = person.nPlayerStatus,
                        .nTableID = person.nTableID,
                        .nSeatID = person.nSeatID,
                        .nNickLen = person.nNickLen,
                        .iLevel = person.nLevel,
                        .llMoney = person.llMoney,
                        .iClientType = person.iClientType,
                        .nHeadUrlLen = person.nHeadUrlLen,
                        .llScore = person.llScore};
    // The whole array is copied whatever `nNickLen` says, so the target must be at least as large
    // as the source. The same holds for the other text copies.
    std::ranges::copy(person.szNick, info.szNick);
    std::ranges::copy(person.szHeadUrl, info.szHeadUrl);
    return info;
}

_tagPlayerInfo playerOf(const TPlayerDetailInfoBXG& detail) {
    _tagPlayerInfo info = personOf(detail);
    info.chAge = detail.chAge;
    info.chGender = detail.chGender;
    info.dwExperience = detail.dwExperience;
    info.nHeartCount = detail.nHeartCount;
    info.iAvatarID = detail.iAvatarID;
    info.iAvatarLevel = detail.iAvatarLevel;
    info.iAvatarSkillNum = detail.iAvatarSkillNum;
    std::ranges::copy(detail.avatarSkillID, info.avatarSkillID);
    info.iAccountType = detail.iAccountType;
    info.nIdentLen = detail.nIdentLen;
    std::ranges::copy(detail.szIdentInfo, info.szIdentInfo);
    info.iUsingFaceItemID = detail.iUsingFaceItemID;
    info.stPlayerDetailTLV = detail.stPlayerDetailTLV;
    return info;
}

// Those that there is no room for are left out.
void add(_tagPlayerInfoArray& list, const _tagPlayerInfo& player) {
    // `count` is both the number of entries and the next free index. This check keeps it within
    // the array, which `uinAtSeat` relies on when it makes a span of that length.
    if (list.count < std::ssize(list.playerInfo)) list.playerInfo[list.count++] = player;
}

// `nType` tells which member of `stValue` is filled, so it is looked at before the detail is read.
// Units of other types are passed over.
void addPlayers(_tagPlayerInfoArray& list, std::span<const TTLVUNIT> units) {
    for (const auto& unit : units)
        if (unit.nType == ETLV_PLAYER_DETAIL) add(list, playerOf(unit.stValue.stPlayerDetailInfo));
}

// Gives 0 when nobody sits there. The loop runs to the end, so of two players with the same seat
// the later one counts.
std::uint32_t uinAtSeat(const _tagPlayerInfoArray& seated, std::int16_t seat) {
    std::uint32_t uin = 0;
    for (const auto& player : std::span(seated.playerInfo, seated.count))
        if (player.nSeatID == seat) uin = player.dwPlayerUin;
    return uin;
}

}  // namespace

void CRoomMessages::OnReConnectInfo(eumReconnect state) {
    send(proxy_, TC_RECONNECT_MAINSVR, state);
}

void CRoomMessages::OnRecommendCommodity(std::uint32_t type) {
    send(proxy_, SC_RCMD_BUY_COMMODITY, type);
}

void CRoomMessages::OnOwnDetail(const TPlayerDetailInfoBXG& myself) {
    // Only the balance is known here, not what changed it, so reason and amount keep their
    // defaults.
    send(proxy_, SC_MONEY_CHANGE,
         MoneyChangeInfo{.iPlayerID = myself.iPlayerID,
                         .nTableID = myself.nTableID,
                         .nSeatID = myself.nSeatID,
                         .llMoneyCurValue = myself.llMoney});
    send(proxy_, SC_HEART_COUNT,
         HeartCountInfo{myself.iPlayerID, myself.nTableID, myself.nSeatID, myself.nHeartCount});
}

void CRoomMessages::OnUserList(Units others) {
    const auto list = std::make_unique<_tagPlayerInfoArray>();
    // The own player comes from the session and goes in first, so it keeps its place even if the
    // others fill the list.
    add(*list, playerOf(session_.getPlayerDetailInfo()));
    addPlayers(*list, others);
    send(proxy_, hall_.IsPrivateRoom() ? SC_USER_LIST_PRIVATE : SC_USER_LIST, *list);
}

// Takes two passes over the same units, since a viewer may come before the player being watched:
// first the seated are gathered, then each viewer is matched to one by seat. If the player at seat
// 2 has uin 10001, a viewer with seat 2 gets `dwUinLookOn` 10001; at an empty seat it gets 0.
void CRoomMessages::OnViewSeat(std::uint32_t result, Units players, bool alsoSeated) {
    const auto seated = std::make_unique<_tagPlayerInfoArray>();
    addPlayers(*seated, players);
    const auto viewers = std::make_unique<_tagPlayerInfoArray>();
    for (const auto& unit : players) {
        if (unit.nType != ETLV_PLAYER_VIEW_SEAT) continue;
        _tagPlayerInfo viewer = personOf(unit.stValue.stPlayerViewSeatInfo);
        viewer.dwUinLookOn = uinAtSeat(*seated, viewer.nSeatID);
        add(*viewers, viewer);
    }
    send(proxy_, SC_VIEW_SEAT, *viewers, result);
    // Goes out under the private id in any kind of room, unlike the list from `OnUserList`, and
    // only after the viewers.
    if (alsoSeated) send(proxy_, SC_USER_LIST_PRIVATE, *seated, result);
}

void CRoomMessages::OnAppointmentKey(std::uint32_t result, const TAppointmentKey& key) {
    send(proxy_, SC_APPOINTMENT_KEY, key, result);
}

void CRoomMessages::OnGameMessage(BytesView data) {
    proxy_.SendGameMessageToGame(data);
}

void CRoomMessages::OnRoomEvent(const TGameEvent& event) {
    // Each case returns, so the table below is searched only for events that need no data of their
    // own.
    switch (event.iEventID) {
        case EGEID_SITDOWN:
            return sendEntered(event);
        case EGEID_STANDUP:
            return sendStoodUp(event);
        case EGEID_VIEW_SEAT:
            return OnViewSeat(0, unitsOf(event), false);
        case EGEID_MONEY_CHANGE:
            return sendMoneyChange(event);
        case EGEID_COUNT_NORMAL_ITEM_CHANGE:
            return sendItemChange(event);
        case EGEID_CANCEL_VIEW_SEAT: {
            const auto list = std::make_unique<_tagPlayerInfoArray>();
            // A list of one, with just enough to tell who stopped watching and where; the other
            // members keep their defaults.
            add(*list, {.iPlayerID = event.iPlayerID, .nTableID = event.nTableID, .nSeatID = event.nSeatID});
            return send(proxy_, SC_CANCEL_VIEW_SEAT, *list);
        }
    }
    // EGEID_OFFLINE, for example, goes out as SC_USER_OFFLINE with the ids from `infoOf`. An event
    // that is neither in the switch nor in the table is dropped without a word.
    for (const auto& plain : kPlainEvents)
        if (plain.event == event.iEventID) send(proxy_, plain.message, infoOf(event));
}

void CRoomMessages::sendEntered(const TGameEvent& event) const {
    const auto* player = findUnit(event, ETLV_PLAYER_DETAIL);
    // The message goes out even when the event brings no player detail; the game then gets a
    // record of defaults.
    send(proxy_, hall_.IsPrivateRoom() ? SC_USER_ENTER_PRIVATE : SC_USER_ENTER,
         player ? playerOf(player->stPlayerDetailInfo) : _tagPlayerInfo{});
}

void CRoomMessages::sendStoodUp(const TGameEvent& event) const {
    RoomEventInfo info = infoOf(event);
    // An exit unit replaces the whole record, not just the reason: room and table fall back to
    // their defaults. Without one, the ids of the event and the -1 from `infoOf` remain.
    if (const auto* exit = findUnit(event, ETLV_EXIT_PLAYER))
        info = {.iPlayerID = event.iPlayerID,
                .nSeatID = event.nSeatID,
                .nReason = exit->stExitPlayerInfo.nNStandUpReason};
    send(proxy_, hall_.IsPrivateRoom() ? SC_USER_EXIT_PRIVATE : SC_USER_EXIT, info);
}

void CRoomMessages::sendMoneyChange(const TGameEvent& event) const {
    const auto* unit = findUnit(event, ETLV_PLAYER_MONEY_CHANGE);
    // Without the unit there are no amounts to tell, so the game hears nothing, whereas
    // `sendEntered` would send an empty record.
    if (!unit) return;
    const auto& change = unit->stPlayerMoneyChangeInfo;
    send(proxy_, SC_MONEY_CHANGE,
         MoneyChangeInfo{event.iPlayerID, event.nTableID, event.nSeatID, change.nMoneyChangeReason,
                         change.llMoneyChangeValue, change.llMoneyCurValue});
}

void CRoomMessages::sendItemChange(const TGameEvent& event) const {
    const auto* unit = findUnit(event, ETLV_PLAYER_ITEM_CHANGE);
    if (!unit) return;
    const auto& change = unit->stPlayerCountNormalItemChangeInfo;
    // By position again: the reason, the change, the new count, and the item's id last.
    send(proxy_, SC_CHANGE_ITEM,
         ItemChangeInfo{event.iPlayerID, event.nTableID, event.nSeatID, change.nItemChangeReason,
                        change.iItemChangeCount, change.iItemCurCount, change.iItemID});
}

void CRoomMessages::OnStartGameResult(const CResponseReadyBXGPara& reply) {
    // The reply is for the own player, whose id comes from the session. The other members of
    // `player` keep their defaults.
    ReadyInfo info{.player = {.iPlayerID = static_cast<std::int32_t>(session_.GetPlayerID())},
                   .nResultStrLen = reply.nResultStrLen};
    std::ranges::copy(reply.szResultStr, info.szResultStr);
    // SC_USER_READY also goes out for EGEID_READY, but with a `RoomEventInfo` as its payload.
    send(proxy_, SC_USER_READY, info, reply.dwResultID, sizeof info.player);  // the text does not count
}

// Tells that the own player has left the seat, under the same ids as `sendStoodUp`. No event comes
// with it, so the player's id is the session's and the seat is `kNoSeat`.
void CRoomMessages::OnStandUp(std::int16_t reason) {
    constexpr std::int16_t kNoSeat = 127;
    send(proxy_, hall_.IsPrivateRoom() ? SC_USER_EXIT_PRIVATE : SC_USER_EXIT,
         RoomEventInfo{.iPlayerID = static_cast<std::int32_t>(session_.GetPlayerID()),
                       .nSeatID = kNoSeat,
                       .nReason = reason});
}

void CRoomMessages::OnGroupReadyResult(const CRspGroupPlayerReadyPara& reply) {
    // Only a success is passed on, as the bare uin of the member; any other result ends here.
    if (reply.iResultID == 0) send(proxy_, SC_GROUP_MEMBER_READY, reply.dwUin);
}

void CRoomMessages::OnUseItemResult(const CResponseUseItemBXGPara& reply) {
    // The payload is only the item's id; whether it worked is in the block's result.
    send(proxy_, SC_USE_ITEM_RESULT, reply.iItemID, reply.iResult);
}

void CRoomMessages::OnNotifyCallPlayer(const CNotifyCallPlayerBXGPara& notice) {
    CallPlayerInfo call{.nNotifyMsgType = notice.nNotifyMsgType, .nNotifyMsgLen = notice.nNotifyMsgLen};
    std::ranges::copy(notice.szNotifyMsg, call.szNotifyMsg);
    send(proxy_, SC_CALL_PLAYER, call);
}

void CRoomMessages::OnTalkOnTable(const CNotifyTableMsgsParaBXG& notice) {
    // Chat has its own way into the game and does not pass through `send`, so `hasGame` is asked
    // here. The temporary block lives until the end of the statement, long enough for the call
    // that reads its bytes.
    if (proxy_.hasGame()) proxy_.SendChatMessageToGame(bytesOf(*blockOf(0, notice)));
}

void CRoomMessages::OnGroupReady(const CNotifyGroupReadyPara& notice) {
    send(proxy_, SC_GROUP_READY, notice);
}

void CRoomMessages::OnGroupPlayerEvent(const CNotifyGroupPlayerEventPara& notice) {
    send(proxy_, SC_GROUP_PLAYER_EVENT, notice);
}

// The game does not hear which request it was that had no reply.
void CRoomMessages::OnTimerOut(std::uint32_t /*command*/, std::int32_t context) {
    // `context` serves twice, as the message type and as what the block is made from.
    proxy_.SendLirraMessageToGame(context, bytesOf(*unansweredBlock(context)));
}

}  // namespace SorvGame
