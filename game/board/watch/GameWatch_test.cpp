#include "game/board/watch/GameWatch.h"

#include "engine/scene/StageTest.h"

namespace game {
namespace {

struct GameWatchTest : engine::StageTest {
    ~GameWatchTest() override { ChessLogic::Singleton() = ChessLogic(); }

    static bool showsWhatIs(const Referee& game) {
        const ChessLogic& shown = ChessLogic::Singleton();
        for (std::uint8_t x = 0; x < BoardSize; ++x) {
            for (std::uint8_t y = 0; y < BoardSize; ++y) {
                const Chess* real = game.board().GetChess({std::int8_t(x), std::int8_t(y)});
                const Chess* seen = shown.GetChess(shown.GetChessPosLocalByWND({x, y}));
                if (!real != !seen || (real && (real->side != seen->side || real->type != seen->type)))
                    return false;
            }
        }
        return true;
    }
};

// Nobody moves before the last move was seen to its end.
TEST_F(GameWatchTest, ShowsEachMoveOfAWholeGame) {
    for (const int players : {2, 4}) {
        SCOPED_TRACE(players);
        const auto watch = engine::make<GameWatch>(players);
        open().add(watch);
        frames(2);
        const Referee* game = watch->game();
        ASSERT_NE(game, nullptr);
        int steps = 0;
        bool inStep = true;
        for (int frame = 0; game->isRunning() && frame < 60'000; ++frame) {
            frames();
            if (game->steps() != steps) {
                ASSERT_TRUE(inStep) << "before step " << game->steps();
            }
            steps = game->steps();
            inStep = showsWhatIs(*game);
        }
        EXPECT_FALSE(game->isRunning());
        EXPECT_GT(steps, 50);
        seconds(15);
        EXPECT_NE(watch->game(), game) << "the next one has begun";
        watch->removeFromParent();
    }
}

}  // namespace
}  // namespace game
