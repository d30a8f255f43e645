// Beside the table: the friends whom I can call to it, and the way to those who are not in the game.
#pragma once

#include "engine/ui/ListView.h"
#include "game/screens/friends/FriendInviteListViewItem.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class FriendInviteListUILayer : public UIBaseLayer {
public:
    FriendInviteListUILayer();

private:
    void Start() override;
    void AskWhoIsOnline();
    void UpdateUI();
    void ShowWhyEmpty();
    void ShowMatchRanks();
    void OnBtnInviteZankLRVClick();

    engine::ListView* m_listView = nullptr;
    engine::Node *m_txtOnline = nullptr, *m_txtTotal = nullptr, *m_matchRanks = nullptr, *m_nobody = nullptr;
    std::vector<engine::Own<FriendInviteListViewItem>> m_rows;
};

}  // namespace game
