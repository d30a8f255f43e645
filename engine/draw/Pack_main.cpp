// Packs the two pictures that tools/draw has made of a drawing: pack coin.png
// The finer one is only good for that, and goes.
#include <SDL_image.h>

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "engine/draw/Drawing.h"

namespace {

bool pack(const std::filesystem::path& picture, const std::filesystem::path& drawing) {
    const engine::Surface pixels(IMG_Load(picture.c_str()));
    if (!pixels) return false;
    std::ofstream file(drawing, std::ios::binary);
    return bool(file << engine::packDrawing(*pixels) << std::flush);
}

}  // namespace

int main(int count, char** words) {
    if (count != 2) return std::fputs("pack DRAWING.png\n", stderr), 2;
    const std::filesystem::path picture = words[1];
    const std::string stem = picture.parent_path() / picture.stem();
    if (pack(picture, stem + "@1x.pixels") && pack(stem + "@2x.png", stem + "@2x.pixels"))
        return std::filesystem::remove(stem + "@2x.png"), 0;
    return std::fprintf(stderr, "can't pack %s\n", words[1]), 1;
}
