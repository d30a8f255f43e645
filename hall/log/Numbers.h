// What a server has asked or told, as a line of numbers with their names:
//
//     logNumbers("NotifyUploadLog", {{"unUin", notice.unUin}, {"nGameID", notice.nGameID}});
//
// is "NotifyUploadLog unUin = 10001, nGameID = 87" in the log.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <utility>

#include "hall/log/Log.h"

namespace hall {

inline void logNumbers(std::string line,
                       std::initializer_list<std::pair<std::string_view, std::int64_t>> numbers,
                       std::source_location where = std::source_location::current()) {
    const char* separator = " ";
    for (const auto& [name, number] : numbers) {
        line.append(separator).append(name).append(" = ").append(std::to_string(number));
        separator = ", ";
    }
    log(LogLevel::Info, "ZelSDK", line, where);
}

}  // namespace hall
