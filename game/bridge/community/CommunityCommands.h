// What the game hands over with its requests to the community server, each with the number beside it.
// Requests that are not here need nothing but their number.
//
//     manager.send(CS_TAMBOHALL_VIP_EVENT, TCMD_QUERY_VIP_EVENT{.iCmdID = 2});
#pragma once

#include <array>
#include <cstdint>

#include "game/bridge/community/PersonalInfo.h"  // CS_TAMBOHALL_QUERY_PERSONAL_INFO

namespace game {

// CS_TAMBOHALL_QUERY_ONLINE_PLAYER_NUM
struct TCMD_QUERY_ONLINE_PLAYER_NUM {
    std::int32_t iCount = 0;
    std::array<std::int32_t, 32> SceneID{};
};

// CS_TAMBOHALL_FETCH_MAIL
struct TCHD_MAIL {
    std::int32_t iMsgServiceTag = 0;  // 0: every mail
};

// CS_TAMBOHALL_LOGIN_REWARD
struct TCMD_LOGIN_REWARD {
    std::int32_t iCmdID = 1;  // ZIVOLoginReward::CMD_ID
    std::int32_t iWeekDayNum = 0;
    std::int32_t iMonthDayNum = 0;
};

// CS_TAMBOHALL_VIP_EVENT
struct TCMD_QUERY_VIP_EVENT {
    std::int32_t iCmdID = 0;  // 1 open the invitation, 2 the daily gift
};

// CS_TAMBOHALL_VIP_LEVEL_ACTIVITY
struct TCMD_QUERY_VIP_LEVEL_ACTIVITY {
    std::int32_t iCmdID = 1;  // 1 query, 2 claim
    std::int32_t iActivityID = 0;
    std::int32_t iPrizeIndex = 0;
};

// CS_TAMBOHALL_LAYOUT_FUNCTION
struct TCMD_LAYOUT_FUNCTION {
    std::int16_t nCmdID = 1;  // 1 fetch, 2 unlock, 3 save
    std::int16_t nIndex = 0;
    std::array<char, 32> szName{};  // ends at a NUL
    std::array<std::int8_t, 30> szLayout{};
};

// CS_TAMBOHALL_UPDATE_ONLINE_STS
struct TCMD_QUERY_PLAYER_ONLINE_STS {
    std::uint32_t dwUin = 0;
    std::uint8_t bStatus = 0;
};

}  // namespace game
