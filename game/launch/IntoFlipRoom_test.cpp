// From the home screen through games of the flip variant, by touch and with real servers.
#include "game/flip/table/FanfanGameUILayer.h"
#include "game/launch/GlobalEventListener.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/items/ItemModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/tutorial/FFNewbieModel.h"
#include "game/notices/App.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/AtHome.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/shell/screens/ways/Vip.h"
#include "game/text/StringParser.h"
#include "localserver/Otherwise.h"
#include "localserver/flip/FlipHost.h"
#include "messages/room/Units.h"
#include "messages/testing/Bytes.h"

namespace game {
namespace {

// Plays the flip variant through the launched client while the test steers the local servers
// behind it. Taps go in at the screens, and the outcome is read from the open layers, from the
// client's rule object and from the server's own record of the guest and his table. A test usually
// calls enter, which needs the home screen, moves the game along with playOn, and then cuts lines,
// holds back replies or lets server time pass. Client and server agree when rule().m_astChessNode
// equals the board that the table's FlipHost has seen, and that is compared at moments when no
// move is expected.
struct IntoFlipRoomTest : LaunchedTest {
    // Opponents who answer after 100 ms let a whole game fit into a test. Tests that need to catch
    // a move while it is shown, or an outage within one game, set a longer time before they enter.
    IntoFlipRoomTest() { server.rooms.options.thinkTime = std::chrono::milliseconds(100); }

    // This is the game as the client believes it to be. The server keeps another in the table's
    // host, so a message that was lost shows as a difference between the two.
    static CXGameRule& rule() { return CXGameLogic::GetInstance().m_GameRule; }
    // The table's layer alone proves little: it stays open after the end of a game, when the state
    // is FF_STATE_NONE again, and the match layer can still be open while the game has begun on
    // the server.
    static bool isPlaying() {
        return isOpen(UI_TYPE_FANFAN_GAME) && !isOpen(UI_TYPE_GAME_MATCH) &&
               rule().m_nGameState != FF_STATE_NONE;
    }
    void enter() {
        press(UI_TYPE_HOME, "button_fanfan");
        // Needed when the field screen is reached from home. Tests that come back to it from a
        // table press PanelItem alone.
        press(UI_TYPE_FANFAN_SELECT_FIELD, "Button_mask");
        press(UI_TYPE_FANFAN_SELECT_FIELD, "PanelItem");
        ASSERT_TRUE(live(30, isPlaying));
    }

    // Asks the server, not the client, so it needs him seated: without a table me().table is null.
    int tableNumber() { return me().table->describe(me()).nTableID; }

    // The frames after the tap let the client take it in, so that in a move the second touch comes
    // after the first has been handled.
    void touch(stBoardPos cell) {
        tap(UIManager::GetInstance().GetFFChessBoardLayer()->worldOf(cell));
        frames();
    }
    // Plays as the simple opponents do, until the game has ended.
    bool playOn(float seconds) {
        // Each pass makes at most one act, and the answer is true only when the result is open. A
        // short span therefore serves as a single step: playOn(0.1f) within an outer live plays a
        // little and hands back control, so that the outer condition can count the steps.
        return live(seconds, [this] {
            if (isOpen(UI_TYPE_GAME_RESULT)) return true;
            if (!isPlaying() || !CXGameLogic::GetInstance().IsMyTurn()) return false;
            // The choice is made from the client's own rule object, so he plays by what has
            // reached him and not by what the server knows.
            if (const auto act = me_.choose(rule())) {
                touch(act->from);
                // An empty way means that the act is done on its own cell with one touch. Only a
                // move needs the second touch, on its target.
                if (!act->way.empty()) touch(act->to);
            }
            return false;
        });
    }

    // Goes straight to the server's table as his own act. The menu would not do here, since early
    // in a game its button does not lead to the question whether he gives up.
    void giveUp() {
        me().table->play(me(), Frame{58, 0, 6, 0, FF_ACTION_SURRENDER, 1});
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_RESULT); }));
        wait(4);
    }

    localserver::FlipOpponent me_{7};
};

TEST_F(IntoFlipRoomTest, ThroughAGameIntoOthersAndOut) {
    enter();
    ASSERT_TRUE(playOn(900));
    // A game that broke off early would also open the result. More than 30 steps show that it was
    // really played.
    EXPECT_GT(rule().m_vecChessStep.size(), 30u);
    engine::notices().post(NOTIFY_ONCLIENTONLINE);  // he was away for a moment
    wait(4);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX)) << "he knows that the game is over";

    press(UI_TYPE_GAME_RESULT, "btn_continue");
    ASSERT_TRUE(live(10, isPlaying));
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_RESULT));
    press(UI_TYPE_FANFAN_GAME, "BtnMenu");
    press(UI_TYPE_FANFAN_MENU, "BtnGiveUp");
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX)) << "so early nobody gives up";
    // The condition holds when the game ends or when the 21st step is made, whichever is first. By
    // then the menu has to ask before he gives up, which it did not do at the start.
    ASSERT_TRUE(live(300, [this] { return playOn(0.1f) || rule().m_vecChessStep.size() > 20; }));
    // The loop can stop in either side's turn, so the menu is opened from a known one, his own.
    ASSERT_TRUE(live(60, [] { return CXGameLogic::GetInstance().IsMyTurn(); }));
    press(UI_TYPE_FANFAN_GAME, "BtnMenu");
    press(UI_TYPE_FANFAN_MENU, "BtnGiveUp");
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_RESULT); }));
    wait(4);

    // Read before the button is pressed, because afterwards me().table is the new table or none.
    const int before = tableNumber();
    press(UI_TYPE_GAME_RESULT, "btn_change");
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_MATCH); }));
    ASSERT_TRUE(live(30, isPlaying));
    EXPECT_NE(tableNumber(), before);

    press(UI_TYPE_FANFAN_GAME, "BtnMenu");
    press(UI_TYPE_FANFAN_MENU, "BtnQuit");
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_GAME));
    ASSERT_TRUE(isOpen(UI_TYPE_FANFAN_SELECT_FIELD));
    press(UI_TYPE_FANFAN_SELECT_FIELD, "btn_back");
    EXPECT_TRUE(isOpen(UI_TYPE_HOME));
    EXPECT_FALSE(isPlayed(Play::FlipVariant));
}

TEST_F(IntoFlipRoomTest, AnInvitationLiesAboveTheResultAndNotAboveTheNextGame) {
    constexpr std::uint32_t kHuang = 20001;
    const auto isInvited = [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); };
    // The line is put in before he enters, so that his connection runs through it. It adds no
    // delay until one is set further down.
    localserver::FaultyLine& line = putLineBetween();
    enter();
    // The side is the other one of two: 1 - 0 is 1, and 1 - 1 is 0. With the opponent
    // surrendering, the player wins, which the rank-up at the end depends on.
    const localserver::Guest opponent{.side = SIDE(1 - me().side)};
    me().table->play(opponent, Frame{58, 0, 6, 0, FF_ACTION_SURRENDER, 1});
    // The game's state ends before the result opens. The invitation has to fall into this gap.
    ASSERT_TRUE(live(5, [] { return !isPlaying(); }));
    server.community.people.invite(kHuang, uin());
    ASSERT_TRUE(live(1, isInvited));
    // Nobody closes the notice here. It must go by itself before the result opens, and it is there
    // again above the result, where it is closed by hand.
    ASSERT_TRUE(live(5, [&] { return !isInvited(); }));
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_RESULT)) << "the picture of his victory is taken without it";
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_RESULT); }));
    wait(4);
    press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Close");
    EXPECT_FALSE(isInvited());
    ASSERT_TRUE(live(1, [] { return isOpen(UI_TYPE_RANK_UP); })) << "what he has earned waits until then";

    press(UI_TYPE_RANK_UP, "btn_close");
    line.delay = std::chrono::seconds(1);  // the invitation comes before the game
    press(UI_TYPE_GAME_RESULT, "btn_continue");
    server.community.people.invite(kHuang, uin());
    ASSERT_TRUE(live(1, isInvited));
    ASSERT_TRUE(live(10, isPlaying));
    EXPECT_FALSE(isInvited());
}

TEST_F(IntoFlipRoomTest, AGameOutlivesALostLine) {
    enter();
    const auto isWaiting = [] { return isOpen(UI_TYPE_LOBBY_RECONNECT); };
    // All three cuts hit the same game, as he enters only once. The thresholds rise so that each
    // round plays on from where the last one ended.
    for (const std::size_t steps : {4, 12, 30}) {
        ASSERT_TRUE(live(120, [&] { return playOn(0.1f) || rule().m_vecChessStep.size() > steps; }));
        // Only the connections are cut and the server still takes new ones, so the client must
        // first show that it waits and then come back without help.
        server.rooms.frames.hangUpAll();
        ASSERT_TRUE(live(20, isWaiting));
        ASSERT_TRUE(live(20, [&] { return !isWaiting(); }));
        // In his own turn the opponent makes no move, so the boards can be compared without one
        // being on its way.
        ASSERT_TRUE(live(10, [] { return CXGameLogic::GetInstance().IsMyTurn(); }));
        // A cast to a reference throws std::bad_cast if the table has another kind of host, so the
        // test fails instead of comparing with nothing.
        const auto& host = dynamic_cast<const localserver::FlipHost&>(me().table->host());
        EXPECT_EQ(rule().m_astChessNode, host.game()->seen().m_astChessNode);
    }
}

TEST_F(IntoFlipRoomTest, OverASlowLineThatFallsSilentAndBackAfterMinutesWithoutOne) {
    server.rooms.options.patience = std::chrono::minutes(1);  // or the game would be over by then
    // The delay is there before he enters, so the way to the table is slow as well, not just the
    // moves.
    putLineBetween().delay = std::chrono::seconds(1);
    enter();
    ASSERT_TRUE(live(300, [&] { return playOn(0.1f) || rule().m_vecChessStep.size() > 12; }));
    const auto& host = dynamic_cast<const localserver::FlipHost&>(me().table->host());
    // The slow line alone must not have cost him a turn. This is asked before the outages, in
    // which turns may well run out.
    EXPECT_EQ(host.game()->timeouts(me().side), 0);
    // A silent line is not a cut one: nothing reports its end, and the client has to conclude it
    // from hearing nothing, for which it gets 25 seconds.
    server.rooms.fallSilent(uin());
    ASSERT_TRUE(live(25, [] { return isOpen(UI_TYPE_LOBBY_RECONNECT); })) << "he is told";
    ASSERT_TRUE(live(30, [] { return !isOpen(UI_TYPE_LOBBY_RECONNECT); }));
    // Both servers go, so that he can reach neither the room nor the hall for the next 170
    // seconds.
    server.rooms.frames.goDown();
    server.community.frames.goDown();
    wait(170);
    server.rooms.frames.comeBack();
    server.community.frames.comeBack();
    // The absence of a message box counts as much as that of the waiting layer: he must be back
    // without having pressed anything.
    ASSERT_TRUE(live(30, [] { return !isOpen(UI_TYPE_LOBBY_RECONNECT) && !isOpen(UI_TYPE_MESSAGE_BOX); }))
        << "by itself";
    ASSERT_TRUE(live(120, [] { return CXGameLogic::GetInstance().IsMyTurn(); }));
    // With a second of delay each way the client's board can lag behind the server's, so the
    // comparison waits a little longer than a round trip.
    wait(3);
    EXPECT_EQ(rule().m_astChessNode, host.game()->seen().m_astChessNode);
    EXPECT_TRUE(playOn(1800));
}

TEST_F(IntoFlipRoomTest, AGameGoesOnWithoutTheHallWhichIsThereAgainAfterwards) {
    const GlobalEventListener listener;
    server.rooms.options.thinkTime = std::chrono::seconds(4);  // for games that last long enough
    for (const HallLoss& loss : hallLosses()) {
        SCOPED_TRACE(loss.how);
        enter();
        // The three absences fall into one game, with ten seconds of the hall in between. They add
        // up to 385 seconds, which is why the opponent thinks for so long.
        for (const int away : {25, 60, 300}) {
            loss.lose();
            // The answer is of no interest here. The call makes the time pass in play, so that an
            // outage meets moves and not an idle table.
            playOn(float(away));
            EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT) || isOpen(UI_TYPE_MESSAGE_BOX));
            loss.find();
            playOn(10);
        }
        ASSERT_TRUE(playOn(3000));
        wait(4);
        // Both screens are left so that the next kind of loss can start with enter, which needs
        // the home screen.
        press(UI_TYPE_GAME_RESULT, "btn_back");
        press(UI_TYPE_FANFAN_SELECT_FIELD, "btn_back");
        const auto& hallLine = hall().part<SorvGame::CGameHallProtocolManagerImp>();
        // Only after the game does the hall have to be there again, and it gets 40 seconds for it.
        ASSERT_TRUE(live(40, [&] { return hallLine.IsBaseProtocolValid(); }));
    }
}

TEST_F(IntoFlipRoomTest, OverASlowLineHePlaysOnAndIsSoonBackWhenItIsCut) {
    server.rooms.options.patience = std::chrono::minutes(1);
    server.rooms.options.thinkTime = std::chrono::seconds(2);
    localserver::FaultyLine& line = putLineBetween();
    // These are round trips in milliseconds, and the line's delay counts one way. A value of 4000
    // therefore becomes a delay of 2000 ms in each direction.
    for (const int thereAndBack : {200, 2000, 3200, 4000, 8000}) {
        SCOPED_TRACE(thereAndBack);
        enter();
        // Set after enter, so that each round starts from a game that was reached quickly, and
        // only the play is slow.
        line.delay = std::chrono::milliseconds(thereAndBack / 2);
        for (int second = 0; second < 45; ++second) {
            // The tiny span gives room for one act. The second that follows only watches for the
            // waiting layer, so the 45 rounds cover about 46 seconds of play.
            playOn(0.02f);  // one move
            EXPECT_FALSE(live(1, [] { return isOpen(UI_TYPE_LOBBY_RECONNECT); }))
                << "the line stands, and nothing may lie above the board";
        }
        ASSERT_TRUE(live(60, [] { return CXGameLogic::GetInstance().IsMyTurn(); }));
        server.rooms.frames.hangUpAll();
        ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_LOBBY_RECONNECT); }));
        const auto& host = dynamic_cast<const localserver::FlipHost&>(me().table->host());
        // Two round trips and five seconds are allowed: 5.4 seconds at 200 ms, 21 at 8000 ms. The
        // boards are compared within the condition, because the layer may go before the position
        // has come.
        EXPECT_TRUE(live(2 * float(thereAndBack) / 1000 + 5, [&] {
            return isPlaying() && !isOpen(UI_TYPE_LOBBY_RECONNECT) &&
                   rule().m_astChessNode == host.game()->seen().m_astChessNode;
        }));
        // The delay is taken away before he leaves, so that leaving and the next enter run at full
        // speed.
        line.delay = {};
        wait(5);
        press(UI_TYPE_FANFAN_GAME, "BtnMenu");
        press(UI_TYPE_FANFAN_MENU, "BtnQuit");
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        wait(5);
        press(UI_TYPE_FANFAN_SELECT_FIELD, "btn_back");
    }
}

TEST_F(IntoFlipRoomTest, AGameWhoseBeginIsLostIsFoundAtItsNextTurn) {
    CXGameLogic& game = CXGameLogic::GetInstance();
    // The order makes the loss: he must have his seat, then the client stops listening, then the
    // server begins the game, and only then does the client listen again. Without the wait for the
    // seat it would be deaf too early, and without the wait for the begin it might still hear it.
    const auto loseBegin = [&] {
        ASSERT_TRUE(live(10, [this] { return me().table; }));
        game.LeaveRoom();  // it hears nothing
        ASSERT_TRUE(live(10, [this] { return me().isPlaying(); }));
        wait(0.1f);
        game.EnterRoom();
        // Proves that the begin was really missed. Otherwise the wait after it would show nothing.
        ASSERT_FALSE(isPlaying());
        ASSERT_TRUE(live(60, isPlaying));
        wait(1);
        const auto& host = dynamic_cast<const localserver::FlipHost&>(me().table->host());
        EXPECT_EQ(rule().m_astChessNode, host.game()->seen().m_astChessNode);
    };
    // The way of enter is written out here because enter returns only when the game runs, and by
    // then its begin has been heard.
    press(UI_TYPE_HOME, "button_fanfan");
    press(UI_TYPE_FANFAN_SELECT_FIELD, "Button_mask");
    press(UI_TYPE_FANFAN_SELECT_FIELD, "PanelItem");
    ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_GAME_MATCH); }));
    loseBegin();
    ASSERT_TRUE(playOn(900));
    wait(4);
    // The second loss comes with the old result still open, which must give way once the game is
    // found.
    press(UI_TYPE_GAME_RESULT, "btn_continue");
    loseBegin();
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_RESULT));
    EXPECT_TRUE(playOn(900));
}

TEST_F(IntoFlipRoomTest, AGameMayEndWithoutHim) {
    enter();
    ASSERT_TRUE(live(120, [&] { return playOn(0.1f) || rule().m_vecChessStep.size() > 6; }));
    // The server goes down before the connections are cut. The other way round he could be back in
    // between.
    server.rooms.frames.goDown();
    server.rooms.frames.hangUpAll();
    ASSERT_TRUE(live(20, [] { return isOpen(UI_TYPE_LOBBY_RECONNECT); }));
    // Twenty steps of 30 seconds let ten minutes pass on the server alone, while the client's own
    // clock hardly moves. The steps give turns the chance to run out one after another.
    for (int turn = 0; turn < 20; ++turn) server.rooms.advance(std::chrono::seconds(30));
    server.rooms.frames.comeBack();
    ASSERT_TRUE(live(40, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_GAME));
    ASSERT_TRUE(isOpen(UI_TYPE_FANFAN_SELECT_FIELD));
    wait(3);
    // The field has to be free for a new game: nothing of the lost one may hold him back.
    press(UI_TYPE_FANFAN_SELECT_FIELD, "PanelItem");
    EXPECT_TRUE(live(30, isPlaying)) << "he can play again";
}

TEST_F(IntoFlipRoomTest, AGameThatIsNotOverIsOfferedAfterARestart) {
    enter();
    ASSERT_TRUE(live(60, [this] { return playOn(0.1f) || rule().m_vecChessStep.size() > 8; }));
    const int game = tableNumber();
    kill();
    launch();
    ASSERT_TRUE(stepUntil([] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    // A fresh game would also count as playing. More than eight steps show that the old one was
    // restored with its history.
    ASSERT_TRUE(live(5, [] { return isPlaying() && rule().m_vecChessStep.size() > 8; }));
    EXPECT_EQ(tableNumber(), game);
    EXPECT_FALSE(isOpen(UI_TYPE_HOME));
    constexpr int kNoSuchPack = 5;
    // This request and the VIP screen after it could each bring something up above the board.
    // During a game both have to hold back.
    ItemModel::GetInstance().ReqExchangeCoin(kNoSuchPack);
    openAtHome(ways::VipLevel, 2);
    wait(5);
    EXPECT_TRUE(isPlaying()) << "and nobody gives him up";
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX) || isOpen(UI_TYPE_VIP_BEING)) << "nor covers his game";
}

TEST_F(IntoFlipRoomTest, AGameThatBeginsWithoutHisLineIsSeenAboveItsResult) {
    enter();
    ASSERT_TRUE(playOn(900));
    wait(4);
    press(UI_TYPE_GAME_RESULT, "btn_continue");
    // The server must have begun the game before the line is cut. Otherwise this would be a lost
    // search and not a lost begin.
    ASSERT_TRUE(live(10, [this] { return me().isPlaying(); }));
    server.rooms.frames.hangUpAll();
    // The server notes a guest without a connection with a negative client. Waiting for it makes
    // sure that he comes to the game over a new line.
    ASSERT_TRUE(live(20, [this] { return me().client < 0; }));
    ASSERT_TRUE(live(20, isPlaying));
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_RESULT));
    EXPECT_TRUE(playOn(900));
}

TEST_F(IntoFlipRoomTest, WhateverIsLostOnTheWayBackHeIsLedIntoHisGame) {
    enter();
    ASSERT_TRUE(live(60, [this] { return playOn(0.1f) || rule().m_vecChessStep.size() > 8; }));
    // From now on no new opponent turns up for minutes. If he is playing within the 60 seconds
    // below, it is therefore in his old game and not in a new one.
    server.rooms.patience = std::chrono::minutes(5);
    const int game = tableNumber();
    // Other tests name three of these commands: 14712 is kGameStatus, 15801 kLogin and 15806
    // kTable. Each round loses one reply on the way back into the same game.
    for (const std::int16_t lost : {14712, 6100, 15801, 15806}) {
        SCOPED_TRACE(lost);
        kill();
        bool isLost = false;
        // Both servers get the same handler, as the commands are not all sent by one of them.
        server.rooms.frames.onReply = server.community.frames.onReply = [&](std::int16_t command, auto send) {
            // The first reply with the lost command finds isLost false, sets it and is dropped.
            // The next finds it true and passes, so what the client asks for again does arrive.
            if (command != lost || std::exchange(isLost, true)) send();
        };
        launch();
        // The box is pressed whenever it is there, since a lost reply may lead to more than one. A
        // chair below zero means that the client does not know his side yet, and then the board
        // alone is not enough.
        ASSERT_TRUE(live(60, [&] {
            if (isOpen(UI_TYPE_MESSAGE_BOX)) press(UI_TYPE_MESSAGE_BOX, "Button_ok");
            return isPlaying() && CXGameLogic::GetInstance().GetMyChairID() >= 0;
        })) << "he knows which side is his";
        // If the reply never came, nothing was lost and the round has proved nothing.
        EXPECT_TRUE(isLost);
        EXPECT_FALSE(isOpen(UI_TYPE_HOME));
        EXPECT_EQ(tableNumber(), game);
        EXPECT_TRUE(live(60, [] { return CXGameLogic::GetInstance().IsMyTurn(); }));
    }
}

TEST_F(IntoFlipRoomTest, ARoomThatDoesNotSayWhoSitsThereLetsHimPlayOn) {
    enter();
    kill();
    // Put in between kill and launch: the game begins with the usual reply, and only the new start
    // gets the altered one.
    localserver::amend<BexoGameSvr::CResponseSvrInfoBXGPara>(server.rooms.frames, 15806,
                                                             [](auto& reply) { reply.dwResultID = 10703; });
    launch();
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    // As the amended reply does not help him, the chair has to be learned from something else that
    // the room sends.
    ASSERT_TRUE(live(3, [] { return CXGameLogic::GetInstance().GetMyChairID() >= 0; }));
    wait(30);
    EXPECT_FALSE(isOpen(UI_TYPE_LOBBY_RECONNECT) || isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_TRUE(playOn(900));
}

TEST_F(IntoFlipRoomTest, AGameThatIsOverByThenIsToldOnceTheServerSaysSo) {
    enter();
    kill();
    launch();
    ASSERT_TRUE(stepUntil([] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    // The game ends on the server while the offer to return is still open, so his consent comes
    // too late.
    for (int turn = 0; turn < 20; ++turn) server.rooms.advance(std::chrono::seconds(30));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    ASSERT_TRUE(live(1, [] { return isOpen(UI_TYPE_MESSAGE_BOX); })) << "the room's door tells";
    // The answer uses the same layer as the offer did, so only its text tells the two apart.
    EXPECT_EQ(engine::textOf(UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Text_tips")),
              textOf("ff_offline_gameover"));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_GAME));
    press(UI_TYPE_FANFAN_SELECT_FIELD, "btn_back");
    EXPECT_TRUE(isOpen(UI_TYPE_HOME));
}

TEST_F(IntoFlipRoomTest, WhoWantsAnotherTableGetsOneThoughTheAnswerComesMuchLater) {
    enter();
    ASSERT_TRUE(playOn(900));
    wait(4);
    const int before = tableNumber();
    std::function<void()> answer;
    // The reply to standing up is kept in answer and every other one goes out at once. Both arms
    // of the conditional must have the same type, hence the cast of the assignment to void.
    server.rooms.frames.onReply = [&answer](std::int16_t command, auto send) {
        constexpr int kStandUp = 15804;
        command == kStandUp ? void(answer = send) : send();
    };
    press(UI_TYPE_GAME_RESULT, "btn_change");
    ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_GAME_MATCH); }));
    ASSERT_TRUE(live(30, isPlaying));
    EXPECT_NE(tableNumber(), before);
    // If no reply had been held, answer would be empty and this call would throw.
    answer();
    wait(2);
    EXPECT_TRUE(isPlaying()) << "it is about the seat before";
    EXPECT_EQ(tip(), "");
}

// With a reason of its own, and unasked.
TEST_F(IntoFlipRoomTest, WhoseSeatTheRoomTakesAwayIsToldAndStandsBeforeTheRooms) {
    const auto enterAgain = [] { press(UI_TYPE_FANFAN_SELECT_FIELD, "PanelItem"); };
    // The server's table frees the seat first, and then the client gets a reply for which it never
    // asked, with the same reason. Afterwards he must stand before the rooms with a box to
    // confirm.
    const auto takeSeat = [this] {
        auto& guest = const_cast<localserver::Guest&>(me());
        guest.table->standUp(guest, 3);
        BexoGameSvr::CResponseStandUpBXGPara answer;
        answer.nStandUpReason = 3;
        server.rooms.tell(uin(), 15804, messages::testing::packed(answer), 1);
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FANFAN_SELECT_FIELD); }));
        EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_GAME) || isOpen(UI_TYPE_GAME_MATCH));
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        wait(3);
    };
    enter();
    takeSeat();
    // With a minute until somebody joins him, the second loss meets him while he still searches.
    // The first one met him in a game.
    server.rooms.patience = std::chrono::minutes(1);
    enterAgain();
    ASSERT_TRUE(live(10, [this] { return me().table; }));
    wait(0.5f);
    takeSeat();
    // Back to a second, so that the third entry can find an opponent in time. It shows that
    // neither loss has left anything behind.
    server.rooms.patience = std::chrono::seconds(1);
    enterAgain();
    EXPECT_TRUE(live(30, isPlaying));
}

TEST_F(IntoFlipRoomTest, WhoseLineWasCutAfterAGameFindsTheNextOneAtAnotherTable) {
    enter();
    giveUp();
    server.rooms.frames.hangUpAll();
    wait(10);
    press(UI_TYPE_GAME_RESULT, "btn_continue");
    // With his line he has lost his place at the table, so going on there is answered with a tip.
    // Changing the table still works, as it needs no old seat.
    EXPECT_EQ(tip(), textOf("player_leave1"));
    press(UI_TYPE_GAME_RESULT, "btn_change");
    EXPECT_TRUE(live(30, isPlaying));
}

TEST_F(IntoFlipRoomTest, WhoLogsInElsewhereBeforeHisTableOpensIsTold) {
    constexpr std::int16_t kLoggedInElsewhere = 3;
    // The first round puts him out while he has a table but no opponent, the second when the
    // server has begun the game and the client has not opened it yet.
    for (const bool isFound : {false, true}) {
        press(UI_TYPE_HOME, "button_fanfan");
        press(UI_TYPE_FANFAN_SELECT_FIELD, "Button_mask");
        press(UI_TYPE_FANFAN_SELECT_FIELD, "PanelItem");
        ASSERT_TRUE(live(20, [&] {
            // He may not be known to the room server yet, so the pointer is tested before it is
            // used.
            const localserver::Guest* guest = server.rooms.find(uin());
            return guest && (isFound ? guest->isPlaying() : guest->table != nullptr);
        }));
        wait(0.3f);
        server.rooms.putOut(uin(), kLoggedInElsewhere);
        wait(5);
        EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_GAME));
        EXPECT_EQ(engine::textOf(UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Text_tips")),
                  textOf("login_multilogin"));
        // Being put out leaves the client at its message. The second round needs the home screen
        // again.
        restart();
    }
}

TEST_F(IntoFlipRoomTest, WhoIsRefusedAtHisFriendsRoomComesIntoNone) {
    constexpr std::uint32_t kFriend = 20001;
    constexpr std::int16_t kLogin = 15801;
    enter();
    giveUp();
    server.community.people.invite(kFriend, uin());
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }));
    wait(0.6f);
    // Stands in for the login's answer: the refusal is sent in its place, and his room is cleared
    // on the server, which had already let him in. Without that the server would still count him
    // as inside.
    server.rooms.frames.onReply = [this](std::int16_t command, auto send) {
        if (command != kLogin) return send();
        BexoGameSvr::CResponseLoginBXGPara no;
        no.dwResultID = 10603;
        server.rooms.tell(uin(), kLogin, messages::testing::packed(no), 1);
        const_cast<localserver::Guest&>(me()).room = nullptr;
    };
    press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree");
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
    // From here a login would succeed again. That he is in no room 15 seconds later shows that the
    // client has not tried by itself.
    server.rooms.frames.onReply = nullptr;
    wait(15);
    EXPECT_FALSE(me().room);
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    EXPECT_TRUE(isOpen(UI_TYPE_FANFAN_SELECT_FIELD));
}

TEST_F(IntoFlipRoomTest, WhoLosesHisLineOnTheWayToAFriendIsToldSo) {
    constexpr std::uint32_t kFriend = 20001;
    enter();
    giveUp();
    server.community.people.invite(kFriend, uin());
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }));
    wait(0.6f);
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_FRIEND_INVITE_NOTIFY)->find("Btn_Agree"));
    // The line must be lost after the client has set out and before it arrives. This flag marks
    // the moment.
    ASSERT_TRUE(live(5, [] { return FriendModel::GetInstance().m_isLeavingForFriend; }));
    server.rooms.frames.goDown();
    ASSERT_TRUE(live(40, [] { return isOpen(UI_TYPE_MESSAGE_BOX); })) << "his old table is none any more";
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    for (const eUIType left : {UI_TYPE_FANFAN_GAME, UI_TYPE_GAME_RESULT}) EXPECT_FALSE(isOpen(left));
    EXPECT_TRUE(isOpen(UI_TYPE_FANFAN_SELECT_FIELD));
}

TEST_F(IntoFlipRoomTest, WhoseFriendHasGoneMeanwhileSitsAtHisTableAlone) {
    constexpr std::uint32_t kFriend = 20001;
    constexpr std::int16_t kLogin = 15801;
    // Static, so that the lambda below can use it without a capture.
    static constexpr BexoGameSvr::TGroupInviteLoginInfo kFriendGone{13003, kFriend, 0};
    enter();
    giveUp();
    // Amended only after enter, so that his first login stays as it was and just the one on the
    // way to the friend says that nobody is there.
    localserver::amend<BexoGameSvr::CResponseLoginBXGPara>(server.rooms.frames, kLogin, [](auto& reply) {
        addUnit(reply, BexoGameSvr::ETLV_GROUP_INVITE_LOGIN).stTGroupInviteLoginInfo = kFriendGone;
    });
    server.community.people.invite(kFriend, uin());
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }));
    wait(0.6f);
    press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree");
    // This is the layer of the other kind of table, so he has changed rooms and not merely stayed
    // where he was.
    ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_GAME_CONTROLLER); }));
    wait(1);
    EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_GAME));
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_RESULT));
}

TEST_F(IntoFlipRoomTest, AnOfferOfADrawEndsWithItsTurnAlsoWithoutHisLine) {
    server.rooms.options.thinkTime = std::chrono::seconds(2);
    enter();
    auto& game = CXGameLogic::GetInstance();
    // Touches until the turn has passed to the opponent, since the offer has to come in the
    // opponent's turn.
    ASSERT_TRUE(live(20, [&, this] {
        if (game.IsMyTurn()) touch(me_.choose(rule())->from);
        return !game.IsMyTurn();
    }));
    // Handed to the client directly, so the server knows nothing of an offer. The position that is
    // asked for next must not close it.
    game.OnGameMessage(Frame{58, 0, 7, 0, std::uint8_t(game.GetOppoChairID()), FF_ACTION_OFFER_DRAW, 1});
    game.RequestGameInfo();
    wait(0.5f);
    EXPECT_TRUE(isOpen(UI_TYPE_SUR_FOR_PEACE));
    server.rooms.frames.goDown();
    // Four seconds are longer than the two that the opponent thinks, so his turn ends while the
    // client hears nothing. It has to close the offer from what it learns on its return.
    wait(4);
    server.rooms.frames.comeBack();
    ASSERT_TRUE(live(20, [&game] { return game.IsMyTurn(); }));
    wait(0.5f);
    EXPECT_FALSE(isOpen(UI_TYPE_SUR_FOR_PEACE));
}

// Another table had been asked for, and the answer came too late for him.
TEST_F(IntoFlipRoomTest, WhoHasLeftBeforeHisSeatWasFreeIsToldOfTheNextOneThatHeLoses) {
    enter();
    giveUp();
    // The two taps follow each other with no frames in between: he asks for another table and
    // leaves before any answer can have come.
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_RESULT)->find("btn_change"));
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_RESULT)->find("btn_back"));
    wait(3);
    press(UI_TYPE_FANFAN_SELECT_FIELD, "PanelItem");
    ASSERT_TRUE(live(30, isPlaying));
    // The seat is taken by the server in the next game. The request left over from before must not
    // make the client take this for the answer it once waited for.
    server.rooms.standUp(uin(), 3);
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FANFAN_SELECT_FIELD); }));
    EXPECT_FALSE(isOpen(UI_TYPE_FANFAN_GAME) || isOpen(UI_TYPE_GAME_MATCH));
    EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
}

TEST_F(IntoFlipRoomTest, ASearchWhoseLineIsCutLeadsToAGameOrToNone) {
    press(UI_TYPE_HOME, "button_fanfan");
    press(UI_TYPE_FANFAN_SELECT_FIELD, "Button_mask");
    // The last two moments lie just before and just after five seconds of searching, the first
    // directly at its start.
    for (const float after : {0.f, 1.f, 4.8f, 5.2f}) {
        SCOPED_TRACE(after);
        wait(2);
        press(UI_TYPE_FANFAN_SELECT_FIELD, "PanelItem");
        ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_GAME_MATCH); }));
        wait(after);
        server.rooms.frames.hangUpAll();
        // Both ends are right, a game or the field screen. What may not happen is that he stays in
        // the search.
        ASSERT_TRUE(live(30, [] { return isPlaying() || isOpen(UI_TYPE_FANFAN_SELECT_FIELD); }));
        if (isPlaying()) GameModel::GetInstance().ReqLeaveGame();
        // Time for anything still under way to arrive, so that a table which opens late would be
        // noticed.
        wait(12);
        EXPECT_FALSE(isPlaying() || isOpen(UI_TYPE_GAME_MATCH));
        EXPECT_FALSE(me().table) << "nor does he sit there unseen";
    }
}

// --- the opponent goes

struct OpponentGoesTest : IntoFlipRoomTest {
    // The action is a plain function pointer. Lambdas without a capture convert to it, and so the
    // list below can be constexpr.
    struct Way {
        const char* reason;  // that the player reads, by its key
        void (*go)(localserver::Table& table, localserver::Guest& opponent);
    };
    // Tests pick by position: the first opponent surrenders, the second stands up from the table.
    static constexpr Way kWays[] = {
        {"FanFanGameEndTip1_0",
         [](auto& table, auto& opponent) {
             table.play(opponent, Frame{58, 0, 6, 0, FF_ACTION_SURRENDER, 1});
         }},
        {"FanFanGameEndTip3_0", [](auto& table, auto& opponent) { table.standUp(opponent, 0); }},
    };

    static std::size_t steps() { return rule().m_vecChessStep.size(); }
    // The opponent is made up on the spot, with the same table and the other side. He must still
    // be there to lose: me().table may not be null.
    void opponentGoes(const Way& way) {
        constexpr std::int32_t kSimple = 9000;
        localserver::Guest opponent{.id = kSimple, .table = me().table, .side = SIDE(1 - me().side)};
        way.go(*me().table, opponent);
    }
    // As they are drawn, cell by cell.
    static std::string drawnPieces() {
        // One letter for each piece: a dot when it is hidden, x when its first child is visible,
        // and a question mark otherwise. The letters follow the order of the children, which has
        // to be that of FFCells for the comparison with piecesOf.
        std::string cells;
        for (const auto& child : UIManager::GetInstance().GetFFChessBoardLayer()->find("Sp_bg")->children())
            if (const auto* piece = engine::cast<FFPiece>(child))
                cells += !piece->visible() ? '.' : piece->children().front()->visible() ? 'x' : '?';
        return cells;
    }
    static std::string piecesOf(const CXGameRule& game) {
        // Existence is asked first, so an empty cell gives a dot whatever its bOpen says. An open
        // piece, a closed one and an empty cell give "x?.".
        std::string cells;
        for (const stBoardPos cell : FFCells)
            cells += !game.at(cell).bExist ? '.' : game.at(cell).bOpen ? 'x' : '?';
        return cells;
    }
    // Checks in two steps that what he sees is true: the client's board against the server's, then
    // the drawn pieces against the server's. A move cut short could leave the first right and the
    // second wrong.
    void expectTrueEnd(const Way& way) {
        Screen& table = *UIManager::GetInstance().GetUILayer(UI_TYPE_FANFAN_GAME);
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_RESULT); }));
        EXPECT_EQ(engine::textOf(table.find("TextGameEnd")), textOf(way.reason));
        const auto& game = dynamic_cast<const localserver::FlipHost&>(me().table->host()).game()->seen();
        EXPECT_EQ(rule().m_astChessNode, game.m_astChessNode);
        EXPECT_EQ(drawnPieces(), piecesOf(game));
        EXPECT_FALSE(table.find("Image_tips")->visible()) << "there is nothing left to do";
        // Starts the next game, which the loops of the callers wait for.
        openTable()->NotifyGameContinue();
    }
};

TEST_F(OpponentGoesTest, WhileAMoveIsShownHeLeavesTheTrueBoard) {
    server.rooms.options.thinkTime = std::chrono::seconds(1);  // each move is seen to its end
    enter();
    for (const Way& way : kWays) {
        for (const bool isMine : {true, false}) {
            for (const float after : {0.f, 0.1f, 0.2f, 0.4f}) {
                SCOPED_TRACE(std::string(way.reason) + (isMine ? ", my" : ", his") + " move, " +
                             std::to_string(after));
                ASSERT_TRUE(live(20, [] { return isPlaying() && !isOpen(UI_TYPE_GAME_RESULT); }));
                // Nothing up to the twelfth step counts, so that pieces are open and moves are
                // likely.
                std::size_t seen = 12;
                bool isShown = false;
                ASSERT_TRUE(live(300, [&] {
                    // playOn is true when the game has ended by itself. The wait then stops with
                    // isShown still false, and the assertion below it reports that.
                    if (isShown || playOn(0.034f)) return true;
                    if (steps() <= seen) return false;
                    // Each new step is judged once. If the 13th turns over a piece, seen becomes
                    // 13 and the search goes on with the 14th.
                    seen = steps();
                    // After a move the turn is the other side's. For isMine the client must
                    // therefore not be to move, and for the opponent's move it must.
                    return isShown = rule().GetLastChessStep()->stepType == FF_STEP_MOVE &&
                                     CXGameLogic::GetInstance().IsMyTurn() != isMine;
                }));
                ASSERT_TRUE(isShown);
                wait(after);
                opponentGoes(way);
                // A failed ASSERT leaves only the helper it stands in. This wrapper ends the test
                // as well.
                ASSERT_NO_FATAL_FAILURE(expectTrueEnd(way));
            }
        }
    }
}

TEST_F(OpponentGoesTest, WhileThePlayersAreIntroducedTheResultIsSeen) {
    press(UI_TYPE_HOME, "button_fanfan");
    press(UI_TYPE_FANFAN_SELECT_FIELD, "Button_mask");
    press(UI_TYPE_FANFAN_SELECT_FIELD, "PanelItem");
    for (const float after : {0.f, 0.5f, 1.5f, 3.f}) {
        SCOPED_TRACE(after);
        // The server is asked, because the client still shows the introduction when the game
        // begins.
        ASSERT_TRUE(live(30, [this] {
            const localserver::Guest* guest = server.rooms.find(uin());
            return guest && guest->isPlaying();
        }));
        wait(after);
        opponentGoes(kWays[1]);
        ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_GAME_RESULT) && !isOpen(UI_TYPE_GAME_MATCH); }));
        wait(4);
        UIManager::GetInstance().Close(UI_TYPE_RANK_UP);  // he has won, and passed a friend
        // Changing the table starts the next round, which is why the way in from home stands
        // before the loop.
        press(UI_TYPE_GAME_RESULT, "btn_change");
    }
}

TEST_F(OpponentGoesTest, WhatHeOpensBeforeTheResultIsClosedWhenItComes) {
    constexpr std::pair<const char*, eUIType> kPanels[] = {{"BtnRule", UI_TYPE_FAN_FAN_RULE},
                                                           {"BtnChat", UI_TYPE_CHAT},
                                                           {"BtnMenu", UI_TYPE_FANFAN_MENU},
                                                           {"PanelHeadTop/ImageHead", UI_TYPE_PLAYER_INFO}};
    enter();
    for (const auto& [button, panel] : kPanels) {
        SCOPED_TRACE(button);
        ASSERT_TRUE(live(20, [] { return isPlaying() && !isOpen(UI_TYPE_GAME_RESULT); }));
        opponentGoes(kWays[0]);
        // Between the end of the game and its result the buttons of the table still work, and a
        // panel opened now would lie in the result's way.
        ASSERT_TRUE(live(1, [] { return !isPlaying(); }));
        press(UI_TYPE_FANFAN_GAME, button);
        EXPECT_TRUE(isOpen(panel));
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_RESULT); }));
        EXPECT_FALSE(isOpen(panel));
        openTable()->NotifyGameContinue();
    }
}

TEST_F(OpponentGoesTest, WhoLeavesBeforeTheResultIsNotWarnedAndKeepsWhatHeHasWon) {
    enter();
    const std::int64_t before = estate().coins;
    opponentGoes(kWays[0]);
    ASSERT_TRUE(live(1, [] { return !isPlaying(); }));
    for (const auto& [screen, button] :
         {std::pair(UI_TYPE_FANFAN_GAME, "BtnMenu"), std::pair(UI_TYPE_FANFAN_MENU, "BtnQuit")}) {
        // Short waits, because both taps must be done before the result opens.
        tap(*UIManager::GetInstance().GetUILayer(screen)->find(button));
        wait(0.2f);
    }
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_TRUE(isOpen(UI_TYPE_FANFAN_SELECT_FIELD));
    wait(3);
    // Asked again after three seconds: the result was due in the meantime and must not open over
    // the field screen.
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_RESULT));
    EXPECT_GT(estate().coins, before);
    // The server has booked his win, and the client must show the same sum although he never saw
    // the result.
    EXPECT_EQ(PlayerModel::GetInstance().GetMyInfo()->llCoin, estate().coins);
    press(UI_TYPE_FANFAN_SELECT_FIELD, "PanelItem");
    EXPECT_TRUE(live(30, isPlaying));
}

// --- rules of the room

TEST_F(IntoFlipRoomTest, ARoomsOwnRulesAreReadAndEndWithIt) {
    // Said before he enters, so that the client reads these rules with the room.
    localserver::otherwise(server, "flip rooms with rules of their own");
    enter();
    Screen& table = *UIManager::GetInstance().GetUILayer(UI_TYPE_FANFAN_GAME);
    const CXGameLogic& game = CXGameLogic::GetInstance();
    const auto find = [](auto isIt) {
        const auto cell = std::ranges::find_if(FFCells, isIt);
        return cell == FFCells.end() ? std::nullopt : std::optional(*cell);
    };
    const auto hisMine = [&] {
        return find([&](stBoardPos cell) {
            const stChessNode& node = rule().at(cell);
            return node.bOpen && node.nType == FF_CHESS_MINE && node.nSide != game.GetMySide();
        });
    };
    // Uses hisMine without a test, so it may be called only when there is one.
    const auto tooHigh = [&] {
        return find([&](stBoardPos cell) {
            return rule().CanSelectChess(cell) && rule().ChessNodeVS(cell, *hisMine()) == FF_VS_FORBIDDEN;
        });
    };
    ASSERT_TRUE(live(600, [&] {
        // The order matters: his side means something only once it is resolved, and tooHigh needs
        // the mine that hisMine has found.
        if (game.isSideResolved() && game.IsMyTurn() && hisMine() && tooHigh()) return true;
        return playOn(0.034f);
    }));
    ASSERT_FALSE(isOpen(UI_TYPE_GAME_RESULT));
    ASSERT_TRUE(live(8, [&] { return !table.find("Image_tips")->visible(); }));
    // The piece can be selected, but its attack on the mine is forbidden. The touch on the mine
    // must bring the room's own explanation instead of a move.
    touch(*tooHigh());
    touch(*hisMine());
    EXPECT_EQ(engine::textOf(table.find("Text_tipsCustom")), textOf("FFCannotAttackMine2"));

    // Nobody plays for him any more. His turns run out until the game is over, and the table
    // counts three of them.
    ASSERT_TRUE(live(120, [&] { return !game.isPlaying(); }));
    EXPECT_EQ(engine::textOf(table.find("TextGameEnd")), textOf("FanFanGameEndTip2_1"));
    EXPECT_EQ(engine::textOf(table.find("Text_alreadyTimes")), "3");
    wait(4);
    press(UI_TYPE_GAME_RESULT, "btn_back");
    press(UI_TYPE_FANFAN_SELECT_FIELD, "btn_back");

    ASSERT_TRUE(isOpen(UI_TYPE_HOME));
    FFNewbieModel::GetInstance().StartFFNewbie();  // as the settings do
    frames();
    press(UI_TYPE_FF_NEWBIE_WELCOME, "ButtonNew");
    // Taps wherever the tutorial points until its last button exists. findIfAny is used for that
    // one since it is absent until then.
    ASSERT_TRUE(live(120, [] {
        Screen& tutorial = *UIManager::GetInstance().GetUILayer(UI_TYPE_FF_NEWBIE);
        if (auto* place = tutorial.find("ImageClick"); place->visible()) tap(*place);
        return tutorial.findIfAny("ButtonQuickStart") != nullptr;
    }));
    // The tutorial uses the same rule object as the room did. Its last step takes the flag and
    // wins, so the room's rules must be gone by then.
    EXPECT_EQ(rule().GetLastChessStep()->toNode.nType, FF_CHESS_FLAG);
    EXPECT_EQ(rule().GetLastChessStep()->result, FF_VS_WIN);
}

}  // namespace
}  // namespace game
