/*
 * Checks timers against a clock that the tests move by hand. The fixture sets its manager as the
 * service and takes it away at the end; actions leave letters in a string, which shows what ran
 * and in what order.
 */
#include "hall/core/timers/Timers.h"

#include "hall/core/timers/ManualTimerManager.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

class TimersTest : public testing::Test {
protected:
    TimersTest() { SetTimerManager(&manager); }
    ~TimersTest() override { SetTimerManager(nullptr); }

    ManualTimerManager manager;
    std::string fired;
};

TEST_F(TimersTest, FireOnceOrAgainAndAgain) {
    Timer one, two;
    one.once(3s, [&] { fired += '1'; });
    two.every(2s, [&] { fired += '2'; });
    // The second timer fires at 2, 4 and 6 s, the first at 3 s; what is due at the very end still
    // counts.
    manager.advance(6s);
    EXPECT_EQ(fired, "2122");
    two.stop();
    EXPECT_TRUE(manager.isIdle());
}

TEST_F(TimersTest, AnActionMayArmItsOwnTimerAgain) {
    Timer timer;
    std::function<void()> retry = [&] {
        fired += 'r';
        if (fired.size() < 3) timer.once(4s, retry);
    };
    timer.once(4s, retry);
    // Fires at 4, 8 and 12 s; the third r ends the chain.
    manager.advance(60s);
    EXPECT_EQ(fired, "rrr");
}

TEST_F(TimersTest, AnActionMayDestroyTheOwner) {
    auto timers = std::make_unique<Timer[]>(2);
    // The reset destroys both timers, the one that is firing too, while its action goes on as a
    // copy.
    timers[0].every(1s, [&fired = fired, &timers] {
        timers.reset();
        fired += 'x';
    });
    timers[1].every(5s, [] {});
    manager.advance(10s);
    EXPECT_EQ(fired, "x");
    EXPECT_TRUE(manager.isIdle());
}

TEST_F(TimersTest, StopWithTheServiceAndNeverReachTheNextOne) {
    ManualTimerManager next;
    Timer timer;
    timer.every(1s, [&] { fired += 'x'; });
    // Stops the timer and deletes it from the old service, so neither clock can fire it.
    SetTimerManager(&next);
    manager.advance(5s);
    next.advance(5s);
    EXPECT_EQ(fired, "");
    EXPECT_TRUE(manager.isIdle());
    EXPECT_FALSE(timer.isArmed());
}

}  // namespace
}  // namespace SorvGame
