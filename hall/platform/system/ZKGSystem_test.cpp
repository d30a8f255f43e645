#include "hall/platform/system/ZKGSystem.h"

#include <gtest/gtest.h>

#include "hall/platform/system/ZKGConsole.h"
#include "host/DeviceLog.h"

namespace ZKGPlatform {
namespace {

struct Answer : ITcpConnectionObserver {
    void OnTcpConnected(int result) override { code = result; }
    void OnTcpDisconnected(int) override {}
    void OnTcpRecv(int, BytesView) override {}
    void OnTcpSent(int, BytesView) override {}
    std::optional<int> code;
};

TEST(System, existsOnceAndMovesItsConnections) {
    ZKGSystem* system = ZKGSystem::CreatZKGSystemInstance();
    EXPECT_EQ(ZKGSystem::CreatZKGSystemInstance(), system);
    EXPECT_EQ(system->GetPlatform(), 3);

    Answer answer;
    ZKGTcpConnection* link = system->GetConnectionPool().GetFreeConnection();
    link->SetConnectionObserver(&answer);
    ASSERT_TRUE(link->Connect("", 0, std::chrono::milliseconds(0)));
    while (!answer.code) ZKGSystem::GetInstance()->Process();
    EXPECT_NE(answer.code, 0);
    link->SetConnectionObserver(nullptr);

    struct Pass : IRunLoopObserver {
        void OnRunLoop(std::uint32_t, std::uint64_t) override { ++count; }
        int count = 0;
    } pass;
    system->GetMainRunLoop().start(0, false, &pass);
    system->Process();
    EXPECT_EQ(pass.count, 1);
    {
        ZKGSystem own;
        EXPECT_EQ(ZKGSystem::GetInstance(), &own);
    }
    EXPECT_EQ(ZKGSystem::GetInstance(), system);
}

TEST(Console, printsOneEntryOfLimitedLength) {
    std::vector<std::string> entries;
    const auto before =
        host::printTo([&](host::Priority priority, std::string_view tag, std::string_view text) {
            EXPECT_EQ(priority, host::Priority::debug);
            EXPECT_EQ(tag, "ZGameLogSDK");
            entries.emplace_back(text);
        });
    const ZKGConsole console;
    console.Print("%d%s", 100, "%s");
    console.Print("%s", std::string(5000, 'x').c_str());
    ZKGConsole(nullptr).Print("lost");
    host::printTo(before);
    EXPECT_EQ(entries, (std::vector<std::string>{"100%s", std::string(4095, 'x')}));
}

}  // namespace
}  // namespace ZKGPlatform
