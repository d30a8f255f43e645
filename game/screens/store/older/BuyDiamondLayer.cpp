/*
 * Lists every row of the diamond table in a grid, in the table's order. The press on a pack isn't
 * handled here but left to the cell.
 */
#include "game/screens/store/older/BuyDiamondLayer.h"

#include "game/config/ConfigTable.h"
#include "game/shell/widgets/Grid.h"
#include "game/sound/SoundManager.h"

namespace game {

BuyDiamondLayer::BuyDiamondLayer()
    : AbstractLayer(
          {.type = {}, .popUp = true},
          {.layout = "UI/StoreUI/BuyDiamondLayer.csb",
           .widgets = {{"ListView", &m_list}, {"Btn_close", &BuyDiamondLayer::closeBtnBtnCallback}}}) {}

void BuyDiamondLayer::onCreate() {
    const auto& packs = configTable<BuyDiamondCfgLoader>().rows();
    EnsureGridRows(m_list, m_cells, int(packs.size()), 3, 8);
    auto cell = m_cells.begin();
    // Cells and rows advance together, so EnsureGridRows must have made a cell for each pack
    // before.
    for (const auto& [id, pack] : packs) (*cell++)->SetData(pack);
}

void BuyDiamondLayer::closeBtnBtnCallback() {
    SoundManager::playSound(SOUND_CLOSE);
    Hide();
}

}  // namespace game
