/*
 * Runs the mission record list through DefineRecords.inc, steered by two macros.
 */
#include "messages/community/BXOMissionWareHouse.h"

#define RECORD_NAMESPACE BXOMissionWareHouse
#define RECORD_LIST "messages/community/BXOMissionWareHouse.def"
#include "messages/runtime/DefineRecords.inc"
