// What the client and the gateway tell each other, beside the records of the room server.
#pragma once
#define RECORD_NAMESPACE localserver
#define RECORD_LIST "localserver/room/RoomMessages.def"
#include "messages/runtime/DeclareRecords.inc"
