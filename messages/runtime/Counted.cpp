/*
 * Copies into and reads out of fixed fields without passing their ends, whatever count a record
 * carries. Readers bring the count into the field with countIn(); both forms of put() settle the
 * limit and leave the copying to putNumbers(), whose result is the new count.
 */
#include "messages/runtime/Counted.h"

#include <algorithm>
#include <cstring>

#include "base/Utf8.h"

namespace gemlo_pdx {
namespace {

// Texts in another encoding stay as they are: before their end, too, stands what is no UTF-8.
std::string_view withoutHalfCharacter(std::string_view text) {
    for (std::string_view rest = text; !rest.empty();) {
        const std::string_view last = rest;
        if (base::takeUtf8(rest).valid) continue;
        // Cut means that the lead byte asks for more bytes than are left and only continuation
        // bytes follow. E4 B8 is dropped, as E4 begins three bytes; E4 followed by '!' stays.
        const bool isCut =
            last.size() < base::utf8Length(last[0]) &&
            std::ranges::all_of(last.substr(1), [](char byte) { return base::utf8Length(byte) == 0; });
        return isCut ? text.substr(0, text.size() - last.size()) : text;
    }
    return text;
}

}  // namespace

BytesView bytesIn(const void* field, std::size_t capacity, std::int64_t count) {
    return {static_cast<const std::uint8_t*>(field), countIn(count, capacity)};
}

std::string_view textIn(const void* field, std::size_t capacity, std::int64_t count) {
    const auto* text = static_cast<const char*>(field);
    return withoutHalfCharacter({text, strnlen(text, countIn(count, capacity))});
}

std::size_t put(void* field, std::size_t room, std::string_view text, std::size_t atMost) {
    std::size_t size = std::min({text.size(), room, atMost});
    // A continuation byte at the cut means a split character: for 中文 cut at 5, the size goes back
    // to 3.
    const auto insideCharacter = [&] { return size < text.size() && (text[size] & 0xC0) == 0x80; };
    while (size > 0 && insideCharacter()) --size;
    return putNumbers(field, size, text.data(), size, 1);
}

std::size_t put(void* field, std::size_t room, std::span<const std::uint8_t> bytes, std::size_t atMost) {
    return putNumbers(field, std::min(room, atMost), bytes.data(), bytes.size(), 1);
}

std::size_t putNumbers(void* field, std::size_t room, const void* numbers, std::size_t count,
                       std::size_t width) {
    const std::size_t used = std::min(count, room);
    // An empty span may have a null pointer, which memmove() must not get even for no bytes.
    if (used > 0) std::memmove(field, numbers, used * width);
    return used;
}

}  // namespace gemlo_pdx
