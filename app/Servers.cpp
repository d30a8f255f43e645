/*
 * Reads a JSON file and turns web, rooms, statistics, updates, payment, logs and monitor to the
 * servers that it names. Only "web" is required; paths such as /pay and /monitor are added to it.
 * What is set is global, and nothing is touched when the file can't be used. useRealServers puts
 * the defaults back.
 */
#include "app/Servers.h"

#include "app/MonitorReport.h"
#include "base/WholeFile.h"
#include "engine/assets/Files.h"
#include "engine/media/Http.h"
#include "game/models/web/Services.h"
#include "game/update/VersionUpdate.h"
#include "hall/core/servers/ServerSettings.h"
#include "hall/logger/LoggerSettings.h"
#include "hall/stats/reports/StatisticsConfig.h"
#include "hall/web/WebJson.h"
#include "hall/web/WebSettings.h"
#include "sdk/local/LocalSdk.h"

namespace app {
namespace {

// The name is a prefix: "room" reads roomHost and roomPort. What is missing becomes an empty host
// and port 0.
SorvGame::ServerAddress serverOf(const Json::Value& settings, const std::string& server) {
    return {SorvGame::jsonText(settings, (server + "Host").c_str()).value_or(""),
            std::uint16_t(SorvGame::jsonUnsigned(settings, (server + "Port").c_str()).value_or(0))};
}

// Whoever pays gets what he bought from these servers.
void payAtServers(const std::string& address) {
    payAt([address](const auto& payer, const LocalOrder& what, auto answer) {
        // Static, so that the owner named in the request outlasts this call, which returns before
        // the reply is there.
        static engine::Ref till;
        Json::Value order;
        order["openid"] = payer.openid;
        order["token"] = payer.tokens.empty() ? "" : payer.tokens.front().value;
        order["platform"] = int(payer.platform);
        order["diamonds"] = what.diamonds;
        order["service"] = what.service;
        engine::http().send(
            {.method = engine::HttpRequest::Post, .url = address + "/pay", .body = order.toStyledString()},
            &till, [answer](const engine::HttpResponse& reply) {
                const auto told = SorvGame::readJsonObject(reply.body);
                // Only a JSON object whose "ret" is 0 counts as paid; an unreadable body or a
                // missing "ret" does not.
                answer(told && (*told)["ret"] == 0);
            });
    });
}

}  // namespace

bool useServers(const std::filesystem::path& file) {
    // A file that can't be read is treated as empty text, so it ends in false just as one without
    // "web" does.
    const auto settings = SorvGame::readJsonObject(base::readFile(file).value_or(""));
    const auto address = settings ? SorvGame::jsonText(*settings, "web") : std::nullopt;
    if (!address) return false;
    // Made absolute first, because a bare file name has an empty parent path.
    const auto folder = std::filesystem::absolute(file).parent_path();
    const auto certificates = SorvGame::jsonText(*settings, "certificates");

    auto& web = SorvGame::GetWebSettings();
    web.productionBase = web.testBase = *address;
    // Relative to the settings file, not to the working directory: "ca.pem" named by
    // /srv/servers.json is /srv/ca.pem. An absolute path stays as it is.
    if (certificates) web.trustedCertificates = folder / *certificates;
    auto& servers = SorvGame::GetServerSettings();
    servers.zankDomain = servers.lurviDomain = serverOf(*settings, "community");
    const auto room = serverOf(*settings, "room");
    servers.roomHosts.fill(room.host);
    servers.roomPort = room.port;
    servers.gatewayHost = SorvGame::jsonText(*settings, "gatewayHost").value_or("");
    auto& statistics = SorvGame::GetStatisticsSettings();
    statistics.server = serverOf(*settings, "statistics");
    // Emptied first, or a second call would add its kinds to those of the first. Entries that are
    // no integers are skipped.
    statistics.reports.clear();
    for (const Json::Value& kind : (*settings)["statistics"])
        if (kind.isInt()) statistics.reports.push_back(kind.asInt());

    engine::files().addSearchPathInFront(folder.string());
    // Has to follow the settings above, since it takes the certificates from there.
    engine::useHttp(engine::makeWeb({}, web.trustedCertificates.string()));
    game::useServiceHost(*address);
    sendFeedbackTo(*address + "/feedback");
    game::useUpdateServer(SorvGame::jsonText(*settings, "updates").value_or(""));
    payAtServers(*address);

    auto& logger = ZKGLoggerSystem::GetLoggerSettings();
    const auto logServer = serverOf(*settings, "logServer");
    logger.uploadAddress = *address + "/reportfile.php";
    logger.trustedCertificates = web.trustedCertificates;
    logger.serverHost = logServer.host;
    logger.serverPort = logServer.port;
    // Follows useHttp, so that the records go out through the client made above.
    reportRequestsTo(*address + "/monitor");
    return true;
}

void useRealServers() {
    SorvGame::GetWebSettings() = {};
    SorvGame::GetServerSettings() = {};
    SorvGame::GetStatisticsSettings() = {};
    engine::useHttp(nullptr);
    game::useServiceHost({});
    sendFeedbackTo({});
    game::useUpdateServer({});
    payAt({});
    ZKGLoggerSystem::GetLoggerSettings() = {};
    // An empty address stops the monitor and takes its backend out, if one was installed.
    reportRequestsTo({});
}

}  // namespace app
