// VIP events.
#pragma once
// The include below takes its namespace and list from these macros.
#define RECORD_NAMESPACE ZIVOVip
#define RECORD_LIST "messages/community/ZIVOVip.def"
#include "messages/runtime/DeclareRecords.inc"
