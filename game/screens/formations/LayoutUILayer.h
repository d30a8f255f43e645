// The player's formations, to be looked at, renamed and rearranged. One is edited at a time: a touch on it begins, a touch
// beside it or its cancel button ends that and brings back what was stored.
#pragma once

#include "game/screens/formations/LayoutEditItem.h"
#include "game/screens/formations/LayoutListLayer.h"

namespace game {

class LayoutUILayer : public LayoutListLayer {
public:
    LayoutUILayer();

private:
    void loadFormations() override;
    void OnSaved(bool agreed) override;

    bool OnTouchBegan(const engine::Touch& touch) override;
    void OnTouchEnded(const engine::Touch& touch) override;
    void OnLayoutClick(const engine::Touch& touch);
    void BeginEditing(LayoutEditItem& item);
    void EndEditing();
    void AdjustCurItemPos();
    void OnBtnCloseClick();

    std::vector<engine::Own<LayoutEditItem>> m_items;
    engine::Own<LayoutEditItem> m_curItem;  // the one that is edited
};

}  // namespace game
