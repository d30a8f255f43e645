// While the line is down: how many seconds it may take until it is back. It swallows all touches.
//
//     m_pTips = openScreen<ReconnectTipsLayer>(15);
//     m_pTips->ShowSeconds(14);
#pragma once

#include <optional>

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class ReconnectTipsLayer : public UIBaseLayer {
public:
    explicit ReconnectTipsLayer(int seconds);

    void ShowSeconds(int seconds);

protected:
    void Start() override;

private:
    int m_nSeconds;
    engine::Node *m_imgBg = nullptr, *m_txtTips = nullptr;
};

// Opens them if they aren't, and closes them when nothing is left to wait for.
void showReconnectTips(engine::Weak<ReconnectTipsLayer>& open, std::optional<int> secondsLeft);

}  // namespace game
