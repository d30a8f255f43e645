// Server broadcasts. Each travels packed inside an entry of PostSvr::CNotifyMsgPara.
#pragma once
#define RECORD_NAMESPACE BrocastMsg
#define RECORD_LIST "messages/community/BrocastMsg.def"
#include "messages/runtime/DeclareRecords.inc"
