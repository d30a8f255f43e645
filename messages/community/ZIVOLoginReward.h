// The daily sign-in and its rewards.
#pragma once
#define RECORD_NAMESPACE ZIVOLoginReward
#define RECORD_LIST "messages/community/ZIVOLoginReward.def"
#include "messages/runtime/DeclareRecords.inc"

namespace ZIVOLoginReward {
enum CMD_ID : std::int32_t { LOGIN_REWARD_QUERY = 1, LOGIN_REWARD_GET = 2, LOGIN_REWARD_GET_WITH_AD = 201 };
}
