#include "game/board/referee/Formations.h"

#include <gmock/gmock.h>

namespace game {
namespace {

TEST(FormationsTest, ATableOfOpponentsLaysDifferentOnesThatAreAllowed) {
    for (unsigned seed = 0; seed < 20; ++seed) {
        Formations formations(seed);
        std::vector<Layout> laid;
        for (int opponent = 0; opponent < 12; ++opponent) {
            const Layout layout = formations.next();
            EXPECT_TRUE(isAllowed(layout)) << "seed " << seed << ", opponent " << opponent;
            EXPECT_NE(layout, DefaultLayout);
            EXPECT_THAT(laid, testing::Not(testing::Contains(layout)));
            laid.push_back(layout);
        }
    }
}

}  // namespace
}  // namespace game
