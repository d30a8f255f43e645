/*
 * Opens the common boxes, tips and cells in a test scene, touches them as a player would, and
 * checks what is shown and what is reported back. Time passes only through seconds(), so the
 * limits of toasts and countdowns are tested just before and just after they fall due. Several
 * tests run once normally and once with a Playing for FlipVariant in scope, in which the screens
 * are turned upright.
 */
#include <gmock/gmock.h>

#include "engine/scene/Picture.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/items/ItemModel.h"
#include "game/notices/Login.h"
#include "game/screens/common/GuestLoginLayer.h"
#include "game/screens/common/ItemGrid.h"
#include "game/screens/common/ItemTipsLayer.h"
#include "game/screens/common/MoneyLackLayer.h"
#include "game/screens/common/NetworkTipsUILayer.h"
#include "game/screens/common/SurForPeaceLayer.h"
#include "game/screens/common/ToastLayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/Head.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {
namespace {

using namespace engine;

struct CommonTest : ScreenTest {
    // With this folder searched too, files can be named without UI/ in front.
    CommonTest() { files().addSearchPath("UI"); }
};

// Cancel only closes the box, while a login button closes it and posts its notice. Hence just one
// notice is heard in the end, though both are observed.
TEST_F(CommonTest, AGuestChangesToAnAccount) {
    std::vector<std::string> heard;
    Ref ear;
    for (const auto& notice : {REQUEST_LOGOUT_DIRECT_LRV_LOGIN, REQUEST_LOGOUT_DIRECT_Zank_LOGIN})
        notices().observe(&ear, notice, [&heard, name = notice.name] { heard.emplace_back(name); });

    openScreen<GuestLoginLayer>(GuestLoginLayer::AfterTutorial);
    // The first box hides Text_tips_0 and this one shows it, so the check below also proves that
    // the new one took over.
    auto* box = openScreen<GuestLoginLayer>();  // in place of the first
    ASSERT_TRUE(box);
    EXPECT_TRUE(box->find("Text_tips_0")->visible());
    tap(*box->find("btn_cancel"));
    EXPECT_FALSE(isOpen(UI_TYPE_GUEST_LOGIN));

    const Playing upright(Play::FlipVariant);
    box = openScreen<GuestLoginLayer>(GuestLoginLayer::AfterTutorial);
    EXPECT_FALSE(box->find("Text_tips_0")->visible());
    EXPECT_EQ(box->find("Sp_bg")->rotation(), 270);
    tap(*box->find("btn_login_zank"));
    EXPECT_FALSE(isOpen(UI_TYPE_GUEST_LOGIN));
    EXPECT_THAT(heard, testing::ElementsAre(REQUEST_LOGOUT_DIRECT_Zank_LOGIN.name));
}

// Checks that the tip opens on touch, closes when the finger lifts, and stays on the screen
// wherever the cell is.
TEST_F(CommonTest, AnItemTellsMoreWhileAFingerRestsOnIt) {
    addScreen<ItemTipsLayer>(ways::ItemTips);
    const auto cell = make<ItemGrid>();
    scene->add(cell);
    cell->SetData({.id = 2099020003, .text = "2", .name = "碎片", .description = "集齐十片", .isDouble = true});
    const auto bubble = [&](Vec2 at) {
        cell->setPosition(at);
        finger(TouchPhase::Began, at);
        EXPECT_TRUE(isOpen(UI_TYPE_ITEM_TIPS));
        EXPECT_EQ(textOf(scene->find("TextName")), "碎片");
        Node* shown = scene->find("tips1");
        // The box is measured in the scene, after any rotation, so that its sides can be compared
        // with the screen's.
        return shown->toWorld().box({0, 0, shown->size().width, shown->size().height});
    };
    // The cell is at y 200, so the bubble's lower edge is 90 above it.
    EXPECT_EQ(bubble({500, 200}).y, 290);
    // The finger lifts far from the cell, and the tip has to close all the same.
    finger(TouchPhase::Ended, {900, 600});
    EXPECT_FALSE(isOpen(UI_TYPE_ITEM_TIPS));

    for (const bool upright : {false, true}) {
        std::optional<Playing> flipVariant;
        if (upright) flipVariant.emplace(Play::FlipVariant);
        // Opposite corners, near the edges of the 1136 by 640 scene, where a bubble that didn't
        // move inwards would stick out.
        for (const Vec2 corner : {Vec2{20, 620}, Vec2{1116, 20}}) {
            const Rect box = bubble(corner);
            EXPECT_TRUE(box.x >= 0 && box.y >= 0 && box.right() <= 1136 && box.top() <= 640) << corner.x;
            EXPECT_EQ(box.height > box.width, upright);
            finger(TouchPhase::Ended, corner);
        }
    }

    cell->SetData({.text = "2"}, false);
    finger(TouchPhase::Began, {1116, 20});
    EXPECT_FALSE(isOpen(UI_TYPE_ITEM_TIPS));

    const auto owned = [&](int count) {
        cell->SetItemCostState(count, 5);
        return cell->find("txt_cur_num")->colour();
    };
    // Exactly as many as needed is enough: 5 of 5 looks like 6 of 5, and 4 of 5 does not.
    EXPECT_EQ(owned(5), owned(6));
    EXPECT_NE(owned(4), owned(5));
}

TEST_F(CommonTest, ACellThatIsUsedAgainShowsNothingOfTheLastItem) {
    // viewOf() takes names and types from these tables; without them every item would count as
    // unknown.
    ConfigLoadModel::GetInstance().Init();
    const auto cell = make<ItemGrid>();
    // Gives the cell's text, a space, and the name if it is visible, so one string shows both what
    // is there and what is left over.
    const auto shows = [&](const ItemCount& item) {
        cell->SetData(viewOf(item, true));
        const std::string name = cell->find("txt_des")->visible() ? textOf(cell->find("txt_des")) : "";
        return textOf(cell->find("txt_name")) + " " + name;
    };
    EXPECT_EQ(shows({2007030002, kForever}), "永久 金冠");
    EXPECT_EQ(shows({2007030002, 7}), "7天 金冠");
    // Puts the cell in its cost state, which hides the text and shows two numbers. The next
    // SetData() has to undo that.
    cell->SetItemCostState(2, 5);
    EXPECT_EQ(shows({kFragmentItem, 7}), "7 流星碎片");
    EXPECT_TRUE(cell->find("txt_name")->visible());
    EXPECT_FALSE(cell->find("txt_cost_num")->visible());
    EXPECT_EQ(viewOf({kFragmentItem, 7}).time, "") << "it doesn't end";
    EXPECT_EQ(viewOf({2007000011, 1}).description, "-赢棋时的军衔积分,多得100%\n");
    EXPECT_EQ(shows({1, 7}), "7 ") << "newer than the tables";
    EXPECT_TRUE(cell->find("Image_icon")->visible());
    // An id of 0 is an empty cell: no text, no name and no icon.
    EXPECT_EQ(shows({}), " ");
    EXPECT_FALSE(cell->find("Image_icon")->visible());
}

TEST_F(CommonTest, WhoLacksCoinsIsLedToThem) {
    std::vector<int> tabs;
    // Stands in for the store: it notes the tab and returns true through the comma operator.
    addScreen(ways::Recharge, [&](RechargeTab tab) { return tabs.push_back(tab), true; });
    for (const bool upright : {false, true}) {
        std::optional<Playing> flipVariant;
        if (upright) flipVariant.emplace(Play::FlipVariant);
        auto* box = openScreen<MoneyLackLayer>();
        ASSERT_TRUE(box);
        Node& button = *box->find("ButtonConfirm");
        const Rect place = button.toWorld().box({0, 0, button.size().width, button.size().height});
        // A button that is wider than high turns into one that is higher than wide when the box is
        // upright.
        EXPECT_EQ(place.height > place.width, upright);
        tap(button);
        EXPECT_FALSE(isOpen(UI_TYPE_MONEY_LACK));
    }
    EXPECT_THAT(tabs, testing::ElementsAre(RECHARGE_TAB_COIN, RECHARGE_TAB_COIN));
}

TEST_F(CommonTest, AHeadThatCannotBeReadIsTheDefaultOne) {
    files().write(files().writable() + "broken.png", "no picture");
    const auto place = Picture::create("AtlasCommon/bg_text.png");
    const Size room = place->size();
    showHead(place.get(), files().writable() + "broken.png");
    EXPECT_EQ(place->frame()->area, sheets().frame("AtlasCommon/bg_head_default.png")->area);
    // The default head has to take the room of the picture it replaces, whatever its own size.
    EXPECT_EQ(place->size(), room);
    showHead(place.get(), "Texture/mask.png");
    EXPECT_EQ(place->frame()->texture, sheets().frame("Texture/mask.png")->texture);
    EXPECT_EQ(playerName("", 10001), "V10001");
}

// The first toast is 2.8 seconds old when one is left, and the second is then 1.8. So a toast
// lasts longer than 1.8 seconds and no longer than 2.8.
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
    // After two whole seconds there are two more dots and two seconds less.
    EXPECT_EQ(textOf(tips->find("Text_tips")), "正在获取您的资料...（13秒）");
    arrived = true;
    seconds(1);
    EXPECT_FALSE(isOpen(UI_TYPE_NETWORK_TIPS));
    // If the answer is already there, the tip doesn't open and openScreen() gives null.
    EXPECT_FALSE(openScreen<NetworkTipsUILayer>([&] { return arrived; }));

    arrived = false;
    openScreen<NetworkTipsUILayer>([&] { return arrived; });
    // Nobody answers this time: half a second past the countdown the tip is still there, a second
    // later it has given up.
    seconds(15.5f);
    EXPECT_TRUE(isOpen(UI_TYPE_NETWORK_TIPS));
    seconds(1);
    EXPECT_FALSE(isOpen(UI_TYPE_NETWORK_TIPS));
}

TEST_F(CommonTest, AQuestionOfTheTableIsAnsweredWithinTenSeconds) {
    std::vector<std::string> answers;
    const auto ask = [&](const std::string& name) {
        const auto answer = [&answers, name](bool yes) { answers.push_back(name + (yes ? " yes" : " no")); };
        return openScreen<SurForPeaceLayer>(PeaceQuestion{name, "想要认输，是否同意？", answer});
    };
    const auto* question = ask("小明");
    ASSERT_TRUE(question);
    EXPECT_EQ(textOf(scene->find("PlayerName")), "小明");
    EXPECT_EQ(textOf(scene->find("Text_1_0")), "想要认输，是否同意？");
    EXPECT_FALSE(ask("小红")) << "one at a time";
    seconds(0.7f);
    tap(*scene->find("Button_ok"));
    // At 0.7 seconds the tap is ignored; at 0.9 the same tap counts.
    EXPECT_THAT(answers, testing::IsEmpty()) << "that finger was on its way to the board";
    seconds(0.2f);
    tap(*scene->find("Button_ok"));
    ask("小强");
    seconds(9.5f);
    EXPECT_EQ(textOf(scene->find("LeftTime")), "1");
    // The last second still takes an answer.
    tap(*scene->find("Button_ok"));
    seconds(1);
    ask("小红");
    // The refusal works at once, without the wait that Button_ok has.
    tap(*scene->find("Button_cancel"));
    ask("老李");
    // No answer within ten seconds is reported as a no.
    seconds(10.1f);
    EXPECT_FALSE(isOpen(UI_TYPE_SUR_FOR_PEACE));
    EXPECT_THAT(answers, testing::ElementsAre("小明 yes", "小强 yes", "小红 no", "老李 no"));
}

}  // namespace
}  // namespace game
