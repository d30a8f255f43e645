// Names in lists. What counts is the width: a letter takes one place, a Chinese character two.
#pragma once

#include <string>
#include <string_view>

namespace game {

struct PlayerOnlineInfo;

int GetUtf8Len(std::string_view text);
std::string CutUtf8Len(std::string_view text, int places);  // whole characters only

std::string nameOf(const PlayerOnlineInfo& player);  // "V10001" while his nick is not known

// As others have written it, but without what would begin another line: that would read like somebody else's. Nor with
// half a character at its end, where a server has cut it.
std::string oneLine(std::string_view nick);

std::string displayNick(std::string_view nick);  // ten places, and "..." when there is more

}  // namespace game
