/*
 * Checks GetNetWorkType on five networks, each without a hint, with hint 1 and with hint 2. Each
 * round delivers a network change as the Java side would, runs Process, and then asks three times.
 */
#include "hall/stats/NetWorkType.h"

#include <gtest/gtest.h>

#include "hall/platform/device/ApnService.h"
#include "host/Host.h"

namespace {

TEST(NetWorkType, followsTheDeviceAndThenTheServersHint) {
    constexpr int wifi = 8, mobile = 2, unicom = 16, telecom = 256, unknown = 64;  // as the Java side reports
    // Telecom and unknown are the rows that a hint can move; Wi-Fi, Mobile and Unicom must stay
    // the same in all three columns.
    const struct {
        int network;
        int withoutHint, withHint1, withHint2;
    } cases[] = {
        {wifi, 1, 1, 1}, {mobile, 3, 3, 3}, {unicom, 2, 2, 2}, {telecom, 4, 4, 5}, {unknown, 0, 4, 5},
    };
    auto& apn = *SorvGame::GetApnServiceInstance();
    apn.Startup();
    for (const auto& [network, withoutHint, withHint1, withHint2] : cases) {
        host::deliver("com/zankgame/SorvSDK/ApnHelper", "ChangeNetworkInfo", network);
        apn.Process();
        EXPECT_EQ(GetNetWorkType(), withoutHint) << network;
        SetNetworkTypeISP(1);
        EXPECT_EQ(GetNetWorkType(), withHint1) << network;
        SetNetworkTypeISP(9);  // as much as 2
        EXPECT_EQ(GetNetWorkType(), withHint2) << network;
        // The hint outlives the round, and the next one begins with the question without a hint.
        SetNetworkTypeISP(0);
    }
    apn.Shutdown();
}

}  // namespace
