/*
 * Drives the logger's link against a small server run as a Python program, and once with no server
 * at all. The fixture is itself the observer: it supplies the hello to send and writes what comes
 * back into heard. Timers run on a manual clock, so the tests decide when the next hello is due,
 * while calls of system.Process() drive the connections.
 */
#include "hall/logger/network/ZKGLoggerNetwork.h"

#include <gtest/gtest.h>

#include "hall/core/TestWait.h"
#include "hall/core/timers/ManualTimerManager.h"
#include "hall/logger/LoggerSettings.h"
#include "hall/platform/system/ZKGSystem.h"

namespace ZKGLoggerSystem {
namespace {

using namespace std::chrono_literals;

struct LoggerNetworkTest : testing::Test, ILoggerNetworkObserver {
    LoggerNetworkTest() { SorvGame::SetTimerManager(&timers); }
    ~LoggerNetworkTest() override {
        // The link shuts while the manual timers are still in place. The members are destroyed
        // only after this body, when the timer manager has already been taken away.
        network.Shutdown();
        SorvGame::SetTimerManager(nullptr);
        GetLoggerSettings() = {};
    }

    LogHello GetLogHello() const override {
        return {.since = 11, .bytesWritten = 22, .level = 3, .digest = {0xAB}, .interval = 10s};
    }
    void OnLogHelloResp(std::uint32_t start, std::uint32_t end, std::uint32_t size,
                        const ZKGLoggerConfig::Digest& digest, std::string_view document) override {
        heard += std::to_string(start) + " " + std::to_string(end) + " " + std::to_string(size) + " " +
                 std::to_string(digest[15]) + " " + std::string(document);
    }

    SorvGame::ManualTimerManager timers;
    ZKGPlatform::ZKGSystem system;
    ZKGLoggerNetwork network{*this, EConnType::Lasting, 87};
    std::string heard;
};

TEST_F(LoggerNetworkTest, UnderstandsAServerThatKnowsTheKeyAndNobodyElse) {
    const std::unique_ptr<FILE, int (*)(FILE*)> server(
        popen("python3 hall/logger/network/ZKGLoggerNetwork_test.py", "r"), pclose);
    // Waits for the server's next line and keeps its line break. At the end of the output the text
    // is empty.
    const auto line = [&] {
        char text[1000] = {};
        return std::string(std::fgets(text, sizeof text, server.get()) ? text : "");
    };
    GetLoggerSettings().serverHost = "127.0.0.1";
    // The server's first line is its port, so it must be read before the first hello.
    GetLoggerSettings().serverPort = std::uint16_t(std::stoi(line()));
    network.SetAccount(10001, "0123456789", 1);
    EXPECT_TRUE(network.SayLogHello());
    EXPECT_TRUE(hall::waitFor([&] { return !heard.empty(); }, [&] { system.Process(); }));
    EXPECT_EQ(heard, "100 200 300 15 <c/>");

    timers.advance(10s);  // says hello again
    const std::string digest = "ab" + std::string(30, '0');
    // Account type 1 gives the -3, and the digest is 0xAB followed by fifteen zero bytes.
    EXPECT_EQ(line(), "184 1 -3 10001 1 87 64 16777216 " + digest + " 0123456789 11 22 3\n");
    EXPECT_EQ(line(), "184 2 -3 10001 1 87 64 16777216 " + digest + " 0123456789 11 22 3\n");
    const auto isClosed = [&] { return system.GetConnectionPool().GetFreeConnection() != nullptr; };
    EXPECT_TRUE(hall::waitFor(isClosed, [&] { system.Process(); }));
    // Gives a late answer time to arrive: heard must still hold just the first one.
    for (int i = 0; i < 1000; ++i) system.Process();
    EXPECT_EQ(heard, "100 200 300 15 <c/>");
    network.Shutdown();
    EXPECT_EQ(line(), "closed\n");
}

// No server is set here, as the fixture puts the settings back after each test.
TEST_F(LoggerNetworkTest, WithoutAServerThereIsNoLink) {
    network.SetAccount(10001, "abc", 2);
    EXPECT_FALSE(network.SayLogHello());
    EXPECT_EQ(system.GetConnectionPool().GetFreeConnection()->GetState(),
              ZKGPlatform::ZKGTcpConnection::State::Idle);
}

}  // namespace
}  // namespace ZKGLoggerSystem
