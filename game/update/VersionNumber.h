// A version that can be compared: 1.5.0.0 comes before 1.46.2.0.
#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace game {

struct VersionNumber {
    std::array<std::uint16_t, 4> parts{};

    auto operator<=>(const VersionNumber&) const = default;
    std::string text() const;  // "1.46.2.0"

    // As files keep it, a byte for each part: 0x012E0200. None when a part is too large for that.
    std::optional<std::int32_t> packed() const;
};

std::optional<VersionNumber> readVersion(std::string_view text);  // four numbers, and nothing else
std::optional<VersionNumber> unpackVersion(std::int32_t packed);  // none for 0 and below

VersionNumber packagedVersion();  // of this program, and of all that came with it

}  // namespace game
