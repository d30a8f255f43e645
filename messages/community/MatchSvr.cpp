#include "messages/community/MatchSvr.h"

#define RECORD_NAMESPACE MatchSvr
#define RECORD_LIST "messages/community/MatchSvr.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace MatchSvr {
static_assert(sizeof(CRspMatchInfoPara) == 3920);
}  // namespace MatchSvr
