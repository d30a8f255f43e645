#include "messages/room/BexoGameSvr.h"

#define RECORD_NAMESPACE BexoGameSvr
#define RECORD_LIST "messages/room/BexoGameSvr.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace BexoGameSvr {
static_assert(sizeof(TTLVUNIT) == 1760 && offsetof(TTLVUNIT, stValue) == 8);
static_assert(sizeof(TPlayerDetailInfoBXG) == 1752);
static_assert(sizeof(TPlayerDetailTLV) == 1032);
static_assert(sizeof(TPlayerViewSeatInfo) == 512);
static_assert(sizeof(CNotifyTableMsgsParaBXG) == 1108);
static_assert(sizeof(CNotifyGroupReadyPara) == 40);
static_assert(sizeof(CNotifyGroupPlayerEventPara) == 12);
}  // namespace BexoGameSvr
