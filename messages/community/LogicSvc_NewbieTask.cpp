#include "messages/community/LogicSvc_NewbieTask.h"

#define RECORD_NAMESPACE LogicSvc_NewbieTask
#define RECORD_LIST "messages/community/LogicSvc_NewbieTask.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace LogicSvc_NewbieTask {
static_assert(sizeof(CRspUpdateNewbieTask) == 224);
}  // namespace LogicSvc_NewbieTask
