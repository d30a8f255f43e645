#include "messages/community/LogicSvc_ItemOperation.h"

#define RECORD_NAMESPACE LogicSvc_ItemOperation
#define RECORD_LIST "messages/community/LogicSvc_ItemOperation.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace LogicSvc_ItemOperation {
static_assert(sizeof(CRspMergeFragment) == 272);
static_assert(sizeof(CRspZeroNegativeScore) == 16);
static_assert(sizeof(CRspSellItem) == 20);
}  // namespace LogicSvc_ItemOperation
