// A letter that invites the player to become a VIP. He accepts with a tap on it; once the servers know, it opens.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class VipInvitationOpenUILayer : public UIBaseLayer {
public:
    VipInvitationOpenUILayer();

private:
    void Start() override;
    void WaitForTap();
    void OnTouchEnded(const engine::Touch& touch) override;
    void OnInvitationOpen();
    void OnBtnOk();

    enum { Closed, Waiting, Open } m_state = Closed;  // it waits for his tap
    engine::Own<engine::Reel> m_letter, m_ring;
};

}  // namespace game
