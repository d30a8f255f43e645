/*
 * Checks the head of a table against the size of the whole table, and writes `head` only when all
 * checks have passed.
 */
#include "game/config/BinReader.h"

#include "game/config/ReadBuffer.h"

namespace game {
namespace {

constexpr std::size_t kHeadSize = 140;
constexpr std::size_t kOffsets = 132;
constexpr std::int32_t kVersion = 7;

}  // namespace

BinReader::Result BinReader::LoadFromMemory(std::span<const std::uint8_t> table, Head& head) {
    if (!table.data()) return NoData;
    if (table.size() < kHeadSize) return WrongVersion;

    std::int32_t magic = 0, version = 0, offset = 0, more = 0;
    std::uint32_t rowSize = 0, rows = 0;
    ReadBuffer(table).value(magic).value(version).value(rowSize).value(rows);
    ReadBuffer(table.subspan(kOffsets)).value(offset).value(more);
    if (version != kVersion) return WrongVersion;

    // Added in 64 bits, so that two large numbers can't wrap round to an offset that looks right.
    const std::int64_t firstRow = std::int64_t{offset} + more;
    if (firstRow < 0 || firstRow > std::int64_t(table.size())) return WrongLength;
    // The rows must fill the rest exactly: 170 bytes with the first row at 140 leave 30, which is
    // 3 rows of 10.
    if (table.size() - firstRow != std::uint64_t{rowSize} * rows) return WrongLength;
    head = {rows, std::size_t(firstRow), rowSize};
    return Fine;
}

}  // namespace game
