// The player-data assistant: items, avatars, pets, goods, chests and the payment credentials.
#pragma once
#define RECORD_NAMESPACE DBAssistSvr
#define RECORD_LIST "messages/community/DBAssistSvr.def"
#include "messages/runtime/DeclareRecords.inc"
