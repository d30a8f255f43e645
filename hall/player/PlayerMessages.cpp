/*
 * Defines the records listed in the .def file; both macros must precede the include.
 */
#include "hall/player/PlayerMessages.h"
#define RECORD_NAMESPACE SorvGame
#define RECORD_LIST "hall/player/PlayerMessages.def"
#include "messages/runtime/DefineRecords.inc"
