/*
 * Opens a mail in the layer that suits its kind and gives these layers their common parts. The
 * base keeps its own copy of the mail, so an open one stays as it was while the box changes behind
 * it. Confirming claims the mail if it is unread and closes the layer.
 */
#include "game/screens/mail/MailPopUp.h"

#include "game/models/mail/MailBoxManager.h"
#include "game/screens/mail/GameRecordMailUILayer.h"
#include "game/screens/mail/HaveAnnexMailUILayer.h"
#include "game/screens/mail/PureTextMailUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/text/TextUtils.h"

namespace game {

void openMail(const Mail& mail) {
    if (mail.kind == Mail::Text)
        openScreen<PureTextMailUILayer>(mail);
    else if (mail.kind == Mail::WithItems)
        openScreen<HaveAnnexMailUILayer>(mail);
    else
        openScreen<GameRecordMailUILayer>(mail);
}

void closeMails() {
    // The caller need not know which kind is open, so all three types are closed.
    for (const eUIType type : {UI_TYPE_PURE_TEXT_MAIL, UI_TYPE_HAVE_ANNEX_MAIL, UI_TYPE_GAME_RECORD_MAIL})
        UIManager::GetInstance().Close(type);
}

MailPopUp::MailPopUp(eUIType type, Plan plan, const Mail& mail)
    : UIBaseLayer({.type = type, .popUp = true, .replace = true, .bgNameForSideHide = "Sp_bg"},
                  std::move(plan)),
      m_mail(mail) {}

std::string MailPopUp::ShownContent() const {
    constexpr std::size_t kLongest = 600;  // bytes
    constexpr int kBeginning = 200;        // characters
    const std::string& content = m_mail.content;
    // The limit is in bytes, the cut in characters. At three bytes each, 200 Chinese characters
    // are exactly 600 bytes and stay whole; the 201st brings the cut.
    return content.size() <= kLongest ? content : Utils::CutUTF8String(content, kBeginning) + ". . .";
}

void MailPopUp::Confirm(bool paid) {
    // A mail already read is only closed, so its contents are not asked for twice.
    if (m_mail.isUnread) MailBoxManager::GetInstance().sendRequestGoods(m_mail.id, paid);
    Hide();
}

}  // namespace game
