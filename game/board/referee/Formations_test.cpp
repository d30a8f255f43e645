/*
 * Draws 40 formations from each of 20 seeds and compares each with up to six before it, in both
 * orientations. With a pile of twelve, 40 draws pass three reshuffles, where a repeat could slip
 * in.
 */
#include "game/board/referee/Formations.h"

#include <gmock/gmock.h>

namespace game {
namespace {

Layout mirrored(Layout layout) {
    constexpr int kRow = 5;
    for (auto row = layout.begin(); row != layout.end(); row += kRow) std::reverse(row, row + kRow);
    return layout;
}

TEST(FormationsTest, SevenInARowAreDifferentAndAllowed) {
    for (unsigned seed = 0; seed < 20; ++seed) {
        Formations formations(seed);
        std::vector<Layout> latest;
        for (int opponent = 0; opponent < 40; ++opponent) {
            const Layout layout = formations.next();
            EXPECT_TRUE(isAllowed(layout)) << "seed " << seed << ", opponent " << opponent;
            EXPECT_NE(layout, DefaultLayout);
            for (const Layout& other : {layout, mirrored(layout)})
                EXPECT_THAT(latest, testing::Not(testing::Contains(other)))
                    << "seed " << seed << ", opponent " << opponent;
            latest.push_back(layout);
            // Six stay for the next comparison, which makes seven in a row.
            if (latest.size() == 7) latest.erase(latest.begin());
        }
    }
}

}  // namespace
}  // namespace game
