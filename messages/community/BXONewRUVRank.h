// Competition ranks, fetched a page at a time.
#pragma once
#define RECORD_NAMESPACE BXONewRUVRank
#define RECORD_LIST "messages/community/BXONewRUVRank.def"
#include "messages/runtime/DeclareRecords.inc"
