// What the hall asks the community server about the player: his money, head picture, missions and mail. The answers
// go to the hall's sinks; a request without an answer comes back as a failed one where the reply can say so.
//
//     hall.part<CHallUserDetailInfoManagerImp>().QueryMoney(uin);
//     ... OnResponseQueryMoney(ok, uin, money)
//
// What the server has of the logged-in player himself is kept, too:
//
//     manager.RequesetSelfDetailInfo();            // OnResponseSelfDetailInfo, to who has subscribed
//     manager.GetSelfUserDetailInfo().money
//
// A request is false when it could not leave.
#pragma once

#include <span>
#include <string_view>

#include "hall/community/CommunityRequests.h"
#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/community/messages/Background.h"
#include "hall/core/login/GameLogin.h"
#include "hall/player/WithoutEffect.h"

namespace SorvGame {

struct HallUserDetailInfo {
    std::int64_t money = 0;
    tagBackgroundDetail background{};  // the pictures that he owns
};

class IHallUserDetailInfoManagerEvent : public JBX::IEvent {
public:
    // Result 0, or why the pictures are unknown.
    virtual void OnResponseSelfDetailInfo(int /*result*/, const HallUserDetailInfo& /*detail*/) {}
};

class CHallUserDetailInfoManagerImp final : public HallPart,
                                            public JBX::IEventProducerImpl<IHallUserDetailInfoManagerEvent>,
                                            public PlayerDetailWithoutEffect,
                                            IGameHallProtocolManagerEvent {
public:
    explicit CHallUserDetailInfoManagerImp(CTamboHallImp& hall);

    const HallUserDetailInfo& GetSelfUserDetailInfo() const { return myself_; }
    void RequesetSelfDetailInfo();                // anew. The pictures only where the game wants them
    bool QueryBackGroundItem(std::uint32_t uin);  // in any case
    void OnNotifyEcsysChanged(std::int64_t money) { myself_.money = money; }

    bool QueryMoney(std::uint32_t uin);  // only the player's own
    bool QueryHeadInfo(std::string_view text1, std::string_view text2, std::string_view text3,
                       std::uint32_t number1, std::uint32_t number2, std::int32_t number3);

    bool ReqMissionAllInfo(std::int32_t missionType, std::int32_t cmdId);
    bool ReqMissionAcceptedInfo(std::int32_t missionType, std::int32_t missionId);
    bool ResSubmitMisson();
    bool ReqUploadLoginDay(std::int32_t day);
    // Of the first 64.
    bool ReqFetchMissionStatus(std::int32_t missionGroup, std::span<const std::int32_t> missionIds);

    bool ReqMailNum(std::int32_t serviceTag, std::uint32_t msgStat, std::int32_t showType);
    bool ReqMessageInfo(std::int32_t serviceTag, std::uint32_t msgStat, std::int32_t showType,
                        std::int32_t beginId);
    bool ReqMessageInfo(const PostSvr::CReqFetchMsg& request);
    bool OperateMailReaded(std::span<const std::int32_t> msgIds);  // 1 to 30, or nothing is sent

private:
    CHallUserDetailInfoManagerImp(CTamboHallImp& hall, IBaseProtocolHandler& link);

    void OnResponseNewEcSys(const _ResponseNewEcSys& reply);
    void OnResponseBackground(const tagBackgroundDetail& detail) override;
    void OnNotifyMessageChange(const PostSvr::CNtfMoneyChangeMsg& notice) override;

    const CTamboHallImp& hall_;
    const CGameLogin& login_;
    CGameHallProtocolManagerImp& session_;
    HallUserDetailInfo myself_;
    CommunityRequests::CQueryNewEcSysProtocolHandler money_;
    CommunityRequests::CQueryUserHeadProtocolHandler head_;
    CommunityRequests::CQueryPunishInfoProtocolHandler punishment_;
    CommunityRequests::CQueryMissionAllInfoProtocolHandler allMissions_;
    CommunityRequests::CQueryMissionAcceptedInfoProtocolHandler acceptedMissions_;
    CommunityRequests::CFetchMissionStatusProtocolHandler missionStatus_;
    CommunityRequests::CSubmitMissonProtocolHandler submitMission_;
    CommunityRequests::CUploadLoginDayProtocolHandler loginDays_;
    CommunityRequests::CQueryMessageNumProtocolHandler mailNum_;
    CommunityRequests::CQueryMessageInfoProtocolHandler mail_;
    CommunityRequests::CUserGroupOperateProtocolHandler mailRead_;
};

}  // namespace SorvGame
