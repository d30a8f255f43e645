#include "localserver/play/PlayingHall.h"

namespace localserver {
namespace {

using namespace SorvGame;
using namespace std::chrono_literals;
using ::testing::HasSubstr;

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
    // The game hears these words, one behind the other.
    void expectTold(const std::string& words) {
        EXPECT_TRUE(hall.stepUntil([&] { return hall.game.told.size() >= words.size(); }));
        for (int i = 0; i < 20; ++i) hall.step();
        EXPECT_EQ(std::exchange(hall.game.told, {}), words);
    }

    void beginGame() {
        hall.logIn("lurvi-ming");
        ASSERT_TRUE(hall.stepUntil([&] { return hall.isLoggedIn(); }));
        hall.entry().EnterGame(kForTwo);
        expectTold("reconnect2 o172 o194 ");
        hall.game.sitDown();
        expectTold("o171 o173 g73 ");
        server.rooms.advance(server.rooms.patience);
        expectTold("o2 ");
        hall.game.getReady();
        expectTold("o14 o14 g71 o14 g71 o176 g63 ");
    }

    LocalServer server;
    PlayingHall hall{server};
};

TEST_F(WholeGameTest, FromTheLoginToTheLogout) {
    beginGame();
    const game::GameHost& host = server.rooms.find(10001)->table->host();
    hall.game.move({11, 8}, {8, 8});
    expectTold("g49 ");
    server.rooms.advance(2s);
    expectTold("g49 ");
    EXPECT_EQ(host.game()->steps(), 2);
    hall.game.talk("你好");
    expectTold("chat:你好 ");
    hall.game.surrender();
    expectTold("g64 g58 g40 g69 o172 o172 o177 g65 ");
    hall.game.standUp();
    expectTold("o3 ");
    hall.entry().LeaveRoom();
    EXPECT_TRUE(hall.stepUntil([&] { return !hall.session().IsBaseProtocolValid(); }));
    server.rooms.heard.clear();
    pass(20s);
    EXPECT_EQ(hall.game.told, "");
    EXPECT_TRUE(server.rooms.heard.empty());  // no hello any more
    EXPECT_TRUE(server.refusals.empty()) << server.refusals.front();
}

TEST_F(WholeGameTest, AServerThatFallsSilentCostsNoTurn) {
    beginGame();
    server.rooms.fallSilent(10001);
    std::chrono::milliseconds time{};
    while (time < 20s && hall.game.told.empty()) pass(500ms), time += 500ms;
    // Who sits there, the room, his pieces, the time left. Then he asks for the position, and gets his marks as well.
    expectTold("reconnect0 o172 o194 g120 o171 g73 g70 g36 reconnect3 g68 g67 g127 ");
    EXPECT_TRUE(hall.game.isPlaying);
    EXPECT_EQ(hall.game.questions, 1);
    hall.game.move({11, 8}, {8, 8});  // it is still his turn
    expectTold("g49 ");
}

}  // namespace
}  // namespace localserver
