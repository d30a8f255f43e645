/*
 * Binds the layout to the members and joins pages and tabs both ways: a turned page checks its tab
 * here, and a checked tab scrolls the pages through the callback in the header.
 */
#include "game/screens/notices/RuleLayer.h"

#include "engine/ui/Ui.h"
#include "game/models/player/PlayerModel.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {

RuleLayer::RuleLayer()
    : AbstractLayer({.type = UI_TYPE_RULE, .popUp = true},
                    {.layout = "MainUI/RuleLayer.csb",
                     .widgets = {{"Pages", &m_pages},
                                 {"TabRoot", &m_tabs},
                                 {"PanelChessBoard", &m_board},
                                 {"Description", &m_description},
                                 {"ButtonClose", &RuleLayer::onCloseClicked}}}) {}

void RuleLayer::onCreate() {
    m_pages->onTurn([this](engine::PageView& pages) { m_tabs.setChecked(pages.page()); });
    m_tabs.finishAddBox();
    m_board.finishAddBox();
}

// The name of the cell's node is the key to its tip, so renaming a cell in the layout changes
// which text is found.
void RuleLayer::onTipsChanged(int cell) {
    engine::setText(m_description, PlayerModel::GetInstance().getTips(m_board.getBox(cell)->name()));
}

}  // namespace game
