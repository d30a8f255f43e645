// The mission warehouse.
#pragma once
// Runs the same list through DeclareRecords.inc, for code that includes it.
#define RECORD_NAMESPACE BXOMissionWareHouse
#define RECORD_LIST "messages/community/BXOMissionWareHouse.def"
#include "messages/runtime/DeclareRecords.inc"
