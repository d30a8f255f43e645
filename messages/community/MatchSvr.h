// Seasons of the ranked match: opening hours, and prizes by match rank.
#pragma once
#define RECORD_NAMESPACE MatchSvr
#define RECORD_LIST "messages/community/MatchSvr.def"
#include "messages/runtime/DeclareRecords.inc"
