#include <gmock/gmock.h>

#include "game/screens/common/GuestLoginLayer.h"
#include "game/screens/common/NetworkTipsUILayer.h"
#include "game/screens/common/ToastLayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {
namespace {

using namespace engine;

struct CommonTest : ScreenTest {
    CommonTest() { files().addSearchPath("UI"); }
};

TEST_F(CommonTest, AGuestChangesToAnAccount) {
    std::vector<std::string> heard;
    Ref ear;
    for (const auto& notice : {REQUEST_LOGOUT_DIRECT_LRV_LOGIN, REQUEST_LOGOUT_DIRECT_Zank_LOGIN})
        notices().observe(&ear, notice, [&heard, name = notice.name] { heard.emplace_back(name); });

    openScreen<GuestLoginLayer>(false);
    auto* box = openScreen<GuestLoginLayer>();  // in place of the first
    ASSERT_TRUE(box);
    EXPECT_TRUE(box->find("Text_tips_0")->visible());
    tap(*box->find("btn_cancel"));
    EXPECT_FALSE(isOpen(UI_TYPE_GUEST_LOGIN));

    const Playing upright(Play::FlipVariant);
    box = openScreen<GuestLoginLayer>(false);
    EXPECT_FALSE(box->find("Text_tips_0")->visible());
    EXPECT_EQ(box->find("Sp_bg")->rotation(), 270);
    tap(*box->find("btn_login_zank"));
    EXPECT_FALSE(isOpen(UI_TYPE_GUEST_LOGIN));
    EXPECT_THAT(heard, testing::ElementsAre(REQUEST_LOGOUT_DIRECT_Zank_LOGIN.name));
}

TEST_F(CommonTest, SeveralToastsFloatAtOnce) {
    const auto count = [&] { return km::KMHelper::findAllComponents<ToastLayer>(scene).size(); };
    ToastLayer::show("一");
    seconds(1);
    ToastLayer::show("二");
    EXPECT_EQ(count(), 2u);
    seconds(1.8f);
    EXPECT_EQ(count(), 1u);
    seconds(1);
    EXPECT_EQ(count(), 0u);
}

TEST_F(CommonTest, TheNetworkTipCountsUntilTheAnswerIsThere) {
    bool arrived = false;
    auto* tips = openScreen<NetworkTipsUILayer>([&] { return arrived; });
    ASSERT_TRUE(tips);
    EXPECT_EQ(textOf(tips->find("Text_tips")), "正在获取您的资料.（15秒）");
    seconds(2.1f);
    EXPECT_EQ(textOf(tips->find("Text_tips")), "正在获取您的资料...（13秒）");
    arrived = true;
    seconds(1);
    EXPECT_FALSE(isOpen(UI_TYPE_NETWORK_TIPS));
    EXPECT_FALSE(openScreen<NetworkTipsUILayer>([&] { return arrived; }));

    arrived = false;
    openScreen<NetworkTipsUILayer>([&] { return arrived; });
    seconds(15.5f);
    EXPECT_TRUE(isOpen(UI_TYPE_NETWORK_TIPS));
    seconds(1);
    EXPECT_FALSE(isOpen(UI_TYPE_NETWORK_TIPS));
}

}  // namespace
}  // namespace game
