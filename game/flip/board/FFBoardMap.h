// The shape of the flip variant's board: what each cell is, and where links lead from it.
//
//     ffBoardMap().isCamp({2, 3})
#pragma once

#include <optional>

#include "game/flip/board/FFChess.h"

namespace game::inline ZankJQFFQ_NAMESPACE {

enum eMapNodeType : std::uint8_t {
    FF_NODE_ROAD,
    FF_NODE_RAILWAY,
    FF_NODE_CAMP,  // a piece on it cannot be attacked, and none stands there at first
    FF_NODE_HEADQUARTERS,
};

// None beyond the edge.
std::optional<stBoardPos> GetPosByDirection(eDirection direction, stBoardPos cell);

class FFBoardMap {
public:
    struct Node {
        eMapNodeType type = FF_NODE_ROAD;
        std::array<bool, FFDirections> links{};  // by eDirection
    };

    FFBoardMap();

    const Node& at(stBoardPos cell) const { return nodes_[cell.x][cell.y]; }
    bool isCamp(stBoardPos cell) const { return at(cell).type == FF_NODE_CAMP; }
    bool isRailway(stBoardPos cell) const { return at(cell).type == FF_NODE_RAILWAY; }

    // One step along a link; none where no link leads that way.
    std::optional<stBoardPos> step(stBoardPos cell, eDirection direction) const;

private:
    std::array<std::array<Node, FFRows>, FFColumns> nodes_;
};

const FFBoardMap& ffBoardMap();

}  // namespace game::inline ZankJQFFQ_NAMESPACE
