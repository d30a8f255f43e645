// The task screen, with the test as server and player.
#include <gmock/gmock.h>

#include "engine/ui/LoadingBar.h"
#include "engine/ui/Ui.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/home/HomeUILayer.h"
#include "game/screens/tasks/TaskUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using Murnel::CQuestInfoDetail;
using testing::ElementsAre;

// The loaded table must know these ids, because descriptionOf uses what GetTaskCfg returns without
// a check. The tests use 77 for a task that is not in it.
constexpr std::int32_t kWarmUp = 2005010001, kTwo = 2005010002, kFour = 2005010003, kFlip = 2005010005,
                       kGift = 2005010006, kFriends = 2005020004, kMatch = 2005020005;

// Opens a task screen before each test and lets the test speak for the servers by handing commands
// straight to TaskModel. No list has come yet when a test body begins.
struct TaskScreenTest : ScreenTest {
    TaskScreenTest() {
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(10001);
        // Takes the place of the window for received items: it notes the ids for the tests and
        // opens a bare layer of the same type, so that isOpen can still be asked about it.
        addScreen(ways::ItemsReceived, [this](const ReceivedItems& received) {
            for (const auto& [id, count] : received.items) prizes.push_back(id);
            return openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_ITEM_GET}) != nullptr;
        });
        screen = openScreen<TaskUILayer>();
    }

    // With the defaults the task has one condition, of which 0 of 1 is done. The state is narrowed
    // to a byte, as the message holds it.
    static CQuestInfoDetail quest(std::int32_t id, int state, int done = 0, int wanted = 1) {
        CQuestInfoDetail quest{.iQuestID = id, .bQuestState = std::uint8_t(state)};
        quest.add_astCondList() = {.iExpectNum = wanted, .iFinishedNum = done};
        return quest;
    }
    // Goes through the model as a real answer would, with result 0 for success. The quests keep
    // the order given here, which the tests on sorting rely on.
    static void come(std::initializer_list<CQuestInfoDetail> daily,
                     std::initializer_list<CQuestInfoDetail> once = {}) {
        auto list = std::make_unique<Murnel::CRspGetQuestInfoPara>();
        list->iResult = 0;
        for (const auto& quest : daily) list->add_astDailyList() = quest;
        for (const auto& quest : once) list->add_astLinearList() = quest;
        TaskModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_TASK_LIST, *list});
    }
    // An item of 0 leaves the prize list empty, and a result other than 0 stands for a refusal.
    static void prizeComes(int result, std::int32_t item) {
        Murnel::CRspGetQuestPrize prize{.iResult = result};
        if (item) prize.add_astPrizeList() = {.iID = item, .iPara = 1};
        TaskModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_TASK_AWARD, prize});
    }
    // "*" for a VIP reward
    std::vector<std::string> rows(const char* list) const {
        // Reads the rows from top to bottom as the player sees them, so a comparison checks order,
        // number and VIP mark at once.
        std::vector<std::string> texts;
        for (const auto& row : screen->find<engine::ListView>(list)->inner().children())
            texts.push_back(engine::textOf(row->find("Text_des")) +
                            (row->find("Image_vip")->visible() ? "*" : ""));
        return texts;
    }
    // Looks at the daily list only, and place must be below its number of rows.
    engine::Node& row(std::size_t place) const {
        return *screen->find<engine::ListView>("ListView_daily")->inner().children()[place];
    }
    static std::string descriptionOf(std::int32_t id) { return TaskModel::GetTaskCfg(id)->szDesc; }

    std::vector<std::int32_t> prizes;
    TaskUILayer* screen = nullptr;
};

// State 2, a reward that waits, goes before 1, still running, and 3, already taken, goes last.
// Here kFour leads, kTwo and kFlip keep the order they came in, and kWarmUp ends the list. The
// unknown 77 and kGift with its odd state 9 get no row.
TEST_F(TaskScreenTest, WhatWaitsComesFirst) {
    come({quest(kWarmUp, 3), quest(kTwo, 1), quest(77, 2), quest(kFour, 2), quest(kFlip, 1), quest(kGift, 9)},
         {quest(kFriends, 1), quest(kMatch, 3)});
    EXPECT_THAT(rows("ListView_daily"), ElementsAre(descriptionOf(kFour), descriptionOf(kTwo),
                                                    descriptionOf(kFlip), descriptionOf(kWarmUp)));
    // A task done once and for all disappears when its reward is taken, so kMatch is missing here,
    // while kWarmUp stays among the daily ones.
    EXPECT_THAT(rows("ListView_grow"), ElementsAre(descriptionOf(kFriends)));
    // The first mark belongs to the daily page, where kFour has a reward waiting; on the other
    // page kFriends is only running.
    EXPECT_TRUE(screen->find("Image_hot1")->visible());
    EXPECT_FALSE(screen->find("Image_hot2")->visible());

    // A waiting reward lights the mark only if the task is known. The daily page has no row left,
    // so its note for an empty page shows.
    come({quest(77, 2)}, {quest(kFriends, 2)});  // nobody knows the first
    EXPECT_FALSE(screen->find("Image_hot1")->visible());
    EXPECT_TRUE(screen->find("Image_hot2")->visible());
    EXPECT_TRUE(screen->find("Txt_NoTask")->visible());
}

// Three reasons are told apart: no list has come at all, nothing is left for today, and nothing is
// left for ever. The order matters, since the first holds only until come is called.
TEST_F(TaskScreenTest, AnEmptyPageSaysWhy) {
    const auto says = [this](const char* tab) {
        if (tab) tap(*screen->find(tab));
        return engine::textOf(screen->find("Txt_NoTask/Text"));
    };
    EXPECT_EQ(says(nullptr), textOf("ListDidNotCome"));
    come({});
    EXPECT_EQ(says(nullptr), textOf("TasksDoneToday"));
    EXPECT_EQ(says("Button_grow"), textOf("TasksDoneForEver"));
}

// The VIP level says how many tasks from the top of the servers' list carry the extra reward. They
// are counted before unknown ones are dropped: with two at level 6, 77 uses up the first and kTwo
// gets the second, so kFour has no star.
TEST_F(TaskScreenTest, TheFirstOfADayBringVipsMore) {
    const auto list = {quest(77, 1), quest(kTwo, 1), quest(kFour, 1)};
    come(list);
    EXPECT_THAT(rows("ListView_daily"), ElementsAre(descriptionOf(kTwo), descriptionOf(kFour)));
    PlayerOnlineInfo& me = PlayerModel::GetInstance().AddPlayerInfo(10001);
    me.iVipLevel = 6;  // two tasks
    // The list is sent again so that the rows are made with the new level.
    come(list);
    EXPECT_THAT(rows("ListView_daily"), ElementsAre(descriptionOf(kTwo) + "*", descriptionOf(kFour)));
    EXPECT_EQ(engine::textOf(row(0).find("Text_itemName")), "600金币");
    // A level without an entry in the table must still leave both ordinary rows standing.
    me.iVipLevel = 99;  // of which the table knows nothing
    come(list);
    EXPECT_EQ(rows("ListView_daily").size(), 2u);
}

// Each case sends a single task and checks one part that shows, one that is hidden, the bar and
// the number. The bar stops at 100 when 5 of 4 are done, though the text keeps 5/4, and 0 of 0
// gives 0 instead of a division by zero. With 30,000,000 done, multiplying by 100 first would give
// 3,000,000,000, too much for a signed 32-bit number, yet the bar must say 50.
TEST_F(TaskScreenTest, ARowShowsHowFarHeIs) {
    const struct {
        int state, done, wanted;
        const char *shown, *hidden;
        float percent;
        std::string number;
    } cases[] = {{1, 3, 4, "Button_goto", "Button_get", 75, "3/4"},
                 {1, 5, 4, "Image_proNode", "Text_finish", 100, "5/4"},
                 {1, 0, 0, "Button_goto", "Image_mask", 0, "0/0"},
                 {1, 30'000'000, 60'000'000, "Button_goto", "Image_mask", 50, "30000000/60000000"},
                 {2, 4, 4, "Button_get", "Image_proNode", 100, "4/4"},
                 {3, 4, 4, "Image_mask", "Button_get", 100, "4/4"}};
    for (const auto& [state, done, wanted, shown, hidden, percent, number] : cases) {
        come({quest(kFour, state, done, wanted)});
        EXPECT_TRUE(row(0).find(shown)->visible()) << shown;
        EXPECT_FALSE(row(0).find(hidden)->visible()) << hidden;
        EXPECT_EQ(engine::textOf(row(0).find("Text_proNum")), number);
        EXPECT_EQ(row(0).find<engine::LoadingBar>("LoadingBar_pro")->percent(), percent);
    }
}

// A touch on the panel's own background must not count as one beside it, so both are tried, the
// harmless one first.
TEST_F(TaskScreenTest, ATapBesideItsPanelClosesIt) {
    frames();
    tap(*screen->find("Image_bg"));
    EXPECT_TRUE(isOpen(UI_TYPE_TASK));
    tap(engine::Vec2{1120, 320});
    EXPECT_FALSE(isOpen(UI_TYPE_TASK));
}

// A refusal opens a message box and leaves the prize window that is already there. A success
// without items adds nothing to prizes, so the list still holds only the first one.
TEST_F(TaskScreenTest, ARefusalTakesNoPrizeAway) {
    come({quest(kFour, 2)});
    prizeComes(0, 2004000003);
    ASSERT_TRUE(isOpen(UI_TYPE_ITEM_GET));
    prizeComes(7, 0);
    EXPECT_TRUE(isOpen(UI_TYPE_ITEM_GET));
    EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    prizeComes(0, 0);
    EXPECT_THAT(prizes, ElementsAre(2004000003)) << "an empty one is nothing to show";
}

// The ways are replaced by notes in a string, which shows both where a task leads and that it
// leads there once. Each replacement returns true, since the string cannot be empty after
// something was added.
TEST_F(TaskScreenTest, EveryTaskKnowsItsPlace) {
    screen->Hide();
    openScreen<HomeUILayer>();
    std::string opened;
    addScreen(ways::Friends, [&opened] { return !(opened += "friends ").empty(); });
    addScreen(ways::Rooms, [&opened](const RoomList& rooms) {
        return !(opened += "rooms" + std::to_string(rooms.roomType) + " ").empty();
    });
    addScreen(ways::FlipRooms, [&opened](const RoomList&) { return !(opened += "flip ").empty(); });
    seconds(1);
    // kFour leads to no other screen, so its place is empty, but its button must close the task
    // screen all the same.
    const std::pair<std::int32_t, std::string> places[] = {
        {kGift, "friends "}, {kTwo, "rooms2 "}, {kFlip, "flip "}, {kFour, ""}};
    for (const auto& [task, place] : places) {
        // The button closes the screen on every turn, so the next task needs a new one, and the
        // old pointer must not be used any more.
        if (!isOpen(UI_TYPE_TASK)) screen = openScreen<TaskUILayer>();
        come({quest(task, 1)});
        frames(2);
        tap(*row(0).find("Button_goto"));
        // Taking the text out also empties it for the next task.
        EXPECT_EQ(std::exchange(opened, {}), place);
        EXPECT_FALSE(isOpen(UI_TYPE_TASK));
        frames(2);
    }
}

// Only state 2 lights the red point. The last 2 follows a 3, to see that the point comes back
// after it has gone out.
TEST_F(TaskScreenTest, TheHomeScreenTellsOfRewardsOnly) {
    const auto* home = openScreen<HomeUILayer>();
    const engine::Node* point = const_cast<HomeUILayer*>(home)->find("Button_task/Image_redPoint");
    for (const int state : {1, 2, 3, 2}) {
        come({quest(kFour, state)});
        EXPECT_EQ(point->visible(), state == 2) << state;
    }
}

}  // namespace
}  // namespace game
