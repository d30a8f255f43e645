/*
 * Sets the two macros that DefineRecords.inc reads, then includes it.
 */
#include "messages/community/ZIVOBuyCard.h"

#define RECORD_NAMESPACE ZIVOBuyCard
#define RECORD_LIST "messages/community/ZIVOBuyCard.def"
#include "messages/runtime/DefineRecords.inc"
