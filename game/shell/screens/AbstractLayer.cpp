#include "game/shell/screens/AbstractLayer.h"

#include "engine/media/Keyboard.h"
#include "engine/scene/Picture.h"
#include "engine/ui/Image.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {

bool AbstractLayer::init() {
    if (m_bModal) add(engine::make<engine::ColourLayer>(engine::Colour{0, 0, 0, 178}));
    if (!LoadLayout()) return false;
    onCreate();
    return true;
}

bool AbstractLayer::Show() {
    if (m_bShown || !UIManager::GetInstance().AddUILayer(*this, true)) return false;
    m_bShown = true;
    if (m_bModal) engine::keyboard().close();
    auto listener = engine::make<engine::TouchListener>();
    listener->began = [this](const engine::Touch& touch) {
        return m_bModal || m_bTouchAllEat || isTouchInLayer(touch);
    };
    listener->ended = [this](const engine::Touch& touch) {
        if (!isTouchInLayer(touch)) onTouchOutside();
    };
    listen(std::move(listener));
    ObserveNotices();
    onStart();
    return m_bShown;
}

void AbstractLayer::Hide() {
    if (!m_bShown) return;
    m_bShown = false;
    stopListening();
    onStop();
    IgnoreNotices();
    UIManager::GetInstance().RemoveLayer(*this);
    removeFromParent();
}

bool AbstractLayer::isTouchInLayer(const engine::Touch& touch) {
    const engine::Node* panel = km::KMHelper::findComponent<engine::Image>(this, 2);
    if (!panel) panel = km::KMHelper::findComponent<engine::Picture>(this, 2);
    return panel && panel->hit(touch.at);
}

void AbstractLayer::onRelease() {
    if (!std::exchange(m_bDestroyed, true)) onDestroy();
}

}  // namespace game
