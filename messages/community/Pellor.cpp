#include "messages/community/Pellor.h"

#define RECORD_NAMESPACE Pellor
#define RECORD_LIST "messages/community/Pellor.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace Pellor {
static_assert(sizeof(CRspBatchQueryPlayerStatus) == 2072);
}  // namespace Pellor
