// What a picture file says of itself in its first bytes, before anybody unpacks it: a few kilobytes can hold a picture that
// fills the memory.
#pragma once

#include <optional>
#include <string_view>

#include "engine/base/Geometry.h"
#include "engine/draw/SdlCanvas.h"

namespace engine {

// PNG, JPEG, BMP and WebP. None: it's no such file.
std::optional<Size> sizeOfPicture(std::string_view bytes);
// As large as any screen needs, and no larger.
bool isShowable(Size size);
// Null: it isn't showable, or would take far longer than a picture of its size does.
Surface unpackPicture(std::string_view bytes);

}  // namespace engine
