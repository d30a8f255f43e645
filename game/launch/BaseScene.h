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
// makes itself known as it starts. A GameScene has nothing but them.
#pragma once

#include "engine/scene/Scene.h"

namespace game {

class BaseController;

class BaseLayer : public engine::Layer {
public:
    explicit BaseLayer(BaseController& controller) : controller_(&controller) {}
    void onEnter() override;
    void onEnterFinished() override;
    void onLeave() override;

    // Whether the layer or one in it has a use for the key. The topmost is asked first.
    bool pollingBackAction() { return poll(&BaseLayer::onBackKeyAction); }
    bool pollingMenuAction() { return poll(&BaseLayer::onMenuKeyAction); }

protected:
    virtual bool onBackKeyAction() { return false; }
    virtual bool onMenuKeyAction() { return false; }
    void listenToKeys();  // from now on the controller hears the back key

private:
    bool poll(bool (BaseLayer::*action)());
    bool isRoot() const;

    engine::Weak<BaseController> controller_;
};

enum class SceneType { Splash = 1, Main = 2, Game = 3 };

class BaseScene : public engine::Scene {
public:
    explicit BaseScene(SceneType type) : type_(type) {}
    void init();  // screens are shown here from now on
    SceneType type() const { return type_; }

    void setRootController(engine::Own<BaseController> controller) { controller_ = std::move(controller); }
    BaseController* getRootController() const { return controller_.get(); }

private:
    const SceneType type_;
    engine::Own<BaseController> controller_;
};

class GameScene : public BaseScene {
public:
    GameScene() : BaseScene(SceneType::Game) {}
    void initWith() { init(); }
};

class BaseController : public engine::Ref {
public:
    explicit BaseController(BaseScene& scene);

    void setRootLayer(engine::Own<BaseLayer> layer);
    BaseLayer* getRootLayer() const { return root_.get(); }
    engine::ColourLayer& getMaskLayer() const { return *mask_; }  // darkens the root layer once it is visible

    // What happens to a layer of the scene, the root or another.
    virtual void onLayerEnter(BaseLayer&) {}
    virtual void onLayerEnterTransitionDidFinish(BaseLayer&) {}  // all that is in the scene has entered
    virtual void onLayerExit(BaseLayer&) {}
    virtual void onLayerKeyBackClicked(BaseLayer&) {}

private:
    engine::Weak<BaseScene> scene_;
    engine::Own<BaseLayer> root_;
    engine::Own<engine::ColourLayer> mask_;
};

}  // namespace game
