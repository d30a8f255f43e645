// Quick game: which room to enter for a scene. Every way into a game starts here.
#pragma once
#define RECORD_NAMESPACE AppQuickGameSvr
#define RECORD_LIST "messages/community/AppQuickGameSvr.def"
#include "messages/runtime/DeclareRecords.inc"
