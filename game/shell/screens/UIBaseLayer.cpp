#include "game/shell/screens/UIBaseLayer.h"

#include <ranges>

#include "engine/media/Keyboard.h"
#include "engine/scene/Picture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layouts.h"
#include "game/notices/Notices.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "hall/log/Log.h"

namespace game {

UIBaseLayer::UIBaseLayer(Plan plan) : plan_(std::move(plan)) {}

// --- opening and closing

bool UIBaseLayer::Show() {
    UIManager& screens = UIManager::GetInstance();
    if (plan_.replace)
        if (UIBaseLayer* open = screens.GetUILayer(plan_.type)) open->Hide();
    if (!screens.AddUILayer(*this, false)) return false;

    if (plan_.blockAllTouch) engine::keyboard().close();  // its field is out of reach now
    if (plan_.showMask) AddMask();
    if (!LoadLayout()) {
        screens.RemoveLayer(*this);
        removeFromParent();
        return false;
    }
    ObserveNotices();
    Start();
    if (!parent()) return false;  // it has thought better of it

    ListenToTouches();
    onKey([this](int code) { ReleaseKey(code); });
    if (Panel()) setPosition({kDesignSize.width / 2, kDesignSize.height / 2});
    if (UIManager::IsLowScreenRatio()) OnAdjustUIForLowScreenRatio();
    UIManager::AddButtonStype(m_pRootNode);
    engine::notices().post(NOTIFY_ON_UI_LAYER_SHOW);
    return true;
}

void UIBaseLayer::Hide() {
    engine::notices().post(NOTIFY_ON_UI_LAYER_HIDE);
    OnDestroy();
    IgnoreNotices();
    if (UIManager::GetInstance().RemoveLayer(*this)) removeFromParent();
}

bool UIBaseLayer::LoadLayout() {
    if (plan_.layout.empty()) return true;
    const engine::Own<engine::Node> root = engine::loadLayout(plan_.layout);
    if (!root) {
        hall::log(hall::LogLevel::Error, "Zozuv", "can't load layer " + plan_.layout);
        return false;
    }
    add(root);
    m_pRootNode = root.get();
    for (const WidgetBinding& widget : plan_.widgets) widget.bind(*this, FindChildNode(widget.name));
    return true;
}

void UIBaseLayer::AddMask() {
    const auto mask =
        engine::Picture::create("Texture/mask.png", {0, 0, kDesignSize.width, kDesignSize.height});
    if (!mask) return;
    mask->setScale({1.1f, 2});
    add(mask);
}

engine::Node* UIBaseLayer::FindChildNode(engine::Node* node, std::string_view path) {
    for (const auto name : std::views::split(path, '/'))
        node = engine::find(node, {name.begin(), name.end()});
    return node;
}

engine::Node* UIBaseLayer::Panel() const {
    return m_pRootNode ? m_pRootNode->findIfAny("Sp_bg") : nullptr;
}

void UIBaseLayer::ObserveNotices() {
    for (const NoticeBinding& notice : plan_.notices) notice.observe(*this);
}

void UIBaseLayer::IgnoreNotices() {
    engine::notices().removeAll(this);
}

// --- shape

void UIBaseLayer::SetLand(bool land) {
    if (m_pRootNode) m_pRootNode->setRotation(land ? 270 : 0);
}

void UIBaseLayer::OnAdjustUIForLowScreenRatio() {
    for (const auto& [name, share] : plan_.lowRatioMoves)
        UIManager::MoveOffsetForLowScreenRatio(FindChildNode(name), share);
}

// --- touches and keys

void UIBaseLayer::ListenToTouches() {
    auto listener = engine::make<engine::TouchListener>();
    listener->began = [this](const engine::Touch& touch) { return ClaimsTouch(touch); };
    listener->moved = [this](const engine::Touch& touch) { OnTouchMoved(touch); };
    listener->ended = [this](const engine::Touch& touch) { EndTouch(touch); };
    listener->cancelled = [this](const engine::Touch& touch) { OnTouchCancelled(touch); };
    listen(std::move(listener));
}

bool UIBaseLayer::ClaimsTouch(const engine::Touch& touch) {
    if (OnTouchBegan(touch) || plan_.blockAllTouch) return true;
    const engine::Node* panel = Panel();
    return panel && panel->hit(touch.at);
}

void UIBaseLayer::EndTouch(const engine::Touch& touch) {
    if (!plan_.bgNameForSideHide.empty()) {
        const auto* picture = FindChildNode<engine::Image>(plan_.bgNameForSideHide);
        if (picture && !picture->hit(touch.at)) return Hide();
    }
    OnTouchEnded(touch);
}

void UIBaseLayer::ReleaseKey(int code) {
    if (isPlayed(Play::Tutorial)) return;
    if (!OnKeyReleased(code) && code == engine::kBackKey) MessageBoxUILayer::AskToQuit();
}

}  // namespace game
