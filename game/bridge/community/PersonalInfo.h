// A player's profile, asked for and answered section by section. LogicSvc_PersonalInfo.h names the sections:
//
//     request:  TCMD_QUERY_PERSONAL_INFO{.dwUin = uin, .llQueryFlag = BIT_FLAG_QUERY_ECSYS | ...}
//     reply:    TCMD_LOGIN_INFO; only what `iRspQueryFlag` names has been answered
//
// SC_TAMBOHALL_LOGIN_INFO carries the same record, with no more than the login knows.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/settings/player/PlayRecord.h"
#include "messages/community/LogicSvc_PersonalInfo.h"

namespace game {

#pragma pack(push, 1)  // hosts write it by offset
struct TCMD_QUERY_PERSONAL_INFO {
    std::uint32_t dwUin = 0;
    std::int64_t llQueryFlag = 0;
    std::int32_t iAccountType = -1;  // of another player; -1: the same as mine
    std::int32_t iClientType = -1;
};
#pragma pack(pop)

struct TCMD_LOGIN_INFO : PlayRecord {
    std::uint32_t dwUin = 0;
    std::uint32_t iRspQueryFlag = 0;

    // Of the login
    std::int32_t iAccountType = 0;
    std::int16_t shPlayerID = 0;
    std::int8_t cGender = 0;

    // BIT_FLAG_QUERY_ECSYS and BIT_FLAG_QUERY_DIAMOND
    std::int64_t llBeanAmt = 0;  // coins
    std::int32_t iVipDianQuan = 0;
    std::int32_t iDiamond = 0;

    // BIT_FLAG_QUERY_FACE_NICK: UTF-8
    std::string strNickName;
    std::string strFaceUrl;

    // BIT_FLAG_QUERY_AVATAR
    std::int32_t iAvatarCount = 0;
    std::int32_t iAvatarID = 0;

    // BIT_FLAG_QUERY_PLAYER_INFO, and what PlayRecord has
    std::int32_t iPlayInfoResult = 0;  // above 0: a new player
    std::int32_t iOpenInfo = 0;        // 1: another player's
    std::int32_t iPlayerLvl = 0;
    std::int32_t iSuperLvl = 0;
    std::int64_t llExp = 0;
    std::int32_t iVipLvl = 0;
    std::int32_t iVipValue = 0;

    // BIT_FLAG_QUERY_SCENE_INFO
    std::int32_t iDailyTotalTimes = 0;
    std::int32_t iDailyWinTimes = 0;
    std::int32_t iLastPlayTime = 0;
    std::int32_t iSceneNum = 0;  // may be above 4
    LogicSvc_PersonalInfo::SceneInfoData astSceneInfoData[4];
    LogicSvc_PersonalInfo::BestRecordBlob stBestRecord;

    // BIT_FLAG_QUERY_RANK_INFO
    std::int32_t iWinWeekInc = 0;
    std::int32_t iMoneyWeekInc = 0;
    std::int32_t iFFQWinWeekInc = 0;
    std::int32_t iFFQMoneyWeekInc = 0;

    // BIT_FLAG_QUERY_ZANK_VIP_INFO: 1 member, 2 for the year, 4 super member
    std::int32_t iZankVipFlag = 0;

    // BIT_FLAG_QUERY_ONLINE_STATUS
    std::int32_t iOnlineStatus = 0;

    // BIT_FLAG_QUERY_MATCH_INFO and BIT_FLAG_QUERY_MATCH_CFG_INFO
    LogicSvc_PersonalInfo::TLVRSPQueryMatchInfo stMatchInfo;
    std::vector<LogicSvc_PersonalInfo::CMatchRankData> astMatchCfgInfo;  // for the match model
};

// Nothing when the server refused, or sent no section at all.
std::optional<TCMD_LOGIN_INFO> readPersonalInfo(const LogicSvc_PersonalInfo::CRspQueryInfoByBitflag& reply,
                                                std::uint32_t myUin);

}  // namespace game
