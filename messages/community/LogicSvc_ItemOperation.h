// Merging, using and selling items.
#pragma once
#define RECORD_NAMESPACE LogicSvc_ItemOperation
#define RECORD_LIST "messages/community/LogicSvc_ItemOperation.def"
#include "messages/runtime/DeclareRecords.inc"
