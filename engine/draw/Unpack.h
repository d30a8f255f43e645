// The formats that PictureFile.h knows, each with a file of its own.
#pragma once

#include <string_view>

#include "engine/base/Geometry.h"
#include "engine/draw/SdlCanvas.h"

namespace engine {

// As large as any screen needs, and no larger. Whoever unpacks asks before he makes room for the pixels.
bool isShowable(Size size);

Surface unpackPng(std::string_view bytes);
Surface unpackJpeg(std::string_view bytes);
Surface unpackBmp(std::string_view bytes);
Surface unpackWebp(std::string_view bytes);

}  // namespace engine
