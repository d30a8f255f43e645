// What the hall asks the community server about the player: his money, head picture, missions and mail. The answers
// go to the hall's sinks; a request without an answer comes back as a failed one where the reply can say so.
//
//     hall.part<CHallUserDetailInfoManagerImp>().QueryMoney(uin);
//     ... OnResponseQueryMoney(ok, uin, money)
//
// A request is false when it could not leave.
#pragma once

#include <span>
#include <string_view>

#include "hall/community/CommunityRequests.h"
#include "hall/core/login/GameLogin.h"

namespace SorvGame {

class CHallUserDetailInfoManagerImp final : public HallPart {
public:
    explicit CHallUserDetailInfoManagerImp(CTamboHallImp& hall);

    bool QueryMoney(std::uint32_t uin);  // only the player's own
    bool QueryHeadInfo(std::string_view text1, std::string_view text2, std::string_view text3,
                       std::uint32_t number1, std::uint32_t number2, std::int32_t number3);

    bool ReqMissionAllInfo(std::int32_t missionType, std::int32_t cmdId);
    bool ReqMissionAcceptedInfo(std::int32_t missionType, std::int32_t missionId);
    // Of the first 64.
    bool ReqFetchMissionStatus(std::int32_t missionGroup, std::span<const std::int32_t> missionIds);

    bool ReqMailNum(std::int32_t serviceTag, std::uint32_t msgStat, std::int32_t showType);
    bool ReqMessageInfo(std::int32_t serviceTag, std::uint32_t msgStat, std::int32_t showType,
                        std::int32_t beginId);
    bool ReqMessageInfo(const PostSvr::CReqFetchMsg& request);
    bool OperateMailReaded(std::span<const std::int32_t> msgIds);  // 1 to 30, or nothing is sent

private:
    CHallUserDetailInfoManagerImp(CTamboHallImp& hall, CBaseProtocolHandlerImp& link);

    void OnResponseNewEcSys(const _ResponseNewEcSys& reply) const;

    const CTamboHallImp& hall_;
    const CGameLogin& login_;
    CommunityRequests::CQueryNewEcSysProtocolHandler money_;
    CommunityRequests::CQueryUserHeadProtocolHandler head_;
    CommunityRequests::CQueryPunishInfoProtocolHandler punishment_;
    CommunityRequests::CQueryMissionAllInfoProtocolHandler allMissions_;
    CommunityRequests::CQueryMissionAcceptedInfoProtocolHandler acceptedMissions_;
    CommunityRequests::CFetchMissionStatusProtocolHandler missionStatus_;
    CommunityRequests::CQueryMessageNumProtocolHandler mailNum_;
    CommunityRequests::CQueryMessageInfoProtocolHandler mail_;
    CommunityRequests::CUserGroupOperateProtocolHandler mailRead_;
};

}  // namespace SorvGame
