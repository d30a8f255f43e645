/*
 * Defines the records from the same list that Missions.h declares.
 */
#include "hall/community/handlers/Missions.h"
#define RECORD_NAMESPACE SorvGame
#define RECORD_LIST "hall/community/handlers/Missions.def"
#include "messages/runtime/DefineRecords.inc"
