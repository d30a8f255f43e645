/*
 * Builds picture files in memory and checks what unpackPicture and sizeOfPng make of them. PNG and
 * BMP are put together byte by byte, so that they can also be wrong or odd; JPEG and WebP come
 * from their own libraries, and some are changed afterwards. One table of files is compared by the
 * colours of the first and last pixel, another by whether a picture comes out and how much
 * processor time that takes.
 */
#include "engine/draw/PictureFile.h"

#include <cstdio>  // the next header needs it

#include <gtest/gtest.h>
#include <jpeglib.h>
#include <webp/encode.h>
#include <zlib.h>

#include <ctime>

namespace engine {
namespace {

using namespace std::literals;

// Highest byte first, as PNG wants its numbers.
std::string number(std::uint32_t n) {
    return {char(n >> 24), char(n >> 16), char(n >> 8), char(n)};
}
// The length counts the content alone while the checksum covers the kind as well, so the length is
// taken before the kind is put in front.
std::string chunk(std::string_view kind, std::string content) {
    const std::string size = number(std::uint32_t(content.size()));
    content.insert(0, kind);
    const auto* bytes = reinterpret_cast<const Bytef*>(content.data());
    return size + content + number(std::uint32_t(::crc32(0, bytes, uInt(content.size()))));
}
std::string packed(const std::string& content) {
    // First the most that it can take; compress then sets it to what it took, and the rest is cut
    // off.
    uLongf size = ::compressBound(content.size());
    std::string result(size, '\0');
    ::compress(reinterpret_cast<Bytef*>(result.data()), &size, reinterpret_cast<const Bytef*>(content.data()),
               content.size());
    return result.substr(0, size);
}

// The values go into the header as they are. kPalette follows kColours and so is 3.
enum PngKind { kGrays, kColours = 2, kPalette, kColoursAndAlpha = 6 };
std::string pngHead(PngKind kind, int bits, Size size, bool isInterlaced = false) {
    return "\x89PNG\r\n\x1A\n"s +
           chunk("IHDR", number(std::uint32_t(size.width)) + number(std::uint32_t(size.height)) + char(bits) +
                             char(kind) + "\0\0"s + char(isInterlaced));
}
// The caller puts a filter byte before each row, zero for none.
std::string pngRows(const std::string& rows) {
    return chunk("IDAT", packed(rows)) + chunk("IEND", "");
}

// All of one colour.
std::string jpegOf(J_COLOR_SPACE space, std::string_view colour, Size size, bool isProgressive = false,
                   bool isArithmetic = false) {
    jpeg_compress_struct jpeg{};
    jpeg_error_mgr errors;
    // The standard handler ends the program on an error, which is why no call below is checked.
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    unsigned char* bytes = nullptr;
    unsigned long count = 0;
    jpeg_mem_dest(&jpeg, &bytes, &count);
    jpeg.image_width = JDIMENSION(size.width), jpeg.image_height = JDIMENSION(size.height);
    jpeg.input_components = int(colour.size());
    jpeg.in_color_space = space;
    // Needs the colour space and the number of components from above, and sets the coding by
    // itself. Whatever departs from the defaults has to come after it.
    jpeg_set_defaults(&jpeg);
    jpeg.arith_code = isArithmetic;
    if (isProgressive) jpeg_simple_progression(&jpeg);
    jpeg_start_compress(&jpeg, TRUE);
    std::string pixels;
    for (JDIMENSION x = 0; x < jpeg.image_width; ++x) pixels += colour;
    // The same row is written again and again; jpeg_write_scanlines moves next_scanline on, and
    // that ends the loop.
    for (auto* row = reinterpret_cast<JSAMPROW>(pixels.data()); jpeg.next_scanline < jpeg.image_height;)
        jpeg_write_scanlines(&jpeg, &row, 1);
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    // The library allocated the bytes, and their address and count are final only after
    // jpeg_finish_compress. They are copied before they are freed.
    const std::string file(reinterpret_cast<char*>(bytes), count);
    std::free(bytes);
    return file;
}

std::string webpOf(std::uint32_t redGreenBlueAlpha, Size size, bool isLossless) {
    const int width = int(size.width), height = int(size.height);
    std::string pixels;
    // The highest byte goes first, so 0xFF0000FF is full red, no green, no blue and full alpha.
    // The expected colours in the tests have their alpha in front instead.
    for (int i = 0; i < width * height; ++i) pixels += number(redGreenBlueAlpha);
    const auto* from = reinterpret_cast<const std::uint8_t*>(pixels.data());
    std::uint8_t* bytes = nullptr;
    const std::size_t count = isLossless ? WebPEncodeLosslessRGBA(from, width, height, width * 4, &bytes)
                                         : WebPEncodeRGBA(from, width, height, width * 4, 90, &bytes);
    const std::string file(reinterpret_cast<char*>(bytes), count);
    WebPFree(bytes);
    return file;
}

// 2 x 2 pixels, their upper row as long as the lower.
std::string bmpOf(std::string_view first, std::string_view second, bool isFromTop) {
    // Two pixels of three bytes make 6, and a BMP row is filled up to a multiple of four: hence
    // two zeros after each.
    const std::string rows = std::string(first) + std::string(first) + "\0\0"s + std::string(second) +
                             std::string(second) + "\0\0"s;
    // 54 bytes of headers and 16 of rows make the 70 (\x46) of the file's size. A height of -2
    // instead of 2 says that the upper row comes first; otherwise the lower one does.
    return "BM\x46\0\0\0\0\0\0\0\x36\0\0\0\x28\0\0\0\2\0\0\0"s +
           (isFromTop ? "\xFE\xFF\xFF\xFF"s : "\2\0\0\0"s) + "\1\0\x18\0"s + std::string(24, '\0') + rows;
}

std::uint32_t pixel(const SDL_Surface& picture, int x, int y) {
    std::uint32_t colour;
    // Rows lie pitch bytes apart, which may be more than four for each pixel.
    const char* row = static_cast<const char*>(picture.pixels) + y * picture.pitch;
    std::memcpy(&colour, row + x * 4, sizeof colour);
    return colour;
}

// An example of how to read the cases: in "palette" the row is a filter byte and \x40, whose first
// two bits are 0 and 1, so the pixels are red and blue. The JPEG that breaks off still counts as a
// picture, red at its start and middle gray where its data is missing. The inks are in reverse, so
// \xFF means none of an ink: no cyan and no black, but full magenta and yellow, make red.
TEST(PictureFile, ShowsWhatWasDrawn) {
    constexpr Size kTwo{2, 1}, kEight{8, 8};
    constexpr std::uint32_t kRed = 0xFFFF0000, kBlue = 0xFF0000FF, kGray = 0xFF404040, kNothing = 0;
    const std::string palette = chunk("PLTE", "\xFF\0\0\0\0\xFF"s);
    const struct {
        const char* what;
        std::string file;
        std::uint32_t first, last;  // pixels; of `kNothing` only the alpha counts
    } cases[] = {
        {"gray", pngHead(kGrays, 8, kTwo) + pngRows("\0\x40\xFF"s), kGray, 0xFFFFFFFF},
        {"one gray is transparent",
         pngHead(kGrays, 8, kTwo) + chunk("tRNS", "\0\xFF"s) + pngRows("\0\x40\xFF"s), kGray, kNothing},
        {"palette", pngHead(kPalette, 1, kTwo) + palette + pngRows("\0\x40"s), kRed, kBlue},
        {"one of a palette is transparent",
         pngHead(kPalette, 1, kTwo) + palette + chunk("tRNS", "\0"s) + pngRows("\0\x40"s), kNothing, kBlue},
        {"16 bits", pngHead(kColours, 16, kTwo) + pngRows("\0\xFF\xFF\0\0\0\0\0\0\0\0\xFF\xFF"s), kRed,
         kBlue},
        {"one colour is transparent",
         pngHead(kColours, 8, kTwo) + chunk("tRNS", "\0\xFF\0\0\0\0"s) + pngRows("\0\xFF\0\0\0\0\xFF"s),
         kNothing, kBlue},
        {"interlaced", pngHead(kColours, 8, kTwo, true) + pngRows("\0\xFF\0\0\0\0\0\xFF"s), kRed, kBlue},
        {"interlaced, with six passes of nothing",
         pngHead(kColours, 8, {1, 1}, true) + pngRows("\0\xFF\0\0"s), kRed, kRed},
        {"JPEG", jpegOf(JCS_RGB, "\xFF\0\0"sv, kEight), kRed, kRed},
        {"a JPEG that breaks off", jpegOf(JCS_RGB, "\xFF\0\0"sv, {64, 64}).substr(0, 640), kRed, 0xFF808080},
        {"gray JPEG", jpegOf(JCS_GRAYSCALE, "\x40"sv, kEight), kGray, kGray},
        {"progressive", jpegOf(JCS_RGB, "\0\0\xFF"sv, kEight, true), kBlue, kBlue},
        {"inks, in reverse", jpegOf(JCS_CMYK, "\xFF\0\0\xFF"sv, kEight), kRed, kRed},
        {"WebP", webpOf(0xFF0000FF, kEight, false), kRed, kRed},
        {"lossless WebP", webpOf(0x0000FFFF, {256, 256}, true), kBlue, kBlue},
        {"BMP", bmpOf("\0\0\xFF"sv, "\xFF\0\0"sv, false), kBlue, kRed},
        {"BMP from the top", bmpOf("\0\0\xFF"sv, "\xFF\0\0"sv, true), kRed, kBlue},
    };
    for (const auto& [what, file, first, last] : cases) {
        const Surface picture = unpackPicture(file);
        ASSERT_TRUE(picture) << what;
        const auto expect = [&](std::uint32_t colour, std::uint32_t seen) {
            // Alpha, red, green and blue in turn. Lossy formats don't return the exact colour, so
            // each may be off by 3.
            for (const int part : {24, 16, 8, 0}) {
                if (colour != kNothing || part == 24)
                    EXPECT_NEAR(int(seen >> part & 0xFF), int(colour >> part & 0xFF), 3) << what;
            }
        };
        expect(first, pixel(*picture, 0, 0));
        expect(last, pixel(*picture, picture->w - 1, picture->h - 1));
    }
}

// Whoever has a head of his own could stop all who see it.
TEST(PictureFile, NoneTakesLong) {
    // kLarge has exactly the most pixels that isShowable allows, so such a file can't be refused
    // for its size.
    constexpr Size kSmall{8, 8}, kLarge{4096, 2048};
    const auto repeated = [](std::string_view part, int times) {
        std::string all;
        while (times-- > 0) all += part;
        return all;
    };
    // A row is a filter byte and 8 pixels of four bytes, 33 in all, and there are 8 of them.
    // Leaving out 33 bytes makes the picture one row short.
    const std::string head = pngHead(kColoursAndAlpha, 8, kSmall),
                      largeHead = pngHead(kColoursAndAlpha, 8, kLarge), rows(8 * 33, '\0');
    // A megabyte of blanks packs into very little. With 900 of these chunks a reader that unpacks
    // them all would go through 900 megabytes.
    const std::string text = chunk("zTXt", "a\0\0"s + packed(std::string(1 << 20, ' ')));

    std::string scans = jpegOf(JCS_RGB, "\x40\x40\x40"sv, kLarge, true);
    // The last two bytes are the marker that ends a JPEG; the scans have to stand before it.
    scans.insert(scans.size() - 2, repeated("\xFF\xDA\0\x0C\3\1\0\2\x11\3\x11\0\0\0"sv, 3000));
    std::string drawing = jpegOf(JCS_GRAYSCALE, "\x40"sv, kSmall);
    // Goes in behind the two bytes that start a JPEG. The length 0x1111 counts its own 2 bytes and
    // the 35 of the drawing's text, so 0x1111 - 37 blanks fill the rest.
    drawing.insert(2, "\xFF\xE1\x11\x11<svg width='12000' height='12000'/>" + std::string(0x1111 - 37, ' '));
    // Some cases sit just beyond a limit. The PNG of 2049 rows has bytes enough for all of them,
    // so missing rows can't be why it fails. The lossless WebP of 257 x 256 is refused, while the
    // test above expects one of 256 x 256 to open.
    const struct {
        const char* what;
        std::string file;
        bool isPicture;
    } cases[] = {
        {"ends behind its head", head + chunk("tEXt", ""), false},
        {"ends before its last row", head + pngRows(rows.substr(33)), false},
        {"rows without end", head + pngRows(std::string(1 << 24, '\0')), true},
        {"packed texts", head + repeated(text, 900) + pngRows(rows), true},
        {"rows that begin anew", largeHead + repeated(chunk("IDAT", packed(rows)) + chunk("tEXt", ""), 20000),
         false},
        {"too large a PNG",
         pngHead(kColoursAndAlpha, 8, {4096, 2049}) + pngRows(std::string(4097 * 2049 * 4, '\0')), false},
        {"3000 scans", scans, true},
        {"arithmetic coding", jpegOf(JCS_GRAYSCALE, "\x40"sv, kSmall, false, true), false},
        {"a drawing in a JPEG", drawing, true},
        {"too large a JPEG", jpegOf(JCS_GRAYSCALE, "\x40"sv, {4097, 8}), false},
        {"a WebP with room for many tables", webpOf(0xFF0000FF, {257, 256}, true), false},
        {"the same with alpha", webpOf(0xFF000080, {257, 256}, false), false},
        {"a drawing", "<svg width='300' height='200'/>", false},
        {"nothing", "", false},
    };
    for (const auto& [what, file, isPicture] : cases) {
        // Processor time, not time on the clock: a busy machine doesn't make the test fail so
        // easily.
        const std::clock_t start = std::clock();
        EXPECT_EQ(unpackPicture(file) != nullptr, isPicture) << what;
        EXPECT_LT(double(std::clock() - start) / CLOCKS_PER_SEC, 3) << what;
    }
}

TEST(PictureFile, TellsItsSizeBeforeItIsUnpacked) {
    const std::string head = pngHead(kColours, 8, {300, 200});
    EXPECT_EQ(sizeOfPng(head), (Size{300, 200}));
    // One byte short of the 24 that hold the signature, the start of the header chunk, width and
    // height.
    EXPECT_FALSE(sizeOfPng(head.substr(0, 23)));
    EXPECT_FALSE(sizeOfPng("GIF89a"));
}

}  // namespace
}  // namespace engine
