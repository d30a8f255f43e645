// The player's friends: those at his messaging service, those made in the game, and who wants to be one.
#pragma once

#include "engine/ui/ListView.h"
#include "game/notices/Friends.h"
#include "game/screens/friends/FriendListViewItem.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

// Declaring it is enough, as it is used here only by reference.
struct CoinsSent;

class FriendUILayer : public UIBaseLayer {
public:
    FriendUILayer();

private:
    // The order counts: the number of the open box is cast straight to a Tab. Tabs is no tab but
    // their count, and sizes the arrays below.
    enum Tab { ServiceFriends, GameFriends, Applications, Tabs };

    void Start() override;
    void OnTabClick(Tab tab);
    Tab tab() const { return Tab(m_tabs.open()); }

    void UpdateUI();
    void ShowRows();
    void ShowWhyEmpty();
    void OnQuestion();
    std::vector<std::uint32_t> GetPlayers() const;
    void OnUpdateSendCoin();
    void ReqCurTabInfoList();
    void OnSendCoinCallBack(const CoinsSent& answer);
    void OnAllAccRejHide();

    void OnAddFriendClick();

    // The callback turns the box's index into a Tab, so the boxes must stand in the order of the
    // enum.
    km::TabCheckBoxGroup m_tabs{[this](int tab) { OnTabClick(Tab(tab)); }};
    std::array<engine::ListView*, Tabs> m_lists{};
    // Each tab keeps its own rows, so changing tabs doesn't refill another's.
    std::array<std::vector<engine::Own<FriendListViewItem>>, Tabs> m_rows;
    // Compared by ShowRows with the new players to see whether a row may have changed hands.
    std::array<std::vector<std::uint32_t>, Tabs> m_shown;  // who stands in them
    engine::Node *m_btnAllAccept = nullptr, *m_btnAllReject = nullptr, *m_count = nullptr;
    engine::Node *m_txtCurNum = nullptr, *m_txtFullTips = nullptr, *m_nothing = nullptr;
};

}  // namespace game
