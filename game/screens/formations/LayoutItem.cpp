/*
 * Fills one slot of the formation lists from what the server has stored. Init keeps a copy without
 * the pieces on camp cells, and whether there is such a copy decides the rest: name and pieces if
 * so, lock and level if not. The marks for selection and touch lie over this and are cleared by
 * each Init, so whoever fills a slot again sets them afterwards.
 */
#include "game/screens/formations/LayoutItem.h"

#include "engine/ui/Ui.h"
#include "game/screens/formations/LayoutUnlockConfirmUILayer.h"
#include "game/shell/widgets/Plan.h"
#include "game/text/StringParser.h"

namespace game {

using engine::show;

LayoutItem::LayoutItem() {
    build(*this, {.layout = "UI/LayoutUI/LayoutItemLayer.csb",
                  .widgets = {{"node_ChessBoard", &m_chessBoard},
                              {"img_Lock", &m_imgLock, &LayoutItem::OnBtnChessBoardClick},
                              {"txt_LayoutName", &m_txtName},
                              {"txt_LimitLvlDesc", &m_txtLimitLvl},
                              {"txt_Hint", &m_txtHint},
                              {"img_layout_sel_mask", &m_imgSelected},
                              {"img_layout_pressmask", &m_imgPressed}}});
    m_txtName->setTouchable(false);
}

void LayoutItem::Init(const ServerLayout* formation, int index) {
    m_pFormation = formation ? std::optional(withoutCamps(*formation)) : std::nullopt;
    m_nIndex = index;
    // Needs m_pFormation to be set already: the hint is shown only for a slot that isn't empty.
    setSelected(false);
    setNewSelected(false);

    const bool isLocked = getIsEmpty();
    show(m_imgLock, isLocked);
    show(m_txtName, !isLocked);
    engine::setText(m_txtHint, textOf("layoutTapToUse"));
    // A locked slot has its board built anew as well, or the pieces of a formation shown there
    // before would stay.
    createChessBoard(isLocked ? Layout{} : m_pFormation->cells);
    if (!isLocked) return m_txtName->setText(m_pFormation->name);
    const auto* cfg = LayoutModel::GetInstance().GetLayoutCfg(index);
    engine::setText(m_txtLimitLvl, cfg ? std::to_string(cfg->level) + textOf("layoutlocklevel") : "");
}

ServerLayout LayoutItem::withoutCamps(ServerLayout formation) {
    for (int cell = 0; cell < int(formation.cells.size()); ++cell)
        if (isCamp(cell)) formation.cells[cell] = CHESS_EMPTY;
    return formation;
}

void LayoutItem::setSelected(bool on) {
    show(m_imgSelected, on);
    show(m_txtHint, !on && !getIsEmpty());
}

void LayoutItem::setNewSelected(bool on) {
    show(m_imgPressed, on);
}

void LayoutItem::OnBtnChessBoardClick() {
    openScreen<LayoutUnlockConfirmUILayer>(m_nIndex);
}

// --- the small board

engine::Vec2 LayoutItem::placeOf(int cell) {
    // Five cells to a row, each row 58 lower than the last: cell 7 is column 2 of row 1, at (157,
    // 269). The division must stay one of integers, or the rows would slant.
    return {37 + 60 * float(cell % 5), 327 - 58 * float(cell / 5)};
}

void LayoutItem::createChessBoard(const Layout& cells) {
    constexpr float kScale = 1.5f;
    constexpr SIDE kMyColour = 0;
    m_chessBoard->removeAllChildren();
    for (int cell = 0; cell < int(cells.size()); ++cell) {
        // The entry is overwritten even when no sprite comes back, so m_chessSprites holds no
        // piece that has been taken off the board.
        auto& piece = m_chessSprites[cell] = ChessSprite::createWithInfo(cells[cell], kMyColour);
        if (!piece) continue;
        piece->setScale(kScale);
        piece->setPosition(placeOf(cell));
        m_chessBoard->add(piece);
    }
}

}  // namespace game
