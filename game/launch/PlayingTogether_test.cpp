// Two people who know each other, each at a client of his own: they become friends, meet at a table, and play.
#include <gmock/gmock.h>

#include "game/flip/table/FanfanGameUILayer.h"
#include "game/launch/TwoClients.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/room/GameModel.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Formations.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/table/TableTest.h"
#include "game/text/StringParser.h"
#include "localserver/flip/FlipHost.h"

namespace game {
namespace {

// Turns a position into one number, so that her client can hand its board over through there() as
// easily as a bool. Equal cells give equal numbers.
std::int64_t sumOf(const std::string& cells) {
    return std::int64_t(std::hash<std::string>()(cells));
}

// He plays in the test's own client, she in the other one: code inside there() runs at hers,
// together() gives both of them time until a condition holds or the limit is over. What is passed
// to there() captures nothing, which is why his number stands in it as a literal 10001. The usual
// order is enter(), invite(), getReady(), then playTurns() or giveUp(); the server's own game
// decides what is true.
struct PlayingTogetherTest : TwoClients {
    PlayingTogetherTest() {
        server.rooms.options.thinkTime = std::chrono::milliseconds(100);
        server.rooms.patience = std::chrono::seconds(3);  // as in ./play
    }
    static ChessLogic& logic() { return ChessLogic::Singleton(); }
    static CXGameLogic& flip() { return CXGameLogic::GetInstance(); }
    // The state alone is not enough: the search screen may still lie over the table, and touches
    // meant for the board would not reach it.
    static bool isPlaying() { return logic().m_gameState == GAME_STATE_PLAY && !isOpen(UI_TYPE_GAME_MATCH); }
    static bool isPlayingFlip() {
        return isOpen(UI_TYPE_FANFAN_GAME) && !isOpen(UI_TYPE_GAME_MATCH) && flip().isPlaying();
    }
    // A lambda without captures, so that it can be called for him and handed to there() for her.
    static constexpr auto enterFlipVariant = [] {
        press(UI_TYPE_HOME, "button_fanfan");
        press(UI_TYPE_FANFAN_SELECT_FIELD, "Button_mask");
        press(UI_TYPE_FANFAN_SELECT_FIELD, "PanelItem");
    };
    // Gives nullptr while the screen is closed, the widget is no list or nobody of that name is in
    // it. Callers can therefore poll it, and use the row once it is there.
    static engine::Node* row(eUIType screen, std::string_view list, std::string_view player) {
        Screen* shown = UIManager::GetInstance().GetUILayer(screen);
        auto* rows = shown ? engine::cast<engine::ListView>(shown->find(list)) : nullptr;
        for (int i = 0; rows && i < rows->count(); ++i)
            if (engine::textOf(rows->item(i)->find("Txt_Name")) == player) return rows->item(i);
        return nullptr;
    }
    void wait(float seconds) {
        // The condition never holds, so both clients run for the whole time and not just his.
        together(seconds, [] { return false; });
    }

    // By the list at the table. In a room for two nobody is offered it; there an invitation by a messaging service leads.
    void invite(bool byList) {
        // Looked up afresh at each call, for the list may not be filled yet and its rows may
        // change while he waits.
        const auto button = [] {
            engine::Node* found = row(UI_TYPE_FRIEND_INVITE_LIST, "ListView_FriendList", "小红");
            return found ? found->find("Btn_Invite") : nullptr;
        };
        if (byList) {
            press(UI_TYPE_GAME_CONTROLLER, "Btn_InviteFriend");
            ASSERT_TRUE(together(5, [&] { return button() && button()->visible(); })) << "she is online";
            wait(0.6f);  // he reads
            tap(*button());
        } else {
            FriendModel::GetInstance().ReqFriendGroupInvite(kOther);
        }
        // The invitation has to travel to her, her consent back, and both must know of it: her
        // table opens and his model names her as group member. Pressing Ready before that would be
        // too early.
        ASSERT_TRUE(together(5, [&] { return there([] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }); }));
        wait(0.6f);
        there([] { press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree"); });
        ASSERT_TRUE(together(10, [&] { return there([] { return isOpen(UI_TYPE_GAME_CONTROLLER); }); }));
        ASSERT_TRUE(together(5, [] { return FriendModel::GetInstance().m_groupMember.dwUin == kOther; }));
        wait(1);
    }
    // She is ready first and he follows after the given pause. Both must then leave the search and
    // sit at one and the same table, as the server sees it.
    void getReady(float between) {
        there([] { press(UI_TYPE_GAME_CONTROLLER, "BtnGroupPlayerReady"); });
        wait(between);
        press(UI_TYPE_GAME_CONTROLLER, "BtnGroupPlayerReady");
        ASSERT_TRUE(together(20, [&] { return isPlaying() && there([] { return isPlaying(); }); }));
        EXPECT_EQ(me().table, other().table);
    }

    static bool shows(const char* button) {
        Screen* table = UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_CONTROLLER);
        return table && table->find(button)->visible();
    }
    static constexpr auto isAlone = [] {
        // Tells a lone player by two signs that have to agree: the table offers Start, and the
        // model has no group member, which is 0.
        return shows("BtnStartGame") && FriendModel::GetInstance().m_groupMember.dwUin == 0;
    };
    static constexpr auto readsOfIt = [] { return tip() == textOf("GroupMemberLeave"); };
    // Gives up for him directly at the server's table, without his client's buttons. The guest is
    // copied first, so that table and side stay as they were while the game ends. The wait is not
    // asserted; a test that depends on the end checks it itself.
    void surrender() {
        const localserver::Guest he = me();
        he.table->play(he, XGAME_CMD_DATA(SID_SURRENDER, he.side).bytes());
        together(5, [] { return !isPlayed(Play::Game); });
    }
    static constexpr auto readPrizes = [] {
        // These can open over the result and would take the touches meant for its buttons.
        // giveUp() therefore lets some time pass before it closes them, at both clients.
        for (const eUIType prize : {UI_TYPE_RANK_UP, UI_TYPE_LEVEL_UP, UI_TYPE_LAYOUT_UNLOCK_SUC})
            UIManager::GetInstance().Close(prize);
    };
    void giveUp() {
        surrender();
        const auto result = [] { return isOpen(UI_TYPE_GAME_RESULT); };
        ASSERT_TRUE(together(20, [&] { return result() && there(result); }));
        wait(5);
        readPrizes(), there(readPrizes);
    }

    // The game as the server has it. The cast is dereferenced at once, so he must be sitting at a
    // table whose host is a GameHost.
    const Referee& game() { return *dynamic_cast<const GameHost&>(me().table->host()).game(); }
    // Each client is held against the position as its own side may see it, so the two boards
    // needn't be equal to each other. The turn is compared as well: a client that has the right
    // pieces but the wrong turn fails too.
    bool bothSeeWhatIsTrue() {
        const auto truth = [this](const localserver::Guest& guest) {
            return sumOf(cellsFor(guest.side, game(), TableSession::GetInstance().m_nGameRoomType));
        };
        return sumOf(cellsOf(logic())) == truth(me()) &&
               there([] { return sumOf(cellsOf(logic())); }) == truth(other()) &&
               logic().m_bMyTurn == (game().sideToMove() == me().side) &&
               there([] { return bool(logic().m_bMyTurn); }) == (game().sideToMove() == other().side);
    }
    // By touch, if it is his turn.
    static void move() {
        static int moves = 0;
        const auto& board = UIManager::GetInstance().GetGameController()->getChessBoard();
        // Shifts the start of the search with each call: the first begins at cell 37, the second
        // at 74, taken modulo CellCount. The same shift is used for the target, so play spreads
        // over the board and doesn't repeat one pair of cells.
        const int shift = ++moves * 37;
        for (int i = 0; i < CellCount && logic().m_bMyTurn; ++i) {
            const Tuple from = Tuple::of((i + shift) % CellCount);
            const Chess* piece = logic().GetChess(from);
            if (!piece || piece->side != logic().mySide() || !canMove(piece->type)) continue;
            const CellSet targets = logic().GetTargets(from);
            if (targets.none()) continue;
            tap(board.ConvertMapIndexToWorldPos(from));
            seconds(0.7f);  // until he sees where the grown board has it
            for (int k = 0; k < CellCount; ++k) {
                const Tuple to = Tuple::of((k + shift) % CellCount);
                // Worked out after the first touch, because the board has grown and its cells have
                // moved. Targets outside 10 to 630 in height are passed over; if none is left, the
                // outer loop goes on to another piece, provided that it is still his turn.
                const engine::Vec2 at = board.ConvertMapIndexToWorldPos(to);
                if (targets[to.number()] && at.y > 10 && at.y < 630) return tap(at);
            }
        }
    }
    void playTurns(int turns) {
        // Counts the steps of everybody at the table, strangers too: from step 5, 12 turns last
        // until step 17. Both clients are asked to move, and move() does nothing for the one whose
        // turn it isn't. Each round begins with a comparison of the boards, so a difference is
        // found at the step that caused it.
        for (const int end = game().steps() + turns; game().steps() < end;) {
            const int before = game().steps();
            ASSERT_TRUE(together(10, [&] { return bothSeeWhatIsTrue(); })) << "after " << before << " steps";
            move();
            there([] { move(); });
            ASSERT_TRUE(together(10, [&] { return game().steps() > before; }));
        }
    }
};

TEST_F(PlayingTogetherTest, FromAnApplicationToAGameAsPartners) {
    openScreen(ways::AddFriend);
    wait(0.6f);
    press(UI_TYPE_FRIEND_ADD, "Btn_ShowKB");
    for (const char digit : std::to_string(kOther)) press(UI_TYPE_FRIEND_ADD, std::string("Btn_KB") + digit);
    press(UI_TYPE_FRIEND_ADD, "Btn_Search");
    ASSERT_TRUE(together(5, [] {
        return UIManager::GetInstance().GetUILayer(UI_TYPE_FRIEND_ADD)->find("Btn_Bg")->visible();
    }));
    press(UI_TYPE_FRIEND_ADD, "Btn_ApplyFriend");
    press(UI_TYPE_FRIEND_ADD_CONFIRM, "btn_send");
    ASSERT_TRUE(together(
        5, [&] { return there([] { return FriendModel::GetInstance().m_recvApplyList.size() == 3; }); }));
    EXPECT_FALSE(FriendModel::GetInstance().IsMyGameFriend(kOther)) << "she hasn't answered";
    there([] {
        for (const char* button : {"ImageMoreClick", "Button_friends"}) press(UI_TYPE_HOME, button);
        press(UI_TYPE_FRIEND, "Btn_Msg");
    });
    // Her list holds three applications, so his row is found by his name and not by its place.
    ASSERT_TRUE(together(
        5, [&] { return there([] { return row(UI_TYPE_FRIEND, "ListView_Msg", "小明") != nullptr; }); }));
    there([] { tap(*row(UI_TYPE_FRIEND, "ListView_Msg", "小明")->find("Btn_Accept")); });
    ASSERT_TRUE(together(5, [&] {
        return FriendModel::GetInstance().IsMyGameFriend(kOther) &&
               there([] { return FriendModel::GetInstance().IsMyGameFriend(10001); });
    }));
    there([] { press(UI_TYPE_FRIEND, "Btn_close"); });
    press(UI_TYPE_FRIEND_ADD, "Btn_Close");

    enter({"button_siguo", "button_anqi"});
    invite(true);
    getReady(4);
    EXPECT_EQ(TableSession::GetInstance().getPlayerOnlineInfo(1).dwUin, kOther) << "opposite, on his side";
    // The remainder leads round the table: with four sides, side 3 has side 1 opposite, as 5 % 4
    // is 1.
    EXPECT_EQ((me().side + 2) % SideCount, other().side);
    playTurns(12);
    // Her client starts anew in the middle of the game. Having confirmed the message she must be
    // back in it, and playTurns() then shows that her board was restored correctly.
    restartOther();
    there([] { press(UI_TYPE_MESSAGE_BOX, "Button_ok"); });
    ASSERT_TRUE(together(20, [&] { return there([] { return isPlaying(); }); }));
    together(1, [] { return false; });  // another position would take the chosen piece from her
    playTurns(12);
    EXPECT_THAT(server.refusals, testing::IsEmpty());
}

TEST_F(PlayingTogetherTest, AgainstEachOther) {
    enter({"button_dantiao"});
    invite(false);
    there([] { press(UI_TYPE_GAME_CONTROLLER, "BtnQuit"); });
    ASSERT_TRUE(together(5, [] { return tip() == textOf("GroupMemberLeave"); }));
    EXPECT_TRUE(
        UIManager::GetInstance().GetUILayer(UI_TYPE_GAME_CONTROLLER)->find("BtnStartGame")->visible());
    there([] { press(UI_TYPE_SELECT_FIELD, "btn_GoBack"); });
    // Invited a second time, she must be able to come although she has just left the same company.
    invite(false);
    getReady(4);
    playTurns(12);
    EXPECT_THAT(server.refusals, testing::IsEmpty());
}

TEST_F(PlayingTogetherTest, WhoInviteEachOtherAtOneMomentMeetAllTheSame) {
    enter({"button_siguo", "button_anqi"});
    there([] {
        for (const char* button : {"button_siguo", "button_mingqi"}) press(UI_TYPE_HOME, button);
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
    });
    ASSERT_TRUE(together(5, [&] { return there([] { return isOpen(UI_TYPE_GAME_CONTROLLER); }); }));
    wait(1);
    // Both invitations go out with no wait in between, so neither has seen the other's when he or
    // she asks. They sit in different rooms, and both agree; getReady() then demands that they end
    // up at one table.
    FriendModel::GetInstance().ReqFriendGroupInvite(kOther);
    there([] { FriendModel::GetInstance().ReqFriendGroupInvite(10001); });
    const auto isAsked = [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); };
    ASSERT_TRUE(together(5, [&] { return isAsked() && there(isAsked); }));
    wait(0.6f);
    press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree");
    there([] { press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree"); });
    wait(10);
    getReady(1);
}

TEST_F(PlayingTogetherTest, TheSameCompanyPlaysOnUntilOneStandsUp) {
    enter({"button_dantiao"});
    invite(false);
    getReady(1);
    // Kept to compare addresses later: they have to be at this very table again, not at another of
    // the same kind.
    const localserver::Table* table = me().table;
    giveUp();
    press(UI_TYPE_GAME_RESULT, "btn_continue");
    there([] { press(UI_TYPE_GAME_RESULT, "btn_continue"); });
    wait(1);
    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    there([] { press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame"); });
    ASSERT_TRUE(together(20, [&] { return isPlaying() && there([] { return isPlaying(); }); }));
    EXPECT_TRUE(me().table == table && other().table == table);

    giveUp();
    there([] { press(UI_TYPE_GAME_RESULT, "btn_change"); });
    EXPECT_TRUE(together(5, [&] { return readsOfIt() && there(readsOfIt); }));
    press(UI_TYPE_GAME_RESULT, "btn_change");
    EXPECT_TRUE(isAlone() && there(isAlone));
    EXPECT_FALSE(me().partner || other().partner);
}

// Strangers have given him a game before she has answered. She may come while he still looks at its end.
TEST_F(PlayingTogetherTest, TheFriendGoesBeforeTheLastCompanyButAfterTheResult) {
    enter({"button_dantiao"});
    // One round per entry. after is the time from the end of his game to her consent, next the
    // button he then presses in the result. An empty next means that he has pressed btn_continue
    // before she comes, so there is no result left to leave: {7, ""} closes it after 7 seconds,
    // while {7, "btn_change"} has her arrive under the open result.
    constexpr struct {
        float after;  // the game
        const char* next;
    } kComes[] = {{0, "btn_continue"}, {1, "btn_change"}, {7, "btn_continue"}, {7, "btn_change"}, {7, ""}};
    for (const auto& [after, next] : kComes) {
        SCOPED_TRACE(std::to_string(after) + next);
        FriendModel::GetInstance().ReqFriendGroupInvite(kOther);
        wait(1);
        press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
        ASSERT_TRUE(together(20, [] { return isPlaying(); }));
        surrender();
        wait(after);
        if (!*next) press(UI_TYPE_GAME_RESULT, "btn_continue");
        there([] {
            tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_FRIEND_INVITE_NOTIFY)->find("Btn_Agree"));
        });
        ASSERT_TRUE(together(10, [] { return FriendModel::GetInstance().m_groupMember.dwUin == kOther; }));
        // Right after her arrival the table offers Ready in the rounds with 7, but not yet in
        // those with 0 and 1, where the end of the game is still being shown.
        EXPECT_EQ(shows("BtnGroupPlayerReady"), after > 1);
        wait(5);
        readPrizes();
        if (*next) press(UI_TYPE_GAME_RESULT, next);
        getReady(1);
        giveUp();
        there([] { press(UI_TYPE_GAME_RESULT, "btn_back"); });
        press(UI_TYPE_GAME_RESULT, "btn_change");
        wait(1);
    }
}

TEST_F(PlayingTogetherTest, WhoseFriendGoesAtTheEndSeesTheResult) {
    enter({"button_dantiao"});
    for (const float after : {-1.f, 0.f, 1.f, 2.5f}) {  // -1: she runs away, and that ends it
        SCOPED_TRACE(after);
        invite(false);
        getReady(1);
        // With -1 nobody surrenders and her leaving is what ends the game. With 0, 1 and 2.5 it is
        // over already, and she goes that much later.
        if (after >= 0) surrender();
        wait(after);
        there([] { GameModel::GetInstance().ReqLeaveGame(); });
        ASSERT_TRUE(together(5, [] { return isOpen(UI_TYPE_GAME_RESULT); }));
        wait(5);
        readPrizes();
        press(UI_TYPE_GAME_RESULT, "btn_change");
        EXPECT_TRUE(isAlone());
        // Brings her back from the rooms, so that the next round's invitation finds her where the
        // first one did.
        there([] { press(UI_TYPE_SELECT_FIELD, "btn_GoBack"); });
    }
}

// The way is long enough for the result to open on it.
TEST_F(PlayingTogetherTest, WhoFollowsAnInvitationAtTheEndSeesNoResultOnTheWay) {
    there([] {
        press(UI_TYPE_HOME, "button_dantiao");
        press(UI_TYPE_SELECT_FIELD, "ImageItem");
    });
    putLineBetween().delay = std::chrono::milliseconds(500);
    for (const bool isFlip : {false, true}) {
        SCOPED_TRACE(isFlip);
        if (isFlip) {
            enterFlipVariant();
        } else {
            enter({"button_dantiao"});
            press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
        }
        const auto plays = [=] { return isFlip ? isPlayingFlip() : isPlaying(); };
        ASSERT_TRUE(together(30, plays));
        if (isFlip)
            flip().RequestGameAction(FF_ACTION_SURRENDER, 0);
        else
            surrender();
        // surrender() has waited for this already, but the request in the flip variant is merely
        // sent. The invitation must come after the end of the game in both.
        ASSERT_TRUE(together(5, [] { return !isPlayed(Play::Game); }));
        there([] { FriendModel::GetInstance().ReqFriendGroupInvite(10001); });
        ASSERT_TRUE(together(1, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }));
        wait(0.45f);  // he reads
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_FRIEND_INVITE_NOTIFY)->find("Btn_Agree"));
        // Passes only if the whole time goes by without a result, since together() would stop as
        // soon as one opened.
        EXPECT_FALSE(together(4, [] { return isOpen(UI_TYPE_GAME_RESULT); }));
        EXPECT_TRUE(shows("BtnGroupPlayerReady"));
        for (const auto& [screen, button] :
             {std::pair(UI_TYPE_GAME_CONTROLLER, "BtnQuit"), std::pair(UI_TYPE_SELECT_FIELD, "btn_GoBack")})
            press(screen, button);
    }
}

TEST_F(PlayingTogetherTest, WhoseLineIsCutOnceHeIsReadyIsBackWithoutHisFriend) {
    enter({"button_siguo", "button_anqi"});
    invite(true);
    press(UI_TYPE_GAME_CONTROLLER, "BtnGroupPlayerReady");
    wait(1);
    server.rooms.frames.hangUp(me().client);
    // Cutting the line costs him his partner but not the table: he is told, and can start alone.
    // She must be released as well.
    EXPECT_TRUE(together(10, [&] { return isAlone() && readsOfIt(); }));
    EXPECT_TRUE(there(isAlone));
}

TEST_F(PlayingTogetherTest, WhoseFriendDoesNotComeToTheTablePlaysWithNobody) {
    enter({"button_dantiao"});
    invite(false);
    const auto searches = [] { return isOpen(UI_TYPE_GAME_MATCH); };
    press(UI_TYPE_GAME_CONTROLLER, "BtnGroupPlayerReady");
    there([] { press(UI_TYPE_GAME_CONTROLLER, "BtnGroupPlayerReady"); });
    ASSERT_TRUE(together(5, [&] { return searches() && there(searches); }));
    const std::int64_t coins = me().money();
    // She is ready but stops asking for her seat, so he sits down and waits for somebody who
    // doesn't come. After 18 seconds he must still be searching, and within 4 more both have to be
    // told: the end of the waiting lies between 18 and 22 seconds.
    there([] { GameModel::GetInstance().UnscheduleReqSitDown(); });
    ASSERT_TRUE(together(10, [&] { return me().table != nullptr; }));
    wait(18);
    EXPECT_TRUE(searches()) << "she may still come";
    EXPECT_TRUE(together(4, [&] { return readsOfIt() && there(readsOfIt); }));
    // Time enough for a game to begin by mistake. None may, and his coins must be what they were
    // before.
    wait(10);
    EXPECT_TRUE(isAlone() && there(isAlone) && !me().table);
    EXPECT_EQ(me().money(), coins);
}

// Whoever stays sits in no game that he hasn't asked for.
TEST_F(PlayingTogetherTest, OneIsGoneWhileBothWaitForTheGame) {
    localserver::FaultyLine& line = putLineBetween();
    enter({"button_dantiao"});
    invite(false);
    there([] { press(UI_TYPE_GAME_CONTROLLER, "BtnGroupPlayerReady"); });
    press(UI_TYPE_GAME_CONTROLLER, "BtnGroupPlayerReady");
    // Set after both are ready, so that this much has passed at the usual speed and just the way
    // to the seat is slow.
    line.delay = std::chrono::seconds(2);  // so she sits first
    ASSERT_TRUE(together(8, [&] { return other().table != nullptr; }));
    server.rooms.frames.hangUp(me().client);
    ASSERT_TRUE(together(5, [&] { return there([] { return tip() == textOf("GroupMemberLeave"); }); }));
    wait(10);
    EXPECT_EQ(other().table, nullptr);
    EXPECT_FALSE(there([] { return isPlaying(); }));
}

// Nobody is invited there. Who enters the same room within a moment has the other before him.
TEST_F(PlayingTogetherTest, InTheFlipVariant) {
    // More than the constructor's 3 seconds, because she sets out through the menus after he is
    // done with them.
    server.rooms.patience = std::chrono::seconds(8);
    enterFlipVariant();
    there(enterFlipVariant);
    ASSERT_TRUE(together(30, [&] { return isPlayingFlip() && there([] { return isPlayingFlip(); }); }));
    ASSERT_EQ(me().table, other().table);
    const auto act = [] {
        static localserver::FlipOpponent opponent{7};
        if (!isPlayingFlip() || !flip().IsMyTurn()) return;
        // The server's own opponent picks the moves, from what the client at hand knows. A choice
        // without a way takes one touch; otherwise the piece is touched, a few frames pass, and
        // then the target.
        const auto choice = opponent.choose(flip().m_GameRule);
        if (!choice) return;
        const auto* board = UIManager::GetInstance().GetFFChessBoardLayer();
        tap(board->worldOf(choice->from));
        frames();
        if (!choice->way.empty()) tap(board->worldOf(choice->to));
    };
    // One mark per cell: "." where no piece is, "?" for a closed one, and side and type for an
    // open one, so side 1 with type 2 gives "1c". The type of a closed piece is left out, so it
    // can't make the boards differ.
    const auto board = [] {
        std::string cells;
        for (const auto& column : flip().m_GameRule.m_astChessNode)
            for (const auto& node : column)
                cells += node.bExist ? node.bOpen ? std::to_string(node.nSide) + char('a' + node.nType) : "?"
                                     : ".";
        return sumOf(cells);
    };
    const auto steps = [] { return flip().m_GameRule.m_vecChessStep.size(); };
    while (steps() < 30) {
        const std::size_t before = steps();
        ASSERT_TRUE(together(10, [&] {
            // The unequal turns mean that exactly one of the two is to move. Both waiting, or both
            // moving, would fail here.
            return board() == there(board) && flip().IsMyTurn() != there([] { return flip().IsMyTurn(); });
        })) << before;
        // A touch may be lost, so it is tried up to ten times. The count of steps ends the loop as
        // soon as one has worked, which keeps a second move from slipping into the same round.
        for (int tries = 0; tries < 10 && steps() == before; ++tries) {  // while the board shows something
            act();
            there(act);
            together(1, [&] { return steps() > before; });
        }
        ASSERT_GT(steps(), before);
    }
    EXPECT_THAT(server.refusals, testing::IsEmpty());
}

}  // namespace
}  // namespace game
