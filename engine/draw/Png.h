// A picture of the screen, written between two frames: SDL_image takes five times as long.
#pragma once

#include <SDL_surface.h>

#include <string>

namespace engine {

bool savePng(const SDL_Surface& picture, const std::string& path);  // of SDL_PIXELFORMAT_RGB24

}  // namespace engine
