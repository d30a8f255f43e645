// Whole games as a player plays them: by touch, from the home screen through the result into the next one and out again.
#include "game/board/model/ChessLogic.h"
#include "game/board/result/GameResultModel.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/friends/FriendModel.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/table/TableTest.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

struct WholeGameTest : LaunchedTest {
    WholeGameTest() { server.rooms.options.thinkTime = std::chrono::milliseconds(100); }

    static bool isPlaying() { return logic().m_gameState == GAME_STATE_PLAY; }
    static bool isOver() { return isOpen(UI_TYPE_GAME_RESULT); }
    static ChessLogic& logic() { return ChessLogic::Singleton(); }
    void wait(float seconds) {
        live(seconds, [] { return false; });
    }

    void enter(const std::vector<const char*>& way) {
        for (const char* button : way) press(UI_TYPE_HOME, button);
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_GAME_CONTROLLER); }));
        wait(1);
    }
    void start(const char* button = "BtnStartGame") {
        press(UI_TYPE_GAME_CONTROLLER, button);
        ASSERT_TRUE(live(20, isPlaying));
        ASSERT_TRUE(live(5, [] { return !isOpen(UI_TYPE_GAME_MATCH); }));
    }

    // The board grows under the finger that chooses a piece. The next touch says where it goes.
    void move() {
        const auto& board = UIManager::GetInstance().GetGameController()->getChessBoard();
        const int shift = ++moves_ * 37;
        for (int i = 0; i < CellCount && logic().m_bMyTurn; ++i) {
            const Tuple from = Tuple::of((i + shift) % CellCount);
            const Chess* piece = logic().GetChess(from);
            if (!piece || piece->side != logic().mySide() || !canMove(piece->type)) continue;
            const CellSet targets = logic().GetTargets(from);
            if (targets.none()) continue;
            tap(board.ConvertMapIndexToWorldPos(from));
            wait(0.4f);
            for (int k = 0; k < CellCount; ++k) {
                const Tuple to = Tuple::of((k + shift) % CellCount);
                const engine::Vec2 at = board.ConvertMapIndexToWorldPos(to);
                if (!targets[to.number()] || at.y < 10 || at.y > 630) continue;
                tap(at);
                if (live(1, [] { return !logic().m_bMyTurn; })) return;
            }
        }
    }
    bool playToTheEnd() {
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
        const localserver::Guest opponent{.side = SIDE(2 - me().side)};
        me().table->play(opponent, XGAME_CMD_DATA(SID_SURRENDER, opponent.side).bytes());
    }

    int moves_ = 0;
};

TEST_F(WholeGameTest, ThroughAGameIntoAnotherAndOut) {
    for (const std::vector<const char*>& way : {std::vector{"button_dantiao"},
                                                {"button_siguo", "button_anqi"},
                                                {"button_siguo", "button_mingqi"}}) {
        SCOPED_TRACE(way.back());
        enter(way);
        start();
        moves_ = 0;
        ASSERT_TRUE(playToTheEnd());
        EXPECT_GT(moves_, 5);
        wait(4);
        if (isOpen(UI_TYPE_RANK_UP)) press(UI_TYPE_RANK_UP, "btn_close");  // he has won, and passed a friend
        press(UI_TYPE_GAME_RESULT, "btn_continue");
        ASSERT_TRUE(live(3, [] { return !isOver(); }));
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
    const auto board = [this] {
        return cellsFor(me().side, *dynamic_cast<const GameHost&>(me().table->host()).game(),
                        ROOM_DANTIAO_ANQI);
    };
    for (int turn = 0; turn < 10; ++turn) {
        SCOPED_TRACE(turn);
        ASSERT_TRUE(live(30, [] { return logic().m_bMyTurn; }));
        if (turn % 2) move();
        server.rooms.frames.hangUpAll();
        ASSERT_TRUE(live(20, isWaiting));
        ASSERT_TRUE(live(20, [&] { return !isWaiting(); }));
        EXPECT_TRUE(live(3, [&] { return isPlaying() && cellsOf(logic()) == board(); }));
    }
}

TEST_F(WholeGameTest, AGameThatEndsWithoutHimIsTold) {
    localserver::Gateway& line = server.rooms.frames;
    const auto answer = line.onMessage;
    const struct {
        const char* when;
        std::function<void()> lose, find;
    } kLosses[] = {
        {"for a moment", [&] { line.hangUpAll(); }, nullptr},
        {"for long", [&] { line.goDown(); }, [&] { line.comeBack(); }},
        {"at a server that lets nobody in",
         [&] {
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
        opponentSurrenders();
        if (loss.find) {
            wait(120);
            ASSERT_EQ(question(), textOf("reconnect_tips"));
            loss.find();
            press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        }
        ASSERT_TRUE(live(20, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
        EXPECT_EQ(question(), textOf("ff_offline_gameover"));
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        EXPECT_TRUE(isOpen(UI_TYPE_SELECT_FIELD));
        EXPECT_FALSE(isOpen(UI_TYPE_GAME_CONTROLLER));
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
    }
}

TEST_F(WholeGameTest, AScoreCardCountsForOneGame) {
    constexpr std::int32_t kDouble = 2007000011, kProtection = 2007000012;
    estate().bag = {{.item = kDouble, .count = 1, .inUse = true}, {.item = kProtection, .count = 1}};
    const auto scoreOf = [this](bool wins) {
        start();
        const localserver::Guest loser{.side = wins ? SIDE(2 - me().side) : me().side};
        me().table->play(loser, XGAME_CMD_DATA(SID_SURRENDER, loser.side).bytes());
        EXPECT_TRUE(live(15, isOver));
        wait(3);
        UIManager::GetInstance().Close(UI_TYPE_RANK_UP);
        press(UI_TYPE_GAME_RESULT, "btn_change");
        wait(1);
        return GameResultModel::GetInstance().lastGame.gameEnd.lMilitaryRankScore[0];
    };
    enter({"button_dantiao"});
    const auto doubled = scoreOf(true);
    EXPECT_EQ(doubled, 2 * scoreOf(true));
    server.community.property.find(uin(), kProtection)->inUse = true;
    EXPECT_EQ(scoreOf(false), 0);
    EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX)) << "he is told of it";
    EXPECT_FALSE(server.community.property.find(uin(), kProtection));
}

TEST_F(WholeGameTest, BehindTheResultALostLineChangesNothing) {
    enter({"button_dantiao"});
    start();
    opponentSurrenders();
    ASSERT_TRUE(live(15, [] { return isOver() && isOpen(UI_TYPE_RANK_UP); }));
    press(UI_TYPE_RANK_UP, "btn_close");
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
        EXPECT_EQ(TableSession::GetInstance().getPlayerOnlineInfo(1).dwUin, kHuang) << "opposite";
        press(UI_TYPE_GAME_CONTROLLER, "BtnQuit");
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        press(UI_TYPE_SELECT_FIELD, "btn_GoBack");
    };
    enter({"button_siguo", "button_anqi"});
    FriendModel::GetInstance().ReqFriendGroupInvite(kHuang);
    wait(1);
    server.community.people.advance(std::chrono::seconds(3));
    playTogether();

    server.community.people.invite(kHuang, uin());
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }));
    FriendModel& friends = FriendModel::GetInstance();
    friends.ReqFriendGroupInviteConfirm(friends.m_inviteQueue.back(), true);
    playTogether();
}

TEST_F(WholeGameTest, AVictoryPassesAFriend) {
    enter({"button_dantiao"});
    start();
    opponentSurrenders();
    ASSERT_TRUE(live(5, isOver));
    ASSERT_TRUE(live(10, [] { return isOpen(UI_TYPE_RANK_UP); }));
    press(UI_TYPE_RANK_UP, "btn_close");
    wait(5);
    EXPECT_FALSE(isOpen(UI_TYPE_RANK_UP)) << "once";
    EXPECT_TRUE(isOver());
}

}  // namespace
}  // namespace game
