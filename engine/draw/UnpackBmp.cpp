/*
 * Reads the size straight from the header and has it approved before SDL unpacks the file, then
 * converts the pixels to ARGB8888.
 */
#include <SDL_endian.h>

#include "engine/draw/Unpack.h"

namespace engine {

Surface unpackBmp(std::string_view bytes) {
    constexpr std::size_t kSize = 18;  // where width and height stand
    // Two numbers of four bytes each must fit, so anything under 26 bytes is refused.
    if (bytes.size() < kSize + 8) return nullptr;
    const auto number = [&](std::size_t at) {
        std::int32_t value;
        std::memcpy(&value, &bytes[at], sizeof value);
        return float(std::int32_t(SDL_SwapLE32(std::uint32_t(value))));
    };
    const float height = number(kSize + 4);  // below 0: from the top
    if (!isShowable({number(kSize), std::abs(height)})) return nullptr;
    // The loader is told not to close this, so the pointer does.
    const std::unique_ptr<SDL_RWops, SdlDelete<SDL_RWclose>> file(
        SDL_RWFromConstMem(bytes.data(), int(bytes.size())));
    const Surface raw(SDL_LoadBMP_RW(file.get(), 0));
    return Surface(raw ? SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_ARGB8888, 0) : nullptr);
}

}  // namespace engine
