/*
 * Keeps one log function for the whole program; logFailure() writes through it, naming the action,
 * the record and the error.
 */
#include "messages/runtime/Exchange.h"

#include <string>
#include <utility>

#include "messages/runtime/RecordLayout.h"

namespace gemlo_pdx {
namespace {
Log currentLog;
}

Log setLog(Log log) {
    return std::exchange(currentLog, std::move(log));
}

void logFailure(std::string_view action, const RecordLayout& record, int error) {
    // Calling an empty std::function would throw.
    if (!currentLog) return;
    std::string line(action);
    currentLog(line + ' ' + record.name + " failed! error " + PdxError::getErrorString(error));
}

}  // namespace gemlo_pdx
