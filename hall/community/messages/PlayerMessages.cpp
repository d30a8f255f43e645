/*
 * Defines the records listed in PlayerMessages.def, by including DefineRecords.inc with that list.
 */
#include "hall/community/messages/PlayerMessages.h"
#define RECORD_NAMESPACE SorvGame
#define RECORD_LIST "hall/community/messages/PlayerMessages.def"
#include "messages/runtime/DefineRecords.inc"
