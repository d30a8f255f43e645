/*
 * Shows one layout in three ways, depending on the mode, and turns the player's choice into a
 * notice. Whoever observes that notice does the login or logout; the box itself only closes.
 */
#include "game/screens/common/GuestLoginLayer.h"

#include "game/shell/screens/ways/Login.h"
#include "game/text/StringParser.h"

namespace game {

GuestLoginLayer::GuestLoginLayer(Mode mode)
    : UIBaseLayer({.type = UI_TYPE_GUEST_LOGIN, .popUp = true, .replace = true},
                  {.layout = "UI/MessageBox/GuestLoginLayer.csb",
                   .widgets = {{"btn_later", &GuestLoginLayer::Hide},
                               {"btn_cancel", &GuestLoginLayer::Hide},
                               {"btn_continue", &GuestLoginLayer::OnBtnContinueClick},
                               {"btn_login_lrv", &GuestLoginLayer::OnBtnLRVLoginClick},
                               {"btn_login_zank", &GuestLoginLayer::OnBtnZankLoginClick}}}),
      m_nMode(mode) {}

void GuestLoginLayer::Start() {
    // BeforeLogin shows the guest tip and Change the offer of an account, both with Text_tips_0.
    // AfterTutorial shows the offer without it.
    engine::show(FindChildNode("guest_login_tip"), m_nMode == BeforeLogin);
    engine::show(FindChildNode("guest_change_account"), m_nMode != BeforeLogin);
    engine::show(FindChildNode("Text_tips_0"), m_nMode != AfterTutorial);
    engine::setText(FindChildNode("Text_tips_1"), textOf("ChangeTips1"));
}

void GuestLoginLayer::Leave(const engine::Notice<>& decision) {
    // The box is told to hide before anybody hears of the decision.
    Hide();
    engine::notices().post(decision);
}

}  // namespace game
