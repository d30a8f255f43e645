// Internet addresses in configuration texts, and numbers in the order in which they travel.
#pragma once

#include <bit>
#include <cstdint>
#include <string>

namespace SorvGame {

// "1.2.3.4" with its first number in the lowest byte; 0 for what is no address.
std::uint32_t sdk_inet_addr(const std::string& text);

constexpr bool CheckLocalMachineIsBigEndian() {
    return std::endian::native == std::endian::big;
}
constexpr std::uint16_t sdk_htons(std::uint16_t value) {
    return CheckLocalMachineIsBigEndian() ? value : __builtin_bswap16(value);
}
constexpr std::uint32_t sdk_htonl(std::uint32_t value) {
    return CheckLocalMachineIsBigEndian() ? value : __builtin_bswap32(value);
}
inline constexpr auto& sdk_ntohs = sdk_htons;
inline constexpr auto& sdk_ntohl = sdk_htonl;

}  // namespace SorvGame
