/*
 * Drives the rule screens, the notices and the notice board with simulated taps, drags, back keys
 * and passing time, then checks which screens are open and what their widgets say. The tests open
 * real layers over models that they fill first, because a layer picks its content from the state
 * it finds. frames() and seconds() let closing, scrolling and timers run, so the order of tap,
 * wait and check is part of each test. The notice board tests share one listener that counts how
 * often a board was read.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/scene/Stage.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/MatchModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/screens/notices/FanFanRuleLayer.h"
#include "game/screens/notices/GameRulerUILayer.h"
#include "game/screens/notices/NoticeBoardLayer.h"
#include "game/screens/notices/NoticeLayer.h"
#include "game/screens/notices/NoticeUILayer.h"
#include "game/screens/notices/RuleLayer.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Mail.h"
#include "game/shell/screens/ways/Rooms.h"

namespace game {
namespace {

using namespace engine;

struct NoticesTest : ScreenTest {
    NoticesTest() { ConfigLoadModel::GetInstance().Init(); }
};

TEST_F(NoticesTest, TheBackKeyClosesANoticeAndNothingElse) {
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_HOME});
    openScreen<NoticeUILayer>(NoticeUILayer::Latest);
    stage().releaseKey(kBackKey);
    // Frames run between the two presses, so the notice is gone before the second key arrives and
    // that key can reach the screen below.
    frames();
    EXPECT_FALSE(isOpen(UI_TYPE_NOTICE));
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    stage().releaseKey(kBackKey);
    EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX)) << "the next one is for the home screen";
}

TEST_F(NoticesTest, EachModeHasItsRules) {
    // Opens the rules, joins the names of the pages that can be seen, and hides the screen again
    // so that the next call starts afresh. Two visible pages would give a joined name and fail the
    // comparison.
    const auto shown = [] {
        auto* rules = openScreen<GameRulerUILayer>();
        std::string pages;
        for (const char* page :
             {"ScrollViewANQI", "ScrollViewMINGQI", "ScrollViewDANTIAO", "ScrollViewMatch", "ScrollViewFF"}) {
            const Node* node = rules->find(page);
            // A page may be visible by its own flag while its parent is hidden, so both are asked.
            if (node->visible() && node->parent()->visible()) pages += page;
        }
        rules->Hide();
        return pages;
    };
    TableSession::GetInstance().m_nGameRoomType = ROOM_SIGUO_MINGQI;
    EXPECT_EQ(shown(), "ScrollViewMINGQI");
    {
        // This object lives to the end of the block. The room type set above still stands
        // meanwhile, so the flip variant has to win over it.
        const Playing flipVariant(Play::FlipVariant);
        EXPECT_EQ(shown(), "ScrollViewFF");
    }
    // The room type is still ROOM_SIGUO_MINGQI here too, so an open match screen must also win
    // over it.
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_MATCH});
    EXPECT_EQ(shown(), "ScrollViewMatch");
}

TEST_F(NoticesTest, TabsAndPagesFollowEachOther) {
    files().addSearchPath("UI");
    PlayerModel::GetInstance().Init();
    openScreen<RuleLayer>();
    auto& pages = *scene->find<PageView>("Pages");
    const auto& tabs = scene->find("TabRoot")->children();
    tap(*tabs[2]);
    seconds(1);
    EXPECT_EQ(pages.page(), 2);
    const Vec2 at = middle(pages);
    finger(TouchPhase::Began, at);
    // Eleven moves, from 0 to 400 to the left in steps of 40, with a frame after each one, so that
    // the pages see a drag and not a jump.
    for (float left = 0; left <= 400; left += 40) finger(TouchPhase::Moved, {at.x - left, at.y}), frames();
    finger(TouchPhase::Ended, {at.x - 400, at.y});
    seconds(1);
    // The drag went from page 2 to page 3, and the tabs must have followed without being tapped.
    EXPECT_TRUE(isSelected(tabs[3].get()));
    EXPECT_FALSE(isSelected(tabs[2].get()));

    // The set starts with the text shown before any tap. Three cells add one text each, so a size
    // of 4 means that no two are alike.
    std::set<std::string> told{textOf(scene->find("Description"))};
    for (const char* cell : {"CellRoad", "CellCamp", "CellBase"}) {
        tap(*scene->find(cell));
        told.insert(textOf(scene->find("Description")));
    }
    EXPECT_EQ(told.size(), 4u) << "each has its own text";
    EXPECT_FALSE(told.contains(""));
    tap(*scene->find("ButtonClose"));
    EXPECT_FALSE(isOpen(UI_TYPE_RULE));
}

TEST_F(NoticesTest, ASeasonMayBeginInTheOldYear) {
    // November to February, both counted, is four months, although 2 is less than 11 when only the
    // numbers of the months are compared.
    constexpr std::uint64_t kNovember = 1794700800, kFebruary = 1802649600;  // the middle of the months
    MatchSvr::CRspMatchInfoPara info{.iResult = 0};
    info.add_astMatchTypeInfo() = {
        .bMatchType = 0, .iPeriod = 1, .ullRankedStartTime = kNovember, .ullRankedEndTime = kFebruary};
    auto& match = info.astMatchTypeInfo[0].stMatchCfg;
    match.add_astOpenTimeSectionArray() = {{10, 0, 0}, {12, 30, 0}};
    match.add_astOpenTimeSectionArray() = {{19, 0, 0}, {22, 0, 0}};
    // The second value of each reward is the rank itself, so rank 0 gets 0 of it. Of the four
    // prizes three are listed, which is the 3 in the row count below.
    for (int rank = 0; rank < 4; ++rank)
        info.add_astTMatchPrizeCfg().add_astFixRewardList() = {2004000003, rank};
    // The model must have the match info before the rules open, since the season text and the
    // prize rows are checked straight after.
    MatchModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_MATCH_INFO, info});
    openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_MATCH});
    auto* rules = openScreen<GameRulerUILayer>();
    EXPECT_THAT(textOf(rules->find("TextSeason")), testing::StartsWith("每个赛季为期4个月"));
    EXPECT_THAT(textOf(rules->find("TextSeason")), testing::HasSubstr("10:00-12:30、19:00-22:00"));
    EXPECT_EQ(cast<ListView>(rules->find("ScrollViewMatch"))->count(), 5 + 3)
        << "the lowest rank gets nothing";
}

TEST_F(NoticesTest, TheFlipVariantsRulesShrinkAway) {
    auto* rules = openScreen<FanFanRuleLayer>();
    seconds(0.4f);
    tap(*rules->find("Button_1"));
    seconds(0.1f);
    // This tap comes while the layer is already closing. The layer must still be open 0.4 s after
    // the first tap and gone at 0.6 s.
    tap(*rules->find("Button_1"));
    seconds(0.3f);
    EXPECT_TRUE(isOpen(UI_TYPE_FAN_FAN_RULE));
    seconds(0.2f);
    EXPECT_FALSE(isOpen(UI_TYPE_FAN_FAN_RULE));
}

// --- the notice board

struct NoticeBoardTest : ScreenTest {
    struct Reader : Ref, NoticeBoardListner {
        void onNoticeBoardDialogExitClick(Node&) override { ++reads; }
        int reads = 0;
    };
    // With seconds left at 0 the board has no time limit and stays until it is read.
    NoticeBoardLayer* show(const char* title, const char* text, float seconds = 0) {
        return NoticeBoardLayer::showDialog(reader.get(), *stage().scene(),
                                            {{"title", title}, {"context", text}}, seconds);
    }
    // Looks in the scene anew at each call, so it gives null once the board has been removed.
    static NoticeBoardLayer* shown() { return NoticeBoardLayer::findDialog(*stage().scene()); }

    Own<Reader> reader = make<Reader>();
};

TEST_F(NoticeBoardTest, ShowsWhatStandsBetweenItsMarks) {
    // Only what stands between two marks becomes a line: "Intro$A$B$" gives A and B, a lone "$"
    // gives none, and "$$A" gives one empty line because nothing closes A. A title ends at its
    // first mark, so "Notice$x" reads "Notice" and "$" reads as empty.
    const struct {
        const char *title, *text;
        std::string shown;
        std::vector<std::string> lines;
    } kCases[] = {{"Notice$x", "Intro$A$B$", "Notice", {"A", "B"}},
                  {"Notice", "$", "Notice", {}},
                  {"", "Intro", "", {}},
                  {"$", "$$A", "", {""}}};
    for (const auto& [title, text, shownTitle, lines] : kCases) {
        NoticeBoardLayer* board = show(title, text);
        EXPECT_EQ(textOf(board->find("Title")), shownTitle);
        std::vector<std::string> found;
        const auto* list = board->find<ListView>("ListView");
        for (int i = 0; i < list->count(); ++i) found.push_back(textOf(list->item(i)));
        EXPECT_EQ(found, lines) << text;
        // Taken down by hand, so that no case runs with the board of the last one still in the
        // scene.
        board->removeFromParent();
    }
    EXPECT_FALSE(NoticeBoardLayer::showDialog(nullptr, *stage().scene(), "no dictionary"));
}

TEST_F(NoticeBoardTest, StaysUntilItIsReadOrItsTimeIsOver) {
    show("公告", "$A$");
    // Neither the back key nor a tap beside the button may close the board.
    stage().releaseKey(kBackKey);
    tap({20, 20});
    seconds(2);
    ASSERT_TRUE(shown());
    tap(*shown()->find("Button_ok"));
    // The board is still in the scene right after the first tap, so it can be tapped twice. The
    // listener must be told once all the same.
    tap(*shown()->find("Button_ok"));
    seconds(0.3f);
    EXPECT_FALSE(shown());
    EXPECT_EQ(reader->reads, 1);

    // With a limit of 3 s the board is there at 2.9 s and gone by 3.4 s, which leaves it some time
    // to close.
    show("公告", "$A$", 3);
    seconds(2.9f);
    EXPECT_TRUE(shown());
    seconds(0.5f);
    EXPECT_FALSE(shown());

    show("公告", "$A$");
    seconds(1);
    // The fixture gives up its listener while the board is up, and the button must still close the
    // board.
    reader = nullptr;
    tap(*shown()->find("Button_ok"));
    seconds(0.3f);
    EXPECT_FALSE(shown());
}

}  // namespace
}  // namespace game
