#include "hall/platform/compress/Compresser.h"

#include <zlib.h>

#include <algorithm>
#include <new>

CCompresser::Bytes CCompresser::Compress(std::span<const std::uint8_t> source) {
    uLongf length = compressBound(source.size());
    Bytes packed(length);
    // It has room enough, so only memory can fail it.
    if (compress2(packed.data(), &length, source.data(), source.size(), Z_BEST_COMPRESSION) != Z_OK)
        throw std::bad_alloc();
    packed.resize(length);
    return packed;
}

std::optional<CCompresser::Bytes> CCompresser::DeCompress(std::span<const std::uint8_t> source,
                                                          std::size_t limit) {
    // The limit may come from the same sender as the source, and zlib packs a thousand to one at best.
    Bytes content(std::min(limit, 1100 * source.size()));
    uLongf length = content.size();
    if (uncompress(content.data(), &length, source.data(), source.size()) != Z_OK) return std::nullopt;
    content.resize(length);
    return content;
}
