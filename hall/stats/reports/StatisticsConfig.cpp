#include "hall/stats/reports/StatisticsConfig.h"

#include <algorithm>
#include <random>

#include "hall/platform/device/SystemAPI.h"
#include "hall/platform/files/XMLParser.h"
#include "hall/platform/text/Address.h"

namespace SorvGame {
namespace {

constexpr int kMostEntries = 20;
constexpr std::uint16_t kUsualPort = 443;

std::vector<std::string> readTexts(CTXMLParser& xml, std::string_view list, std::string_view item) {
    std::vector<std::string> texts;
    if (!xml.FindElem(list) || !xml.IntoElem()) return texts;
    for (int i = 0; i < kMostEntries && xml.FindElem(item); ++i) texts.push_back(xml.GetData().value_or(""));
    xml.OutOfElem();
    return texts;
}

template <class T>
const T& any(const std::vector<T>& entries) {
    return entries[std::random_device()() % entries.size()];
}

}  // namespace

StatisticsSettings& GetStatisticsSettings() {
    static StatisticsSettings settings;
    return settings;
}

StatisticsConfig::StatisticsConfig(std::int16_t gameId) {
    const std::string folder = GetSystemFactoryInstance()->GetSystemAPI()->GetSaveFilePath();
    CTXMLParser xml;
    if (xml.Load(folder + "/" + std::to_string(gameId) + ".xml") && xml.FindElem("TAMBO") && xml.IntoElem()) {
        if (xml.FindElem("billsvrlist") && xml.IntoElem()) {
            for (const std::string& port : readTexts(xml, "ports", "port")) {
                const int number = std::atoi(port.c_str());
                if (number >= 0 && number <= UINT16_MAX) ports_.push_back(number ? number : kUsualPort);
            }
            hosts_ = readTexts(xml, "ips", "ip");
            std::erase_if(hosts_, [](const std::string& host) { return sdk_inet_addr(host) == 0; });
            xml.OutOfElem();
        }
        xml.ResetMainPos();
        if (xml.FindElem("statistic") && xml.IntoElem())
            while (xml.FindElem("ReportID"))
                reports_.push_back(std::atoi(xml.GetAttrib("id").value_or("").c_str()));
    }
    if (!hosts_.empty() && !ports_.empty()) return;
    const auto& settings = GetStatisticsSettings();
    hosts_ = {settings.server.host};
    ports_ = {settings.server.port};
    if (reports_.empty()) reports_ = settings.reports;
}

bool StatisticsConfig::wants(std::int32_t reportId) const {
    return std::ranges::count(reports_, reportId) > 0;
}

std::optional<ServerAddress> StatisticsConfig::pickServer() const {
    const std::string& host = any(hosts_);
    return host.empty() ? std::nullopt : std::optional(ServerAddress{host, any(ports_)});
}

}  // namespace SorvGame
