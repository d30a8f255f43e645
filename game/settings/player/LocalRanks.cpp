/*
 * Keeps a limited set of player ids whose pictures and names are remembered. The data itself lives
 * in Players; here are only the ids, so each lookup goes through both. The setters register an id
 * before they write, and the reset forgets all ids and deletes downloaded pictures.
 */
#include "game/settings/player/LocalRanks.h"

#include <algorithm>

#include "engine/assets/Files.h"
#include "game/log/Log.h"

namespace game {
namespace {

constexpr std::size_t kMost = 1000;

// Others have pictures of the game itself.
bool isDownloaded(const std::string& picture) {
    // A path that starts in the writable folder could still leave it through "..", and its file
    // would then be deleted by the reset.
    return picture.starts_with(engine::files().writable()) && picture.find("..") == picture.npos;
}

}  // namespace

const PlayerOnlineInfo& LocalRanks::find(std::uint32_t uin) const {
    // Shared by all failed lookups, so callers get a valid reference with empty fields instead of
    // null.
    static const PlayerOnlineInfo kNobody;
    const PlayerOnlineInfo* player = isHaveLocalUIN(uin) ? Players::GetInstance().find(uin) : nullptr;
    return player ? *player : kNobody;
}

PlayerOnlineInfo* LocalRanks::keep(std::uint32_t uin) {
    // An id already kept is accepted even when all 1000 places are taken; only new ones are turned
    // away. 0 is refused in either case.
    if (uin != 0 && (isHaveLocalUIN(uin) || kept_.size() < kMost)) {
        kept_.insert(uin);
        return &Players::GetInstance().add(uin);
    }
    note("LocalRanks: no room for " + std::to_string(uin));
    return nullptr;
}

void LocalRanks::setLocalRankInfo(std::uint32_t uin, const std::string& headFile) {
    if (PlayerOnlineInfo* player = keep(uin)) player->strFacePath = headFile;
}
void LocalRanks::setLocalRankInfoNick(std::uint32_t uin, const std::string& nick) {
    if (PlayerOnlineInfo* player = keep(uin)) player->strNickName = nick;
}

bool LocalRanks::has(std::string PlayerOnlineInfo::*field, const std::string& value) const {
    return std::ranges::any_of(kept_, [&](std::uint32_t uin) { return find(uin).*field == value; });
}
bool LocalRanks::isNeedSetHeadToLocal(const std::string& headFile) const {
    return !has(&PlayerOnlineInfo::strFacePath, headFile);
}
bool LocalRanks::isNeedSetNickToLocal(const std::string& nick) const {
    return !has(&PlayerOnlineInfo::strNickName, nick);
}

void LocalRanks::resetALLLocalRankInfo() {
    // The set is emptied first and the loop runs over the old ids. Pictures that weren't
    // downloaded keep both file and path, and nicknames stay as they are.
    for (const std::uint32_t uin : std::exchange(kept_, {})) {
        PlayerOnlineInfo* player = Players::GetInstance().find(uin);
        if (!player || !isDownloaded(player->strFacePath)) continue;
        engine::files().remove(player->strFacePath);
        player->strFacePath.clear();
    }
}

}  // namespace game
