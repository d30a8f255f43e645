/*
 * Puts a friend's state into words: online, in a game, or how long he has been away, in whole
 * days, hours or minutes.
 */
#include "game/screens/friends/FriendState.h"

#include <algorithm>

#include "game/text/StringParser.h"

namespace game {

std::string friendState(const PlayerOnlineInfo& player, std::int64_t now) {
    constexpr std::int64_t kMinute = 60, kHour = 60 * kMinute, kDay = 24 * kHour;
    if (player.iOnlineState == STATE_ONLINE) return textOf("FriendOnline");
    if (player.iOnlineState == STATE_PLAYING) return textOf("FriendInGame");

    const std::int64_t left = std::uint32_t(player.iLastOfflineTime);  // so it lasts beyond 2038
    // Zero, or a time a day or more ahead, counts as unknown and reads as 7 days. A slightly later
    // time gives a negative span, which ends as 1 minute.
    const bool isKnown = left > 0 && left < now + kDay;
    const std::int64_t away = isKnown ? now - left : 7 * kDay;
    if (away >= kDay) return std::to_string(away / kDay) + textOf("FriendOfflineDay");
    if (away >= kHour) return std::to_string(away / kHour) + textOf("FriendOfflineHour");
    return std::to_string(std::max<std::int64_t>(away / kMinute, 1)) + textOf("FriendOfflineMin");
}

}  // namespace game
