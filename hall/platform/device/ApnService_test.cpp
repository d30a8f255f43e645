#include "hall/platform/device/ApnService.h"

#include <gtest/gtest.h>

#include <functional>
#include <thread>

#include "host/Host.h"

namespace SorvGame {
namespace {

using Changes = std::vector<std::pair<int, int>>;

struct Observer : IApnObserver {
    void OnNetworkChanged(int last, int current) override {
        changes.emplace_back(last, current);
        if (then) then();
    }
    Changes changes;
    std::function<void()> then;
};

struct Apn : testing::Test {
    void SetUp() override {
        push(8);
        service.Startup();
        service.AddObserver(&observer);
        service.AddObserver(&observer);
    }
    void TearDown() override { service.Shutdown(); }

    // As the Java side does: on a thread of its own.
    static void push(int code) {
        std::thread([code] {
            host::deliver("com/zankgame/SorvSDK/ApnHelper", "ChangeNetworkInfo", code);
        }).join();
    }
    void change(int code) {
        push(code);
        service.Process();
    }

    IApnService& service = *GetApnServiceInstance();
    Observer observer;
};

TEST_F(Apn, KnowsNothingUnlessStarted) {
    service.Shutdown();
    EXPECT_EQ(service.GetApnType(), 4);
    EXPECT_EQ(service.GetApnTypeStr(), "Unknown");
    EXPECT_EQ(service.GetCarrierType(), 0);
    EXPECT_FALSE(service.IsReachable());
}

TEST_F(Apn, NamesNetworkAndCarrier) {
    const struct {
        int code;
        const char *type, *carrier;
    } cases[] = {
        {0, "Unreachable", "Unknown"},   {4, "2G", "China Mobile"}, {8192, "3G", "China Unicom"},
        {4096, "Wifi", "China Telecom"}, {5, "Unknown", "Unknown"}, {65536, "Unknown", "Unknown"},
    };
    for (const auto& [code, type, carrier] : cases) {
        change(code);
        EXPECT_EQ(service.GetApnTypeStr(), type) << code;
        EXPECT_EQ(service.GetCarrierTypeStr(), carrier) << code;
    }
}

TEST_F(Apn, TellsEachChangeOnceOnTheHallsThread) {
    push(0);
    push(16);
    push(64);  // 2G as well
    EXPECT_TRUE(observer.changes.empty());
    EXPECT_EQ(service.GetApnType(), 1);
    service.Process();
    EXPECT_EQ(observer.changes, (Changes{{1, 0}, {0, 2}}));
    service.Process();
    EXPECT_EQ(observer.changes.size(), 2u);
}

TEST_F(Apn, IsReachableWhileThereIsANetwork) {
    change(0);
    EXPECT_FALSE(service.IsReachable());
    change(8);
    EXPECT_TRUE(service.IsReachable());
}

TEST_F(Apn, ObserversMayGoWhileTheyAreTold) {
    Observer second;
    service.AddObserver(&second);
    observer.then = [&] {
        service.RemoveObserver(&observer);
        service.RemoveObserver(&second);
    };
    change(0);
    change(8);
    EXPECT_EQ(observer.changes, (Changes{{1, 0}}));
    EXPECT_TRUE(second.changes.empty());
}

}  // namespace
}  // namespace SorvGame
