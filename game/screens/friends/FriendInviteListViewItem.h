// A friend whom I can call to my table.
#pragma once

#include "engine/ui/Panel.h"
#include "game/screens/common/PlayerCard.h"
#include "game/screens/friends/ReadingTime.h"

namespace game {

class FriendInviteListViewItem : public engine::Panel {
public:
    FriendInviteListViewItem();
    void SetData(std::uint32_t uin);
    void OnShowReject();  // he has declined: the word alone

private:
    void InitView();
    void ShowRank(const PlayerOnlineInfo& player);
    void ShowState(const PlayerOnlineInfo& player);
    void OnBtnInviteClick();

    std::uint32_t m_uin = 0;
    ReadingTime m_reading;
    PlayerCard m_player;
    engine::Node *m_txtState = nullptr, *m_btnInvite = nullptr;
    engine::Node *m_txtMatchRank = nullptr, *m_imgMatchRank = nullptr;
};

}  // namespace game
