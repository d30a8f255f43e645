// The little pictures in chat texts. A player writes a word for each: "/lrv" is the first of them.
#pragma once

#include <string_view>

namespace game {

int getFaceIndex(std::string_view word);  // -1: no such picture

// The longest word that a text begins with: of "/lrvabc" the first four letters.
struct ChatFace {
    int index = -1;
    std::size_t length = 0;
};
ChatFace getFaceIndexByFaceWord(std::string_view text);

}  // namespace game
