// Internet addresses in configuration texts.
#pragma once

#include <cstdint>
#include <string>

namespace SorvGame {

// "1.2.3.4" with its first number in the lowest byte; 0 for what is no address.
std::uint32_t sdk_inet_addr(const std::string& text);

}  // namespace SorvGame
