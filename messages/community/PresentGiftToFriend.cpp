/*
 * Hands the record list to DefineRecords.inc, which needs both macros set first.
 */
#include "messages/community/PresentGiftToFriend.h"

#define RECORD_NAMESPACE PresentGiftToFriend
#define RECORD_LIST "messages/community/PresentGiftToFriend.def"
#include "messages/runtime/DefineRecords.inc"
