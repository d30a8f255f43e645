/*
 * Writes a surface with three bytes for each pixel as a PNG: signature, header, all rows in one
 * IDAT chunk, and the end. The rows are laid out without filters and packed at zlib's fastest
 * level, which gives larger files in less time.
 */
#include "engine/draw/Png.h"

#include <zlib.h>

#include <cerrno>
#include <cstring>
#include <fstream>

namespace engine {
namespace {

std::string number(std::uint32_t value) {
    return {char(value >> 24), char(value >> 16), char(value >> 8), char(value)};
}

// The first four bytes must be the type. The checksum covers them but the length doesn't, so
// "IEND" alone has length 0.
std::string chunk(std::string typeAndData) {
    const auto* bytes = reinterpret_cast<const Bytef*>(typeAndData.data());
    const auto sum = std::uint32_t(::crc32(0, bytes, uInt(typeAndData.size())));
    return number(std::uint32_t(typeAndData.size() - 4)) + typeAndData + number(sum);
}

// Each row has the number of its filter before it, here none.
std::string rowsOf(const SDL_Surface& picture) {
    std::string rows;
    rows.reserve(std::size_t(picture.h) * (1 + 3 * picture.w));
    for (int y = 0; y < picture.h; ++y) {
        rows += '\0';
        // Rows of a surface may have spare bytes at their end: the start goes by pitch, the length
        // by width.
        rows.append(static_cast<const char*>(picture.pixels) + y * picture.pitch, 3 * picture.w);
    }
    return rows;
}

std::string packed(const std::string& rows) {
    uLongf size = ::compressBound(rows.size());
    std::string result(size, '\0');
    ::compress2(reinterpret_cast<Bytef*>(result.data()), &size, reinterpret_cast<const Bytef*>(rows.data()),
                rows.size(), Z_BEST_SPEED);
    result.resize(size);
    return result;
}

}  // namespace

bool savePng(const SDL_Surface& picture, const std::string& path) {
    // The lengths are given because a string would otherwise end at its first zero byte.
    constexpr std::string_view kHead("\x89PNG\r\n\x1a\n", 8), kEightBitsOfThreeColours("\x08\x02\0\0\0", 5);
    std::ofstream file(path, std::ios::binary);
    file << kHead
         << chunk("IHDR" + number(std::uint32_t(picture.w)) + number(std::uint32_t(picture.h)) +
                  std::string(kEightBitsOfThreeColours))
         << chunk("IDAT" + packed(rowsOf(picture))) << chunk("IEND");
    // A failure to open or write shows at the latest here. Its reason goes where SdlCanvas::save
    // looks for it, in SDL's error.
    if (file.flush()) return true;
    SDL_SetError("%s", std::strerror(errno));
    return false;
}

}  // namespace engine
