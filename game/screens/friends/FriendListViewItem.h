// A row of the friend list: a friend with his state and a gift for him, or somebody who wants to be one.
#pragma once

#include "engine/ui/Panel.h"
#include "game/screens/common/PlayerCard.h"
#include "game/screens/common/Privileges.h"

namespace game {

class FriendListViewItem : public engine::Panel {
public:
    FriendListViewItem();

    void ShowFriend(std::uint32_t uin);
    void ShowApplicant(std::uint32_t uin, std::string_view text);

private:
    void Show(std::uint32_t uin, bool isFriend);
    void UpdateHeadView(std::uint32_t uin);
    void ShowState(const PlayerOnlineInfo* player);
    void OnBtnBgClick();
    bool IsRead();  // false for a moment after each change or press: who is there now was not meant
    void OnBtnSendCoinClick();
    void OnBtnAcceptClick();

    std::uint32_t m_uin = 0;
    double m_readFrom = 0;  // by the stage's time
    PlayerCard m_player;
    engine::Node *m_btnSendCoin = nullptr, *m_btnAccept = nullptr, *m_txtState = nullptr;
    engine::Node* m_txtApplyMsg = nullptr;
    const engine::Own<Privileges> m_privileges = engine::make<Privileges>();
};

}  // namespace game
