// What is played in a room, who plays there, and who with whom: two on the sides 0 and 2, or four, 0 and 2 against 1
// and 3.
#pragma once

#include <span>

#include "game/board/model/Chess.h"

namespace game {

// Also of room lists.
enum GameRoomType : std::int32_t {
    ROOM_NONE = -1,
    ROOM_SIGUO_ANQI = 0,    // four players; the others' pieces lie face-down
    ROOM_SIGUO_MINGQI = 1,  // four players; all pieces are open
    ROOM_DANTIAO_ANQI = 2,  // two players
    ROOM_FANFAN = 3,        // two players and another game: the flip variant
};

constexpr bool isForTwo(GameRoomType room) {
    return room == ROOM_DANTIAO_ANQI || room == ROOM_FANFAN;
}

inline std::span<const SIDE> sidesOf(GameRoomType room) {
    static constexpr SIDE kTwo[] = {0, 2}, kFour[] = {0, 1, 2, 3};
    return isForTwo(room) ? std::span<const SIDE>(kTwo) : kFour;
}

constexpr SIDE partnerOf(SIDE side) {
    return (side + 2) % SideCount;
}

constexpr bool areFriends(GameRoomType room, SIDE a, SIDE b) {
    return a < SideCount && b < SideCount && (a == b || (!isForTwo(room) && partnerOf(a) == b));
}

}  // namespace game
