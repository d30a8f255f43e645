// Activities: what runs, how far the player got, and claiming the prizes.
#pragma once
#define RECORD_NAMESPACE ZIVOActivity
#define RECORD_LIST "messages/community/ZIVOActivity.def"
#include "messages/runtime/DeclareRecords.inc"
