/*
 * Opens a bubble over an item on a press and closes it on release. Follow works out the point
 * above the item and hands it on in the tip. Start then writes the texts, fits the bubble's height
 * to them, and lets StandInside push it back from the screen's edges, which happens again on each
 * kFrameChanged.
 */
#include "game/screens/common/ItemTipsLayer.h"

#include <algorithm>

#include "engine/scene/Stage.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Items.h"

namespace game {
namespace {

constexpr float kAbove = 90;             // from the item's middle to the bubble
constexpr float kHead = 52, kFoot = 26;  // above and below the description
constexpr float kEdge = 8;               // from the bubble to the screen's

// How far to go so that it lies within the edges.
float wayInside(float from, float to, float room) {
    // In a room of 960, a box from -20 to 180 goes 28 to the right, and one from 800 to 1000 goes
    // 48 to the left.
    return std::max(kEdge - from, 0.f) + std::min(room - kEdge - to, 0.f);
}

}  // namespace

void ItemTipsLayer::Follow(engine::Widget& item, engine::TouchPhase phase, ItemTip tip) {
    if (phase == engine::TouchPhase::Moved) return;
    UIManager::GetInstance().Close(UI_TYPE_ITEM_TIPS);
    if (phase != engine::TouchPhase::Began) return;
    tip.at = item.worldFrom({item.size().width / 2, item.size().height / 2 + kAbove});
    openScreen(ways::ItemTips, tip);
}

ItemTipsLayer::ItemTipsLayer(const ItemTip& tip)
    : UIBaseLayer({.type = UI_TYPE_ITEM_TIPS, .replace = true, .showMask = false, .blockAllTouch = false},
                  {.layout = "UI/ItemGetUI/ItemTips.csb",
                   .widgets = {{"tips1", &m_bubble},
                               {"TextName", &m_txtName},
                               {"TextTime", &m_txtTime},
                               {"TextDesc", &m_txtDesc}},
                   .notices = {{engine::kFrameChanged, &ItemTipsLayer::StandInside}}}),
      m_tip(tip) {}

void ItemTipsLayer::Start() {
    engine::setText(m_txtName, m_tip.name);
    engine::setText(m_txtTime, m_tip.time);
    // Line breaks at the end would make the bubble taller. If there is nothing else, npos + 1 is 0
    // and the text is empty.
    const std::string text = m_tip.description.substr(0, m_tip.description.find_last_not_of('\n') + 1);
    engine::setText(m_txtDesc, text);
    m_bubble->setSize(
        {m_bubble->size().width, kHead + (text.empty() ? 0 : m_txtDesc->size().height) + kFoot});
    SetLand(isPlayed(Play::FlipVariant));
    StandInside();
}

void ItemTipsLayer::StandInside() {
    // Back to the wanted point first, or the shifts of repeated calls would add up.
    m_pRootNode->setPosition(m_tip.at);
    const engine::Rect box = m_bubble->toWorld().box({0, 0, m_bubble->size().width, m_bubble->size().height});
    const engine::Size room = engine::stage().size();
    m_pRootNode->setPosition(m_tip.at + engine::Vec2{wayInside(box.x, box.right(), room.width),
                                                     wayInside(box.y, box.top(), room.height)});
}

}  // namespace game
