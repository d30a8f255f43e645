/*
 * Puts the update screen into the states that a picture is wanted of. An entry adds a node with
 * its own local server to the scene and then opens the screen, whose VersionUpdate finds that
 * server through the address set by useUpdateServer. The node must be there first, because the
 * address is read when the update is constructed. It also changes global settings for as long as
 * it lives and puts them back when the scene goes.
 */
#include <fstream>

#include "base/WholeFile.h"
#include "engine/assets/Files.h"
#include "engine/loop/Random.h"
#include "engine/loop/Ticker.h"
#include "engine/scene/Stage.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/Login.h"
#include "game/update/VersionUpdate.h"
#include "hall/web/WebSettings.h"
#include "localserver/LocalServer.h"

namespace game {
namespace {

using localserver::UpdateService;

// Has something to offer for as long as the scene stands.
class Offering : public engine::Node {
public:
    Offering(const char* what, UpdateService::Offer offer, UpdateService::Fault fault) {
        const std::string folder = engine::files().writable() + "updates/";
        server_.install(folder);
        auto& trusted = SorvGame::GetWebSettings().trustedCertificates;
        // The temporary stream is closed at the end of this statement, so the list with the
        // server's own certificate is complete before the setting points to it.
        std::ofstream(folder + "all.pem")
            << base::readFile(trusted).value_or("") << server_.web.certificate().pem();
        trustedBefore_ = std::exchange(trusted, folder + "all.pem");
        server_.updates.offer(what, std::move(offer));
        server_.updates.fault = fault;
        useUpdateServer(server_.updates.list());
        engine::ticker().every(this, "serve", 0, [this](float) {
            server_.Update(std::chrono::milliseconds(1));
            // Until a first download begins, only the fault of the entry holds.
            if (!server_.updates.begins.empty()) server_.updates.fault.silent = true;
        });
    }
    ~Offering() override {
        // The settings outlive the scene; without this the next picture would look for a server
        // that is gone.
        SorvGame::GetWebSettings().trustedCertificates = trustedBefore_;
        useUpdateServer("");
    }

private:
    localserver::LocalServer server_;
    std::filesystem::path trustedBefore_;
};

auto with(const char* what, UpdateService::Fault fault = {}) {
    return [what, fault] {
        std::string file = std::to_string(engine::dice().between(0, 1'000'000'000));  // of which nothing is there yet
        // Zero bytes fill it up to 5 MiB, so a cut after 3 << 20 stops at three fifths.
        file.resize(5 << 20);
        engine::stage().scene()->add(
            engine::make<Offering>(what, UpdateService::Offer{"1.47.0.0", file}, fault));
        openScreen(ways::Update);
    };
}

auto accepted(UpdateService::Fault fault = {}) {
    return [offer = with("application", fault)] {
        offer();
        // The offer has to be on the screen before it can be tapped, and the entries wait until 6,
        // well after this 2.
        engine::ticker().once(engine::stage().scene(), "accept", 2, [](float) { tap("btn_confirm"); });
    };
}

const Pictures kUpdate = {
    "update",
    {
        {"checking", with("resources", {.silent = true}), {.from = From::EmptyScene}},
        {"offer", with("application"), {.from = From::EmptyScene, .after = 3}},
        {"arrived", accepted(), {.from = From::EmptyScene, .after = 6}},
        {"forged", accepted({.lies = true}), {.from = From::EmptyScene, .after = 6}},
        {"download", with("resources", {.cutAfter = 3 << 20}), {.from = From::EmptyScene, .after = 6}},
        {"no network", with("resources", {.cutAfter = 0}), {.from = From::EmptyScene, .after = 3}},
    },
};

}  // namespace
}  // namespace game
