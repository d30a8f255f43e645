// The older form of the gift to a friend; MailMsgPara has the one in use.
#pragma once
#define RECORD_NAMESPACE PresentGiftToFriend
#define RECORD_LIST "messages/community/PresentGiftToFriend.def"
#include "messages/runtime/DeclareRecords.inc"
