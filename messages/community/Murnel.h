// Quests, and the friends made in the game.
#pragma once
#define RECORD_NAMESPACE Murnel
#define RECORD_LIST "messages/community/Murnel.def"
#include "messages/runtime/DeclareRecords.inc"
