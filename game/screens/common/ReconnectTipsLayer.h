// While the line is down: how many seconds it may take until it is back. It swallows all touches.
//
//     m_pTips = openScreen<ReconnectTipsLayer>(15);
//     m_pTips->ShowSeconds(14);
#pragma once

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

}  // namespace game
