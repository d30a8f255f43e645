#include "messages/community/LogicSvc_PersonalInfo.h"

#define RECORD_NAMESPACE LogicSvc_PersonalInfo
#define RECORD_LIST "messages/community/LogicSvc_PersonalInfo.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace LogicSvc_PersonalInfo {
static_assert(sizeof(BestRecordBlob) == 128);
static_assert(sizeof(SceneInfoData) == 36);
static_assert(sizeof(MatchInfoData) == 48);
static_assert(sizeof(TLVRSPQueryMatchInfo) == 332);
}  // namespace LogicSvc_PersonalInfo
