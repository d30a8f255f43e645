#include "hall/platform/device/ZKGApnManager.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "hall/platform/device/ApnService.h"
#include "hall/platform/device/ZKGDeviceInfo.h"
#include "hall/platform/files/TestFile.h"
#include "host/FunctionTable.h"

namespace ZKGPlatform {
namespace {

constexpr std::string_view network = "com/varnok/zgame/apn/NetworkTypeTranlate";

struct Observer : IApnObserver {
    explicit Observer(ZKGApnManager& manager) : manager(manager) { manager.AddObserver(this); }
    void OnNetworkChanged(int last, int current) override {
        changes.emplace_back(last, current);
        if (current == 3) manager.RemoveObserver(this);
    }
    ZKGApnManager& manager;
    std::vector<std::pair<int, int>> changes;
};

TEST(ZKGApnManager, PassesOnEveryReport) {
    ZKGApnManager manager;
    Observer observer(manager), other(manager);
    for (const int type : {1, 1, 3, 0}) host::deliver(network, "onNetworkInfoChange", type, 0);
    EXPECT_EQ(observer.changes, (std::vector<std::pair<int, int>>{{0, 1}, {1, 1}, {1, 3}}));
    EXPECT_EQ(other.changes, observer.changes);
}

TEST(ZKGApnManager, PingsAreAnsweredByTheJavaSideOrFailAtOnce) {
    struct Result : IApnAdapterObserver {
        void OnApnChanged(int, int) override {}
        void OnPingResult(bool ok) override { results.push_back(ok); }
        std::vector<bool> results;
    } result;
    const auto adapter = CreateAdapterFactory()->CreateApnAdapter();
    adapter->SetObserver(&result);
    EXPECT_TRUE(adapter->PingRoutes("www.example.com"));
    EXPECT_EQ(result.results, std::vector{false});

    auto java = std::make_shared<host::FunctionTable>();
    std::string pinged;
    java->add(network, "pingRoute", [&](const std::string& address) { pinged = address; });
    host::use(java);
    adapter->PingRoutes("www.example.com");
    EXPECT_EQ(pinged, "www.example.com");
    EXPECT_EQ(result.results.size(), 1u);
    host::deliver(network, "onPingResult", true);
    EXPECT_EQ(result.results, (std::vector{false, true}));
    host::use(nullptr);
}

TEST(ZKGApnManager, GoesWhenAReportIsThrough) {
    struct Slow : IApnObserver {
        void OnNetworkChanged(int, int) override {
            isIn = true;
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
            isOut = true;
        }
        std::atomic<bool> isIn = false, isOut = false;
    } slow;
    auto manager = std::make_unique<ZKGApnManager>();
    manager->AddObserver(&slow);
    std::thread java([] { host::deliver(network, "onNetworkInfoChange", 1, 0); });
    while (!slow.isIn) std::this_thread::yield();
    manager.reset();
    EXPECT_TRUE(slow.isOut);
    java.join();
}

TEST(ZKGApnManager, NamesWhatTheJavaSideAnswers) {
    const ZKGApnManager manager;
    EXPECT_EQ(manager.GetApnTypeString(), "Unknown");
    EXPECT_EQ(manager.GetCarrier(), 0);
    EXPECT_EQ(ZKGDeviceInfo().getSoftwareVersionValue(), 1u << 24);

    const struct {
        int answer;
        const char *type, *carrier;
    } cases[] = {{2, "2G", "China Unicom"},
                 {4, "4G", "China Tietong"},
                 {9, "Unknown", "Unknown"},
                 {-1, "Unknown", "Unknown"}};
    auto java = std::make_shared<host::FunctionTable>();
    host::use(java);
    for (const auto& [answer, type, carrier] : cases) {
        java->add(network, "getAPNType", [answer = answer] { return std::int32_t(answer); });
        java->add(network, "getCarrierType", [answer = answer] { return std::int32_t(answer); });
        EXPECT_EQ(manager.GetApnTypeString(), type) << answer;
        EXPECT_EQ(manager.GetCarrierString(), carrier) << answer;
    }
    host::use(nullptr);
}

TEST(ZKGApnManager, AgreesWithTheHallsService) {
    host::use(host::desktop({.folder = TestFile("desktop")}));
    auto& service = *SorvGame::GetApnServiceInstance();
    service.Startup();
    EXPECT_EQ(service.GetApnTypeStr(), "Wifi");
    EXPECT_EQ(ZKGApnManager().GetApnTypeString(), "Wifi");
    service.Shutdown();
    host::use(nullptr);
}

}  // namespace
}  // namespace ZKGPlatform
