/*
 * Turns what the player does at a table into requests to the room server, and the server's replies
 * and notices into events for the session's listeners. Replies, the timer and requests that cannot
 * be sent all report a seat through OnSitDownResult. From there the way may lead on to
 * StartReplay, whose answer OnRspSvrInfo tells as a whole position, or to RequestViewSeat. Player,
 * seat, table and money are kept in the Room that the session's parts share, and later requests
 * read room and table back from it.
 */
#include "hall/room/RoomTable.h"

#include <array>

#include "clocks/Clocks.h"
#include "hall/core/InviteData.h"
#include "hall/core/login/GameLogin.h"
#include "hall/room/RoomEventLog.h"
#include "messages/room/Units.h"

namespace SorvGame {
namespace {

using namespace BexoGameSvr;
using namespace std::chrono_literals;
using Event = IMainSvrProtocolManagerEvent;

// The longest wait for a seat, after which the timer calls SeatNobody. OnSitDownResult and
// stopWaiting end it sooner.
constexpr auto kSitDownTime = 35s;
constexpr auto kSitDownTimeInMatch = 120s;

constexpr std::int16_t kSeated = 4;
constexpr std::int16_t kLookingOn = 6;

constexpr std::uint32_t kGameIsRunning = 11007;  // there is a seat for him already
constexpr std::uint32_t kBecomesOnlooker = 12805;

constexpr std::int16_t kTableSnapshot = 2;
constexpr std::int16_t kGameScreenStands = 1;

BytesView dataOf(const TGameMsgInfo& message) {
    return message.bytes_szGameMsgInfoBuffer();
}

// The unit that opens a private table: both keys, each behind its length in the machine's byte order.
std::optional<TAppointmentKey> appointmentKey(const TDateInfo& appointment) {
    // The keys AB and C become 02 00 41 42 01 00 43, seven bytes. A length is written as one byte
    // and a zero, which holds only while kLongestKey stays below 256.
    std::string both;
    for (const std::string& key : {appointment.firstKey, appointment.secondKey}) {
        if (key.size() > TDateInfo::kLongestKey) return std::nullopt;
        // The braces append two characters, the zero among them; a C string would end at that zero
        // and lose it.
        both += {static_cast<char>(key.size()), '\0'};
        both += key;
    }
    TAppointmentKey unit;
    unit.set_szAppointmentKey(both);
    return unit;
}

// In a private room a request carries the appointment. Without one the player is told at once that all is
// well, with one that cannot be sent that it is not.
template <class Reply, class Request>
std::unique_ptr<Reply> addAppointment(Request& request, const std::optional<TDateInfo>& appointment) {
    // Null means that the unit is in the request and the caller must send it. Otherwise the caller
    // passes the returned reply to its own result method and sends nothing. The first key alone
    // decides whether there is an appointment.
    if (!appointment || appointment->firstKey.empty()) return std::make_unique<Reply>();
    if (const auto key = appointmentKey(*appointment)) {
        addUnit(request, ETLV_APPOINTMENT_KEY).stAppointmentKey = *key;
        return nullptr;
    }
    auto failed = std::make_unique<Reply>();
    failed->markFailed();
    return failed;
}

}  // namespace

// The callbacks hold this table's address, so the table has to stay where it was built for as long
// as its handlers can be called.
CRoomTable::CRoomTable(Room& room)
    : room_(room),
      sitDown_(room,
               [this](const auto& reply) {
                   // One that ends before it names the seat has seated nobody.
                   const bool isCut = reply.dwResultID == 0 && reply.nSeatID < 0;
                   // The result 0 of such a reply would count as success and record seat -1, so a
                   // failed reply takes its place.
                   isCut ? SeatNobody() : OnSitDownResult(reply);
               }),
      standUp_(room,
               [this](const auto& reply) {
                   // A refused request to stand up ends here, and listeners hear nothing of it.
                   if (reply.dwResultID == 0) room_.tell(&Event::OnStandUp, reply.nStandUpReason);
               }),
      svrInfo_(room, [this](const auto& reply) { OnRspSvrInfo(reply); }),
      reportInfo_(room),
      ready_(room, [this](const auto& reply) { room_.tell(&Event::OnStartGameResult, reply); }),
      viewSeat_(room, [this](const auto& reply) { OnViewSeatResult(reply); }),
      play_(room),
      useItem_(room, [this](const auto& reply) { room_.tell(&Event::OnUseItemResult, reply); }),
      groupReady_(room, [this](const auto& reply) { room_.tell(&Event::OnGroupReadyResult, reply); }),
      talk_(room),
      notices_(room, [this](const auto& notice) { OnNotifyRoomEvent(notice); }),
      tableNotices_(room) {}

void CRoomTable::RequestSitDown(std::int8_t seat, std::int8_t sitDownFlag) {
    const auto& hall = room_.hall;
    standUp_.forget();  // that was from the last seat
    // The wait starts ahead of the request, so that a reply made on the spot stops it just as one
    // from the server does. Match number 0 already counts as a match; -1 does not.
    seat_.once(hall.GetMatchID() >= 0 ? kSitDownTimeInMatch : kSitDownTime, [this] { SeatNobody(); });

    auto request = std::make_unique<CRequestSitDownBXGPara>();
    request->iSitDownFlag = 3;
    // Elsewhere the flag stays 3, and the caller's seat and flag are not used.
    if (hall.IsPrivateRoom()) {
        request->iSitDownFlag = sitDownFlag;
        request->nRoomID = lastRoom();
        request->nTableID = lastTable();
        request->nSeatID = seat;
        // This goes straight to OnSitDownResult, past the constructor's check for a cut reply. So
        // a private room without an appointment gives result 0 although nothing was sent.
        if (const auto reply = addAppointment<CResponseSitDownBXGPara>(*request, appointment_))
            return OnSitDownResult(*reply);
    }
    // Key 0 means that there is no invitation, and the request goes without the unit.
    if (const std::uint32_t key = GetInviteData().inviteKey)
        addUnit(*request, ETLV_GROUP_INVITE_KEY).stTGroupInviteKey.dwKey = key;
    sitDown_.request(*request);
}

// Speaks for the server when the time is up or its reply was cut. Listeners get a failed result,
// which reads as -1 when signed, and the table on record stays as it was.
void CRoomTable::SeatNobody() {
    auto reply = std::make_unique<CResponseSitDownBXGPara>();
    reply->markFailed();
    OnSitDownResult(*reply);
}

void CRoomTable::OnSitDownResult(const CResponseSitDownBXGPara& reply) {
    seat_.stop();
    hall::log(hall::LogLevel::Info, "ROOM",
              "SitDown Rsp: " + std::to_string(std::int32_t(reply.dwResultID)) + ", RoomID = " +
                  std::to_string(reply.nRoomID) + ", TableID = " + std::to_string(reply.nTableID) +
                  ", SeatID = " + std::to_string(reply.nSeatID));
    // Listeners hear the result before the seat is recorded, so one that reads the player's
    // details inside this event still finds the old table and status.
    room_.tell(&Event::OnSitDownResult, reply);
    // Any other result ends with the log line and the event above; nothing on record changes.
    switch (reply.dwResultID) {
        case 0:
            room_.myself.nSeatID = reply.nSeatID;
            takeSeat(reply.nTableID, kSeated);
            room_.tell(&Event::OnUserList, unitsOf(reply));
            // The last argument is false because nobody asked to view a seat; OnViewSeatResult
            // passes true.
            room_.tell(&Event::OnViewSeat, 0u, unitsOf(reply), false);
            if (const auto* message = findUnit(reply, ETLV_GAME_MSG))
                room_.tell(&Event::OnGameMessage, dataOf(message->stGameMsgInfo));
            return tellGameLogic(reply);
        // Nothing is recorded here. The answer to the snapshot request brings listeners a second
        // sit-down result.
        case kGameIsRunning:
            return StartReplay();
        case kBecomesOnlooker:
            // The seat number on record is not touched. The view request that follows goes out in
            // private rooms only, as RequestViewSeat returns at once elsewhere.
            takeSeat(reply.nTableID, kLookingOn);
            return RequestViewSeat(-1);
    }
}

// The table is stored twice: in the player's details, and in last, from where lastTable fills
// later requests.
void CRoomTable::takeSeat(std::int16_t table, std::int16_t status) {
    room_.myself.iPlayerID = room_.m_iPlayerID;
    room_.myself.nTableID = table;
    room_.myself.nPlayerStatus = status;
    room_.last.SetTableID(table);
}

void CRoomTable::RequestViewSeat(std::int8_t seat) {
    if (!room_.hall.IsPrivateRoom()) return;
    auto request = std::make_unique<CRequestViewSeatBXGPara>();
    request->nRoomID = lastRoom();
    request->nTableID = lastTable();
    request->nSeatID = seat;
    // A reply made here reaches the listeners before this call returns, so they must be ready for
    // it at once.
    if (const auto reply = addAppointment<CResponseViewSeatBXGPara>(*request, appointment_))
        return OnViewSeatResult(*reply);
    viewSeat_.request(*request);
}

void CRoomTable::OnViewSeatResult(const CResponseViewSeatBXGPara& reply) {
    room_.tell(&Event::OnViewSeat, reply.dwResultID, unitsOf(reply), true);
    tellGameLogic(reply);
}

void CRoomTable::ReadyGame() {
    auto request = std::make_unique<CRequestReadyBXGPara>();
    request->nRoomID = lastRoom();
    request->nTableID = lastTable();
    ready_.request(*request);
}

// Shares ready_ with ReadyGame, so the answer arrives as OnStartGameResult too, but room and table
// keep their defaults.
void CRoomTable::RequesetGameReady() {
    ready_.request(*std::make_unique<CRequestReadyBXGPara>());
}

void CRoomTable::RequestGroupMemberReady() {
    auto& hall = room_.hall;
    auto request = std::make_unique<CReqGroupPlayerReadyPara>();
    request->dwUin = hall.GetUIN();
    request->iAccountType = hall.part<CGameLogin>().GetAccountType();
    request->iClientType = hall.GetClientType();
    groupReady_.request(*request);
}

void CRoomTable::RequestUseItem(std::int32_t itemId) {
    useItem_.request({.iItemID = itemId});
}

// A successful answer comes as OnStandUp, unless a new RequestSitDown has made standUp_ forget the
// request in the meantime.
void CRoomTable::RequestStandUpActive() {
    standUp_.request({.iStandUpFlag = 1, .nRoomID = lastRoom()});
}

// Sends nothing to the server, and the table and seat on record remain.
void CRoomTable::LeaveTableInSilence(std::int16_t reason) {
    room_.tell(&Event::OnStandUp, reason);
}

void CRoomTable::SendReportGameInfo(std::int16_t infoType) {
    auto report = std::make_unique<CReportInfo2ServerBXGPara>();
    report->nInfoType = infoType;
    reportInfo_.request(*report);
}

void CRoomTable::EnterGameInroom() {
    SendReportGameInfo(kGameScreenStands);
}

// Without a valid link nothing is sent, and no event says so.
void CRoomTable::StartReplay() {
    if (room_.link.IsBaseProtocolValid()) svrInfo_.request({.nInfoType = kTableSnapshot});
}

void CRoomTable::OnRspSvrInfo(const CResponseSvrInfoBXGPara& reply) {
    // This reply carries the result alone and goes straight to the listeners. Through
    // OnSitDownResult a 0 would record a seat that was never named, and 11007 would ask for the
    // snapshot again.
    auto sitDown = std::make_unique<CResponseSitDownBXGPara>();
    sitDown->dwResultID = reply.dwResultID;
    room_.tell(&Event::OnSitDownResult, *sitDown);
    if (reply.dwResultID == 0 && reply.nInfoType == kTableSnapshot) tellPosition(reply);
    tellGameLogic(reply);
}

void CRoomTable::tellPosition(const CResponseSvrInfoBXGPara& reply) {
    room_.tell(&Event::OnUserList, unitsOf(reply));
    if (room_.hall.IsPrivateRoom()) {
        if (const auto* key = findUnit(reply, ETLV_APPOINTMENT_KEY))
            room_.tell(&Event::OnAppointmentKey, reply.dwResultID, key->stAppointmentKey);
        room_.tell(&Event::OnViewSeat, reply.dwResultID, unitsOf(reply), false);
    }

    // The game expects the second, the third and the first message in this order, and may go on behind them.
    constexpr std::size_t kMostMessages = 9;
    // These are views into the reply, which has to live until the last of them is told.
    std::vector<BytesView> messages;
    for (const auto& unit : unitsOf(reply, ETLV_GAME_MSG) | std::views::take(kMostMessages))
        messages.push_back(dataOf(unit.stValue.stGameMsgInfo));
    if (!messages.empty()) {
        // The rotation needs three places, so missing messages become empty ones, which are told
        // as well. 1 2 3 4 is told as 2 3 1 and, behind the reconnect event, 4; a lone 1 is told
        // as empty, empty, 1.
        messages.resize(std::max<std::size_t>(messages.size(), 3));
        std::rotate(messages.begin(), messages.begin() + 1, messages.begin() + 3);
        for (std::size_t i = 0; i < 3; ++i) room_.tell(&Event::OnGameMessage, messages[i]);
        messages.erase(messages.begin(), messages.begin() + 3);
    }
    // Told even if the reply held no game message at all.
    room_.tell(&Event::OnReConnectInfo, eumReconnect::eReconSuccessInGame);
    for (const BytesView message : messages) room_.tell(&Event::OnGameMessage, message);
}

// Logic messages go out through the same event as game messages and behind them, so a listener can
// tell the two apart only by their content.
template <class Reply>
void CRoomTable::tellGameLogic(const Reply& reply) {
    for (const auto& unit : unitsOf(reply, ETLV_GAME_LOGIC_MSG))
        room_.tell(&Event::OnGameMessage, unit.stValue.stGameLogicMsgValue.bytes_szGameBuf());
}

void CRoomTable::SendGameMessage(BytesView move) {
    if (!room_.isIn()) return;  // on the way back, where the position will come without it
    CRequestPlayBXGPara request{.dwUin = room_.hall.GetUIN(), .iTime = std::int32_t(clocks::uptime())};
    request.set_szPlayData(move);
    // The other requests here do not look at whether they were taken; for a move it decides about
    // the link.
    if (!play_.request(request)) room_.link.DoSimulatorDisconnect();
}

void CRoomTable::OnNotifyRoomEvent(const CNotifyGameEvent2ClientBXGPara& notice) {
    for (const TGameEvent& event : notice.list_astGameEvent()) OnRoomEvent(event);
}

// Brings the record up to date first and tells listeners last, so that they find the new money and
// game status. An unknown event stops at the log.
void CRoomTable::OnRoomEvent(const TGameEvent& event) {
    if (!noteEvent(event)) return;
    switch (event.iEventID) {
        case EGEID_GAME_START:
            room_.last.SetGameStatus(1);
            break;
        case EGEID_GAME_END:
            room_.last.SetGameStatus(0);
            break;
        case EGEID_MONEY_CHANGE:
            // An event about another player, or one without the money unit, leaves the purse as it
            // is but is still told below.
            if (const auto* money = findUnit(event, ETLV_PLAYER_MONEY_CHANGE);
                money && event.iPlayerID == room_.myself.iPlayerID)
                room_.myself.llMoney = money->stPlayerMoneyChangeInfo.llMoneyCurValue;
            break;
        case EGEID_KICKED:
            // The link is cut before listeners hear that he was kicked.
            if (event.iPlayerID == room_.m_iPlayerID) room_.link.Disconnect();
            break;
    }
    room_.tell(&Event::OnRoomEvent, event);
}

// The pointers lead to members of this table, which goes on owning them. Two ids share notices_.
IProtocolHandler* CRoomTable::GetMainServerProtocolHandler(eumMAINSVRPROTOCOL id) {
    switch (id) {
        case eumProtocolRequestSvrInfo:
            return &svrInfo_;
        case eumProtocolSitdown:
            return &sitDown_;
        case eumProtocolStandUp:
            return &standUp_;
        case eumProtocolReceiveRoomNotifyData:
        case eumProtocolNotifyCallPlayer:
            return &notices_;
        case eumProtocolReceiveTableNotifyEvent:
            return &tableNotices_;
        case eumProtocolSendGameMessage:
            return &play_;
        case eumProtocolStartGame:
            return &ready_;
        case eumProtocolTalkOnTable:
            return &talk_;
        case eumProtocolViewSeat:
            return &viewSeat_;
        case eumProtocolReportGameInfo:
            return &reportInfo_;
        case eumProtocolUseItem:
            return &useItem_;
        case eumProtocolGroupPlayerReady:
            return &groupReady_;
        default:
            return nullptr;
    }
}

}  // namespace SorvGame
