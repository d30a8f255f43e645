// What a controller hears of its layers, and which of them has a use for a key.
#include "game/launch/BaseScene.h"

#include <gmock/gmock.h>

#include "engine/loop/Ticker.h"
#include "engine/scene/StageTest.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;

struct Steps : BaseController {
    using BaseController::BaseController;
    void onLayerEnter(BaseLayer&) override { heard.push_back("enters"); }
    void onLayerEnterTransitionDidFinish(BaseLayer&) override { heard.push_back("has entered"); }
    void onLayerExit(BaseLayer&) override { heard.push_back("leaves"); }
    void onLayerKeyBackClicked(BaseLayer&) override { heard.push_back("back key"); }
    std::vector<std::string> heard;
};

// Notes its name when it is asked, and says whether it had a use for the key.
struct KeyLayer : BaseLayer {
    KeyLayer(BaseController& controller, std::string name, std::vector<std::string>& asked, bool uses = false)
        : BaseLayer(controller), name(std::move(name)), asked(asked), uses(uses) {
        listenToKeys();
    }
    bool onBackKeyAction() override {
        asked.push_back(name);
        // Goes away in the midst of the asking, which holds only if the parent walks a copy of its
        // children.
        removeFromParent();
        return uses;
    }
    const std::string name;
    std::vector<std::string>& asked;
    const bool uses;
};

struct BaseSceneTest : StageTest {
    // Declared before the controller, which is made with it.
    Own<BaseScene> scene = make<GameScene>();
    Own<Steps> steps = make<Steps>(*scene);
    std::vector<std::string> asked;
};

TEST_F(BaseSceneTest, TheControllerFollowsItsLayer) {
    const auto root = make<KeyLayer>(*steps, "root", asked);
    steps->setRootLayer(root);
    open(scene);
    // Another key comes first and must not be heard: the list below has a single "back key".
    stage().releaseKey(kBackKey + 1);
    stage().releaseKey(kBackKey);
    // A timer of the layer's own that would run on. Taking the root away has to end it.
    ticker().every(root.get(), "late", 1, [](float) {});
    steps->setRootLayer(nullptr);
    EXPECT_THAT(steps->heard, ElementsAre("enters", "has entered", "back key", "leaves"));
    EXPECT_FALSE(ticker().runs(root.get(), "late"));
}

TEST_F(BaseSceneTest, TheTopmostLayerIsAskedFirst) {
    const auto root = make<KeyLayer>(*steps, "root", asked);
    for (const char* name : {"lowest", "middle", "top"}) {
        const auto layer = make<KeyLayer>(*steps, name, asked, name == std::string_view("middle"));
        layer->add(make<KeyLayer>(*steps, std::string("in ") + name, asked));
        root->add(layer);
    }
    EXPECT_TRUE(root->pollingBackAction());
    // "top" and the layer in it have no use for the key, so the asking goes on; "middle" has one
    // and ends it. Neither "lowest" nor the root is reached.
    EXPECT_THAT(asked, ElementsAre("in top", "top", "in middle", "middle"));
    // No layer here overrides the menu action, so the answer is the base's false.
    EXPECT_FALSE(root->pollingMenuAction());
}

}  // namespace
}  // namespace game
