#include "game/bridge/community/Sender.h"

#include <gtest/gtest.h>

#include "messages/community/AppStatusSvr.h"
#include "messages/community/BrocastMsg.h"
#include "messages/community/LogicSvc_ItemOperation.h"
#include "messages/community/LogicSvc_LayoutOperation.h"
#include "messages/community/LogicSvc_NewbieTask.h"
#include "messages/community/LogicSvc_PersonalInfo.h"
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
#include "messages/runtime/RecordLayout.h"

namespace game {
namespace {

const Sender kMe{.uin = 77,
                 .gameId = 87,
                 .clientType = 13,
                 .accountType = 2,
                 .openId = "zank-gang",
                 .accessToken = "token",
                 .pf = "desktop",
                 .payToken = "purse"};

// What a field must hold, by a part of its name. Other players have names of their own, "dwPeerUin" say.
constexpr struct {
    std::string_view part;
    std::int64_t value;
} kNames[] = {
    {"[dwUin", 77},   {"[ullUin", 77},  {"[bUin", 77},      {"M_unUin", 77},    {"M_uiUin", 77},
    {"GameI", 87},    {"AppID", 87},    {"ClientType", 13}, {"PlatID", 13},     {"AccountType", 2},
    {"AccType", 2},   {"_iAccount", 2}, {"OpenIDLen", 9},   {"OpenIdLen", 9},   {"OpenKeyLen", 5},
    {"AccessLen", 5}, {"PfKeyLen", 5},  {"PfLen", 7},       {"PayTokenLen", 5},
};

template <class... Records>
struct RecordTypes {};

// Every request that the client sends, now or later.
using Requests = RecordTypes<
    AppStatusSvr::CReqFetchPlayerGameStatus, AppStatusSvr::CReqFriendRecommPara,
    AppStatusSvr::CReqGetServerTime, AppStatusSvr::CReqGroupInvite, AppStatusSvr::CReqOperGroupInvite,
    AppStatusSvr::CReqQueryPlayerBaseInfo, AppStatusSvr::CReqVelmoEvent, BrocastMsg::CReqBrocastMessage,
    DBAssistSvr::CReqBuyGoods, DBAssistSvr::CReqEquipCard, DBAssistSvr::CReqGetItemInfo,
    DBAssistSvr::CReqOpenChest, DBAssistSvr::CReqSaveAvatar, LogicSvc_ItemOperation::CReqMergeFragment,
    LogicSvc_ItemOperation::CReqSellItem, LogicSvc_ItemOperation::CReqZeroNegativeScore,
    LogicSvc_LayoutOperation::CReqChessboardLayout, LogicSvc_NewbieTask::CReqUpdateNewbieTask,
    LogicSvc_PersonalInfo::CReqQueryInfoByBitflag, MailMsgPara::CReqFetchGiftMailLimit,
    MailMsgPara::CReqPresentGiftToFriend, MailMsgPara::CReqRecevieAllMail, MailMsgPara::CReqRecevieOneMail,
    MatchSvr::CReqMatchInfoPara, Murnel::CQuestSvrNotifyEventPara, Murnel::CReqGetGameFriendPara,
    Murnel::CReqGetQuestInfoPara, Murnel::CReqGetQuestPrize, Murnel::CReqOperGameFriendPara,
    Murnel::CReqQuestHelloFromClient, Pellor::CReqBatchQueryPlayerStatus, Pellor::CReqGetSceneOnlinePara,
    Pellor::CReqUpdatePlayerOnlineStatus, PostSvr::CReqFetchMsg,
    QuerySingleMirrorMsgPara::CReqSetSingleMirrorInfo, QuerySingleMirrorMsgPara::CReqSingleMirrorInfo,
    SmartMsgPara::CRequestGiveDonnerPara, ZIVOActivity::CReqAccLoginActivity,
    ZIVOActivity::CReqAccPayActivity, ZIVOActivity::CReqBexoExchangeActivity,
    ZIVOActivity::CReqBuyDianQuanActivity, ZIVOActivity::CReqBuyDiamondActivity,
    ZIVOActivity::CReqClientDrivenRewardActivity, ZIVOActivity::CReqCommonAccPayActivity,
    ZIVOActivity::CReqFetchActivityInfo, ZIVOActivity::CReqSpecLoginActivity,
    ZIVOActivity::CReqVipLvlActivity, ZIVOBuyCard::CReqBuyCard, ZIVOBuyCoins::CReqBuyCoins,
    ZIVODianQuanMarket::CReqDQMarketPara, ZIVOLoginReward::CReqLoginReward, ZIVOVip::CReqVipEventPara>;

void expectNamed(const void* record, const gemlo_pdx::RecordLayout& layout) {
    for (const auto& field : layout.fields) {
        const auto named = std::ranges::find_if(kNames, [label = std::string_view(field.label)](auto& name) {
            return label.find(name.part) != label.npos;
        });
        if (field.kind != gemlo_pdx::Field::kNumber || named == std::end(kNames)) continue;
        const void* value = static_cast<const char*>(record) + field.offset;
        EXPECT_EQ(gemlo_pdx::readNumber(value, field.type), named->value) << layout.name << field.label;
    }
}

template <class... Records>
void expectAllNamed(RecordTypes<Records...>) {
    const auto check = [](auto record) {
        identify(record, kMe);
        expectNamed(&record, record.layout);
    };
    (check(Records{}), ...);
}

TEST(SenderTest, EveryRequestSaysWhoAsks) {
    expectAllNamed(Requests());

    DBAssistSvr::CReqBuyGoods goods;
    identify(goods, kMe);
    EXPECT_EQ(goods.dwSrcUin, kMe.uin);
    EXPECT_EQ(goods.dwDstUin, kMe.uin) << "he buys for himself";
    expectNamed(&goods.stDiamondReqInfo, goods.stDiamondReqInfo.layout);
}

}  // namespace
}  // namespace game
