// URL coding of texts: letters and digits stand for themselves, every other byte is "%" and two digits.
#pragma once

#include <string>
#include <string_view>

namespace ZKGPlatform {

std::string URLEncode(std::string_view text);

// "+" is read as a space. A "%" without two characters behind it stays.
std::string URLDecode(std::string_view text);

}  // namespace ZKGPlatform
