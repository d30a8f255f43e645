/*
 * Lets the player choose a formation with a tap. A touch marks a slot, and its end counts as a
 * choice only if the finger made no large step and is still on that slot, which must not be
 * locked; a tap beside the list closes the screen. The choice is kept in the settings as an index,
 * then the layout is loaded, and the table is told last.
 */
#include "game/screens/formations/LayoutPopupUILayer.h"

#include "engine/ui/Ui.h"
#include "game/board/model/ChessLogic.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/TableScreen.h"
#include "game/notices/Formations.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/sound/SoundManager.h"
#include "game/text/StringParser.h"

namespace game {

LayoutPopupUILayer::LayoutPopupUILayer()
    : LayoutListLayer({.type = UI_TYPE_LAYOUT_POPUP, .replace = true},
                      {.layout = "UI/LayoutUI/PopLayoutLayer.csb",
                       .widgets = {{"btn_Back", &LayoutPopupUILayer::Hide}},
                       .notices = {{NOTIFY_ON_LAYOUT_FUNCTION, &LayoutPopupUILayer::LoadIfNew}}}) {}

void LayoutPopupUILayer::OnDestroy() {
    GameModel& table = GameModel::GetInstance();
    // Taken back only if the state is still the one for choosing; a table that has gone on to
    // another keeps it.
    if (table.GetGameState() == GAME_STATE_LAYOUT) table.SetGameState(GAME_STATE_NONE);
}

void LayoutPopupUILayer::loadFormations() {
    // Slots may change their content under the finger. With the pressed one forgotten, the end of
    // that touch chooses nothing.
    Release();
    ShowSlots(m_items);
    const int selected = UserSettingInfo::getInstance().m_nSelectLayout;
    // The stored index may belong to a slot that is locked; then none is marked.
    for (const auto& item : m_items) item->setSelected(item->index() == selected && !item->getIsEmpty());
}

// --- touches

bool LayoutPopupUILayer::OnTouchBegan(const engine::Touch& touch) {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    if (m_items.empty()) return true;
    const auto item = std::ranges::find_if(m_items, [&](const auto& it) { return it->hit(touch.at); });
    m_pressedItem = item == m_items.end() ? m_items.front() : *item;
    m_pressedItem->setNewSelected(true);
    m_touchMoved = false;
    return true;
}

void LayoutPopupUILayer::OnTouchMoved(const engine::Touch& touch) {
    constexpr float kStep = 10;
    // One step of 10 either way is enough, so (4, -12) counts and (9, 9) doesn't. The flag then
    // stays until the next touch, even if the finger comes back.
    m_touchMoved |= std::max(std::abs(touch.delta().x), std::abs(touch.delta().y)) >= kStep;
}

void LayoutPopupUILayer::OnTouchEnded(const engine::Touch& touch) {
    // Before the returns, so that the mark goes away however the touch ends.
    const auto item = Release();
    if (m_items.empty() || m_touchMoved) return;
    if (!m_listView->hit(touch.at)) return Hide();
    if (item && item->hit(touch.at) && !item->getIsEmpty()) Choose(*item);
}

engine::Own<LayoutItem> LayoutPopupUILayer::Release() {
    if (m_pressedItem) m_pressedItem->setNewSelected(false);
    return std::exchange(m_pressedItem, nullptr);
}

void LayoutPopupUILayer::Choose(const LayoutItem& item) {
    TableScreen* table = openTable();
    UserSettingInfo::getInstance().m_nSelectLayout = item.index();
    ChessLogic::Singleton().LoadGameLayout();
    if (!table) return;
    table->NotifyChangeLayout();
    Hide();
}

}  // namespace game
