#include "messages/community/AppStatusSvr.h"

#define RECORD_NAMESPACE AppStatusSvr
#define RECORD_LIST "messages/community/AppStatusSvr.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace AppStatusSvr {
static_assert(sizeof(CRspFetchPlayerGameStatus) == 20);
static_assert(sizeof(CRspGroupInvite) == 4);
static_assert(sizeof(CRspOperGroupInvite) == 28);
static_assert(sizeof(CNotifyEventPara) == 28);
static_assert(sizeof(CPlayerBaseInfo) == 372);
static_assert(sizeof(CRspQueryPlayerBaseInfo) == 22332);
static_assert(sizeof(CRspGetServerTime) == 16);
static_assert(sizeof(CRspFriendRecommPara) == 172);
static_assert(sizeof(CNotifyVelmoEvent) == 28);
}  // namespace AppStatusSvr
