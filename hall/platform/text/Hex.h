// Bytes as hexadecimal text, and back.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace ZKGPlatform {

// Two lower-case digits for each byte.
std::string BufferToHexString(std::span<const std::uint8_t> bytes);

// One byte for each pair of digits, in either case; an odd last digit is left out. A pair that is no number
// gives its leading digit, or 0.
std::vector<std::uint8_t> HexStringToBuffer(std::string_view hex);

}  // namespace ZKGPlatform
