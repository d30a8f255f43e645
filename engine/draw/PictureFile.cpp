#include "engine/draw/PictureFile.h"

#include <SDL_image.h>
#include <zlib.h>

#include <algorithm>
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

std::optional<Size> sizeOfPng(std::string_view bytes) {
    return sizeOf(bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4));
}

// Texts and colours are packed, too, and unpacked with the picture; and so is what follows its last row.
bool isPngQuick(std::string_view bytes) {
    constexpr int kMostPacked = 8;
    int packed = 0;
    std::string rows;
    for (std::size_t at = 8; at + 8 <= bytes.size();) {
        const std::uint32_t size = bigEndian(bytes, at, 4);
        const std::string_view kind = bytes.substr(at + 4, 4), content = bytes.substr(at + 8, size);
        const bool isPackedText =
            kind == "iTXt" &&
            content.substr(std::min(content.find('\0'), content.size())).starts_with("\0\1"sv);
        if (kind == "IEND") break;
        if (kind == "IDAT") rows += content;
        if ((isPackedText || kind == "zTXt" || kind == "iCCP") && ++packed > kMostPacked) return false;
        at += 12 + std::size_t(size);
    }
    const Size size = *sizeOfPng(bytes);
    uLongf most = 8 * uLongf(size.width + 1) * uLongf(size.height + 8);  // also of the finest, interlaced
    const auto unpacked = std::make_unique_for_overwrite<Bytef[]>(most);
    return ::uncompress(unpacked.get(), &most, reinterpret_cast<const Bytef*>(rows.data()), rows.size()) !=
           Z_BUF_ERROR;
}

// Goes from marker to marker, over all that isn't one, as long as `goesOn(kind, at)` says so.
void readMarkers(std::string_view bytes, const auto& goesOn) {
    for (std::size_t at = 2; (at = bytes.find('\xFF', at)) != bytes.npos && at + 4 <= bytes.size();) {
        const auto kind = static_cast<unsigned char>(bytes[at + 1]);
        if (kind == 0xFF) {  // it may be said more than once that a head follows
            ++at;
            continue;
        }
        if (kind <= 0x01 || (kind >= 0xD0 && kind <= 0xD7)) {  // it has no length
            at += 2;
            continue;
        }
        if (!goesOn(kind, at)) return;
        at += 2 + bigEndian(bytes, at + 2, 2);
    }
}

// It stands in the head of its frame, after others.
std::optional<Size> sizeOfJpeg(std::string_view bytes) {
    std::optional<Size> size;
    readMarkers(bytes, [&](unsigned char kind, std::size_t at) {
        constexpr auto kOthers = "\xC4\xC8\xCC"sv;
        if (kind >= 0xC0 && kind <= 0xCF && kOthers.find(char(kind)) == kOthers.npos)
            size = sizeOf(bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2));
        return !size;
    });
    return size;
}

// Each scan goes over the whole picture, also one that holds nothing.
bool isJpegQuick(std::string_view bytes) {
    constexpr int kMostScans = 100;
    int scans = 0;
    readMarkers(bytes, [&](unsigned char kind, std::size_t) {
        constexpr unsigned char kEnd = 0xD9, kScan = 0xDA;
        scans += kind == kScan;
        return kind != kEnd && scans <= kMostScans;
    });
    return scans <= kMostScans;
}

std::optional<Size> sizeOfBmp(std::string_view bytes) {
    const auto height = std::int32_t(littleEndian(bytes, 22, 4));  // below 0: from the top
    return sizeOf(littleEndian(bytes, 18, 4), std::uint32_t(std::abs(std::int64_t(height))));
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

// A file is unpacked as what has told its size: left alone, the library takes whatever has "<svg" in it for a drawing.
constexpr struct Kind {
    std::string_view head;
    std::optional<Size> (*size)(std::string_view bytes);
    bool (*isQuick)(std::string_view bytes);  // null: always
    SDL_Surface* (*unpack)(SDL_RWops* file);
} kKinds[] = {{"\x89PNG\r\n\x1A\n\0\0\0\rIHDR"sv, sizeOfPng, isPngQuick, IMG_LoadPNG_RW},
              {"\xFF\xD8"sv, sizeOfJpeg, isJpegQuick, IMG_LoadJPG_RW},
              {"BM"sv, sizeOfBmp, nullptr, IMG_LoadBMP_RW},
              {"RIFF"sv, sizeOfWebp, nullptr, IMG_LoadWEBP_RW}};

const Kind* kindOf(std::string_view bytes) {
    const auto kind =
        std::ranges::find_if(kKinds, [&](auto& known) { return bytes.starts_with(known.head); });
    return kind == std::end(kKinds) ? nullptr : kind;
}

}  // namespace

std::optional<Size> sizeOfPicture(std::string_view bytes) {
    const Kind* kind = kindOf(bytes);
    return kind ? kind->size(bytes) : std::nullopt;
}

bool isShowable(Size size) {
    constexpr float kLongest = 4096, kMostPixels = 1 << 23;
    return size.width >= 1 && size.height >= 1 && std::max(size.width, size.height) <= kLongest &&
           size.width * size.height <= kMostPixels;
}

Surface unpackPicture(std::string_view bytes) {
    const auto size = sizeOfPicture(bytes);
    if (!size || !isShowable(*size)) return nullptr;
    const Kind& kind = *kindOf(bytes);
    if (kind.isQuick && !kind.isQuick(bytes)) return nullptr;
    const std::unique_ptr<SDL_RWops, SdlDelete<SDL_RWclose>> file(
        SDL_RWFromConstMem(bytes.data(), int(bytes.size())));
    return Surface(kind.unpack(file.get()));
}

}  // namespace engine
