/*
 * Strips a text to its digits 0 to 9 before Text gets it, so "1,250" becomes "1250".
 */
#include "engine/ui/DigitLabel.h"

#include <algorithm>
#include <iterator>

namespace engine {

DigitLabel::DigitLabel(std::string_view digits, float fontSize) : Text({}, fontSize) {
    DigitLabel::setText(digits);
}

void DigitLabel::setText(std::string_view text) {
    std::string digits;
    std::ranges::copy_if(text, std::back_inserter(digits), [](char c) { return c >= '0' && c <= '9'; });
    Text::setText(digits);
}

}  // namespace engine
