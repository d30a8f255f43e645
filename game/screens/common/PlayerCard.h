// Who a player is, on a row, a card or a dialog: his picture with frame and VIP badge, his name and his military rank.
//
//     PlayerCard m_player;                                                  // a member
//     .widgets = {{"Img_Head", &m_player.head}, {"Txt_Name", &m_player.name}, {"Txt_Junxian", &m_player.rank}}
//     const PlayerOnlineInfo* player = m_player.Show(uin);
//
// Of a stranger it shows the number, and asks for the rest if wanted; the owner shows him again on
// NOTIFY_GETRANKHEADURL_SUCCESS.
#pragma once

#include "engine/scene/Node.h"
#include "game/settings/player/PlayerOnlineInfo.h"

namespace game {

class VipLevelNode;

class PlayerCard {
public:
    enum class Stranger { Leave, Ask };
    const PlayerOnlineInfo* Show(std::uint32_t uin, Stranger stranger = Stranger::Leave);  // null: a stranger

    engine::Node *head = nullptr, *name = nullptr, *rank = nullptr;

private:
    void showFrame(std::int32_t item);

    engine::Node* m_frame = nullptr;
    VipLevelNode* m_vip = nullptr;
};

// "[少校]", for the better of what he has in both games.
std::string militaryRank(const PlayerOnlineInfo& player);

// His membership of the messaging service, for who has come by it; hidden when he has none.
void showMembership(engine::Node* badge, const PlayerOnlineInfo* player);
bool offersMembership();

}  // namespace game
