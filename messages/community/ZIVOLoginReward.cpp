#include "messages/community/ZIVOLoginReward.h"

#define RECORD_NAMESPACE ZIVOLoginReward
#define RECORD_LIST "messages/community/ZIVOLoginReward.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace ZIVOLoginReward {
static_assert(sizeof(CRspLoginReward) == 424);
}  // namespace ZIVOLoginReward
