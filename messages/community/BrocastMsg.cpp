#include "messages/community/BrocastMsg.h"

#define RECORD_NAMESPACE BrocastMsg
#define RECORD_LIST "messages/community/BrocastMsg.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace BrocastMsg {
static_assert(sizeof(BrocastMessage) == 2360);
}  // namespace BrocastMsg
