/*
 * Compares the fragments owned with the number one merge needs, and offers the merge when they
 * suffice. UpdateUI runs at the start and whenever the player's items have been fetched.
 */
#include "game/screens/items/MergeFragmentUILayer.h"

#include "engine/ui/Ui.h"
#include "game/models/items/ItemModel.h"
#include "game/notices/Items.h"
#include "game/shell/screens/ways/Items.h"

namespace game {

MergeFragmentUILayer::MergeFragmentUILayer(std::int32_t fragment)
    : UIBaseLayer({.type = UI_TYPE_MERGE_FRAGMENT, .popUp = true},
                  {.layout = "UI/StoreUI/ItemMerge.csb",
                   .widgets = {{"txt_num", &m_txtNum},
                               {"txt_needNum", &m_txtNeedNum},
                               {"txt_tip", &m_txtTip},
                               {"btn_hecheng", &m_btnMerge, &MergeFragmentUILayer::OnBtnMergeClick},
                               {"btn_cancel", &MergeFragmentUILayer::OnBtnBackClick}},
                   .notices = {{NOTIFY_ONFETCHMYITEMMSG, &MergeFragmentUILayer::UpdateUI}}}),
      m_nItemId(fragment) {}

// An item not owned counts as 0, and so does the need when there are no settings for it.
void MergeFragmentUILayer::UpdateUI() {
    const ItemInfo* owned = ItemModel::GetInstance().GetItemInfo(m_nItemId);
    const TItemInfoCfg* cfg = ItemModel::GetItemCfg(m_nItemId);
    const int own = owned ? owned->count : 0, need = cfg ? cfg->iMergeNum : 0;
    engine::setText(m_txtNum, std::to_string(own) + "/" + std::to_string(need));
    engine::setText(m_txtNeedNum, std::to_string(need));
    engine::show(m_txtTip, own < need);
    // Without settings 0 >= 0 would hold, so the need must also be above zero for the button to
    // work.
    engine::setEnabled(m_btnMerge, need > 0 && own >= need);
}

// Takes nothing off the shown number itself; that changes with the next notice.
void MergeFragmentUILayer::OnBtnMergeClick() {
    ItemModel::GetInstance().ReqMergeFragment(m_nItemId, 1);
}

}  // namespace game
