#include "game/bridge/community/Requests.h"

#include <algorithm>

#include "game/bridge/community/CommunityCommands.h"
#include "game/bridge/community/Record.h"
#include "game/bridge/community/Sender.h"
#include "hall/community/handlers/LirraSvrCommonProtocolHandlerImp.h"
#include "hall/core/HallSettings.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/LogicSvc_LayoutOperation.h"
#include "messages/community/MatchSvr.h"
#include "messages/community/Murnel.h"
#include "messages/community/PaymentBlock.h"
#include "messages/community/Pellor.h"
#include "messages/community/PostSvr.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"
#include "messages/community/ZIVOActivity.h"
#include "messages/community/ZIVOLoginReward.h"
#include "messages/community/ZIVOVip.h"

namespace game {
namespace {

using Argument = std::span<const std::uint8_t>;
using Link = SorvGame::CLirraSvrCommonProtocolHandlerImp;

constexpr std::int32_t kClaim = 2;

// The functions below fill what `identify` has not. One that answers false holds the request back.

void personalInfo(LogicSvc_PersonalInfo::CReqQueryInfoByBitflag& request,
                  const TCMD_QUERY_PERSONAL_INFO& query, const Sender& me) {
    const bool isMine = query.dwUin == me.uin;
    const auto orMine = [isMine](std::int32_t type, std::int32_t mine) {
        return isMine || type == -1 ? mine : type;
    };
    request.dwUin = query.dwUin;
    request.iAccType = orMine(query.iAccountType, me.accountType);
    request.iClientType = orMine(query.iClientType, me.clientType);
    request.iGameId = me.gameId;
    request.llQueryFlag = query.llQueryFlag;
    request.iMyClientType = me.clientType;
    request.dwMyClientVersion = me.gameVersion;
    if (!isMine && !me.isZank) {
        request.nOpenIdLen = request.nOpenKeyLen = request.nPfKeyLen = request.nPfLen = 0;
        request.nPayTokenLen = 0;
    }
    if (request.iAccType == SorvGame::LOGINTYPE_LURVI) request.nPayTokenLen = 0;
}

void onlineStatus(Pellor::CReqUpdatePlayerOnlineStatus& request, const TCMD_QUERY_PLAYER_ONLINE_STS& report,
                  const Sender&) {
    request.ullUin = report.dwUin;
    request.chStatus = static_cast<std::int8_t>(report.bStatus);
    request.bIsNeedRsp = 0;
}

void sceneOnline(Pellor::CReqGetSceneOnlinePara& request, const TCMD_QUERY_ONLINE_PLAYER_NUM& scenes,
                 const Sender&) {
    constexpr std::int32_t kMost = std::size(TCMD_QUERY_ONLINE_PLAYER_NUM{}.SceneID);
    const bool isInRange = scenes.iCount >= 0 && scenes.iCount <= kMost;
    request.nNum = static_cast<std::int16_t>(isInRange ? scenes.iCount : kMost);
    std::fill_n(request.OnlineType, request.nNum, 1);
    std::copy_n(scenes.SceneID.begin(), request.nNum, request.OnlineTypeID);
}

void quests(Murnel::CReqGetQuestInfoPara& request, const Sender&) {
    request.iAccountType = 0;
}

void mail(PostSvr::CReqFetchMsg& request, const TCHD_MAIL& mail, const Sender& me) {
    request.dwM_unUin = me.uin;
    request.iM_iClientType = me.clientType;
    request.iM_iMsgServiceTag = mail.iMsgServiceTag;
    request.dwM_uiMsgStat = 3;
    request.iM_iBeginIndividualMsgID = 10000;
}

void loginReward(ZIVOLoginReward::CReqLoginReward& request, const TCMD_LOGIN_REWARD& reward, const Sender&) {
    request.iCmdID = reward.iCmdID;
    request.iWeekDayNum = reward.iWeekDayNum;
    request.iMonthDayNum = reward.iMonthDayNum;
}

bool vipEvent(ZIVOVip::CReqVipEventPara& request, const TCMD_QUERY_VIP_EVENT& event, const Sender& me) {
    request.iCmdID = event.iCmdID;
    return attachPayment(request, GetDiamondInfo(me));
}

bool vipLevel(ZIVOActivity::CReqVipLvlActivity& request, const TCMD_QUERY_VIP_LEVEL_ACTIVITY& activity,
              const Sender& me) {
    request.iCmdID = activity.iCmdID;
    request.iActivityID = activity.iActivityID;
    request.nPrizeIndex = static_cast<std::int16_t>(activity.iPrizeIndex);
    return activity.iCmdID != kClaim || attachPayment(request, GetDiamondInfo(me));
}

void matches(MatchSvr::CReqMatchInfoPara& request, const Sender& me) {
    request.bUin = static_cast<std::uint8_t>(me.uin);
}

void layout(LogicSvc_LayoutOperation::CReqChessboardLayout& request, const TCMD_LAYOUT_FUNCTION& layout,
            const Sender&) {
    auto& data = request.choose_stReqData(layout.nCmdID);
    if (layout.nCmdID == 2) data.stReqUnlock.nIndex = layout.nIndex;
    if (layout.nCmdID != 3) return;
    auto& update = data.stReqUpdate;
    update.nIndex = layout.nIndex;
    const std::string name(layout.szName.data(), strnlen(layout.szName.data(), layout.szName.size() - 1));
    update.stChessBoardLayout.set_szName(name + '\0');  // the NUL goes along
    std::ranges::copy(layout.szLayout, update.stChessBoardLayout.szLayout);
}

void players(AppStatusSvr::CReqQueryPlayerBaseInfo& request,
             const AppStatusSvr::CReqQueryPlayerBaseInfo& list, const Sender& me) {
    request.iReqFlag = list.iReqFlag;
    request.set_UinList(list.list_UinList());
    request.iReqVersion = 0;
    request.set_szOpenId(me.openId);
    request.set_szOpenKey(me.accessToken);
}

void playerStatus(Pellor::CReqBatchQueryPlayerStatus& request, const Pellor::CReqBatchQueryPlayerStatus& list,
                  const Sender& me) {
    request = list;
    request.dwSrcUin = me.uin;
}

void velmoEvent(AppStatusSvr::CReqVelmoEvent& request, const AppStatusSvr::CReqVelmoEvent& event,
                const Sender& me) {
    request = event;
    request.dwUin = me.uin;
}

constexpr std::int32_t kOpenInfo = 20018;

void openInfo(QuerySingleMirrorMsgPara::CReqSingleMirrorInfo& request, const Sender& me) {
    request.set_Uin({&me.uin, 1});
    request.set_ElementFieldID({&kOpenInfo, 1});
}

void setOpenInfo(QuerySingleMirrorMsgPara::CReqSetSingleMirrorInfo& request, const std::int32_t& value,
                 const Sender&) {
    request.iElementFieldID = kOpenInfo;
    request.iElementFieldValue = value;
}

template <class Record, class Fill>
bool send(const Request& request, const Sender& me, Link& link, Fill fill) {
    Record record;
    identify(record, me);
    if constexpr (std::is_void_v<decltype(fill(record))>)
        fill(record);
    else if (!fill(record))
        return false;
    return link.SendLirraSvrCommonPacket(request.command, request.service, record);
}

template <class Result, class Record>
bool send(Result (*fill)(Record&, const Sender&), const Request& request, Argument, const Sender& me,
          Link& link) {
    return send<Record>(request, me, link, [&](Record& record) { return fill(record, me); });
}

template <class Result, class Record, class Command>
bool send(Result (*fill)(Record&, const Command&, const Sender&), const Request& request, Argument argument,
          const Sender& me, Link& link) {
    const auto* command = recordOf<Command>(argument);
    return command &&
           send<Record>(request, me, link, [&](Record& record) { return fill(record, *command, me); });
}

template <auto fill>
bool ask(const Request& request, Argument argument, const Sender& me, Link& link) {
    return send(fill, request, argument, me, link);
}

template <class Record>
bool ask(const Request& request, Argument, const Sender& me, Link& link) {
    return send<Record>(request, me, link, [](Record&) {});
}

bool isVipLevelClaim(Argument argument) {
    const auto* activity = recordOf<TCMD_QUERY_VIP_LEVEL_ACTIVITY>(argument);
    return activity && activity->iCmdID == kClaim;
}

constexpr Request kRequests[] = {
    {CS_TAMBOHALL_QUERY_GAME_STATUS, 14712, 147, ask<AppStatusSvr::CReqFetchPlayerGameStatus>},
    {CS_TAMBOHALL_FETCH_MY_ITEM, 15903, 160, ask<DBAssistSvr::CReqGetItemInfo>},
    {CS_TAMBOHALL_QUERY_PERSONAL_INFO, 16033, 160, ask<personalInfo>},
    {CS_TAMBOHALL_QUERY_ONLINE_PLAYER_NUM, 19603, 196, ask<sceneOnline>},
    {CS_TAMBOHALL_QUERY_TASK_LIST, 19700, 197, ask<quests>},
    {CS_TAMBOHALL_FETCH_MAIL, 11001, 110, ask<mail>},
    {CS_TAMBOHALL_GET_GAME_FRIEND, 12799, 160, ask<Murnel::CReqGetGameFriendPara>},
    {CS_TAMBOHALL_LOGIN_REWARD, 16084, 160, ask<loginReward>},
    {CS_TAMBOHALL_VIP_EVENT, 16088, 160, ask<vipEvent>},
    {CS_TAMBOHALL_VIP_LEVEL_ACTIVITY, 16089, 160, ask<vipLevel>, isVipLevelClaim},
    {CS_TAMBOHALL_LAYOUT_FUNCTION, 16096, 160, ask<layout>},
    {CS_TAMBOHALL_UPDATE_ONLINE_STS, 19604, 160, ask<onlineStatus>},
    {CS_TAMBOHALL_SERVER_TIME, 14705, 147, ask<AppStatusSvr::CReqGetServerTime>},
    {CS_TAMBOHALL_QUERY_MATCH_INFO, 23001, 147, ask<matches>},
    {CS_TAMBOHALL_FETCH_ONLINE_LIST, 14721, 160, ask<players>},
    {CS_TAMBOHALL_BATCH_QUERY_PLAYER_STATUS, 19609, 160, ask<playerStatus>},
    {CS_TAMBOHALL_VELMO_EVENT, 14724, 147, ask<velmoEvent>},
    {CS_TAMBOHALL_QUERY_OPEN_INFO, 9914, 160, ask<openInfo>},
    {CS_TAMBOHALL_SET_OPEN_INFO, 9915, 160, ask<setOpenInfo>},
};

}  // namespace

const Request* findRequest(TamboHallRequestID id) {
    const auto* found = std::ranges::find(kRequests, id, &Request::id);
    return found == std::end(kRequests) ? nullptr : found;
}

}  // namespace game
