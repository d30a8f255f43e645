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
    Timers timers;
    timers.once(1, 3s, [&] { fired += '1'; });
    timers.every(2, 2s, [&] { fired += '2'; });
    manager.advance(6s);
    EXPECT_EQ(fired, "2122");
    timers.stop(2);
    EXPECT_TRUE(manager.isIdle());
}

TEST_F(TimersTest, AnActionMayArmItsOwnTimerAgain) {
    Timers timers;
    std::function<void()> retry = [&] {
        fired += 'r';
        if (fired.size() < 3) timers.once(106, 4s, retry);
    };
    timers.once(106, 4s, retry);
    manager.advance(60s);
    EXPECT_EQ(fired, "rrr");
}

TEST_F(TimersTest, AnActionMayDestroyTheOwner) {
    auto timers = std::make_unique<Timers>();
    timers->every(1, 1s, [&fired = fired, &timers] {
        timers.reset();
        fired += 'x';
    });
    timers->every(2, 5s, [] {});
    manager.advance(10s);
    EXPECT_EQ(fired, "x");
    EXPECT_TRUE(manager.isIdle());
}

}  // namespace
}  // namespace SorvGame
