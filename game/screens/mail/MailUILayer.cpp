/*
 * Shows the mailbox with one list for the system's mails and one for those of friends. Start asks
 * the box for its mails, and the notices that follow rebuild the open list, the red points and the
 * button for claiming all. The hidden list is only marked as out of date and is rebuilt when its
 * tab is opened. The first tab is chosen by the code until the player has picked one or the mails
 * have arrived.
 */
#include "game/screens/mail/MailUILayer.h"

#include <algorithm>

#include "game/models/player/PlayerModel.h"
#include "game/notices/Mail.h"
#include "game/notices/Questions.h"
#include "game/screens/mail/MailPopUp.h"
#include "game/shell/screens/EmptyList.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/shell/widgets/Grid.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

constexpr float kPatience = 5;
// Indexed by the layer's own Tab, so the order must match that enum.
constexpr MailTab kTabs[] = {MailTab::System, MailTab::Friends};

MailBoxManager& mailBox() {
    return MailBoxManager::GetInstance();
}

}  // namespace

MailUILayer::MailUILayer()
    : UIBaseLayer({.type = UI_TYPE_MAIL, .popUp = true, .bgNameForSideHide = "Sp_bg"},
                  {.layout = "UI/MailUI/MailLayer.csb",
                   .widgets = {{"ListView_mail_system", &m_lists[System]},
                               {"ListView_mail_friend", &m_lists[Friends]},
                               {"Image_system_red_point", &m_redPoints[System]},
                               {"Image_friend_red_point", &m_redPoints[Friends]},
                               {"Text_haveMailTips", &m_nothing},
                               {"Button_receive", &m_btnReceive, &MailUILayer::OnBtnReceiveClick},
                               {"Node_Tabs", &m_tabs},
                               {"Button_close", &MailUILayer::OnBtnCloseClick}},
                   .notices = {{NOTIFY_MAILQUEUEARRIVED, &MailUILayer::OnFetchMailQueue},
                               {NOTIFY_MAILJIEGUOARRIVED, &MailUILayer::receiveMail},
                               {NOTIFY_ALLMAILSGOODS, &MailUILayer::receiveMail},
                               {NOTIFY_ON_QUESTION, &MailUILayer::checkTheMailsState}}}) {}

void MailUILayer::Start() {
    m_tabs.finishAddBox();
    mailBox().sendRequestToMail();
    // If the box already knows its list, it is shown at once and need not wait for the answer.
    if (mailBox().GetListNews().isKnown) m_tabs.setChecked(FirstTab());
    // Must follow setChecked, whose callback OnTabClick sets this flag. Cleared here, it lets the
    // first answer choose the tab anew, unless the player taps one before that.
    m_keepsTab = false;
    LoadingLayer::ShowLoadingLayer(kPatience);
    PlayerModel::GetInstance().ReqGetCoinDiamond();
}

void MailUILayer::OnDestroy() {
    // Opened mails are screens of their own and would otherwise stay when the mailbox goes.
    closeMails();
}

// --- the lists

void MailUILayer::OnFetchMailQueue() {
    LoadingLayer::HideLoadingLayer();
    // The exchange sets the flag as it reads it, so only the first answer may move the player to
    // another tab; later ones just refresh.
    if (!std::exchange(m_keepsTab, true)) m_tabs.setChecked(FirstTab());
    UpdateMails();
}

// Where something waits, or else where there is something.
MailUILayer::Tab MailUILayer::FirstTab() const {
    if (mailBox().GetUnreadCount(MailTab::System) > 0) return System;
    if (mailBox().GetUnreadCount(MailTab::Friends) > 0) return Friends;
    const auto& mails = mailBox().GetMails();
    // The test for an empty box is needed because all_of is true for no mails at all and would
    // choose Friends. Otherwise one system mail is enough for System.
    return mails.empty() || !std::ranges::all_of(mails, &Mail::isFromFriend) ? System : Friends;
}

void MailUILayer::OnTabClick() {
    m_keepsTab = true;
    for (int i = 0; i < Tabs; ++i) show(m_lists[i], i == tab());
    if (!m_isShown[tab()]) ShowMails(tab());
    checkTheMailsState();
}

void MailUILayer::ShowMails(Tab tab) {
    // Pointers into the box's own list, used only within this call; GetMails must therefore hand
    // out a reference, not a copy.
    std::vector<const Mail*> mails;
    for (const Mail& mail : mailBox().GetMails())
        if (mail.isFromFriend == (tab == Friends)) mails.push_back(&mail);
    auto& rows = m_rows[tab];
    EnsureGridCount(m_lists[tab], rows, int(mails.size()));
    for (std::size_t i = 0; i < mails.size(); ++i) rows[i]->SetData(*mails[i]);
    m_isShown[tab] = true;
}

// The other list follows when it is looked at.
void MailUILayer::UpdateMails() {
    // Marks both lists as out of date; ShowMails then sets the mark again for the open one.
    m_isShown = {};
    ShowMails(tab());
    checkTheMailsState();
}

void MailUILayer::checkTheMailsState() {
    for (int i = 0; i < Tabs; ++i) show(m_redPoints[i], mailBox().GetUnreadCount(kTabs[i]) > 0);
    // The red points cover both tabs, but the button follows the open one, since it claims that
    // tab's mails alone.
    show(m_btnReceive, mailBox().GetUnreadCount(kTabs[tab()]) > 0);
    engine::setEnabled(m_btnReceive, !mailBox().IsClaimingAll());
    // Emptiness is judged by the rows, not the box, so the list must be filled before this runs.
    showWhyEmpty(m_nothing, m_rows[tab()].empty(), mailBox().GetListNews(), textOf("MailNone"));
}

// --- what is in the mails

void MailUILayer::OnBtnReceiveClick() {
    LoadingLayer::ShowLoadingLayer(kPatience);
    mailBox().sendRequestAllMailsGoods(kTabs[tab()]);
}

void MailUILayer::receiveMail() {
    // Serves the answer for one mail and for all of them, and leaves the tab where it is.
    LoadingLayer::HideLoadingLayer();
    UpdateMails();
}

}  // namespace game
