// A move in ten bytes, as the server writes it at the head of its message and in the record of a game. Its path and its
// number are not among them.
#pragma once

#include <span>

#include "game/board/model/MoveResult.h"

namespace game {

inline constexpr std::size_t kMoveRecordSize = 10;

inline MOVE_RESULT readMoveRecord(std::span<const std::uint8_t, kMoveRecordSize> bytes) {
    const std::uint8_t bits = bytes[1], order = bits >> 3 & 7;
    return {
        .Flag = bytes[0],
        .MoveType = MOVE_TYPE(bits & 7),
        .cCurOrder = order < SideCount ? std::optional<SIDE>(order) : std::nullopt,
        .bShowFromFlag = (bits & 0x40) != 0,
        .bShowToFlag = (bits & 0x80) != 0,
        .x = bytes[2],
        .y = bytes[3],
        .xTo = bytes[4],
        .yTo = bytes[5],
        .FlagFrom = {bytes[6], bytes[7]},
        .FlagTo = {bytes[8], bytes[9]},
    };
}

}  // namespace game
