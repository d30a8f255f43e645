// Who is logged in to the hall, and with which keys. The hall's bridge writes it, its protocols read it.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

namespace SorvGame {

struct ZKGLoginInfo {
    static constexpr std::size_t kMaxSignature = 256;

    std::uint32_t uin = 0;
    std::vector<std::uint8_t> signature;  // at most kMaxSignature bytes
    std::array<std::uint8_t, 16> cryptKey{};

    // The session of this process. Assign {} to forget it.
    static ZKGLoginInfo& GetInstance();

    // Random letters and digits that nobody takes for one another: no L, O, l, o, 0 and 1.
    static std::string RandStr(std::size_t length);
    static int HexCharToInt(char c);  // lower-case digits only; 0 for what is none
};

}  // namespace SorvGame
