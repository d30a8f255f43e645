// Orders of the server to a connected client.
#pragma once
#define RECORD_NAMESPACE AppStatus
#define RECORD_LIST "messages/community/AppStatus.def"
#include "messages/runtime/DeclareRecords.inc"
