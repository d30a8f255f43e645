// The device's own log, below the logging service: Android's, or standard error where there is no Android.
#pragma once

#include <functional>
#include <string_view>

namespace host {

enum class Priority { debug = 3, info = 4 };

void print(Priority priority, std::string_view tag, std::string_view text);

// Sends the lines elsewhere (null: back to the log) and gives back the printer before. For tests.
using Printer = std::function<void(Priority priority, std::string_view tag, std::string_view text)>;
Printer printTo(Printer printer);

}  // namespace host
