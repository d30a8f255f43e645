// What there is to say about guest accounts. Who is about to become a guest reads what he will lack, and
// REQUEST_GUEST_LOGIN tells that he goes on. Who is one is offered an account of one of the messaging services: he is
// logged out, and in again with that service.
//
//     GuestLoginLayer::ShowGuestLogin(GuestLoginLayer::Change);       // he wanted something that guests can't do
#pragma once

#include "game/notices/Login.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class GuestLoginLayer : public UIBaseLayer {
public:
    enum Mode { BeforeLogin, Change, AfterTutorial };
    static void ShowGuestLogin(Mode mode) { openScreen<GuestLoginLayer>(mode); }

    explicit GuestLoginLayer(Mode mode = Change);

private:
    void Start() override;
    void OnBtnContinueClick() { Leave(REQUEST_GUEST_LOGIN); }
    void OnBtnLRVLoginClick() { Leave(REQUEST_LOGOUT_DIRECT_LRV_LOGIN); }
    void OnBtnZankLoginClick() { Leave(REQUEST_LOGOUT_DIRECT_Zank_LOGIN); }
    void Leave(const engine::Notice<>& decision);

    const Mode m_nMode;
};

}  // namespace game
