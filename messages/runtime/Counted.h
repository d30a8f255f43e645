// What the accessors of counted fields stand on (Record.h), once for all records. A count outside of its field
// reads as the nearest one inside; what is written ends where the field does, or where its count can go no further.
#pragma once
#include <limits>
#include <string_view>

#include "messages/runtime/PdxBuffers.h"

namespace gemlo_pdx {

constexpr std::size_t countIn(std::int64_t count, std::size_t capacity) {
    return count < 0                                     ? 0
           : count > static_cast<std::int64_t>(capacity) ? capacity
                                                         : static_cast<std::size_t>(count);
}

template <class Count>
constexpr std::size_t roomFor(std::size_t capacity) {
    return countIn(
        std::numeric_limits<Count>::max() < 0x7FFFFFFF ? std::numeric_limits<Count>::max() : 0x7FFFFFFF,
        capacity);
}

BytesView bytesIn(const void* field, std::size_t capacity, std::int64_t count);
std::string_view textIn(const void* field, std::size_t capacity, std::int64_t count);  // up to the first NUL

// These give the new count. A text is cut between two characters.
std::size_t put(void* field, std::size_t room, std::string_view text, std::size_t atMost);
std::size_t put(void* field, std::size_t room, std::span<const std::uint8_t> bytes, std::size_t atMost);
std::size_t putNumbers(void* field, std::size_t room, const void* numbers, std::size_t count,
                       std::size_t width);

}  // namespace gemlo_pdx
