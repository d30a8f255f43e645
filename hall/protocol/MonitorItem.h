// What the request monitor (hall/monitor) is to note of a request, or of its answer:
//
//     MonitorItem item{.m_shMessageID = 15803, .m_ulSeq = sequence};
//     item.FormatMessage("SitDown Req: PlayerID:%d", player);
//
// Those that it measures are described in MessageWatch.cpp.
#pragma once

#include <cstdint>
#include <string>

namespace SorvGame {

struct MonitorItem {
    std::int16_t m_shMessageID = 0;  // the command; 0 when nobody measures it
    std::uint64_t m_ulSeq = 0;
    std::string m_strDetail{};

    [[gnu::format(printf, 2, 3)]] void FormatMessage(const char* format, ...);  // cut to 1023 bytes
};

}  // namespace SorvGame
