// A line for the player who is asked for friendship.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class FriendAddConfirmUILayer : public UIBaseLayer {
public:
    explicit FriendAddConfirmUILayer(std::uint32_t uin);

private:
    void OnBtnSendClick();

    const std::uint32_t m_uin;
    engine::Node* m_field = nullptr;
};

}  // namespace game
