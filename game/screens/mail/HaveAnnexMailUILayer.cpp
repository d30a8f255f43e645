/*
 * Shows a mail with its text and a row of the things it contains, and claims them at a tap. Start
 * writes the texts and then has ShowItems lay out one cell for each item. Claiming goes through
 * the base class, which sends a request only for an unread mail and then closes the layer.
 */
#include "game/screens/mail/HaveAnnexMailUILayer.h"

#include "game/models/player/DisplayNick.h"
#include "game/screens/mail/MailItemView.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/shell/widgets/Grid.h"

namespace game {

HaveAnnexMailUILayer::HaveAnnexMailUILayer(const Mail& mail)
    : MailPopUp(UI_TYPE_HAVE_ANNEX_MAIL,
                {.layout = "UI/MailUI/Node_Mail_HaveAnnex.csb",
                 .widgets = {{"List_content", &m_content},
                             {"Node_items", &m_items},
                             {"Button_receive", &HaveAnnexMailUILayer::OnBtnReceiveClick},
                             {"Button_close", &HaveAnnexMailUILayer::Hide}}},
                mail) {}

void HaveAnnexMailUILayer::Start() {
    constexpr int kLongestTitle = 30;
    engine::setText(FindChildNode("Text_title"), CutUtf8Len(m_mail.title, kLongestTitle));
    engine::setText(FindChildNode("Text_content"), "    " + ShownContent());
    m_content->refresh();

    ShowItems();
}

// Side by side around the middle; many of them are smaller.
void HaveAnnexMailUILayer::ShowItems() {
    constexpr float kWidth = 664, kStep = 108;
    const int count = int(m_mail.items.size());
    // Up to six items keep the full step of 108. Eight get 664 / 8 = 83, are scaled to about 0.77
    // and stand from -290.5 to 290.5. The lower bound of 1 keeps an empty mail from dividing by
    // zero.
    const float step = std::min(kStep, kWidth / float(std::max(count, 1)));
    EnsureGridCount(m_items, m_cells, count);
    for (int i = 0; i < count; ++i) {
        m_cells[i]->SetData(viewOf(m_mail.items[i]));
        m_cells[i]->setPosition({step * (float(i) - float(count - 1) / 2), 0});
        m_cells[i]->setScale(step / kStep);
    }
}

// Gifts and items go to the account with which the player pays.
void HaveAnnexMailUILayer::OnBtnReceiveClick() {
    // The whole mail is claimed with one request, so a single such item among coins decides the
    // flag for all of them.
    Confirm(std::ranges::any_of(m_mail.items, [](const MailItem& item) {
        return item.kind == MailItem::Gift || item.kind == MailItem::Item;
    }));
}

}  // namespace game
