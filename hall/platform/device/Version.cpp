#include "hall/platform/device/Version.h"

#include <array>
#include <cstdlib>
#include <sstream>

std::uint32_t versionToUint(const std::string& version) {
    std::istringstream pieces(version);
    std::array<std::uint32_t, 3> parts{};
    std::string piece;
    for (std::uint32_t& part : parts)
        if (std::getline(pieces, piece, '.')) part = std::uint32_t(std::strtol(piece.c_str(), nullptr, 10));
    return parts[0] << 24 | (parts[1] & 0xFF) << 16 | (parts[2] & 0xFFFF);
}
