#include "game/board/result/GameResultModel.h"

#include "game/board/messages/TestHall.h"

namespace game {
namespace {

// Tells the models as the client does.
struct GameResultModelTest : GameTest {
    struct Hall : TestHall {
        void heard(const GameEvent& event) override {
            result.hear(event, *this);
            before = gameTable.calls();
        }
        GameResultModel result;
        std::string before;  // what the table heard before the other models
    };
    GameResultModelTest() { game.connect(hall); }

    Hall hall;
    GameResultModel& result = hall.result;
};

TEST_F(GameResultModelTest, GivesTheTableTheEndAheadOfTheOtherModels) {
    struct {
        std::string frame, before, after;
    } const cases[] = {
        {"41 00 00*6  00*4 05000000 00*24 07*8 01000000 00*12 00*32 00*8 00*32 00*8 02*8 00*16 00*208 00*128 "
         "00*8 "
         "03000000 00*4 09000000 00*4",
         "end 5 506381209866536711 1 144680345676153346 3 9", ""},
        {"25 00 00*6  02000000", "continue 2", ""},
        {"25 00 00*6  c8000000", "", ""},
        {"47 00 00*6  02", "", "ready 2"},
    };
    for (const bool shown : {true, false}) {
        hall.shown = shown;
        for (const auto& c : cases) {
            hall.before.clear();
            game.HandleUserGameMsg(bytesOf(c.frame));
            EXPECT_EQ(hall.before, shown ? c.before : "") << c.frame;
            EXPECT_EQ(hall.gameTable.calls(), shown ? c.after : "") << c.frame;
        }
    }
}

TEST_F(GameResultModelTest, CountsStarsAndResults) {
    struct Stars {
        int score, attack, defence, overall;
    };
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
    result.setAllResult(1, 3);
    result.setAllResult(2, 1);
    result.setAllResult(4, 1);
    EXPECT_EQ(result.getAllResult(), (std::array{0, 2, 1, 0}));
}

}  // namespace
}  // namespace game
