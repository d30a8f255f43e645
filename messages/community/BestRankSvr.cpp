/*
 * Runs the best-score record list through DefineRecords.inc, steered by two macros.
 */
#include "messages/community/BestRankSvr.h"

#define RECORD_NAMESPACE BestRankSvr
#define RECORD_LIST "messages/community/BestRankSvr.def"
#include "messages/runtime/DefineRecords.inc"
