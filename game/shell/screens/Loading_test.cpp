// The spinner, and the way to screens that may not be built yet.
#include <gmock/gmock.h>

#include "engine/ui/Text.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/ScreenList.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {
namespace {

using namespace engine;

struct LoadingTest : ScreenTest {
    // What floats over the scene; empty when nothing does.
    std::string tip() const {
        const auto* tips = km::KMHelper::findComponent<TipsLayer>(scene);
        return engine::textOf(km::KMHelper::findComponent<RichText>(const_cast<TipsLayer*>(tips)));
    }
};

TEST_F(LoadingTest, EndsByItselfCountedFromTheLatestCall) {
    LoadingLayer::ShowLoadingLayer(10);
    seconds(8);
    LoadingLayer::ShowLoadingLayer(10);
    seconds(8);
    // It is 16 seconds after the first call but only 8 after the second, so the limit of 10 must
    // count from the second.
    EXPECT_TRUE(isOpen(UI_TYPE_LOADING));
    EXPECT_EQ(tip(), "");
    // Now 10.2 seconds after the second call, just past its limit.
    seconds(2.2f);
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING));
    EXPECT_EQ(tip(), "网络超时，请稍后重试。");
}

TEST_F(LoadingTest, HiddenInTimeSaysNothing) {
    LoadingLayer::ShowLoadingLayer(1);
    LoadingLayer::HideLoadingLayer();
    // The second call finds no layer and does nothing.
    LoadingLayer::HideLoadingLayer();
    // Goes past the limit of 1 second, to see that no tip comes from the layer hidden before.
    seconds(2);
    EXPECT_EQ(tip(), "");
}

TEST_F(LoadingTest, StandsInTheMiddleOfEveryFrameMovedByTheOffset) {
    LoadingLayer::ShowLoadingLayer(5, {80, -100});
    const Node& layer = *UIManager::GetInstance().GetUILayer(UI_TYPE_LOADING);
    for (const Size pixels : {Size{1136, 640}, Size{1024, 768}, Size{2560, 1080}}) {
        stage().setFrame(pixels);
        // The spinner's position counts from its layer, so the layer's own is added; the picture
        // is the first child because Start adds it.
        const Vec2 spinner = layer.position() + layer.children().front()->position();
        // 568 is half of 1136, so x must be 648 in all three frames, while y follows the height of
        // the stage.
        EXPECT_NEAR(spinner.x, 568 + 80, 0.1f);
        EXPECT_NEAR(spinner.y, stage().size().height / 2 - 100, 0.1f);
    }
}

TEST_F(LoadingTest, AWayCarriesWhatItsScreenMustKnow) {
    struct Store : UIBaseLayer {
        explicit Store(StoreTab at) : UIBaseLayer({.type = UI_TYPE_STORE}), tab(at) {}
        StoreTab tab;
    };
    addScreen<Store>(ways::Store);
    EXPECT_TRUE(openScreen(ways::Store, STORE_TAB_BAG));
    // The tab given to openScreen has to reach the constructor through the way.
    EXPECT_EQ(UIManager::GetInstance().GetUILayer<Store>(UI_TYPE_STORE)->tab, STORE_TAB_BAG);
    EXPECT_FALSE(openScreen(ways::Store, STORE_TAB_ITEM)) << "it is open already";
}

}  // namespace
}  // namespace game
