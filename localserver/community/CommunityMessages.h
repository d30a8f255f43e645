// What the hall and the community server tell each other, as the server knows it: on purpose not the hall's own
// records, so that one mistake does not hide on both sides.
#pragma once
#define RECORD_NAMESPACE localserver
#define RECORD_LIST "localserver/community/CommunityMessages.def"
#include "messages/runtime/DeclareRecords.inc"
