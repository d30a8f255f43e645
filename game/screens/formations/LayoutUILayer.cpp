/*
 * Runs the editing of one slot among the player's formations. All turns on m_curItem: while it is
 * set, the list takes no touches of its own, the other slots are dimmed, and the edited one is
 * compared with what the server has. A tap begins the editing or is passed on to the edited slot.
 * A tap beside it, a cancel button or a confirmed save that matches the draft leads to EndEditing,
 * which puts the slots back and loads what has changed meanwhile.
 */
#include "game/screens/formations/LayoutUILayer.h"

#include "game/notices/Formations.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/sound/SoundManager.h"

namespace game {

LayoutUILayer::LayoutUILayer()
    : LayoutListLayer({.type = UI_TYPE_LAYOUT, .replace = true, .showMask = false},
                      {.layout = "UI/LayoutUI/LayoutMainLayer.csb",
                       .widgets = {{"btn_Close", &LayoutUILayer::OnBtnCloseClick}},
                       .notices = {{NOTIFY_ON_LAYOUT_FUNCTION, &LayoutUILayer::OnLayoutFunction}}}) {}

void LayoutUILayer::OnBtnCloseClick() {
    SoundManager::playSound(SOUND_CLOSE);
    Hide();
}

// What is being saved counts, but for the one that he still has before him.
std::vector<ServerLayout> LayoutUILayer::GetFormations() const {
    auto formations = LayoutListLayer::GetFormations();
    if (m_curItem) {
        const auto edited = std::size_t(m_curItem->index());
        formations[edited] = LayoutModel::GetInstance().GetLayouts()[edited];
    }
    return formations;
}

void LayoutUILayer::loadFormations() {
    // EndEditing calls LoadIfNew, which may lead back into this method. By then m_curItem is null,
    // so it goes no deeper, and the lines below work with whatever m_formations holds afterwards.
    if (m_curItem && !m_curItem->Renew(m_formations[std::size_t(m_curItem->index())])) EndEditing();
    ShowSlots(m_items, m_curItem);
    if (m_curItem) Dim();
    // Bound again each time, because ShowSlots may have added slots that have no handler yet.
    for (const auto& item : m_items)
        engine::onClick(item->find("btn_Cancel"), [this](auto&) { EndEditing(); });
}

void LayoutUILayer::OnLayoutFunction() {
    // Comes before LoadIfNew, as GetFormations and loadFormations use the index of the edited slot
    // without checking it.
    if (m_curItem && !LayoutModel::GetInstance().Has(m_curItem->index())) EndEditing();
    const LayoutModel::Reply& reply = *LayoutModel::GetInstance().GetResLayoutData();
    const bool isSaved = reply.nCmdID == LayoutModel::Save && reply.iRet == 0;
    // A yes alone isn't enough: it may answer an earlier save, after which he has changed the
    // draft again. Only a draft equal to what the server has is finished.
    if (isSaved && m_curItem && m_curItem->IsSaved()) EndEditing();
    LoadIfNew();
}

// --- touches

bool LayoutUILayer::OnTouchBegan(const engine::Touch&) {
    SoundManager::playSound(SOUND_MENU_BUTTON);
    return true;
}

void LayoutUILayer::OnTouchEnded(const engine::Touch& touch) {
    constexpr float kTremble = 5;
    // Only the way across counts, the direction in which the list scrolls: from 100 to 105 is a
    // tap, to 106 is not.
    if (std::abs(touch.at.x - touch.start.x) <= kTremble) OnLayoutClick(touch);
}

void LayoutUILayer::OnLayoutClick(const engine::Touch& touch) {
    // This tap only ends the editing; to begin with another slot he has to tap again.
    if (m_curItem && !m_curItem->hit(touch.at)) return EndEditing();
    if (!m_curItem) {
        const auto item = std::ranges::find_if(m_items, [&](const auto& it) { return it->hit(touch.at); });
        if (item == m_items.end() || (*item)->getIsEmpty()) return;
        BeginEditing(**item);
    }
    // The tap that begins the editing gets here too, so the slot hears of it at once.
    m_curItem->OnTouchEnded(touch);
}

// --- editing

void LayoutUILayer::BeginEditing(LayoutEditItem& item) {
    m_curItem = engine::Own<LayoutEditItem>(&item);
    m_listView->setTouchable(false);
    AdjustCurItemPos();
    Dim();
}

void LayoutUILayer::Dim() {
    for (const auto& it : m_items) it->SetStatus(it == m_curItem ? ItemStatus::Editing : ItemStatus::Dimmed);
}

void LayoutUILayer::EndEditing() {
    // m_curItem is emptied first, so that the LoadIfNew below sees the wanted formations for this
    // slot too, and not the exception made for an edited one.
    if (const auto item = std::exchange(m_curItem, nullptr)) item->OnCancelSelected();
    for (const auto& it : m_items) it->SetStatus(ItemStatus::Plain);
    m_listView->setTouchable(true);
    LoadIfNew();
}

// Scrolls until all of it is seen.
void LayoutUILayer::AdjustCurItemPos() {
    constexpr float kTime = 1;
    const float left = m_curItem->box().x, right = left + m_curItem->box().width;
    const engine::Vec2 now = m_listView->inner().position();
    const float width = m_listView->size().width;
    // With a width of 600 and the inner part at -100, 100 to 700 is seen. A slot from 50 to 250
    // scrolls it to -50; one from 620 to 820 scrolls it to -220, which shows 220 to 820.
    if (left < -now.x) return m_listView->scrollTo({-left, now.y}, kTime);
    if (right > width - now.x) m_listView->scrollTo({width - right, now.y}, kTime);
}

}  // namespace game
