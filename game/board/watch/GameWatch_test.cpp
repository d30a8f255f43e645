/*
 * Plays whole games in a GameWatch, frame by frame, and compares the referee's board with the one
 * on the screen. What was seen after one frame is kept until the next, because a new step shows
 * only after it has been made, and the picture just before it is what counts.
 */
#include "game/board/watch/GameWatch.h"

#include "engine/scene/StageTest.h"
#include "engine/ui/Ui.h"

namespace game {
namespace {

struct GameWatchTest : engine::StageTest {
    static bool showsWhatIs(const GameWatch& watch) {
        const Referee& game = *watch.game();
        const ChessLogic& shown = watch.board();
        for (std::uint8_t x = 0; x < BoardSize; ++x) {
            for (std::uint8_t y = 0; y < BoardSize; ++y) {
                const Chess* real = game.board().GetChess({std::int8_t(x), std::int8_t(y)});
                // The referee's cells are turned into the viewer's own before the two are
                // compared.
                const Chess* seen = shown.GetChess(shown.GetChessPosLocalByWND({x, y}));
                // One cell empty and the other not is a difference, and so is another side or
                // type.
                if (!real != !seen || (real && (real->side != seen->side || real->type != seen->type)))
                    return false;
            }
        }
        return true;
    }
    // The side whose turn is lit.
    static std::optional<SIDE> litSide(GameWatch& watch) {
        constexpr const char* kHeads[] = {"HeadBottom", "HeadTop", "HeadLeft", "HeadRight"};
        for (int seat = 0; seat < SideCount; ++seat) {
            const engine::Node* turn = engine::find(engine::find(&watch, kHeads[seat]), "Turn");
            if (turn && turn->visible()) return watch.board().GetSideBySeat(seat);
        }
        return std::nullopt;
    }
    static bool isFlagWaved(GameWatch& watch) {
        // The flag is looked for by this tag among the direct children of the board's background.
        constexpr int kFlagTag = 1002;
        return engine::find(&watch, "ChessBoardBG")->childByTag(kFlagTag) != nullptr;
    }
};

// Nobody moves before the last move was seen to its end, nor under the waving flag.
TEST_F(GameWatchTest, ShowsEachMoveOfAWholeGame) {
    for (const int players : {2, 4}) {
        SCOPED_TRACE(players);
        const auto watch = engine::make<GameWatch>(players);
        open().add(watch);
        frames(2);
        const Referee* game = watch->game();
        ASSERT_NE(game, nullptr);
        int steps = 0;
        bool inStep = true, isWaved = false;
        SIDE mover = game->sideToMove();
        // The limit on frames ends a game that is stuck, and the check after the loop then reports
        // it.
        for (int frame = 0; game->isRunning() && frame < 60'000; ++frame) {
            frames();
            if (game->steps() != steps) {
                ASSERT_TRUE(inStep) << "before step " << game->steps();
                ASSERT_FALSE(isWaved) << "at step " << game->steps();
                ASSERT_EQ(litSide(*watch), mover) << "at step " << game->steps();
            }
            // These are renewed only after the checks above, which need the values from the frame
            // before.
            steps = game->steps();
            mover = game->sideToMove();
            inStep = showsWhatIs(*watch);
            isWaved = isFlagWaved(*watch);
        }
        EXPECT_FALSE(game->isRunning());
        EXPECT_GT(steps, 50);
        EXPECT_EQ(ChessLogic::Singleton().mySide(), NoSide) << "the player's own table is another";
        // This must outlast both the showing of the last move and the six seconds of the result.
        seconds(15);
        EXPECT_NE(watch->game(), game) << "the next one has begun";
        watch->removeFromParent();
    }
}

}  // namespace
}  // namespace game
