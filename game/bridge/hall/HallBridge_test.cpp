// What the game asks for at the table, as the hall passes it on to the room.
#include "game/bridge/hall/HallBridge.h"

#include <gmock/gmock.h>

#include "game/bridge/HallRecords.h"
#include "hall/log/Log.h"
#include "hall/logger/testing/OwnLog.h"
#include "hall/platform/files/TestFile.h"
#include "hall/platform/text/Hex.h"
#include "hall/protocol/GameProxyImp.h"

namespace game {
namespace {

using SorvGame::BytesView;

struct HallBridgeTest : testing::Test, SorvGame::IGameProxyEvent {
    HallBridgeTest() {
        bridge.OnZelSDKMessage({CS_TAMBOHALL_INIT, TCMD_INIT{87}});
        gameEvents = SorvGame::GetTamboHallInstance()->part<SorvGame::CGameProxyImp>().AddEventHandler(this);
    }
    void OnSendGameMessageToServer(BytesView data) override { hear("game", data); }
    void OnSendChatMessageToServer(BytesView message) override { hear("chat", message.first(18)); }
    void OnSendOtherMessageToServer(std::int32_t type, BytesView data) override {
        hear(std::to_string(type), data);
    }
    void hear(const std::string& what, BytesView data) {
        heard.push_back(what + " " + ZKGPlatform::BufferToHexString(data));
    }

    const ZKGLoggerSystem::OwnLog ownLog{TestFile("log/")};
    HallBridge bridge{[](auto...) {}};
    std::vector<std::string> heard;
    hall::Subscription gameEvents;
};

TEST_F(HallBridgeTest, PassesOnWhatIsAskedAtTheTable) {
    const std::pair<TamboHallRequestID<>, std::string> requests[] = {
        {CS_TAMBOHALL_SIT_DOWN, "189 0000"},        {CS_TAMBOHALL_READY, "1 00"},
        {CS_TAMBOHALL_START_REPLAY, "190 00"},      {CS_TAMBOHALL_STAND_UP, "29 00"},
        {CS_TAMBOHALL_RECONNECT_MAINSVR, "210 00"}, {CS_TAMBOHALL_GROUP_MEMBER_READY, "192 0000"},
    };
    for (const auto& [id, expected] : requests) {
        heard.clear();
        bridge.OnZelSDKMessage(id);
        EXPECT_THAT(heard, testing::ElementsAre(expected)) << id;
    }

    heard.clear();
    for (const std::int32_t length : {2, -1, 70'000})
        bridge.OnZelSDKMessage(
            {CS_TAMBOHALL_GAME_MSG, TCMD_SEND_GAME_MSG{.iDataLen = length, .abyData = {17, 5}}});
    EXPECT_THAT(heard, testing::ElementsAre("game 1105", "game ", testing::SizeIs(5 + 2 * 1024)));

    heard.clear();
    bridge.OnZelSDKMessage({CS_TAMBOHALL_CHAT_MSG, TCMD_SEND_CHAT_MSG{.iTableID = 1,
                                                                      .iPlayerID = 2,
                                                                      .iTalkID = 3,
                                                                      .iType = 4,
                                                                      .iDataLen = 2,
                                                                      .abyData = {0xAA, 0xBB}}});
    EXPECT_THAT(heard, testing::ElementsAre("chat 00000000"
                                            "0100"
                                            "0200"
                                            "0400"
                                            "0300"
                                            "0200"
                                            "aabb0000"));
}

TEST_F(HallBridgeTest, TheLogIsWrittenBeforeTheAppIsPutAway) {
    hall::log(hall::LogLevel::Info, "GAME", "last words");
    bridge.OnZelSDKMessage(CS_TAMBOHALL_ENTER_BACKGROUND);
    EXPECT_THAT(ZKGLoggerSystem::LogFiles::readLast(10000), testing::HasSubstr("):last words\n"));
}

}  // namespace
}  // namespace game
