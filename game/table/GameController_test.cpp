// The table with both sides of the room in the test's hands. What the player does goes through the same fingers as on the
// screen, and the rules are those of the local server.
#include <gmock/gmock.h>

#include "game/bridge/HallRecords.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/room/MatchingScreen.h"
#include "game/notices/App.h"
#include "game/notices/Formations.h"
#include "game/notices/Friends.h"
#include "game/notices/Players.h"
#include "game/notices/Table.h"
#include "game/screens/chat/ChatPaoPaoLayer.h"
#include "game/screens/common/SurForPeaceLayer.h"
#include "game/settings/MyUserDefault.h"
#include "game/settings/player/UserSettingInfo.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Table.h"
#include "game/table/TableTest.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using testing::Each;
using testing::ElementsAre;

// Introduces the players for as long as the test wants.
struct Introduction : UIBaseLayer, MatchingScreen {
    Introduction() : UIBaseLayer({.type = UI_TYPE_GAME_MATCH}) {}
    void ShowMatchSuccess(std::function<void()> then) override { then_ = std::move(then); }
    void Hide() override { UIBaseLayer::Hide(); }
    static void end() {
        auto* shown = dynamic_cast<Introduction*>(openMatching());
        std::exchange(shown->then_, nullptr)();
        shown->Hide();
    }
    std::function<void()> then_;
};

struct GameControllerTest : TableTest {
    std::string serversBoard() {
        return cellsFor(mySide, *host->game(), TableSession::GetInstance().m_nGameRoomType);
    }

    void playToTheEnd() {
        for (int seconds = 0; seconds < 3000 && host->isRunning(); ++seconds) {
            play(1);
            if (!logic().m_bMyTurn || !host->isRunning()) continue;
            ++turns;
            EXPECT_EQ(cellsOf(logic()), serversBoard()) << "turn " << turns;
            view->makeMove(turns);
            hear();
        }
    }

    void leave(SIDE side) {
        TCMD_NOTIFY_USEREXIT exit{.iSeatID = host->sides().size() == 2 ? side / 2 : side};
        GameModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_USER_EXIT, exit});
        host->stand(side);
        hear();
    }

    // So early that a box says why.
    void agreeToDraw() {
        const SIDE side = host->game()->sideToMove();
        ask(side, SID_REQ_PEACE);
        ask(SIDE(2 - side), SID_PEACE_ANSWER, std::array<std::uint8_t, 4>{1});
    }

    std::string question() {
        const auto* box = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        return box ? engine::textOf(const_cast<Screen*>(box)->find("Text_tips")) : "";
    }
    void answer(const char* button) {
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find(button));
        frames();
    }

    // What floats over the table.
    std::string word() {
        std::string said;
        for (const auto& child : controller->children())
            if (const auto* tip = engine::cast<TipsLayer>(child))
                for (const auto& run : engine::cast<engine::RichText>(tip->children().back())->runs())
                    said += run.text;
        return said;
    }

    int turns = 0;
};

constexpr GameRoomType kRooms[] = {ROOM_DANTIAO_ANQI, ROOM_SIGUO_ANQI, ROOM_SIGUO_MINGQI};

TEST_F(GameControllerTest, PlaysWholeGamesInEveryRoom) {
    for (const GameRoomType room : kRooms) {
        enter(room, isForTwo(room) ? 2 : 1);
        EXPECT_FALSE(view->playing);
        turns = results = 0;
        beginGame(true);
        EXPECT_TRUE(view->playing);
        playToTheEnd();
        EXPECT_GT(turns, 3);
        EXPECT_EQ(results, 0);
        play(8);
        EXPECT_EQ(results, 1);
        controller->Hide();
    }
}

TEST_F(GameControllerTest, SendsTheFormationOnceTheSeatIsKnown) {
    enter(ROOM_SIGUO_ANQI, 3);
    view->actions.OnBtnGameStart();
    view->actions.OnBtnGameStart();
    EXPECT_TRUE(sent.empty());
    sitDown(false);
    EXPECT_THAT(sent, ElementsAre(SID_WATCH_SET, SID_SAVE_SET, SID_GAME_LAYOUT));
    EXPECT_EQ(readies, 1);
    EXPECT_EQ(std::ranges::distance(logic().standing(3)), ChessPerSeat);
}

// --- whose turn it is

constexpr WndCell kFirst{11, 8}, kStep{10, 8};  // of side 0

TEST_F(GameControllerTest, TheClockRunsForWhoIsToMove) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    EXPECT_EQ(view->clock[0], 20);
    EXPECT_TRUE(MyUserDefault::sharedUserDefault().getZoomEnable());
    play(12);
    EXPECT_EQ(view->clock[0], 8);
    EXPECT_EQ(sounds.music, "music/timer.mp3");
    EXPECT_TRUE(view->enabled[int(TableView::Button::Draw)]);

    move(0, kFirst, kStep);
    EXPECT_EQ(view->clock[0], std::nullopt) << "he has moved";
    EXPECT_FALSE(logic().m_bMyTurn);
    play(2);
    EXPECT_EQ(view->clock[1], 20) << "the move has been seen";
    EXPECT_FALSE(MyUserDefault::sharedUserDefault().getZoomEnable());
    EXPECT_EQ(view->steps, 1);
    EXPECT_EQ(sounds.music, "");
    EXPECT_FALSE(view->enabled[int(TableView::Button::Draw)]);

    tell(NOTIFY_LEFT_TIME{.seconds = 12, .steps = 1, .side = 2});
    EXPECT_EQ(view->clock[1], 12);
    tell(NOTIFY_LEFT_TIME{.seconds = -500, .steps = 1, .side = 2});
    EXPECT_EQ(view->clock[1], 0);
    play(3);
    EXPECT_EQ(count(SID_TIMEOUT), 0) << "that is his business";
}

TEST_F(GameControllerTest, WhoIsToldThatLittleTimeIsLeftIsHurriedAtOnce) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    for (const auto& [seconds, isHurried] : {std::pair{10, false}, {9, true}}) {
        tell(NOTIFY_LEFT_TIME{.seconds = seconds, .steps = 1, .side = 0});
        EXPECT_EQ(sounds.music == "music/timer.mp3", isHurried) << seconds;
    }
}

TEST_F(GameControllerTest, WhoIsTakenForAbsentPassesFromThenOn) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    coming.clear();
    auto missTurn = [this] {
        host->advance(std::chrono::seconds(19));
        for (int k = 0; k < 25 * 30; ++k) frames();  // the line is lost: no answer comes
        EXPECT_EQ(view->clock[0], 0);
        hear();
    };
    missTurn();
    EXPECT_EQ(count(SID_TIMEOUT), 1);
    EXPECT_FALSE(view->passesByItself);
    EXPECT_EQ(view->passesLeft, 4);
    move(2, {5, 8}, {6, 8});
    play(3);
    EXPECT_TRUE(logic().m_bMyTurn);

    missTurn();
    tell(NOTIFY_TIME_OUT{.side = 0, .nextSide = 2, .passCount = 2, .tipCount = 0});  // the room says so
    EXPECT_TRUE(view->passesByItself);
    EXPECT_EQ(view->passesLeft, 3);
    move(2, {6, 8}, {8, 8});
    play(3);
    EXPECT_EQ(count(SID_PASS), 1);
    EXPECT_FALSE(logic().m_bMyTurn);

    view->actions.OnBtnAutoPass();
    move(2, {8, 8}, {6, 8});
    play(3);
    EXPECT_EQ(count(SID_PASS), 1);
    EXPECT_TRUE(logic().m_bMyTurn);
}

TEST_F(GameControllerTest, OfWhoIsAwaySixCharactersAreNamed) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    tell(NOTIFY_OFFLINE_INFO{.offline = {false, false, true, false}});
    const auto tipFor = [this](const char* nick) {
        PlayerModel::GetInstance().AddPlayerInfo(kMe + 3).strNickName = nick;
        tell(NOTIFY_TIME_OUT{.side = 2, .nextSide = 0, .passCount = 2, .tipCount = 2});
        return word();
    };
    EXPECT_THAT(tipFor("千里走单骑"), testing::StartsWith("[千里走单骑]超时2"));
    EXPECT_THAT(tipFor("小红帽大战狼外婆"), testing::StartsWith("[小红帽大战狼...]超时2"));
}

TEST_F(GameControllerTest, ANewPictureOfWhoIsAwayIsMarkedAgain) {
    enter(ROOM_SIGUO_ANQI);
    beginGame();
    tell(NOTIFY_OFFLINE_INFO{.offline = {false, false, true, false}});
    for (const int seat : {1, 2, 3, 4, -1}) engine::notices().post(NOTIFY_GETLRVHEADURL_SUCCESS, seat);
    EXPECT_THAT(view->marks, ElementsAre(1, 1));
}

TEST_F(GameControllerTest, WhoIsThereAgainPlaysHimself) {
    const NOTIFY_TIME_OUT absent{.side = 0, .nextSide = 2, .passCount = 2, .tipCount = 0};
    const struct {
        const char* how;
        std::function<void()> comeBack;
    } kWays[] = {
        {"he says so", [&] { view->actions.OnBtnAutoPass(); }},
        {"he touches the board",
         [&] { tap(view->board->ConvertMapIndexToWorldPos(logic().GetChessPosLocalByWND(kFirst))); }},
        {"his line is back", [] { engine::notices().post(NOTIFY_RECONNECTOK_GAMECONTINUE); }},
        {"the app is back, and hears only now what the room said",
         [&] {
             engine::notices().post(NOTIFY_ONCLIENTONLINE);
             tell(absent);
         }},
    };
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    for (const auto& way : kWays) {
        SCOPED_TRACE(way.how);
        tell(absent);
        ASSERT_TRUE(view->passesByItself);
        way.comeBack();
        play(1);
        EXPECT_FALSE(view->passesByItself);
    }
    ask(0, SID_REQ_REPLAY);
    EXPECT_TRUE(logic().m_bMyTurn);
    EXPECT_EQ(count(SID_PASS), 0);
}

TEST_F(GameControllerTest, AMoveThatTheRoomIgnoresHealsTheBoard) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    move(0, kFirst, kStep);
    play(2);
    const std::string before = cellsOf(logic());
    logic().ClearChess(logic().GetChessPosLocalByWND({5, 8}));  // whatever has gone wrong
    logic().m_bMyTurn = true;
    view->makeMove(1);
    play(4.5f);
    EXPECT_EQ(count(SID_REQ_REPLAY), 0) << "the line may be slow";
    play(1);
    EXPECT_EQ(count(SID_REQ_REPLAY), 1);
    EXPECT_EQ(cellsOf(logic()), before);
    EXPECT_FALSE(logic().m_bMyTurn);
    play(8);
    EXPECT_EQ(count(SID_REQ_REPLAY), 1);

    logic().ClearChess(logic().GetChessPosLocalByWND({5, 8}));
    move(2, {5, 8}, {6, 8});
    EXPECT_EQ(cellsOf(logic()), serversBoard()) << "a piece moves that isn't there";
}

TEST_F(GameControllerTest, WhereARoomGivesMoreTimeItIsHis) {
    enter(ROOM_DANTIAO_ANQI);
    host = std::make_unique<GameHost>(GameHost::Options{.players = 2, .stepTime = std::chrono::seconds(30)},
                                      [this](SIDE to, const Frame& frame) {
                                          if (to == mySide) coming.push_back(frame);
                                      });
    beginGame();
    tell(NOTIFY_LEFT_TIME{.seconds = 30, .side = 0});
    EXPECT_EQ(view->clock[0], 30);
    play(1);
    move(0, kFirst, kStep);
    play(1);
    move(2, {5, 8}, {6, 8});
    play(25);
    EXPECT_EQ(count(SID_TIMEOUT), 0);
    EXPECT_GT(view->clock[0], 4) << "in his next turn, too";
}

// --- the end

TEST_F(GameControllerTest, AfterTheEndNothingIsSentAndNoClockRuns) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    move(0, kFirst, kStep);
    ask(2, SID_SURRENDER);  // while the move is still being shown
    ASSERT_FALSE(host->isRunning());
    sent.clear();
    EXPECT_EQ(view->endTip, GameResultModel::Won);
    tell(NOTIFY_TIME_OUT{.side = 2, .nextSide = 0});
    tell(MOVE_RESULT{.cCurOrder = 0, .x = 10, .y = 8, .xTo = 9, .yTo = 8, .iSeqID = 2});
    tell(NOTIFY_GAME_END{});
    for (int k = 0; k < 40; ++k) {
        play(1);
        EXPECT_THAT(view->clock, Each(std::nullopt));
    }
    EXPECT_TRUE(sent.empty());
    EXPECT_EQ(results, 1);
    EXPECT_EQ(GameResultModel::GetInstance().lastGame.stepToGameOver, 3);
}

TEST_F(GameControllerTest, APieceChosenForTheNextMoveIsNoLongerChosenAfterTheEnd) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    play(1);
    PlayTouch& fingers = view->board->play();
    fingers.doTouchMove(logic().GetChessPosLocalByWND(kFirst));
    ASSERT_TRUE(fingers.lastSelectPos.onBoard());
    ask(2, SID_SURRENDER);
    EXPECT_FALSE(fingers.lastSelectPos.onBoard());
}

TEST_F(GameControllerTest, WhoIsOutStaysOutAndTheOthersGoOn) {
    enter(ROOM_SIGUO_ANQI, 1);
    beginGame();
    host->stand(0);
    hear();
    play(0.1f);
    EXPECT_THAT(view->tags, ElementsAre("", "", "", "ran away"));
    EXPECT_EQ(std::ranges::distance(logic().standing(0)), 0);
    EXPECT_TRUE(logic().m_bMyTurn);

    host->stand(1);
    hear();
    play(0.1f);
    EXPECT_EQ(view->tags[0], "ran away");
    EXPECT_FALSE(logic().m_bMyTurn);
    EXPECT_EQ(view->clock[2], 20);
    tell(NOTIFY_OFFLINE_INFO{.offline = {false, false, true, false}});
    EXPECT_THAT(view->tags, ElementsAre("ran away", "", "offline", "ran away"));
    tell(NOTIFY_OFFLINE_INFO{});
    EXPECT_THAT(view->tags, ElementsAre("ran away", "", "", "ran away"));
    EXPECT_FALSE(TableSession::GetInstance().seats[3].offline);
    controller->Hide();

    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    tell(
        NOTIFY_GAME_OVER{.side = 1, .overType = GAME_OVER_ESCAPE, .nextSide = 0});  // the second chair of two
    play(0.1f);
    EXPECT_THAT(view->tags, ElementsAre("", "ran away", "", ""));
    EXPECT_EQ(std::ranges::distance(logic().standing(2)), 0);
}

// The board is the server's, whenever he goes: while the move is being shown in which he has taken a piece, or lost one.
TEST_F(GameControllerTest, WhoLeavesTakesNothingButHisOwn) {
    const auto fights = [this](SIDE side) { return int(host->game()->killsOf(side).size()); };
    for (const GameRoomType room : kRooms) {
        for (int tenths = 0; tenths <= 12; ++tenths) {
            SCOPED_TRACE(std::to_string(room) + ", after " + std::to_string(tenths) + "/10 s");
            enter(room, isForTwo(room) ? 2 : 1);
            beginGame(true);
            const SIDE side = isForTwo(room) ? 0 : SIDE(tenths % 2 * 2);  // an opponent
            for (int step = 0; step < 9000 && fights(side) == 0 && host->isRunning(); ++step) {
                play(0.1f);
                if (logic().m_bMyTurn) view->makeMove(++turns), hear();
            }
            ASSERT_TRUE(host->isRunning());
            play(0.1f * float(tenths));
            leave(side);
            play(0.2f);
            EXPECT_EQ(cellsOf(logic()), serversBoard());
            controller->Hide();
        }
    }
}

TEST_F(GameControllerTest, WhoLeavesWhileThePlayersAreIntroducedHasMovedBefore) {
    enter(ROOM_SIGUO_ANQI, 1);
    addScreen(ways::Matching, [] { return openScreen<Introduction>() != nullptr; });
    beginGame();
    ASSERT_EQ(view->starts, 0);
    move(0, kFirst, {8, 8});
    leave(0);
    EXPECT_EQ(std::ranges::distance(logic().standing(0)), ChessPerSeat);
    Introduction::end();
    play(1);
    EXPECT_EQ(cellsOf(logic()), serversBoard());
}

TEST_F(GameControllerTest, TheFlagThatHasFallenIsTheReasonAlsoWhenTheNextMoveIsThere) {
    enter(ROOM_SIGUO_ANQI, 1);
    beginGame();
    play(1);
    tell(MOVE_RESULT{.MoveType = MOVE_TAKES, .cCurOrder = 1, .x = 11, .y = 8, .xTo = 7, .yTo = 0});
    tell(NOTIFY_GAME_OVER{.side = 3, .overType = GAME_OVER_MOVE, .nextSide = 1});
    tell(MOVE_RESULT{.cCurOrder = 2, .x = 8, .y = 11, .xTo = 8, .yTo = 10});
    EXPECT_THAT(word(), testing::HasSubstr("军旗"));
}

TEST_F(GameControllerTest, WhoRanAwayIsKnownToTheEndAndAfterIt) {
    std::uint32_t profile = 0;
    addScreen(ways::PlayerInfo, [&profile](std::uint32_t uin) { return profile = uin; });
    auto& session = TableSession::GetInstance();
    enter(ROOM_SIGUO_ANQI, 1);
    beginGame();
    const std::uint32_t hisUin = std::exchange(session.m_adwSeatUin[0], 0);
    host->stand(0);
    hear();
    session.m_adwSeatUinKept[0] = 30000;  // a stranger is quick to take his place
    play(0.1f);
    EXPECT_EQ(word(), "side0逃跑了。");
    view->actions.OpenPlayerInfoView(3);
    EXPECT_EQ(profile, hisUin);

    host->stand(2);
    hear();
    session.m_adwSeatUin[0] = session.m_adwSeatUinKept[0] = 30000;  // before the result is shown
    EXPECT_EQ(GameResultModel::GetInstance().lastGame.players[3], hisUin);
}

TEST_F(GameControllerTest, HisResultStandsBeforeTheWholeBoard) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    BoardZoom& zoom = view->board->table()->zoom();
    zoom.setIsBig(true);  // he was about to move
    ask(2, SID_SURRENDER);
    play(1);
    EXPECT_FALSE(zoom.getIsBig());
}

TEST_F(GameControllerTest, WordOfAnOpponentWhoGivesUpLeavesRoomForThePictureOfTheEnd) {
    constexpr float kTopOfPicture = 460;
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    ask(2, SID_SURRENDER);
    play(0.5f);
    ASSERT_TRUE(view->endTip);
    const auto toast = std::ranges::find_if(controller->children(),
                                            [](const auto& child) { return engine::cast<TipsLayer>(child); });
    ASSERT_NE(toast, controller->children().end());
    const engine::Node& plate = *(*toast)->children().front();
    EXPECT_GT(plate.position().y - plate.size().height / 2, kTopOfPicture);
}

TEST_F(GameControllerTest, EachEndingHasItsReason) {
    const auto isOut = [this](GAME_OVER_TYPE how) { tell(NOTIFY_GAME_OVER{.side = 1, .overType = how}); };
    const auto isDrawnAfter = [this](const auto& event) {
        tell(event);
        tell(NOTIFY_GAME_END{.endKind = NOTIFY_GAME_END::Drawn});
    };
    const std::pair<std::function<void()>, const char*> kEndings[] = {
        {[&] { ask(2, SID_SURRENDER); }, "side2认输了。"},
        {[&] { host->stand(2), hear(); }, "side2逃跑了。"},
        {[&] { isOut(GAME_OVER_TIMEOUTS); }, "side2超时或跳过5次，出局。"},
        {[&] { isOut(GAME_OVER_MOVE); }, "side2无棋可走，出局。"},
        {[&] { tell(NOTIFY_GAME_OVER{.side = 0, .overType = GAME_OVER_TIMEOUTS}); },
         "您已超时或跳过5次，判负出局。"},
        {[&] { isDrawnAfter(REQ_PEACE{2}); }, "双方同意和棋。"},
        {[&] {
             isDrawnAfter(SO_MSG_INFO{{}, SO_MSG_INFO::StepLimit});
         },
         "双方连续70步没有吃子，和棋。"},
    };
    for (const auto& [happens, reason] : kEndings) {
        enter(ROOM_DANTIAO_ANQI);
        beginGame();
        tell(NOTIFY_LEFT_TIME{.seconds = 12, .steps = 60, .side = 0});
        happens();
        play(0.1f);
        EXPECT_EQ(word(), reason) << question();
        controller->Hide();
    }
}

TEST_F(GameControllerTest, EachGameIsCountedByItself) {
    auto& formations = UserSettingInfo::getInstance().m_recentLayoutInfo;
    formations.assign(1, {});
    enter(ROOM_DANTIAO_ANQI);
    constexpr int kWon = 1, kLost = 2;
    for (const int result : {kWon, kLost}) {
        beginGame();
        ask(result == kWon ? 2 : 0, SID_SURRENDER);
        tell(STAT_INFO{.kills = {CHESS_MARSHAL, CHESS_BOMB}});
        EXPECT_EQ(GameManager::GetInstance().gameData().reportRecord[CHESS_MARSHAL], 1);
        EXPECT_EQ(formations.front().result, result);
        play(3);
        controller->refreshGameLayer();
    }
}

TEST_F(GameControllerTest, ADrawThatComesTooEarlyIsExplainedFirst) {
    for (const GameRoomType room : kRooms) {
        enter(room);
        beginGame();
        results = 0;
        NOTIFY_GAME_END end{.endKind = NOTIFY_GAME_END::Drawn};
        end.result[0] = end.result[1] = 3;  // the last is named
        tell(end);
        play(3);
        EXPECT_EQ(results, 0);
        EXPECT_EQ(question(), isForTwo(room) ? textOf("pingjuTip1V1") : "side1" + textOf("pingjuTip2V2"));
        answer("Button_ok");
        play(2);
        EXPECT_EQ(results, 1);
        controller->Hide();
    }
}

TEST_F(GameControllerTest, AnotherQuestionDoesNotKeepTheResultOfADrawBack) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    tell(NOTIFY_GAME_END{.endKind = NOTIFY_GAME_END::Drawn});
    play(1);
    MessageBoxUILayer::ShowMessage({.text = "?", .answer = [](int) {}});
    play(3);
    EXPECT_EQ(results, 1);
}

TEST_F(GameControllerTest, AFriendWhoComesDuringAGameWaitsForItsEnd) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    move(0, kFirst, kStep);
    move(2, {5, 8}, {6, 8});
    play(3);
    const std::string before = cellsOf(logic());
    FriendModel::GetInstance().m_groupMember = {.dwUin = 10077, .bInGroup = true};
    engine::notices().post(NOTIFY_FRIEND_GROUP_MEMBER_ENTER_ROOM);
    EXPECT_EQ(cellsOf(logic()), before);
    EXPECT_EQ(logic().m_gameState, GAME_STATE_PLAY);
    ask(2, SID_SURRENDER);
    play(3);
    EXPECT_LT(TableSession::GetInstance().GetMyServerSeat(), 0) << "the last company would come first";
    FriendModel::GetInstance().m_groupMember.bReady = true;
    controller->refreshGameLayer();
    EXPECT_EQ(view->startButton, TableView::StartButton::GroupReady);
    EXPECT_THAT(view->ready, ElementsAre(1));
}

TEST_F(GameControllerTest, WhatHappensAtTheEndOfAGameWaitsForItsResult) {
    FriendModel& friends = FriendModel::GetInstance();
    auto& notices = engine::notices();
    const std::pair<const char*, std::function<void()>> kEvents[] = {
        {"a friend comes, and is ready",
         [&] {
             friends.TakeFriend(10077);
             friends.m_groupMember.bReady = true;
             notices.post(NOTIFY_FRIEND_GROUP_MEMBER_READY);
         }},
        {"he goes again", [&] { friends.TakeFriend(10077), friends.LoseFriend(); }},
        {"the opponent wants another game", [&] { ask(2, SID_RES_CONTINUE); }},
        {"his formations are known",
         [&] {
             std::ranges::reverse(logic().m_layout);
             notices.post(NOTIFY_ON_LAYOUT_FUNCTION);
         }},
        {"the line is lost, and back",
         [&] {
             notices.post(NOTIFY_ONDISCONNECT);
             notices.post(NOTIFY_RECONNECTOK_STOPMATCH);
             notices.post(NOTIFY_RECONNECTGAMEISFINISH);
         }},
        {"the room takes his seat", [&] { controller->LoseSeat(); }},
    };
    for (const bool isExplained : {false, true})
        for (const auto& [what, happen] : kEvents) {
            SCOPED_TRACE(what);
            enter(ROOM_DANTIAO_ANQI);
            beginGame();
            move(0, kFirst, kStep);
            play(3);
            results = 0;
            isExplained ? agreeToDraw() : ask(2, SID_SURRENDER);
            play(1);
            const std::string before = cellsOf(logic());
            happen();
            EXPECT_EQ(cellsOf(logic()), before);
            EXPECT_TRUE(view->playing && view->ready.empty());
            if (isExplained) answer("Button_ok");
            play(2);
            EXPECT_EQ(results, 1);
            friends.ClearGroupMemberInfo();
            controller->Hide();
        }
}

TEST_F(GameControllerTest, WhatHeOpensBeforeTheResultIsClosedWhenItComes) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    ask(2, SID_SURRENDER);
    play(1);
    constexpr eUIType kPanels[] = {UI_TYPE_CHAT, UI_TYPE_RECORD_CHESS, UI_TYPE_PLAYER_INFO};
    for (const auto type : kPanels) openScreen<UIBaseLayer>(Screen::Manner{.type = type});
    EXPECT_EQ(results, 0);
    play(2);
    EXPECT_EQ(results, 1);
    for (const auto type : kPanels) EXPECT_FALSE(isOpen(type)) << type;
}

TEST_F(GameControllerTest, WhoGoesOnWithoutHisResultIsNotCalledBackToIt) {
    const std::function<void()> kWays[] = {
        [] { GameModel::GetInstance().requestExitGame(false); },  // to a friend
        [this] {
            GameManager::GetInstance().SendGameLayout();
            getReady(2);
        },
    };
    for (const auto& go : kWays) {
        enter(ROOM_DANTIAO_ANQI);
        beginGame();
        agreeToDraw();
        play(1);
        go();
        EXPECT_EQ(question(), "");
        const std::string before = cellsOf(logic());
        play(3);
        EXPECT_EQ(results, 0);
        EXPECT_EQ(cellsOf(logic()), before);
        controller->Hide();
    }
    EXPECT_EQ(view->starts, 2);
}

// --- once more

TEST_F(GameControllerTest, TheSameCompanyPlaysAgain) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    ask(2, SID_SURRENDER);
    play(3);
    const int boards = view->boards;
    controller->NotifyGameContinue();
    hear();
    EXPECT_EQ(view->boards, boards + 1);
    EXPECT_TRUE(view->waits);
    EXPECT_EQ(view->roundTimer, std::nullopt);
    ask(2, SID_RES_CONTINUE);
    EXPECT_FALSE(view->waits);
    EXPECT_EQ(view->roundTimer, 30);
    EXPECT_EQ(std::ranges::distance(logic().standing(2)), ChessPerSeat);

    sent.clear();
    play(31);
    EXPECT_EQ(count(SID_GAME_LAYOUT), 1) << "by itself, when the time is up";
    getReady(2);
    EXPECT_EQ(view->starts, 2);
    EXPECT_EQ(view->roundTimer, std::nullopt);
    EXPECT_EQ(view->clock[1], 20);
}

TEST_F(GameControllerTest, TheNextGameMayHaveBegunWhileTheLineWasLost) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    ask(2, SID_SURRENDER);
    play(3);
    controller->NotifyGameContinue();
    ask(2, SID_RES_CONTINUE);
    view->actions.OnBtnGameStart();
    host->ready(2);
    coming.clear();
    ask(0, SID_REQ_REPLAY);
    EXPECT_EQ(view->roundTimer, std::nullopt);
    play(31);
    EXPECT_EQ(logic().m_gameState, GAME_STATE_PLAY);
}

TEST_F(GameControllerTest, WhoIsRefusedTheNextGameMayTryAgain) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    ask(2, SID_SURRENDER);
    play(3);
    controller->NotifyGameContinue();
    view->actions.OnBtnGameStart();
    EXPECT_TRUE(view->playing);
    TCMD_NOTIFY_USERREADY refusal{.iResultID = 10801};
    GameModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_USER_READY, refusal});
    EXPECT_FALSE(view->playing);
    readies = 0;
    view->actions.OnBtnGameStart();
    EXPECT_EQ(readies, 1);
}

TEST_F(GameControllerTest, WithoutTheOthersTheTableWaitsForNobody) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    ask(2, SID_SURRENDER);
    play(3);
    controller->NotifyGameContinue();
    hear();
    engine::notices().post(NOTIFY_RECONNECTOK_PLAYERSTAND, 1);
    EXPECT_FALSE(view->waits);
    EXPECT_EQ(logic().m_gameState, GAME_STATE_NONE);
    view->actions.OnBtnQuit();
    EXPECT_EQ(roomLists, 1) << "no question";
}

// --- the line

TEST_F(GameControllerTest, ALostLineIsMendedAndThePositionAskedFor) {
    enter(ROOM_SIGUO_ANQI);
    beginGame();
    engine::notices().post(NOTIFY_ONDISCONNECT);
    EXPECT_EQ(view->reconnect, 15);
    play(14.5f);
    EXPECT_EQ(view->reconnect, 1);
    EXPECT_EQ(view->clock[0], 6) << "it runs on";
    EXPECT_EQ(sounds.music, "") << "in silence";
    play(1);
    EXPECT_EQ(view->reconnect, std::nullopt);
    EXPECT_EQ(question(), textOf("reconnect_tips"));
    answer("Button_ok");
    EXPECT_EQ(view->reconnect, 15);

    host->receive(0, std::array<std::uint8_t, 0>());
    const auto before = serversBoard();
    sent.clear();
    engine::notices().post(NOTIFY_RECONNECTOK_GAMECONTINUE);
    EXPECT_THAT(sent, ElementsAre(SID_REQ_REPLAY));
    hear();
    EXPECT_EQ(view->reconnect, std::nullopt);
    EXPECT_EQ(cellsOf(logic()), before);
    EXPECT_EQ(view->clock[0], 5) << "as the server counts";
    EXPECT_EQ(sounds.music, "music/timer.mp3");
    engine::notices().post(NOTIFY_ONDISCONNECT);
    EXPECT_EQ(sounds.music, "");
}

TEST_F(GameControllerTest, WhatHeIsAskedEndsWithATurnThatHasPassedWithoutHisLine) {
    addScreen<SurForPeaceLayer>(ways::Peace);
    enter(ROOM_SIGUO_ANQI);
    beginGame();
    const auto comeBack = [this] { engine::notices().post(NOTIFY_RECONNECTOK_GAMECONTINUE), hear(); };
    view->actions.OnBtnForPeace();
    comeBack();
    EXPECT_NE(question(), "") << "it is his turn still";
    answer("Button_ok");
    ASSERT_TRUE(view->asks);
    host->receive(0, XGAME_CMD_DATA(SID_PASS, 0).bytes());
    coming.clear();
    comeBack();
    EXPECT_FALSE(view->asks);

    ask(host->game()->sideToMove(), SID_REQ_PEACE);
    ASSERT_TRUE(isOpen(UI_TYPE_SUR_FOR_PEACE));
    const SIDE his = host->game()->sideToMove();
    host->receive(his, XGAME_CMD_DATA(SID_PASS, his).bytes());
    coming.clear();
    comeBack();
    EXPECT_FALSE(isOpen(UI_TYPE_SUR_FOR_PEACE));
}

// After a restart the board doesn't know yet for whom it is laid.
TEST_F(GameControllerTest, APositionThatComesBeforeHisSeatIsLaidForHisSide) {
    enter(ROOM_SIGUO_ANQI, 3);
    beginGame();
    move(0, kFirst, kStep);
    controller->Hide();
    controller = openScreen<GameController>(Notebook::make);
    view = engine::Own<Notebook>(Notebook::of(*controller));
    GameModel::GetInstance().requestStand();  // without an answer
    GameModel::GetInstance().ClearTable();
    GameManager::GetInstance().ReqReplayInfo();
    hear();
    EXPECT_EQ(cellsOf(logic()), serversBoard());
    BexoGameSvr::TPlayerDetailInfoBXG me{.dwPlayerUin = kMe, .nPlayerStatus = 3, .nSeatID = 3};
    GameModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_USER_LIST, me});
    hear();
    EXPECT_EQ(cellsOf(logic()), serversBoard());
}

TEST_F(GameControllerTest, APositionThatComesAfterHeHasStoodUpBeginsNothing) {
    enter(ROOM_SIGUO_ANQI);
    beginGame();
    GameManager::GetInstance().ReqReplayInfo();
    TCMD_NOTIFY_USEREXIT exit{.iSeatID = 127};
    GameModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_USER_EXIT, exit});
    const auto before = cellsOf(logic());
    hear();
    EXPECT_EQ(logic().m_gameState, GAME_STATE_NONE);
    EXPECT_EQ(cellsOf(logic()), before);
}

TEST_F(GameControllerTest, ASearchEndsWithItsLine) {
    enter(ROOM_SIGUO_ANQI);
    const int boards = view->boards;
    engine::notices().post(NOTIFY_RECONNECTOK_STOPMATCH);
    EXPECT_EQ(view->boards, boards) << "nobody was sought";
    view->actions.OnBtnGameStart();
    engine::notices().post(NOTIFY_RECONNECTOK_STOPMATCH);
    EXPECT_EQ(view->boards, boards + 1);
    EXPECT_EQ(logic().m_gameState, GAME_STATE_NONE);
}

TEST_F(GameControllerTest, AGameThatEndedMeanwhileLeadsToTheRooms) {
    enter(ROOM_SIGUO_ANQI);
    engine::notices().post(NOTIFY_RECONNECTGAMEISFINISH);
    EXPECT_EQ(question(), "") << "there was none";
    beginGame();
    engine::notices().post(NOTIFY_ONDISCONNECT);
    engine::notices().post(NOTIFY_RECONNECTGAMEISFINISH);
    EXPECT_EQ(view->reconnect, std::nullopt);
    EXPECT_EQ(question(), textOf("ff_offline_gameover"));
    answer("Button_ok");
    EXPECT_EQ(roomLists, 1);
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_CONTROLLER));
}

TEST_F(GameControllerTest, ABoxThatLeadsOutIsNotReplacedByOneThatTriesAgain) {
    enter(ROOM_SIGUO_ANQI);
    beginGame();
    engine::notices().post(NOTIFY_RECONNECTGAMEISFINISH);
    engine::notices().post(NOTIFY_ONDISCONNECT);
    play(17);
    EXPECT_EQ(question(), textOf("ff_offline_gameover"));
    answer("Button_ok");
    EXPECT_EQ(roomLists, 1);
}

TEST_F(GameControllerTest, BackFromTheBackgroundItAsksOnceAndOnlyInAGame) {
    enter(ROOM_SIGUO_ANQI);
    const auto comeBack = [&] {
        sent.clear();
        engine::notices().post(NOTIFY_ONCLIENTONLINE);
        engine::notices().post(NOTIFY_ONCLIENTONLINE);
        play(1);
        return count(SID_REQ_REPLAY);
    };
    EXPECT_EQ(comeBack(), 0);
    EXPECT_TRUE(UIManager::GetInstance().RenewsLogin());
    beginGame();
    EXPECT_EQ(comeBack(), 1);
    host->stand(1), host->stand(3);
    hear();
    EXPECT_EQ(comeBack(), 0);
}

TEST_F(GameControllerTest, WhoWasRemovedReadsWhyAndComesToTheRooms) {
    constexpr int kStepTime = 1235, kNotReady = 1236;
    const auto remove = [](int reason) { GameManager::GetInstance().HandleGameEvent(KICKED_OUT{reason}); };
    enter(ROOM_SIGUO_ANQI);
    remove(kNotReady);
    EXPECT_EQ(question(), textOf("removed_not_ready"));
    answer("Button_ok");
    EXPECT_EQ(roomLists, 1);

    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    remove(kStepTime);
    ask(0, SID_SURRENDER);
    EXPECT_EQ(question(), "");
    play(3);
    EXPECT_EQ(results, 1);
    EXPECT_EQ(question(), textOf("removed_step_time")) << "behind the result";
    answer("Button_ok");
    EXPECT_EQ(roomLists, 2);
}

TEST_F(GameControllerTest, WhatIsToldOfAnotherPlayerReachesHisSeat) {
    constexpr std::uint32_t kOther = kMe + 3;
    const auto told = [](const GameEvent& event) { GameManager::GetInstance().HandleGameEvent(event); };
    const GAME_PLAYER_INFO news{.uin = kOther, .nickname = "新来的", .side = 1, .status = 3, .money = 900};
    TableSession& session = TableSession::GetInstance();
    enter(ROOM_DANTIAO_ANQI);
    view->actions.OnBtnGameStart();
    sitDown(false);
    told(news);
    told(GAME_PLAYER_INFO{.uin = kMe, .money = 900});
    EXPECT_EQ(session.getPlayerOnlineInfo(1).strDisplayNick, "新来的");
    EXPECT_EQ(session.getPlayerOnlineInfo(1).llCoin, 900);
    EXPECT_EQ(session.getPlayerOnlineInfo(0).llCoin, 100'000);
    EXPECT_TRUE(session.isPlayerOnlineSitdown(1));

    const int boards = view->boards;
    told(USER_EXIT{kOther});
    told(news);
    EXPECT_EQ(logic().m_gameState, GAME_STATE_NONE);
    EXPECT_EQ(view->boards, boards + 1);
    EXPECT_EQ(session.m_adwSeatUin, GameModel::Uins{}) << "nobody begins a game with him unasked";

    getReady(2);  // before the room hears that he stands up
    EXPECT_EQ(logic().m_gameState, GAME_STATE_PLAY);
    EXPECT_EQ(GameModel::GetInstance().GetServerSeat(kOther), 2);
}

TEST_F(GameControllerTest, WhoeverLeavesAfterAGameTakesNoResultAway) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    ask(0, SID_SURRENDER);
    GameManager::GetInstance().HandleGameEvent(USER_EXIT{kMe + 3});
    play(5);
    EXPECT_EQ(results, 1);
}

// --- what the player may do

TEST_F(GameControllerTest, PassesFiveTimes) {
    enter(ROOM_SIGUO_ANQI);
    beginGame();
    for (const auto& [passes, sends] : {std::pair(6, 0), {5, 1}}) {
        tell(NOTIFY_LEFT_TIME{.seconds = 20, .passCount = passes});
        view->actions.OnBtnSkip();
        EXPECT_EQ(count(SID_PASS), sends) << passes;
    }
}

TEST_F(GameControllerTest, SurrendersLateAndInHisOwnTurn) {
    for (const auto& [room, opening] : {std::pair{ROOM_DANTIAO_ANQI, 20}, {ROOM_SIGUO_ANQI, 40}}) {
        enter(room);
        beginGame();
        const auto askedAt = [&](int steps) {
            tell(NOTIFY_LEFT_TIME{.seconds = 20, .steps = steps});
            view->actions.OnBtnGiveUp();
            frames();
            return question();
        };
        EXPECT_EQ(askedAt(opening), "");
        EXPECT_EQ(askedAt(opening + 1), textOf("confirm_request_surrender_tips"));
        move(0, kFirst, kStep);
        frames();
        EXPECT_EQ(question(), "") << "the turn has passed";
        EXPECT_EQ(askedAt(opening + 1), "");
        controller->Hide();
    }
}

TEST_F(GameControllerTest, WhileOthersMoveHeMarksTheirPieces) {
    enter(ROOM_SIGUO_ANQI, 1);
    beginGame();
    play(2);
    ASSERT_FALSE(logic().m_bMyTurn);
    const auto choose = [this](Tuple cell, const char* mark) {
        view->board->play().doTouchMove(cell);
        Screen* marks = UIManager::GetInstance().GetUILayer(UI_TYPE_MARK_CHESS);
        ASSERT_TRUE(marks);
        tap(*marks->find(mark));
        frames();
        EXPECT_FALSE(UIManager::GetInstance().GetUILayer(UI_TYPE_MARK_CHESS));
    };
    const Tuple cell = (*logic().standing(0).begin()).at;
    choose(cell, "Button_7");
    EXPECT_EQ(logic().GetChess(cell)->sign, 7);
    choose(cell, "Button_clear");
    EXPECT_EQ(logic().GetChess(cell)->sign, 0);
    EXPECT_EQ(count(SID_SIGN), 2);

    view->board->play().doTouchMove(cell);
    for (const auto type : {UI_TYPE_CHAT, UI_TYPE_FRIEND_INVITE_LIST})
        openScreen<UIBaseLayer>(Screen::Manner{.type = type});
    controller->Hide();
    for (const auto type : {UI_TYPE_MARK_CHESS, UI_TYPE_CHAT, UI_TYPE_FRIEND_INVITE_LIST})
        EXPECT_FALSE(UIManager::GetInstance().GetUILayer(type)) << "it goes with the table";
}

TEST_F(GameControllerTest, AMarkStaysWithItsPiece) {
    enter(ROOM_DANTIAO_ANQI);
    beginGame();
    move(0, kFirst, kStep);
    play(2);
    const WndCell from{5, 8}, to{6, 8};
    const auto signAt = [](WndCell cell) {
        const Chess* piece = logic().GetChess(logic().GetChessPosLocalByWND(cell));
        return piece ? int(piece->sign) : -1;
    };
    view->board->play().doTouchMove(logic().GetChessPosLocalByWND(from));
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MARK_CHESS)->find("Button_7"));
    ASSERT_EQ(signAt(from), 7);
    move(2, from, to);
    play(2);
    EXPECT_EQ(signAt(from), -1);
    EXPECT_EQ(signAt(to), 7);

    logic().ClearAllChess();
    GameManager::GetInstance().ReqReplayInfo();
    hear();
    EXPECT_EQ(signAt(to), 7) << "as the server keeps it";
}

TEST_F(GameControllerTest, AnswersWhoOffersADrawWithinTenSeconds) {
    addScreen<SurForPeaceLayer>(ways::Peace);
    enter(ROOM_DANTIAO_ANQI, 2);
    beginGame();
    ask(0, SID_REQ_PEACE);
    ASSERT_TRUE(isOpen(UI_TYPE_SUR_FOR_PEACE));
    play(10.1f);
    EXPECT_FALSE(isOpen(UI_TYPE_SUR_FOR_PEACE));
    EXPECT_EQ(count(SID_PEACE_ANSWER), 1);
    EXPECT_TRUE(host->isRunning()) << "no word means no";

    ask(0, SID_REQ_PEACE);
    play(1);
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_SUR_FOR_PEACE)->find("Button_ok"));
    EXPECT_FALSE(host->isRunning());
}

TEST_F(GameControllerTest, WhoeverAsksAgainAndAgainForADrawDoesntKeepHimFromTheBoard) {
    addScreen<SurForPeaceLayer>(ways::Peace);
    enter(ROOM_DANTIAO_ANQI, 2);
    beginGame();
    const auto isAsked = [this] {
        ask(0, SID_REQ_PEACE);
        return isOpen(UI_TYPE_SUR_FOR_PEACE);
    };
    const auto refuse = [] {
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_SUR_FOR_PEACE)->find("Button_cancel"));
    };
    for (int times = 0; times < 2; ++times) {
        ASSERT_TRUE(isAsked());
        refuse();
    }
    for (int times = 0; times < 3; ++times) EXPECT_FALSE(isAsked());
    EXPECT_EQ(count(SID_PEACE_ANSWER), 5) << "and nobody waits for an answer";

    tell(NOTIFY_GAME_BEGIN{});
    EXPECT_TRUE(isAsked()) << "in a new game";
}

TEST_F(GameControllerTest, WhatSomebodySaysTakesThePlaceOfWhatHeHasSaidBefore) {
    engine::files().addSearchPath("UI");
    enter(ROOM_SIGUO_ANQI);
    sitDown(false);
    const auto shown = [this] {
        std::vector<std::string> texts;
        for (auto* bubble : km::KMHelper::findAllComponents<ChatPaoPaoLayer>(scene))
            texts.push_back(bubble->isEmoji() ? "emoji" : textOf(bubble->find("Text")));
        return texts;
    };
    const auto say = [this](SIDE side, const std::string& text) {
        controller->hear(CHAT_MSG{TableSession::GetInstance().m_adwSeatUin[side], text});
    };
    for (const char* text : {"快", "快点", "@10105", ""})
        for (SIDE side = 0; side < 3; ++side) say(side, text);
    EXPECT_THAT(shown(), ElementsAre("emoji", "emoji", "emoji"));
    play(3);
    say(1, "你好");
    play(2.5f);
    EXPECT_THAT(shown(), ElementsAre("你好")) << "it has its own five seconds";
}

TEST_F(GameControllerTest, OffersADrawAndHearsOfOneRefusal) {
    enter(ROOM_SIGUO_ANQI);
    beginGame();
    tell(DENY_PEACE{1});
    EXPECT_EQ(question(), "") << "nobody has asked";
    view->actions.OnBtnForPeace();
    answer("Button_ok");
    EXPECT_EQ(count(SID_REQ_PEACE), 1);
    EXPECT_FALSE(view->enabled[int(TableView::Button::Draw)]);
    EXPECT_TRUE(view->asks);
    tell(DENY_PEACE{1});
    EXPECT_FALSE(view->asks);
    EXPECT_EQ(question(), "side1" + textOf("deny_draw_tips"));
    answer("Button_ok");
    tell(DENY_PEACE{2});
    EXPECT_EQ(question(), "");

    view->actions.OnBtnForPeace();
    answer("Button_ok");
    tell(DENY_PEACE{1});
    EXPECT_NE(question(), "");
    move(0, kFirst, kStep);
    play(0.1f);
    EXPECT_EQ(question(), "") << "it was about that turn";
}

TEST_F(GameControllerTest, AsksBeforeHeRunsAwayAndLeavesOnce) {
    enter(ROOM_SIGUO_ANQI);
    beginGame();
    view->actions.OnBtnQuit();
    move(0, kFirst, kStep);
    EXPECT_EQ(question(), textOf("confirm_request_exit_tips")) << "whoever plays meanwhile";
    answer("Button_cancel");
    EXPECT_EQ(roomLists, 0);
    view->actions.OnBtnQuit();
    tell(NOTIFY_GAME_OVER{.side = 0, .overType = GAME_OVER_TIMEOUTS, .nextSide = 1});
    play(0.1f);
    EXPECT_EQ(question(), "") << "it costs nothing any more";
    view->actions.OnBtnQuit();
    EXPECT_EQ(question(), textOf("ConfirmLeaveRoomTips"));
    const engine::Own<GameController> gone(controller);
    answer("Button_ok");
    EXPECT_EQ(roomLists, 1);

    gone->GameLeaveTransitionProcess();
    tell(NOTIFY_TIME_OUT{.side = 1, .nextSide = 0});
    engine::notices().post(NOTIFY_ONDISCONNECT);
    play(3);
    EXPECT_EQ(roomLists, 1);
}

}  // namespace
}  // namespace game
