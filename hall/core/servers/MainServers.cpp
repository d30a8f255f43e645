/*
 * Turns the server list into a map from server number to addresses, and answers which address and
 * port to try next. A caller goes through a server's addresses either by an attempt number that he
 * counts up, or by the tried marks, which he sets and ResetMainSvrIPRetry clears. The queries
 * themselves mark nothing, so without the caller's part they repeat their answer.
 */
#include "hall/core/servers/MainServers.h"

#include <algorithm>
#include <cstdlib>

#include "hall/log/Log.h"
#include "hall/platform/files/ConfigParser.h"
#include "hall/platform/text/Address.h"

namespace SorvGame {
namespace {

constexpr std::size_t kMostPorts = 8, kMostAddresses = 16;
constexpr int kMostServers = 1000, kMostLevels = 100;  // whatever the list says that it has

// Each item ends with a ";". What stands behind the last one, or behind an empty item, doesn't count.
std::vector<std::string> itemsOf(std::string_view list, std::size_t most) {
    std::vector<std::string> items;
    // "443;80;8000" gives 443 and 80, and ";443;" gives nothing.
    for (auto end = list.find(';'); end != list.npos && end > 0 && items.size() < most;
         end = list.find(';')) {
        items.emplace_back(list.substr(0, end));
        list.remove_prefix(end + 1);
    }
    return items;
}

std::vector<std::uint16_t> portsOf(const NTMConfig& list) {
    std::string text;
    // The default is for a list without a port entry. An entry that yields no items leaves the
    // servers without ports, and then no attempt has a target.
    if (!list.GetString("AppInfo", "port", text, "")) return {443, 80};
    std::vector<std::uint16_t> ports;
    for (const std::string& port : itemsOf(text, kMostPorts))
        ports.push_back(static_cast<std::uint16_t>(std::atoi(port.c_str())));
    return ports;
}

}  // namespace

void MainServers::read(const NTMConfig& list) {
    const auto ports = portsOf(list);
    int count = 0;
    list.GetInteger("AppInfo", "ServerNum", count, 0);
    servers_.clear();
    // A number without a section still makes a server: its ID and level count fall back to -1, so
    // it stands under -1 without addresses, unless that place is taken.
    for (int i = 0; i < std::min(count, kMostServers); ++i) {
        const std::string section = "Server" + std::to_string(i);
        int id = 0, levels = 0;
        list.GetInteger(section, "ServerID", id, -1);
        list.GetInteger(section, "LevelNum", levels, -1);
        _tagServerNode2 server{.ServerID = static_cast<std::int16_t>(id)};
        std::string level;
        for (int l = 0; l < std::min(levels, kMostLevels); ++l) {
            list.GetString(section, "IPLevel" + std::to_string(l), level, "");
            // The limit is for the whole server: when one level has brought 15 addresses, the next
            // can add one, and at 16 no more are taken.
            for (const std::string& ip : itemsOf(level, kMostAddresses - server.addresses.size()))
                server.addresses.push_back({sdk_inet_addr(ip), ports});
        }
        servers_.emplace(server.ServerID, std::move(server));  // the first of two with one number stays
    }
}

// The pointer leads into the map, so the next read() makes it invalid.
_tagServerNode2* MainServers::GetSvrDetailBySvrID2(std::int16_t server) {
    const auto known = servers_.find(server);
    return known == servers_.end() ? nullptr : &known->second;
}

void MainServers::ResetMainSvrIPRetry(std::int16_t server) {
    if (auto* known = GetSvrDetailBySvrID2(server))
        for (MainSvrAddress& address : known->addresses) address.tried = false;
}

std::optional<MainServers::Target> MainServers::QueryMainSvrInfoByNetworkEx(const _tagServerNode2& server,
                                                                            int attempt) {
    // read() gives all addresses of a server the same ports, so the first one's count serves for
    // all. With a count of 0 the code below would divide by zero.
    if (attempt < 0 || server.addresses.empty() || server.addresses[0].ports.empty()) return std::nullopt;
    const std::size_t ports = server.addresses[0].ports.size();
    // With 2 ports and 3 addresses, attempt 3 goes to address 1 and port 1, attempt 4 to address 2
    // and port 0, and attempt 6 starts over.
    const std::size_t ipIndex = attempt / ports % server.addresses.size(), portIndex = attempt % ports;
    hall::log(hall::LogLevel::Trace, "Servers",
              "ipIndex:" + std::to_string(ipIndex) + " portIndex:" + std::to_string(portIndex));
    const MainSvrAddress& address = server.addresses[ipIndex];
    return Target{address.ip, address.ports[portIndex]};
}

const MainSvrAddress* MainServers::QueryMainSvrInfoByNetwork2(const _tagServerNode2& server) {
    if (server.addresses.empty()) return nullptr;
    const auto fresh = std::ranges::find(server.addresses, false, &MainSvrAddress::tried);
    return fresh == server.addresses.end() ? &server.addresses[0] : &*fresh;
}

std::optional<MainSvrAddress> MainServers::QueryMainSvrInfoByNetwork(const _tagServerNode& server,
                                                                     int netWorkType) {
    constexpr std::size_t kByNetwork[] = {0, 0, 4, 3, 0, 1};
    if (server.ips.empty() || server.ports.empty()) return std::nullopt;
    const bool isKnown = netWorkType >= 0 && std::cmp_less(netWorkType, std::size(kByNetwork));
    const std::size_t index = isKnown ? kByNetwork[netWorkType] : 0;
    // An index past the end becomes 0: network 2 asks for index 4, and a server with three
    // addresses gives its first.
    return MainSvrAddress{server.ips[index < server.ips.size() ? index : 0], server.ports};
}

}  // namespace SorvGame
