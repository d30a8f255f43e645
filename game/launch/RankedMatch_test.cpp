// A ranked match, from the home screen to the star that it costs and back.
#include "game/board/model/ChessLogic.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/MatchModel.h"
#include "game/models/room/GameModel.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

// Reads the rank from the widgets and not from the model, so the tests see what the player sees.
// Both helpers need the screen to be open and the widget to exist. Star 2 is the node
// DuanWei/NodeStar2/Light, lit when visible.
struct RankedMatchTest : LaunchedTest {
    std::string shown(eUIType type, const char* widget) {
        return engine::textOf(UIManager::GetInstance().GetUILayer(type)->find(widget));
    }
    bool hasStar(eUIType type, int number) {
        return UIManager::GetInstance()
            .GetUILayer(type)
            ->find("DuanWei/NodeStar" + std::to_string(number) + "/Light")
            ->visible();
    }
};

TEST_F(RankedMatchTest, ThroughAGameAndBack) {
    // Written straight into the server's records: rank 3, which the screen calls 黄金, with two
    // stars. One lost game must leave star 1 lit and star 2 dark.
    server.community.players.matches.of(uin()) = {.rank = 3, .stars = 2, .best = 3};
    // The button on the home screen is pressed once the match is known, and its number is needed
    // again below.
    ASSERT_TRUE(live(5, [] { return MatchModel::GetInstance().GetCurMatchInfoByType(0) != nullptr; }));
    press(UI_TYPE_HOME, "button_match");
    ASSERT_TRUE(isOpen(UI_TYPE_MATCH));
    ASSERT_TRUE(live(5, [this] { return shown(UI_TYPE_MATCH, "DuanWei/TextName") == "黄金"; }));
    EXPECT_TRUE(hasStar(UI_TYPE_MATCH, 2));
    press(UI_TYPE_MATCH, "btn_help");
    EXPECT_TRUE(UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_RULER)->find("ScrollViewMatch")->visible());
    press(UI_TYPE_GAME_RULER, "BtnClose");

    press(UI_TYPE_MATCH, "BtnStartGame");
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_CONTROLLER); }));
    EXPECT_EQ(me().room->scene, MatchModel::kScene);
    EXPECT_EQ(hall().GetMatchID(), MatchModel::GetInstance().GetCurMatchInfoByType(0)->iMatchID);
    seconds(1);
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    ASSERT_TRUE(live(20, [] { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; }));
    wait(3);
    GameModel::GetInstance().ReqGiveUp();  // there is a button for it after forty steps
    ASSERT_TRUE(live(15, [] { return isOpen(UI_TYPE_GAME_RESULT); }));
    // The result opens with the old stars and takes one away before his eyes, so the same star is
    // looked at before and after the wait.
    EXPECT_TRUE(hasStar(UI_TYPE_GAME_RESULT, 2));
    wait(4);
    EXPECT_TRUE(hasStar(UI_TYPE_GAME_RESULT, 1));
    EXPECT_FALSE(hasStar(UI_TYPE_GAME_RESULT, 2)) << "it has cost him a star";

    press(UI_TYPE_GAME_RESULT, "btn_back");
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_MATCH); }));
    // The screen may still show the old stars when it opens, until the server's new count is
    // there.
    EXPECT_TRUE(live(5, [this] { return !hasStar(UI_TYPE_MATCH, 2); }));
    EXPECT_TRUE(hasStar(UI_TYPE_MATCH, 1));
}

}  // namespace
}  // namespace game
