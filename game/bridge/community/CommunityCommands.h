// What the game hands over with its requests to the community server. TamboHallIds.def tells which record belongs to
// which number; requests that are not here need nothing but that.
//
//     net.OnSendMessage(CS_TAMBOHALL_VIP_EVENT, {.iCmdID = 2});
//
// Hosts write these by offset (ZelSDK.h), so nothing in them may move.
#pragma once

#include <array>
#include <cstdint>

#include "game/bridge/community/PersonalInfo.h"  // CS_TAMBOHALL_QUERY_PERSONAL_INFO

namespace game {

// --- Players and friends

struct TCMD_QUERY_ONLINE_PLAYER_NUM {
    std::int32_t iCount = 0;
    std::array<std::int32_t, 32> SceneID{};
};

struct TCMD_QUERY_PLAYER_ONLINE_STS {
    std::uint32_t dwUin = 0;
    std::int32_t iStatus = 0;  // 1 here, and WakeUp::Kind for how he came
};

struct TCMD_FETCH_ONLINE_LIST {
    std::array<std::uint32_t, 60> UinList{};
    std::int32_t iCount = 0;
    std::int16_t nReqFlag = 0;  // 1: whether they are online as well
};

struct TCMD_SET_OPEN_INFO {
    std::int32_t iOpenInfo = 0;  // whether others may read my profile
};

struct TCMD_OPER_GAME_FRIEND {
    std::int32_t iOperType = 0;
    std::uint32_t dwPeerUin = 0;
    std::array<char, 52> szApply{};  // ends at a NUL
};

struct TCMD_FRIEND_RECOMM {
    std::uint32_t dwUin = 0;
    std::int32_t iScore = 0;
};

struct TCMD_FRIEND_GROUP_INVITE_REQ {
    std::uint32_t dwUin = 0;
    std::uint32_t dwDstUin = 0;
};

struct TCMD_FRIEND_GROUP_INVITE_CONFIRM_REQ {
    std::uint32_t dwUin = 0;
    std::uint32_t dwSrcUin = 0;  // who has invited
    std::int32_t iRoomID = 0;
    std::int32_t iSceneID = 0;
    std::int32_t iSvrID = 0;
    std::int32_t iOperID = 0;
};

struct TCMD_SEND_DONNER {
    std::array<std::uint32_t, 60> FriendUin{};  // up to the first 0
};

struct TCMD_PRESENT_GIFT {
    std::int32_t iItemID = 0;
    std::uint32_t dwDstUin = 0;
};

// --- Ranks and broadcasts

struct TCMD_FRIEND_RANK {
    std::int32_t iRankID = 0;
    std::int32_t iStart = 0;
    std::int32_t iCount = 0;
};

#pragma pack(push, 1)
struct TCHD_WORLD_RANK {
    std::int16_t nRankID = 0;
    std::int32_t iStart = 0;
    std::int16_t nCount = 0;
};
#pragma pack(pop)

struct TCMD_BRO_CAST_MSG {
    std::uint32_t dwUin = 0;
};

// --- Mail

struct TCHD_MAIL {
    std::array<std::int32_t, 2> Reserved{};
    std::int32_t iMsgServiceTag = 0;  // 0: every mail
};

#pragma pack(push, 1)
struct TCHD_OPERATE_MAIL {
    std::uint8_t bPays = 0;  // with the player's payment credentials
    std::uint32_t dwUin = 0;
    std::int32_t iMsgID = 0;
};

struct TCMD_RECEVIE_ALL_MAIL {
    std::uint8_t bPays = 0;
    std::int32_t iMsgServiceTag = 0;
};
#pragma pack(pop)

// --- Items and the store

struct TCMD_GOODS_BUY_REQUEST {
    struct Goods {
        std::int32_t iGoodsID = 0;
        std::int32_t iCount = 0;
        std::int32_t iMoneyType = 0;
    };
    std::int32_t iGoodsCount = 0;
    std::array<Goods, 8> astGoods{};
};

struct TCMD_BUY_COINS {
    std::int32_t iCoins = 0;
};

struct TCMD_BUY_CARD {
    std::int32_t iCardType = 0;
};

struct TCMD_DQMARKET_REQ {
    std::int32_t iCmdID = 1;  // 1 query, 2 buy, 3 other offers
    std::int32_t iGoodsID = 0;
    std::int32_t iCount = 0;
};

struct TCMD_OPEN_CHEST {
    std::int32_t iItemID = 0;
};

struct TCMD_UPDATE_FITONITEM {
    std::int32_t iCount = 0;
    std::array<std::int32_t, 32> ItemID{};
};

struct TCMD_MERGEFRAGMENT_REQ {
    std::int32_t iItemID = 0;
    std::int32_t iItemCount = 0;
};

struct TCMD_SellItem {
    std::int32_t iItemID = 0;
    std::int32_t iItemCount = 0;
};

struct TCMD_USE_SCORE_ITEM {
    std::int32_t iCardID = 0;
    std::int32_t iOperType = 0;
};

struct TCMD_USE_CLEAR_NEG_SCORE {
    std::int32_t iItemID = 0;
    std::int32_t iScoreType = 0;
};

// --- Tasks and rewards

struct TCMD_QUERY_TASK_AWARD {
    std::int32_t iQuestID = 0;
};

struct TCMD_NOTIFY_INVITE_FRIEND {
    std::int32_t iEventID = 0;
};

struct TCMD_QUERY_NEWBIE_INFO {
    std::int32_t iVariant = 0;  // 0 the tutorial, 1 the flip variant's
    std::int32_t iFinishedTime = 0;
    std::int32_t iFinishedFlag = 0;
};

struct TCMD_LOGIN_REWARD {
    std::int32_t iCmdID = 1;  // ZIVOLoginReward::CMD_ID
    std::int32_t iWeekDayNum = 0;
    std::int32_t iMonthDayNum = 0;
};

struct TCMD_QUERY_VIP_EVENT {
    std::int32_t iCmdID = 0;  // 1 open the invitation, 2 the daily gift
};

// --- Activities. Each is asked for (1) or claimed (2).

struct TCMD_QUERY_ACC_LOGIN_ACTIVITY {
    std::int32_t iCmdID = 1;
    std::int32_t iActivityID = 0;
    std::int32_t iPrizeIndex = 0;
};

struct TCMD_QUERY_SPEC_LOGIN_ACTIVITY {
    std::int32_t iCmdID = 1;
    std::int32_t iActivityID = 0;
};

struct TCMD_QUERY_VIP_LEVEL_ACTIVITY {
    std::int32_t iCmdID = 1;
    std::int32_t iActivityID = 0;
    std::int32_t iPrizeIndex = 0;
};

struct TCMD_QUERY_CHARGE_ACTIVITY {
    std::int32_t iCmdID = 1;
    std::int32_t iKind = 0;
    std::int32_t iPrizeIndex = 0;
    std::int32_t iNotifyPay = 0;
};

struct TCMD_QUERY_TICKET_ACTIVITY {
    std::int32_t iCmdID = 1;
    std::int32_t iKind = 0;
    std::int32_t iCount = 0;
};

struct TCMD_QUERY_DIAMOND_ACTIVITY {
    std::int32_t iCmdID = 1;
    std::int32_t iKind = 0;
    std::int32_t iCount = 0;
};

struct TCMD_QUERY_KEY_EXCHANGE_ACTIVITY {
    std::int32_t iCmdID = 1;
    std::int32_t iKind = 0;
    std::int32_t iIndex = 0;
};

struct TCMD_QUERY_COMMENT_ACTIVITY {
    std::int32_t iCmdID = 1;
    std::int32_t iActivityID = 0;
    std::int32_t iClientValue = 0;
};

// --- Formations, and how long he has played

struct TCMD_LAYOUT_FUNCTION {
    std::int32_t iCmdID = 1;  // 1 fetch, 2 unlock, 3 save
    std::int32_t iIndex = 0;
    std::array<char, 32> szName{};  // ends at a NUL
    std::array<std::int8_t, 30> szLayout{};
};

struct TCMD_REQ_VELMO_EVENT {
    std::int32_t iRemindedType = 0;  // the reminder that he has seen
};

}  // namespace game
