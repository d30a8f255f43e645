// The little pictures in chat texts. A player writes a word for each: "/lrv" is the first of them.
#pragma once

#include <string_view>

namespace game {

int getFaceIndex(std::string_view word);  // -1: no such picture

}  // namespace game
