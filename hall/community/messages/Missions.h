// What is said between the client and the mission service.
#pragma once
#define RECORD_NAMESPACE SorvGame
#define RECORD_LIST "hall/community/messages/Missions.def"
#include "messages/runtime/DeclareRecords.inc"
