#include "engine/draw/PictureFile.h"

#include <cstdint>

namespace engine {
namespace {

using namespace std::string_view_literals;

// 0 beyond the end.
std::uint32_t bigEndian(std::string_view bytes, std::size_t at, std::size_t size) {
    std::uint32_t number = 0;
    if (at + size > bytes.size()) return 0;
    for (const unsigned char byte : bytes.substr(at, size)) number = number << 8 | byte;
    return number;
}
std::uint32_t littleEndian(std::string_view bytes, std::size_t at, std::size_t size) {
    std::uint32_t number = 0;
    if (at + size > bytes.size()) return 0;
    while (size-- > 0) number = number << 8 | static_cast<unsigned char>(bytes[at + size]);
    return number;
}

Size sizeOf(std::uint32_t width, std::uint32_t height) {
    return {float(width), float(height)};
}

// It stands in the head of its frame, after others.
std::optional<Size> sizeOfJpeg(std::string_view bytes) {
    for (std::size_t at = 2; at + 4 <= bytes.size() && bytes[at] == '\xFF';) {
        const auto kind = static_cast<unsigned char>(bytes[at + 1]);
        if (kind == 0xFF) {  // it may be said more than once that a head follows
            ++at;
            continue;
        }
        if (kind <= 0x01 || (kind >= 0xD0 && kind <= 0xD7)) {  // it has no length
            at += 2;
            continue;
        }
        constexpr auto kOthers = "\xC4\xC8\xCC"sv;
        if (kind >= 0xC0 && kind <= 0xCF && kOthers.find(char(kind)) == kOthers.npos)
            return sizeOf(bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2));
        at += 2 + bigEndian(bytes, at + 2, 2);
    }
    return {};
}

std::optional<Size> sizeOfWebp(std::string_view bytes) {
    const std::string_view kind = bytes.substr(std::min<std::size_t>(12, bytes.size()), 4);
    if (kind == "VP8X") return sizeOf(littleEndian(bytes, 24, 3) + 1, littleEndian(bytes, 27, 3) + 1);
    if (kind == "VP8 ")
        return sizeOf(littleEndian(bytes, 26, 2) & 0x3FFF, littleEndian(bytes, 28, 2) & 0x3FFF);
    if (kind != "VP8L") return {};
    const std::uint32_t both = littleEndian(bytes, 21, 4);
    return sizeOf((both & 0x3FFF) + 1, (both >> 14 & 0x3FFF) + 1);
}

}  // namespace

std::optional<Size> sizeOfPicture(std::string_view bytes) {
    if (bytes.starts_with("\x89PNG\r\n\x1A\n\0\0\0\rIHDR"sv))
        return sizeOf(bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4));
    if (bytes.starts_with("\xFF\xD8")) return sizeOfJpeg(bytes);
    if (bytes.starts_with("BM")) {
        const auto height = std::int32_t(littleEndian(bytes, 22, 4));  // below 0: from the top
        return sizeOf(littleEndian(bytes, 18, 4), std::uint32_t(std::abs(std::int64_t(height))));
    }
    if (bytes.starts_with("RIFF")) return sizeOfWebp(bytes);
    return {};
}

bool isShowable(Size size) {
    constexpr float kLongest = 4096, kMostPixels = 1 << 23;
    return size.width >= 1 && size.height >= 1 && std::max(size.width, size.height) <= kLongest &&
           size.width * size.height <= kMostPixels;
}

}  // namespace engine
