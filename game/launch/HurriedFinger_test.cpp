// Taps that follow each other as a hurried player's do: what costs something happens once.
#include "game/launch/LaunchedTest.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Store.h"

namespace game {
namespace {

struct HurriedFingerTest : LaunchedTest {
    HurriedFingerTest() { engine::files().addSearchPath("UI"); }

    void tapThrice(const engine::Node& widget, float pause) {
        const engine::Vec2 at = middle(widget);
        tap(at);
        for (int again = 0; again < 2; ++again) wait(pause), tapAgain(at);
        wait(1);
    }
    void wait(float seconds) {
        live(seconds, [] { return false; });
    }
    static engine::Node& find(eUIType screen, std::string_view widget) {
        return *UIManager::GetInstance().GetUILayer(screen)->find(widget);
    }
};

TEST_F(HurriedFingerTest, BuysAThingOnce) {
    for (const float pause : {0.1f, 0.2f, 0.267f, 0.3f}) {
        SCOPED_TRACE(pause);
        openScreen(ways::Store, STORE_TAB_ITEM);
        wait(2);
        const std::int64_t before = estate().coins + estate().diamonds;
        tapThrice(find(UI_TYPE_STORE, "ImageClick"), pause);
        ASSERT_TRUE(isOpen(UI_TYPE_PROPERTY_DETAIL));
        EXPECT_EQ(estate().coins + estate().diamonds, before) << "he has only looked at it";

        const int price = std::stoi(engine::textOf(&find(UI_TYPE_PROPERTY_DETAIL, "ItemPrice")));
        tapThrice(find(UI_TYPE_PROPERTY_DETAIL, "Button_2"), pause);
        EXPECT_EQ(estate().coins + estate().diamonds, before - price);
        UIManager::GetInstance().Close(UI_TYPE_PROPERTY_DETAIL);
        UIManager::GetInstance().Close(UI_TYPE_STORE);
    }
}

TEST_F(HurriedFingerTest, PutsAThingToUseOnce) {
    constexpr std::int16_t kWear = 15923;
    auto& heard = server.community.heard;
    openScreen(ways::Bag, STORE_TAB_BAG);
    wait(2);
    for (const float pause : {0.1f, 0.2f, 0.3f, 1.f}) {
        SCOPED_TRACE(pause);
        heard.clear();
        tapThrice(find(UI_TYPE_STORE, "ImageClick"), pause);
        EXPECT_EQ(std::ranges::count(heard, kWear), pause < 1 ? 1 : 3);
    }
}

TEST_F(HurriedFingerTest, TypesANumber) {
    openScreen(ways::AddFriend);
    press(UI_TYPE_FRIEND_ADD, "Btn_ShowKB");
    for (const char digit : std::string("20047744")) {
        tapAgain(middle(find(UI_TYPE_FRIEND_ADD, std::string("Btn_KB") + digit)));
        frames();
    }
    EXPECT_EQ(engine::textOf(&find(UI_TYPE_FRIEND_ADD, "txt_context")), "20047744");
}

TEST_F(HurriedFingerTest, AcceptsOneApplicant) {
    auto& people = server.community.people;  // two of them have applied
    openScreen(ways::Friends);
    press(UI_TYPE_FRIEND, "Btn_Msg");
    wait(1);
    const std::size_t before = people.friendsOf(uin());
    tapThrice(find(UI_TYPE_FRIEND, "ListView_Msg/Btn_Accept"), 0.2f);
    EXPECT_EQ(people.friendsOf(uin()), before + 1);
    tapThrice(find(UI_TYPE_FRIEND, "ListView_Msg/Btn_Accept"), 0.2f);
    EXPECT_EQ(people.friendsOf(uin()), before + 2);
}

}  // namespace
}  // namespace game
