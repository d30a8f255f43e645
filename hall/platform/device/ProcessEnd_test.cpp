#include <gtest/gtest.h>

#include "hall/platform/adapters/IAdapterFactory.h"
#include "hall/platform/adapters/ZKGAndroidApnManager.h"
#include "hall/platform/device/ApnAdapter.h"
#include "host/Host.h"

namespace {

void callAsThePhoneDoes() {
    constexpr std::string_view kFolders = "com/varnok/zgame/dir/ZKGDir",
                               kNetwork = "com/varnok/zgame/apn/NetworkTypeTranlate";
    host::deliver(kFolders, "setAppPath", "/app/of/a/phone/with/a/long/name/");
    host::deliver(kFolders, "notifySDState", true);
    host::deliver(kNetwork, "onNetworkInfoChange", 1, 2);
    host::deliver(kNetwork, "onPingResult", true);
    host::deliver("com/zankgame/SorvSDK/ApnHelper", "ChangeNetworkInfo", 8);
    host::deliver("com/varnok/zgame/timer/ZKGTimer", "onTimeoutEvent", 1);
}

// The phone's threads live on while the process ends.
TEST(ProcessEnd, ThePhoneMayStillCall) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // in a process that hasn't made anything yet
    EXPECT_EXIT(
        {
            std::atexit(callAsThePhoneDoes);  // after whatever is made from here on has been destroyed
            const auto folders = ZKGPlatform::CreateAdapterFactory()->CreateDirAdapter();
            const auto timer = ZKGPlatform::CreateAdapterFactory()->CreateTimerAdapter();
            timer->Start(1000);
            SorvGame::CreateApnAdapter();
            ZKGPlatform::ZKGAndroidApnManager::g();
            callAsThePhoneDoes();
            std::exit(0);
        },
        testing::ExitedWithCode(0), "");
}

}  // namespace
