/*
 * Gets the player an appointment from the community server, or the way to one he has been sent,
 * and fires the outcome as an event. Both requests arm a timer through waitFor. A reply counts
 * while its timer runs, and finish stops both timers before it fires, so that reply and timeout
 * cannot both report. The appointment in force lies in current_ and in the room table alike, and
 * invitations to friends are built from it.
 */
#include "hall/appointments/Appointments.h"

#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/core/login/GameLogin.h"
#include "hall/log/Numbers.h"
#include "hall/platform/text/Gbk.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

constexpr auto kReplyTime = 12s;
constexpr int kNoReply = 10;
constexpr std::int32_t kPhone = 1;

// Whoever it is for.
void noteReply(const std::string& what, const auto& reply) {
    hall::logNumbers(what, {{"dwUin", reply.dwUin},
                            {"nResultID", reply.nResultID},
                            {"dwSvrID", reply.server.dwSvrID},
                            {"dwRoomID", reply.server.dwRoomID},
                            {"dwSceneID", reply.server.dwSceneID}});
}

}  // namespace

CAppointments::CAppointments(CTamboHallImp& hall)
    : hall_(hall),
      login_(hall.part<CGameLogin>()),
      table_(hall.part<CMainSvrProtocolManagerImp>().table()),
      create_(hall.part<CGameHallProtocolManagerImp>().link(),
              [this](const auto& reply) { OnResponseCreateDate(reply); }),
      query_(hall.part<CGameHallProtocolManagerImp>().link(),
             [this](const auto& reply) { OnResponseQueryDate(reply); }),
      invite_(hall.part<CGameHallProtocolManagerImp>().link()),
      notify_(hall.part<CGameHallProtocolManagerImp>().link()) {}

// Put together anew for each request, so that it names the player of the moment. Requests to enter
// go out as kPhone, those about friends with the hall's client type.
DateAccount CAppointments::account(std::int32_t platform) const {
    return {hall_.GetUIN(), hall_.GetGameID(), login_.GetAccountType(), platform, login_.GetOpenID()};
}

void CAppointments::FireGetDateToEnterRoom(std::uint32_t scene) {
    constexpr std::int32_t kOneDay = 86400;  // seconds
    hall::logNumbers("CreateDate FireGetDateToEnterRoom:", {{"dwSceneID", scene}});
    // Armed before the request goes out, since a reply that finds the timer unarmed is dropped.
    waitFor(creating_);
    create_.request({account(kPhone), scene, 1, kOneDay, -1});
}

void CAppointments::FireInviteToEnterRoom(const TDateInfo& appointment) {
    // Without a first key the appointment in force stays, but the query goes out all the same.
    if (!appointment.firstKey.empty()) SetRoomOutDateInfo(appointment);
    waitFor(joining_);
    query_.request({account(kPhone), appointment});
}

void CAppointments::endLogin() {
    creating_.stop();
    joining_.stop();
    SetRoomOutDateInfo({});
    // Emptied in memory without SaveSvrInfo, so that ReadSvrInfo can bring back what was stored
    // for the next login.
    left_ = {};
    table2DateStr_ = {};
}

// The player goes one way only.
void CAppointments::waitFor(Timer& reply) {
    creating_.stop();
    joining_.stop();
    reply.once(kReplyTime, [this] {
        hall::log(hall::LogLevel::Info, "ZelSDK", "createdate OnTimer: time out");
        // The appointment goes before the event, so that a listener no longer finds it when he
        // hears of error 10.
        SetRoomOutDateInfo({});
        finish({}, kNoReply);
    });
}

void CAppointments::SetRoomOutDateInfo(const TDateInfo& appointment) {
    current_ = appointment;
    table_.SetRoomOutDateInfo(appointment);
}

void CAppointments::SetRoomInDateInfo(const TDateInfo& appointment) {
    left_.appointment = appointment;
    SaveSvrInfo(hall_, left_);
}

void CAppointments::ReadSvrInfo() {
    // Qualified because the member of the same name hides the free function.
    SorvGame::ReadSvrInfo(hall_, left_);
    if (!left_.appointment.firstKey.empty()) SetRoomOutDateInfo(left_.appointment);
}

// Nobody waits any more for a reply that comes late, or to another player.
void CAppointments::OnResponseCreateDate(const CRspGenerateDate& reply) {
    noteReply("CreateDate OnResponseCreateDate:", reply);
    // A failure counts whoever it names, as a reply that could not be read may name nobody; a
    // success must be for this player.
    if (!creating_.isArmed() || (reply.nResultID == 0 && reply.dwUin != hall_.GetUIN())) return;
    if (reply.nResultID != 0)
        SetRoomOutDateInfo({});
    else if (reply.nDateIDLen > 0)
        SetRoomOutDateInfo(reply.date());
    FireEvent(&IGetDateEvent::OnResponseCreateDate, reply);
    finish(reply.server, reply.nResultID);
}

void CAppointments::OnResponseQueryDate(const CRspQueryDate& reply) {
    noteReply("Querydate OnResponseQueryDate:", reply);
    if (!joining_.isArmed() || (reply.nResultID == 0 && reply.dwUin != hall_.GetUIN())) return;
    // On success nothing is set: FireInviteToEnterRoom has put the appointment in force before it
    // asked.
    if (reply.nResultID != 0) SetRoomOutDateInfo({});
    finish(reply.server, reply.nResultID);
}

void CAppointments::finish(const TDateSvrInfo& server, int error) {
    // Stopped before the event: a listener may make the next request from within it, and that
    // one's timer must go on running.
    creating_.stop();
    joining_.stop();
    FireEvent(&IGetDateEvent::OnGetDateToEnterRoom, server, error);
}

bool CAppointments::ReqFriendInvite(const FriendInvite& invite) {
    if (current_.firstKey.empty()) {
        hall::log(hall::LogLevel::Warning, "Appointments", "ReqFriendInvite TDateInfo:invite fail");
        return false;
    }
    const std::string& nick = hall_.part<CZankLoginInfoImp>().GetNickName();
    return invite_.request({.account = account(hall_.GetClientType()),
                            .date = current_,
                            .nick = GBK_HELPER::UTF_8ToGB2312(nick),
                            .albumUrl = invite.pictureUrl,
                            .iShowWordsType = invite.wordsType,
                            .dwSceneID = hall_.part<CMixGameRecon>().GetSceneID(),
                            .destUin = invite.friendUin});
}

bool CAppointments::NotifyInviteFriend(std::int32_t friendUin) {
    return notify_.request({account(hall_.GetClientType()), current_, friendUin});
}

}  // namespace SorvGame
