// From the list of rooms to the table and back, with the local servers at the other end of the line.
#include "engine/assets/Files.h"
#include "engine/loop/Ticker.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/models/Models.h"
#include "game/models/room/MatchingScreen.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/notices/Table.h"
#include "game/shell/models/CXModelManager.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/table/RecordChessUILayer.h"
#include "game/table/TableTest.h"

namespace game {
namespace {

constexpr int kSitDown = 15803, kLeave = 15802;

// Drives the whole client against the local servers. The table's look is replaced by a Notebook,
// the room list and the result by counters, so tests can compare what the client shows with what
// the server's referee knows.
struct TableOnlineTest : OnlineTest {
    // Introduces the opponents for a while.
    struct Matching : UIBaseLayer, MatchingScreen {
        Matching() : UIBaseLayer({.type = UI_TYPE_GAME_MATCH}) {}
        void ShowMatchSuccess(std::function<void()> then) override {
            // The game goes on after three seconds, and only then does the screen hide. Tests
            // below rely on this length.
            engine::ticker().once(this, "shan", 3, [this, then](float) { then(), Hide(); });
        }
        // One Hide() serves both base classes. The qualified call keeps it from calling itself.
        void Hide() override { UIBaseLayer::Hide(); }
    };

    TableOnlineTest() {
        engine::files().setWritable(phone.folder.string());  // with the servers' key
        UIManager::Renew();
        UIManager::GetInstance().EnterScene(open());
        CXModelManager::Renew();
        installModels();
        CXModelManager::GetInstance().Init();
        addScreen(ways::Matching, [] { return openScreen<Matching>() != nullptr; });
        // Nothing opens here. The counter goes up and the result is true, as if the screen had
        // been shown.
        addScreen(ways::Rooms, [this](const RoomList&) { return ++roomLists > 0; });
        addScreen(ways::GameResult, [this] { return ++results > 0; });
        addScreen(ways::Table, [] { return openScreen<GameController>(Notebook::make) != nullptr; });
        // One second of the rooms' own time, which passes only through advance() in live().
        server.rooms.patience = server.rooms.options.thinkTime = std::chrono::seconds(1);
    }
    ~TableOnlineTest() override {
        // The handlers above hold this fixture, so they are dropped before it goes.
        forgetScreens();
        engine::stage().reset();
    }

    GameController* table() { return UIManager::GetInstance().GetGameController(); }
    Notebook& view() { return *Notebook::of(*table()); }

    // Time goes by for all, until something has happened.
    template <class Done>
    bool live(float seconds, Done done) {
        // Thirty frames make a second, so live(2) runs 60 of them. The condition is tested before
        // each frame and once more after the last, so something that happens in the last frame
        // still counts.
        for (int frame = 0; frame < int(seconds * 30); ++frame) {
            if (done()) return true;
            engine::stage().step(1 / 30.f);
            clock += std::chrono::milliseconds(33);
            server.Update(std::chrono::milliseconds(0));
            // While the time is held, the server still updates and messages still pass; only the
            // games' clocks stand still.
            if (!isHeld) server.rooms.advance(std::chrono::milliseconds(33));
        }
        return done();
    }
    void live(float seconds) {
        live(seconds, [] { return false; });
    }
    // Counts since the list was last cleared, not since the last call.
    int asked(int command) { return int(std::ranges::count(server.rooms.heard, command)); }

    const localserver::Guest& me() { return *server.rooms.find(10001); }
    const GameHost& host() { return dynamic_cast<const GameHost&>(me().table->host()); }
    // The pieces, whose clock runs, whether he may move, and the number of steps.
    std::string seen() {
        // Gives a text such as "... side 2 mine 14", in exactly the form of played(), so that the
        // two can be compared as they are. Each running clock adds its side, so two clocks at once
        // never match. A missing step count reads -1.
        const ChessLogic& logic = ChessLogic::Singleton();
        std::string seen = cellsOf(logic);
        for (const SIDE side : logic.sides())
            if (view().clock[*logic.GetSeatbySide(side)]) seen += " side " + std::to_string(side);
        return seen + (logic.m_bMyTurn ? " mine " : " ") + std::to_string(view().steps.value_or(-1));
    }
    // The same text from the referee's position, with the cells as my side should see them.
    std::string played() {
        const Referee& game = *host().game();
        const SIDE mine = me().side, next = game.sideToMove();
        return cellsFor(mine, game, TableSession::GetInstance().m_nGameRoomType) + " side " +
               std::to_string(next) + (next == mine ? " mine " : " ") + std::to_string(game.steps());
    }
    // How many seconds the clock is wrong that runs on both sides.
    int clockFault() {
        // The snapshot's last frame has to be the time that is left; std::get throws for any other
        // event. A clock that isn't shown counts as -100, so with 12 seconds left the fault is 112
        // and can't pass for a small one.
        const auto time = std::get<NOTIFY_LEFT_TIME>(*readGameMsg(host().snapshot(me().side).back()));
        const auto& clock = view().clock[*ChessLogic::Singleton().GetSeatbySide(time.side)];
        return std::abs(clock.value_or(-100) - time.seconds);
    }
    // Nobody moves meanwhile: each move is shown for a while, and only then the next clock starts.
    void expectServersPosition() {
        // Without this the opponents could move on while the client still shows the last move, and
        // the two texts might never meet.
        isHeld = true;
        live(10, [this] { return seen() == played() && clockFault() <= 1; });
        isHeld = false;
        // Compared again after the wait, so that a failure prints both positions.
        EXPECT_EQ(seen(), played());
        EXPECT_LE(clockFault(), 1);
    }

    void logIn() {
        // The name is qualified because this method hides the one of the base. The coins come with
        // an answer, so the test has to wait for them before it enters a room.
        World::logIn("lurvi-ming");
        ASSERT_TRUE(stepUntil([] {
            const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo();
            return me && me->llCoin > 500;
        }));
    }
    void enter(std::int32_t scene) {
        SelectFieldModel::GetInstance().ReqEnterGame(scene);
        ASSERT_TRUE(stepUntil([this] { return table(); }));
    }

    int roomLists = 0, results = 0;
    bool isHeld = false;  // the rooms' time
};

TEST_F(TableOnlineTest, ThePlayerFindsOpponentsUnlessHeThinksBetterOfIt) {
    logIn();
    enter(10087);
    view().actions.OnBtnGameStart();
    live(2);
    // Hiding the matching screen after this gives up the search.
    table()->refreshGameLayer();  // the matching screen's way back
    openMatching()->Hide();
    // Longer than the search takes below, so a request that was still pending would show up.
    live(6);
    EXPECT_EQ(asked(kSitDown), 0);

    view().actions.OnBtnGameStart();
    // The request is due between 4.5 and 5.5 seconds after the button, so it is checked on both
    // sides of that.
    live(4.5f);
    EXPECT_EQ(asked(kSitDown), 0);
    live(1);
    EXPECT_EQ(asked(kSitDown), 1);
    // The game already runs while the opponents are introduced; the start animation waits until
    // that is over.
    ASSERT_TRUE(live(5, [] { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; }));
    EXPECT_EQ(view().starts, 0) << "he sees first who it is";
    ASSERT_TRUE(live(4, [this] { return view().starts == 1; }));
    EXPECT_EQ(view().clock[0], 20);
    EXPECT_FALSE(openMatching());
}

TEST_F(TableOnlineTest, AGameMayEndBeforeItsPlayersAreIntroduced) {
    logIn();
    enter(10087);
    view().actions.OnBtnGameStart();
    ASSERT_TRUE(live(12, [] { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; }));
    ASSERT_TRUE(openMatching());
    // The two sides here are 0 and 2, so 2 minus mine is the other.
    const localserver::Guest opponent{.side = SIDE(2 - me().side)};
    me().table->play(opponent, XGAME_CMD_DATA(SID_SURRENDER, opponent.side).bytes());
    // Shorter than the three seconds of the introduction, so the result can't have waited for it
    // to end by itself.
    ASSERT_TRUE(live(2.5f, [this] { return results == 1; }));
    EXPECT_FALSE(openMatching());
    // Long enough for the introduction's timer to have run out. If it still called back, there
    // would be a second start.
    live(4);
    EXPECT_EQ(view().starts, 1);
    EXPECT_EQ(ChessLogic::Singleton().m_gameState, GAME_STATE_NONE);
}

TEST_F(TableOnlineTest, WhoWasReadyForTheSameCompanyDoesNotPlayWithStrangers) {
    constexpr int kStandUp = 15804;
    logIn();
    enter(10087);
    view().actions.OnBtnGameStart();
    ASSERT_TRUE(live(12, [this] { return view().starts == 1; }));
    GameModel::ReqGiveUp();
    ASSERT_TRUE(live(8, [this] { return results == 1; }));
    table()->NotifyGameContinue();
    // He is ready again at the same table when the other leaves it; he must then stand up and not
    // wait there for somebody new.
    view().actions.OnBtnGameStart();
    TCMD_NOTIFY_USEREXIT exit{.iSeatID = 1};
    GameModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_USER_EXIT, exit});
    EXPECT_EQ(ChessLogic::Singleton().m_gameState, GAME_STATE_NONE);
    live(1);
    EXPECT_EQ(asked(kStandUp), 1);
}

TEST_F(TableOnlineTest, WhatIsSaidAppearsBesideWhoSaysIt) {
    constexpr int kTalk = 15821;
    engine::files().addSearchPath("UI");
    logIn();
    enter(10087);
    view().actions.OnBtnGameStart();
    ASSERT_TRUE(live(12, [this] { return view().starts == 1; }));
    const auto say = [this](const std::string& text) {
        engine::notices().post(send_chat_message, text);
        // Runs about 200 frames, in which the text can go to the server and come back as a bubble.
        stepUntil([frames = 0]() mutable { return ++frames > 200; });
    };
    const auto bubble = [] { return UIManager::GetInstance().GetUILayer(UI_TYPE_CHAT_PAO_PAO); };

    say("这是一句很长的话，说给对面的人听");
    ASSERT_TRUE(bubble());
    bubble()->Hide();
    // 3400 ms are still within the pause of 3500. The 100 ms added below reach it exactly, which
    // is enough, and the refused text in between has not started it anew.
    clock += std::chrono::milliseconds(3400);
    say("急");
    EXPECT_FALSE(bubble()) << "that was too fast";
    clock += std::chrono::milliseconds(100);
    say("好");
    ASSERT_TRUE(bubble());
    EXPECT_EQ(textOf(bubble()->find("Text")), "好") << "nothing of the longer text before it";
    // The refused text never reached the server.
    EXPECT_EQ(asked(kTalk), 2);

    for (const bool areTwo : {true, false}) {
        bubble()->Hide();
        // Only the room type changes; the same message from the same sender must now show no
        // bubble.
        if (!areTwo) TableSession::GetInstance().m_nGameRoomType = ROOM_SIGUO_ANQI;
        table()->hear(CHAT_MSG{4711, "你好"});
        EXPECT_EQ(bubble() != nullptr, areTwo) << "where two sit, it can only be the other";
    }
}

TEST_F(TableOnlineTest, TheTrackerKeepsWhatHeHasCounted) {
    constexpr int kGeneral = 9, kBombs = 11;
    addScreen<RecordChessUILayer>(ways::PieceTracker);
    const GameModel& room = GameModel::GetInstance();
    logIn();
    enter(11087);
    EXPECT_FALSE(room.m_bRecordChessOn);
    view().actions.OnBtnGameStart();
    ASSERT_TRUE(live(12, [this] { return view().starts == 1; }));
    ASSERT_TRUE(room.m_bRecordChessOn);

    view().actions.OnBtnOpenRecordChessOpt(3);
    Screen* tracker = UIManager::GetInstance().GetUILayer(UI_TYPE_RECORD_CHESS);
    const auto press = [&](const std::string& button) { tap(*tracker->find(button)); };
    // No kind is picked yet, so this press must count nothing.
    press("Button_add");
    for (const int kind : {kGeneral, kBombs}) {
        press("Button_" + std::to_string(kind));
        // More presses than either kind allows: the count stops at one for the first and at two
        // for the bombs.
        for (int i = 0; i < 4; ++i) press("Button_add");
    }
    // The bombs were picked last, so it is their count that goes from 2 to 1.
    press("Button_jian");
    tap(engine::Vec2{1100, 620});
    EXPECT_FALSE(UIManager::GetInstance().GetUILayer(UI_TYPE_RECORD_CHESS));

    // Closing the tracker sends the counts; these frames let them arrive before they are asked for
    // again.
    stepUntil([frames = 0]() mutable { return ++frames > 200; });
    // With the client's own counts gone, the right numbers below can only come from the server.
    GameModel::GetInstance().ClearRecordChess();
    GameManager::GetInstance().ReqReplayInfo();
    EXPECT_TRUE(stepUntil([&] { return room.GetRecordChess(3, kGeneral) == 1; }));
    EXPECT_EQ(room.GetRecordChess(3, kBombs), 1) << "two, and one taken back";
    // The neighbouring seat must not share the count.
    EXPECT_EQ(room.GetRecordChess(2, kGeneral), 0);
}

TEST_F(TableOnlineTest, AGameOutlivesTenLostLines) {
    logIn();
    for (const std::int32_t scene : {10087, 11087, 21087}) {
        SCOPED_TRACE(scene);
        enter(scene);
        view().actions.OnBtnGameStart();
        ASSERT_TRUE(live(12, [this] { return view().starts == 1; }));
        for (int turn = 0; turn < 10; ++turn) {
            SCOPED_TRACE(turn);
            ASSERT_TRUE(live(80, [] { return ChessLogic::Singleton().m_bMyTurn; }));
            // In turns 0, 3, 6 and 9 he makes no move, so the line is also lost while his own
            // clock runs.
            if (turn % 3 != 0) view().makeMove(turn);
            // The line breaks 0 to 0.9 seconds after the move, so each turn cuts its showing at
            // another moment.
            live(0.1f * float(turn));
            server.rooms.frames.hangUpAll();
            // First the loss has to be noticed, then repaired; waiting only for the second would
            // succeed at once.
            ASSERT_TRUE(live(20, [this] { return view().reconnect.has_value(); }));
            ASSERT_TRUE(live(20, [this] { return !view().reconnect; }));
            ASSERT_TRUE(host().isRunning());
            expectServersPosition();
        }
        GameModel::GetInstance().ReqLeaveGame();
        EXPECT_FALSE(table());
        live(1);
        EXPECT_EQ(asked(kLeave), 1);
        // The next scene's count of leave requests starts from zero again.
        server.rooms.heard.clear();
    }
    EXPECT_EQ(roomLists, 3);
}

TEST_F(TableOnlineTest, AfterALostMoveTheBoardIsRightAgain) {
    logIn();
    enter(10087);
    view().actions.OnBtnGameStart();
    ASSERT_TRUE(live(12, [this] { return view().starts == 1; }));
    for (const int id : {5, 7}) {  // what the sixth was nobody has heard
        // The numbers jump from 5 to 7. These moves go straight to the client and the referee
        // knows nothing of them, so the board is wrong until the client has the server's position
        // again.
        MOVE_RESULT move{.cCurOrder = 2, .x = 11, .y = 8, .xTo = 10, .yTo = 8, .iSeqID = id};
        move.path = {{11, 8}, {10, 8}};
        server.rooms.tell(me().uin, 15815, localserver::Table::gameData(frameOf(move)));
        live(0.1f);
    }
    expectServersPosition();
}

// Some servers send the whole position with the start of a game.
TEST_F(TableOnlineTest, ThePiecesAreRightAtTheFirstMove) {
    logIn();
    for (const bool isToldAll : {false, true}) {
        SCOPED_TRACE(isToldAll);
        enter(11087);
        view().actions.OnBtnGameStart();
        ASSERT_TRUE(live(12, [] { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; }));
        if (isToldAll) me().table->showPosition(me());
        // One second is within the three of the introduction, so the whole position arrives and is
        // laid while that still covers the table.
        live(1);
        EXPECT_TRUE(openMatching()) << "he still sees who it is";
        EXPECT_EQ(view().starts, 0);
        ASSERT_TRUE(live(4, [this] { return view().starts == 1; }));
        expectServersPosition();
        // Leaves the table, so that the second round enters a fresh one.
        GameModel::GetInstance().ReqLeaveGame();
    }
}

}  // namespace
}  // namespace game
