// Picture files, also those of strangers: a few kilobytes can hold what fills the memory, or takes minutes to unpack. What a
// file may cost is limited while its library reads it, for no look at the file beforehand tells what that will do.
#pragma once

#include <optional>
#include <string_view>

#include "engine/base/Geometry.h"
#include "engine/draw/SdlCanvas.h"

namespace engine {

// Of a PNG, without unpacking it. None: it's no such file.
std::optional<Size> sizeOfPng(std::string_view bytes);
// PNG, JPEG, BMP and WebP, as SdlTexture::blank has its pixels. Null: it's none of them, broken, or costs too much.
Surface unpackPicture(std::string_view bytes);

}  // namespace engine
