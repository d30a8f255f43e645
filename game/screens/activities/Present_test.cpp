// Pages that no button leads to: presents for a comment and for diamonds, ways to elsewhere, and the pictures about fragments.
#include <gmock/gmock.h>

#include "clocks/TestClock.h"
#include "game/config/ConfigLoadModel.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/activities/ActivityModel.h"
#include "game/screens/activities/ActivityPages.h"
#include "game/screens/activities/FragmentHomeUILayer.h"
#include "game/shell/screens/ways/Activities.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Settings.h"
#include "game/shell/screens/ways/Store.h"
#include "game/text/TimeText.h"

namespace game {
namespace {

// Puts a page into the centre directly, by its kind, so that pages without a tab can be tested
// too.
struct HiddenPageTest : LaunchedTest {
    // The centre with this page alone, as the next visit shows it.
    engine::Node& visit(int kind = ACTIVITY_COMMENT) {
        // Each call opens the centre again and makes a new page. After the centre has closed, a
        // test needs another visit and must not go on with the old node.
        openScreen(ways::Activity, Activities::All);
        const auto page = findActivityPage(kind)->create(kind);
        page->ShowIn(UIManager::GetInstance().GetUILayer(UI_TYPE_ACTIVITY)->find("ActPanel"));
        frames();
        return *page;
    }
    static std::string button(engine::Node& page) {
        // Joins the labels that are visible, with "(off)" in front when the button can't be
        // pressed, as in "(off)已领取". A page need not have all three labels, hence findIfAny.
        std::string text = page.find<engine::Widget>("BtnGet")->enabled() ? "" : "(off)";
        for (const char* label : {"TextForButton1", "TextForButton2", "TextForButton3"})
            if (auto* shown = page.findIfAny(label); shown && shown->visible()) text += engine::textOf(shown);
        return text;
    }
};

TEST_F(HiddenPageTest, WhoHasGoneToWriteTakesThePresentOnce) {
    engine::Node* page = &visit();
    EXPECT_EQ(button(*page), "去评论");
    tap(*page->find("BtnGet"));
    EXPECT_FALSE(isOpen(UI_TYPE_ACTIVITY)) << "he is on his way";
    // The first press only sends him off to write. The present can be taken when the model's state
    // has become 3, so the second visit has to wait for that.
    ASSERT_TRUE(live(5, [] { return ActivityModel::GetInstance().GetState(ACTIVITY_COMMENT).command == 3; }));

    page = &visit();
    EXPECT_EQ(button(*page), "领取");
    // Read before the press, so that the 1000 coins are measured against what he had just then.
    const std::int64_t coins = estate().coins;
    tap(*page->find("BtnGet"));
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_ITEM_GET); }));
    EXPECT_EQ(estate().coins, coins + 1000);
    // A third visit builds the page afresh from the model, which shows that the present stays
    // taken and not just that the old button changed.
    EXPECT_EQ(button(visit()), "(off)已领取");
    EXPECT_THAT(server.refusals, testing::IsEmpty());
}

TEST_F(HiddenPageTest, WhoHasBoughtDiamondsHasHadThePresentForThem) {
    EXPECT_EQ(button(visit(ACTIVITY_FIRST_CHARGE)), "去充值");
    ZIVOActivity::CRspBuyDiamondActivity bought;
    // One set flag among the two is enough to turn the present off.
    bought.set_szFirstBuyFlag(std::vector<std::uint8_t>{0, 1});
    ActivityModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_DIAMOND_ACTIVITY, bought});
    EXPECT_EQ(button(visit(ACTIVITY_FIRST_CHARGE)), "(off)已领取");
}

TEST_F(HiddenPageTest, TheirButtonsLeadOn) {
    // For each page: the button to press, whether the centre closes on the way, and the screen
    // that must be open afterwards. The real name screen is the one that leaves the centre open.
    const struct {
        int kind;
        const char* button;
        bool closes;
        eUIType opens;
    } pages[] = {{ACTIVITY_FIRST_CHARGE, "BtnGet", true, UI_TYPE_RECHARGE},
                 {ACTIVITY_REAL_NAME, "BtnGet", false, UI_TYPE_REAL_NAME_REGISTER},
                 {ACTIVITY_MOBILE_LOGIN_REWARD, "Button_1", true, UI_TYPE_HOME}};
    for (const auto& [kind, button, closes, opens] : pages) {
        tap(*visit(kind).find(button));
        EXPECT_EQ(isOpen(UI_TYPE_ACTIVITY), !closes) << kind;
        EXPECT_TRUE(isOpen(opens)) << kind;
        // Whatever this row opened has to go, or the next one would find it still open and its
        // checks would mean nothing.
        UIManager::GetInstance().Close(UI_TYPE_RECHARGE);
        UIManager::GetInstance().Close(UI_TYPE_REAL_NAME_REGISTER);
        UIManager::GetInstance().Close(UI_TYPE_ACTIVITY);
        frames();
    }
}

struct FragmentTest : ScreenTest {
    // How many pages there are on that day, when the feast goes from one date to another.
    int pages(std::string_view from, std::string_view to, std::string_view today) {
        // The dates are changed in a copy of the config archive, which is written out, loaded and
        // removed again. The screen is then tapped until it closes.
        std::string archive = engine::files().read("config/config.dat");
        const auto put = [&archive](std::string_view date, std::string_view other) {
            // Overwrites every occurrence in place. The new text must be as long as the old, or
            // the bytes behind it would shift or stay half replaced; even "soon______" has the ten
            // characters of a date.
            for (std::size_t at = 0; (at = archive.find(date, at)) != archive.npos; ++at)
                archive.replace(at, other.size(), other);
        };
        put("2024-01-01", from);
        put("2037-12-31", to);
        engine::files().write(ConfigLoadModel::GetConfigFileName(), archive);
        ConfigLoadModel::GetInstance().Init();
        // The file is needed only while Init runs; left behind, it could reach later tests.
        engine::files().remove(ConfigLoadModel::GetConfigFileName());
        // The clock takes milliseconds, hence the factor 1000. Noon keeps the day well away from
        // midnight, and the clock stays set until the function returns.
        clocks::TestClock noon(*ConvertTimeStringToUnixTime(std::string(today) + " 12:00:00") * 1000);

        openScreen<FragmentHomeUILayer>();
        int seen = 0;
        // Each tap leaves one page, the last one by closing the screen, so the taps equal the
        // pages: 3 during the feast and 2 otherwise.
        for (; isOpen(UI_TYPE_FRAGMENT_HOME); ++seen) {
            tap({100, 100});
            frames();
        }
        return seen;
    }
};

TEST_F(FragmentTest, TheLastPageIsThereOnTheDaysOfTheFeast) {
    // Covers the first and last day, the days just outside, and a feast across New Year.
    // 2019-01-01 matches that feast but for its year, so comparing months and days alone would
    // fail. A start that can't be read means no third page.
    const struct {
        const char *from, *to, *today;
        int pages;
    } cases[] = {
        {"2019-01-20", "2019-02-10", "2019-02-05", 3}, {"2019-01-20", "2019-02-10", "2019-01-20", 3},
        {"2019-01-20", "2019-02-10", "2019-02-10", 3}, {"2019-01-20", "2019-02-10", "2019-02-11", 2},
        {"2019-01-20", "2019-02-10", "2019-01-19", 2}, {"2019-12-30", "2020-01-02", "2020-01-01", 3},
        {"2019-12-30", "2020-01-02", "2019-01-01", 2}, {"soon______", "2020-01-02", "2020-01-01", 2}};
    for (const auto& [from, to, today, expected] : cases)
        EXPECT_EQ(pages(from, to, today), expected) << today;
}

}  // namespace
}  // namespace game
