// The spinner, and the way to screens that may not be built yet.
#include <gmock/gmock.h>

#include "engine/ui/Text.h"
#include "game/shell/screens/LoadingLayer.h"
#include "game/shell/screens/ScreenList.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {
namespace {

using namespace engine;

struct LoadingTest : ScreenTest {
    // What floats over the scene; empty when nothing does.
    std::string tip() const {
        const auto* tips = km::KMHelper::findComponent<TipsLayer>(scene);
        const auto* text = km::KMHelper::findComponent<Text>(const_cast<TipsLayer*>(tips));
        return text ? text->text() : "";
    }
};

TEST_F(LoadingTest, EndsByItselfCountedFromTheLatestCall) {
    LoadingLayer::ShowLoadingLayer(10);
    seconds(8);
    LoadingLayer::ShowLoadingLayer(10);
    seconds(8);
    EXPECT_TRUE(isOpen(UI_TYPE_LOADING));
    EXPECT_EQ(tip(), "");
    seconds(2.2f);
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING));
    EXPECT_EQ(tip(), "网络超时，请稍后重试。");
}

TEST_F(LoadingTest, HiddenInTimeSaysNothing) {
    LoadingLayer::ShowLoadingLayer(1);
    LoadingLayer::HideLoadingLayer();
    LoadingLayer::HideLoadingLayer();
    seconds(2);
    EXPECT_EQ(tip(), "");
}

TEST_F(LoadingTest, StandsInTheMiddleOfEveryFrameMovedByTheOffset) {
    for (const Size pixels : {Size{1136, 640}, Size{1024, 768}}) {
        frame(pixels);
        LoadingLayer::ShowLoadingLayer(5, {80, -100});
        const Node& spinner = *UIManager::GetInstance().GetUILayer(UI_TYPE_LOADING)->children().front();
        EXPECT_NEAR(spinner.position().x, 568 + 80, 0.1f);
        EXPECT_NEAR(spinner.position().y, stage().size().height / 2 - 100, 0.1f);
        LoadingLayer::HideLoadingLayer();
    }
}

TEST_F(LoadingTest, AScreenToComeIsNamedUntilItIsThere) {
    struct Mail : UIBaseLayer {
        Mail() : UIBaseLayer({.type = UI_TYPE_MAIL}) {}
    };
    EXPECT_FALSE(openScreen(UI_TYPE_MAIL));
    EXPECT_THAT(tip(), testing::StartsWith("邮件"));

    addScreen<Mail>(UI_TYPE_MAIL);
    EXPECT_TRUE(openScreen(UI_TYPE_MAIL));
    EXPECT_TRUE(isOpen(UI_TYPE_MAIL));

    int tab = 0;
    addScreen(UI_TYPE_STORE, [&](const Value& with) { tab = int(with.integer()); });
    openScreen(UI_TYPE_STORE, 3);
    EXPECT_EQ(tab, 3);
}

}  // namespace
}  // namespace game
