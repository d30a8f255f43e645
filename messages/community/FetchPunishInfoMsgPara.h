// The notice that a player is punished.
#pragma once
#define RECORD_NAMESPACE FetchPunishInfoMsgPara
#define RECORD_LIST "messages/community/FetchPunishInfoMsgPara.def"
#include "messages/runtime/DeclareRecords.inc"
