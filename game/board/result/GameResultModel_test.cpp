#include "game/board/result/GameResultModel.h"

#include "engine/loop/Notices.h"
#include "game/board/messages/TestHall.h"

namespace game {
namespace {

struct GameResultModelTest : testing::Test {
    GameResultModelTest() {
        relay.connect(&hall);
        result.setReceiver([this](auto data) { passedOn += data.size(); });
    }
    std::string callsFor(const std::string& data, int command = 150) {
        result.OnCommandDataRecv(command, bytesOf(data));
        return hall.gameTable.calls();
    }

    TestHall hall;
    GameMessage relay;
    GameResultModel result{relay};
    std::size_t passedOn = 0;
};

TEST_F(GameResultModelTest, GivesTheTableTheEndAndPassesEverythingOn) {
    const std::string end =
        "10020000  41 00 00*6  00*4 05000000 00*24 07*8 01000000 00*12 00*32 00*8 00*32 00*8 02*8 00*16 "
        "00*208 00*128 00*8 03000000 00*4 09000000 00*4";
    EXPECT_EQ(callsFor(end), "end 5 506381209866536711 1 144680345676153346 3 9");
    EXPECT_EQ(passedOn, 4 + 528);
    EXPECT_EQ(callsFor("0c000000  25 00 00*6  02000000"), "continue 2");
    EXPECT_EQ(callsFor("09000000  47 00 00*6  02"), "");
    EXPECT_EQ(passedOn, 4 + 528 + 4 + 12 + 4 + 9);

    hall.shown = false;
    callsFor(end);
    EXPECT_EQ(passedOn, 2 * (4 + 528) + 4 + 12 + 4 + 9);
}

TEST_F(GameResultModelTest, DropsWhatCannotBe) {
    for (const char* data : {"", "0c0000", "ffffffff 25 00 00*6 02000000", "0d000000 25 00 00*6 02000000",
                             "00000000 25 00 00*6 02000000", "0c000000 25 00 00*6 c8000000",
                             "0b000000 25 00 00*6 02000000", "0f020000 41 00 00*6 00*519"}) {
        EXPECT_EQ(callsFor(data), "") << data;
    }
    EXPECT_EQ(callsFor("0c000000 25 00 00*6 02000000", 151), "");
    EXPECT_EQ(passedOn, 0);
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
