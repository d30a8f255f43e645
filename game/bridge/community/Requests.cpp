#include "game/bridge/community/Requests.h"

#include <algorithm>

#include "game/bridge/community/CommunityCommands.h"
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

using Link = SorvGame::CLirraSvrCommonProtocolHandlerImp;

constexpr std::int32_t kClaim = 2;

// The functions below fill what `identify` has not. One that answers false holds the request back.

template <class Record>
void sender(Record&, const Sender&) {}

void personalInfo(LogicSvc_PersonalInfo::CReqQueryInfoByBitflag& request,
                  const TCMD_QUERY_PERSONAL_INFO& query, const Sender& me) {
    const bool isMine = query.dwUin == me.uin;
    const auto orMine = [isMine](std::int32_t type, std::int32_t mine) {
        return isMine || type == -1 ? mine : type;
    };
    request.dwUin = query.dwUin;
    request.iAccType = orMine(query.iAccountType, me.accountType);
    request.iClientType = orMine(query.iClientType, me.clientType);
    request.llQueryFlag = query.llQueryFlag;
    if (!isMine && !me.isZank) {
        request.nOpenIdLen = request.nOpenKeyLen = request.nPfKeyLen = request.nPfLen = 0;
        request.nPayTokenLen = 0;
    }
    if (request.iAccType == SorvGame::LOGINTYPE_LURVI) request.nPayTokenLen = 0;
}

void onlineStatus(Pellor::CReqUpdatePlayerOnlineStatus& request, const TCMD_QUERY_PLAYER_ONLINE_STS& report,
                  const Sender&) {
    request.ullUin = report.dwUin;
    request.chStatus = static_cast<std::int8_t>(report.iStatus);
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

void mail(PostSvr::CReqFetchMsg& request, const TCHD_MAIL& mail, const Sender&) {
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

void layout(LogicSvc_LayoutOperation::CReqChessboardLayout& request, const TCMD_LAYOUT_FUNCTION& layout,
            const Sender&) {
    const auto index = static_cast<std::int16_t>(layout.iIndex);
    auto& data = request.choose_stReqData(static_cast<std::int16_t>(layout.iCmdID));
    if (layout.iCmdID == 2) data.stReqUnlock.nIndex = index;
    if (layout.iCmdID != 3) return;
    auto& update = data.stReqUpdate;
    update.nIndex = index;
    const std::string name(layout.szName.data(), strnlen(layout.szName.data(), layout.szName.size() - 1));
    update.stChessBoardLayout.set_szName(name + '\0');  // the NUL goes along
    std::ranges::copy(layout.szLayout, update.stChessBoardLayout.szLayout);
}

// Not more than there are.
std::span<const std::uint32_t> uinsOf(const TCMD_FETCH_ONLINE_LIST& list) {
    return std::span(list.UinList).first(std::clamp<std::int32_t>(list.iCount, 0, list.UinList.size()));
}

void players(AppStatusSvr::CReqQueryPlayerBaseInfo& request, const TCMD_FETCH_ONLINE_LIST& list,
             const Sender&) {
    request.iReqFlag = list.nReqFlag;
    request.set_UinList(uinsOf(list));
    request.iReqVersion = 0;
}

void playerStatus(Pellor::CReqBatchQueryPlayerStatus& request, const TCMD_FETCH_ONLINE_LIST& list,
                  const Sender&) {
    request.iTransparent = 0;
    request.set_UinList(uinsOf(list));
}

void velmoEvent(AppStatusSvr::CReqVelmoEvent& request, const TCMD_REQ_VELMO_EVENT& event, const Sender&) {
    constexpr std::int32_t kShown = 8;
    request.iMsgType = kShown;
    request.iRemindedType = event.iRemindedType;
    request.iNeedRsp = 0;
}

constexpr std::int32_t kOpenInfo = 20018;

void openInfo(QuerySingleMirrorMsgPara::CReqSingleMirrorInfo& request, const Sender& me) {
    request.set_Uin({&me.uin, 1});
    request.set_ElementFieldID({&kOpenInfo, 1});
}

void setOpenInfo(QuerySingleMirrorMsgPara::CReqSetSingleMirrorInfo& request, const TCMD_SET_OPEN_INFO& info,
                 const Sender&) {
    request.iElementFieldID = kOpenInfo;
    request.iElementFieldValue = info.iOpenInfo;
}

template <class Result, class Record, class... Others>
Record filledBy(Result (*)(Record&, Others...));

template <auto number, auto fill>
bool send(const CommunityRequest& row, const Request& request, const Sender& me, Link& link) {
    decltype(filledBy(fill)) record;
    identify(record, me);
    const auto filled = [&] {
        if constexpr (requires { fill(record, me); })
            return fill(record, me);
        else
            return fill(record, *request.get(number), me);
    };
    if constexpr (std::is_void_v<decltype(filled())>)
        filled();
    else if (!filled())
        return false;
    return link.SendLirraSvrCommonPacket(row.command, row.service, record);
}

template <auto number, auto fill>
constexpr CommunityRequest::Ask ask{number, send<number, fill>};

bool isVipLevelClaim(const Request& request) {
    return request.get(CS_TAMBOHALL_VIP_LEVEL_ACTIVITY)->iCmdID == kClaim;
}

constexpr CommunityRequest kRequests[] = {
    {ask<CS_TAMBOHALL_QUERY_GAME_STATUS, sender<AppStatusSvr::CReqFetchPlayerGameStatus>>, 14712, 147},
    {ask<CS_TAMBOHALL_FETCH_MY_ITEM, sender<DBAssistSvr::CReqGetItemInfo>>, 15903, 160},
    {ask<CS_TAMBOHALL_QUERY_PERSONAL_INFO, personalInfo>, 16033, 160},
    {ask<CS_TAMBOHALL_QUERY_ONLINE_PLAYER_NUM, sceneOnline>, 19603, 196},
    {ask<CS_TAMBOHALL_QUERY_TASK_LIST, quests>, 19700, 197},
    {ask<CS_TAMBOHALL_FETCH_MAIL, mail>, 11001, 110},
    {ask<CS_TAMBOHALL_GET_GAME_FRIEND, sender<Murnel::CReqGetGameFriendPara>>, 12799, 160},
    {ask<CS_TAMBOHALL_LOGIN_REWARD, loginReward>, 16084, 160},
    {ask<CS_TAMBOHALL_VIP_EVENT, vipEvent>, 16088, 160},
    {ask<CS_TAMBOHALL_VIP_LEVEL_ACTIVITY, vipLevel>, 16089, 160, isVipLevelClaim},
    {ask<CS_TAMBOHALL_LAYOUT_FUNCTION, layout>, 16096, 160},
    {ask<CS_TAMBOHALL_UPDATE_ONLINE_STS, onlineStatus>, 19604, 160},
    {ask<CS_TAMBOHALL_SERVER_TIME, sender<AppStatusSvr::CReqGetServerTime>>, 14705, 147},
    {ask<CS_TAMBOHALL_QUERY_MATCH_INFO, sender<MatchSvr::CReqMatchInfoPara>>, 23001, 147},
    {ask<CS_TAMBOHALL_FETCH_ONLINE_LIST, players>, 14721, 160},
    {ask<CS_TAMBOHALL_BATCH_QUERY_PLAYER_STATUS, playerStatus>, 19609, 160},
    {ask<CS_TAMBOHALL_VELMO_EVENT, velmoEvent>, 14724, 147},
    {ask<CS_TAMBOHALL_QUERY_OPEN_INFO, openInfo>, 9914, 160},
    {ask<CS_TAMBOHALL_SET_OPEN_INFO, setOpenInfo>, 9915, 160},
};

}  // namespace

const CommunityRequest* findRequest(std::int32_t number) {
    const auto* found =
        std::ranges::find(kRequests, number, [](const CommunityRequest& row) { return row.ask.number; });
    return found == std::end(kRequests) ? nullptr : found;
}

}  // namespace game
