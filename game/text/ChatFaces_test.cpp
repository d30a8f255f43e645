/*
 * Pins the numbers of a few words and the choice of the longest one.
 */
#include "game/text/ChatFaces.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(ChatFacesTest, AreNumberedAsOnOtherPhones) {
    // First, middle and last of the table: a word inserted or lost between them shifts a number.
    // "/ytjx" fails because the whole word has to match.
    for (const auto& [word, index] :
         {std::pair("/lrv", 0), {"/zank", 52}, {"/ytj", 104}, {"/ytjx", -1}, {"lrv", -1}, {"", -1}})
        EXPECT_EQ(getFaceIndex(word), index) << word;
}

TEST(ChatFacesTest, TheLongestWordCounts) {
    for (const auto& [text, word] : {std::pair("/kun/kun", "/kun"),
                                     {"/zhhh", "/zhh"},
                                     {"/kklx", "/kkl"},
                                     {"/kl", "/kl"},
                                     {"/", ""},
                                     {"x/kl", ""},
                                     {"", ""}}) {
        const ChatFace face = getFaceIndexByFaceWord(text);
        EXPECT_EQ(std::string_view(text).substr(0, face.length), word);
        // Ties both lookups together; for the empty word both must answer -1.
        EXPECT_EQ(face.index, getFaceIndex(word));
    }
}

}  // namespace
}  // namespace game
