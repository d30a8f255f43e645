// The flip variant's tutorial, as who has never played it goes through it.
#include <gmock/gmock.h>

#include <numeric>

#include "game/launch/LaunchedTest.h"
#include "game/models/tutorial/FFNewbieModel.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "messages/community/LogicSvc_NewbieTask.h"

namespace game {
namespace {

using namespace LogicSvc_NewbieTask;

struct FlipTutorialTest : LaunchedTest {
    static constexpr int kSteps = 38;

    FlipTutorialTest() {
        // Answers the reports in place of the local server. The answer carries the highest step so
        // far, so a lower one never takes him back: after 5, a report of 3 is still answered with
        // 5.
        server.community.commands.on<CReqUpdateNewbieTask>(
            {.shMsgID = 16072, .service = 160}, [this](const CReqUpdateNewbieTask& report) {
                reported.push_back(report.iFinnishedFlag);
                recorded = std::max(recorded, report.iFinnishedFlag);
                return CRspUpdateNewbieTask{.dwUin = report.dwUin, .iFinnishedFlag = recorded};
            });
    }

    static Screen* tutorial() { return UIManager::GetInstance().GetUILayer(UI_TYPE_FF_NEWBIE); }
    // Touches whatever he is shown, until he gets his reward.
    bool doAsTold() {
        // The tutorial must be open already. Each look taps the marked place if there is one, and
        // the end is known by ButtonQuickStart, which does not exist before; hence findIfAny.
        return live(120, [] {
            if (const auto* place = tutorial()->find("ImageClick"); place->visible()) tap(*place);
            return tutorial()->findIfAny("ButtonQuickStart") != nullptr;
        });
    }

    std::vector<std::int32_t> reported;
    std::int32_t recorded = 0;
};

TEST_F(FlipTutorialTest, WhoHasNeverPlayedIsShownHow) {
    press(UI_TYPE_HOME, "button_fanfan");
    ASSERT_TRUE(stepUntil([] { return isOpen(UI_TYPE_FF_NEWBIE_WELCOME); }));
    // The welcome comes in place of the rooms, not on top of them.
    EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_SELECT_FIELD));
    press(UI_TYPE_FF_NEWBIE_WELCOME, "ButtonNew");
    ASSERT_TRUE(doAsTold());
    // 39 numbers, from 0 to 38: the start is reported as well as the steps.
    std::vector<std::int32_t> all(kSteps + 1);
    std::iota(all.begin(), all.end(), 0);
    // The last report may still be on its way when the reward shows. The comparison below then
    // checks order and repeats too.
    EXPECT_TRUE(stepUntil([&] { return reported.size() >= all.size(); }));
    EXPECT_EQ(reported, all) << "each step once";

    press(UI_TYPE_FF_NEWBIE, "ButtonAgain");
    EXPECT_FALSE(tutorial());
    press(UI_TYPE_FF_NEWBIE_WELCOME, "ButtonPro");
    // Whoever says that he knows the game lands at the tutorial's end, where the quick start is
    // offered at once.
    ASSERT_TRUE(tutorial());
    EXPECT_FALSE(tutorial()->find("ButtonAgain")->visible()) << "he knows it";
    press(UI_TYPE_FF_NEWBIE, "ButtonQuickStart");
    EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_GAME));
    ASSERT_TRUE(isOpen(UI_TYPE_FANFAN_SELECT_FIELD));
    EXPECT_EQ(reported.size(), all.size()) << "what is known need not be told again";
    // The whole tutorial ran in the client, without a word to the room server.
    EXPECT_THAT(server.rooms.heard, testing::IsEmpty());

    press(UI_TYPE_FANFAN_SELECT_FIELD, "Button_mask");
    press(UI_TYPE_FANFAN_SELECT_FIELD, "btn_back");
    EXPECT_TRUE(isOpen(UI_TYPE_HOME));
    // Going through the tutorial doesn't count as having played the variant.
    EXPECT_FALSE(isPlayed(Play::FlipVariant));
}

TEST_F(FlipTutorialTest, ItInterruptsNothing) {
    // Hands the model an answer that says no step is done, as if the server had sent it, and tells
    // whether the welcome opens. The same answer is given on four occasions below, and only the
    // third, with nothing else going on, may open it.
    const auto isDue = [] {
        CRspUpdateNewbieTask nothingDone{.iFinnishedFlag = 0};
        FFNewbieModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_FF_NEWBIE_INFO, nothingDone});
        return isOpen(UI_TYPE_FF_NEWBIE_WELCOME);
    };
    openScreen(ways::Matching);
    EXPECT_FALSE(isDue());
    UIManager::GetInstance().Close(UI_TYPE_GAME_MATCH);
    openScreen(ways::FlipTable);
    EXPECT_FALSE(isDue());
    UIManager::GetInstance().Close(UI_TYPE_FANFAN_GAME);
    ASSERT_TRUE(isDue());
    press(UI_TYPE_FF_NEWBIE_WELCOME, "ButtonNew");
    EXPECT_FALSE(isDue()) << "it runs already";
    EXPECT_TRUE(tutorial());
}

}  // namespace
}  // namespace game
