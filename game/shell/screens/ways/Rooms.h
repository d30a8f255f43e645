// The lists of rooms and matches, and the rules of their games.
#pragma once

#include <cstdint>

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_SELECT_FIELD, 15)
SCREEN_TYPE(UI_TYPE_MATCH, 16)
SCREEN_TYPE(UI_TYPE_GAME_RULER, 17)
SCREEN_TYPE(UI_TYPE_RULE, 42)
SCREEN_TYPE(UI_TYPE_FANFAN_SELECT_FIELD, 84)
SCREEN_TYPE(UI_TYPE_FAN_FAN_RULE, 105)

struct RoomList {
    std::int32_t roomType = 0;  // GameRoomType
};

namespace ways {

inline constexpr Way<RoomList> Rooms{"SelectFieldUILayer"};
inline constexpr Way<RoomList> FlipRooms{"FanfanSelectFieldUILayer"};
inline constexpr Way<> Match{"MatchUILayer"};
inline constexpr Way<> Rules{"GameRulerUILayer"};  // of the mode whose rooms are shown
inline constexpr Way<> FlipRules{"FanFanRuleLayer"};

}  // namespace ways
}  // namespace game
