// Small values stored for each player, named by a field id.
#pragma once
#define RECORD_NAMESPACE QuerySingleMirrorMsgPara
#define RECORD_LIST "messages/community/QuerySingleMirrorMsgPara.def"
#include "messages/runtime/DeclareRecords.inc"
