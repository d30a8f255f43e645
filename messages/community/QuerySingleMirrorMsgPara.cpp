#include "messages/community/QuerySingleMirrorMsgPara.h"

#define RECORD_NAMESPACE QuerySingleMirrorMsgPara
#define RECORD_LIST "messages/community/QuerySingleMirrorMsgPara.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace QuerySingleMirrorMsgPara {
static_assert(sizeof(CRspSingleMirrorInfo) == 136336);
}  // namespace QuerySingleMirrorMsgPara
