/*
 * Feeds server lists to MainServers as text and checks the order of the attempts, the limits, and
 * what missing entries do. The helpers put a list together and write five attempts as one string,
 * such as "1:443 1:80", with the last number of the address and the port.
 */
#include "hall/core/servers/MainServers.h"

#include "hall/platform/files/ConfigParser.h"

namespace SorvGame {
namespace {

MainServers read(const std::string& ports, const std::string& servers) {
    NTMConfig list;
    // The count is far above the sections that follow, so each list here runs into the limit on
    // servers.
    EXPECT_TRUE(list.OpenText("[AppInfo]\nServerNum=2000000000\n" + ports + servers));
    MainServers read;
    read.read(list);
    return read;
}

std::string server(int section, int id, const std::string& levels) {
    return "[Server" + std::to_string(section) + "]\nServerID=" + std::to_string(id) + "\n" + levels;
}

// Where five attempts go.
std::string attempts(const _tagServerNode2* server) {
    std::string targets;
    for (int attempt = 0; server && attempt < 5; ++attempt)
        if (const auto target = MainServers::QueryMainSvrInfoByNetworkEx(*server, attempt))
            targets += std::to_string(target->ip >> 24) + ":" + std::to_string(target->port) + " ";
    return targets;
}

TEST(MainServers, AttemptsGoThroughAllPortsOfAllAddresses) {
    const std::string two = server(0, 7, "LevelNum=2\nIPLevel0=10.0.0.1;\nIPLevel1=10.0.0.2;10.0.0.3\n");
    const std::pair<const char*, const char*> cases[] = {
        {"", "1:443 1:80 2:443 2:80 1:443 "},
        {"port=443;80;8000\n", "1:443 1:80 2:443 2:80 1:443 "},  // the last one isn't closed
        {"port=1;2;3;4;5;6;7;8;9;\n", "1:1 1:2 1:3 1:4 1:5 "},
        {"port=;443;\n", ""},
    };
    for (const auto& [ports, expected] : cases)
        EXPECT_EQ(attempts(read(ports, two).GetSvrDetailBySvrID2(7)), expected) << ports;
}

TEST(MainServers, KeepToTheirRoom) {
    std::string level;
    // 15 addresses from the first level leave room for one from the second. The later section for
    // server 7 has none and must not replace the first.
    for (int i = 0; i < 15; ++i) level += "10.0.0.1;";
    MainServers servers =
        read("", server(0, 7, "LevelNum=3\nIPLevel0=" + level + "\nIPLevel1=" + level + "\n") +
                     server(1, 8, "LevelNum=-1\nIPLevel0=10.0.0.1;\n") + server(2, 7, "LevelNum=0\n"));
    EXPECT_EQ(servers.GetSvrDetailBySvrID2(7)->addresses.size(), 16u);
    EXPECT_EQ(attempts(servers.GetSvrDetailBySvrID2(8)), "");
    EXPECT_EQ(servers.GetSvrDetailBySvrID2(10), nullptr);
}

TEST(MainServers, WhatASectionLacksHidesNoOther) {
    // Section 0 has no ID and gets -1. The absent sections 1 and 3 get it too, but come later and
    // don't displace it. Server 8 lacks IPLevel0, and its next level still counts.
    MainServers servers = read("", "[Server0]\nLevelNum=1\nIPLevel0=10.0.0.1;\n" + server(2, 7, "") +
                                       server(4, 8, "LevelNum=2000000000\nIPLevel1=10.0.0.3;\n"));
    EXPECT_EQ(attempts(servers.GetSvrDetailBySvrID2(-1)), "1:443 1:80 1:443 1:80 1:443 ");
    ASSERT_TRUE(servers.GetSvrDetailBySvrID2(7));
    EXPECT_EQ(attempts(servers.GetSvrDetailBySvrID2(7)), "");
    EXPECT_EQ(attempts(servers.GetSvrDetailBySvrID2(8)), "3:443 3:80 3:443 3:80 3:443 ");
}

TEST(MainServers, AnAddressIsTriedOnceUntilAllAreForgotten) {
    MainServers servers = read("", server(0, 7, "LevelNum=1\nIPLevel0=10.0.0.1;10.0.0.2;\n"));
    auto& addresses = servers.GetSvrDetailBySvrID2(7)->addresses;
    const auto next = [&] {
        return MainServers::QueryMainSvrInfoByNetwork2(*servers.GetSvrDetailBySvrID2(7))->ip >> 24;
    };
    EXPECT_EQ(next(), 1u);
    addresses[0].tried = true;
    EXPECT_EQ(next(), 2u);
    addresses[1].tried = true;
    EXPECT_EQ(next(), 1u);
    // Only the second address is marked now, so next() gives 1 with or without the reset, and the
    // mark itself has to show that it went.
    addresses[0].tried = false;
    servers.ResetMainSvrIPRetry(7);
    EXPECT_EQ(next(), 1u);
    EXPECT_FALSE(addresses[1].tried);
}

}  // namespace
}  // namespace SorvGame
