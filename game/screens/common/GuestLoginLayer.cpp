#include "game/screens/common/GuestLoginLayer.h"

#include "game/playing/Playing.h"
#include "game/text/StringParser.h"

namespace game {

GuestLoginLayer::GuestLoginLayer(bool firstLine)
    : UIBaseLayer({.type = UI_TYPE_GUEST_LOGIN,
                   .layout = "UI/MessageBox/GuestLoginLayer.csb",
                   .replace = true,
                   .blockAllTouch = true,
                   .widgets = {{"btn_cancel", &GuestLoginLayer::Hide},
                               {"btn_login_lrv", &GuestLoginLayer::OnBtnLRVLoginClick},
                               {"btn_login_zank", &GuestLoginLayer::OnBtnZankLoginClick}},
                   .lowRatioMoves = {{"Sp_bg", 0.5f}}}),
      m_bFirstLine(firstLine) {}

void GuestLoginLayer::Start() {
    engine::show(FindChildNode("Text_tips_0"), m_bFirstLine);
    engine::setText(FindChildNode("Text_tips_1"), textOf("ChangeTips1"));
    if (isPlayed(Play::FlipVariant)) SetLand(true);
}

void GuestLoginLayer::SetLand(bool land) {
    if (engine::Node* panel = FindChildNode("Sp_bg")) panel->setRotation(land ? 270 : 0);
}

void GuestLoginLayer::ChangeTo(const engine::Notice<>& logout) {
    Hide();
    engine::notices().post(logout);
}

}  // namespace game
