#include "game/launch/BaseScene.h"

#include "engine/loop/Ticker.h"
#include "game/shell/screens/UIManager.h"

namespace game {

void BaseLayer::onEnterFinished() {
    BaseController* controller = controller_.get();
    if (!controller) return;
    controller->onLayerEnterTransitionDidFinish(*this);
    if (controller->getRootLayer() != this) return;
    // What the scene before has left behind.
    engine::ticker().once(this, "removeUnusedTexture", 0.5f, [](float) { UIManager::ClearTextureMemory(); });
}

void BaseScene::init() {
    UIManager::GetInstance().EnterScene(*this);
}

void BaseController::setRootLayer(engine::Own<BaseLayer> layer) {
    if (root_) root_->removeFromParent();
    root_ = std::move(layer);
    if (BaseScene* scene = scene_.get()) scene->add(root_);
}

}  // namespace game
