// Who is thrown out in the middle of something, and logs in again, finds nothing of it in his way.
#include "game/board/model/ChessLogic.h"
#include "game/launch/GlobalEventListener.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/LayoutModel.h"
#include "game/notices/Login.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

// Brings him into the middle of something (search(), play(), playFlip()), throws him out with a
// REQUEST_LOGOUT notice and logs him in again. Each test keeps a GlobalEventListener alive while
// it posts that notice. What the earlier login has left behind would show in the steps after it.
struct SecondLoginTest : LaunchedTest {
    static bool isPlaying() {
        // While the match window is up he still searches, whatever the game state says. The flip
        // game is known by its screen, the others by the state of ChessLogic.
        if (isOpen(UI_TYPE_GAME_MATCH)) return false;
        return isOpen(UI_TYPE_FANFAN_GAME) || ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY;
    }
    void search() {
        press(UI_TYPE_HOME, "button_dantiao");
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_CONTROLLER); }));
        wait(1);
        press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_MATCH); }));
    }
    void play() {
        search();
        ASSERT_TRUE(live(20, isPlaying));
    }
    void playFlip() {
        press(UI_TYPE_HOME, "button_fanfan");
        press(UI_TYPE_FANFAN_SELECT_FIELD, "Button_mask");
        press(UI_TYPE_FANFAN_SELECT_FIELD, "PanelItem");
        ASSERT_TRUE(live(30, isPlaying));
    }
    // Needs a listener in the calling test. The box that tells him why lies over the login screen
    // and is closed before he logs in.
    void logOutAndIn() {
        engine::notices().post(REQUEST_LOGOUT, {"您已在别处登录"});
        wait(1);
        ASSERT_TRUE(isOpen(UI_TYPE_LOGIN_CHOOSE));
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        while (server.rooms.find(uin())->isAtGame()) server.rooms.advance(std::chrono::seconds(30));
        // By now the server's clock has been moved on in steps of 30 s until his old game was
        // over. Otherwise he would be offered that game, as the last test shows, instead of a
        // plain home screen.
        logIn(kPlayer);
        ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_HOME); }));
        wait(2);
    }
};

TEST_F(SecondLoginTest, HeReadsOfARoomThatIsClosedAndPlaysInAnother) {
    const GlobalEventListener listener;
    for (const auto doing : {&SecondLoginTest::search, &SecondLoginTest::play, &SecondLoginTest::playFlip}) {
        (this->*doing)();
        ASSERT_NO_FATAL_FAILURE(logOutAndIn());
        press(UI_TYPE_HOME, "button_dantiao");
        // The room servers go down after he has opened the list, so it is the choice of a room
        // that fails, and he must read of it.
        server.rooms.frames.goDown();
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
        EXPECT_TRUE(live(20, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        server.rooms.frames.comeBack();
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
    }
    // After three rounds of failure a whole way into a game must still work.
    play();
}

TEST_F(SecondLoginTest, SomebodyElseGetsHisFormationsToo) {
    const GlobalEventListener listener;
    bool isSilent = true;
    // While isSilent holds, replies to this command are dropped, not kept for later. So the first
    // player leaves with his question open.
    server.community.frames.onReply = [&](std::int16_t command, auto send) {
        if (command != 16096 || !isSilent) send();
    };
    LayoutModel::GetInstance().ReqLayoutInfo();
    // The condition never holds, so the full 150 s go by.
    doze(150, [] { return false; });  // by now it is asked for less often
    engine::notices().post(REQUEST_LOGOUT, {"您已在别处登录"});
    wait(1);
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    logIn("lurvi-hong");
    ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_HOME); }));
    server.community.frames.hangUpAll();
    wait(0.5f);
    // Set after the line was cut. The dropped replies don't come back, so the list fills only if
    // the client asks again for the new player.
    isSilent = false;
    EXPECT_TRUE(doze(60, [] { return LayoutModel::GetInstance().GetLayoutNum() > 0; }));
}

// The servers throw him out while he waits at the door of his running game.
TEST_F(SecondLoginTest, NothingComesOfAnEntryThatHeDidntSeeTheEndOf) {
    // Nobody moves for so long that his game is still running when he returns.
    server.rooms.options.thinkTime = std::chrono::minutes(5);
    play();
    restart();
    const GlobalEventListener listener;
    ASSERT_TRUE(stepUntil([] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    localserver::FaultyLine& line = putLineBetween();
    // The entry that he accepts next is still on its way when he is thrown out a few seconds
    // later.
    line.delay = std::chrono::minutes(1);
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    wait(2);
    engine::notices().post(REQUEST_LOGOUT, {"您已在别处登录"});
    wait(1);
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    // Taken off before the login, which would otherwise wait a minute for its own answers.
    line.delay = {};
    logIn(kPlayer);
    ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_MESSAGE_BOX); })) << "he is offered it again";
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    EXPECT_TRUE(live(10, isPlaying));
}

}  // namespace
}  // namespace game
