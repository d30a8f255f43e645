// The player's mailbox: what the system writes, and what friends give.
#pragma once

#include "engine/ui/ListView.h"
#include "game/models/mail/MailBoxManager.h"
#include "game/screens/mail/MailListViewItem.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/widgets/CheckBoxGroup.h"

namespace game {

class MailUILayer : public UIBaseLayer {
public:
    MailUILayer();

private:
    enum Tab { System, Friends, Tabs };

    void Start() override;
    void OnDestroy() override;

    void OnFetchMailQueue();
    Tab FirstTab() const;
    void OnTabClick();
    void ShowMails(Tab tab);
    void UpdateMails();
    void checkTheMailsState();

    void OnBtnReceiveClick();
    void receiveMail();

    Tab tab() const { return Tab(m_tabs.open()); }

    km::TabCheckBoxGroup m_tabs{[this](int) { OnTabClick(); }};
    std::array<engine::ListView*, Tabs> m_lists{};
    std::array<std::vector<engine::Own<MailListViewItem>>, Tabs> m_rows;
    std::array<bool, Tabs> m_isShown{};  // as the box is now
    std::array<engine::Node*, Tabs> m_redPoints{};
    engine::Node *m_btnReceive = nullptr, *m_nothing = nullptr;
    bool m_keepsTab = false;  // the player has seen where he is
};

}  // namespace game
