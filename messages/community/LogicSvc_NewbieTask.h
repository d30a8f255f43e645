// Progress through the two tutorials.
#pragma once
#define RECORD_NAMESPACE LogicSvc_NewbieTask
#define RECORD_LIST "messages/community/LogicSvc_NewbieTask.def"
#include "messages/runtime/DeclareRecords.inc"
