#include "hall/web/ChunkSize.h"

#include <charconv>
#include <limits>

std::optional<std::uint32_t> StringToHex(std::string_view sizeLine) {
    constexpr std::size_t kTooLong = 100;
    if (sizeLine.size() >= kTooLong) return std::nullopt;
    const std::string_view digits = sizeLine.substr(0, sizeLine.find(';'));
    const char* end = digits.data() + digits.size();
    std::uint32_t size = 0;
    const auto [rest, error] = std::from_chars(digits.data(), end, size, 16);
    if (error != std::errc() || rest != end || size > std::numeric_limits<std::int32_t>::max())
        return std::nullopt;
    return size;
}
