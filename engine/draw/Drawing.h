// The game's own drawings as the build packs them: bare pixels, pressed so that a phone opens them ten times faster than
// a PNG. Each comes in two sizes; the picture beside them is the one that the game knows by name:
//
//     coin.png   coin@1x.pixels   coin@2x.pixels
#pragma once

#include <string>
#include <string_view>

#include "engine/draw/SdlCanvas.h"

namespace engine {

std::string packDrawing(const SDL_Surface& picture);
// Opened band by band: a phone has no room for a large one twice. Null when it is broken.
Uploaded uploadDrawing(SDL_Renderer& to, std::string_view file);

}  // namespace engine
