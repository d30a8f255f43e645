// What the player has got, from whatever it comes. Everybody who gives him something shows it here:
//
//     openScreen(ways::ItemsReceived, {{{kCoinItem, 500}}});
//     openScreen(ways::ItemsReceived, {prizes, "合成成功！"});       // that he reads after he has seen them
#pragma once

#include "game/screens/common/ItemGrid.h"
#include "game/shell/screens/UIBaseLayer.h"
#include "game/shell/screens/ways/Items.h"

namespace game {

class ItemGetUILayer : public UIBaseLayer {
public:
    explicit ItemGetUILayer(const ReceivedItems& received);

private:
    void Start() override;
    void PlayAnimation();
    void InitView();
    void OnBtnOkClick();

    const ReceivedItems m_received;
    engine::Node* m_grids = nullptr;
    std::vector<engine::Own<ItemGrid>> m_cells;
};

}  // namespace game
