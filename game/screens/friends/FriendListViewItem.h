// A row of the friend list: a friend with his state and a gift for him, or somebody who wants to be one.
#pragma once

#include "engine/ui/Panel.h"
#include "game/screens/common/PlayerCard.h"
#include "game/screens/common/Privileges.h"
#include "game/screens/friends/ReadingTime.h"

namespace game {

class FriendListViewItem : public engine::Panel {
public:
    FriendListViewItem();

    void ShowFriend(std::uint32_t uin);
    void ShowApplicant(std::uint32_t uin, std::string_view text);
    void ReadAnew() { m_reading.begin(); }  // somebody else may stand under the finger now

private:
    void Show(std::uint32_t uin, bool isFriend);
    void UpdateHeadView(std::uint32_t uin);
    void ShowState(const PlayerOnlineInfo* player);
    void OnBtnBgClick();
    void OnBtnSendCoinClick();
    void OnBtnAcceptClick();

    std::uint32_t m_uin = 0;
    ReadingTime m_reading;
    PlayerCard m_player;
    engine::Node *m_btnSendCoin = nullptr, *m_btnAccept = nullptr, *m_txtState = nullptr;
    engine::Node* m_txtApplyMsg = nullptr;
    const engine::Own<Privileges> m_privileges = engine::make<Privileges>();
};

}  // namespace game
