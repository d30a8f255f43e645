// While the line is down: how many seconds it may take until it is back. It swallows all touches.
//
//     m_pTips = openScreen<ReconnectTipsLayer>(15);
//     m_pTips->ShowSeconds(14);                        // or it counts by itself:
//     m_pTips->CountDown([this] { ... });              // a second after 0, when it has closed
#pragma once

#include <optional>

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class ReconnectTipsLayer : public UIBaseLayer {
public:
    explicit ReconnectTipsLayer(int seconds);

    void ShowSeconds(int seconds);
    void CountDown(std::function<void()> timeOut = {});

private:
    void Start() override;

    int m_nSeconds;
    engine::Node *m_imgBg = nullptr, *m_txtTips = nullptr;
};

// Opens them if they aren't, and closes them when nothing is left to wait for.
void showReconnectTips(engine::Weak<ReconnectTipsLayer>& open, std::optional<int> secondsLeft);

}  // namespace game
