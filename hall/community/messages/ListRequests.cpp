/*
 * Defines the records listed in ListRequests.def, by including DefineRecords.inc with that list.
 */
#include "hall/community/messages/ListRequests.h"
#define RECORD_NAMESPACE SorvGame
#define RECORD_LIST "hall/community/messages/ListRequests.def"
#include "messages/runtime/DefineRecords.inc"
