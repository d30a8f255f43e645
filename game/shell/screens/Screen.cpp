/*
 * Carries a screen from opening to closing. `Show` puts it into the scene and `ShowIn` into a
 * panel; both go on to `open`, which loads the layout, starts the notices and calls `opened`.
 * `isOpen_` guards the way back, so `closed` runs once, whether `Hide` ends the screen or its
 * parent goes. In between, the screen fits itself to each new frame, isn't drawn under another
 * that fills the frame, and sorts touches into its own and those beside its panel.
 */
#include "game/shell/screens/Screen.h"

#include "engine/media/Keyboard.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Shade.h"
#include "game/notices/App.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/UIManager.h"

namespace game {
namespace {

constexpr int kBehind = -1;

}  // namespace

// --- opening and closing

bool Screen::Show() {
    if (isOpen_) return false;
    UIManager& screens = UIManager::GetInstance();
    if (manner_.replace)
        if (Screen* other = screens.GetUILayer(manner_.type)) other->Hide();
    if (!screens.AddUILayer(*this, !isSingle())) return false;
    if (manner_.showMask) add(engine::make<engine::Shade>(), kBehind);
    if (!open()) return false;
    listenToPlayer();
    return true;
}

// The page gets no shade and no touch listener of its own here, unlike in `Show`.
bool Screen::ShowIn(engine::Node* panel, int tag) {
    if (isOpen_ || !panel) return false;
    panel->add(engine::Own<engine::Node>(this), 0, tag);
    return open();
}

bool Screen::open() {
    if (!loadLayout()) {
        // Undoes what `Show` or `ShowIn` did before, so that a screen without its layout doesn't
        // stay in the tree.
        UIManager::GetInstance().RemoveLayer(*this);
        removeFromParent();
        return false;
    }
    // Set before `opened`, for a `Hide` called in there would otherwise do nothing.
    isOpen_ = true;
    engine::notices().observe(&frame_, engine::kFrameChanged, [this] { fitFrame(); });
    ObserveNotices();
    opened();
    if (!isOpen_) return false;  // it has thought better of it
    fitFrame();
    engine::notices().post(NOTIFY_ON_UI_LAYER_SHOW);
    return true;
}

void Screen::Hide() {
    // A second call, even one made from `closed` or by a listener of the notice, ends here.
    if (!std::exchange(isOpen_, false)) return;
    engine::notices().post(NOTIFY_ON_UI_LAYER_HIDE);
    closed();
    engine::notices().removeAll(this);
    engine::notices().removeAll(&frame_);
    UIManager::GetInstance().RemoveLayer(*this);
    removeFromParent();
}

// It went with the panel or the scene that it lay in.
void Screen::onRelease() {
    // After `Hide` the flag is already false, so `closed` isn't called again.
    if (std::exchange(isOpen_, false)) closed();
}

bool Screen::loadLayout() {
    // A screen without a layout opens too and has no root node, so the code below has to reckon
    // with null. A loaded one isn't loaded twice.
    if (plan_.layout.empty() || m_pRootNode) return true;
    m_pRootNode = load(*this, plan_);
    return m_pRootNode;
}

// --- the frame's shape

void Screen::fitFrame() {
    // Only a pop-up directly in a scene is centred; as a page it stays where its panel has it.
    if (manner_.popUp && engine::cast<engine::Scene>(parent())) {
        const engine::Size stage = engine::stage().size();
        setPosition({stage.width / 2, stage.height / 2});
        SetLand(isPlayed(Play::FlipVariant));
    }
    if (UIManager::IsLowScreenRatio()) OnAdjustUIForLowScreenRatio();
}

void Screen::SetLand(bool land) {
    engine::Node* turned = manner_.popUp ? panel() : m_pRootNode;
    if (!turned) return;
    turned->setRotation(land ? 270 : 0);
    // Some panels are wider than an upright phone, and their close button stands out.
    constexpr float kBeside = 16;
    // Turned, the panel's width runs along the stage's height. With a height of 720 and a width of
    // 860 there is room for 688, so it shrinks to 0.8; a width of 600 gives more than 1 and stays
    // as it is.
    const float room = (engine::stage().size().height - 2 * kBeside) / std::max(turned->size().width, 1.f);
    if (manner_.popUp && land && room < 1) turned->setScale(room);
}

engine::Vec2 Screen::GetAbsolutePosition(const engine::Node* node) {
    engine::Vec2 sum;
    for (; node; node = node->parent()) sum = sum + node->position();
    return sum;
}

// --- drawing

// Whole screens have a felt (assets/UI/Kit/Screen.csb).
bool Screen::fillsFrame() const {
    const engine::Node* felt = m_pRootNode ? m_pRootNode->findIfAny("Felt") : nullptr;
    if (!felt) return false;
    // Goes from the felt up to the screen itself. One hidden or translucent node on the way is
    // enough to let something below shine through.
    for (const engine::Node* node = felt; node != parent(); node = node->parent())
        if (!node->visible() || node->opacity() < 255) return false;
    const engine::Size stage = engine::stage().size();
    // Two opposite corners, one unit inside the edge, stand for the whole frame.
    return felt->hit({1, 1}) && felt->hit({stage.width - 1, stage.height - 1});
}

bool Screen::isCovered() const {
    if (!parent()) return false;
    const auto& all = parent()->children();
    const auto me = std::ranges::find(all, this, &engine::Own<engine::Node>::get);
    // Children are drawn in order, so only those after this one can cover it.
    return std::any_of(me + 1, all.end(), [](const auto& node) {
        const auto* above = engine::cast<Screen>(node);
        return above && above->fillsFrame();
    });
}

// Nobody would see it there, and a moving home screen costs as much as what covers it.
void Screen::drawTree(engine::Canvas& canvas, const engine::Transform& parent, std::uint8_t opacity) {
    if (!isCovered()) Layer::drawTree(canvas, parent, opacity);
}

// --- touches

engine::Node* Screen::panel() const {
    const std::string& name = manner_.bgNameForSideHide;
    return m_pRootNode ? m_pRootNode->findIfAny(name.empty() ? "Sp_bg" : name) : nullptr;
}

bool Screen::hit(engine::Vec2 world) const {
    if (manner_.blockAllTouch) return true;
    const engine::Node* picture = panel();
    return picture && picture->hit(world);
}

bool Screen::isBeside(engine::Vec2 world) const {
    // Without a name no tap counts as beside, even if there is an "Sp_bg".
    const engine::Node* picture = manner_.bgNameForSideHide.empty() ? nullptr : panel();
    return picture && !picture->hit(world);
}

void Screen::listenToPlayer() {
    if (manner_.blockAllTouch) engine::keyboard().close();  // what it wrote into is out of reach now
    auto listener = engine::make<engine::TouchListener>();
    // `OnTouchBegan` is asked first in any case; the touch is kept if either says so.
    listener->began = [this](const engine::Touch& touch) { return OnTouchBegan(touch) || hit(touch.at); };
    listener->moved = [this](const engine::Touch& touch) { OnTouchMoved(touch); };
    listener->ended = [this](const engine::Touch& touch) {
        // Both ends have to lie outside, so a finger that slips off the panel doesn't close it.
        const bool isOutside = isBeside(touch.start) && isBeside(touch.at);  // no drag out of the panel
        isOutside ? onTouchOutside() : OnTouchEnded(touch);
    };
    listener->cancelled = [this](const engine::Touch& touch) { OnTouchCancelled(touch); };
    listen(std::move(listener));
}

}  // namespace game
