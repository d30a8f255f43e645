// Whole games as a player plays them: by touch, from the home screen through the result into the next one and out again.
#include "game/board/model/ChessLogic.h"
#include "game/board/result/GameResultModel.h"
#include "game/launch/GlobalEventListener.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/friends/FriendModel.h"
#include "game/notices/App.h"
#include "game/settings/MyUserDefault.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Login.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/table/TableTest.h"
#include "game/text/StringParser.h"
#include "hall/room/MainSvrProtocolManagerImp.h"

namespace game {
namespace {

// Plays whole games by touch against servers in the same process, while lines are cut, slowed or
// silenced. A test goes to a table with `enter`, begins with `start`, and lets time run with
// `live` until a condition holds; where that condition calls `move`, the player acts meanwhile.
// The client's board is read from `ChessLogic` and the server's from `game()`, and
// `seesWhatIsTrue` compares the two. Helpers that go through `me().table` need him to sit at a
// table. Tests that loop walk back to the home screen, where the next pass begins.
struct WholeGameTest : LaunchedTest {
    // Quick opponents keep a whole game short. Tests in which a game has to outlast an absence set
    // a longer time.
    WholeGameTest() { server.rooms.options.thinkTime = std::chrono::milliseconds(100); }

    static bool isPlaying() { return logic().m_gameState == GAME_STATE_PLAY; }
    static bool isOver() { return isOpen(UI_TYPE_GAME_RESULT); }
    static ChessLogic& logic() { return ChessLogic::Singleton(); }

    // A failed ASSERT leaves this function but not the test that called it, which goes on with its
    // next line.
    void start(const char* button = "BtnStartGame") {
        press(UI_TYPE_GAME_CONTROLLER, button);
        ASSERT_TRUE(live(20, isPlaying));
        ASSERT_TRUE(live(5, [] { return !isOpen(UI_TYPE_GAME_MATCH); }));
    }

    // The board grows under the finger that chooses a piece. The next touch says where it goes.
    void move() {
        const auto& board = UIManager::GetInstance().GetGameController()->getChessBoard();
        // `moves_` counts calls, whether or not a move comes of them. Each call starts its search
        // 37 cells further on, so that it isn't the same piece that moves each time: the first
        // begins at cell 37 and the second at 74, both modulo `CellCount`.
        const int shift = ++moves_ * 37;
        for (int i = 0; i < CellCount && logic().m_bMyTurn; ++i) {
            const Tuple from = Tuple::of((i + shift) % CellCount);
            const Chess* piece = logic().GetChess(from);
            if (!piece || piece->side != logic().mySide() || !canMove(piece->type)) continue;
            const CellSet targets = logic().GetTargets(from);
            if (targets.none()) continue;
            // Taken before the tap, since the board may grow after it. The targets are placed anew
            // below, after the pause.
            const engine::Vec2 start = board.ConvertMapIndexToWorldPos(from);
            tap(start);
            wait(thinks_);
            for (int k = 0; k < CellCount; ++k) {
                const Tuple to = Tuple::of((k + shift) % CellCount);
                const engine::Vec2 at = board.ConvertMapIndexToWorldPos(to);
                // A grown board reaches beyond the screen, so targets too near its upper or lower
                // edge are passed over.
                if (!targets[to.number()] || at.y < 10 || at.y > 630) continue;
                // Measured from where the piece lay before the board grew. With 2000 units next to
                // nothing is too far; with 80 only cells close by remain.
                if (std::hypot(at.x - start.x, at.y - start.y) > reach_) continue;
                tapAgain(at);
                // The move counts once the turn has passed on, which takes the server's answer. If
                // that doesn't come in time, the next target is tried, and then the next piece.
                if (live(answerTime_, [] { return !logic().m_bMyTurn; })) return;
            }
        }
    }
    bool playToTheEnd() {
        // Moves from within the condition, so play and time go on together. False means that 3000
        // seconds went by without a result.
        return live(3000, [this] {
            if (logic().m_bMyTurn) move();
            return isOver();
        });
    }

    static std::string question() {
        auto* box = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        return box ? engine::textOf(box->find("Text_tips")) : "";
    }
    void opponentSurrenders() {
        // The sides 0 and 2 sit opposite each other: 2 - 0 = 2 and 2 - 2 = 0. The surrender is put
        // to the server's table directly, so it works even while the client has no line.
        const localserver::Guest opponent{.side = SIDE(2 - me().side)};
        me().table->play(opponent, XGAME_CMD_DATA(SID_SURRENDER, opponent.side).bytes());
    }

    // Needs a table with a game on it. The cast to a reference throws if the table's host is of
    // another kind.
    const Referee& game() { return *dynamic_cast<const GameHost&>(me().table->host()).game(); }
    // His line is mended, and the board is the server's.
    bool seesWhatIsTrue(float seconds) {
        // Tried again until it holds, because the client may be a message behind the server. The
        // server's cells are worked out for his side and his kind of room before they are
        // compared.
        return live(seconds, [this] {
            return isPlaying() && !isOpen(UI_TYPE_LOBBY_RECONNECT) &&
                   cellsOf(logic()) ==
                       cellsFor(me().side, game(), TableSession::GetInstance().m_nGameRoomType);
        });
    }

    // Calls of `move`, which tests set back to 0 to count the moves of one stretch of play.
    int moves_ = 0;
    float answerTime_ = 1;  // of the server, to his moves
    float thinks_ = 0.7f;   // between a piece and its target, which he sees anew where the board has grown
    float reach_ = 2000;    // how far apart he touches these, in units
};

TEST_F(WholeGameTest, APieceAndANeighbouringCellMayFollowAtOnce) {
    // Without the zoom the board stays where it is, so a target can be touched 33 ms after its
    // piece and still be hit.
    MyUserDefault::sharedUserDefault().setChessBoardZoomEnable(false);
    thinks_ = 0.033f;
    reach_ = 80;
    enter({"button_dantiao"});
    start();
    for (const int move : {1, 2, 3}) {
        ASSERT_TRUE(live(60, [] { return logic().m_bMyTurn; }));
        this->move();
        // `move` returns after trying everything if no move is taken, so the turn itself has to be
        // looked at.
        EXPECT_FALSE(logic().m_bMyTurn);
        EXPECT_EQ(moves_, move);
    }
}

TEST_F(WholeGameTest, ThroughAGameIntoAnotherAndOut) {
    for (const std::vector<const char*>& way : {std::vector{"button_dantiao"},
                                                {"button_siguo", "button_anqi"},
                                                {"button_siguo", "button_mingqi"}}) {
        SCOPED_TRACE(way.back());
        enter(way);
        start();
        // The count is for this game alone; otherwise the moves of the previous way would satisfy
        // the check below.
        moves_ = 0;
        ASSERT_TRUE(playToTheEnd());
        EXPECT_GT(moves_, 5);
        wait(4);
        if (isOpen(UI_TYPE_RANK_UP)) press(UI_TYPE_RANK_UP, "btn_close");  // he has won, and passed a friend
        press(UI_TYPE_GAME_RESULT, "btn_continue");
        ASSERT_TRUE(live(3, [] { return !isOver(); }));
        // The second game is left in the middle, so quitting asks first, and the answer leads to
        // the choice of rooms.
        start();
        press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        EXPECT_FALSE(isOpen(UI_TYPE_GAME_CONTROLLER));
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
        ASSERT_TRUE(isOpen(UI_TYPE_HOME));
    }
}

TEST_F(WholeGameTest, TenTimesWithoutALine) {
    enter({"button_dantiao"});
    start();
    const auto isWaiting = [] { return isOpen(UI_TYPE_LOBBY_RECONNECT); };
    for (int turn = 0; turn < 10; ++turn) {
        SCOPED_TRACE(turn);
        ASSERT_TRUE(live(30, [] { return logic().m_bMyTurn; }));
        // On odd turns he moves first, so the line is cut just after his move; on even turns it is
        // cut while he is to move. Both must end with the server's board.
        if (turn % 2) move();
        server.rooms.frames.hangUpAll();
        ASSERT_TRUE(live(20, isWaiting));
        ASSERT_TRUE(live(20, [&] { return !isWaiting(); }));
        EXPECT_TRUE(seesWhatIsTrue(3));
    }
}

TEST_F(WholeGameTest, ARoomThatIsAwayForLongerThanTheHallHasPatienceIsTriedAgainByItself) {
    // Far more than the longer absence of 110 seconds, so it isn't the room's patience that ends
    // the game.
    server.rooms.options.patience = std::chrono::minutes(5);
    enter({"button_dantiao"});
    start();
    for (const int away : {12, 110}) {
        SCOPED_TRACE(away);
        ASSERT_TRUE(live(60, [] { return logic().m_bMyTurn; }));
        server.rooms.frames.goDown();
        server.rooms.frames.hangUpAll();
        wait(float(away));
        server.rooms.frames.comeBack();
        // Nothing is pressed here: the client has to find its way back unaided and leave neither
        // the notice nor a question above the board.
        ASSERT_TRUE(
            live(30, [] { return !isOpen(UI_TYPE_LOBBY_RECONNECT) && !isOpen(UI_TYPE_MESSAGE_BOX); }));
        EXPECT_TRUE(seesWhatIsTrue(3));
    }
}

TEST_F(WholeGameTest, OnlyWhatMayLeadHimOutOfHisGameHoldsUpTheWayBack) {
    constexpr int kUntilTheHallGivesUp = 20;
    server.rooms.options.patience = std::chrono::minutes(5);
    enter({"button_dantiao"});
    start();
    const auto& line = hall().part<SorvGame::CMainSvrProtocolManagerImp>();
    // Asks whether the room's line is valid again within 30 seconds. For the false result expected
    // below, all 30 have to go by.
    const auto comesBack = [&] { return live(30, [&] { return line.IsBaseProtocolValid(); }); };
    const auto loseLine = [this] {
        server.rooms.frames.goDown();
        wait(kUntilTheHallGivesUp);
        server.rooms.frames.comeBack();
    };
    // A box that merely tells him something must not delay the return, and must still be open with
    // its text afterwards.
    MessageBoxUILayer::ShowMessage("?");
    loseLine();
    EXPECT_TRUE(comesBack());
    EXPECT_TRUE(seesWhatIsTrue(3));
    EXPECT_EQ(question(), "?");
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");

    // This question may end in his leaving, so the line stays down until he has answered.
    // Cancelling keeps him in the game, and the line may come back.
    press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
    loseLine();
    EXPECT_FALSE(comesBack());
    press(UI_TYPE_MESSAGE_BOX, "Button_cancel");
    EXPECT_TRUE(comesBack());
    EXPECT_TRUE(seesWhatIsTrue(3));
}

TEST_F(WholeGameTest, BothServersMayBeAwayForMinutesAndHeIsBackInHisGame) {
    const GlobalEventListener listener;
    // With an hour for each step and each thought, no turn runs out during the absences, the
    // longest of which is 290 seconds, and the game is still there to return to.
    server.rooms.options.stepTime = server.rooms.options.thinkTime = std::chrono::hours(1);
    const HallLoss hall = hallLosses()[1];
    enter({"button_dantiao"});
    start();
    for (const bool isStartedAnew : {false, true}) {
        for (const int away : {60, 290}) {
            SCOPED_TRACE(std::to_string(away) + (isStartedAnew ? " s, after a restart" : " s"));
            if (isStartedAnew) {
                restart();
                ASSERT_TRUE(live(10, [] { return question() == textOf("room_locked"); }));
            }
            // The rooms go down before he agrees to return, so that his way back after a restart
            // meets a server that is away. The hall is lost after that.
            server.rooms.frames.goDown();
            if (isStartedAnew) press(UI_TYPE_MESSAGE_BOX, "Button_ok"), wait(1);
            hall.lose();
            wait(float(away));
            EXPECT_FALSE(isOpen(UI_TYPE_LOGIN_CHOOSE));
            server.rooms.frames.comeBack();
            hall.find();
            // A question may come up on the way, so it is answered whenever it is seen. The inner
            // wait of up to one second runs within each round of the outer one.
            EXPECT_TRUE(live(60, [this] {
                if (isOpen(UI_TYPE_MESSAGE_BOX)) press(UI_TYPE_MESSAGE_BOX, "Button_ok");
                return seesWhatIsTrue(1);
            }));
        }
    }
}

TEST_F(WholeGameTest, OverEveryKindOfLine) {
    // Three ways to lose a line: hung up at once, down for 8 seconds, and silent towards this
    // player.
    localserver::Gateway& rooms = server.rooms.frames;
    const struct {
        const char* line;
        std::function<void()> strike;
    } kFaults[] = {
        {"cut", [&] { rooms.hangUpAll(); }},
        {"dead for a while", [&] { rooms.goDown(), wait(8), rooms.comeBack(); }},
        {"silent", [&] { server.rooms.fallSilent(uin()); }},
    };
    localserver::FaultyLine& line = putLineBetween();
    for (const auto delay : {std::chrono::milliseconds(100), std::chrono::milliseconds(1000)}) {
        for (const std::vector<const char*>& way : {std::vector{"button_dantiao"},
                                                    {"button_siguo", "button_anqi"},
                                                    {"button_siguo", "button_mingqi"}}) {
            SCOPED_TRACE(std::string(way.back()) + ", slow by " + std::to_string(delay.count()) + " ms");
            // Set before he enters, so the way to the table and the matching are slowed as well.
            line.delay = delay;
            enter(way);
            start();
            for (const auto& fault : kFaults) {
                SCOPED_TRACE(fault.line);
                ASSERT_TRUE(live(60, [] { return logic().m_bMyTurn; }));
                fault.strike();
                ASSERT_TRUE(live(25, [] { return isOpen(UI_TYPE_LOBBY_RECONNECT); })) << "he is told";
                ASSERT_TRUE(seesWhatIsTrue(40));
                wait(3);  // until he has his finger on the board again
                if (logic().m_bMyTurn) move();
            }
            // Three faults have struck by now, and the server has counted his missed turns.
            EXPECT_LE(game().passes(me().side), 1) << "only silence costs him a turn";
            ASSERT_TRUE(playToTheEnd());
            wait(4);
            // Opens if he has won and passed a friend. It lies above the result, so it has to go
            // before the result's button is pressed.
            if (isOpen(UI_TYPE_RANK_UP)) press(UI_TYPE_RANK_UP, "btn_close");
            press(UI_TYPE_GAME_RESULT, "btn_back");
            press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
        }
    }
}

TEST_F(WholeGameTest, OverASlowLineHePlaysOnAndIsSoonBackWhenItIsCut) {
    localserver::FaultyLine& line = putLineBetween();
    for (const std::vector<const char*>& way :
         {std::vector{"button_dantiao"}, {"button_siguo", "button_anqi"}}) {
        for (const int thereAndBack : {200, 2000, 3200, 4000, 8000}) {
            SCOPED_TRACE(std::string(way.back()) + ", " + std::to_string(thereAndBack) + " ms");
            enter(way);
            start();
            // The delay counts for each direction, so half of the round trip is set: 3200 ms there
            // and back is 1600 ms each way. His moves are then given 1 + 3.2 = 4.2 seconds for
            // their answer.
            line.delay = std::chrono::milliseconds(thereAndBack / 2);
            answerTime_ = 1 + float(thereAndBack) / 1000;
            const int before = std::exchange(moves_, 0);
            // The condition is the failure: all 45 seconds should pass without the notice of a
            // lost line.
            EXPECT_FALSE(live(45, [this] {
                if (isPlaying() && logic().m_bMyTurn) move();
                return isOpen(UI_TYPE_LOBBY_RECONNECT);
            })) << "the line stands, and nothing may lie above the board";
            // Reads the moves made during these 45 seconds and puts the earlier count back.
            EXPECT_GT(std::exchange(moves_, before), 1);
            ASSERT_TRUE(live(60, [] { return logic().m_bMyTurn; }));
            server.rooms.frames.hangUpAll();
            ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_LOBBY_RECONNECT); }));
            // Two round trips and 5 seconds more: at 3200 ms this allows 11.4 seconds, at 200 ms
            // 5.4.
            EXPECT_TRUE(seesWhatIsTrue(2 * float(thereAndBack) / 1000 + 5));
            // The delay is taken away first, so that leaving the table and entering the next one
            // are not slowed by it.
            line.delay = {};
            wait(5);
            press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
            press(UI_TYPE_MESSAGE_BOX, "Button_ok");
            press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
            wait(5);  // until the room has heard of it, too
        }
    }
}

TEST_F(WholeGameTest, OverASlowLineNobodyAsksForThePositionAtEachMove) {
    int positions = 0;
    server.rooms.onFrame = [&](const auto&, const Frame& frame) {
        // The comparison adds 1 for a frame that begins with this command and 0 for others.
        positions += frame[0] == SID_GAME_CONTEXT;
    };
    localserver::FaultyLine& line = putLineBetween();
    for (const int thereAndBack : {100, 4000, 8000}) {
        SCOPED_TRACE(thereAndBack);
        enter({"button_dantiao"});
        start();
        line.delay = std::chrono::milliseconds(thereAndBack / 2);
        answerTime_ = 1 + float(thereAndBack) / 1000;
        wait(20);  // the line is known now
        // Set to 0 after the first 20 seconds, so requests made while the client was still getting
        // to know the line don't count.
        moves_ = positions = 0;
        EXPECT_TRUE(live(90, [this] {
            if (logic().m_bMyTurn) move();
            // Holds at the fourth call of `move`; the 90 seconds leave room for answers that take
            // up to 8 seconds.
            return moves_ > 3;
        }));
        EXPECT_EQ(positions, 0);
        line.delay = {};
        wait(10);
        press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
        wait(5);
    }
}

TEST_F(WholeGameTest, WhoWasAwaySeesWhatIsTrueAndCanGoOn) {
    const auto withoutALine = [this](int seconds) {
        server.rooms.frames.goDown();
        server.community.frames.goDown();
        wait(float(seconds));
        server.rooms.frames.comeBack();
        server.community.frames.comeBack();
    };
    const auto inAnotherApp = [this](int seconds) {
        // The client is told in this order that it goes to the background, and in the opposite
        // order that it returns.
        net().enterBackground();
        engine::stage().pause();
        engine::notices().post(NOTIFY_ONCLIENTOFFLINE);
        // The paused client isn't stepped, so the clock and the servers are moved on by hand, one
        // second at a time. `Update` gets no time of its own, as `advance` brings the second to
        // the rooms.
        for (; seconds > 0; --seconds) {
            clock += std::chrono::seconds(1);
            server.Update(std::chrono::milliseconds(0));
            server.rooms.advance(std::chrono::seconds(1));
        }
        engine::stage().resume();
        engine::notices().post(NOTIFY_ONCLIENTONLINE);
        net().enterForeground();
    };
    server.rooms.options.thinkTime = std::chrono::seconds(5);
    const std::pair<const char*, std::function<void(int seconds)>> kAbsences[] = {
        {"without a line", withoutALine}, {"in another app", inAnotherApp}};
    for (const auto& [how, leave] : kAbsences) {
        for (const int seconds : {45, 170}) {
            for (const std::vector<const char*>& way :
                 {std::vector{"button_dantiao"}, {"button_siguo", "button_anqi"}}) {
                SCOPED_TRACE(std::string(how) + " for " + std::to_string(seconds) + " s, " + way.back());
                // After the time before this one, the hall's line comes back last.
                const auto& hallLine = hall().part<SorvGame::CGameHallProtocolManagerImp>();
                ASSERT_TRUE(live(60, [&] { return hallLine.IsBaseProtocolValid(); }));
                enter(way);
                start();
                leave(seconds);
                // After a long absence the client may have given up and ask whether to try again;
                // after a short one there is no question, and nothing to press.
                if (question() == textOf("reconnect_tips")) press(UI_TYPE_MESSAGE_BOX, "Button_ok");
                // The server decides which case this is: 5 seconds of thought for each turn can be
                // enough to end a game while he is away.
                if (me().isPlaying()) {
                    ASSERT_TRUE(seesWhatIsTrue(20));
                    ASSERT_TRUE(live(80, [] { return logic().m_bMyTurn; }));
                    move();
                    EXPECT_FALSE(logic().m_bMyTurn);
                    press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
                } else {
                    // A way of one button is the game for two. The other, with two buttons, is for
                    // four, whose game must still be going on.
                    EXPECT_EQ(way.size(), 1) << "four of them need longer for five turns";
                    ASSERT_TRUE(live(30, [] { return question().starts_with("您掉线期间，本局已经结束"); }));
                }
                // Serves both branches: it confirms the quitting in the first and closes the news
                // of the ended game in the second. Both lead to the choice of rooms.
                press(UI_TYPE_MESSAGE_BOX, "Button_ok");
                press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
            }
        }
    }
}

TEST_F(WholeGameTest, AGameGoesOnWithoutTheHallWhichIsThereAgainAfterwards) {
    const GlobalEventListener listener;
    server.rooms.options.thinkTime = std::chrono::seconds(4);  // for games that last long enough
    const auto playOn = [this](int seconds) {
        // The result is dropped, since the game may end or go on. The expectation runs in each
        // round, so a notice that appears for a moment is caught as well.
        live(float(seconds), [this] {
            EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT) || isOpen(UI_TYPE_MESSAGE_BOX)) << question();
            if (isPlaying() && logic().m_bMyTurn) move();
            return isOver();
        });
    };
    for (const HallLoss& loss : hallLosses()) {
        for (const std::vector<const char*>& way :
             {std::vector{"button_dantiao"}, {"button_siguo", "button_anqi"}}) {
            SCOPED_TRACE(std::string(loss.how) + ", " + way.back());
            enter(way);
            start();
            // One game has to bear three absences in a row with 10 seconds between them. If it
            // ends early, the remaining calls return at once.
            for (const int away : {25, 60, 300}) {
                loss.lose();
                playOn(away);
                loss.find();
                playOn(10);
            }
            ASSERT_TRUE(playToTheEnd());
            wait(4);
            // Closed through the manager and not by a press, as it may not have opened.
            UIManager::GetInstance().Close(UI_TYPE_RANK_UP);
            press(UI_TYPE_GAME_RESULT, "btn_back");
            press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
            const auto& hallLine = hall().part<SorvGame::CGameHallProtocolManagerImp>();
            // The next pass loses the hall again, which tests something only if its line is back
            // by then.
            ASSERT_TRUE(live(40, [&] { return hallLine.IsBaseProtocolValid(); }));
        }
    }
}

TEST_F(WholeGameTest, WhomTheServersHaveForgottenLogsInAnewAndHisGameWaits) {
    const GlobalEventListener listener;
    enter({"button_dantiao"});
    start();
    // A copy of the key he has now. It is compared below with whatever key is current at the time
    // of a request.
    const auto forgotten = server.logins.keyOf(uin());
    localserver::FrameServer& rooms = server.rooms.frames;
    for (localserver::FrameServer* servers : {&rooms, &server.community.frames}) {
        // `take` keeps the handler that is being replaced. As long as his key is the old one,
        // whoever asks is hung up on; a new login changes the key, and requests reach the old
        // handler again.
        servers->onMessage = [=, this, take = servers->onMessage](const auto& request) {
            server.logins.keyOf(uin()) == forgotten ? servers->hangUp(request.client) : take(request);
        };
        servers->hangUpAll();
    }
    // He is sent to the login neither too soon nor too late: not in the first 15 seconds, but
    // within the 20 that follow.
    EXPECT_FALSE(live(15, [] { return isOpen(UI_TYPE_LOGIN_CHOOSE); }))
        << "they may only have been restarted";
    ASSERT_TRUE(live(20, [] { return isOpen(UI_TYPE_LOGIN_CHOOSE); }));
    EXPECT_EQ(question(), textOf("LoginFaildTip2"));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    launch();
    ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    EXPECT_EQ(question(), textOf("room_locked"));
    // The room has kept his seat under the new login, which is what the question about the locked
    // room is about.
    EXPECT_TRUE(me().isPlaying());
}

TEST_F(WholeGameTest, AGameThatEndsWithoutHimIsTold) {
    localserver::Gateway& line = server.rooms.frames;
    // A copy of the handler, with which the third loss is undone.
    const auto answer = line.onMessage;
    const struct {
        const char* when;
        // `find` is empty for the first loss, where the server stays up and there is nothing to
        // bring back.
        std::function<void()> lose, find;
    } kLosses[] = {
        {"for a moment", [&] { line.hangUpAll(); }, nullptr},
        {"for long", [&] { line.goDown(); }, [&] { line.comeBack(); }},
        {"at a server that lets nobody in",
         [&] {
             // He can connect but is hung up on at his first request, so connecting alone must not
             // count as being back.
             line.onMessage = [&](const auto& request) { line.hangUp(request.client); };
             line.hangUpAll();
         },
         [&] { line.onMessage = answer; }},
    };
    for (const auto& loss : kLosses) {
        SCOPED_TRACE(loss.when);
        enter({"button_dantiao"});
        start();
        loss.lose();
        // Ends the game on the server while he has no line, so he can learn of it only afterwards.
        opponentSurrenders();
        if (loss.find) {
            wait(120);
            ASSERT_EQ(question(), textOf("reconnect_tips"));
            // The server is back before he agrees to try again, so that this attempt can succeed.
            loss.find();
            press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        }
        ASSERT_TRUE(live(20, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
        EXPECT_TRUE(live(5, [] { return question().starts_with("您掉线期间，本局已经结束，金币+"); }))
            << question();
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        EXPECT_TRUE(isOpen(UI_TYPE_SELECT_FIELD));
        EXPECT_FALSE(isOpen(UI_TYPE_GAME_CONTROLLER));
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
    }
}

TEST_F(WholeGameTest, WhatAGameCostsIsSeenWhenTheServerTakesIt) {
    std::int64_t before = 0;
    const auto hasPaid = [&] {
        // Both are needed: the server's balance has changed since `before`, and the client shows
        // the same amount.
        return estate().coins != before && PlayerModel::GetInstance().GetMyInfo()->llCoin == estate().coins;
    };
    const auto runAway = [&] {
        before = estate().coins;
        press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        ASSERT_TRUE(isOpen(UI_TYPE_SELECT_FIELD));
    };
    enter({"button_dantiao"});
    start();
    server.rooms.frames.goDown();
    runAway();
    press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
    wait(10);
    // The room was down when he left, so it knows nothing of it and still counts him as playing.
    // Only the opponent's surrender ends this game.
    ASSERT_TRUE(me().isPlaying());
    opponentSurrenders();
    EXPECT_TRUE(live(5, hasPaid)) << "his game is over when he has long been at home";
    server.rooms.frames.comeBack();

    putLineBetween().delay = std::chrono::milliseconds(100);
    server.rooms.onPlayed = nullptr;  // which tells how his tasks get on
    enter({"button_dantiao"});
    start();
    runAway();
    EXPECT_TRUE(live(5, hasPaid)) << "the room hears of it after he has seen the other rooms";
    EXPECT_EQ(before - estate().coins, 500) << "as the room has said";

    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_CONTROLLER); }));
    start();
    // Less than the 500 that a game costs, so the loss has to stop at 0 and not reach -50.
    estate().coins = 450;
    runAway();
    EXPECT_TRUE(live(5, hasPaid));
    EXPECT_EQ(estate().coins, 0) << "nobody loses more than he has";
}

TEST_F(WholeGameTest, AScoreCardCountsForOneGame) {
    constexpr std::int32_t kDouble = 2007000011, kProtection = 2007000012;
    // The doubling card is in use from the start, the protection is merely owned.
    estate().bag = {{.item = kDouble, .count = 1, .inUse = true}, {.item = kProtection, .count = 1}};
    const auto scoreOf = [this](bool wins) {
        start();
        // Whoever is to lose surrenders: the side opposite for a victory, his own for a defeat.
        const localserver::Guest loser{.side = wins ? SIDE(2 - me().side) : me().side};
        me().table->play(loser, XGAME_CMD_DATA(SID_SURRENDER, loser.side).bytes());
        EXPECT_TRUE(live(15, isOver));
        wait(3);
        UIManager::GetInstance().Close(UI_TYPE_RANK_UP);
        // Leads on to a table where the next call can start another game.
        press(UI_TYPE_GAME_RESULT, "btn_change");
        wait(1);
        return GameResultModel::GetInstance().lastGame.gameEnd.lMilitaryRankScore[0];
    };
    enter({"button_dantiao"});
    const auto doubled = scoreOf(true);
    // Two victories, the first with the card and the second without. If the first brings 10, the
    // second must bring 5, which shows that the card was used up.
    EXPECT_EQ(doubled, 2 * scoreOf(true));
    server.community.property.find(uin(), kProtection)->inUse = true;
    EXPECT_EQ(scoreOf(false), 0);
    EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX)) << "he is told of it";
    // Used up too: the card is no longer in his bag.
    EXPECT_FALSE(server.community.property.find(uin(), kProtection));
}

TEST_F(WholeGameTest, BehindTheResultALostLineChangesNothing) {
    enter({"button_dantiao"});
    start();
    opponentSurrenders();
    ASSERT_TRUE(live(15, [] { return isOver() && isOpen(UI_TYPE_RANK_UP); }));
    press(UI_TYPE_RANK_UP, "btn_close");
    // The address stands for the table's screen. If the client had gone to look for a table again,
    // there would be another board.
    const auto* board = &UIManager::GetInstance().GetGameController()->getChessBoard();
    server.rooms.frames.hangUpAll();
    wait(6);
    EXPECT_TRUE(isOver());
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_EQ(&UIManager::GetInstance().GetGameController()->getChessBoard(), board) << "nobody was sought";
    press(UI_TYPE_GAME_RESULT, "btn_back");
    EXPECT_TRUE(isOpen(UI_TYPE_SELECT_FIELD));
}

TEST_F(WholeGameTest, WithAFriendOnHisSide) {
    constexpr std::uint32_t kHuang = 20001;
    const auto playTogether = [&] {
        ASSERT_TRUE(live(5, [] { return FriendModel::GetInstance().m_groupMember.dwUin == kHuang; }));
        wait(1);
        start("BtnGroupPlayerReady");
        // Places are counted from his own, so his partner at a table for four has the index 1
        // here.
        EXPECT_EQ(TableSession::GetInstance().getPlayerOnlineInfo(1).dwUin, kHuang) << "opposite";
        press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
    };
    enter({"button_siguo", "button_anqi"});
    FriendModel::GetInstance().ReqFriendGroupInvite(kHuang);
    wait(1);
    // Gives the people on the server three seconds of their own time, so that the friend can
    // answer the invitation.
    server.community.people.advance(std::chrono::seconds(3));
    playTogether();

    server.community.people.invite(kHuang, uin());
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }));
    FriendModel& friends = FriendModel::GetInstance();
    // The newest invitation is the last in the queue. This time the friend asks and he accepts,
    // with the same outcome.
    friends.ReqFriendGroupInviteConfirm(friends.m_inviteQueue.back(), true);
    playTogether();
}

TEST_F(WholeGameTest, AnInvitationLiesAboveTheResultAndNotAboveTheNextGame) {
    constexpr std::uint32_t kHuang = 20001;
    const auto isInvited = [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); };
    localserver::FaultyLine& line = putLineBetween();
    enter({"button_dantiao"});
    start();
    opponentSurrenders();
    // Play has ended but the result isn't shown yet: the invitation comes into this gap, and the
    // result must still open.
    ASSERT_TRUE(live(5, [] { return !isPlaying(); }));
    server.community.people.invite(kHuang, uin());
    ASSERT_TRUE(live(1, isInvited));
    EXPECT_FALSE(isOver());
    ASSERT_TRUE(live(5, isOver));
    wait(8);
    press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Close");
    EXPECT_FALSE(isInvited());
    // The news of his rank is held back while the invitation is open, even over the 8 seconds
    // above, and follows once it is closed.
    ASSERT_TRUE(live(1, [] { return isOpen(UI_TYPE_RANK_UP); })) << "what he has earned waits until then";

    press(UI_TYPE_RANK_UP, "btn_close");
    press(UI_TYPE_GAME_RESULT, "btn_continue");
    ASSERT_TRUE(live(3, [] { return !isOver(); }));
    line.delay = std::chrono::seconds(1);  // the invitation comes before the game
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    server.community.people.invite(kHuang, uin());
    ASSERT_TRUE(live(1, isInvited));
    ASSERT_TRUE(live(20, isPlaying));
    // Nobody has closed it: the beginning of the game has to take it away.
    EXPECT_FALSE(isInvited());
}

TEST_F(WholeGameTest, AnAcceptedInvitationLeadsToTheFriendHoweverLongTheRoomTakes) {
    constexpr std::uint32_t kHuang = 20001;
    localserver::FaultyLine& line = putLineBetween();
    for (const int delay : {100, 600, 2000}) {
        SCOPED_TRACE(delay);
        enter({"button_dantiao"});
        line.delay = std::chrono::milliseconds(delay);
        server.community.people.invite(kHuang, uin());
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }));
        FriendModel& friends = FriendModel::GetInstance();
        friends.ReqFriendGroupInviteConfirm(friends.m_inviteQueue.back(), true);
        // The server's view and the client's have to agree in the same moment: the friend is his
        // companion there, and here the table is open and of the friend's kind of room, not the
        // one he came from.
        EXPECT_TRUE(live(20, [&] {
            return me().companion && me().companion->uin == kHuang && isOpen(UI_TYPE_GAME_CONTROLLER) &&
                   TableSession::GetInstance().m_nGameRoomType == ROOM_SIGUO_ANQI;
        }));
        line.delay = {};
        wait(3);
        // No game is on at this table, so quitting asks nothing, and no answer is pressed.
        press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
    }
}

TEST_F(WholeGameTest, WhoFollowsAnInvitationFromTheResultSeesItUntilHeIsThere) {
    constexpr std::uint32_t kHuang = 20001;
    localserver::FaultyLine& line = putLineBetween();
    enter({"button_dantiao"});
    start();
    opponentSurrenders();
    ASSERT_TRUE(live(5, isOver));
    server.community.people.invite(kHuang, uin());
    // A reward that waits to be shown. It must neither open on the way to the friend nor be lost.
    PlayerModel::GetInstance().setLevelUpReward(500);
    wait(5);
    line.delay = std::chrono::milliseconds(500);
    press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree");
    const auto isThere = [this] { return me().companion && !isOpen(UI_TYPE_LOADING); };
    // Stops at whatever comes first, his arrival, the loss of the result or the news of his level;
    // the next line then shows that it was his arrival.
    EXPECT_TRUE(live(10, [&] { return isThere() || !isOver() || isOpen(UI_TYPE_LEVEL_UP); }));
    EXPECT_TRUE(isThere());
    EXPECT_FALSE(isOver());
    EXPECT_EQ(PlayerModel::GetInstance().getLevelUpReward(), 500) << "he reads of it after the next game";
}

TEST_F(WholeGameTest, AVictoryPassesAFriend) {
    enter({"button_dantiao"});
    start();
    opponentSurrenders();
    ASSERT_TRUE(live(5, isOver));
    ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_RANK_UP); }));
    press(UI_TYPE_RANK_UP, "btn_close");
    // Time enough for the news to come up a second time, which it must not.
    wait(5);
    EXPECT_FALSE(isOpen(UI_TYPE_RANK_UP)) << "once";
    EXPECT_TRUE(isOver());
}

}  // namespace
}  // namespace game
