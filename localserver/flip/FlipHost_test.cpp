#include "localserver/flip/FlipHost.h"

#include <map>

namespace localserver {
namespace {

using namespace game;
using namespace std::chrono_literals;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

struct FlipHostTest : testing::Test {
    void start(bool isComputer0, bool isComputer1) {
        const bool isComputer[] = {isComputer0, isComputer1};
        for (const SIDE chair : host->sides())
            isComputer[chair] ? host->seatOpponent(chair, {}) : host->seat(chair, {});
        for (const SIDE chair : host->sides()) host->ready(chair);
    }
    // What chair 0 has heard since: the ids of the frames.
    std::vector<int> heard() {
        std::vector<int> ids;
        for (const Frame& frame : frames[0]) ids.push_back(frame[0]);
        frames[0].clear();
        return ids;
    }
    const CXGameRule& board() { return host->game()->seen(); }
    int chair() { return board().m_ucCurChair; }
    void flip(stBoardPos cell) { host->receive(SIDE(chair()), Frame{56, 0, 6, 0, cell.x, cell.y}); }
    void act(int chair, int action, int parameter) {
        host->receive(SIDE(chair), Frame{58, 0, 6, 0, std::uint8_t(action), std::uint8_t(parameter)});
    }
    stBoardPos faceDown() {
        return *std::ranges::find_if(FFCells, [this](stBoardPos cell) { return board().CanOpenChess(cell); });
    }

    std::map<int, std::vector<Frame>> frames;  // by chair
    std::unique_ptr<FlipHost> host =
        std::make_unique<FlipHost>(FlipHost::Options{}, [this](SIDE to, const Frame& frame) {
            EXPECT_EQ(frame[2] | frame[3] << 8, frame.size());
            frames[to].push_back(frame);
        });
};

TEST_F(FlipHostTest, OpponentsPlayWholeGames) {
    std::map<FlipReferee::End, int> ends;
    for (unsigned seed = 1; seed <= 10; ++seed) {
        host = std::make_unique<FlipHost>(FlipHost::Options{.seed = seed}, [](SIDE, const Frame&) {});
        start(true, true);
        while (host->isRunning()) {
            host->advance(2s);
            for (const eChessSide side : {FF_SIDE_RED, FF_SIDE_BLUE})
                ASSERT_TRUE(board().CheckChessTypeNum(side)) << seed;
        }
        ++ends[host->game()->result()->end];
        const auto& steps = board().m_vecChessStep;
        EXPECT_GT(steps.size(), 30u);
    }
    EXPECT_GE(ends[FlipReferee::End::FlagTaken], 2);
    EXPECT_GE(ends[FlipReferee::End::Agreed], 1);  // dull ones
}

TEST_F(FlipHostTest, TheColourIsHisWhoTurnsItOverTwiceRunning) {
    start(false, false);
    EXPECT_THAT(heard(), ElementsAre(60, 60, 54));
    while (board().m_nGameState == FF_STATE_FLIPPING) {
        const int mover = chair();
        flip(faceDown());
        const auto [newest, previous] = host->game()->latestFlips(mover);
        const bool isHis = previous.bExist && newest.nSide == previous.nSide;
        EXPECT_EQ(isHis, board().m_nGameState == FF_STATE_RESOLVED);
        if (!isHis) continue;
        EXPECT_EQ(board().m_eChairSide[mover], newest.nSide);
        EXPECT_EQ(board().m_eChairSide[1 - mover], opponentOf(newest.nSide));
        EXPECT_EQ(frames[0].back()[0], 55);
        EXPECT_EQ(frames[0].back()[4 + mover], newest.nSide);
    }
}

TEST_F(FlipHostTest, AllResultsAreNumberedForBoth) {
    start(false, false);
    heard();
    flip({0, 0});
    flip({0, 0});  // lies open already
    flip({1, 2});  // a camp is empty
    flip({5, 12});
    flip({0, 1});
    ASSERT_THAT(heard(), ElementsAre(56, 56, 56, 56, 56));
    std::vector<std::pair<int, int>> results;
    for (const Frame& frame : frames[1])
        if (frame[0] == 56) results.emplace_back(frame[4], frame[12]);
    using Result = std::pair<int, int>;
    EXPECT_THAT(results, ElementsAre(Result{1, 1}, Result{0, 2}, Result{0, 3}, Result{0, 4}, Result{1, 5}));
}

TEST_F(FlipHostTest, ADrawNeedsBoth) {
    constexpr int kOffer = 3, kAnswer = 4;
    start(false, false);
    heard();
    const int asks = chair(), other = 1 - asks;
    act(other, kOffer, 1);  // not in the other's turn
    act(asks, kAnswer, 1);  // to nobody
    EXPECT_THAT(heard(), IsEmpty());
    act(asks, kOffer, 1);
    act(asks, kAnswer, 1);  // his own
    EXPECT_THAT(heard(), ElementsAre(58));
    act(other, kAnswer, 0);
    act(other, kAnswer, 1);  // too late
    EXPECT_THAT(heard(), ElementsAre(58));
    act(asks, kOffer, 1);
    host->advance(30s);
    act(other, kAnswer, 1);  // the offer has ended with its turn
    EXPECT_THAT(heard(), ElementsAre(58, 58));
    act(other, kOffer, 1);
    act(asks, kAnswer, 1);
    EXPECT_THAT(heard(), ElementsAre(58, 58, 59));
    EXPECT_FALSE(host->game()->result()->loser);
}

TEST_F(FlipHostTest, WhoRunsOutOfTimeTooOftenLoses) {
    start(false, false);
    heard();
    for (int turn = 0; turn < 9; ++turn) host->advance(30s);
    ASSERT_THAT(heard(), ElementsAre(58, 58, 58, 58, 58, 58, 58, 58, 58, 59));
    EXPECT_EQ(host->game()->result()->end, FlipReferee::End::OutOfTime);
    EXPECT_EQ(host->game()->result()->loser, 0);
}

TEST_F(FlipHostTest, WhoComesBackLearnsAllThatIsKnown) {
    start(false, false);
    flip({4, 11});
    host->setOnline(1, false);
    host->advance(13s);
    heard();
    host->receive(0, Frame{61, 0, 4, 0});
    ASSERT_EQ(frames[0].size(), 2u);
    const Frame &state = frames[0][0], &steps = frames[0][1];
    const stChessNode piece = board().at({4, 11});
    EXPECT_THAT(std::vector(state.begin() + 8, state.begin() + 17),
                ElementsAre(7, 0, 0, 0, FF_STATE_FLIPPING, 0, 1, FF_SIDE_UNKNOWN, FF_SIDE_UNKNOWN));
    EXPECT_EQ(state[17 + 59], 1 | 2 | piece.nSide << 2 | piece.nType << 4);
    EXPECT_EQ(state[17], 1 | FF_SIDE_UNKNOWN << 2 | FF_CHESS_UNKNOWN << 4);
    EXPECT_EQ(state[77 + 12 * piece.nSide + piece.nType], 1);
    EXPECT_THAT(std::vector(state.begin() + 126, state.begin() + 128), ElementsAre(0, 1));
    EXPECT_EQ(state[128 + 4], piece.nType);
    EXPECT_EQ(state[128 + 12], FF_CHESS_UNKNOWN);
    EXPECT_THAT(std::vector(steps.begin() + 4, steps.begin() + 10), ElementsAre(1, 0, 0, 0, 0, 4 | 11 << 4));
    EXPECT_EQ(steps.size(), 512u);

    act(1, 5, 1);
    heard();
    host->receive(0, Frame{61, 0, 4, 0});
    EXPECT_EQ(frames[0][0], (Frame{63, 0, 8, 0, 0, 0, 1, 0}));
}

}  // namespace
}  // namespace localserver
