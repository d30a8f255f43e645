// Names in lists. What counts is the width: a letter takes one place, a Chinese character two.
#pragma once

#include <string>
#include <string_view>

namespace game {

struct PlayerOnlineInfo;

int GetUtf8Len(std::string_view text);
std::string CutUtf8Len(std::string_view text, int places);  // whole characters only

std::string nameOf(const PlayerOnlineInfo& player);  // "V10001" while his nick is not known

std::string displayNick(std::string_view nick);  // ten places, and "..." when there is more

}  // namespace game
