#include <png.h>

#include <csetjmp>

#include "engine/draw/Unpack.h"

namespace engine {
namespace {

// The library leaves by a jump where it can't go on. Nothing that has a destructor lives then in the functions below.
struct Reader {
    png_structp png = png_create_read_struct(PNG_LIBPNG_VER_STRING, nullptr, jump, ignore);
    png_infop info = png_create_info_struct(png);
    Surface pixels;
    int passes = 1;  // over all rows: an interlaced picture comes in several
    bool isWhole = false;

    Reader() = default;
    Reader(const Reader&) = delete;
    ~Reader() { png_destroy_read_struct(&png, &info, nullptr); }

    [[noreturn]] static void jump(png_structp png, png_const_charp) { png_longjmp(png, 1); }
    static void ignore(png_structp, png_const_charp) {}
};

Reader& readerOf(png_structp png) {
    return *static_cast<Reader*>(png_get_progressive_ptr(png));
}

// Called again for rows that go on behind some other chunk: no honest file has them, and each time costs new pixels.
void onHead(png_structp png, png_infop info) {
    Reader& reader = readerOf(png);
    const auto width = png_get_image_width(png, info), height = png_get_image_height(png, info);
    if (reader.pixels || !isShowable({float(width), float(height)})) png_error(png, "not to be shown");
    png_set_expand(png);
    png_set_strip_16(png);
    png_set_gray_to_rgb(png);
    png_set_bgr(png);
    png_set_add_alpha(png, SDL_ALPHA_OPAQUE, PNG_FILLER_AFTER);
    reader.passes = png_set_interlace_handling(png);
    png_read_update_info(png, info);
    reader.pixels = SdlTexture::blank(int(width), int(height));
}

// What follows the last row may be endless: it ends there.
void onRow(png_structp png, png_bytep row, png_uint_32 y, int pass) {
    Reader& reader = readerOf(png);
    const SDL_Surface& pixels = *reader.pixels;
    png_progressive_combine_row(png, static_cast<png_bytep>(pixels.pixels) + std::size_t(y) * pixels.pitch,
                                row);
    reader.isWhole = pass + 1 == reader.passes && int(y) + 1 == pixels.h;
    if (reader.isWhole) png_longjmp(png, 1);
}

void read(Reader& reader, std::string_view bytes) {
    constexpr int kAllThatNoPixelNeeds = -1;
    if (setjmp(png_jmpbuf(reader.png))) return;
    png_set_keep_unknown_chunks(reader.png, PNG_HANDLE_CHUNK_NEVER, nullptr, kAllThatNoPixelNeeds);
    png_set_progressive_read_fn(reader.png, &reader, onHead, onRow, nullptr);
    png_process_data(reader.png, reader.info, reinterpret_cast<png_bytep>(const_cast<char*>(bytes.data())),
                     bytes.size());
}

}  // namespace

Surface unpackPng(std::string_view bytes) {
    Reader reader;
    read(reader, bytes);
    return reader.isWhole ? std::move(reader.pixels) : nullptr;
}

}  // namespace engine
