// A line for the player who is asked for friendship.
#pragma once

#include "engine/ui/TextField.h"
#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class FriendAddConfirmUILayer : public UIBaseLayer {
public:
    explicit FriendAddConfirmUILayer(std::uint32_t uin);

private:
    static void OnContentChanged(engine::TextField& field, engine::TextField::Edit);
    void OnBtnSendClick();

    const std::uint32_t m_uin;
    engine::TextField* m_field = nullptr;
};

}  // namespace game
