// What is known of the game at the table beyond the board: whose turn it is, and the battle report. It outlives the
// table, so that the result screens can read it.
#pragma once

#include <array>

#include "game/board/messages/GameEvents.h"

namespace game {

struct GameData {
    bool started = false;  // a game has begun at this table
    GameRoomType roomType = ROOM_NONE;
    std::int32_t roomSubType = 0;
    SIDE sideToMove = 0;
    int kills = 0;  // by the local player
    NOTIFY_SCORE reportScore;
    std::array<std::int32_t, ChessTypes> reportRecord{};  // his kills by type
    int friendRank = 0;                                   // his place among his friends
};

}  // namespace game
