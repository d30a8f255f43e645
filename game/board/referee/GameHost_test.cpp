/*
 * Plays the host from outside, through frames and advance. The first test lets opponents finish
 * whole games while a Follower rebuilds the board from the frames for side 0 and compares it with
 * the Referee's after each step. The others seat two people, whose frames are collected in heard,
 * and check readiness, the clock, missed turns, the draw and coming back.
 */
#include "game/board/referee/GameHost.h"

namespace game {
namespace {

using namespace std::chrono_literals;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

// Follows a game as a client does: by the frames for one side, on a board of its own.
class Follower {
public:
    explicit Follower(SIDE side, GameRoomType room) {
        board_.SetMySide(side);
        board_.SetRoomType(room);
    }

    void hear(const Frame& frame) {
        auto event = readGameMsg(frame);
        ASSERT_TRUE(event) << int(frame[0]);
        if (std::holds_alternative<NOTIFY_GAME_BEGIN>(*event)) {
            board_.LoadGameLayout();
            board_.SetGameForBegin();
        }
        if (auto* move = std::get_if<MOVE_RESULT>(&*event)) hear(*move);
        if (auto* over = std::get_if<NOTIFY_GAME_OVER>(&*event)) board_.ClearChessItem(over->side);
        if (auto* end = std::get_if<NOTIFY_GAME_END>(&*event)) end_ = *end;
        if (auto* chunk = std::get_if<SAVE_GAME_CHUNK>(&*event))
            replay.insert(replay.end(), chunk->data->begin(), chunk->data->end());
    }

    void expectSamePosition(const Referee& game) {
        for (int cell = 0; cell < CellCount; ++cell) {
            const Chess* truth = game.board().GetChess(Tuple::of(cell));
            // The host counts cells one way for everybody, while board_ has its own view after
            // SetMySide, so the cell is translated first. Only owners are compared, not types.
            const Chess* mine = board_.GetChess(board_.GetChessPosLocalByWND(
                {std::uint8_t(cell % BoardSize), std::uint8_t(cell / BoardSize)}));
            ASSERT_EQ(mine ? mine->side : NoSide, truth ? truth->side : NoSide) << "cell " << cell;
        }
    }
    int moves() const { return moves_; }
    const std::optional<NOTIFY_GAME_END>& end() const { return end_; }

    std::vector<std::uint8_t> replay;

private:
    void hear(const MOVE_RESULT& move) {
        // Moves are numbered from 1 without a gap, so a lost or repeated frame shows here.
        EXPECT_EQ(move.iSeqID, ++moves_);
        EXPECT_EQ(move.path.front(), move.from());
        EXPECT_EQ(move.path.back(), move.to());
        board_.ApplyMove(move);
    }

    ChessLogic board_;
    int moves_ = 0;
    std::optional<NOTIFY_GAME_END> end_;
};

TEST(GameHostTest, OpponentsPlayWholeGames) {
    for (int players : {2, 4}) {
        int won = 0;
        for (unsigned seed = 0; seed < 20; ++seed) {
            Follower follower(0, players == 2 ? ROOM_DANTIAO_ANQI : ROOM_SIGUO_ANQI);
            GameHost host({.players = players, .thinkTime = 1ms, .seed = seed},
                          [&](SIDE to, const Frame& frame) {
                              if (to == 0) follower.hear(frame);
                          });
            for (SIDE side : host.sides()) host.seatOpponent(side, {.uin = 1000u + side, .nick = "Bot"});
            ASSERT_TRUE(host.ready(0));
            // The limit keeps a game without an end from running forever; the missing result then
            // fails the test below.
            for (int step = 0; host.isRunning() && step < 3000; ++step) {
                host.advance(1ms);
                follower.expectSamePosition(*host.game());
                // An ASSERT in a helper leaves only the helper, so the loop has to stop itself.
                if (HasFatalFailure()) return;
            }
            ASSERT_TRUE(follower.end()) << "seed " << seed;
            won += follower.end()->endKind != NOTIFY_GAME_END::Drawn;

            // A replay has a step for each move, and for each player who went out.
            ASSERT_GT(follower.replay.size(), 556);
            // A head of 556 bytes, then 10 for each step; bytes 10 and 11 hold the number of
            // steps, the low one first. With 44 and 1 that is 300 steps and 3556 bytes.
            EXPECT_EQ(follower.replay.size(), 556 + 10 * (follower.replay[10] | follower.replay[11] << 8));
            EXPECT_GE((follower.replay.size() - 556) / 10, follower.moves() + 1);
        }
        // More than half of the 20 games must have a winner.
        EXPECT_GT(won, 10) << players << " players";
    }
}

// Two people at a table, and the frames they got since the last look.
class TwoPeopleTest : public testing::Test {
protected:
    TwoPeopleTest() {
        host.seat(0, {.uin = 10001});
        host.seat(2, {.uin = 10002});
    }
    void send(SIDE from, GAME_SID id, std::vector<std::uint8_t> data = {}) {
        XGAME_CMD_DATA frame(id, from);
        frame.SetData(data);
        host.receive(from, frame.bytes());
    }
    void sendLayout(SIDE from, const Layout& layout) {
        // takeLayout skips this first byte.
        std::vector<std::uint8_t> data = {10};
        data.insert(data.end(), layout.begin(), layout.end());
        send(from, SID_GAME_LAYOUT, data);
    }
    void begin() {
        for (SIDE side : {0, 2}) sendLayout(side, DefaultLayout);
        ASSERT_TRUE(host.ready(0) && host.ready(2));
        ASSERT_TRUE(host.isRunning());
        heard[0].clear();
        heard[2].clear();
    }
    // Takes the frames away, so the next call sees only newer ones; a call whose result is ignored
    // just empties the list.
    std::vector<int> ids(SIDE side) {
        std::vector<int> ids;
        for (const Frame& frame : std::exchange(heard[side], {})) ids.push_back(frame[0]);
        return ids;
    }

    std::array<std::vector<Frame>, SideCount> heard;
    // Declared after heard because its callback writes there, and members are built in this order.
    GameHost host{{.players = 2}, [this](SIDE to, const Frame& frame) { heard[to].push_back(frame); }};
};

TEST_F(TwoPeopleTest, BeginsOnceBothAreReadyWithAFormation) {
    EXPECT_FALSE(host.ready(0));
    Layout wrong = DefaultLayout;
    std::swap(wrong[0], wrong[24]);
    sendLayout(0, wrong);
    EXPECT_FALSE(host.ready(0));
    sendLayout(0, DefaultLayout);
    sendLayout(2, DefaultLayout);
    // The second call is granted as well, but the notices below show that it isn't announced
    // again.
    EXPECT_TRUE(host.ready(0) && host.ready(0));
    EXPECT_FALSE(host.isRunning());
    EXPECT_TRUE(host.ready(2));
    EXPECT_TRUE(host.isRunning());
    EXPECT_THAT(ids(2), ElementsAre(SID_GAME_USER_READY, SID_GAME_USER_READY, SID_GAME_BEGIN));
}

TEST_F(TwoPeopleTest, ASilentPlayerLosesHisTurnButNotEarly) {
    begin();
    host.advance(10s);
    send(0, SID_TIMEOUT);  // a late one of an earlier turn
    EXPECT_EQ(host.game()->sideToMove(), 0);
    // 19 s in all, which is inside the two seconds that takeTimeOut allows.
    host.advance(9s);
    send(0, SID_TIMEOUT);
    EXPECT_EQ(host.game()->sideToMove(), 2);
    // Beyond stepTime and patience together, so advance passes for him.
    host.advance(25s);  // nothing from him at all
    EXPECT_EQ(host.game()->sideToMove(), 0);
    EXPECT_THAT(ids(0), ElementsAre(SID_PLAYER_TIME_OUT, SID_PLAYER_TIME_OUT));
}

TEST_F(TwoPeopleTest, WhoHasComeBackIsNotTakenForAbsent) {
    constexpr int kAbsent = 0;
    const auto missTurn = [this] {
        heard[0].clear();
        host.advance(25s);
        const int how = std::get<NOTIFY_TIME_OUT>(*readGameMsg(heard[0].front())).tipCount;
        // Gives the turn back to side 0 for the next round.
        send(2, SID_PASS);
        return how;
    };
    begin();
    for (int turn = 0; turn < 3; ++turn) EXPECT_NE(missTurn(), kAbsent);
    // Asking for the position calls welcomeBack, without which the fourth miss could count as
    // absence.
    send(0, SID_REQ_REPLAY);
    EXPECT_NE(missTurn(), kAbsent);
}

TEST_F(TwoPeopleTest, ADrawNeedsBoth) {
    begin();
    send(2, SID_REQ_PEACE);
    EXPECT_THAT(ids(2), ElementsAre(SID_PEACE_STATUS));  // not his turn
    send(0, SID_REQ_PEACE);
    send(2, SID_PEACE_ANSWER, {0, 0, 0, 0});
    EXPECT_THAT(ids(0), ElementsAre(SID_DENY_PEACE));
    // The refusal has cleared the offer, so this consent answers nothing.
    send(0, SID_PEACE_ANSWER, {1, 0, 0, 0});
    EXPECT_TRUE(host.isRunning());
    send(0, SID_REQ_PEACE);
    // Long enough for advance to pass for side 0, which changes the turn.
    host.advance(25s);
    send(2, SID_PEACE_ANSWER, {1, 0, 0, 0});
    EXPECT_TRUE(host.isRunning()) << "the offer has ended with its turn";
    send(2, SID_REQ_PEACE);
    send(0, SID_PEACE_ANSWER, {1, 0, 0, 0});
    EXPECT_FALSE(host.isRunning());
}

TEST_F(TwoPeopleTest, WhoComesBackGetsThePositionWithHisMarks) {
    begin();
    send(0, SID_SIGN, {5, 6, 0, 0, 7, 0, 0, 0});
    // Column 200 is off the board, and takeSign ignores it.
    send(0, SID_SIGN, {200, 6, 0, 0, 7, 0, 0, 0});
    send(0, SID_REQ_REPLAY);
    // The position, his marks and his dead counts.
    ASSERT_EQ(heard[0].size(), 3);
    auto context = readGameMsg(heard[0][0]), signs = readGameMsg(heard[0][1]);
    EXPECT_THAT(std::get<GAME_CONTEXT_DATA>(*context).uins, ElementsAre(10001, 0, 10002, 0));
    EXPECT_EQ(std::get<SIGN_CONTEXT_DATA>(*signs).at({5, 6}), 7);

    ids(0);
    // Nobody at this table has a partner, so no consent is asked for and the game ends at once.
    send(2, SID_SURRENDER);
    EXPECT_FALSE(host.isRunning());
    EXPECT_EQ(heard[0].back()[0], SID_GAME_END);
    ids(0);
    send(0, SID_REQ_REPLAY);
    EXPECT_THAT(ids(0), ElementsAre(SID_RECONNECT_FINISH));
    EXPECT_THAT(heard[2], testing::Not(IsEmpty()));
}

}  // namespace
}  // namespace game
