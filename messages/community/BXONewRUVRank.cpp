#include "messages/community/BXONewRUVRank.h"

#define RECORD_NAMESPACE BXONewRUVRank
#define RECORD_LIST "messages/community/BXONewRUVRank.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace BXONewRUVRank {
static_assert(sizeof(CResponseFetchRankInfo) == 42124);
}  // namespace BXONewRUVRank
