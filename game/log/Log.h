// The game's lines in the log.
//
//     note("payment answered with " + std::to_string(paid.result));
//     warn("a short record for " + std::to_string(id));        // odd, but the game goes on
//     fault("save failed, path = " + file);                    // something is lost or missing
//
// A line names the place of its call, and a flood from there silences no other place (hall/log/Log.h). A helper that
// logs for others hands on where they stand:
//
//     bool isFine(int result, std::source_location where = std::source_location::current()) {
//         if (result != 0) warn("result " + std::to_string(result), where);
//         return result == 0;
//     }
#pragma once

#include "hall/log/Log.h"

namespace game {

inline void note(std::string_view text, std::source_location where = std::source_location::current()) {
    hall::log(hall::LogLevel::Info, "Zozuv", text, where);
}
inline void warn(std::string_view text, std::source_location where = std::source_location::current()) {
    hall::log(hall::LogLevel::Warning, "Zozuv", text, where);
}
inline void fault(std::string_view text, std::source_location where = std::source_location::current()) {
    hall::log(hall::LogLevel::Error, "Zozuv", text, where);
}

}  // namespace game
