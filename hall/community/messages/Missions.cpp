/*
 * Defines the records listed in Missions.def, by including DefineRecords.inc with that list.
 */
#include "hall/community/messages/Missions.h"
#define RECORD_NAMESPACE SorvGame
#define RECORD_LIST "hall/community/messages/Missions.def"
#include "messages/runtime/DefineRecords.inc"
