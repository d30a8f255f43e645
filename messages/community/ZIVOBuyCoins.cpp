/*
 * Gives DefineRecords.inc its namespace and list, by macros set beforehand.
 */
#include "messages/community/ZIVOBuyCoins.h"

#define RECORD_NAMESPACE ZIVOBuyCoins
#define RECORD_LIST "messages/community/ZIVOBuyCoins.def"
#include "messages/runtime/DefineRecords.inc"
