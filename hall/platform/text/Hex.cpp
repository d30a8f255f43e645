#include "hall/platform/text/Hex.h"

#include <charconv>

namespace ZKGPlatform {
namespace {

std::string Print(std::span<const std::uint8_t> bytes, std::string_view digits) {
    std::string hex;
    hex.reserve(bytes.size() * 2);
    for (std::uint8_t byte : bytes) hex += {digits[byte >> 4], digits[byte & 15]};
    return hex;
}

template <class Bytes>
Bytes Read(std::string_view hex) {
    Bytes bytes(hex.size() / 2, 0);
    for (std::size_t i = 0; i < bytes.size(); ++i)
        bytes[i] = CharToHex(hex[2 * i]) << 4 | CharToHex(hex[2 * i + 1]);
    return bytes;
}

}  // namespace

std::string BufferToHexString(std::span<const std::uint8_t> bytes) {
    return Print(bytes, "0123456789abcdef");
}
std::string _BytesToHex(std::span<const std::uint8_t> bytes) {
    return Print(bytes, "0123456789ABCDEF");
}

std::vector<std::uint8_t> HexStringToBuffer(std::string_view hex) {
    std::vector<std::uint8_t> bytes(hex.size() / 2);
    for (std::size_t i = 0; i < bytes.size(); ++i) {
        const char* pair = hex.data() + 2 * i;
        std::from_chars(pair, pair + 2, bytes[i], 16);
    }
    return bytes;
}

std::vector<std::uint8_t> HexToBytes(std::string_view hex) {
    return Read<std::vector<std::uint8_t>>(hex);
}
std::string StringToHexString(std::string_view hex) {
    return Read<std::string>(hex);
}

std::int64_t StringToHex(std::string_view hex) {
    std::uint64_t number = 0;
    for (unsigned char c : hex) number = number << 4 | (CharToHex(c) > 9 ? CharToHex(c) : c - '0');
    return static_cast<std::int64_t>(number);
}

}  // namespace ZKGPlatform
