// Everybody whom the client has met since it started, each once: the player himself, who sits at his table, friends,
// the names of a list. All others keep user ids, and look here for the rest.
//
//     if (const PlayerOnlineInfo* player = Players::GetInstance().find(uin)) show(player->strDisplayNick);
//
// Records stay where they are until the program ends. PlayerModel.h fills them.
#pragma once

#include <map>
#include <vector>

#include "game/settings/player/PlayerOnlineInfo.h"
#include "game/shared/CXSingleton.h"

namespace game {

class Players : public CXSingleton<Players> {
public:
    Players();
    ~Players();

    std::uint32_t me = 0;  // 0: nobody has logged in

    PlayerOnlineInfo* find(std::uint32_t uin);  // null: never met
    PlayerOnlineInfo& add(std::uint32_t uin);   // met now, if not before
    bool remove(std::uint32_t uin);             // false: never met

private:
    using Known = std::map<std::uint32_t, PlayerOnlineInfo>;
    Known players_;
    std::vector<Known::node_type> removed_;  // whoever still shows them
};

}  // namespace game
