// Fragments become what they are parts of, as soon as there are enough of them.
#pragma once

#include "game/shell/screens/UIBaseLayer.h"

namespace game {

class MergeFragmentUILayer : public UIBaseLayer {
public:
    explicit MergeFragmentUILayer(std::int32_t fragment);

private:
    void Start() override { UpdateUI(); }
    void UpdateUI();
    void OnBtnMergeClick();

    const std::int32_t m_nItemId;
    engine::Node *m_txtNum = nullptr, *m_txtNeedNum = nullptr, *m_txtTip = nullptr, *m_btnMerge = nullptr;
};

}  // namespace game
