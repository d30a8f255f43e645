/*
 * Runs the punishment record list through DefineRecords.inc, steered by two macros.
 */
#include "messages/community/FetchPunishInfoMsgPara.h"

#define RECORD_NAMESPACE FetchPunishInfoMsgPara
#define RECORD_LIST "messages/community/FetchPunishInfoMsgPara.def"
#include "messages/runtime/DefineRecords.inc"
