/*
 * Runs the servers inside the program and points the hall's web and room settings at them. A
 * repeating tick moves them on, and the destructor sets settings, HTTP and host back to their
 * defaults.
 */
#include "app/LocalPlay.h"

#include "engine/assets/Files.h"
#include "engine/loop/Ticker.h"
#include "engine/media/Http.h"
#include "hall/core/servers/ServerSettings.h"
#include "hall/web/WebSettings.h"
#include "host/FunctionTable.h"

namespace app {
namespace {

constexpr std::string_view kHelper = "com/zankgame/SorvSDK/SorvHelper";

// The hall saves where the game does.
void startPhone(const std::string& folder) {
    const auto phone = host::desktop({});
    for (const char* name : {"GetSaveFilePath", "GetRootPath"})
        phone->add(kHelper, name, [folder] { return folder; });
    host::use(phone);
}

}  // namespace

LocalPlay::LocalPlay() {
    using localserver::LocalServer;
    std::string folder = engine::files().writable();
    // The writable folder ends with a slash, which goes here because one is added again before the
    // certificate's name.
    folder.pop_back();
    startPhone(folder);
    server_.install(folder);

    auto& web = SorvGame::GetWebSettings();
    web.productionBase = web.testBase = server_.web.address();
    web.trustedCertificates = folder + "/" + LocalServer::kCertificate;
    auto& rooms = SorvGame::GetServerSettings();
    rooms.roomHosts.fill("127.0.0.1");
    rooms.roomPort = server_.rooms.frames.port();
    engine::recordHttp().answer("Common_QueryConfig", 200, "{}");  // no feature is switched on

    engine::ticker().every(this, "Update", 0, [this](float elapsed) {
        server_.Update(std::chrono::milliseconds(0));
        // The ticker counts in seconds, the rooms in whole milliseconds: 0.016 becomes 16, rounded
        // rather than cut.
        server_.rooms.advance(std::chrono::milliseconds(std::lround(elapsed * 1000)));
    });
}

LocalPlay::~LocalPlay() {
    SorvGame::GetWebSettings() = {};
    SorvGame::GetServerSettings() = {};
    engine::useHttp(nullptr);
    host::use(nullptr);
}

}  // namespace app
