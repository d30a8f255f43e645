#include "game/bridge/community/Replies.h"

#include <algorithm>

#include "game/bridge/community/PersonalInfo.h"
#include "game/bridge/community/Record.h"
#include "hall/log/Log.h"
#include "messages/community/AppStatus.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/DBAssistSvr.h"
#include "messages/community/LogicSvc_ItemOperation.h"
#include "messages/community/LogicSvc_LayoutOperation.h"
#include "messages/community/LogicSvc_NewbieTask.h"
#include "messages/community/MailMsgPara.h"
#include "messages/community/MatchSvr.h"
#include "messages/community/Murnel.h"
#include "messages/community/Pellor.h"
#include "messages/community/PostSvr.h"
#include "messages/community/QuerySingleMirrorMsgPara.h"
#include "messages/community/SmartMsgPara.h"
#include "messages/community/ZIVOActivity.h"
#include "messages/community/ZIVOBuyCard.h"
#include "messages/community/ZIVOBuyCoins.h"
#include "messages/community/ZIVODianQuanMarket.h"
#include "messages/community/ZIVOLoginReward.h"
#include "messages/community/ZIVOVip.h"
#include "messages/runtime/Exchange.h"

namespace game {
namespace {

using gemlo_pdx::BytesView;

template <class Record>
void tellOf(const Reply& reply, Record& record, const Tell& tell) {
    tell(reply.id, writableBytesOf(record));
}

template <class Record>
void pass(const Reply& reply, BytesView body, std::uint32_t, const Tell& tell) {
    if (auto record = gemlo_pdx::readPush<Record>(body)) tellOf(reply, *record, tell);
}

template <class Record, class Field>
Record recordWith(Field Record::*);

// Only when it reports success.
template <auto result>
void passSuccess(const Reply& reply, BytesView body, std::uint32_t, const Tell& tell) {
    auto record = gemlo_pdx::readPush<decltype(recordWith(result))>(body);
    if (!record) return;
    if ((*record).*result == 0) return tellOf(reply, *record, tell);
    hall::log(hall::LogLevel::Info, "Zozuv",
              std::to_string(reply.command) + " result " + std::to_string((*record).*result));
}

// Only when it is about the player who is logged in now.
template <auto uin>
void passMine(const Reply& reply, BytesView body, std::uint32_t myUin, const Tell& tell) {
    auto record = gemlo_pdx::readPush<decltype(recordWith(uin))>(body);
    if (record && (*record).*uin == myUin) tellOf(reply, *record, tell);
}

void passPersonalInfo(const Reply& reply, BytesView body, std::uint32_t myUin, const Tell& tell) {
    const auto record = gemlo_pdx::readPush<LogicSvc_PersonalInfo::CRspQueryInfoByBitflag>(body);
    if (!record) return;
    if (auto info = readPersonalInfo(*record, myUin)) tellOf(reply, *info, tell);
}

constexpr Reply kReplies[] = {
    {9914, SC_TAMBOHALL_OPEN_INFO, passSuccess<&QuerySingleMirrorMsgPara::CRspSingleMirrorInfo::iResultID>},
    {11001, SC_TAMBOHALL_FETCH_MAIL, pass<PostSvr::CRspFetchMsg>},
    {11015, SC_TAMBOHALL_MAIL_REMIND, pass<PostSvr::CNtfMoneyChangeMsg>},
    {11018, SC_TAMBOHALL_NOTIFY_EVENT, pass<PostSvr::CNtfEventMsg>},
    {11820, SC_TAMBOHALL_HTTP_RESULT, passMine<&SmartMsgPara::CResponseGiveDonnerPara::dwUin>},
    {12798, SC_TAMBOHALL_OPER_GAME_FRIEND, pass<Murnel::CRspOperGameFriendPara>},
    {12799, SC_TAMBOHALL_GAME_FRIEND, pass<Murnel::CRspGetGameFriendPara>},
    {14705, SC_TAMBOHALL_SERVER_TIME, pass<AppStatusSvr::CRspGetServerTime>},
    {14710, SC_TAMBOHALL_CLIENT_COMMAND, pass<AppStatus::CNotifyClientExeCommond>},
    {14712, SC_TAMBOHALL_PLAYER_STATUS, pass<AppStatusSvr::CRspFetchPlayerGameStatus>},
    {14715, SC_TAMBOHALL_FRIEND_GROUP_INVITE, pass<AppStatusSvr::CRspGroupInvite>},
    {14716, SC_TAMBOHALL_FRIEND_GROUP_INVITE_CONFIRM, pass<AppStatusSvr::CRspOperGroupInvite>},
    {14717, SC_TAMBOHALL_FRIEND_NOTIFY_EVENT, pass<AppStatusSvr::CNotifyEventPara>},
    {14721, SC_TAMBOHALL_ONLINE_LIST, pass<AppStatusSvr::CRspQueryPlayerBaseInfo>},
    {14723, SC_TAMBOHALL_FRIEND_RECOMM, pass<AppStatusSvr::CRspFriendRecommPara>},
    {14725, SC_TAMBOHALL_VELMO_EVENT, pass<AppStatusSvr::CNotifyVelmoEvent>},
    {14732, SC_TAMBOHALL_CENTER_CONTROL, pass<AppStatusSvr::CCenterControlNotifyPara>},
    {15903, SC_TAMBOHALL_FETCH_MY_ITEM, pass<DBAssistSvr::CRspGetItemInfo>},
    {15923, SC_TAMBOHALL_FITON_ITEM, pass<DBAssistSvr::CRspSaveAvatar>},
    {15933, SC_TAMBOHALL_USE_SCORE_ITEM, pass<DBAssistSvr::CRspEquipCard>},
    {16001, SC_TAMBOHALL_LIMIT_TOTAL_CHARGE_ACTIVITY, pass<ZIVOActivity::CRspCommonAccPayActivity>},
    {16002, SC_TAMBOHALL_COMMENT_ACTIVITY, pass<ZIVOActivity::CRspClientDrivenRewardActivity>},
    {16033, SC_TAMBOHALL_PERSONAL_INFO, passPersonalInfo},
    {16045, SC_TAMBOHALL_GOODS_PAY, pass<DBAssistSvr::CRspBuyGoods>},
    {16046, SC_TAMBOHALL_OPEN_CHEST, pass<DBAssistSvr::CRspOpenChest>},
    {16072, SC_TAMBOHALL_FF_NEWBIE_INFO, passSuccess<&LogicSvc_NewbieTask::CRspUpdateNewbieTask::nResult>},
    {16081, SC_TAMBOHALL_BUY_COINS, passMine<&ZIVOBuyCoins::CRspBuyCoins::dwSrcUin>},
    {16082, SC_TAMBOHALL_BUY_CARD, passMine<&ZIVOBuyCard::CRspBuyCard::dwSrcUin>},
    {16083, SC_TAMBOHALL_TASK_AWARD, pass<Murnel::CRspGetQuestPrize>},
    {16084, SC_TAMBOHALL_LOGIN_REWARD, pass<ZIVOLoginReward::CRspLoginReward>},
    {16085, SC_TAMBOHALL_ALL_ACTIVITY, passSuccess<&ZIVOActivity::CRspFetchActivityInfo::iResult>},
    {16086, SC_TAMBOHALL_ACC_LOGIN_ACTIVITY, pass<ZIVOActivity::CRspAccLoginActivity>},
    {16087, SC_TAMBOHALL_SPEC_LOGIN_ACTIVITY, pass<ZIVOActivity::CRspSpecLoginActivity>},
    {16088, SC_TAMBOHALL_VIP_EVENT, pass<ZIVOVip::CRspVipEventPara>},
    {16089, SC_TAMBOHALL_VIP_LEVEL_ACTIVITY, pass<ZIVOActivity::CRspVipLvlActivity>},
    {16090, SC_TAMBOHALL_NEWBIE_INFO, passSuccess<&LogicSvc_NewbieTask::CRspUpdateNewbieTask::nResult>},
    {16091, SC_TAMBOHALL_CHARGE_ACTIVITY, pass<ZIVOActivity::CRspAccPayActivity>},
    {16092, SC_TAMBOHALL_MERGE_FRAGMENT, pass<LogicSvc_ItemOperation::CRspMergeFragment>},
    {16093, SC_TAMBOHALL_CLEAR_NEG_SCORE, pass<LogicSvc_ItemOperation::CRspZeroNegativeScore>},
    {16094, SC_TAMBOHALL_TICKET_ACTIVITY, pass<ZIVOActivity::CRspBuyDianQuanActivity>},
    {16095, SC_TAMBOHALL_DQ_MARKET, pass<ZIVODianQuanMarket::CRspDQMarketPara>},
    {16096, SC_TAMBOHALL_LAYOUT_FUNCTION, pass<LogicSvc_LayoutOperation::CRspChessboardLayout>},
    {16097, SC_TAMBOHALL_DIAMOND_ACTIVITY, pass<ZIVOActivity::CRspBuyDiamondActivity>},
    {16098, SC_TAMBOHALL_KEY_EXCHANGE_ACTIVITY, pass<ZIVOActivity::CRspBexoExchangeActivity>},
    {16099, SC_TAMBOHALL_SELL_ITEM, pass<LogicSvc_ItemOperation::CRspSellItem>},
    {19603, SC_TAMBOHALL_ONLINE_PLAYER_NUM, pass<Pellor::CRspGetSceneOnlinePara>},
    {19609, SC_TAMBOHALL_BATCH_PLAYER_STATUS, pass<Pellor::CRspBatchQueryPlayerStatus>},
    {19700, SC_TAMBOHALL_TASK_LIST, passSuccess<&Murnel::CRspGetQuestInfoPara::iResult>},
    {19702, SC_TAMBOHALL_TASK_UPDATE, pass<Murnel::CNotifyUpdateQuest>},
    {19708, SC_TAMBOHALL_QUEST_HELLO, pass<Murnel::CRspQuestHelloFromClient>},
    {23001, SC_TAMBOHALL_MATCH_INFO, pass<MatchSvr::CRspMatchInfoPara>},
    {24001, SC_TAMBOHALL_PRESENT_GIFT, pass<MailMsgPara::CRspPresentGiftToFriend>},
    {24002, SC_TAMBOHALL_TO_FRIEND_LIMIT, pass<MailMsgPara::CRspFetchGiftMailLimit>},
    {25001, SC_TAMBOHALL_OPERATE_MAIL, pass<MailMsgPara::CRspRecevieOneMail>},
    {25002, SC_TAMBOHALL_RECEVIE_ALL_MAIL, pass<MailMsgPara::CRspRecevieAllMail>},
};

}  // namespace

const Reply* findReply(std::int16_t command) {
    const auto* found = std::ranges::find(kReplies, command, &Reply::command);
    return found == std::end(kReplies) ? nullptr : found;
}

}  // namespace game
