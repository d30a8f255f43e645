// Diamonds for a week or month card.
#pragma once
#define RECORD_NAMESPACE ZIVOBuyCard
#define RECORD_LIST "messages/community/ZIVOBuyCard.def"
#include "messages/runtime/DeclareRecords.inc"
