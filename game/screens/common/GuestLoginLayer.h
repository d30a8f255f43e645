// Offers a player who is logged in as a guest an account of one of the messaging services. Whoever takes it
// is logged out, and in again with that service.
//
//     openScreen<GuestLoginLayer>();        // he wanted something that guests can't do
//     openScreen<GuestLoginLayer>(false);   // after the tutorial, without that line
#pragma once

#include "game/notices/Notices.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class GuestLoginLayer : public UIBaseLayer {
public:
    explicit GuestLoginLayer(bool firstLine = true);

private:
    void Start() override;
    void OnBtnLRVLoginClick() { ChangeTo(REQUEST_LOGOUT_DIRECT_LRV_LOGIN); }
    void OnBtnZankLoginClick() { ChangeTo(REQUEST_LOGOUT_DIRECT_Zank_LOGIN); }
    void ChangeTo(const engine::Notice<>& logout);

    bool m_bFirstLine;
};

}  // namespace game
