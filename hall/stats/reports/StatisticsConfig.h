// Who wants to hear statistics, and of what. The game's configuration file ("87.xml" in the save folder) says it:
//
//     <TAMBO>
//       <billsvrlist><ports><port>443</port></ports><ips><ip>10.0.0.1</ip></ips></billsvrlist>
//       <statistic><ReportID id="20002"/><ReportID id="20003"/></statistic>
//     </TAMBO>
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "hall/core/servers/ServerSettings.h"

namespace SorvGame {

struct StatisticsSettings {
    // As long as that file names no server.
    ServerAddress server{};
    std::vector<std::int32_t> reports{};

    std::string storageKey = "ZozuvStatistics!";  // 16 bytes; what another key has written is lost
    std::int32_t hallOrigin = 1;                  // the hall's app, as the reports number it
};

StatisticsSettings& GetStatisticsSettings();  // assign {} for the built-in ones

class StatisticsConfig {
public:
    explicit StatisticsConfig(std::int16_t gameId);

    bool wants(std::int32_t reportId) const;
    std::optional<ServerAddress> pickServer() const;  // any of them

private:
    std::vector<std::string> hosts_;
    std::vector<std::uint16_t> ports_;
    std::vector<std::int32_t> reports_;
};

}  // namespace SorvGame
