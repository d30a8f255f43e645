// What is said between the client and the mission service.
#pragma once
#define RECORD_NAMESPACE SorvGame
#define RECORD_LIST "hall/community/handlers/Missions.def"
#include "messages/runtime/DeclareRecords.inc"
