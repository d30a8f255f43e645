// The client has two scenes, the splash and the main scene, each run by a controller. The scene owns the
// controller, and that owns the scene's root layer and hears when it has entered:
//
//     struct SplashController : BaseController {
//         explicit SplashController(BaseScene& scene) : BaseController(scene) {
//             setRootLayer(make<SplashLayer>(*this));
//         }
//         void onLayerEnterTransitionDidFinish(BaseLayer& layer) override { ... }
//     };
//
// Screens are no part of this: they are shown above the root layer by the UIManager, to which each scene
// makes itself known as it starts.
#pragma once

#include "engine/scene/Scene.h"

namespace game {

class BaseController;

class BaseLayer : public engine::Layer {
public:
    explicit BaseLayer(BaseController& controller) : controller_(&controller) {}
    void onEnterFinished() override;

private:
    engine::Weak<BaseController> controller_;
};

class BaseScene : public engine::Scene {
public:
    void init();  // screens are shown here from now on
    void setRootController(engine::Own<BaseController> controller) { controller_ = std::move(controller); }

private:
    engine::Own<BaseController> controller_;
};

class BaseController : public engine::Ref {
public:
    explicit BaseController(BaseScene& scene) : scene_(&scene) {}

    void setRootLayer(engine::Own<BaseLayer> layer);
    BaseLayer* getRootLayer() const { return root_.get(); }

    // A layer of the scene is on stage, the root or another.
    virtual void onLayerEnterTransitionDidFinish(BaseLayer&) {}

private:
    engine::Weak<BaseScene> scene_;
    engine::Own<BaseLayer> root_;
};

}  // namespace game
