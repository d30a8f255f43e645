#include "messages/community/MailMsgPara.h"

#define RECORD_NAMESPACE MailMsgPara
#define RECORD_LIST "messages/community/MailMsgPara.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace MailMsgPara {
static_assert(sizeof(CRspFetchGiftMailLimit) == 4636);
static_assert(sizeof(CRspPresentGiftToFriend) == 536);
static_assert(sizeof(CRspRecevieOneMail) == 528);
static_assert(sizeof(CRspRecevieAllMail) == 5652);
}  // namespace MailMsgPara
