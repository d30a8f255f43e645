#include "messages/community/PostSvr.h"

#define RECORD_NAMESPACE PostSvr
#define RECORD_LIST "messages/community/PostSvr.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace PostSvr {
static_assert(sizeof(CRspFetchMsg) == 124960);
static_assert(sizeof(CNtfMoneyChangeMsg) == 2);
static_assert(sizeof(CNtfEventMsg) == 12);
}  // namespace PostSvr
