/*
 * Builds the board once from a drawing of its upper half and answers where a step leads. The
 * constructor sets the cell types first and derives the links from them; step() then only looks a
 * link up and computes the neighbour. Links hold both ways, which the engineer's search from its
 * target relies on.
 */
#include "game/flip/board/FFBoardMap.h"

#include <algorithm>
#include <string_view>

namespace game::inline ZankJQFFQ_NAMESPACE {
namespace {

// The upper half; the lower one is its reflection. o road, = railway, C camp, H headquarters
constexpr std::string_view kRows[] = {
    "oHoHo",  //
    "=====",  //
    "=CoC=",  //
    "=oCo=",  //
    "=CoC=",  //
    "=====",
};
constexpr std::string_view kTypes = "o=CH";

constexpr int kLastOfHalf = FFRows / 2 - 1;

// Between the halves, only the railway's three bridges join the rows.
bool isCut(stBoardPos a, stBoardPos b) {
    // Cuts {1, 5} from {1, 6}, but not {2, 5} from {2, 6}.
    return std::min(a.y, b.y) == kLastOfHalf && std::max(a.y, b.y) > kLastOfHalf && a.x % 2 == 1;
}

}  // namespace

std::optional<stBoardPos> GetPosByDirection(eDirection direction, stBoardPos cell) {
    constexpr int kDx[FFDirections] = {0, 1, 1, 1, 0, -1, -1, -1};
    constexpr int kDy[FFDirections] = {-1, -1, 0, 1, 1, 1, 0, -1};
    // A step off the left or upper edge wraps to 255, which onBoard() refuses.
    const stBoardPos next{std::uint8_t(cell.x + kDx[direction]), std::uint8_t(cell.y + kDy[direction])};
    return next.onBoard() ? std::optional(next) : std::nullopt;
}

FFBoardMap::FFBoardMap() {
    for (const stBoardPos cell : FFCells) {
        const int row = std::min<int>(cell.y, FFRows - 1 - cell.y);
        // The place of a sign in kTypes is its eMapNodeType, so both must keep the same order. Row
        // 8 reads as 11 - 8 = 3.
        nodes_[cell.x][cell.y].type = eMapNodeType(kTypes.find(kRows[row][cell.x]));
    }
    // A second pass, because a diagonal needs the type of both its ends.
    for (const stBoardPos cell : FFCells) {
        for (int d = 0; d < FFDirections; ++d) {
            const auto next = GetPosByDirection(eDirection(d), cell);
            const bool isDiagonal = d % 2 == 1;
            nodes_[cell.x][cell.y].links[d] =
                next && (isDiagonal ? isCamp(cell) || isCamp(*next) : !isCut(cell, *next));
        }
    }
}

std::optional<stBoardPos> FFBoardMap::step(stBoardPos cell, eDirection direction) const {
    return at(cell).links[direction] ? GetPosByDirection(direction, cell) : std::nullopt;
}

const FFBoardMap& ffBoardMap() {
    static const FFBoardMap map;
    return map;
}

}  // namespace game::inline ZankJQFFQ_NAMESPACE
