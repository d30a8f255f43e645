// What the server tells of a move, in its own coordinates.
#pragma once

#include <optional>
#include <vector>

#include "game/board/model/Chess.h"

namespace game {

enum MOVE_TYPE : std::uint8_t {
    MOVE_PLAIN,   // to an empty cell
    MOVE_TAKES,   // the piece on the target cell is gone
    MOVE_LOSES,   // the mover is gone
    MOVE_LEVELS,  // both are gone
};
constexpr bool losesMover(MOVE_TYPE type) {
    return type == MOVE_LOSES || type == MOVE_LEVELS;
}
constexpr bool takesTarget(MOVE_TYPE type) {
    return type == MOVE_TAKES || type == MOVE_LEVELS;
}

struct MOVE_RESULT {
    static constexpr std::size_t MaxPath = 85;

    WndCell from() const { return {x, y}; }
    WndCell to() const { return {xTo, yTo}; }
    std::vector<WndCell> flags() const {  // to reveal
        std::vector<WndCell> shown;
        if (bShowFromFlag) shown.push_back(FlagFrom);
        if (bShowToFlag) shown.push_back(FlagTo);
        return shown;
    }

    std::uint8_t Flag = 0x5F;
    MOVE_TYPE MoveType = MOVE_PLAIN;     // a type beyond the four changes nothing
    std::optional<SIDE> cCurOrder = {};  // whose turn it is now
    bool bShowFromFlag = false;
    bool bShowToFlag = false;
    std::uint8_t x = 0;
    std::uint8_t y = 0;
    std::uint8_t xTo = 0;
    std::uint8_t yTo = 0;
    WndCell FlagFrom = {};
    WndCell FlagTo = {};
    std::int32_t iSeqID = 0;
    std::vector<WndCell> path = {};  // every cell from the first to the last, at most MaxPath
};

}  // namespace game
