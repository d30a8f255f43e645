// A player whom I may like, and the way to ask him for friendship.
#pragma once

#include "engine/ui/Panel.h"
#include "game/screens/common/PlayerCard.h"

namespace game {

class FriendAddListViewItem : public engine::Panel {
public:
    FriendAddListViewItem();
    void SetData(std::uint32_t uin);

private:
    void InitView();
    void SetBtnTxtState();

    std::uint32_t m_uin = 0;
    PlayerCard m_player;
    engine::Node* m_btnApply = nullptr;
};

}  // namespace game
