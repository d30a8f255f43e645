/*
 * Keeps recent lines within a limit of bytes and key lines within a limit of number, dropping the
 * oldest first, until `take` empties both.
 */
#include "hall/logger/LatestLines.h"

#include <utility>

namespace ZKGLoggerSystem {

void LatestLines::add(const std::string& line) {
    if (line.size() > capacity) return;
    // Ends before the deque runs empty, because a line longer than `capacity` was turned away
    // above.
    for (; size_ + line.size() > capacity; lines_.pop_front()) size_ -= lines_.front().size();
    size_ += line.size();
    lines_.push_back(line);
}

void LatestLines::addKey(std::string line) {
    keyLines_.push_back(std::move(line));
    if (keyLines_.size() > kKeyLines) keyLines_.pop_front();
}

std::string LatestLines::take() {
    if (lines_.empty()) return "";
    std::string text;
    for (auto* lines : {&lines_, &keyLines_})
        for (const std::string& line : std::exchange(*lines, {})) text += line;
    size_ = 0;
    return text;
}

}  // namespace ZKGLoggerSystem
