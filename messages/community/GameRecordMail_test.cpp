/*
 * Builds a game mail parameter by parameter, reads it back, then shortens it to see the missing
 * facts fall back to their defaults.
 */
#include "messages/community/GameRecordMail.h"

#include <gmock/gmock.h>

namespace {

TEST(GameRecordMail, ReadsTheFactsByPosition) {
    auto mail = std::make_unique<PostSvr::JQMailMessage>();
    // The block is 52 bytes: the count 2, eight IDs of four bytes, eight amounts of two.
    std::string rewards("\x02\0\0\0", 4);
    rewards += std::string("\x03\xEA\x73\x77\x01\0\0\0", 8) + std::string(24, '\0');
    rewards += std::string("\x05\0\xFF\x7F", 4) + std::string(12, '\0');
    for (std::string_view text :
         {std::string_view("1"), std::string_view("1050"), std::string_view("5-1 20:15"),
          std::string_view("-1200"), std::string_view("35"), std::string_view("Ann"), std::string_view("Bo"),
          std::string_view("Cy"), std::string_view(""), std::string_view("7"), std::string_view(rewards)}) {
        auto& parameter = mail->add_astExtPara();
        parameter.set_szContent(text);
        // What stands behind a text belongs to no one.
        std::fill(parameter.szContent + parameter.nContentLen, std::end(parameter.szContent), '9');
    }

    GameRecordMail game(*mail);
    EXPECT_EQ(game.outcome, "1");
    EXPECT_EQ(game.sceneId, "1050");
    EXPECT_EQ(game.coins, -1200);
    EXPECT_EQ(game.experience, 35);
    EXPECT_THAT(game.ownSide, testing::ElementsAre("Ann", "Bo"));
    EXPECT_THAT(game.otherSide, testing::ElementsAre("Cy", ""));
    EXPECT_EQ(game.rankPoints, 7);
    ASSERT_EQ(game.rewards.size(), 2u);
    // The bytes 03 ea 73 77 are 0x7773ea03 with the lowest first.
    EXPECT_EQ(game.rewards[0].itemId, 2004085251);
    EXPECT_EQ(game.rewards[0].amount, 5);

    // The later parameters are still in memory, but only positions 0 to 3 count now: coins stay,
    // rank points and rewards go.
    mail->nExtParaLen = 4;
    GameRecordMail cut(*mail);
    EXPECT_EQ(cut.coins, -1200);
    EXPECT_EQ(cut.rankPoints, 0);
    EXPECT_TRUE(cut.rewards.empty());
}

}  // namespace
