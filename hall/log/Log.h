// The hall's log seam: any part of the hall writes its lines here, and whoever keeps them sets a sink (that is
// hall/logger).
//
//     hall::log(hall::LogLevel::Warning, "NET", "connect failed: " + reason);
//
// Until a sink is set, and after it is taken away, lines go nowhere. Never log a token, a key or a signature.
//
// What others send may make a place complain without end. Of warnings and errors that come thick and fast from one place
// only some get through (Complaints.h).
#pragma once

#include <functional>
#include <source_location>
#include <string_view>

namespace hall {

enum class LogLevel { Trace, Debug, Info, Warning, Error, Fatal };

struct LogEntry {
    LogLevel level;
    std::string_view module;
    std::string_view text;
    std::source_location where;
};

// Called on the thread that logs, which may be any.
using LogSink = std::function<void(const LogEntry& entry)>;

void setLogSink(LogSink sink);
void log(LogLevel level, std::string_view module, std::string_view text,
         std::source_location where = std::source_location::current());

}  // namespace hall
