#include "game/bridge/hall/HallBridge.h"

#include <gmock/gmock.h>

#include "game/bridge/HallRecords.h"
#include "hall/log/Log.h"
#include "hall/logger/LogFiles.h"
#include "hall/platform/files/TestFile.h"
#include "host/Host.h"

namespace game {
namespace {

TEST(HallBridge, TheLogIsWrittenBeforeTheAppIsPutAway) {
    HallBridge bridge([](auto...) {});
    bridge.OnZelSDKMessage({CS_TAMBOHALL_INIT, TCMD_INIT{87}});
    host::deliver("com/varnok/zgame/dir/ZKGDir", "setSDPath", TestFile("log/"));
    hall::log(hall::LogLevel::Info, "GAME", "last words");
    bridge.OnZelSDKMessage(CS_TAMBOHALL_ENTER_BACKGROUND);
    EXPECT_THAT(ZKGLoggerSystem::LogFiles::readLast(10000), testing::HasSubstr("):last words\n"));
    host::deliver("com/varnok/zgame/dir/ZKGDir", "setSDPath", "");
}

}  // namespace
}  // namespace game
