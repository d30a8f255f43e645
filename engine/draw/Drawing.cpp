/*
 * Turns a surface into a small header and a run of zstd frames, one for each band of 128 rows, and
 * turns such bytes back into a texture. The header holds only width and height, so both sides must
 * agree on the band height and the pixel format. Reading unpacks band after band into one buffer
 * and hands each to SDL before the next overwrites it.
 */
#include "engine/draw/Drawing.h"

#include <zstd.h>

#include <cstring>

namespace engine {
namespace {

// Before the bands, each of them pressed by itself.
struct Head {
    std::uint16_t width, height;
};
constexpr int kBand = 128;      // rows
constexpr int kLargest = 4096;  // phones show no larger one, and tools/draw makes none
constexpr auto kFormat = SDL_PIXELFORMAT_ARGB8888;

}  // namespace

std::string packDrawing(const SDL_Surface& picture) {
    constexpr int kEffort = 12;  // more takes long, and gains little
    const int row = picture.w * 4;
    std::string pixels(std::size_t(row) * std::size_t(picture.h), '\0');
    SDL_ConvertPixels(picture.w, picture.h, picture.format->format, picture.pixels, picture.pitch, kFormat,
                      pixels.data(), row);
    const Head head{std::uint16_t(picture.w), std::uint16_t(picture.h)};
    std::string file(reinterpret_cast<const char*>(&head), sizeof head);
    const std::size_t most = std::size_t(row) * kBand;
    // 300 rows make bands of 128, 128 and 44. The last step must be cut to what is left, for
    // remove_prefix may not go past the end.
    for (std::string_view rest = pixels; !rest.empty(); rest.remove_prefix(std::min(most, rest.size()))) {
        const std::string_view band = rest.substr(0, most);
        std::string pressed(ZSTD_compressBound(band.size()), '\0');
        file.append(pressed, 0,
                    ZSTD_compress(pressed.data(), pressed.size(), band.data(), band.size(), kEffort));
    }
    return file;
}

Uploaded uploadDrawing(SDL_Renderer& to, std::string_view file) {
    Head head{};
    if (file.size() < sizeof head) return nullptr;
    std::memcpy(&head, file.data(), sizeof head);
    if (std::max(head.width, head.height) > kLargest) return nullptr;
    file.remove_prefix(sizeof head);
    Uploaded texture(SDL_CreateTexture(&to, kFormat, SDL_TEXTUREACCESS_STATIC, head.width, head.height));
    if (!texture) return nullptr;

    const int row = head.width * 4;
    std::vector<char> pixels(std::size_t(row) * kBand);
    for (SDL_Rect band{0, 0, head.width, kBand}; band.y < head.height; band.y += kBand) {
        band.h = std::min(kBand, head.height - band.y);
        // No length is stored before a frame: zstd finds where the first one ends, and removing it
        // brings the next to the front.
        const std::size_t pressed = ZSTD_findFrameCompressedSize(file.data(), file.size());
        // Too few rows count as broken. An error code of ZSTD_decompress is a huge number, so it
        // fails the same comparison.
        if (ZSTD_isError(pressed) || ZSTD_decompress(pixels.data(), pixels.size(), file.data(), pressed) !=
                                         std::size_t(row) * std::size_t(band.h))
            return nullptr;
        file.remove_prefix(pressed);
        SDL_UpdateTexture(texture.get(), &band, pixels.data(), row);
    }
    return texture;
}

}  // namespace engine
