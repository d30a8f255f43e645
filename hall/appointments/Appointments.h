// The way to a private table. The player makes an appointment for a scene, or takes one that a friend has sent him; the
// community server tells where it leads. He has one at a time, and can invite friends to it.
//
//     auto& appointments = hall.part<CAppointments>();
//     heard_ = appointments.AddEventHandler(this);
//     appointments.FireGetDateToEnterRoom(scene);            // OnGetDateToEnterRoom, always and once
//     appointments.ReqFriendInvite({.friendUin = 10002});
//
// What opens the table itself is the first key of the appointment, which the room server gets along with the request to
// sit down.
#pragma once

#include "hall/community/CommunityRequests.h"
#include "hall/community/messages/Appointments.h"
#include "hall/core/events/Event.h"
#include "hall/core/reconnect/SvrInfo.h"
#include "hall/core/timers/Timers.h"
#include "hall/room/MainSvrProtocolManagerImp.h"

namespace SorvGame {

class CGameLogin;

class IGetDateEvent : public JBX::IEvent {
public:
    // What the server made of the request for a new one. Before the event below.
    virtual void OnResponseCreateDate(const CRspGenerateDate& /*reply*/) {}
    // Error 0, or why there is none: the server's result, or 10 when it did not answer.
    virtual void OnGetDateToEnterRoom(const TDateSvrInfo& /*server*/, int /*error*/) {}
};

// A table that a game keeps for an appointment.
struct tagTable2DateStr {
    std::string datestr{};
    std::int16_t tableid = 0;
};

struct FriendInvite {
    std::uint32_t friendUin = 0;
    std::int32_t wordsType = 0;
    std::string pictureUrl{};
};

class CAppointments final : public HallPart, public JBX::IEventProducerImpl<IGetDateEvent> {
public:
    explicit CAppointments(CTamboHallImp& hall);

    void FireGetDateToEnterRoom(std::uint32_t scene);          // makes one
    void FireInviteToEnterRoom(const TDateInfo& appointment);  // joins it
    const TDateInfo& GetRoomOutDateInfo() const { return current_; }

    // The one that he is to find again at his next login, which lies with what else his account leaves behind.
    const TDateInfo& GetRoomInDateInfo() const { return left_.appointment; }
    void SetRoomInDateInfo(const TDateInfo& appointment);
    void ReadSvrInfo();  // from now on he has it again

    const tagTable2DateStr& GetDateStrToTable() const { return table2DateStr_; }
    void SetDateStrToTable(tagTable2DateStr table) { table2DateStr_ = std::move(table); }

    bool ReqFriendInvite(const FriendInvite& invite);  // false without an appointment
    bool NotifyInviteFriend(std::int32_t friendUin);   // tells the server of it

    void endLogin() override;

private:
    void waitFor(Timer& reply);
    void SetRoomOutDateInfo(const TDateInfo& appointment);
    void OnResponseCreateDate(const CRspGenerateDate& reply);
    void OnResponseQueryDate(const CRspQueryDate& reply);
    void finish(const TDateSvrInfo& server, int error);
    DateAccount account(std::int32_t platform) const;

    CTamboHallImp& hall_;
    const CGameLogin& login_;
    CRoomTable& table_;
    CommunityRequests::CCreateDateProtocolHandler create_;
    CommunityRequests::CQueryDateProtocolHandler query_;
    CommunityRequests::CFriendInviteProtocolHandler invite_;
    CommunityRequests::CNotifyInviteDateProtocolHandler notify_;
    Timer creating_, joining_;  // until the reply must be there
    TDateInfo current_;
    SvrInfo left_;
    tagTable2DateStr table2DateStr_;
};

}  // namespace SorvGame
