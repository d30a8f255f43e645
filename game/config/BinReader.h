// The head with which each configuration table begins. It tells how many rows follow, and where.
#pragma once

#include <cstddef>
#include <cstdint>
#include <span>

namespace game {

struct BinReader {
    enum Result { Fine = 0, NoTable = -1, CutOff = -2, NoData = -3, WrongVersion = -4, WrongLength = -5 };
    struct Head {
        std::uint32_t rows = 0;
        std::size_t firstRow = 0;  // offset in the table
        std::size_t rowSize = 0;
    };
    static Result LoadFromMemory(std::span<const std::uint8_t> table, Head& head);
};

}  // namespace game
