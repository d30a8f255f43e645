// Gifts between friends, and claiming what is attached to mail.
#pragma once
#define RECORD_NAMESPACE MailMsgPara
#define RECORD_LIST "messages/community/MailMsgPara.def"
#include "messages/runtime/DeclareRecords.inc"
