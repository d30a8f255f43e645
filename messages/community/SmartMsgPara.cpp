/*
 * Passes the namespace and its list to DefineRecords.inc through two macros.
 */
#include "messages/community/SmartMsgPara.h"

#define RECORD_NAMESPACE SmartMsgPara
#define RECORD_LIST "messages/community/SmartMsgPara.def"
#include "messages/runtime/DefineRecords.inc"
