// The archive in which the servers pack what a client downloads: configuration, resources. It has a version, and named
// entries.
//
//     const auto archive = readArchive(bytes);          // none: damaged
//     for (const auto& [name, data] : archive->entries) ...
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string_view>

namespace game {

struct Archive {
    std::int32_t version = 0;                                            // "1.46.2.0" is 0x012E0200
    std::map<std::string_view, std::string_view, std::less<>> entries{};  // parts of the bytes that were read
};

std::optional<Archive> readArchive(std::string_view bytes);

inline std::span<const std::uint8_t> bytesOf(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

}  // namespace game
