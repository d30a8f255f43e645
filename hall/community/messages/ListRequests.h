// What the community server is asked for lists of players: ranks, friends who are online, appointments.
#pragma once
#define RECORD_NAMESPACE SorvGame
#define RECORD_LIST "hall/community/messages/ListRequests.def"
#include "messages/runtime/DeclareRecords.inc"
