// How a stream of bytes is cut: each frame begins with its own length (16 bits, big-endian), which counts itself.
#pragma once

#include <cstdint>
#include <optional>
#include <span>

namespace SorvGame {

constexpr std::size_t kSmallestFrame = 3;
constexpr std::size_t kLargestFrame = 32767;

// Of the frame that these bytes begin with; 0 while it isn't whole, nothing when there is no such frame.
inline std::optional<std::size_t> frameLength(std::span<const std::uint8_t> bytes) {
    if (bytes.size() < 2) return 0;
    const std::size_t length = bytes[0] << 8 | bytes[1];
    if (length < kSmallestFrame || length > kLargestFrame) return std::nullopt;
    return length <= bytes.size() ? length : 0;
}

}  // namespace SorvGame
