/*
 * Fills one row of the mail list and answers a tap on it. SetData can be called again for another
 * mail, so it sets the visibility of each optional part anew. The row keeps the mail's id and the
 * friend's number but not the mail itself; a tap looks the mail up in the box again. A system mail
 * then opens in its own layer, while an unread one from a friend is claimed on the spot.
 */
#include "game/screens/mail/MailListViewItem.h"

#include <ctime>

#include "base/Utf8.h"
#include "game/models/mail/MailBoxManager.h"
#include "game/notices/Players.h"
#include "game/screens/mail/MailItemView.h"
#include "game/screens/mail/MailPopUp.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/widgets/Plan.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

// As much of it as fits into the width of the reference text, in the label's letters.
void showCut(engine::Text& label, std::string_view text, std::string_view reference) {
    const engine::TextStyle& style = label.style();
    // The reference is the key of a text whose measured width stands for the room in the row; the
    // label's own size is not asked.
    const float room = engine::measureText(textOf(reference), style).width;
    std::string_view rest = text;
    while (!rest.empty()) {
        // The length before the next character is taken. If that character makes the text too
        // wide, the cut falls here, between characters and never inside one: with three-byte
        // letters, when the second no longer fits, 3 bytes are kept. The dots are not part of the
        // measured width.
        const std::size_t fits = text.size() - rest.size();
        base::takeUtf8(rest);
        const std::string_view begin = text.substr(0, text.size() - rest.size());
        if (engine::measureText(begin, style).width > room)
            return label.setText(std::string(text.substr(0, fits)) + "...");
    }
    label.setText(text);
}

// A row has room for two lines.
std::string_view firstLines(std::string_view text) {
    const std::size_t first = text.find('\n');
    // "a\nb\nc" gives "a\nb". With a single line break the second search finds nothing, and substr
    // then returns the whole text.
    return first == text.npos ? text : text.substr(0, text.find('\n', first + 1));
}

std::string dayOf(std::int64_t date) {
    const std::time_t time = date;
    char day[8];
    // The day is reckoned in UTC, so 86400 gives "01-02". Five characters and the closing zero fit
    // into the eight bytes.
    return {day, std::strftime(day, sizeof day, "%m-%d", std::gmtime(&time))};
}

}  // namespace

MailListViewItem::MailListViewItem() {
    build(*this, {.layout = "UI/MailUI/Node_MailItem.csb",
                  .widgets = {{"Button_bg", &MailListViewItem::OnMailItemClick},
                              {"Image_read_icon", &m_imgEnvelope},
                              {"Sp_head", &m_spHead},
                              {"Image_head", &m_sender.head},
                              {"Text_title", &m_txtTitle},
                              {"Text_content", &m_txtContent},
                              {"Text_date", &m_txtDate},
                              {"Image_gift_bg", &m_gift},
                              {"Image_gift", &m_imgGift},
                              {"Text_gift_num", &m_txtGiftNum}},
                  .notices = {{NOTIFY_GETRANKHEADURL_SUCCESS,
                               [this](const HeadPicture& head) { UpdateFriendHeadSprite(head.uin); }}}});
}

void MailListViewItem::SetData(const Mail& mail) {
    m_id = mail.id;
    // Zero marks a system mail, so a row that showed a friend before no longer reacts to that
    // friend's picture.
    m_friend = mail.isFromFriend ? mail.friendUin : 0;
    show(m_imgEnvelope, !mail.isFromFriend);
    show(m_spHead, mail.isFromFriend);
    engine::setText(m_txtDate, dayOf(mail.date));
    ShowGift(mail);
    mail.isFromFriend ? ShowFriendMail(mail) : ShowSystemMail(mail);
}

void MailListViewItem::ShowSystemMail(const Mail& mail) {
    engine::setPicture(m_imgEnvelope,
                       mail.isUnread ? "AtlasCommon/sp_ic_youjian.png" : "AtlasCommon/sp_ic_youjian_02.png");
    showCut(*m_txtTitle, mail.title, "kuandu0");
    // A game's row is put together from its record, which must be there for this kind, and not
    // from the mail's text.
    if (mail.kind == Mail::GameRecord)
        m_txtContent->setText(sceneOf(*mail.game) + "-" + outcomeOf(*mail.game));
    else
        showCut(*m_txtContent, firstLines(mail.content), "kuandu1");
}

void MailListViewItem::ShowFriendMail(const Mail& mail) {
    // Only the first item counts in a friend's mail; without one the text says 0.
    const int count = mail.items.empty() ? 0 : mail.items[0].count;
    m_sender.Show(mail.friendUin, PlayerCard::Stranger::Ask);
    showCut(*m_txtTitle, mail.friendName, "kuandu0");
    m_txtContent->setText(textOf("mail_friendsTime") + std::to_string(count) + textOf("jiangli_jinbi"));
}

void MailListViewItem::ShowGift(const Mail& mail) {
    const bool hasGift = !mail.items.empty() &&
                         (mail.isFromFriend || mail.kind == Mail::WithItems || mail.kind == Mail::GameRecord);
    show(m_gift, hasGift);
    // Must come before the first item is read, since the list may be empty. The first item alone
    // stands for the gift, however many there are.
    if (!hasGift) return;
    const ItemView gift = viewOf(mail.items[0]);
    engine::setPicture(m_imgGift, itemPicture(gift.id));
    engine::setText(m_txtGiftNum, gift.text);
}

void MailListViewItem::UpdateFriendHeadSprite(std::uint32_t uin) {
    // The notice reaches the row for any player's picture, so others are ignored. The test for 0
    // keeps system rows out, whose friend number is 0 too.
    if (uin == m_friend && uin != 0) m_sender.Show(uin);
}

void MailListViewItem::OnMailItemClick() {
    MailBoxManager& box = MailBoxManager::GetInstance();
    const Mail* mail = box.GetMail(m_id);
    // The box may have dropped the mail since the row was filled.
    if (!mail) return;
    if (!mail->isFromFriend) return openMail(*mail);
    // A friend's mail has no layer to open, so once it is read a tap does nothing.
    if (!mail->isUnread) return;
    LoadingLayer::ShowLoadingLayer(5);
    box.sendRequestGoods(m_id);
}

}  // namespace game
