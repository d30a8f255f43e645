/*
 * Defines the records listed in CommunityMessages.def; DefineRecords.inc reads both macros, which
 * must precede it.
 */
#include "localserver/community/CommunityMessages.h"
#define RECORD_NAMESPACE localserver
#define RECORD_LIST "localserver/community/CommunityMessages.def"
#include "messages/runtime/DefineRecords.inc"
