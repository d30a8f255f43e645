// zlib's format, in memory.
//
//     auto table = CCompresser::DeCompress(packed, announcedLength);
//     if (!table) return false;
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

class CCompresser {
public:
    using Bytes = std::vector<std::uint8_t>;

    static Bytes Compress(std::span<const std::uint8_t> source);

    // Nothing when the source is damaged or cut, or gives more than `limit` bytes.
    static std::optional<Bytes> DeCompress(std::span<const std::uint8_t> source, std::size_t limit);
};
