/*
 * Puts questions to `ask` under a test clock, with a Peace screen that merely keeps the answer it
 * is given. Each question that gets through is refused at once, so what a row expects depends on
 * the rows before it.
 */
#include "game/models/room/TableQuestions.h"

#include "clocks/TestClock.h"
#include "game/shell/screens/ScreenTest.h"

namespace game {
namespace {

struct TableQuestionsTest : ScreenTest {
    TableQuestionsTest() {
        addScreen(ways::Peace, [this](const PeaceQuestion& question) {
            shown = question.answer;
            return true;
        });
    }
    // He refuses what he sees.
    bool isAsked(std::uint32_t asker, const char* what) {
        // Exactly one more: an answer that never comes fails here, and so does one that comes
        // twice.
        const int before = refusals;
        const bool isSeen =
            questions.ask(asker, {.text = what, .answer = [this](bool yes) { refusals += !yes; }});
        if (isSeen) shown(false);
        EXPECT_EQ(refusals, before + 1) << "nobody waits for his answer";
        return isSeen;
    }

    clocks::TestClock clock;
    TableQuestions questions;
    std::function<void(bool)> shown;
    int refusals = 0;
};

TEST_F(TableQuestionsTest, WhatHeHasRefusedTwiceIsRefusedByItselfForAWhile) {
    constexpr std::uint32_t kPartner = 10003, kOpponent = 10002;
    // The silent refusals at 30 and 58 aren't noted, so 29 stays the last one and at 59 he is
    // asked again. 59 and 60 bring silence until 90; from there on the gaps are a full 30 s, which
    // is too long.
    const struct {
        int second;
        std::uint32_t asker;
        const char* what;
        bool isAsked;
    } cases[] = {
        {0, kPartner, "give up", true},  {29, kPartner, "give up", true},  {30, kPartner, "give up", false},
        {30, kPartner, "draw", true},    {30, kOpponent, "give up", true}, {58, kPartner, "give up", false},
        {59, kPartner, "give up", true}, {60, kPartner, "give up", true},  {61, kPartner, "give up", false},
        {90, kPartner, "give up", true}, {120, kPartner, "give up", true}, {150, kPartner, "give up", true},
    };
    int now = 0;
    for (const auto& one : cases) {
        clock += std::chrono::seconds(one.second - std::exchange(now, one.second));
        EXPECT_EQ(isAsked(one.asker, one.what), one.isAsked) << one.second << " " << one.asker << one.what;
    }
    EXPECT_TRUE(isAsked(kOpponent, "draw"));
    EXPECT_TRUE(isAsked(kOpponent, "draw"));
    EXPECT_FALSE(isAsked(kOpponent, "draw"));
    questions.forget();
    EXPECT_TRUE(isAsked(kOpponent, "draw"));
}

}  // namespace
}  // namespace game
