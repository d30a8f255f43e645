// What the next slot for a formation costs, and the level that brings it for nothing.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class LayoutUnlockConfirmUILayer : public UIBaseLayer {
public:
    explicit LayoutUnlockConfirmUILayer(int slot);

private:
    void Start() override;
    void OnBtnOkClick();
    void OnBtnCancelClick();
    void OnGotoActivity(int answer);

    int m_slot;
    engine::Node *m_txtTips1 = nullptr, *m_txtTips2 = nullptr;
};

}  // namespace game
