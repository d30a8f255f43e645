#include "messages/community/LogicSvc_LayoutOperation.h"

#define RECORD_NAMESPACE LogicSvc_LayoutOperation
#define RECORD_LIST "messages/community/LogicSvc_LayoutOperation.def"
#include "messages/runtime/DefineRecords.inc"

// The game is handed these as they lie in memory.
namespace LogicSvc_LayoutOperation {
static_assert(sizeof(ChessBoardLayout) == 76);
static_assert(sizeof(CRspChessboardLayout) == 912);
}  // namespace LogicSvc_LayoutOperation
