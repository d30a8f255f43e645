/*
 * Binds the shared layout and fills one list from the goods() of the derived screen. The open tab
 * decides which part is kept; a change of tab, or a notice that the derived screen names, leads to
 * Refresh.
 */
#include "game/screens/store/older/ShelvesLayer.h"

#include "game/bridge/WebPages.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/sound/SoundManager.h"

namespace game {

void ShelvesLayer::Start() {
    bind(*this, *m_pRootNode,
         {.widgets = {{"Node_Tab", &m_tabs},
                      {"ListView", &m_goods},
                      {"BtnHelp", [] { openPage("customerService"); }},
                      {"BtnClose", &ShelvesLayer::OnBtnBackClick},
                      {"Button_other", [this] {
                           SoundManager::playSound(SOUND_MENU_BUTTON);
                           openOther();
                           Hide();
                       }}}});
    m_purses.emplace(NeedChildNode("TitleBar"));
    m_tabs.setChecked(Things);
    PlayerModel::GetInstance().ReqGetCoinDiamond();
}

void ShelvesLayer::Refresh() {
    const bool showsFrames = m_tabs.currentChecked() == HeadFrames;
    std::vector<GoodsView> shown = goods();
    // goods() delivers both shelves together. Whatever does not belong to the open one is dropped
    // here, and "Nothing" then speaks for this shelf alone.
    std::erase_if(shown, [showsFrames](const GoodsView& view) {
        return ItemModel::GetIsHeadFrame(view.item) != showsFrames;
    });
    m_goods.Show(shown);
    engine::show(FindChildNode("Nothing"), shown.empty());
}

}  // namespace game
