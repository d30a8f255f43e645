// What the community server is asked about a player himself.
#pragma once
#define RECORD_NAMESPACE SorvGame
#define RECORD_LIST "hall/community/messages/PlayerMessages.def"
#include "messages/runtime/DeclareRecords.inc"
