// Saved formations: fetch them, unlock a slot, save one.
#pragma once
#define RECORD_NAMESPACE LogicSvc_LayoutOperation
#define RECORD_LIST "messages/community/LogicSvc_LayoutOperation.def"
#include "messages/runtime/DeclareRecords.inc"
