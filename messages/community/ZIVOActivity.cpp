/*
 * Feeds the list of activity records to DefineRecords.inc, then holds the sizes of the replies
 * fixed at compile time.
 */
#include "messages/community/ZIVOActivity.h"

#define RECORD_NAMESPACE ZIVOActivity
#define RECORD_LIST "messages/community/ZIVOActivity.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace ZIVOActivity {
// A change in the list that alters one of these sizes stops the build, before the game could read
// fields at wrong offsets.
static_assert(sizeof(CRspFetchActivityInfo) == 912);
static_assert(sizeof(CRspAccLoginActivity) == 256);
static_assert(sizeof(CRspSpecLoginActivity) == 244);
static_assert(sizeof(CRspVipLvlActivity) == 252);
static_assert(sizeof(CRspAccPayActivity) == 256);
static_assert(sizeof(CRspBuyDianQuanActivity) == 248);
static_assert(sizeof(CRspBuyDiamondActivity) == 248);
static_assert(sizeof(CRspBexoExchangeActivity) == 252);
static_assert(sizeof(CRspCommonAccPayActivity) == 256);
static_assert(sizeof(CRspClientDrivenRewardActivity) == 256);
}  // namespace ZIVOActivity
