#include "messages/community/AppStatus.h"

#define RECORD_NAMESPACE AppStatus
#define RECORD_LIST "messages/community/AppStatus.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace AppStatus {
static_assert(sizeof(CNotifyClientExeCommond) == 4108);
}  // namespace AppStatus
