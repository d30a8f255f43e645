/*
 * Chooses the unpacker for a picture by its first bytes, and reads the size of a PNG from its
 * header alone. A file that matches no known head gives null.
 */
#include "engine/draw/PictureFile.h"

#include "engine/draw/Unpack.h"

namespace engine {
namespace {

using namespace std::string_view_literals;

constexpr auto kPng = "\x89PNG\r\n\x1A\n\0\0\0\rIHDR"sv;

constexpr struct Format {
    std::string_view head;
    Surface (*unpack)(std::string_view bytes);
} kFormats[] = {{kPng, unpackPng}, {"\xFF\xD8"sv, unpackJpeg}, {"BM"sv, unpackBmp}, {"RIFF"sv, unpackWebp}};

}  // namespace

std::optional<Size> sizeOfPng(std::string_view bytes) {
    // The 16 bytes of kPng are followed by width and height with four bytes each, so 24 are
    // enough.
    if (!bytes.starts_with(kPng) || bytes.size() < kPng.size() + 8) return {};
    const auto number = [&](std::size_t at) {
        std::uint32_t value = 0;
        // Highest byte first: 0, 0, 1, 44 gives 300. Unsigned, or bytes above 127 would spoil the
        // higher bits.
        for (const unsigned char byte : bytes.substr(at, 4)) value = value << 8 | byte;
        return float(value);
    };
    return Size{number(kPng.size()), number(kPng.size() + 4)};
}

bool isShowable(Size size) {
    // 4096 x 2048 is just allowed, 4096 x 2049 is not.
    constexpr float kLongest = 4096, kMostPixels = 1 << 23;
    return size.width >= 1 && size.height >= 1 && std::max(size.width, size.height) <= kLongest &&
           size.width * size.height <= kMostPixels;
}

Surface unpackPicture(std::string_view bytes) {
    const auto format =
        std::ranges::find_if(kFormats, [&](auto& known) { return bytes.starts_with(known.head); });
    return format == std::end(kFormats) ? nullptr : format->unpack(bytes);
}

}  // namespace engine
