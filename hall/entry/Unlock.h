// How the community server is asked to undo the lock that holds a player to a room.
#pragma once
#define RECORD_NAMESPACE SorvGame
#define RECORD_LIST "hall/entry/Unlock.def"
#include "messages/runtime/DeclareRecords.inc"
