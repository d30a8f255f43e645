// What a player has played he sees again: by touch, and with real servers.
#include "game/board/model/ChessLogic.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/replays/ReviewDataModel.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

// saved() counts the records kept on purpose, not the recent games. steps() is the viewer's own
// text, such as "0 / 120", and needs the viewer to be open.
struct ReplaysTest : LaunchedTest {
    static std::size_t saved() { return ReviewDataModel::GetInstance().GetRecords(REVIEW_FILE_SAVED).size(); }
    static std::string steps() {
        Screen& viewer = *UIManager::GetInstance().GetUILayer(UI_TYPE_REVIEW_BOARD);
        return engine::textOf(viewer.find("PanelPlay")->find("TextStepNum"));
    }
};

TEST_F(ReplaysTest, AGameIsSavedFromItsResultAndPlayedToItsEnd) {
    press(UI_TYPE_HOME, "button_dantiao");
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_CONTROLLER); }));
    seconds(1);
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    ASSERT_TRUE(live(20, [] { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; }));
    // The condition acts as well as asks: whenever it is his turn he skips it, until the game is
    // lost and the result opens.
    ASSERT_TRUE(live(200, [] {  // lost, for he never moves
        if (ChessLogic::Singleton().m_bMyTurn) press(UI_TYPE_GAME_CONTROLLER, "BtnSkip");
        return isOpen(UI_TYPE_GAME_RESULT);
    }));
    wait(4);
    // Playing alone saves nothing; the button does.
    EXPECT_EQ(saved(), 0);
    press(UI_TYPE_GAME_RESULT, "btn_save");
    ASSERT_EQ(saved(), 1);

    // A fresh start, so the record has to come from storage and not from memory.
    restart();
    press(UI_TYPE_HOME, "ImageReviewClick");
    ASSERT_TRUE(isOpen(UI_TYPE_REVIEW_GAME));
    press(UI_TYPE_REVIEW_GAME, "Button_play");
    ASSERT_TRUE(isOpen(UI_TYPE_REVIEW_BOARD));
    // The total behind the stroke depends on the game just played, so the comparison stops before
    // it.
    EXPECT_EQ(steps().substr(0, 4), "0 / ");
    press(UI_TYPE_REVIEW_BOARD, "BtnPlay");
    // The message marks the end of the replay. If it doesn't come, the step reached is printed.
    ASSERT_TRUE(live(200, [] { return isOpen(UI_TYPE_MESSAGE_BOX); })) << steps();
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    EXPECT_FALSE(isOpen(UI_TYPE_REVIEW_BOARD));
    EXPECT_TRUE(isOpen(UI_TYPE_REVIEW_GAME));
}

}  // namespace
}  // namespace game
