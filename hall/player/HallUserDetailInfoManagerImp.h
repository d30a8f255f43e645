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

#include "hall/community/handlers/FetchMissionStatusProtocolHandler.h"
#include "hall/community/handlers/GetItemInfoProtocolHandler.h"
#include "hall/community/handlers/LirraSvrCommonProtocolHandlerImp.h"
#include "hall/core/login/GameLogin.h"

namespace SorvGame {

class CHallUserDetailInfoManagerImp final : public HallPart,
                                            ILirraSvrCommonProtocolHandlerEvent,
                                            IRspFetchMissionStatusProtocolHandlerEvent,
                                            IRspGetItemInfoProtocolHandlerEvent {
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
    bool OperateMailReaded(std::span<const std::int32_t> msgIds);  // 1 to 30, or nothing is sent

private:
    void OnLirraSvrCommonProtocolResult(const _tagMsgHead& head, BytesView body) override;
    void OnTimerOut(std::uint32_t command, std::int32_t context) override;
    void OnRspFetchMissionStatus(const _CRspFetchMissionStatus& reply) override;
    void OnRspGetItemInfo(const DBAssistSvr::CRspGetItemInfo& reply) override;

    template <class Record>
    bool ask(std::int16_t command, std::uint8_t service, const Record& request) {
        return common_.SendLirraSvrCommonPacket(command, service, request);
    }

    CTamboHallImp& hall_;
    const CGameLogin& login_;
    CLirraSvrCommonProtocolHandlerImp& common_;
    CFetchMissionStatusProtocolHandler& missions_;
};

}  // namespace SorvGame
