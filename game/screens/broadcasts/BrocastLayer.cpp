/*
 * Asks BroadcastManager every two seconds for a due broadcast and lets it run through the window
 * as a ScrollText. The notice that the text is through empties and hides the bar again. Being
 * visible therefore also means being busy, and nothing new is taken until then.
 */
#include "game/screens/broadcasts/BrocastLayer.h"

#include "clocks/Clocks.h"
#include "engine/loop/Ticker.h"
#include "game/log/Log.h"
#include "game/models/broadcasts/BroadcastManager.h"
#include "game/notices/Mail.h"
#include "game/screens/broadcasts/ScrollText.h"
#include "game/shell/widgets/Plan.h"

namespace game {

BrocastLayer::BrocastLayer() {
    constexpr float kPause = 2;
    build(*this, {.layout = "UI/BrocastUI/BrocastLayer.csb",
                  .widgets = {{"Window", &m_bar}},
                  .notices = {{NOTIFY_BROCAST_SHOW_FINISHED, &BrocastLayer::removeBreocastSprite}}});
    removeBreocastSprite();  // one that ran when the last bar closed is over
    engine::ticker().every(this, "showCommonBrocast", kPause, [this](float) { showCommonBrocast(); });
}

// While another screen hides it they wait.
bool BrocastLayer::isSeen() const {
    for (const Node* above = parent(); above; above = above->parent())
        if (!above->visible()) return false;
    return true;
}

void BrocastLayer::showCommonBrocast() {
    // Both checks come before the taking, so a message stays with the manager while the bar is
    // busy or hidden by a parent.
    if (visible() || !isSeen()) return;
    const auto message = BroadcastManager::GetInstance().TakeDue();
    if (!message) return;
    note("BrocastLayer::showCommonBrocast is time to playBrocast times = " + std::to_string(message->nTimes));
    show(*message);
}

void BrocastLayer::showRepeatBrocast() {
    if (visible() || !isSeen()) return;
    if (const auto message = BroadcastManager::GetInstance().TakeQueued()) show(*message);
}

void BrocastLayer::show(const BrocastMsg::BrocastMessage& message) {
    // A message without any letters is dropped here, after it was taken; the bar stays hidden and
    // is free at the next tick.
    if (textOf(message).empty()) return;
    const auto text = engine::make<ScrollText>(message, m_bar->size());
    text->setPosition({m_bar->size().width / 2, m_bar->size().height / 2});
    m_bar->add(text);
    setVisible(true);
    BroadcastManager::GetInstance().preserveTempMsg(message);
}

void BrocastLayer::removeBreocastSprite() {
    m_bar->removeAllChildren();
    setVisible(false);
    BroadcastManager::GetInstance().clearTempMsg();
}

}  // namespace game
