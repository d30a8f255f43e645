// What the player owns, from the daily sign-in to the frame around his head.
#include <gmock/gmock.h>

#include "engine/ui/Text.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/items/ItemModel.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/widgets/KMHelper.h"

namespace game {
namespace {

using localserver::Thing;

// Walks through rewards, store and table by touch, and compares what the client shows with what
// the server holds: estate() and the property of the community server.
struct ShoppingTest : LaunchedTest {
    // Serves twice: as the item in the server's property and the client's bag, and as the tag of
    // the node that isWorn() looks for.
    static constexpr std::int32_t kRailway = 2007030003;

    // The topmost widget that reads so.
    static void pressText(eUIType type, std::string_view words) {
        auto* screen = UIManager::GetInstance().GetUILayer(type);
        ASSERT_TRUE(screen) << words;
        // The whole text must match and be visible. After the tap 0.6 s pass, so that a screen it
        // opens can come in. If nothing matches, the test fails below, with the words it looked
        // for.
        for (engine::Text* text : km::KMHelper::findAllComponents<engine::Text>(screen))
            if (text->text() == words && text->visible()) return tap(*text), seconds(0.6f);
        FAIL() << "nothing reads " << words;
    }
    // Around somebody's head.
    static bool isWorn(eUIType type) { return isWorn(UIManager::GetInstance().GetUILayer(type)); }
    // Searches the tree downwards and stops at the first node with the tag. Null counts as not
    // worn, so a screen that isn't open yet can be polled.
    static bool isWorn(const engine::Node* around) {
        return around &&
               (around->childByTag(kRailway) ||
                std::ranges::any_of(around->children(), [](auto& child) { return isWorn(child.get()); }));
    }
    // The answer is settled before the pause, which is spent even when the screen hasn't come.
    bool opens(eUIType type) {
        const bool opened = live(5, [type] { return isOpen(type); });
        seconds(0.6f);  // until it has come in
        return opened;
    }
};

TEST_F(ShoppingTest, FromTheSignInToAFrameAroundTheHead) {
    // Four days of the month are signed, so this is the fifth, and its box comes as a second
    // window after the daily reward. The client learns of it by the restart.
    signIn() = {.ofWeek = 2, .ofMonth = 4, .lastDay = 0};
    const std::int64_t before = estate().coins;
    restart();
    ASSERT_TRUE(opens(UI_TYPE_LOGIN_REWARD));
    EXPECT_TRUE(isOpen(UI_TYPE_HOME));
    press(UI_TYPE_LOGIN_REWARD, "btn_reward");
    ASSERT_TRUE(opens(UI_TYPE_ITEM_GET));
    press(UI_TYPE_ITEM_GET, "Button_ok");
    ASSERT_TRUE(opens(UI_TYPE_ITEM_GET)) << "the box of the fifth day";
    EXPECT_FALSE(isOpen(UI_TYPE_LOGIN_REWARD));
    press(UI_TYPE_ITEM_GET, "Button_ok");
    EXPECT_EQ(estate().coins, before + 800);
    const auto fragments = [] { return ItemModel::GetInstance().GetItemInfo(kFragmentItem)->count; };
    // The server sets the number here, whatever the box held; the client has to come to the same.
    EXPECT_TRUE(live(5, [&] {
        return fragments() == server.community.property.find(uin(), kFragmentItem)->count;
    })) << "the bag knows what has come";

    // He comes to the same screen by another way, through his tasks, and must find the button
    // locked there too.
    press(UI_TYPE_HOME, "ImageTaskClick");
    press(UI_TYPE_TASK, "Button_sign");
    ASSERT_TRUE(opens(UI_TYPE_LOGIN_REWARD));
    EXPECT_FALSE(UIManager::GetInstance()
                     .GetUILayer(UI_TYPE_LOGIN_REWARD)
                     ->find<engine::Widget>("btn_reward")
                     ->enabled())
        << "it is taken";
    press(UI_TYPE_LOGIN_REWARD, "btn_close");
    UIManager::GetInstance().Close(UI_TYPE_TASK);

    press(UI_TYPE_HOME, "Button_shop");
    press(UI_TYPE_STORE, "BtnTab1");
    pressText(UI_TYPE_STORE, "铁道兵");
    press(UI_TYPE_PROPERTY_DETAIL, "30");
    press(UI_TYPE_PROPERTY_DETAIL, "Button_2");
    const auto owned = [this] { return server.community.property.find(uin(), kRailway); };
    // The server has booked it and the client has heard of it; either alone would leave the next
    // steps without ground.
    ASSERT_TRUE(live(5, [&] { return owned() && ItemModel::GetInstance().GetItemInfo(kRailway); }));
    // 800 from the sign-in less the price of 6800: he ends 6000 below where he began.
    EXPECT_EQ(estate().coins, before + 800 - 6800);
    press(UI_TYPE_PROPERTY_DETAIL, "Button_Close");

    press(UI_TYPE_STORE, "BtnTab3");
    // While the loading picture is up, the cards can't be relied on to be there.
    ASSERT_TRUE(live(5, [] {
        return !UIManager::GetInstance().GetUILayer(UI_TYPE_STORE)->find("ImageLoading")->visible();
    }));
    pressText(UI_TYPE_STORE, "铁道兵");
    // The server's word counts first. Then the frame must show at home, and later at the table,
    // each of which may take a moment.
    ASSERT_TRUE(live(5, [&] { return owned()->inUse; }));
    press(UI_TYPE_STORE, "BtnClose");
    EXPECT_TRUE(live(5, [] { return isWorn(UI_TYPE_HOME); }));
    press(UI_TYPE_HOME, "button_dantiao");
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(opens(UI_TYPE_GAME_CONTROLLER));
    EXPECT_TRUE(live(5, [] { return isWorn(UI_TYPE_GAME_CONTROLLER); }));
}

TEST_F(ShoppingTest, WhatComesWhileTheLineIsLostIsInThePurseAfterIt) {
    wait(6);  // the home screen has asked for all that it wants
    server.community.frames.hangUpAll();
    // Written straight into the server's books while the line is cut, so no message tells of it.
    // The client sees it only by asking once it is back.
    estate().diamonds += 60;
    EXPECT_TRUE(
        live(20, [this] { return PlayerModel::GetInstance().GetMyInfo()->iDiamond == estate().diamonds; }));
}

}  // namespace
}  // namespace game
