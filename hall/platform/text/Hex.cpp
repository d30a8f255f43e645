#include "hall/platform/text/Hex.h"

#include <charconv>

namespace ZKGPlatform {

std::string BufferToHexString(std::span<const std::uint8_t> bytes) {
    constexpr std::string_view digits = "0123456789abcdef";
    std::string hex;
    hex.reserve(bytes.size() * 2);
    for (std::uint8_t byte : bytes) hex += {digits[byte >> 4], digits[byte & 15]};
    return hex;
}

std::vector<std::uint8_t> HexStringToBuffer(std::string_view hex) {
    std::vector<std::uint8_t> bytes(hex.size() / 2);
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        const char* pair = hex.data() + 2 * i;
        std::from_chars(pair, pair + 2, bytes[i], 16);
    }
    return bytes;
}

}  // namespace ZKGPlatform
