#include "messages/community/DBAssistSvr.h"

#define RECORD_NAMESPACE DBAssistSvr
#define RECORD_LIST "messages/community/DBAssistSvr.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace DBAssistSvr {
static_assert(sizeof(CRspEquipCard) == 44);
}  // namespace DBAssistSvr
