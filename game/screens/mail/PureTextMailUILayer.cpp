/*
 * Fills the screen of a plain text mail with its shortened title and, below an opening line from
 * the text table, its indented content.
 */
#include "game/screens/mail/PureTextMailUILayer.h"

#include "game/shell/screens/ways/Mail.h"
#include "game/text/StringParser.h"
#include "hall/platform/text/Utf8.h"

namespace game {

PureTextMailUILayer::PureTextMailUILayer(const Mail& mail)
    : MailPopUp(UI_TYPE_PURE_TEXT_MAIL,
                {.layout = "UI/MailUI/Node_Mail_PureText.csb",
                 .widgets = {{"List_content", &m_content},
                             {"Button_ok", [this] { Confirm(); }},
                             {"Button_close", &PureTextMailUILayer::Hide}}},
                mail) {}

void PureTextMailUILayer::Start() {
    // The limit counts bytes, but characters stay whole: twelve characters of three bytes each are
    // cut to ten.
    constexpr std::size_t kLongestTitle = 30;
    engine::setText(FindChildNode("Text_title"), ZKGPlatform::CutUtf8(m_mail.title, kLongestTitle));
    engine::setText(FindChildNode("Text_content"), textOf("mail_chenghu") + "\n    " + ShownContent());
    // Comes last, so that the list is refreshed with the new texts in place.
    m_content->refresh();
}

}  // namespace game
