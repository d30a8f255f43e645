#include "game/models/web/Pictures.h"

#include <algorithm>
#include <set>

#include "engine/draw/Texture.h"
#include "engine/media/Http.h"
#include "game/device/DeviceUtils.h"
#include "game/log/Log.h"
#include "game/shared/CXSingleton.h"

namespace game {
namespace {

// Addresses of what is too large, or moves. It would be no better the next time, and may cost a megabyte again.
struct Refused : CXSingleton<Refused> {
    std::set<std::string> addresses{};
};

// Its path, or none.
std::string keep(const engine::HttpResponse& answer, const std::string& name) {
    constexpr std::size_t kLeast = 3;
    const bool isWhole = answer.code == 200 && answer.body.size() >= kLeast;
    const bool moves = isWhole && answer.body.starts_with("GIF");
    if (answer.tooLarge || moves) Refused::GetInstance().addresses.insert(answer.request.url);
    return isWhole && !moves ? Utils::saveImage(answer.body, name) : "";
}

}  // namespace

void downloadPicture(const std::string& address, std::string name, engine::Ref* owner, Picture come) {
    if (!engine::isWebAddress(address) || Refused::GetInstance().addresses.contains(address)) return come({});
    engine::http().send({.url = address, .tag = name, .largest = 1 << 20}, owner,
                        [name, come = std::move(come)](const engine::HttpResponse& answer) {
                            const std::string path = keep(answer, name);
                            if (path.empty()) warn("no picture for " + name);
                            engine::sheets().forget(path);  // there may have been another one
                            come(path);
                        });
}

bool isFileName(std::string_view name) {
    constexpr std::string_view kSigns = "-_.";
    return !name.empty() && name.find("..") == name.npos && std::ranges::all_of(name, [&](unsigned char c) {
        return (c < 0x80 && std::isalnum(c)) || kSigns.find(char(c)) != kSigns.npos;
    });
}

}  // namespace game
