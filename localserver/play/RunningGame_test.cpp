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
        ASSERT_TRUE(hall.stepUntil([&] { return me() && me()->client >= 0 && !hall.game.told.empty(); }));
    }
    void play(std::chrono::milliseconds time) {
        for (; time > 0ms; time -= 500ms) {
            server.rooms.advance(500ms);
            hall.stepHall(500ms);
            for (int i = 0; i < 5; ++i) hall.step();
        }
    }
    const Guest* me() const { return server.rooms.find(kMe); }
    std::int64_t coins() { return server.community.property.of(kMe).coins; }

    LocalServer server;
    PlayingHall hall{server};
};

TEST(RunningGame, OutlivesTheServersAndIsPaidOnce) {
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
            first.play(first.server.rooms.patience + 1s);
            first.hall.game.getReady();
            first.play(70s);
            ASSERT_TRUE(first.me()->isPlaying());
            course = first.me()->table->course();
            sight = first.hall.game.sight();
            coins = first.coins();
        }
        {
            Evening second(file);
            ASSERT_TRUE(second.me() && second.me()->isPlaying());
            EXPECT_TRUE(second.me()->table->course().starts_with(course));
            second.enter(scene);
            EXPECT_EQ(second.coins(), coins);
            if (scene == kFlip) continue;
            EXPECT_TRUE(second.hall.stepUntil([&] { return second.hall.game.isPlaying; }));
            EXPECT_EQ(second.hall.game.sight(), sight);
            second.hall.game.surrender();
            second.play(1s);
            ASSERT_FALSE(second.me()->isPlaying());
            coins = second.coins();
        }
        Evening third(file);
        EXPECT_FALSE(third.me());
        EXPECT_EQ(third.coins(), coins);
    }
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace localserver
