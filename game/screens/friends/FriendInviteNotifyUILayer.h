// A friend wants me at his table. Of several who do, the latest comes first.
#pragma once

#include "game/screens/common/PlayerCard.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "messages/community/AppStatusSvr.h"

namespace game {

class FriendInviteNotifyUILayer : public UIBaseLayer {
public:
    FriendInviteNotifyUILayer();
    bool init() override;  // false: nobody does

private:
    void Start() override;
    void UpdateView();
    void ShowButtons();
    void OnBtnCloseClick();
    void OnBtnAgreeClick();
    void OnBtnRejectClick();
    void Answer(bool accept);

    AppStatusSvr::CNotifyEventPara m_invite;
    bool m_canRead = false;  // it has been there for a moment
    PlayerCard m_player;
    engine::Node* m_txtGameType = nullptr;
};

}  // namespace game
