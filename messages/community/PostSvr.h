// The message box: mail pages, mail bodies, single and group operations, pushes.
#pragma once
#define RECORD_NAMESPACE PostSvr
#define RECORD_LIST "messages/community/PostSvr.def"
#include "messages/runtime/DeclareRecords.inc"
