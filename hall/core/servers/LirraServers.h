// The addresses of the community server for one family of accounts. The hall configuration lists them in groups,
// one for each kind of network; group 0 serves all networks without a group of their own.
//
//     <Lirra>
//       <LirraURL ip="lirra.example" port="8000"/>
//       <SvrGroup svrtype="0"><SvrInfo ip="10.0.0.1" port="443" isDomian="false"/></SvrGroup>
//     </Lirra>
#pragma once

#include <map>
#include <optional>
#include <span>
#include <vector>

#include "hall/core/servers/ServerSettings.h"

namespace SorvGame {

class CTXMLParser;

class LirraServers {
public:
    explicit LirraServers(ServerAddress domain) : domain_(std::move(domain)) {}

    // The main node of `xml` is a "Lirra" element. False when group 0 is empty.
    bool read(CTXMLParser& xml);

    // Any of the addresses for players on this network, though none that was tried lately while there is another. None: they
    // go to the domain.
    std::optional<ServerAddress> pick(int netWorkType, std::span<const ServerAddress> tried = {}) const;
    const ServerAddress& domain() const { return domain_; }

private:
    struct Entry {
        ServerAddress address;
        bool isDomain;
    };

    std::map<int, std::vector<Entry>> groups_;
    ServerAddress domain_;
};

}  // namespace SorvGame
