#include "hall/player/HallUserDetailInfoManagerImp.h"

#include <algorithm>

#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/log/Log.h"
#include "hall/player/PlayerMessages.h"
#include "messages/community/BXOMissionWareHouse.h"
#include "messages/community/FetchPunishInfoMsgPara.h"
#include "messages/community/PostSvr.h"

namespace SorvGame {
namespace {

using Sink = ITamboHallEventToGame;

constexpr std::int16_t kPunishment = 16030;
constexpr std::uint8_t kPlayerService = 99;
constexpr std::uint8_t kTaskAndMailService = 154;

template <class Record, void (Sink::*handler)(const Record&)>
void relay(const CTamboHallImp& hall, BytesView body) {
    if (const auto reply = gemlo_pdx::readReply<Record>(body)) hall.tell(handler, *reply);
}

// The game does not look at whether it failed, so it hears nothing then.
template <class Record, void (Sink::*handler)(const Record&)>
void relaySuccess(const CTamboHallImp& hall, BytesView body) {
    if (const auto reply = gemlo_pdx::readPush<Record>(body)) hall.tell(handler, *reply);
}

void relayMoney(const CTamboHallImp& hall, BytesView body) {
    const auto reply = gemlo_pdx::readPush<_ResponseNewEcSys>(body);
    if (!reply) return;
    constexpr std::int16_t kNeverHadAny = 3;
    const bool hasAny = reply->shResultId != kNeverHadAny;
    hall.tell(&Sink::OnResponseQueryMoney, !hasAny || reply->shResultId == 0, reply->unUin,
              hasAny ? std::max<std::int64_t>(reply->un64BexoBean, 0) : 0);
}

constexpr struct {
    std::int16_t command;
    void (*relay)(const CTamboHallImp& hall, BytesView body);
} kReplies[] = {
    {9926, relayMoney},
    {9980, relaySuccess<_ResponseGetUserHead, &Sink::OnResponseUserHead>},
    {11000, relay<PostSvr::CRspMsgNum, &Sink::OnResponseMessageNum>},
    {11001, relay<PostSvr::CRspFetchMsg, &Sink::OnResponseMessageInfo>},
    {16006, relay<BXOMissionWareHouse::CRspFetMissionFmWHPara, &Sink::OnResponseMissionAllInfo>},
    {16008, relay<BXOMissionWareHouse::CRspAcptMissionFmWHPara, &Sink::OnResponseMissionAcceptedInfo>},
    {kPunishment,
     relaySuccess<FetchPunishInfoMsgPara::CNotifyPunishInfoMsgPara, &Sink::OnResponsePunishInfo>},
};

// What is too long for its field is left out.
template <class Value, class Field>
Value whole(const Value& value, const Field& field) {
    return value.size() <= std::size(field) ? value : Value();
}

template <class Request>
Request missionRequest(const CTamboHallImp& hall, const CGameLogin& login, std::int32_t missionType) {
    Request request;
    request.set_szM_ucTransparent("/0");
    request.set_szM_abOpenID(whole(login.GetOpenID(), request.szM_abOpenID));
    request.set_szM_abAccessToken(whole(login.GetAccessToken(), request.szM_abAccessToken));
    request.set_szM_abSkey(whole(login.GetST(), request.szM_abSkey));
    request.dwM_unUin = hall.GetUIN();
    request.iM_iAccountType = login.GetAccountType();
    request.iM_iClientType = hall.GetClientType();
    request.iM_iGameID = hall.GetGameID();
    request.iM_iMissionType = missionType;
    return request;
}

template <class Request>
Request mailRequest(const CTamboHallImp& hall, std::int32_t serviceTag, std::uint32_t msgStat,
                    std::int32_t showType) {
    Request request;
    request.dwM_unUin = hall.GetUIN();
    request.iM_iMsgServiceTag = serviceTag;
    request.iM_iShowType = showType;
    request.dwM_uiMsgStat = msgStat;
    request.iM_iClientType = hall.GetClientType();
    request.iM_iSupportVersion = 11;
    return request;
}

}  // namespace

CHallUserDetailInfoManagerImp::CHallUserDetailInfoManagerImp(CTamboHallImp& hall)
    : hall_(hall),
      login_(hall.part<CGameLogin>()),
      common_(hall.part<CGameHallProtocolManagerImp>().handler<CLirraSvrCommonProtocolHandlerImp>()),
      missions_(hall.part<CGameHallProtocolManagerImp>().handler<CFetchMissionStatusProtocolHandler>()) {
    auto& items = hall.part<CGameHallProtocolManagerImp>().handler<CGetItemInfoProtocolHandler>();
    common_.RegisterLirraSvrCommonProtocol(kPunishment);
    heard_.push_back(common_.AddEventHandler(this));
    heard_.push_back(missions_.AddEventHandler(this));
    heard_.push_back(items.AddEventHandler(this));
}

bool CHallUserDetailInfoManagerImp::QueryMoney(std::uint32_t uin) {
    return uin == hall_.GetUIN() && ask(9926, kPlayerService,
                                        _RequestNewEcSys{.unUin = uin,
                                                         .shGameID = hall_.GetGameID(),
                                                         .iAccountType = login_.GetAccountType(),
                                                         .iClientType = hall_.GetClientType()});
}

bool CHallUserDetailInfoManagerImp::QueryHeadInfo(std::string_view text1, std::string_view text2,
                                                  std::string_view text3, std::uint32_t number1,
                                                  std::uint32_t number2, std::int32_t number3) {
    _RequestGetUserHead request{.unNumber1 = number1,
                                .iNumber3 = number3,
                                .iClientType = hall_.GetClientType(),
                                .iGameID = hall_.GetGameID(),
                                .unNumber2 = number2};
    request.set_szText1(text1);
    request.set_szText2(text2);
    request.set_szText3(text3);
    return ask(9980, kPlayerService, request);
}

bool CHallUserDetailInfoManagerImp::ReqMissionAllInfo(std::int32_t missionType, std::int32_t cmdId) {
    auto request = missionRequest<BXOMissionWareHouse::CReqFetMissionFmWHPara>(hall_, login_, missionType);
    request.iM_iCmdID = cmdId;
    return ask(16006, kTaskAndMailService, request);
}

bool CHallUserDetailInfoManagerImp::ReqMissionAcceptedInfo(std::int32_t missionType, std::int32_t missionId) {
    auto request = missionRequest<BXOMissionWareHouse::CReqAcptMissionFmWHPara>(hall_, login_, missionType);
    request.iM_iMissionID = missionId;
    return ask(16008, kTaskAndMailService, request);
}

bool CHallUserDetailInfoManagerImp::ReqFetchMissionStatus(std::int32_t missionGroup,
                                                          std::span<const std::int32_t> missionIds) {
    _CReqFetchMissionStatus request{.unUin = hall_.GetUIN(),
                                    .iMissionKind = missionGroup,
                                    .shGameid = hall_.GetGameID(),
                                    .iClientType = hall_.GetClientType()};
    request.set_aiMissionID(missionIds);
    return missions_.ReqFetchMissionStatus(request);
}

bool CHallUserDetailInfoManagerImp::ReqMailNum(std::int32_t serviceTag, std::uint32_t msgStat,
                                               std::int32_t showType) {
    return ask(11000, kTaskAndMailService,
               mailRequest<PostSvr::CReqMsgNum>(hall_, serviceTag, msgStat, showType));
}

bool CHallUserDetailInfoManagerImp::ReqMessageInfo(std::int32_t serviceTag, std::uint32_t msgStat,
                                                   std::int32_t showType, std::int32_t beginId) {
    auto request = mailRequest<PostSvr::CReqFetchMsg>(hall_, serviceTag, msgStat, showType);
    request.iM_iBeginIndividualMsgID = beginId;
    return ask(11001, kTaskAndMailService, request);
}

bool CHallUserDetailInfoManagerImp::OperateMailReaded(std::span<const std::int32_t> msgIds) {
    constexpr std::uint32_t kRead = 2;
    PostSvr::CReqUserGroupOperateMsg request{.dwM_unUin = hall_.GetUIN(), .dwM_uiMsgState = kRead};
    if (msgIds.empty() || msgIds.size() > std::size(request.m_aiMsgID)) {
        hall::log(hall::LogLevel::Warning, "Player", "cannot mark as many mails as read");
        return false;
    }
    request.set_m_aiMsgID(msgIds);
    return ask(11013, kTaskAndMailService, request);
}

void CHallUserDetailInfoManagerImp::OnLirraSvrCommonProtocolResult(const _tagMsgHead& head, BytesView body) {
    for (const auto& reply : kReplies)
        if (reply.command == head.shMsgID) reply.relay(hall_, body);
}

void CHallUserDetailInfoManagerImp::OnTimerOut(std::uint32_t command, std::int32_t /*context*/) {
    OnLirraSvrCommonProtocolResult({.shMsgID = static_cast<std::int16_t>(command)}, {});
}

void CHallUserDetailInfoManagerImp::OnRspFetchMissionStatus(const _CRspFetchMissionStatus& reply) {
    hall_.tell(&Sink::OnResponseFetchMissionStatus, reply);
}

void CHallUserDetailInfoManagerImp::OnRspGetItemInfo(const DBAssistSvr::CRspGetItemInfo& reply) {
    hall_.tell(&Sink::OnRspGetItemInfo, reply);
}

}  // namespace SorvGame
