/*
 * Has DefineRecords.inc expand the records of Unlock.def in namespace SorvGame.
 */
#include "hall/entry/Unlock.h"
#define RECORD_NAMESPACE SorvGame
#define RECORD_LIST "hall/entry/Unlock.def"
#include "messages/runtime/DefineRecords.inc"
