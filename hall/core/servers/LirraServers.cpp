/*
 * Reads the address groups from the configuration and draws one address at random for a player's
 * network. Reading drops the groups of an earlier read even when it fails, while the domain stays
 * unless a new one is found. Picking turns to group 0 when the network has no addresses of its
 * own.
 */
#include "hall/core/servers/LirraServers.h"

#include <algorithm>
#include <cstdlib>
#include <random>

#include "hall/platform/files/XMLParser.h"

namespace SorvGame {
namespace {

long number(const CTXMLParser& xml, std::string_view name) {
    return std::strtol(xml.GetAttrib(name).value_or("").c_str(), nullptr, 10);
}

ServerAddress address(const CTXMLParser& xml) {
    return {xml.GetAttrib("ip").value_or(""), static_cast<std::uint16_t>(number(xml, "port"))};
}

}  // namespace

bool LirraServers::read(CTXMLParser& xml) {
    groups_.clear();
    if (!xml.IntoElem()) return false;
    if (xml.FindElem("LirraURL")) domain_ = address(xml);
    while (xml.FindElem("SvrGroup")) {
        auto& group = groups_[number(xml, "svrtype")];
        if (!xml.IntoElem()) continue;
        while (xml.FindElem("SvrInfo")) group.push_back({address(xml), xml.GetAttrib("isDomian") == "true"});
        xml.OutOfElem();
    }
    xml.OutOfElem();
    return !groups_[0].empty();
}

std::optional<ServerAddress> LirraServers::pick(int netWorkType, std::span<const ServerAddress> tried) const {
    auto group = groups_.find(netWorkType);
    if (group == groups_.end() || group->second.empty()) group = groups_.find(0);
    if (group == groups_.end() || group->second.empty()) return std::nullopt;
    std::vector<Entry> fresh = group->second;
    std::erase_if(fresh,
                  [tried](const Entry& entry) { return std::ranges::count(tried, entry.address) > 0; });
    // When all were tried, only the last one is barred: after A and then B, A comes again. If that
    // leaves none either, as with a single address, the next round bars none.
    if (fresh.empty()) return pick(netWorkType, tried.last(tried.size() > 1 ? 1 : 0));
    static std::minstd_rand random{std::random_device{}()};
    const Entry& entry = fresh[random() % fresh.size()];
    // A domain entry takes part in the draw like the others, and sends the player to the domain
    // when it is drawn.
    return entry.isDomain ? std::nullopt : std::optional(entry.address);
}

}  // namespace SorvGame
