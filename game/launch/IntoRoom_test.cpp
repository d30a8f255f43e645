// From the home screen into a room as a player goes: by touch, and with real servers.
#include "game/board/messages/GameManager.h"
#include "game/board/model/ChessLogic.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/LayoutModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"
#include "localserver/Otherwise.h"

namespace game {
namespace {

// Takes the launched client from the home screen to a table by touch and checks on both sides
// where he ends up: in the open layers and ChessLogic, and in the server's record of the guest.
// Many tests begin with restartInGame, which leaves a running game on the server and a freshly
// started client with a message box about it. They then answer or ignore that box while replies
// are dropped, held back or altered through the servers' onReply handlers. A handler meant for the
// login has to be set between kill and launch, because the login's replies come during the start.
struct IntoRoomTest : LaunchedTest {
    static bool isAtTable() { return isOpen(UI_TYPE_GAME_CONTROLLER); }
    static bool isPlaying() {  // and sees the others' pieces, too
        const ChessLogic& board = ChessLogic::Singleton();
        // His own pieces alone make ChessPerSeat, so one more must stand before the position
        // counts as complete enough to play.
        return board.m_gameState == GAME_STATE_PLAY && std::ranges::distance(board.standing()) > ChessPerSeat;
    }

    // The app dies in the middle of a game of two. The next one tells of it on the home screen.
    void restartInGame() {
        // Needs the home screen and ends there with the box still unanswered. Callers wrap it in
        // ASSERT_NO_FATAL_FAILURE, as a failed ASSERT would leave only this function.
        press(UI_TYPE_HOME, "button_dantiao");
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
        ASSERT_TRUE(stepUntil(isAtTable));
        seconds(1);
        press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
        ASSERT_TRUE(live(15, isPlaying));
        restart();
        ASSERT_TRUE(stepUntil([] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    }

    // Whether a game of his runs is told only by `late`.
    std::function<void()> late;
    // Call it before the launch whose reply it is to hold. Until that reply has come late is
    // empty, and calling it would throw, so tests assert it first.
    void holdGameStatus() {
        server.community.frames.onReply = [this](std::int16_t command, auto send) {
            constexpr int kGameStatus = 14712;
            command == kGameStatus ? void(late = send) : send();
        };
    }
};

TEST_F(IntoRoomTest, OfEachMode) {
    const struct {
        std::vector<const char*> way;  // on the home screen
        GameRoomType type;
        std::int32_t scene;
    } cases[] = {
        {{"button_dantiao"}, ROOM_DANTIAO_ANQI, 10087},
        {{"button_siguo", "button_anqi"}, ROOM_SIGUO_ANQI, 11087},
        {{"button_siguo", "button_mingqi"}, ROOM_SIGUO_MINGQI, 21087},
    };
    for (const auto& [way, type, scene] : cases) {
        SCOPED_TRACE(way.back());
        for (const char* button : way) press(UI_TYPE_HOME, button);
        ASSERT_TRUE(isOpen(UI_TYPE_SELECT_FIELD));
        // Each way is gone twice: once to turn back at the field screen, and then to the table.
        // Turning back must leave the home screen usable.
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
        ASSERT_FALSE(isOpen(UI_TYPE_SELECT_FIELD));

        for (const char* button : way) press(UI_TYPE_HOME, button);
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
        ASSERT_TRUE(stepUntil(isAtTable));
        EXPECT_FALSE(isOpen(UI_TYPE_SELECT_FIELD));
        EXPECT_EQ(SelectFieldModel::GetInstance().m_eGameRoomType, type);
        ASSERT_TRUE(me().room);
        EXPECT_EQ(me().room->scene, scene);

        SelectFieldModel::GetInstance().ReqExitGame();
        // The server's record decides whether he has left. Only then is the scene switched for the
        // next mode.
        EXPECT_TRUE(stepUntil([this] { return !me().room; }));
        switchMainScene(MAIN_SCENE_GAMESELECT);
        seconds(1);
    }
}

TEST_F(IntoRoomTest, HowManyPlayIsAskedAgainWhenTheLineIsBack) {
    press(UI_TYPE_HOME, "button_dantiao");
    // Cut directly after the screen has opened, so that the first question for the numbers can be
    // lost with the line.
    server.community.frames.hangUpAll();
    const auto players = [] {
        const auto* rooms =
            UIManager::GetInstance().GetUILayer(UI_TYPE_SELECT_FIELD)->find<engine::ListView>("ListView");
        // Text that does not begin with a number gives 0, so the condition waits for a real count.
        return std::atoi(engine::textOf(rooms->item(0)->find("TextRoomPeople")).c_str());
    };
    EXPECT_TRUE(live(12, [&] { return players() > 0; }));
}

TEST_F(IntoRoomTest, ATouchOnALineThatHasDiedUnnoticedLeadsToATable) {
    press(UI_TYPE_HOME, "button_dantiao");
    server.community.isSilent = true;
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    wait(4);  // then the system gives the line up
    // The silence ends before the line is cut, so that the client's new connection gets its
    // answers.
    server.community.isSilent = false;
    server.community.frames.hangUpAll();
    ASSERT_TRUE(live(4, isAtTable));
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
}

TEST_F(IntoRoomTest, ALineThatIsCutAtTheDoorLeadsToATable) {
    press(UI_TYPE_HOME, "button_dantiao");
    // The fault is set when he is already at home, so it meets the way into the room and not the
    // login.
    putLineBetween().breakAfter(1, localserver::FaultyLine::Fault::Cut);
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(2, isAtTable));
    wait(2);
    EXPECT_TRUE(me().room);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
}

TEST_F(IntoRoomTest, ARoomThatCannotBeReachedIsTold) {
    const auto told = [&] {
        // The result of the wait is ignored: if no box opens, the text stays empty and the
        // comparison fails by itself.
        live(120, [] { return isOpen(UI_TYPE_MESSAGE_BOX); });
        auto* box = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        return box ? engine::textOf(box->find("Text_tips")) : "";
    };
    press(UI_TYPE_HOME, "button_dantiao");
    server.rooms.frames.goDown();
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    EXPECT_EQ(told(), textOf("OnLeaveRoomTimeout"));
    // Closed before told is used again, which would otherwise read the old box at once.
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    server.rooms.frames.comeBack();
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, isAtTable));

    server.rooms.frames.goDown();
    EXPECT_EQ(told(), textOf("reconnect_tips")) << "the table has words of its own for it";
}

// He has a seat, and then the room says no more.
TEST_F(IntoRoomTest, ASearchThatComesToNothingHasAWayOut) {
    const auto canGoBack = [] {
        return UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_MATCH)->find("btn_Back")->visible();
    };
    const auto search = [this] {
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
        ASSERT_TRUE(stepUntil(isAtTable));
        seconds(1);
        press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    };
    press(UI_TYPE_HOME, "button_dantiao");
    // Nobody joins him for an hour, so the search cannot end in a game.
    server.rooms.patience = std::chrono::hours(1);
    search();
    ASSERT_TRUE(live(10, [this] { return me().table; }));
    constexpr int kHello = 15812;
    server.rooms.frames.onReply = [](std::int16_t command, auto send) {
        // Only the hello still goes out. The line seems alive, so the client cannot treat this as
        // a lost connection and must judge by the time alone.
        if (command == kHello) send();
    };
    wait(36);
    EXPECT_FALSE(canGoBack()) << "somebody may still come";
    // After 36 seconds the button must still be hidden, and by about 51 it has to be there.
    ASSERT_TRUE(live(15, canGoBack));
    press(UI_TYPE_GAME_MATCH, "btn_Back");
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_MATCH));
    // His request reaches the server although the replies are dropped, so the seat must be free
    // there.
    ASSERT_TRUE(live(5, [this] { return !me().table; })) << "and no game begins without him";

    server.rooms.frames.onReply = nullptr;
    server.rooms.patience = std::chrono::seconds(1);
    search();
    EXPECT_TRUE(live(15, isPlaying));
}

TEST_F(IntoRoomTest, AGameThatIsNotOverIsOfferedAfterARestart) {
    for (const char* manner :
         {"", "the position only when it is asked for", "the position before who sits there"}) {
        SCOPED_TRACE(manner);
        // The empty manner leaves the server as it is. The others stay in force from here on,
        // through the game and the restart.
        if (*manner) localserver::otherwise(server, manner);
        ASSERT_NO_FATAL_FAILURE(restartInGame());
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        ASSERT_TRUE(live(5, isAtTable));
        EXPECT_TRUE(live(5, isPlaying));
        // isPlaying is content with a single piece beyond his own. Here the position has to be
        // restored in full breadth.
        EXPECT_GT(std::ranges::distance(ChessLogic::Singleton().standing()), 40);
        GameModel::GetInstance().ReqLeaveGame();
        ASSERT_TRUE(live(5, [this] { return !me().room; }));
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
    }
}

TEST_F(IntoRoomTest, BackInHisGameAfterARestartHeReadsThatTheLineIsSlow) {
    ASSERT_NO_FATAL_FAILURE(restartInGame());
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    ASSERT_TRUE(live(5, isPlaying));
    server.rooms.fallSilent(uin());
    EXPECT_TRUE(live(12, [] { return tip() == textOf("SlowLine"); }));
}

TEST_F(IntoRoomTest, AGameThatIsNotOverComesBeforeAnyOther) {
    ASSERT_NO_FATAL_FAILURE(restartInGame());
    UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);  // unanswered
    // A different mode from the one in which his game runs, so the client has to offer that game
    // instead of a new table.
    for (const char* button : {"button_siguo", "button_mingqi"}) press(UI_TYPE_HOME, button);
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    ASSERT_TRUE(live(5, isAtTable));
    EXPECT_TRUE(live(5, isPlaying));

    restart();
    ASSERT_TRUE(stepUntil([] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);
    press(UI_TYPE_HOME, "button_dantiao");
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    // No box is pressed this time: the mode is that of the running game, and the entry leads
    // straight into it.
    ASSERT_TRUE(live(5, isAtTable));
    EXPECT_TRUE(live(5, isPlaying)) << "there it runs";
}

TEST_F(IntoRoomTest, WhoPlaysIsNotToldOfTheGameThatHePlays) {
    ASSERT_NO_FATAL_FAILURE(restartInGame());
    // restartInGame has already let the client learn of the game. A second start is needed, one in
    // which that word is held back.
    kill();
    holdGameStatus();
    launch();
    press(UI_TYPE_HOME, "button_dantiao");
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, isPlaying));
    ASSERT_TRUE(late);
    late();
    wait(2);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
}

TEST_F(IntoRoomTest, WhoAsksForARoomGetsATableThoughALateWordTellsOfAGameThatIsOverThere) {
    ASSERT_NO_FATAL_FAILURE(restartInGame());
    kill();
    holdGameStatus();
    launch();
    // Forty steps of 30 seconds make 20 minutes on the server, enough for the abandoned game to
    // end while the held reply still speaks of it.
    for (int turn = 0; turn < 40; ++turn) server.rooms.advance(std::chrono::seconds(30));
    press(UI_TYPE_HOME, "button_dantiao");
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(late);
    late();
    ASSERT_TRUE(live(5, isAtTable));
    wait(2);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    EXPECT_TRUE(live(15, isPlaying));
}

// The network is dead: nobody refuses him, and nobody lets him in.
TEST_F(IntoRoomTest, AnEntryThatTakesTooLongIsOver) {
    localserver::FaultyLine& line = putLineBetween();
    // Longer than the 35 seconds allowed below, so the box can only come from the client's own
    // limit and not from an answer.
    line.delay = std::chrono::seconds(40);
    press(UI_TYPE_HOME, "button_dantiao");
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(35, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
    line.delay = {};
    // The delay is gone, and whatever was still under way has time to arrive. It must not carry
    // him to a table that he has given up.
    wait(100);
    EXPECT_TRUE(isOpen(UI_TYPE_HOME));
    EXPECT_FALSE(isAtTable());
    const auto* guest = server.rooms.find(uin());
    EXPECT_FALSE(guest && guest->room) << "nor does he sit there unseen";
}

// At the login, on the way to the room, at its door.
TEST_F(IntoRoomTest, ARunningGameIsOfferedUntilHeIsBack) {
    ASSERT_NO_FATAL_FAILURE(restartInGame());
    for (const std::int16_t lost : {14712, 6100, 15801, 15806}) {
        SCOPED_TRACE(lost);
        kill();
        bool isLost = false;
        const auto lose = [&](std::int16_t command, auto send) {
            // Drops the first reply with this command and lets its repetitions pass, so the client
            // gets in only if it asks again.
            if (command != lost || std::exchange(isLost, true)) send();
        };
        server.rooms.frames.onReply = server.community.frames.onReply = lose;
        launch();
        ASSERT_TRUE(live(60, [&] {
            if (isOpen(UI_TYPE_MESSAGE_BOX)) press(UI_TYPE_MESSAGE_BOX, "Button_ok");
            return isAtTable() && isPlaying();
        }));
        EXPECT_TRUE(isLost);
    }
}

TEST_F(IntoRoomTest, ATableWhosePositionComesLateHoldsHisGame) {
    // Set before the game starts, so that the server does not send the position unasked after the
    // restart.
    server.rooms.position = localserver::RoomServer::Position::WhenAsked;
    ASSERT_NO_FATAL_FAILURE(restartInGame());
    server.rooms.frames.onReply = [](std::int16_t command, auto send) {
        constexpr int kTable = 15806;
        // Drops the answer that holds the table, and so the client is at the table without knowing
        // what stands on it.
        if (command != kTable) send();
    };
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    ASSERT_TRUE(live(5, isAtTable));
    EXPECT_TRUE(live(10, [] { return tip() == textOf("SlowLine"); }));
    wait(15);
    EXPECT_FALSE(isPlaying());
    // The choice of a formation belongs to the time before a game. He has one already, even if its
    // pieces are not there yet.
    EXPECT_FALSE(
        UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_CONTROLLER)->find("PanelLayout")->visible());
    press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX)) << "leaving has its price";
    press(UI_TYPE_MESSAGE_BOX, "Button_cancel");
    server.rooms.frames.onReply = nullptr;
    EXPECT_TRUE(live(21, isPlaying)) << "it is asked for until it is there";
}

TEST_F(IntoRoomTest, WhoHasNotSeenHisPurseYetReadsNoPriceOfAGameThatIsOver) {
    const auto told = [] {
        Screen* box = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        return box ? engine::textOf(box->find("Text_tips")) : "";
    };
    ASSERT_NO_FATAL_FAILURE(restartInGame());
    kill();
    // A list, because more than one reply of this command may come before they are released.
    std::vector<std::function<void()>> purse;
    server.community.frames.onReply = [&purse](std::int16_t command, auto send) {
        command == 16033 ? purse.push_back(send) : send();
    };
    // The login cannot be complete while the purse is held back, so isLoggedIn is waited for only
    // after the replies have gone out.
    begin();
    ASSERT_TRUE(live(10, [&] { return told() == textOf("room_locked"); }));
    for (int turn = 0; turn < 40; ++turn) server.rooms.advance(std::chrono::seconds(30));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    EXPECT_TRUE(live(1, [&] { return told() == textOf("ff_offline_gameover"); }));
    for (const auto& answer : purse) answer();
    EXPECT_TRUE(live(3, isLoggedIn));
    // The late purse must not replace or repeat the message that he is reading.
    EXPECT_EQ(told(), textOf("ff_offline_gameover"));
}

TEST_F(IntoRoomTest, WithAFormationThatWasChangedAtHomeAndChosenAtTheTable) {
    const auto slot = [](eUIType screen) {
        return UIManager::GetInstance()
            .GetUILayer(screen)
            ->find<engine::ListView>("ListView_Layout")
            ->item(2);
    };
    press(UI_TYPE_HOME, "ImageLayoutClick");
    // The list fills only after the screen has opened, so the third entry is waited for before it
    // is touched.
    ASSERT_TRUE(stepUntil([&] { return slot(UI_TYPE_LAYOUT); }));
    tap(slot(UI_TYPE_LAYOUT)->worldFrom({10, 10}));
    const engine::Node& board = *slot(UI_TYPE_LAYOUT)->find("node_ChessBoard");
    // Touching two pieces one after the other exchanges them. These points of the board belong to
    // cells 0 and 29, which the expected layout swaps as well.
    for (const engine::Vec2 piece : {engine::Vec2{37, 327}, {277, 37}}) tap(board.worldFrom(piece));
    Layout wanted = LayoutModel::GetInstance().GetLayouts()[2].cells;
    std::swap(wanted[0], wanted[29]);
    tap(*slot(UI_TYPE_LAYOUT)->find("btn_Save"));
    // The model shows the change only once it has been saved, so closing the screen earlier could
    // lose it.
    ASSERT_TRUE(stepUntil([&] { return LayoutModel::GetInstance().GetLayouts()[2].cells == wanted; }));
    press(UI_TYPE_LAYOUT, "btn_Close");

    press(UI_TYPE_HOME, "button_dantiao");
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, isAtTable));
    seconds(1);
    press(UI_TYPE_GAME_CONTROLLER, "BtnLayout");
    ASSERT_TRUE(stepUntil([&] { return slot(UI_TYPE_LAYOUT_POPUP); }));
    tap(*slot(UI_TYPE_LAYOUT_POPUP));
    frames();
    ASSERT_FALSE(isOpen(UI_TYPE_LAYOUT_POPUP));
    seconds(1);
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    ChessLogic& logic = ChessLogic::Singleton();
    ASSERT_TRUE(live(15, [&] { return logic.m_gameState == GAME_STATE_PLAY; }));

    // The client's own pieces are thrown away and asked for again, so the formation compared below
    // is the server's and not what the client had laid out itself.
    logic.ClearAllChess();
    GameManager::GetInstance().ReqReplayInfo();
    const auto mine = [&] { return std::ranges::distance(logic.standing(logic.mySide())); };
    ASSERT_TRUE(live(5, [&] { return mine() == ChessPerSeat; })) << "the server tells where all pieces stand";
    // Starts with empty cells, because only the places where a piece stands are filled in. The
    // free ones must match those of the wanted layout.
    Layout played{};
    for (const Chess& piece : logic.standing(logic.mySide())) played[*layoutIndex(0, piece.at)] = piece.type;
    EXPECT_EQ(played, wanted);
}

}  // namespace
}  // namespace game
