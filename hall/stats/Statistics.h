// Counts the traffic of one connection, and tells it in GBK text for the log.
//
//     statistics.OnRecv(bytes);                       // each successful receive call, and so `OnSend`
//     std::string line = statistics.Update(elapsed, connectionId);
//     if (!line.empty()) log(line);
//     log(statistics.OutInfo());                      // at the end
#pragma once

#include <chrono>
#include <cstdint>
#include <string>

class CStatistics {
public:
    void OnRecv(std::uint64_t bytes) { received_.count(bytes); }
    void OnSend(std::uint64_t bytes) { sent_.count(bytes); }

    // Closes at most one second. The text is empty unless one was closed in which something came and went.
    std::string Update(std::chrono::milliseconds elapsed, std::uint32_t connectionId);

    std::string OutInfo() const;  // the closed seconds together
    void Reset();                 // the number of seconds goes on

private:
    struct Amount {
        std::uint64_t packets = 0;
        std::uint64_t bytes = 0;
    };
    struct Direction {
        void count(std::uint64_t bytes);
        void closeSecond();

        Amount now;  // in this second
        Amount total;
        Amount busiest;  // each of any second
        std::uint64_t largestPacket = 0;
    };

    Direction received_;
    Direction sent_;
    std::chrono::milliseconds sinceSecond_{};
    std::uint64_t seconds_ = 0;
};
