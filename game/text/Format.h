// Puts values into a text that came from a file:
//
//     fill("%s在第%d步认输", {name, 12})
//
// Each place ("%s", "%d", "%02d", "%.1f") takes the next value, and "%%" is a percent sign. The value alone
// says how it is read, so a text that asks for more values or other kinds does no harm: places without a value
// stay as they are.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "hall/platform/text/Placeholders.h"

namespace game {

using ZKGPlatform::PlaceholderValue;

std::string fill(std::string_view text, std::initializer_list<PlaceholderValue> values);

}  // namespace game
