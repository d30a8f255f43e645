// A mail that is open. There are three kinds of them, which read in their own ways:
//
//     openMail(mail);
//     closeMails();
#pragma once

#include "game/models/mail/Mail.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

void openMail(const Mail& mail);
void closeMails();

class MailPopUp : public UIBaseLayer {
protected:
    MailPopUp(eUIType type, Plan plan, const Mail& mail);
    std::string ShownContent() const;  // the beginning of a very long one

    // The player has read it, and gets what is in it. `paid` as in MailBoxManager.h.
    void Confirm(bool paid = false);

    const Mail m_mail;
};

}  // namespace game
