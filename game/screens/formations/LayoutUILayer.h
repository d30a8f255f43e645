// The player's formations, to be looked at, renamed and rearranged. One is edited at a time: a touch on it begins, a touch
// beside it or its cancel button ends that and brings back what was stored. So does the server's yes to his change, while a
// refusal or a lost answer leaves it open.
#pragma once

#include "game/screens/formations/LayoutEditItem.h"
#include "game/screens/formations/LayoutListLayer.h"

namespace game {

class LayoutUILayer : public LayoutListLayer {
public:
    LayoutUILayer();

private:
    void loadFormations() override;
    std::vector<ServerLayout> GetFormations() const override;
    void OnLayoutFunction();

    bool OnTouchBegan(const engine::Touch& touch) override;
    void OnTouchEnded(const engine::Touch& touch) override;
    void OnLayoutClick(const engine::Touch& touch);
    void BeginEditing(LayoutEditItem& item);
    void EndEditing();
    void Dim();  // the others
    void AdjustCurItemPos();
    void OnBtnCloseClick();

    std::vector<engine::Own<LayoutEditItem>> m_items;
    engine::Own<LayoutEditItem> m_curItem;  // the one that is edited
};

}  // namespace game
