/*
 * Passes on what happens to a scene's layers to the controller, and finds the layer that has a use
 * for a key. Layers know their controller weakly, so once it is gone their events go nowhere. The
 * dark mask belongs to the controller and moves from one root layer to the next.
 */
#include "game/launch/BaseScene.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Touch.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/widgets/ScreenUtils.h"

namespace game {
namespace {

constexpr engine::Colour kDark{0, 0, 0, 158};

}  // namespace

// --- layers

bool BaseLayer::isRoot() const {
    return controller_ && controller_.get()->getRootLayer() == this;
}

void BaseLayer::onEnter() {
    if (controller_) controller_.get()->onLayerEnter(*this);
}

void BaseLayer::onEnterFinished() {
    if (controller_) controller_.get()->onLayerEnterTransitionDidFinish(*this);
    // What the scene before has left behind.
    if (isRoot()) engine::ticker().once(this, "removeUnusedTexture", 0.5f, Utils::removeUnusedTextureAfter);
}

void BaseLayer::onLeave() {
    if (controller_) controller_.get()->onLayerExit(*this);
    if (isRoot()) engine::ticker().cancelAll(this);
}

void BaseLayer::listenToKeys() {
    onKey([this](int code) {
        if (code == engine::kBackKey && controller_) controller_.get()->onLayerKeyBackClicked(*this);
    });
}

// Goes depth first from the last child to the first, the layer itself after its children, and
// stops at the first that returns true.
bool BaseLayer::poll(bool (BaseLayer::*action)()) {
    const auto layers = children();  // some may go while they are asked
    for (auto child = layers.rbegin(); child != layers.rend(); ++child)
        if (auto* layer = engine::cast<BaseLayer>(child->get()); layer && layer->poll(action)) return true;
    return (this->*action)();
}

// --- the scene and its controller

void BaseScene::init() {
    UIManager::GetInstance().EnterScene(*this);
}

BaseController::BaseController(BaseScene& scene)
    : scene_(&scene), mask_(engine::make<engine::ColourLayer>(kDark)) {
    mask_->setVisible(false);
}

void BaseController::setRootLayer(engine::Own<BaseLayer> layer) {
    // The old root leaves while root_ still names it, so that its onLeave finds isRoot true and
    // cancels its timers.
    if (root_) root_->removeFromParent();
    root_ = std::move(layer);
    if (BaseScene* scene = scene_.get()) scene->add(root_);
    mask_->removeFromParent();
    if (root_) root_->add(mask_);
}

}  // namespace game
