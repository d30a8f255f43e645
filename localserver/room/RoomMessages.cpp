/*
 * Defines the records that RoomMessages.def lists and the header declares.
 */
#include "localserver/room/RoomMessages.h"
#define RECORD_NAMESPACE localserver
#define RECORD_LIST "localserver/room/RoomMessages.def"
#include "messages/runtime/DefineRecords.inc"
