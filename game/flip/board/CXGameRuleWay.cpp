/*
 * Finds and checks the ways pieces take. Both forms of CanMoveChess() first settle the turn and
 * the encounter; then one searches for a way and the other walks the one it is given. The search
 * takes a single link when either end is off the railway, a straight run for ordinary pieces on
 * it, and a breadth-first search for engineers. Nothing here changes the board.
 */
#include <algorithm>

#include "game/flip/board/CXGameRule.h"

namespace game::inline ZankJQFFQ_NAMESPACE {
namespace {

int signOf(int number) {
    return (number > 0) - (number < 0);
}

// Roughly: by the signs of the way in columns and rows.
eDirection directionTo(stBoardPos from, stBoardPos to) {
    // The sign in columns picks the line, the sign in rows the entry: {0, 3} to {1, 1} has signs 1
    // and -1, so up-right. The centre stands for equal cells, which have no direction.
    constexpr eDirection kBySigns[3][3] = {
        // up, level, down
        {FF_DIR_UP_LEFT, FF_DIR_LEFT, FF_DIR_DOWN_LEFT},
        {FF_DIR_UP, FF_DIR_UP, FF_DIR_DOWN},
        {FF_DIR_UP_RIGHT, FF_DIR_RIGHT, FF_DIR_DOWN_RIGHT},
    };
    return kBySigns[1 + signOf(to.x - from.x)][1 + signOf(to.y - from.y)];
}

// An engineer turns as little away from its target as it can.
constexpr int kTurns[FFDirections] = {0, -1, 1, -2, 2, -3, 3, 4};

// Adding FFDirections keeps the sum from going negative: 0 turned by -1 gives 7.
constexpr eDirection turned(eDirection direction, int by) {
    return eDirection((direction + by + FFDirections) % FFDirections);
}

}  // namespace

std::optional<FFPath> CXGameRule::CanMoveChess(stBoardPos from, stBoardPos to) const {
    // to.onBoard() comes first because ChessNodeVS() indexes the board with it; CanSelectChess()
    // does the same for from.
    if (!to.onBoard() || !CanSelectChess(from) || ChessNodeVS(from, to) == FF_VS_FORBIDDEN)
        return std::nullopt;
    FFPath path = searchPath(from, to);
    return path.empty() ? std::nullopt : std::optional(path);
}

bool CXGameRule::CanMoveChess(stBoardPos from, stBoardPos to, std::span<const eDirection> path) const {
    if (path.empty() || !to.onBoard() || !CanSelectChess(from) || ChessNodeVS(from, to) == FF_VS_FORBIDDEN)
        return false;
    const bool mayTurn = at(from).nType == FF_CHESS_ENGINEER;
    stBoardPos cell = from;
    for (const eDirection direction : path) {
        // The mover itself stands on from, so that cell is exempt. An occupied to is never tested
        // here, as ChessNodeVS() has already judged it.
        if (cell != from && at(cell).bExist) return false;
        if (path.size() > 1 && (!ffBoardMap().isRailway(cell) || (!mayTurn && direction != path.front())))
            return false;
        const auto next = ffBoardMap().step(cell, direction);
        if (!next) return false;
        cell = *next;
    }
    return cell == to;
}

std::vector<stBoardPos> CXGameRule::GetAllCanMovePos(stBoardPos from) const {
    std::vector<stBoardPos> cells;
    if (m_nGameState != FF_STATE_RESOLVED || !from.onBoard() || !isMovable(from)) return cells;
    std::ranges::copy_if(FFCells, std::back_inserter(cells), [this, from](stBoardPos to) {
        return to != from && ChessNodeVS(from, to) != FF_VS_FORBIDDEN && !searchPath(from, to).empty();
    });
    return cells;
}

FFPath CXGameRule::searchPath(stBoardPos from, stBoardPos to) const {
    const FFBoardMap& map = ffBoardMap();
    const eDirection direction = directionTo(from, to);
    // Two railway cells go by rail even when side by side: {1, 5} and {1, 6} have no link, so an
    // engineer needs 3 steps.
    if (!map.isRailway(from) || !map.isRailway(to))
        return map.step(from, direction) == to ? FFPath{direction} : FFPath{};
    return at(from).nType == FF_CHESS_ENGINEER ? searchRailway(from, to)
                                               : searchStraight(from, to, direction);
}

bool CXGameRule::isFreeRailway(stBoardPos cell) const {
    return ffBoardMap().isRailway(cell) && !at(cell).bExist;
}

FFPath CXGameRule::searchStraight(stBoardPos from, stBoardPos to, eDirection direction) const {
    FFPath path;
    for (auto cell = ffBoardMap().step(from, direction); cell; cell = ffBoardMap().step(*cell, direction)) {
        path.push_back(direction);
        // Tested before isFreeRailway(), since the target may hold an enemy.
        if (*cell == to) return path;
        if (!isFreeRailway(*cell)) break;
    }
    return {};
}

// The shortest way. The steps that are left are counted from its end, so that each cell on it knows where to go on.
FFPath CXGameRule::searchRailway(stBoardPos from, stBoardPos to) const {
    // No shortest way has as many steps as there are cells, so this can't be mistaken for a
    // distance.
    constexpr int kNever = FFCells.size();
    std::array<std::array<int, FFRows>, FFColumns> left;
    for (auto& column : left) column.fill(kNever);
    auto leftAt = [&left](stBoardPos cell) -> int& { return left[cell.x][cell.y]; };

    std::vector<stBoardPos> reached = {to};
    leftAt(to) = 0;
    // The list grows during the loop, hence the index, and cell is a copy because push_back may
    // move the elements.
    for (std::size_t k = 0; k < reached.size(); ++k) {
        const stBoardPos cell = reached[k];
        for (int d = 0; d < FFDirections; ++d) {
            const auto next = ffBoardMap().step(cell, eDirection(d));
            // The engineer occupies from, so it has to be let through explicitly.
            if (!next || leftAt(*next) != kNever || !(*next == from || isFreeRailway(*next))) continue;
            leftAt(*next) = leftAt(cell) + 1;
            if (*next != from) reached.push_back(*next);
        }
    }
    if (leftAt(from) == kNever) return {};

    FFPath path;
    // The count falls by 1 with each step, so the loop ends. Where several neighbours are equally
    // near the end, the order of kTurns decides: least turn first, and left before right.
    for (stBoardPos cell = from; cell != to;) {
        const eDirection ahead = directionTo(cell, to);
        for (const int turn : kTurns) {
            const auto next = ffBoardMap().step(cell, turned(ahead, turn));
            if (!next || leftAt(*next) != leftAt(cell) - 1) continue;
            path.push_back(turned(ahead, turn));
            cell = *next;
            break;
        }
    }
    return path;
}

}  // namespace game::inline ZankJQFFQ_NAMESPACE
