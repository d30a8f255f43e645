#include "game/bridge/hall/TesselTimerManager.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using namespace std::chrono_literals;

struct TesselTimerManagerTest : testing::Test, SorvGame::ITimerEventHandler {
    void OnTimer(std::uint32_t id) override {
        fired += std::to_string(id) + " ";
        if (action) action(id);
    }
    std::string ticks(int count) {
        while (count-- > 0) manager.UpdateTimer(), fired += "| ";
        return std::exchange(fired, {});
    }

    TesselTimerManager manager;
    std::function<void(std::uint32_t id)> action;
    std::string fired;
};

TEST_F(TesselTimerManagerTest, CountsWholeSecondsInTheOrderOfTheNumbers) {
    manager.AddTimer(5, 3900ms, this);
    manager.AddTimer(2, 999ms, this);
    EXPECT_EQ(ticks(6), "2 | 2 | 2 5 | 2 | 2 | 2 5 | ");
    manager.DeleteTimer(2);
    EXPECT_EQ(ticks(2), "| | ");
    manager.AddTimer(5, 3000ms, this);  // begins anew
    EXPECT_EQ(ticks(3), "| | 5 | ");

    ticks(2);
    manager.OnTimerEvent(5);  // ahead of its time
    manager.AddTimer(7, 1000ms, nullptr);
    EXPECT_EQ(ticks(3), "5 | | 5 | ");
}

TEST_F(TesselTimerManagerTest, HandlersMayChangeTheTimers) {
    action = [this](std::uint32_t id) {
        manager.DeleteTimer(id);
        manager.DeleteTimer(2);
        if (id == 1) manager.AddTimer(3, 0ms, this);
    };
    manager.AddTimer(1, 0ms, this);
    manager.AddTimer(2, 0ms, this);
    EXPECT_EQ(ticks(2), "1 3 | | ");
}

}  // namespace
}  // namespace game
