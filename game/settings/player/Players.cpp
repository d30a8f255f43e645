#include "game/settings/player/Players.h"

namespace game {

Players::Players() = default;
Players::~Players() = default;

PlayerOnlineInfo* Players::find(std::uint32_t uin) {
    const auto player = players_.find(uin);
    return player == players_.end() ? nullptr : &player->second;
}

PlayerOnlineInfo& Players::add(std::uint32_t uin) {
    PlayerOnlineInfo& player = players_[uin];
    player.dwUin = uin;
    return player;
}

bool Players::remove(std::uint32_t uin) {
    auto player = players_.extract(uin);
    if (!player) return false;
    removed_.push_back(std::move(player));
    return true;
}

}  // namespace game
