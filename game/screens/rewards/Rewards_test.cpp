// The daily sign-in, and what the player is shown of what he gets.
#include <gmock/gmock.h>

#include "engine/ui/LoadingBar.h"
#include "game/config/ConfigLoadModel.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/items/ItemInfoCfg.h"
#include "game/models/items/ItemModel.h"
#include "game/models/player/FeatureSwitches.h"
#include "game/models/rewards/LoginRewardModel.h"
#include "game/screens/common/ItemGrid.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/widgets/KMHelper.h"
#include "host/Host.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

struct RewardsTest : LaunchedTest {
    static Screen* signInScreen() { return UIManager::GetInstance().GetUILayer(UI_TYPE_LOGIN_REWARD); }
    bool opens(eUIType type) {
        // Waits for the screen up to the limit and hands back whether it came, so a test can
        // assert on it before it presses anything.
        const bool opened = live(5, [type] { return isOpen(type); });
        seconds(0.6f);  // until it has come in
        return opened;
    }
    // What of the days of a week, or of the boxes of a month, is shown: a letter for each.
    static std::string marks(std::string_view place, std::string_view mask) {
        std::string marks;
        // The children are numbered from 0, and the first number without one ends the loop. A week
        // gives seven letters, a month five.
        for (char number = '0'; Node* one = signInScreen()->findIfAny(std::string(place) + number); ++number)
            marks += one->find(mask)->visible() ? 'x' : one->find("Frame")->visible() ? 'O' : '.';
        return marks;
    }
    // As the servers would open it.
    static void showDays(int week, int month, bool isTaken = false) {
        // An open screen has to go first, and the frames let it, so that the next one is drawn
        // from the new numbers.
        UIManager::GetInstance().Close(UI_TYPE_LOGIN_REWARD);
        frames();
        auto& rewards = LoginRewardModel::GetInstance();
        // With isTaken the screen is asked for before the answer arrives; otherwise the answer
        // alone has to open it.
        if (isTaken) rewards.ShowLoginReward();
        ZIVOLoginReward::CRspLoginReward answer{
            .iWeekDayNum = week, .iAwardFalg = isTaken, .iMonthDayNum = month};
        rewards.OnCommandDataRecv({SC_TAMBOHALL_LOGIN_REWARD, answer});
        frames();
    }
};

TEST_F(RewardsTest, TheSignInShowsHowFarThePlayerHasCome) {
    // Day 1 lies before the first box and is 1/30 of the bar. Day 5 stands at the second box, day
    // 6 halfway to the third on day 7, and day 30 at the last one.
    const struct {
        int week, month;
        const char *weekMarks, *monthMarks, *done;
        float percent;
    } cases[] = {{1, 1, "O......", ".....", "0", 3.33f},
                 {3, 5, "xxO....", "xO...", "4", 26.25f},
                 {6, 6, "xxxxxO.", "xx...", "5", 34.4f},
                 {7, 30, "xxxxxxO", "xxxxO", "29", 100}};
    for (const auto& [week, month, weekMarks, monthMarks, done, percent] : cases) {
        SCOPED_TRACE(month);
        showDays(week, month);
        EXPECT_EQ(marks("bg_WeekLibao_", "mask_week"), weekMarks);
        EXPECT_EQ(marks("bg_MonthLibao_", "mask_month"), monthMarks);
        EXPECT_EQ(textOf(signInScreen()->find("txt_leijidenglu")), done);
        EXPECT_NEAR(signInScreen()->find<LoadingBar>("loadingBar")->percent(), percent, 0.1);
    }
    showDays(1, 1, true);  // it was the last of a month
    // Day 1 is not claimed yet but the screen is only shown, so the bar takes day 0, and no gift
    // is covered or lit.
    EXPECT_EQ(signInScreen()->find<LoadingBar>("loadingBar")->percent(), 0);
    EXPECT_EQ(marks("bg_WeekLibao_", "mask_week"), ".......");
    EXPECT_FALSE(signInScreen()->find<Widget>("btn_reward")->enabled());
}

// The third box of the month moves to the tenth day, the third gift of the week has a second thing in it.
TEST_F(RewardsTest, DaysAndGiftsAreThoseOfTheTable) {
    // Finds a row by the raw bytes of its first numbers and writes other values over it, at bytes
    // after the start of the row. The length of the table stays the same. A row that isn't found
    // fails the test.
    const auto put = [](std::string& table, std::initializer_list<std::int32_t> row, std::size_t at,
                        std::initializer_list<std::int32_t> values) {
        const auto bytes = [](auto numbers) {
            return std::string(reinterpret_cast<const char*>(numbers.begin()), numbers.size() * 4);
        };
        const std::size_t found = table.find(bytes(row));
        ASSERT_NE(found, table.npos);
        table.replace(found + at, values.size() * 4, bytes(values));
    };
    std::string tables = files().read("config/config.dat");
    // The fifth number of a row, at byte 16, is how many things it has. The first thing starts at
    // byte 20 and takes 264 bytes, so the second starts at 284.
    constexpr std::size_t kCount = 16, kSecond = 20 + 264;
    // Row 19 is the third box, 17 + 2, and its fourth number, at byte 12, is the day.
    put(tables, {19, 0, 0, 7}, 12, {10});
    put(tables, {12, 0, 0, 0, 1}, kSecond, {kFragmentItem, 2});
    // The count has to be changed last: the search for row 12 includes the old count of 1 and
    // would not find it after this.
    put(tables, {12, 0, 0, 0, 1}, kCount, {2});
    files().write(ConfigLoadModel::GetConfigFileName(), tables);
    ConfigLoadModel::GetInstance().Init();

    showDays(3, 10);
    EXPECT_EQ(marks("bg_MonthLibao_", "mask_month"), "xxO..");
    // The box has another day but the same place. Day 10 is now its own day, so the bar ends right
    // at it.
    EXPECT_NEAR(signInScreen()->find<LoadingBar>("loadingBar")->percent(), 42.5, 0.1);
    Node* gift = signInScreen()->find("bg_WeekLibao_2");
    EXPECT_EQ(textOf(gift->find("txt_Info")), "800+2");
    EXPECT_TRUE(gift->find("Two")->visible());
    EXPECT_FALSE(gift->find("sp_WeekLibao")->visible());
}

TEST_F(RewardsTest, ASignInThatIsOpenAtMidnightGoesOnToTheNewDay) {
    // Two days are done, the second of them today, so the third is next but can't be claimed yet.
    signIn() = {.ofWeek = 2, .ofMonth = 4, .lastDay = localserver::SignIn::today()};
    auto& rewards = LoginRewardModel::GetInstance();
    rewards.ShowLoginReward();
    ASSERT_TRUE(opens(UI_TYPE_LOGIN_REWARD));
    EXPECT_EQ(marks("bg_WeekLibao_", "mask_week"), "xx.....");
    // For the servers the last claim is now long past, which stands in for midnight. Update then
    // has to notice it without the screen being opened again.
    signIn().lastDay = 0;
    rewards.Update();
    EXPECT_TRUE(live(5, [] { return marks("bg_WeekLibao_", "mask_week") == "xxO...."; }));
    EXPECT_TRUE(signInScreen()->find<Widget>("btn_reward")->enabled());
}

TEST_F(RewardsTest, ARefusedClaimLeavesTheSignInOpen) {
    signIn() = {.ofWeek = 2, .ofMonth = 4, .lastDay = 0};
    restart();
    ASSERT_TRUE(opens(UI_TYPE_LOGIN_REWARD));
    // The player has been told that day 3 is next, so his claim no longer fits what the servers
    // have, and they refuse it.
    signIn().ofWeek = 5;  // the servers count otherwise
    press(UI_TYPE_LOGIN_REWARD, "btn_reward");
    ASSERT_TRUE(opens(UI_TYPE_MESSAGE_BOX));
    EXPECT_TRUE(isOpen(UI_TYPE_LOGIN_REWARD));
    EXPECT_FALSE(isOpen(UI_TYPE_ITEM_GET));
}

// The servers have carried it out. Only their answer is lost, alone or with the line.
TEST_F(RewardsTest, AClaimWithoutAnAnswerIsFoundAgain) {
    auto& servers = server.community.frames;
    for (const bool isLineLost : {false, true}) {
        signIn() = {.ofWeek = 2, .ofMonth = 0, .lastDay = 0};
        LoginRewardModel::GetInstance().Update();
        ASSERT_TRUE(opens(UI_TYPE_LOGIN_REWARD));
        // Swallows the replies while the requests still get through, so the claim is carried out
        // and nobody hears of it.
        servers.onReply = [](std::int16_t, auto) {};
        press(UI_TYPE_LOGIN_REWARD, "btn_reward");
        EXPECT_FALSE(signInScreen()->find<Widget>("btn_reward")->enabled());
        // Time for the servers to carry out the claim before replies pass again or the line is
        // cut.
        wait(0.5f);
        servers.onReply = nullptr;
        if (isLineLost) servers.hangUpAll();
        ASSERT_TRUE(live(16, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
        EXPECT_TRUE(live(20, [] { return !ItemModel::GetInstance().IsBuying(); }));
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        // The third day is covered although no answer to the claim ever came: the screen has
        // learned it from the servers anew.
        EXPECT_TRUE(live(20, [] { return marks("bg_WeekLibao_", "mask_week") == "xxx...."; }));
        // The second round has to open a sign-in of its own, not find this one.
        UIManager::GetInstance().Close(UI_TYPE_LOGIN_REWARD);
    }
}

TEST_F(RewardsTest, AVideoThatWasWatchedCountsWhateverHasBecomeOfTheScreen) {
    constexpr std::string_view kJava = "com/varnok/kwpt/PembaZIVO/AdsJNI";
    signIn() = {.ofWeek = 2, .ofMonth = 0, .lastDay = 0};
    const std::int64_t before = estate().coins;
    restart();
    // Has to be set before showDays, because the screen reads the switch when it starts.
    FeatureSwitches::GetInstance().m_bLoginRewardAds = true;
    showDays(3, 1);
    press(UI_TYPE_LOGIN_REWARD, "btn_reward");
    // With 0 the video was not watched to its end, so no claim may go out and the coins stay as
    // they were.
    host::deliver(kJava, "onADClose", std::int32_t(0));
    wait(0.5f);
    EXPECT_EQ(estate().coins, before) << "he has closed it";

    press(UI_TYPE_LOGIN_REWARD, "btn_reward");
    // The screen is closed while the video still runs, so the claim must come from the callback
    // alone.
    press(UI_TYPE_LOGIN_REWARD, "btn_close");
    host::deliver(kJava, "onADClose", std::int32_t(1));
    // The third gift is 800 coins and the video doubles it. Day 1 of the month has no box that
    // could add to the sum.
    EXPECT_TRUE(live(5, [&] { return estate().coins == before + 2 * 800; }));
}

TEST_F(RewardsTest, SevenThingsStandInTwoRows) {
    // Opened only to be replaced. Were it still there, its cell would be an eighth place in the
    // list below.
    openScreen(ways::ItemsReceived, {{{kCouponItem, 3}}});
    const std::vector<ItemCount> seven(7, {kCoinItem, 500});
    openScreen(ways::ItemsReceived, seven);  // in place of the first
    frames();
    std::vector<Vec2> places;
    for (ItemGrid* cell : km::KMHelper::findAllComponents<ItemGrid>(stage().scene()))
        places.push_back(cell->position());
    // Six cells 120 apart start at -360, half the width of a full row. The seventh starts the
    // lower row at the same left edge and isn't centred.
    EXPECT_THAT(places, ElementsAre(Vec2{-360, -90}, Vec2{-240, -90}, Vec2{-120, -90}, Vec2{0, -90},
                                    Vec2{120, -90}, Vec2{240, -90}, Vec2{-360, -230}));
}

}  // namespace
}  // namespace game
