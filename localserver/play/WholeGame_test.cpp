/*
 * Plays through a real hall and a local server, and checks word for word what the game hears: once
 * from the login to the logout, once with a server that falls silent, and once with a line that
 * dies. beginGame brings each test to the first turn. Time passes only when a test moves the
 * clocks, and the last test feeds them with real time. expectTold empties the list of what was
 * heard, so each expectation starts where the one before ended, and every message in between has
 * to be named.
 */
#include <gmock/gmock.h>

#include <thread>

#include "game/board/referee/GameHost.h"
#include "hall/core/net/LoopbackPeer.h"
#include "localserver/play/PlayingHall.h"

namespace localserver {
namespace {

using namespace SorvGame;
using namespace game;
using enum eumReconnect;
using namespace std::chrono_literals;

// From the login to the logout, with a simple opponent.
class WholeGameTest : public testing::Test {
protected:
    static constexpr std::uint32_t kForTwo = 10087;

    void pass(std::chrono::milliseconds time) {
        for (; time > 0ms; time -= 500ms) {
            server.rooms.advance(500ms);
            hall.stepHall(500ms);
            for (int i = 0; i < 5; ++i) hall.step();
        }
    }
    // The game hears this, one behind the other.
    void expectTold(const std::vector<std::string>& all) {
        // Waits for enough messages, then goes on for 20 steps so that one too many shows up as
        // well. If too few come, the comparison still prints what is there.
        EXPECT_TRUE(hall.stepUntil([&] { return hall.game.told.size() >= all.size(); }));
        for (int i = 0; i < 20; ++i) hall.step();
        EXPECT_EQ(std::exchange(hall.game.told, {}), all);
    }

    void beginGame() {
        hall.logIn("lurvi-ming");
        ASSERT_TRUE(hall.stepUntil([&] { return hall.isLoggedIn(); }));
        hall.entry().EnterGame(kForTwo);
        expectTold({room(SC_TAMBOHALL_PLAYER_MONEY_CHANGE)});
        hall.game.sitDown();
        expectTold({room(SC_TAMBOHALL_USER_LIST), frame(SID_ROOM_TYPE)});
        // Once the patience of the rooms has run out, an opponent takes the free seat, which is
        // the USER_ENTER that follows.
        server.rooms.advance(server.rooms.patience);
        expectTold({room(SC_TAMBOHALL_USER_ENTER)});
        hall.game.getReady();
        expectTold({room(SC_TAMBOHALL_USER_READY), room(SC_TAMBOHALL_USER_READY), frame(SID_GAME_USER_READY),
                    room(SC_TAMBOHALL_USER_READY), frame(SID_GAME_USER_READY), room(SC_TAMBOHALL_GAME_START),
                    room(SC_TAMBOHALL_PLAYER_MONEY_CHANGE), frame(SID_GAME_BEGIN)});
    }

    LocalServer server;
    PlayingHall hall{server};
};

TEST_F(WholeGameTest, FromTheLoginToTheLogout) {
    beginGame();
    const auto& host = dynamic_cast<const GameHost&>(server.rooms.find(10001)->table->host());
    hall.game.move({11, 8}, {8, 8});
    expectTold({frame(SID_MOVE_RESULT)});
    // The opponent answers only after his time to think, so this second result is his move and the
    // first was the player's own.
    server.rooms.advance(server.rooms.options.thinkTime);
    expectTold({frame(SID_MOVE_RESULT)});
    EXPECT_EQ(host.game()->steps(), 2);
    hall.game.talk("你好");
    expectTold({talk("你好")});
    hall.game.surrender();
    expectTold({frame(SID_GAME_OVER), frame(SID_NOTIFY_KILL_TOTAL), frame(SID_BATTLE_SCORE),
                frame(SID_ANSWER_SAVE_GAME), room(SC_TAMBOHALL_PLAYER_MONEY_CHANGE),
                room(SC_TAMBOHALL_PLAYER_MONEY_CHANGE), room(SC_TAMBOHALL_GAME_END), frame(SID_GAME_END)});
    hall.game.standUp();
    expectTold({room(SC_TAMBOHALL_USER_EXIT)});
    hall.entry().LeaveRoom();
    EXPECT_TRUE(hall.stepUntil([&] { return !hall.session().IsBaseProtocolValid(); }));
    // What came in up to the leaving does not count; from here on 20 s must pass without a word in
    // either direction.
    server.rooms.heard.clear();
    pass(20s);
    EXPECT_THAT(hall.game.told, testing::IsEmpty());
    EXPECT_TRUE(server.rooms.heard.empty());  // no hello any more
    EXPECT_TRUE(server.refusals.empty()) << server.refusals.front();
}

TEST_F(WholeGameTest, AServerThatFallsSilentCostsNoTurn) {
    beginGame();
    server.rooms.fallSilent(10001);
    // Stops at the first word, so that the whole way back is left for expectTold. The limit lets a
    // hall that notices nothing fail there instead of running forever.
    std::chrono::milliseconds time{};
    while (time < 20s && hall.game.told.empty()) pass(500ms), time += 500ms;
    // Who sits there, the room, his pieces, the time left, the position with his marks. Then he asks for that too.
    expectTold({reconnect(eStartRecon), room(SC_TAMBOHALL_PLAYER_MONEY_CHANGE), frame(SID_OFFLINE_STATUS),
                room(SC_TAMBOHALL_USER_LIST), room(SC_TAMBOHALL_USER_LIST), frame(SID_ROOM_TYPE),
                frame(SID_SHOW_MY_CHESS), frame(SID_USER_LEFT_TIME), reconnect(eReconSuccessInGame),
                frame(SID_GAME_CONTEXT), frame(SID_SIGN_CONTEXT), frame(SID_NOTIFY_DEADCOUNT),
                frame(SID_GAME_CONTEXT), frame(SID_SIGN_CONTEXT), frame(SID_NOTIFY_DEADCOUNT)});
    EXPECT_TRUE(hall.game.isPlaying);
    // The one question is that after the reconnection. A gap in the move numbers would have made a
    // second one.
    EXPECT_EQ(hall.game.questions, 1);
    hall.game.move({11, 8}, {8, 8});  // it is still his turn
    expectTold({frame(SID_MOVE_RESULT)});
}

// In real time, for it is the system that notices. DIES_AT=3 takes another second of his turn.
TEST_F(WholeGameTest, ALineThatDiesInHisTurnLeavesHimTimeToMove) {
    using Clock = std::chrono::steady_clock;
    constexpr auto kTurn = 20s, kTimeToMove = 5s;
    const char* second = std::getenv("DIES_AT");
    const auto diesAt = std::chrono::seconds(second ? std::atoi(second) : 8);
    beginGame();
    const auto begin = Clock::now();
    auto last = begin;
    // Gives the real time that has passed to the rooms and the hall, until the condition holds or
    // the turn of 20 s is used up. Only whole milliseconds are handed on and added to last, so the
    // rest is not lost: of 10.7 ms, 10 are given now and 0.7 count in the next round.
    const auto liveUntil = [&](auto isReached) {
        while (!isReached() && last - begin < kTurn) {
            std::this_thread::sleep_for(10ms);
            const auto elapsed = std::chrono::floor<std::chrono::milliseconds>(Clock::now() - last);
            last += elapsed;
            server.rooms.advance(elapsed);
            hall.stepHall(elapsed);
            hall.step();
        }
    };
    liveUntil([&] { return last - begin >= diesAt; });
    loseNetwork(server.rooms.find(10001)->client);
    // The loss has to be noticed first. Until then the game still shows his turn from before, and
    // the next wait would end at once.
    liveUntil([&] { return !hall.game.isPlaying; });
    liveUntil([&] { return hall.game.isMyTurn(); });
    // Measured from the start of the turn: if he is back after 13 s, 7 s are left and that is
    // enough; after 16 s only 4 are left and the test fails. If he does not come back at all, the
    // wait ends at 20 s and nothing is left.
    const std::chrono::duration<double> left = kTurn - (last - begin);
    std::printf("dies after %2d s, leaves %.1f s\n", int(diesAt.count()), left.count());
    EXPECT_GE(left, kTimeToMove);
    hall.game.move({11, 8}, {8, 8});
    EXPECT_TRUE(hall.stepUntil([&] { return hall.game.hasHeard(frame(SID_MOVE_RESULT)); }));
}

}  // namespace
}  // namespace localserver
