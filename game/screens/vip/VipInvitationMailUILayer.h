// The letter that has invited the player to become a VIP, open already. Nothing leads here yet.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Vip.h"

namespace game {

class VipInvitationMailUILayer : public UIBaseLayer {
public:
    VipInvitationMailUILayer()
        : UIBaseLayer({.type = UI_TYPE_VIP_INVITATION_MAIL, .popUp = true},
                      {.layout = "UI/VipUI/VipInvatationMailLayer.csb",
                       .widgets = {{"Button_ok", &VipInvitationMailUILayer::Hide}}}) {}
};

}  // namespace game
