// The list of replays and the viewer, with games that simple opponents have played.
#include <gmock/gmock.h>

#include "clocks/Clocks.h"
#include "engine/media/Sound.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Ui.h"
#include "game/models/replays/PlayThrough.h"
#include "game/models/replays/ReplayTest.h"
#include "game/notices/Network.h"
#include "game/screens/replays/ReviewBoardUILayer.h"
#include "game/screens/replays/ReviewGameUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Players.h"

namespace game {
namespace {

using engine::textOf;
using testing::ElementsAre;

// Keeps a phone with stored games for as long as a test has screens open. The order of the end
// matters: the stage is emptied first, then the phone goes.
struct ReplayScreensTest : ScreenTest {
    ReplayScreensTest() { phone.emplace(); }
    ~ReplayScreensTest() override {
        engine::stage().reset();
        phone.reset();
    }
    // Runs before any destructor, so the screens are gone while the members of a derived fixture,
    // such as the game being shown, still exist.
    void TearDown() override { engine::stage().reset(); }

    // The screen has to be open, as the pointer is followed unchecked; isOpen is the question to
    // ask where it may be closed.
    static Screen& screen(eUIType type) { return *UIManager::GetInstance().GetUILayer(type); }
    static void press(eUIType type, std::string_view widget) {
        tap(*screen(type).find(widget));
        frames(2);
    }

    // Optional so that the destructor can end it at a chosen moment, after the stage.
    std::optional<ReplayPhone> phone;
};

// --- the list

struct ReplayListTest : ReplayScreensTest {
    static engine::Node& row(const char* list, int index) {
        return *screen(UI_TYPE_REVIEW_GAME).find<engine::ListView>(list)->item(index);
    }
    static bool shown(const char* widget) { return screen(UI_TYPE_REVIEW_GAME).find(widget)->visible(); }
    // Hides the press of the base, which is why that one is called by its full name.
    static void press(const char* widget) { ReplayScreensTest::press(UI_TYPE_REVIEW_GAME, widget); }
    static void press(engine::Node& row, const char* widget) {
        tap(*row.find(widget));
        frames(2);
    }
};

TEST_F(ReplayListTest, WithoutGamesThereIsNothingToEdit) {
    openScreen<ReviewGameUILayer>();
    for (const char* tab : {"Button_mysave", "Button_recent"}) {
        press(tab);
        EXPECT_TRUE(shown("TextNone"));
        EXPECT_FALSE(shown("Button_edit"));
    }
}

// Indexes into before match the rows of the list, so what is ticked in a row can be checked by the
// name of its file.
TEST_F(ReplayListTest, TickedGamesAreDeleted) {
    for (int i = 0; i < 5; ++i) phone->store(playedGame());
    const auto before = phone->names(REVIEW_FILE_RECENT);
    openScreen<ReviewGameUILayer>();
    press("Button_recent");
    press("Button_edit");
    EXPECT_FALSE(shown("Button_del"));
    press(row("ListView_recent", 1), "CheckBox_edit");
    EXPECT_TRUE(shown("Button_del"));
    // Leaving the editing must drop the tick, or the next press on delete would take a game that
    // nobody chose this time.
    press("Button_cancel");
    press("Button_edit");
    EXPECT_FALSE(shown("Button_del")) << "nothing is ticked any more";

    // Two rows that are not neighbours: a deletion that shifted the indexes after the first would
    // take the wrong second game. Of 0 to 4 there remain 0, 2 and 4.
    for (const int index : {1, 3}) press(row("ListView_recent", index), "CheckBox_edit");
    press("Button_del");
    EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), ElementsAre(before[0], before[2], before[4]));
    EXPECT_EQ(screen(UI_TYPE_REVIEW_GAME).find<engine::ListView>("ListView_recent")->count(), 3);
    EXPECT_TRUE(shown("Button_edit"));
}

// Saving moves a game: its name leaves the recent ones and appears among the saved. There its row
// offers no saving any more, but can still be played.
TEST_F(ReplayListTest, ARecentGameIsSavedFromItsRow) {
    GameResultModel::GetInstance().setAllResult(0, 3);
    phone->store(playedGame());
    phone->store(playedGame(4));
    const auto before = phone->names(REVIEW_FILE_RECENT);
    openScreen<ReviewGameUILayer>();
    press("Button_recent");
    EXPECT_TRUE(row("ListView_recent", 0).find("Image_head1")->visible());
    EXPECT_FALSE(row("ListView_recent", 1).find("Image_head1")->visible());
    EXPECT_EQ(textOf(row("ListView_recent", 1).find("Text_time")), "2020-01-01 12:01");

    press(row("ListView_recent", 1), "Button_save");
    EXPECT_THAT(phone->names(REVIEW_FILE_SAVED), ElementsAre(before[1]));
    EXPECT_THAT(phone->names(REVIEW_FILE_RECENT), ElementsAre(before[0]));
    press("Button_mysave");
    EXPECT_FALSE(row("ListView_mysave", 0).find("Button_save")->visible());
    press(row("ListView_mysave", 0), "Button_play");
    EXPECT_TRUE(isOpen(UI_TYPE_REVIEW_BOARD));
}

// --- the viewer

struct ReplayViewerTest : ReplayScreensTest {
    void open(ReviewFileOneGame shown) {
        game = std::move(shown);
        // What the viewer is measured against: boards[n] is the position after n steps, with
        // boards[0] the one before the first.
        boards = playThrough(game);
        openScreen<ReviewBoardUILayer>(ReviewFileSummaryRecord{.time = clocks::local()}, game);
    }
    // The game goes through the form of a file and is read back, so the viewer gets what it would
    // get from storage.
    void open(int players) { open(*readGame(gameFile({}, playedGame(players, 3, players == 4 ? 1 : 0)))); }

    static void press(const char* widget) { ReplayScreensTest::press(UI_TYPE_REVIEW_BOARD, widget); }
    // Reads as "1 / 2": the step reached and the number of steps.
    static std::string steps() {
        return textOf(screen(UI_TYPE_REVIEW_BOARD).find("PanelPlay")->find("TextStepNum"));
    }
    // Takes hold of the knob where it stands and pulls it to a share of the width given in
    // percent; a value below 0 lies left of the bar.
    static void slideTo(float percent) {
        engine::Slider& slider = *screen(UI_TYPE_REVIEW_BOARD).find<engine::Slider>("SliderBar");
        const auto at = [&slider](float share) {
            return slider.worldFrom({slider.size().width * share / 100, slider.size().height / 2});
        };
        finger(engine::TouchPhase::Began, at(slider.percent()));
        finger(engine::TouchPhase::Moved, at(percent));
        finger(engine::TouchPhase::Ended, at(percent));
    }
    // The pieces as the player sees them, each with its picture's place.
    static const ChessLogic& board() { return find(screen(UI_TYPE_REVIEW_BOARD))->logic(); }
    // Searches depth first and gives the first board found, or null if there is none below the
    // node.
    static NewChessBoardLayer* find(engine::Node& node) {
        if (auto* board = engine::cast<NewChessBoardLayer>(&node)) return board;
        for (const auto& child : node.children())
            if (auto* board = find(*child)) return board;
        return nullptr;
    }
    // Compares the position itself and then, cell by cell, whether a picture stands just where a
    // piece does. The second catches pictures left over or lost by a move. A failed cell ends this
    // function, not the test that called it.
    void expectBoard(std::size_t afterSteps) {
        EXPECT_EQ(board().GetBoardContext(), boards[afterSteps].GetBoardContext()) << "after " << afterSteps;
        const NewChessBoardLayer& layer = *find(screen(UI_TYPE_REVIEW_BOARD));
        for (int cell = 0; cell < CellCount; ++cell)
            ASSERT_EQ(layer.chessSprite(Tuple::of(cell)) != nullptr,
                      boards[afterSteps].GetChess(Tuple::of(cell)) != nullptr)
                << "cell " << cell << " after " << afterSteps;
    }

    ReviewFileOneGame game;
    std::vector<ChessLogic> boards;
};

// Goes forward through the whole game and then back over nine steps, comparing the board each
// time.
TEST_F(ReplayViewerTest, EachStepEndsWithTheRightBoardWhicheverWayItIsReached) {
    open(4);
    const std::size_t total = game.steps.size();
    // Also keeps total - 10 below from wrapping around, as the numbers are unsigned.
    ASSERT_GT(total, 20);
    expectBoard(0);
    for (std::size_t step = 1; step <= total; ++step) {
        press("BtnNext");
        // The number changes with the press, while the board is compared after the time given to
        // the move.
        EXPECT_EQ(steps(), std::to_string(step) + " / " + std::to_string(total));
        seconds(2.5f);
        expectBoard(step);
        // The box may end the game before the count runs out; that it came at all is checked after
        // the loop.
        if (isOpen(UI_TYPE_MESSAGE_BOX)) break;
    }
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX)) << "the last step tells that the game is over";
    screen(UI_TYPE_MESSAGE_BOX).Hide();
    frames(2);
    for (std::size_t step = total - 1; step > total - 10; --step) {
        press("BtnPre");
        seconds(2.5f);
        expectBoard(step);
    }
}

// The jumps go forward and back, and each begins while a piece is on its way and another step is
// waiting. Neither may show up on the board afterwards.
TEST_F(ReplayViewerTest, AJumpDuringAMoveLeavesNothingOfIt) {
    open(2);
    const auto total = float(game.steps.size());
    for (const int step : {20, 3, 17, 0, 12}) {
        press("BtnNext");
        seconds(0.1f);
        press("BtnNext");  // has to wait for the move
        // Aims at the middle of a step's share: in a game of 40 steps, 20 lies at 48.75 percent.
        // For 0 the aim is left of the bar.
        slideTo((float(step) - 0.5f) * 100 / total);
        EXPECT_EQ(steps().substr(0, steps().find(' ')), std::to_string(step));
        // At 0 there is no move to wait for, so the board must be right at once. The check after
        // the pause then shows that the broken-off move does not come through later.
        if (step == 0) expectBoard(0);
        seconds(2.5f);
        expectBoard(std::size_t(step));
    }
}

TEST_F(ReplayViewerTest, PlayingGoesOnByItselfAndNeverBeyondTheEnd) {
    // Begins before the viewer opens, so that its music is noted too.
    const engine::SilentSound& sounds = engine::recordSound();
    open(2);
    // Cut to two steps, the game stops short of its end. The viewer is closed and opened again to
    // take the shorter game, and open works out the boards anew.
    game.steps.resize(2);
    screen(UI_TYPE_REVIEW_BOARD).Hide();
    frames(2);
    open(game);
    press("BtnPlay");
    // Still nothing after 2.8 seconds, and one step after 3.2: a step comes about every three
    // seconds, the first one not at once.
    seconds(2.8f);
    EXPECT_EQ(steps(), "0 / 2");
    seconds(0.4f);
    EXPECT_EQ(steps(), "1 / 2");
    // Time enough for two more steps, though there is only one.
    seconds(6);
    EXPECT_EQ(steps(), "2 / 2");
    EXPECT_TRUE(screen(UI_TYPE_REVIEW_BOARD).find("BtnPlay")->visible());
    EXPECT_EQ(sounds.music, "music/gamebgmusic.mp3") << "no move ends it";
    // Playing from the last step must not count beyond it, however often it is tried.
    for (int i = 0; i < 3; ++i) {
        press("BtnPlay");
        seconds(3.2f);
    }
    press("BtnPre");
    EXPECT_EQ(steps(), "2 / 2");
    seconds(2);
    expectBoard(2);
}

// Stands in for the profile screen and notes the number only if PlayerModel knows the player. So
// 10003 shows that the viewer has made the people of the replay known there, and not just passed
// on a number.
TEST_F(ReplayViewerTest, APlayerOfLongAgoHasAProfileToo) {
    std::uint32_t seen = 0;
    addScreen(ways::PlayerInfo, [&seen](std::uint32_t uin) {
        seen = PlayerModel::GetInstance().GetPlayerInfo(uin) ? uin : 0;
        return seen != 0;
    });
    open(2);
    tap(*screen(UI_TYPE_REVIEW_BOARD).find("PanelHeadTop")->find("ImageHead"));
    EXPECT_EQ(seen, 10003);
}

// The table of the running game is one shared object. It is given a side and a begun game, so any
// trace that the viewer left on it would show.
TEST_F(ReplayViewerTest, TheTableIsLeftAloneAndGoesFirst) {
    ChessLogic& table = ChessLogic::Singleton();
    table.SetMySide(2);
    table.SetRoomType(ROOM_DANTIAO_ANQI);
    table.SetGameForBegin();
    const auto before = table.GetBoardContext();
    open(4);
    press("BtnNext");
    // Entering a room closes the viewer by itself, and the table has to come out of that unchanged
    // too.
    engine::notices().post(NotifyOnEnterRoomBegin);
    frames(2);
    EXPECT_FALSE(isOpen(UI_TYPE_REVIEW_BOARD));
    EXPECT_EQ(table.GetBoardContext(), before);
    EXPECT_EQ(table.mySide(), 2);
}

}  // namespace
}  // namespace game
