#include <csetjmp>
#include <cstdio>  // the library's header needs it

#include <jpeglib.h>

#include "engine/draw/Unpack.h"

namespace engine {
namespace {

// The library leaves by a jump where it can't go on. Nothing that has a destructor lives then in the functions below.
struct Reader {
    jpeg_decompress_struct jpeg{};
    jpeg_error_mgr errors{};
    std::jmp_buf end;
    Surface pixels;

    Reader() {
        jpeg.err = jpeg_std_error(&errors);
        jpeg.client_data = this;
        errors.error_exit = [](j_common_ptr jpeg) {
            std::longjmp(static_cast<Reader*>(jpeg->client_data)->end, 1);
        };
        errors.emit_message = [](j_common_ptr, int) {};
    }
    Reader(const Reader&) = delete;
    ~Reader() { jpeg_destroy_decompress(&jpeg); }
};

// Each scan goes over the whole picture, also one that holds nothing. What has come with those within the limit is shown.
void readScans(jpeg_decompress_struct& jpeg) {
    constexpr int kMostBlocks = 1 << 21, kStart = 32;  // a scan's start takes as long as so many blocks
    int blocks = 0, event = JPEG_REACHED_SOS;
    while (event == JPEG_REACHED_SOS && blocks < kMostBlocks) {
        blocks += kStart + int(jpeg.MCUs_per_row * jpeg.MCU_rows_in_scan) * jpeg.blocks_in_MCU;
        do event = jpeg_consume_input(&jpeg);
        while (event != JPEG_REACHED_SOS && event != JPEG_REACHED_EOI);
    }
    jpeg_start_output(&jpeg, jpeg.input_scan_number - (event == JPEG_REACHED_SOS));
}

// Makes three colours of four inks. Most programs write the reverse of these, and a marker of their own with them.
void mixInks(SDL_Surface& pixels, bool areReversed) {
    const std::span bytes(static_cast<std::uint8_t*>(pixels.pixels), std::size_t(pixels.pitch) * pixels.h);
    for (std::size_t at = 0; at < bytes.size(); at += 4) {
        const auto light = [&](int ink) { return areReversed ? bytes[at + ink] : 255 - bytes[at + ink]; };
        const int red = light(0), green = light(1), blue = light(2), black = light(3);
        bytes[at] = std::uint8_t(blue * black / 255);
        bytes[at + 1] = std::uint8_t(green * black / 255);
        bytes[at + 2] = std::uint8_t(red * black / 255);
        bytes[at + 3] = SDL_ALPHA_OPAQUE;
    }
}

bool read(Reader& reader, std::string_view bytes) {
    jpeg_decompress_struct& jpeg = reader.jpeg;
    if (setjmp(reader.end)) return false;
    jpeg_create_decompress(&jpeg);
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    jpeg_read_header(&jpeg, TRUE);
    // Arithmetic coding goes on for long after its last byte, and hardly anybody writes it.
    if (jpeg.arith_code || !isShowable({float(jpeg.image_width), float(jpeg.image_height)})) return false;

    const bool hasInks = jpeg.out_color_space == JCS_CMYK;
    if (!hasInks) jpeg.out_color_space = JCS_EXT_BGRA;
    jpeg.buffered_image = jpeg_has_multiple_scans(&jpeg);
    jpeg_start_decompress(&jpeg);
    if (jpeg.buffered_image) readScans(jpeg);
    reader.pixels = SdlTexture::blank(int(jpeg.output_width), int(jpeg.output_height));
    const SDL_Surface& pixels = *reader.pixels;
    while (jpeg.output_scanline < jpeg.output_height) {
        JSAMPROW row =
            static_cast<JSAMPROW>(pixels.pixels) + std::size_t(jpeg.output_scanline) * pixels.pitch;
        jpeg_read_scanlines(&jpeg, &row, 1);
    }
    if (hasInks) mixInks(*reader.pixels, jpeg.saw_Adobe_marker);
    return true;
}

}  // namespace

Surface unpackJpeg(std::string_view bytes) {
    Reader reader;
    return read(reader, bytes) ? std::move(reader.pixels) : nullptr;
}

}  // namespace engine
