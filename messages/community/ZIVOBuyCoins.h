// Diamonds for coins.
#pragma once
// Both macros have to stand before the include that uses them.
#define RECORD_NAMESPACE ZIVOBuyCoins
#define RECORD_LIST "messages/community/ZIVOBuyCoins.def"
#include "messages/runtime/DeclareRecords.inc"
