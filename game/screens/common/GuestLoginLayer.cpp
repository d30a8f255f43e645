#include "game/screens/common/GuestLoginLayer.h"

#include "game/text/StringParser.h"

namespace game {

GuestLoginLayer::GuestLoginLayer(bool firstLine)
    : UIBaseLayer({.type = UI_TYPE_GUEST_LOGIN, .popUp = true, .replace = true},
                  {.layout = "UI/MessageBox/GuestLoginLayer.csb",
                   .widgets = {{"btn_cancel", &GuestLoginLayer::Hide},
                               {"btn_login_lrv", &GuestLoginLayer::OnBtnLRVLoginClick},
                               {"btn_login_zank", &GuestLoginLayer::OnBtnZankLoginClick}}}),
      m_bFirstLine(firstLine) {}

void GuestLoginLayer::Start() {
    engine::show(FindChildNode("Text_tips_0"), m_bFirstLine);
    engine::setText(FindChildNode("Text_tips_1"), textOf("ChangeTips1"));
}

void GuestLoginLayer::ChangeTo(const engine::Notice<>& logout) {
    Hide();
    engine::notices().post(logout);
}

}  // namespace game
