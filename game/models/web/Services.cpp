/*
 * Finds a service's address in the settings, sends the request there and passes on the body of a
 * good answer. `download` is `ask` with a random query added.
 */
#include "game/models/web/Services.h"

#include "engine/assets/DictFile.h"
#include "engine/loop/Random.h"
#include "game/log/Log.h"
#include "game/shared/CXSingleton.h"

namespace game {
namespace {

struct ServiceHost : CXSingleton<ServiceHost> {
    std::string address{};
};

std::string addressOf(std::string_view service) {
    std::string address = serviceSetting(service).text();
    const std::string& host = ServiceHost::GetInstance().address;
    if (!host.empty()) address.replace(0, address.find('/', std::string_view("https://").size()), host);
    return address;
}

}  // namespace

void useServiceHost(std::string address) {
    ServiceHost::GetInstance().address = std::move(address);
}

engine::Value serviceSetting(std::string_view name) {
    return engine::DictFile::read("config/services.plist")[name];
}

void ask(std::string_view service, engine::HttpRequest request, engine::Ref* owner, Body done) {
    // What the caller puts in `url` is a suffix, such as a query, and not a whole address.
    request.url = addressOf(service) + request.url;
    engine::http().send(
        std::move(request), owner,
        [name = std::string(service), done = std::move(done)](const engine::HttpResponse& answer) {
            // `done` isn't called for any other code, so a caller can't wait for it to learn of a
            // failure.
            if (answer.code == 200) return done(answer.body);
            warn(name + ": code " + std::to_string(answer.code) + " " + answer.error);
        });
}

void download(std::string_view service, std::string tag, engine::Ref* owner, Body done) {
    // Begins with a question mark, so the configured address must not carry a query of its own.
    const std::string query = "?rand=" + std::to_string(engine::dice().between(1, 999999));
    ask(service, {.url = query, .tag = std::move(tag)}, owner, std::move(done));
}

}  // namespace game
