// Rank lists of best scores. The records with the suffix _Int64 carry wide scores; the world rank uses those.
#pragma once
#define RECORD_NAMESPACE BestRankSvr
#define RECORD_LIST "messages/community/BestRankSvr.def"
#include "messages/runtime/DeclareRecords.inc"
