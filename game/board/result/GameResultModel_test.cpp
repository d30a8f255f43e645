/*
 * Checks the star limits from both sides and what setAllResult() makes of odd input.
 */
#include "game/board/result/GameResultModel.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(GameResultModelTest, CountsStarsAndResults) {
    struct Stars {
        int score, attack, defence, overall;
    };
    // The scores lie on a limit or just past it. 60 is still one attack star, but it has passed 22
    // and 44 and so earns three for defence.
    for (Stars s : {Stars{-5, 0, 0, 0},
                    {0, 0, 0, 0},
                    {1, 1, 1, 1},
                    {60, 1, 3, 1},
                    {61, 2, 3, 1},
                    {88, 2, 4, 2},
                    {89, 2, 5, 2},
                    {240, 4, 5, 3},
                    {241, 5, 5, 3},
                    {329, 5, 5, 4},
                    {330, 5, 5, 5}}) {
        EXPECT_EQ(GameResultModel::getAttackStarCntByScore(s.score), s.attack) << s.score;
        EXPECT_EQ(GameResultModel::getDefenseStarCntByScore(s.score), s.defence) << s.score;
        EXPECT_EQ(GameResultModel::getComprehensiveStarCntByScore(s.score), s.overall) << s.score;
    }
    // A model of its own, so the shared one stays untouched.
    GameResultModel result;
    result.setAllResult(1, 3);
    result.setAllResult(2, 1);
    // Seat 4 doesn't exist, so this must change nothing.
    result.setAllResult(4, 1);
    EXPECT_EQ(result.getAllResult(), (std::array{0, 2, 1, 0}));
}

}  // namespace
}  // namespace game
