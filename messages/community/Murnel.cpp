#include "messages/community/Murnel.h"

#define RECORD_NAMESPACE Murnel
#define RECORD_LIST "messages/community/Murnel.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace Murnel {
static_assert(sizeof(CQuestInfoDetail) == 44);
static_assert(sizeof(CRspGetQuestInfoPara) == 48028);
static_assert(sizeof(CNotifyUpdateQuest) == 1324);
static_assert(sizeof(CRspQuestHelloFromClient) == 4);
static_assert(sizeof(CRspGetQuestPrize) == 664);
static_assert(sizeof(CRspGetGameFriendPara) == 3336);
static_assert(sizeof(CRspOperGameFriendPara) == 12);
}  // namespace Murnel
