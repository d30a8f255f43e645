#include "hall/platform/text/Address.h"

#include <arpa/inet.h>

namespace SorvGame {

std::uint32_t sdk_inet_addr(const std::string& text) {
    std::array<std::uint8_t, 4> parts{};
    if (inet_pton(AF_INET, text.c_str(), parts.data()) != 1) return 0;
    return parts[0] | parts[1] << 8 | parts[2] << 16 | std::uint32_t{parts[3]} << 24;
}

}  // namespace SorvGame
