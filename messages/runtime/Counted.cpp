#include "messages/runtime/Counted.h"

#include <algorithm>
#include <cstring>

namespace gemlo_pdx {

std::string_view textIn(BytesView bytes) {
    const auto* text = reinterpret_cast<const char*>(bytes.data());
    return {text, strnlen(text, bytes.size())};
}

std::size_t putText(void* field, std::size_t room, std::string_view text, std::size_t most) {
    std::size_t size = std::min({text.size(), room, most});
    const auto insideCharacter = [&] { return size < text.size() && (text[size] & 0xC0) == 0x80; };
    while (size > 0 && insideCharacter()) --size;
    return putNumbers(field, size, text.data(), size, 1);
}

std::size_t putNumbers(void* field, std::size_t room, const void* numbers, std::size_t count,
                       std::size_t width) {
    const std::size_t used = std::min(count, room);
    if (used > 0) std::memmove(field, numbers, used * width);
    return used;
}

}  // namespace gemlo_pdx
