/*
 * Reads a WebP picture's header first and decodes only what passes the limits, straight into the
 * surface's own rows.
 */
#include <webp/decode.h>

#include "engine/draw/Unpack.h"

namespace engine {
namespace {

// Where nothing is lost, and so with alpha, each 4 x 4 pixels may bring 20 KB of tables.
bool isAffordable(const WebPBitstreamFeatures& picture) {
    constexpr int kLossy = 1, kMostPixels = 256 * 256;
    // A lossless picture of 300 x 300 has 90000 pixels, over the limit of 65536, and is refused; a
    // lossy one without alpha isn't held to that limit.
    const bool mayHaveTables = picture.format != kLossy || picture.has_alpha;
    return isShowable({float(picture.width), float(picture.height)}) &&
           (!mayHaveTables || picture.width * picture.height <= kMostPixels);
}

}  // namespace

Surface unpackWebp(std::string_view bytes) {
    const auto* data = reinterpret_cast<const std::uint8_t*>(bytes.data());
    WebPBitstreamFeatures picture;
    if (WebPGetFeatures(data, bytes.size(), &picture) != VP8_STATUS_OK || !isAffordable(picture))
        return nullptr;
    Surface pixels = SdlTexture::blank(picture.width, picture.height);
    // The decoder gives null on failure, which becomes false here.
    const bool isWhole =
        WebPDecodeBGRAInto(data, bytes.size(), static_cast<std::uint8_t*>(pixels->pixels),
                           std::size_t(pixels->pitch) * std::size_t(pixels->h), pixels->pitch);
    return isWhole ? std::move(pixels) : nullptr;
}

}  // namespace engine
