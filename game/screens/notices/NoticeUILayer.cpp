/*
 * Opens one of two notices, each with its own screen type and scene file, and closes it by the
 * button or a key. Only the latest one has its text filled in from LoginModel.
 */
#include "game/screens/notices/NoticeUILayer.h"

#include "game/models/LoginModel.h"
#include "game/shell/screens/ways/Mail.h"

namespace game {

// Any kind other than Latest is taken as the login notice.
NoticeUILayer::NoticeUILayer(int kind)
    : UIBaseLayer({.type = kind == Latest ? UI_TYPE_NOTICE : UI_TYPE_LOGIN_NOTICE,
                   .popUp = true,
                   .replace = true,
                   .bgNameForSideHide = "Sp_bg"},
                  {.layout = kind == Latest ? "UI/MessageBox/NoticeLayer.csb"
                                            : "UI/MessageBox/LoginNoticeLayer.csb",
                   .widgets = {{"List_content", &m_content}, {"Button_ok", &NoticeUILayer::Hide}}}),
      m_kind(kind) {}

void NoticeUILayer::Start() {
    if (m_kind != Latest) return;
    const LoginNotice& notice = LoginModel::GetInstance().GetNotice();
    engine::setText(FindChildNode("TextHeader"), notice.header);
    engine::setText(FindChildNode("TextContent"), notice.content);
    // The list is refreshed after the texts are set, so that it reckons with their new size.
    m_content->refresh();
}

bool NoticeUILayer::OnKeyReleased(int) {
    Hide();
    return true;
}

}  // namespace game
