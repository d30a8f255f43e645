// Beans given to friends.
#pragma once
#define RECORD_NAMESPACE SmartMsgPara
#define RECORD_LIST "messages/community/SmartMsgPara.def"
#include "messages/runtime/DeclareRecords.inc"
