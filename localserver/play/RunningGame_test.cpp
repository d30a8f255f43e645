/*
 * Runs the servers several times over the same file and checks that a player's running game, what
 * he sees of it and his coins are there again in the next run. Each Evening is one such run with a
 * hall of its own; it ends with its block, and the next one has only the file to go by. While the
 * first one still runs, expectKept opens copies of its file, as if the servers had been killed at
 * that moment.
 */
#include "localserver/play/PlayingHall.h"

namespace localserver {
namespace {

using namespace game;
using namespace std::chrono_literals;

constexpr std::uint32_t kMe = 10001, kForTwo = 10087, kForFour = 11087, kFlip = 41087;

// One run of the servers, and a player at them.
struct Evening {
    explicit Evening(const std::filesystem::path& file) : server(readWorld(), file) {}

    void enter(std::uint32_t scene) {
        hall.logIn("lurvi-ming");
        ASSERT_TRUE(hall.stepUntil([&] { return hall.isLoggedIn(); }));
        hall.entry().EnterGame(scene);
        // After a restart the guest may be there before anybody logs in, so his mere presence
        // proves nothing; he must have a client again, and the game must have heard something.
        ASSERT_TRUE(hall.stepUntil([&] { return me() && me()->client >= 0 && !hall.game.told.empty(); }));
    }
    void settle() {
        for (int i = 0; i < 20; ++i) hall.step();
    }
    // Moves the clocks of rooms and hall together by half seconds, with steps in between for the
    // messages. Time is rounded up: 7 s are 14 rounds, 1.2 s would be 3.
    void play(std::chrono::milliseconds time) {
        for (; time > 0ms; time -= 500ms) {
            server.rooms.advance(500ms);
            hall.stepHall(500ms);
            for (int i = 0; i < 5; ++i) hall.step();
        }
    }
    const Guest* me() const { return server.rooms.find(kMe); }
    std::int64_t coins() { return server.community.property.of(kMe).coins; }

    // The hall is built on the server, so the server is declared first and goes last.
    LocalServer server;
    PlayingHall hall{server};
};

// What is there when the servers are killed now.
void expectKept(const std::filesystem::path& file, const std::string& course) {
    const std::filesystem::path left = file.string() + "-left";
    // The newest writes may still be in the -wal file alone, so both are copied. The copy of the
    // last call is removed first, because copy_file fails on a file that exists.
    for (const char* part : {"", "-wal"}) {
        std::filesystem::remove(left.string() + part);
        std::filesystem::copy_file(file.string() + part, left.string() + part);
    }
    const LocalServer server(readWorld(), left);
    const Guest* me = server.rooms.find(kMe);
    ASSERT_TRUE(me && me->isPlaying());
    // The game may have gone further than the course given, but nothing of that may be missing or
    // different.
    EXPECT_TRUE(me->table->course().starts_with(course));
}

TEST(RunningGame, OutlivesTheServersAndIsPaidOnce) {
    // The process number keeps test runs at the same time out of each other's files.
    const std::filesystem::path folder = testing::TempDir() + "game-" + std::to_string(::getpid());
    for (const std::uint32_t scene : {kForTwo, kForFour, kFlip}) {
        SCOPED_TRACE(scene);
        const std::filesystem::path file = folder / std::to_string(scene);
        std::string course;
        std::uint64_t sight = 0;
        std::int64_t coins = 0;
        {
            Evening first(file);
            first.server.rooms.options.seed = scene;  // another one than next time
            first.enter(scene);
            first.hall.game.sitDown();
            ASSERT_TRUE(first.hall.stepUntil([&] { return first.me()->table != nullptr; }));
            first.hall.game.standUp();  // and takes the same table again
            first.settle();
            first.hall.game.sitDown();
            first.settle();
            ASSERT_EQ(first.me()->table->number(), 1);
            first.play(first.server.rooms.patience + 1s);
            first.hall.game.getReady();
            for (int i = 0; i < 10; ++i) {
                first.play(7s);
                expectKept(file, first.me()->table->course());
            }
            ASSERT_TRUE(first.me()->isPlaying());
            // Taken at the last moment before the servers go, to be compared with what the next
            // run finds.
            course = first.me()->table->course();
            sight = first.hall.game.sight();
            coins = first.coins();
        }
        {
            Evening second(file);
            // Checked before he logs in: the game is there from the file, not because he came
            // back.
            ASSERT_TRUE(second.me() && second.me()->isPlaying());
            EXPECT_TRUE(second.me()->table->course().starts_with(course));
            second.enter(scene);
            EXPECT_EQ(second.coins(), coins);
            // Here only the return of the course and the coins is checked; the game stays
            // unfinished, so the runs below do not apply.
            if (scene == kFlip) continue;
            EXPECT_TRUE(second.hall.stepUntil([&] { return second.hall.game.isPlaying; }));
            // The new hall starts with an empty board, so an equal number means that the server
            // has told it the same position and turn.
            EXPECT_EQ(second.hall.game.sight(), sight);
            second.hall.game.surrender();
            second.settle();
            ASSERT_FALSE(second.me()->isPlaying());
            second.hall.game.getReady();  // for the next one
            second.play(7s);
            ASSERT_TRUE(second.me()->isPlaying());
            // The next game is already running here, so the third run must find these coins
            // unchanged.
            coins = second.coins();
        }
        {
            Evening third(file);
            ASSERT_TRUE(third.me() && third.me()->isPlaying());
            EXPECT_EQ(third.coins(), coins);
            third.enter(scene);
            EXPECT_TRUE(third.hall.stepUntil([&] { return third.hall.game.isPlaying; }));
            third.hall.game.surrender();
            third.settle();
            coins = third.coins();
        }
        const Evening last(file);
        // His last game was over when the servers stopped, so he is not brought back.
        EXPECT_FALSE(last.me());
    }
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace localserver
