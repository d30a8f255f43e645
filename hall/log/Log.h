// The hall's log seam: any part of the hall writes its lines here, and whoever keeps them sets a sink.
//
//     hall::log(hall::LogLevel::Warning, "NET", "connect failed: " + reason);
//
// Until a sink is set, and after it is taken away, lines go nowhere. Never log a token, a key or a signature.
#pragma once

#include <functional>
#include <string_view>

namespace hall {

enum class LogLevel { Debug, Info, Warning, Error, Fatal };

// Called on the thread that logs, which may be any.
using LogSink = std::function<void(LogLevel level, std::string_view module, std::string_view text)>;

void setLogSink(LogSink sink);
void log(LogLevel level, std::string_view module, std::string_view text);

}  // namespace hall
