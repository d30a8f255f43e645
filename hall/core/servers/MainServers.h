// The room servers that "newsvrlist.ini" names, each with its addresses and the ports that they all have:
//
//     [AppInfo]
//     ServerNum=1
//     port=443;80;
//     [Server0]
//     ServerID=7
//     LevelNum=1
//     IPLevel0=10.0.0.1;10.0.0.2;
//
// The room link itself goes through the gateway (ServerSettings.h); the list is for those who want a server of their own.
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace SorvGame {

class NTMConfig;

struct MainSvrAddress {
    std::uint32_t ip = 0;  // its first number in the lowest byte
    std::vector<std::uint16_t> ports{};
    bool tried = false;  // for who goes through them
};

struct _tagServerNode2 {
    std::int16_t ServerID = -1;
    std::vector<MainSvrAddress> addresses{};  // at most 16
};

// A server in an older list, which has one address for each kind of network.
struct _tagServerNode {
    std::vector<std::uint16_t> ports{};
    std::vector<std::uint32_t> ips{};
};

class MainServers {
public:
    void read(const NTMConfig& list);

    _tagServerNode2* GetSvrDetailBySvrID2(std::int16_t server);  // null: the list doesn't have it
    void ResetMainSvrIPRetry(std::int16_t server);               // none of its addresses has been tried

    struct Target {
        std::uint32_t ip;
        std::uint16_t port;
    };
    // Attempts count from 0, and go through all ports of an address before the next one.
    static std::optional<Target> QueryMainSvrInfoByNetworkEx(const _tagServerNode2& server, int attempt);
    // One that has not been tried, or else the first. Null without any.
    static const MainSvrAddress* QueryMainSvrInfoByNetwork2(const _tagServerNode2& server);
    static std::optional<MainSvrAddress> QueryMainSvrInfoByNetwork(const _tagServerNode& server,
                                                                   int netWorkType);

private:
    std::map<std::int16_t, _tagServerNode2> servers_;
};

}  // namespace SorvGame
