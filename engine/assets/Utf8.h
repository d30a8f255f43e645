// Reading UTF-8 a character at a time.
#pragma once

#include <string_view>

namespace engine {

inline constexpr char32_t kNoCharacter = 0xFFFD;

// Takes the first character off a text that isn't empty. A byte that belongs to none is taken alone and reads
// as `kNoCharacter`.
char32_t takeCharacter(std::string_view& text);

}  // namespace engine
