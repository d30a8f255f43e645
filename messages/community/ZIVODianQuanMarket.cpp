#include "messages/community/ZIVODianQuanMarket.h"

#define RECORD_NAMESPACE ZIVODianQuanMarket
#define RECORD_LIST "messages/community/ZIVODianQuanMarket.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace ZIVODianQuanMarket {
static_assert(sizeof(CRspDQMarketPara) == 920);
}  // namespace ZIVODianQuanMarket
