/*
 * Shows one picture, lays a second over it after 0.6 seconds, and leaves for the main scene when
 * the login notice arrives. SplashScene::init makes the controller, which makes the layer; once
 * the layer has finished entering, a 1.2 second timer starts the requests.
 * NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS then brings handOver. Observer and timers are
 * registered under the controller, so that handOver can drop them together.
 */
#include "game/launch/SplashScene.h"

#include "engine/loop/Ticker.h"
#include "engine/scene/Action.h"
#include "engine/scene/Picture.h"
#include "engine/scene/Stage.h"
#include "game/launch/MainController.h"
#include "game/models/WhiteListModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/notices/App.h"
#include "game/shell/screens/UIManager.h"

namespace game {
namespace {

class SplashLayer : public BaseLayer {
public:
    explicit SplashLayer(BaseController& controller) : BaseLayer(controller) {
        addPicture("Texture/shanping1.png", 0);
        run(engine::seq(engine::delay(0.6f),
                        engine::call([this] { addPicture("Texture/splashImage.png", 3); })));
    }

private:
    // As wide as the window, and stretched to its height where that is more than the design's.
    void addPicture(std::string_view file, int z) {
        const auto picture = engine::Picture::create(file);
        if (!picture) return;
        picture->setPosition({size().width / 2, size().height / 2});
        if (UIManager::IsLowScreenRatio()) picture->setScale({1, size().height / kDesignSize.height});
        add(picture, z);
    }
};

class SplashController : public BaseController {
public:
    explicit SplashController(BaseScene& scene) : BaseController(scene) {
        engine::notices().observe(this, NOTIFY_ON_HTTP_DOWNLOAD_LOGIN_CGI_SUCCESS, [this] { handOver(); });
        setRootLayer(engine::make<SplashLayer>(*this));
    }

    void onLayerEnterTransitionDidFinish(BaseLayer&) override {
        engine::ticker().once(this, "enterMainScene", 1.2f, [this](float) { enterMainScene(); });
    }

private:
    void enterMainScene() {
        // Set before GetCGI, so that handOver finds this timer and cancels it even if the notice
        // comes during the request itself.
        engine::ticker().once(this, "CGITimeOut", 3,
                              [](float) { FeatureSwitches::GetInstance().CGITimeOut(); });
        FeatureSwitches::GetInstance().GetCGI();
        WhiteListModel::GetInstance().GetWhiteList();
    }

    void handOver() {
        // The observer goes first, so that a second notice cannot start a second main scene.
        engine::notices().removeAll(this);
        engine::ticker().cancelAll(this);
        UIManager::GetInstance().ClearAllUILayer();

        auto scene = engine::make<MainScene>();
        // The scene keeps this callback, so it holds a plain pointer: an owning one would make the
        // scene keep itself alive.
        scene->whenEntered([main = scene.get()] { main->initWith(MAIN_SCENE_LOGIN, {.byItself = true}); });
        engine::stage().run(scene);
    }
};

}  // namespace

void SplashScene::init() {
    BaseScene::init();
    setRootController(engine::make<SplashController>(*this));
}

}  // namespace game
