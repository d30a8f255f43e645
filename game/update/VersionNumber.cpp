/*
 * Turns versions from text or a packed number into four parts, and back. Input that doesn't fit
 * completely gives none, so nobody gets half a version.
 */
#include "game/update/VersionNumber.h"

#include <charconv>

#include "game/config/Build.h"

namespace game {

std::string VersionNumber::text() const {
    std::string text;
    for (const std::uint16_t part : parts) text += (text.empty() ? "" : ".") + std::to_string(part);
    return text;
}

std::optional<std::int32_t> VersionNumber::packed() const {
    std::int64_t packed = 0;
    for (const std::uint16_t part : parts) {
        if (part > 0xFF) return {};
        packed = packed << 8 | part;
    }
    if (packed <= 0 || packed > INT32_MAX) return {};
    return std::int32_t(packed);
}

std::optional<VersionNumber> readVersion(std::string_view text) {
    VersionNumber version;
    const char *at = text.data(), *const end = at + text.size();
    for (std::size_t i = 0; i < version.parts.size(); ++i) {
        if (i > 0 && (at == end || *at++ != '.')) return {};
        // Also fails for a sign, and above 65535, as a part has 16 bits.
        const auto [next, fault] = std::from_chars(at, end, version.parts[i]);
        if (fault != std::errc()) return {};
        at = next;
    }
    return at == end ? std::optional(version) : std::nullopt;
}

std::optional<VersionNumber> unpackVersion(std::int32_t packed) {
    if (packed <= 0) return {};
    VersionNumber version;
    // The first part comes from the highest byte: 0x012E0200 gives 1, 46, 2, 0.
    for (int i = 0; i < 4; ++i) version.parts[i] = packed >> (24 - 8 * i) & 0xFF;
    return version;
}

VersionNumber packagedVersion() {
    return readVersion(kClientVersion).value();
}

}  // namespace game
