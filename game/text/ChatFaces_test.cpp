#include "game/text/ChatFaces.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ChatFacesTest, AreNumberedAsOnOtherPhones) {
    for (const auto& [word, index] :
         {std::pair("/lrv", 0), {"/zank", 52}, {"/ytj", 104}, {"/ytjx", -1}, {"lrv", -1}, {"", -1}})
        EXPECT_EQ(getFaceIndex(word), index) << word;
}

}  // namespace
}  // namespace game
