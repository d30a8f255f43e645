// The logging service's way to the device's own log. Any thread may print.
#pragma once

#include <string_view>

namespace ZKGPlatform {

class ZKGConsole {
public:
    static void Print(std::string_view text);  // one entry of at most 4095 bytes
};

}  // namespace ZKGPlatform
