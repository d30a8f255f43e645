/*
 * Starts a hall through the bridge, logs a line and reads the log file back right after the
 * request for the background, while bridge and hall still stand.
 */
#include "game/bridge/hall/HallBridge.h"

#include <gmock/gmock.h>

#include "game/bridge/HallRecords.h"
#include "hall/log/Log.h"
#include "hall/logger/testing/OwnLog.h"
#include "hall/platform/files/TestFile.h"

namespace game {
namespace {

TEST(HallBridge, TheLogIsWrittenBeforeTheAppIsPutAway) {
    // Stands before the bridge, so it is destroyed after it.
    const ZKGLoggerSystem::OwnLog ownLog{TestFile("log/")};
    HallBridge bridge([](auto...) {});
    bridge.OnZelSDKMessage({CS_TAMBOHALL_INIT, TCMD_INIT{87}});
    hall::log(hall::LogLevel::Info, "GAME", "last words");
    bridge.OnZelSDKMessage(CS_TAMBOHALL_ENTER_BACKGROUND);
    EXPECT_THAT(ZKGLoggerSystem::LogFiles::readLast(10000), testing::HasSubstr("):last words\n"));
}

}  // namespace
}  // namespace game
