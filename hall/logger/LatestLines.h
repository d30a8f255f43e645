// What a report of a crash should tell: the latest lines, and the key lines, which stay longer.
#pragma once

#include <deque>
#include <string>

namespace ZKGLoggerSystem {

class LatestLines {
public:
    std::size_t capacity = 10240;  // bytes of latest lines; a longer line is not kept
    static constexpr std::size_t kKeyLines = 20;

    void add(const std::string& line);
    void addKey(std::string line);

    // Everything, the key lines last, and starts afresh. Without latest lines nothing, and the key lines
    // stay.
    std::string take();

private:
    std::deque<std::string> lines_;
    std::size_t size_ = 0;
    std::deque<std::string> keyLines_;
};

}  // namespace ZKGLoggerSystem
