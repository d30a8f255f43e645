// At the table, before a game: the player chooses one of his formations, which then lies on the board.
#pragma once

#include "game/screens/formations/LayoutItem.h"
#include "game/screens/formations/LayoutListLayer.h"

namespace game {

class LayoutPopupUILayer : public LayoutListLayer {
public:
    LayoutPopupUILayer();

private:
    void OnDestroy() override;
    void loadFormations() override;

    bool OnTouchBegan(const engine::Touch& touch) override;
    void OnTouchMoved(const engine::Touch& touch) override;
    void OnTouchEnded(const engine::Touch& touch) override;
    void OnTouchCancelled(const engine::Touch&) override { Release(); }
    engine::Own<LayoutItem> Release();  // the slot that was pressed, if any
    void Choose(const LayoutItem& item);

    std::vector<engine::Own<LayoutItem>> m_items;
    engine::Own<LayoutItem> m_pressedItem;
    bool m_touchMoved = false;
};

}  // namespace game
