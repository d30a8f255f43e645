// Who is online, and where.
#pragma once
#define RECORD_NAMESPACE Pellor
#define RECORD_LIST "messages/community/Pellor.def"
#include "messages/runtime/DeclareRecords.inc"
