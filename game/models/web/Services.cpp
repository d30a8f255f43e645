#include "game/models/web/Services.h"

#include "engine/assets/DictFile.h"
#include "engine/loop/Clock.h"
#include "hall/log/Log.h"

namespace game {

engine::Value serviceSetting(std::string_view name) {
    return engine::DictFile::read("config/services.plist")[name];
}

void ask(std::string_view service, engine::HttpRequest request, engine::Ref* owner, Body done) {
    request.url = serviceSetting(service).text() + request.url;
    engine::http().send(
        std::move(request), owner,
        [name = std::string(service), done = std::move(done)](const engine::HttpResponse& answer) {
            if (answer.code == 200) return done(answer.body);
            hall::log(hall::LogLevel::Warning, "Zozuv",
                      name + ": code " + std::to_string(answer.code) + " " + answer.error);
        });
}

void download(std::string_view service, std::string tag, engine::Ref* owner, Body done) {
    const std::string query = "?rand=" + std::to_string(engine::dice().between(1, 999999));
    ask(service, {.url = query, .tag = std::move(tag)}, owner, std::move(done));
}

}  // namespace game
