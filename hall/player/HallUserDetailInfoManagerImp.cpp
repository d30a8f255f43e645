#include "hall/player/HallUserDetailInfoManagerImp.h"

#include <algorithm>

#include "hall/community/GameHallProtocolManagerImp.h"
#include "hall/core/TamboHall.h"
#include "hall/core/login/GameLogin.h"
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
void relay(BytesView body) {
    if (const auto reply = gemlo_pdx::readReply<Record>(body)) GetTamboHallInstance().tell(handler, *reply);
}

// The game does not look at whether it failed, so it hears nothing then.
template <class Record, void (Sink::*handler)(const Record&)>
void relaySuccess(BytesView body) {
    if (const auto reply = gemlo_pdx::readPush<Record>(body)) GetTamboHallInstance().tell(handler, *reply);
}

void relayMoney(BytesView body) {
    const auto reply = gemlo_pdx::readPush<_ResponseNewEcSys>(body);
    if (!reply) return;
    constexpr std::int16_t kNeverHadAny = 3;
    const bool hasAny = reply->shResultId != kNeverHadAny;
    GetTamboHallInstance().tell(&Sink::OnResponseQueryMoney, !hasAny || reply->shResultId == 0, reply->unUin,
                                hasAny ? std::max<std::int64_t>(reply->un64BexoBean, 0) : 0);
}

constexpr struct {
    std::int16_t command;
    void (*relay)(BytesView body);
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

template <class Handler>
Handler* find() {
    auto* session = FindHallModule<CGameHallProtocolManagerImp>();
    return session ? &session->handler<Handler>() : nullptr;
}

template <class Record>
bool ask(std::int16_t command, std::uint8_t service, const Record& request) {
    auto* common = find<CLirraSvrCommonProtocolHandlerImp>();
    return common && common->SendLirraSvrCommonPacket(command, service, request);
}

// What is too long for its field is left out.
template <class Value, class Field>
Value whole(const Value& value, const Field& field) {
    return value.size() <= std::size(field) ? value : Value();
}

template <class Request>
Request missionRequest(std::int32_t missionType) {
    auto& hall = GetTamboHallInstance();
    const auto& login = hall.part<CGameLogin>();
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
Request mailRequest(std::int32_t serviceTag, std::uint32_t msgStat, std::int32_t showType) {
    const auto& hall = GetTamboHallInstance();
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

bool CHallUserDetailInfoManagerImp::Initialize() {
    auto* common = find<CLirraSvrCommonProtocolHandlerImp>();
    if (!common) return false;
    common->RegisterLirraSvrCommonProtocol(kPunishment);
    heard_.push_back(common->AddEventHandler(this));
    heard_.push_back(find<CFetchMissionStatusProtocolHandler>()->AddEventHandler(this));
    heard_.push_back(find<CGetItemInfoProtocolHandler>()->AddEventHandler(this));
    return true;
}

bool CHallUserDetailInfoManagerImp::QueryMoney(std::uint32_t uin) {
    auto& hall = GetTamboHallInstance();
    return uin == hall.GetUIN() &&
           ask(9926, kPlayerService,
               _RequestNewEcSys{.unUin = uin,
                                .shGameID = hall.GetGameID(),
                                .iAccountType = hall.part<CGameLogin>().GetAccountType(),
                                .iClientType = hall.GetClientType()});
}

bool CHallUserDetailInfoManagerImp::QueryHeadInfo(std::string_view text1, std::string_view text2,
                                                  std::string_view text3, std::uint32_t number1,
                                                  std::uint32_t number2, std::int32_t number3) {
    const auto& hall = GetTamboHallInstance();
    _RequestGetUserHead request{.unNumber1 = number1,
                                .iNumber3 = number3,
                                .iClientType = hall.GetClientType(),
                                .iGameID = hall.GetGameID(),
                                .unNumber2 = number2};
    request.set_szText1(text1);
    request.set_szText2(text2);
    request.set_szText3(text3);
    return ask(9980, kPlayerService, request);
}

bool CHallUserDetailInfoManagerImp::ReqMissionAllInfo(std::int32_t missionType, std::int32_t cmdId) {
    auto request = missionRequest<BXOMissionWareHouse::CReqFetMissionFmWHPara>(missionType);
    request.iM_iCmdID = cmdId;
    return ask(16006, kTaskAndMailService, request);
}

bool CHallUserDetailInfoManagerImp::ReqMissionAcceptedInfo(std::int32_t missionType, std::int32_t missionId) {
    auto request = missionRequest<BXOMissionWareHouse::CReqAcptMissionFmWHPara>(missionType);
    request.iM_iMissionID = missionId;
    return ask(16008, kTaskAndMailService, request);
}

bool CHallUserDetailInfoManagerImp::ReqFetchMissionStatus(std::int32_t missionGroup,
                                                          std::span<const std::int32_t> missionIds) {
    const auto& hall = GetTamboHallInstance();
    _CReqFetchMissionStatus request{.unUin = hall.GetUIN(),
                                    .iMissionKind = missionGroup,
                                    .shGameid = hall.GetGameID(),
                                    .iClientType = hall.GetClientType()};
    request.set_aiMissionID(missionIds);
    auto* missions = find<CFetchMissionStatusProtocolHandler>();
    return missions && missions->ReqFetchMissionStatus(request);
}

bool CHallUserDetailInfoManagerImp::ReqMailNum(std::int32_t serviceTag, std::uint32_t msgStat,
                                               std::int32_t showType) {
    return ask(11000, kTaskAndMailService, mailRequest<PostSvr::CReqMsgNum>(serviceTag, msgStat, showType));
}

bool CHallUserDetailInfoManagerImp::ReqMessageInfo(std::int32_t serviceTag, std::uint32_t msgStat,
                                                   std::int32_t showType, std::int32_t beginId) {
    auto request = mailRequest<PostSvr::CReqFetchMsg>(serviceTag, msgStat, showType);
    request.iM_iBeginIndividualMsgID = beginId;
    return ask(11001, kTaskAndMailService, request);
}

bool CHallUserDetailInfoManagerImp::OperateMailReaded(std::span<const std::int32_t> msgIds) {
    constexpr std::uint32_t kRead = 2;
    PostSvr::CReqUserGroupOperateMsg request{.dwM_unUin = GetTamboHallInstance().GetUIN(),
                                             .dwM_uiMsgState = kRead};
    if (msgIds.empty() || msgIds.size() > std::size(request.m_aiMsgID)) {
        hall::log(hall::LogLevel::Warning, "Player", "cannot mark as many mails as read");
        return false;
    }
    request.set_m_aiMsgID(msgIds);
    return ask(11013, kTaskAndMailService, request);
}

void CHallUserDetailInfoManagerImp::OnLirraSvrCommonProtocolResult(const _tagMsgHead& head, BytesView body) {
    for (const auto& reply : kReplies)
        if (reply.command == head.shMsgID) reply.relay(body);
}

void CHallUserDetailInfoManagerImp::OnTimerOut(std::uint32_t command, std::int32_t /*context*/) {
    OnLirraSvrCommonProtocolResult({.shMsgID = static_cast<std::int16_t>(command)}, {});
}

void CHallUserDetailInfoManagerImp::OnRspFetchMissionStatus(const _CRspFetchMissionStatus& reply) {
    GetTamboHallInstance().tell(&Sink::OnResponseFetchMissionStatus, reply);
}

void CHallUserDetailInfoManagerImp::OnRspGetItemInfo(const DBAssistSvr::CRspGetItemInfo& reply) {
    GetTamboHallInstance().tell(&Sink::OnRspGetItemInfo, reply);
}

}  // namespace SorvGame
