/*
 * Checks how long a message stays, that a new one replaces the old, and where its middle lies on a
 * narrow frame and on the upright table.
 */
#include "game/shell/screens/TipsLayer.h"

#include "engine/ui/Text.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {
namespace {

using namespace engine;

struct TipsTest : ScreenTest {
    // What a node tells now.
    static std::string toldBy(Node& node) {
        return engine::textOf(km::KMHelper::findComponent<RichText>(&node));
    }
};

TEST_F(TipsTest, StayAWhileAndGo) {
    TipsLayer::showTips(scene, "一", {568, 320});
    seconds(2);
    EXPECT_EQ(toldBy(*scene), "一");
    TipsLayer::showTips(scene, "二", {568, 320});
    EXPECT_EQ(toldBy(*scene), "二");
    EXPECT_EQ(scene->children().size(), 1u);
    // The second message lives 2.6 seconds from its own start: after 2.5 it is still there, after
    // 2.7 gone.
    seconds(2.5f);
    EXPECT_EQ(toldBy(*scene), "二");
    seconds(0.2f);
    EXPECT_EQ(toldBy(*scene), "");

    TipsLayer::showTips(nullptr, "三", {});
    TipsLayer::RemoveTipsLayer(scene);
}

TEST_F(TipsTest, StandInTheMiddleOfEveryFrame) {
    frame({1024, 768});
    // The background is added first, so it is the front child of the message.
    const auto middleOfTips = [&] { return middle(*scene->children().front()->children().front()); };
    TipsLayer::showTips(scene, {{Colour{255, 0, 0}, "红方"}, {Colour{}, "认输了。"}}, {568, 320});
    EXPECT_NEAR(middleOfTips().y, 426, 0.1f);
    TipsLayer::showTips(scene, "一", {568, 320}, false);
    EXPECT_NEAR(middleOfTips().y, 320, 0.1f);

    const Playing upright(
        Play::FlipVariant);  // the phone is held upright: the message stands on the frame's side
    TipsLayer::showTips(scene, "一", {568, 426});
    EXPECT_NEAR(middleOfTips().x, 568, 0.1f);
    // The shift of 106 goes along x; turned by 270 degrees about the middle it points up: 426 +
    // 106 = 532.
    EXPECT_NEAR(middleOfTips().y, 532, 0.1f);
}

}  // namespace
}  // namespace game
