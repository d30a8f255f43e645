// The coupon market: a daily list of goods.
#pragma once
#define RECORD_NAMESPACE ZIVODianQuanMarket
#define RECORD_LIST "messages/community/ZIVODianQuanMarket.def"
#include "messages/runtime/DeclareRecords.inc"
