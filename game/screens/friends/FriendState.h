// What a friend is doing, in words: "在线", "游戏中", "3小时前在线".
#pragma once

#include <string>

#include "game/settings/player/PlayerOnlineInfo.h"

namespace game {

enum OnlineState { STATE_ONLINE = 1, STATE_PLAYING = 2 };  // any other: away

std::string friendState(const PlayerOnlineInfo& player, std::int64_t now);

}  // namespace game
