/*
 * Sends the player's requests over the community link and passes the replies on to the hall's
 * sinks. Each request method fills a record from the hall and the login and gives it to its
 * protocol handler; the callbacks set up in the constructor take the replies later. Money and
 * background replies about the logged-in player are also kept in `myself_`, while the replies to a
 * submitted mission and to mail marked as read are merely logged. Backgrounds and money notices
 * come by way of the session's events instead of a handler of this class.
 */
#include "hall/player/HallUserDetailInfoManagerImp.h"

#include <algorithm>

#include "hall/community/MissionLog.h"
#include "hall/community/messages/MissionStatus.h"
#include "hall/community/messages/PlayerMessages.h"
#include "hall/community/messages/Texts.h"
#include "hall/log/Numbers.h"
#include "hall/platform/device/SystemAPI.h"
#include "messages/community/BXOMissionWareHouse.h"
#include "messages/community/FetchPunishInfoMsgPara.h"
#include "messages/community/PostSvr.h"

namespace SorvGame {
namespace {

using namespace MissionLog;
using Sink = ITamboHallEventToGame;

// The hall's sinks hear the answer as it is.
template <class Record>
auto tells(const CTamboHallImp& hall, void (Sink::*handler)(const Record&)) {
    // The callback holds a reference to the hall, not a copy, so the hall must outlive the handler
    // that owns the callback.
    return [&hall, handler](const Record& reply) { hall.tell(handler, reply); };
}

// Fills what both mission requests have in common; the caller adds the command or mission id. A
// credential that is too long for its field is left out, not cut: an open id of 41 characters
// leaves with length 0, and the request still goes.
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

// Fills what the count and the fetch of mail have in common. It works for record types that share
// these field names, so a renamed field in one of them breaks the build here.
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

// Looks the link up once, so that all handlers below are set up on the same one.
CHallUserDetailInfoManagerImp::CHallUserDetailInfoManagerImp(CTamboHallImp& hall)
    : CHallUserDetailInfoManagerImp(hall, hall.part<CGameHallProtocolManagerImp>().link()) {}

// The callbacks capture `this` or the hall and run long after the constructor, so neither may move
// or go while a handler can still receive. Members are initialised in the order of the class, not
// of this list: `hall_` and `login_` come before the handlers.
CHallUserDetailInfoManagerImp::CHallUserDetailInfoManagerImp(CTamboHallImp& hall, IBaseProtocolHandler& link)
    : hall_(hall),
      login_(hall.part<CGameLogin>()),
      session_(hall.part<CGameHallProtocolManagerImp>()),
      money_(link, [this](const auto& reply) { OnResponseNewEcSys(reply); }),
      head_(link,
            [this](const auto& reply) {
                hall::logNumbers("Recv ResponseGetUserHead.",
                                 {{"unUin", reply.unUin}, {"nResultId", reply.nResultId}});
                // A reply without a uin is dropped, so the sinks hear nothing of it. One with
                // result 5 and uin 10001 is passed on, and its empty address says that there is no
                // picture.
                const bool isAnswered = reply.unUin != 0;  // a refusal names him, too
                if (isAnswered) hall_.tell(&Sink::OnResponseUserHead, reply);
            }),
      punishment_(link,
                  [this](const auto& notice) {
                      // No method here asks for this; the notice comes from the server by itself.
                      // It is passed on even with uin 0.
                      hall::log(hall::LogLevel::Warning, "PUNISH", "rsp " + std::to_string(notice.dwUin));
                      hall_.tell(&Sink::OnResponsePunishInfo, notice);
                  }),
      allMissions_(link, tells(hall, &Sink::OnResponseMissionAllInfo)),
      acceptedMissions_(link, tells(hall, &Sink::OnResponseMissionAcceptedInfo)),
      missionStatus_(link, tells(hall, &Sink::OnResponseFetchMissionStatus)),
      submitMission_(link, [](const auto& reply) { noteReply("OnRspSubmitMisson", reply); }),
      loginDays_(link),
      mailNum_(link,
               [this](const auto& reply) {
                   hall::logNumbers("OnResponseMessageNum",
                                    {{"dwM_unUin", reply.dwM_unUin},
                                     {"nM_shMsgServiceTypeNum", reply.nM_shMsgServiceTypeNum},
                                     {"wM_ushMsgNum", reply.wM_ushMsgNum}});
                   hall_.tell(&Sink::OnResponseMessageNum, reply);
               }),
      mail_(link, tells(hall, &Sink::OnResponseMessageInfo)),
      mailRead_(link, [](const auto& reply) {
          // The sinks are not told. The caller of `OperateMailReaded` learns no more than whether
          // the request has left.
          hall::logNumbers("OperateMailReaded", {{"iM_iResult", reply.iM_iResult}});
      }) {
    // Subscribed last, when the members that the event methods use are in place.
    heard_.push_back(session_.AddEventHandler(this));
}

// The player himself

void CHallUserDetailInfoManagerImp::RequesetSelfDetailInfo() {
    constexpr std::uint32_t kWithPictures = 0x100;  // of the hall's game parameter
    // Forgets the money as well as the pictures, and nothing below asks for money again. Until the
    // next money reply or `OnNotifyEcsysChanged` it reads 0, which is not to be taken for an empty
    // purse.
    myself_ = {};
    // Without the bit no request leaves, and so no `OnResponseSelfDetailInfo` follows from this
    // call.
    if (hall_.GetGameParam() & kWithPictures) QueryBackGroundItem(hall_.GetUIN());
}

bool CHallUserDetailInfoManagerImp::QueryBackGroundItem(std::uint32_t uin) {
    return session_.RequestBackground(uin);
}

void CHallUserDetailInfoManagerImp::OnResponseBackground(const tagBackgroundDetail& detail) {
    // Any reply that is not a good one about the player himself empties the kept pictures. After a
    // list for 10001, one for 10002 leaves him with none. The subscribers are told in both cases,
    // with the result as the server gave it.
    const bool isMine = detail.result == 0 && detail.unUin == hall_.GetUIN();
    myself_.background = isMine ? detail : tagBackgroundDetail();
    FireEvent(&IHallUserDetailInfoManagerEvent::OnResponseSelfDetailInfo, detail.result, myself_);
}

void CHallUserDetailInfoManagerImp::OnNotifyMessageChange(const PostSvr::CNtfMoneyChangeMsg& notice) {
    hall_.tell(&Sink::OnNotifyMessageChange, notice);
}

bool CHallUserDetailInfoManagerImp::QueryMoney(std::uint32_t uin) {
    // The uin is compared first, so a question about another player returns false and nothing is
    // sent.
    return uin == hall_.GetUIN() && money_.request({.unUin = uin,
                                                    .shGameID = hall_.GetGameID(),
                                                    .iAccountType = login_.GetAccountType(),
                                                    .iClientType = hall_.GetClientType()});
}

// Turns the result into a yes or no and an amount. Result 0 with 500 gives true and 500; with -20
// it gives true and 0. Result 3 gives true and 0, whatever amount stands beside it, and any other
// result gives false and 0.
void CHallUserDetailInfoManagerImp::OnResponseNewEcSys(const _ResponseNewEcSys& reply) {
    constexpr std::int16_t kNeverHadAny = 3;
    hall::logNumbers(
        "Recv NewEcSysResp.",
        {{"unUin", reply.unUin}, {"shResultId", reply.shResultId}, {"un64BexoBean", reply.un64BexoBean}});
    const bool hasAny = reply.shResultId == 0;
    const std::int64_t money = hasAny ? std::max<std::int64_t>(reply.un64BexoBean, 0) : 0;
    // An error that names the player sets his kept amount to 0 as well. A request without an
    // answer comes back with uin 0, so it leaves the amount of a logged-in player alone, though
    // the sinks hear of the failure.
    if (reply.unUin == hall_.GetUIN()) myself_.money = money;
    hall_.tell(&Sink::OnResponseQueryMoney, hasAny || reply.shResultId == kNeverHadAny, reply.unUin, money);
}

bool CHallUserDetailInfoManagerImp::QueryHeadInfo(std::string_view text1, std::string_view text2,
                                                  std::string_view text3, std::uint32_t number1,
                                                  std::uint32_t number2, std::int32_t number3) {
    // Designated initialisers must follow the order of the record's fields, which is why `number3`
    // stands before `number2`. The texts go in through their setters, which also take care of the
    // lengths.
    _RequestGetUserHead request{.unNumber1 = number1,
                                .iNumber3 = number3,
                                .iClientType = hall_.GetClientType(),
                                .iGameID = hall_.GetGameID(),
                                .unNumber2 = number2};
    request.set_szText1(text1);
    request.set_szText2(text2);
    request.set_szText3(text3);
    return head_.request(request);
}

bool CHallUserDetailInfoManagerImp::ReqMissionAllInfo(std::int32_t missionType, std::int32_t cmdId) {
    hall::logNumbers("ReqMissionAllInfo:", {{"m_iMissionType", missionType}, {"m_iCmdID", cmdId}});
    // The reply goes to `OnResponseMissionAllInfo`; without an answer the sink gets one with
    // result -1.
    auto request = missionRequest<BXOMissionWareHouse::CReqFetMissionFmWHPara>(hall_, login_, missionType);
    request.iM_iCmdID = cmdId;
    return allMissions_.request(request);
}

bool CHallUserDetailInfoManagerImp::ReqMissionAcceptedInfo(std::int32_t missionType, std::int32_t missionId) {
    hall::logNumbers("ReqMissionAcceptedInfo:",
                     {{"m_iMissionType", missionType}, {"m_iMissionID", missionId}});
    auto request = missionRequest<BXOMissionWareHouse::CReqAcptMissionFmWHPara>(hall_, login_, missionType);
    request.iM_iMissionID = missionId;
    return acceptedMissions_.request(request);
}

bool CHallUserDetailInfoManagerImp::ResSubmitMisson() {
    // True means that the request has left, not that the server has accepted the mission: its
    // reply goes to the log alone.
    const bool isSent = submitMission_.request({.unUin = hall_.GetUIN(), .shGameid = hall_.GetGameID()});
    noteRequest("ResSubmitMisson resSubmitMisson.unUin", hall_.GetUIN(), isSent);
    return isSent;
}

bool CHallUserDetailInfoManagerImp::ReqUploadLoginDay(std::int32_t day) {
    // No callback was given to this handler, so the result of sending is all that is ever known
    // here.
    const bool isSent =
        loginDays_.request({.unUin = hall_.GetUIN(),
                            .shGameid = hall_.GetGameID(),
                            .iLoginDays = day,
                            .iClientType = hall_.GetClientType(),
                            .unGameVersion = GetSystemFactoryInstance()->GetSystemAPI()->GetGameVersion()});
    note(isSent ? "ReqUploadLoginDay Success" : "ReqUploadLoginDay Failed");
    return isSent;
}

bool CHallUserDetailInfoManagerImp::ReqFetchMissionStatus(std::int32_t missionGroup,
                                                          std::span<const std::int32_t> missionIds) {
    _CReqFetchMissionStatus request{.unUin = hall_.GetUIN(),
                                    .iMissionKind = missionGroup,
                                    .shGameid = hall_.GetGameID(),
                                    .iClientType = hall_.GetClientType()};
    // Takes the first 64 ids and drops the others: of 70 ids the request carries 64 and still
    // leaves. An empty list is sent, too.
    request.set_aiMissionID(missionIds);
    return missionStatus_.request(request);
}

bool CHallUserDetailInfoManagerImp::ReqMailNum(std::int32_t serviceTag, std::uint32_t msgStat,
                                               std::int32_t showType) {
    return mailNum_.request(mailRequest<PostSvr::CReqMsgNum>(hall_, serviceTag, msgStat, showType));
}

bool CHallUserDetailInfoManagerImp::ReqMessageInfo(std::int32_t serviceTag, std::uint32_t msgStat,
                                                   std::int32_t showType, std::int32_t beginId) {
    auto request = mailRequest<PostSvr::CReqFetchMsg>(hall_, serviceTag, msgStat, showType);
    // The fetch differs from the count by this id, which the shared part does not set.
    request.iM_iBeginIndividualMsgID = beginId;
    return mail_.request(request);
}

bool CHallUserDetailInfoManagerImp::ReqMessageInfo(const PostSvr::CReqFetchMsg& request) {
    // The request leaves as the caller has filled it. Neither the uin nor the client type is put
    // in here.
    return mail_.request(request);
}

bool CHallUserDetailInfoManagerImp::OperateMailReaded(std::span<const std::int32_t> msgIds) {
    constexpr std::uint32_t kRead = 2;
    PostSvr::CReqUserGroupOperateMsg request{.dwM_unUin = hall_.GetUIN(), .dwM_uiMsgState = kRead};
    // The limit comes from the record's own array, so it follows when the array changes. A longer
    // list is refused whole instead of being cut, because a cut one would return true and leave
    // some of the mails unread. With room for 30, a list of 31 sends nothing.
    if (msgIds.empty() || msgIds.size() > std::size(request.m_aiMsgID)) {
        hall::log(hall::LogLevel::Warning, "Player",
                  "CTamboHallImp::OperateMailReaded, size= (" + std::to_string(msgIds.size()) + ") invalid!");
        return false;
    }
    for (const std::int32_t id : msgIds)
        hall::log(hall::LogLevel::Info, "Player",
                  "CTamboHallImp::OperateMailReaded, MsgID = " + std::to_string(id));
    // Comes after the check, so the list is known to fit.
    request.set_m_aiMsgID(msgIds);
    return mailRead_.request(request);
}

}  // namespace SorvGame
