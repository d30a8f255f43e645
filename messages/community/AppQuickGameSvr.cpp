#include "messages/community/AppQuickGameSvr.h"

#define RECORD_NAMESPACE AppQuickGameSvr
#define RECORD_LIST "messages/community/AppQuickGameSvr.def"
#include "messages/runtime/DefineRecords.inc"
