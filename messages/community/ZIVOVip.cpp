#include "messages/community/ZIVOVip.h"

#define RECORD_NAMESPACE ZIVOVip
#define RECORD_LIST "messages/community/ZIVOVip.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace ZIVOVip {
static_assert(sizeof(CRspVipEventPara) == 156);
}  // namespace ZIVOVip
