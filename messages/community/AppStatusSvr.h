// Status of players: games left open, invitations, base information, reminders, central control.
#pragma once
#define RECORD_NAMESPACE AppStatusSvr
#define RECORD_LIST "messages/community/AppStatusSvr.def"
#include "messages/runtime/DeclareRecords.inc"
