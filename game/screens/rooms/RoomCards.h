// The rooms of one kind, each as a card: what is at stake there, and how many play. A touch chooses a room, unless it is
// locked or the player has too few coins.
//
//     m_rooms.emplace(*m_listView, TwoPlayers, "Texture/sg_room_", [this](std::int32_t scene) { ... });
//
// The cards are made after the list's first item. Their pictures have the room's number behind their names, and "lock_"
// before it while the room is locked.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/ListView.h"

namespace game {

struct TPVPMatchCfg;

class RoomCards : public engine::Ref {
public:
    using Chosen = std::function<void(std::int32_t scene)>;
    RoomCards(engine::ListView& list, int roomKind, std::string pictures, Chosen chosen);

    void pause(float seconds) { m_fPause = seconds; }  // after each touch, until the next one counts

private:
    void ShowRoom(engine::Node& card, const TPVPMatchCfg& room);
    void AskWhoPlays() const;
    void OnGetOnlinePlayer();
    void OnRoomClick(std::int32_t scene);
    void WaitForPurse(std::int32_t scene);
    void OnPurse();
    bool CheckCoin(const TPVPMatchCfg& room);

    engine::ListView& m_list;
    const std::string m_pictures;
    const Chosen m_chosen;
    std::vector<std::int32_t> m_scenes;  // of the cards, in their order
    float m_fPause = 0;
    std::int32_t m_wanted = 0;  // the room that waits for his purse
};

}  // namespace game
