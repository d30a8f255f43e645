/*
 * Lets the player edit one formation in a list: exchange pieces by tapping two of them, rename it,
 * then save or cancel. The changes live in a draft, made of m_layout, the pieces on the board and
 * the name field, beside m_pFormation, which holds what was last told. Saving sends the draft and
 * leaves it marked as edited; IsSaved and Renew compare it with the model's news and clear the
 * mark once both agree. An index means the same cell in m_layout and m_chessSprites, so the two
 * are swapped together.
 */
#include "game/screens/formations/LayoutEditItem.h"

#include "engine/scene/Action.h"
#include "engine/ui/Ui.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/widgets/Plan.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::Picture;
using engine::show;

constexpr float kScale = 1.5f, kPickedScale = 1.7f;
// Pieces on the move pass above the light, which lies above those at rest, at 0.
constexpr int kLightZ = 6, kMovingZ = 8;

}  // namespace

LayoutEditItem::LayoutEditItem() {
    bind(*this, *this,
         {.widgets = {{"txt_LayoutName", &LayoutEditItem::OnTextFieldEvent},
                      {"btn_NameEditTag", &m_nameTag},
                      {"btn_Save", &m_btnSave, &LayoutEditItem::OnBtnSaveClick},
                      {"btn_Cancel", &m_btnCancel},
                      {"img_ItemMask", &m_imgMask}}});
}

void LayoutEditItem::Init(const ServerLayout* formation, int index) {
    // Dropping the pick reaches into m_chessSprites, so it comes before the item turns to another
    // formation.
    stopChessSelectAction();
    LayoutItem::Init(formation, index);
    engine::setText(m_txtHint, textOf("layoutTapToEdit"));
    m_layout = getIsEmpty() ? Layout{} : m_pFormation->cells;
    // Set before SetStatus, which enables the save button by it.
    m_bEdited = false;
    SetStatus(ItemStatus::Plain);
}

void LayoutEditItem::SetStatus(ItemStatus status) {
    const bool isEditing = status == ItemStatus::Editing;
    m_eStatus = status;
    show(m_btnSave, isEditing);
    show(m_btnCancel, isEditing);
    show(m_txtHint, !isEditing && !getIsEmpty());
    show(m_imgMask, status == ItemStatus::Dimmed);
    show(m_nameTag, !getIsEmpty());
    engine::setEnabled(m_btnSave, m_bEdited);
    m_txtName->setTouchable(isEditing);
}

void LayoutEditItem::setEdited(bool edited) {
    m_bEdited = edited;
    engine::setEnabled(m_btnSave, edited);
}

// --- the draft

void LayoutEditItem::OnCancelSelected() {
    // Comes before the check because a piece may be picked while nothing is edited yet.
    stopChessSelectAction();
    if (!m_bEdited) return;
    setEdited(false);
    m_txtName->setText(m_pFormation->name);
    m_layout = m_pFormation->cells;
    createChessBoard(m_layout);
}

void LayoutEditItem::OnTextFieldEvent(engine::TextField&, engine::TextField::Edit edit) {
    if (edit == engine::TextField::Edit::Began) setEdited(true);
}

void LayoutEditItem::OnTouchEnded(const engine::Touch& touch) {
    if (m_eStatus != ItemStatus::Editing) return;
    if (m_nameTag->hit(touch.at)) return m_txtName->open();
    // Cells without a piece hold null. A tap there finds nothing and keeps an earlier pick.
    const auto touched = std::ranges::find_if(
        m_chessSprites, [&touch](const auto& piece) { return piece && piece->hit(touch.at); });
    if (touched == m_chessSprites.end()) return;
    const int cell = int(touched - m_chessSprites.begin());
    // A copy, since stopChessSelectAction empties the member. With 0 picked, a tap on 4 tries the
    // exchange and a tap on 0 just drops the pick.
    if (const auto picked = m_selectedCell) {
        stopChessSelectAction();
        if (*picked != cell) exchangeChessForLayout(*picked, cell);
    } else if (!(*touched)->moving()) {
        startChessSelectAction(cell);
    }
}

void LayoutEditItem::startChessSelectAction(int cell) {
    m_selectedCell = cell;
    m_chessSprites[cell]->setScale(kPickedScale);
    m_light = Picture::create("AtlasCommon/bg_light_chess_yellow.png");
    // Without the picture the piece is still picked and enlarged, and only the light is lacking.
    if (!m_light) return;
    m_light->setScale(kPickedScale);
    m_light->setPosition(placeOf(cell));
    m_light->run(engine::forever(engine::seq(engine::scaleTo(0.3f, 2), engine::scaleTo(0.3f, kPickedScale))));
    m_chessBoard->add(m_light, kLightZ);
}

// Both members are emptied as they are read, so a call with nothing picked does nothing.
void LayoutEditItem::stopChessSelectAction() {
    if (const auto cell = std::exchange(m_selectedCell, {})) m_chessSprites[*cell]->setScale(kScale);
    if (const auto light = std::exchange(m_light, nullptr)) light->removeFromParent();
}

void LayoutEditItem::exchangeChessForLayout(int first, int second) {
    // The check answers with the key of a text that says why not; an empty one permits the
    // exchange.
    const std::string_view why = checkChessPosForLayout(m_layout, first, second);
    why.empty() ? updateChessLayout(first, second) : refuse(second, why);
}

void LayoutEditItem::updateChessLayout(int first, int second) {
    std::swap(m_layout[first], m_layout[second]);
    std::swap(m_chessSprites[first], m_chessSprites[second]);
    for (const int cell : {first, second}) {
        ChessSprite& piece = *m_chessSprites[cell];
        // The second piece tapped may still be moving from an earlier exchange. That movement is
        // dropped, and it goes on from where it is to its new cell.
        piece.stopActions();
        piece.setZ(kMovingZ);
        piece.run(engine::seq(engine::moveTo(0.3f, placeOf(cell)),
                              engine::callWith([](engine::Node& node) { node.setZ(0); })));
    }
    setEdited(true);
}

void LayoutEditItem::refuse(int cell, std::string_view why) {
    ChessSprite& piece = *m_chessSprites[cell];
    if (const auto sign = Picture::create("AtlasCommon/sp_ic_jinzhi.png")) {
        sign->setPosition({piece.size().width / 2, piece.size().height / 2});
        sign->run(engine::seq(engine::delay(1), engine::removeSelf()));
        piece.add(sign);
    }
    TipsLayer::showTips(textOf(why));
}

// --- saving

void LayoutEditItem::OnBtnSaveClick() {
    constexpr std::size_t kLongestName = 15;  // bytes
    const std::string& name = m_txtName->text();
    if (name.empty()) return TipsLayer::showTips(textOf("string_null"));
    if (name.size() > kLongestName) return TipsLayer::showTips(textOf("LayoutNameTooLong"));
    stopChessSelectAction();
    UserSettingInfo::getInstance().m_nLayoutNumber = 0;
    LayoutModel::GetInstance().ReqUpdateLayout(m_nIndex, name, m_layout);
}

bool LayoutEditItem::IsSaved() {
    const bool wasEdited = m_bEdited;
    Renew(LayoutModel::GetInstance().GetLayouts()[std::size_t(m_nIndex)]);
    // True just for the call in which the draft turned out to be stored; a second call gives
    // false.
    return wasEdited && !m_bEdited;
}

bool LayoutEditItem::Renew(const ServerLayout& news) {
    // m_pFormation is kept without pieces in the camps, so the news is compared in the same form;
    // otherwise such a piece would look new each time.
    const ServerLayout stored = withoutCamps(news);
    const bool isNew = *m_pFormation != stored;
    m_pFormation = stored;
    // Name and cells must both agree. If they don't, the draft stays, but a cancel now returns to
    // the news.
    if (m_bEdited && m_txtName->text() == stored.name && m_layout == stored.cells) {
        UserSettingInfo::getInstance().ResetLayoutWinTimes(m_nIndex);
        setEdited(false);
    }
    // True means the item can stay as it is: it holds an unsaved draft, or nothing is new. Right
    // after a save the draft is settled and the stored formation is new, so this gives false.
    return m_bEdited || !isNew;
}

}  // namespace game
