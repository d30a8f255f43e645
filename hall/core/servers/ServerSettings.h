// Where the hall looks for its servers, as long as no server list says otherwise. The program changes it before
// it starts the hall:
//
//     GetServerSettings().roomPort = server.port();
//     GetServerSettings().roomHosts.fill("127.0.0.1");
//
// Assign {} for the built-in ones. The web services have settings of their own (hall/web/WebSettings.h).
#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace SorvGame {

struct ServerAddress {
    std::string host{};
    std::uint16_t port = 0;
    bool operator==(const ServerAddress&) const = default;
};

struct ServerSettings {
    // By server type: test, normal, Android, preview.
    std::array<std::string, 4> roomHosts{"room-dev.zozuv.example", "room-test.zozuv.example",
                                         "room.zozuv.example", "room-preview.zozuv.example"};
    std::uint16_t roomPort = 8000;
    std::string gatewayHost = "gateway.zozuv.example";  // the name by which a room server is asked for there

    // The community server's own name, for accounts of the first and of the second messaging service.
    ServerAddress zankDomain{"lirra-dev.zozuv.example", 8000};
    ServerAddress lurviDomain{"lirra-test.zozuv.example", 8000};
};

ServerSettings& GetServerSettings();

}  // namespace SorvGame
