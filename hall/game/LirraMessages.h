// What a game asks the community server for, beside its records: ranks, friends who are online, appointments and
// invitations. From outside a request is a type with a few bytes of data; LirraMessages.cpp has the table of them. The
// answers go there as blocks (OtherMsgBlock.h), and those on ranks and items to the hall's sinks.
#pragma once

#include "hall/appointments/Appointments.h"
#include "hall/game/FriendIviteMsg.h"
#include "hall/game/GameProxyImp.h"
#include "hall/player/HallUserDetailInfoManagerImp.h"

namespace SorvGame {

class CLirraMessages final : public HallPart,
                             IGameProxyEvent,
                             IBaseProtocolHandlerEvent,
                             IGetDateEvent,
                             IHallUserDetailInfoManagerEvent {
public:
    explicit CLirraMessages(CTamboHallImp& hall);

    // From `start` on. One list is none of ranks, but of appointments.
    void QueryFriendRankList(std::int32_t list, std::int32_t start, std::int32_t count);
    void QueryWorldRankList(std::int16_t list, std::int32_t start, std::int16_t count);
    // He has used something that the messaging service of his account offers.
    bool ReportClientStatistic(std::int32_t snsType, std::int32_t subType);

    std::int32_t GetStoredValue() const { return storedValue_; }  // what the game has left here

private:
    CLirraMessages(CTamboHallImp& hall, IBaseProtocolHandler& link);

    struct Row;
    static const Row kRequests[];

    void OnSendLirraMessageToServer(std::int32_t type, BytesView data) override;
    void OnTimerOut(std::uint32_t command, std::int32_t context) override;
    void OnResponseCreateDate(const CRspGenerateDate& reply) override;
    void OnResponseSelfDetailInfo(int result, const HallUserDetailInfo& detail) override;

    void fetchMail(BytesView data);
    void queryItems(BytesView data);
    void queryCompetition(BytesView data);
    void storeValue(BytesView data);
    void inviteFriend(BytesView data);
    void notifyInvite(BytesView data);
    void queryOnlineFriends(BytesView data);
    void tellOnlineFriends(const _tagCOnlineFriendListRsp& reply) const;
    void joinAppointment(BytesView data);
    void queryFriendRanks(BytesView data);
    void queryWorldRanks(BytesView data);
    void reportSnsUse(BytesView data);
    void queryAppointments(std::int32_t first, std::int32_t second);

    void tellUnanswered(std::int32_t type, std::int32_t length) const;
    template <class Payload>
    void tell(std::uint8_t type, const Payload& payload, std::int32_t result = 0) const;

    CTamboHallImp& hall_;
    const CGameLogin& login_;
    CHallUserDetailInfoManagerImp& player_;
    CAppointments& appointments_;
    const CGameProxyImp& proxy_;
    CGameHallProtocolManagerImp& session_;
    FriendIviteMsg invitations_;
    std::int32_t storedValue_ = 0;
    bool wantsPlayers_ = true;  // of the list of friends, and not only how many there are

    CommunityRequests::CInvitationNotice invitationNotice_;
    CommunityRequests::CGetItemInfoProtocolHandler items_;
    CommunityRequests::CQueryCompetitionRankInfoProtocolHandler competition_;
    CommunityRequests::CQueryRelationRankProtocolHandler friendRanks_;
    CommunityRequests::CQueryWorldRankProtocolHandler worldRanks_;
    CommunityRequests::CQueryOnlineListProtocolHandler onlineFriends_;
    CommunityRequests::CQueryDateListProtocolHandler appointmentList_;
    CommunityRequests::CKeshuReportProtocolHandler snsUse_;
};

}  // namespace SorvGame
