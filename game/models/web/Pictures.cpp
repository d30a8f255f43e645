#include "game/models/web/Pictures.h"

#include <algorithm>

#include "engine/draw/Texture.h"
#include "engine/media/Http.h"
#include "game/device/DeviceUtils.h"
#include "game/log/Log.h"

namespace game {
namespace {

bool isPicture(std::string_view bytes) {
    constexpr std::size_t kLeast = 3, kMost = 1 << 20;
    return bytes.size() >= kLeast && bytes.size() <= kMost && !bytes.starts_with("GIF");
}

}  // namespace

void downloadPicture(const std::string& address, std::string name, engine::Ref* owner, Picture come) {
    if (!engine::isWebAddress(address)) return come({});
    engine::http().send({.url = address, .tag = name}, owner,
                        [name, come = std::move(come)](const engine::HttpResponse& answer) {
                            const bool isGood = answer.code == 200 && isPicture(answer.body);
                            const std::string path = isGood ? Utils::saveImage(answer.body, name) : "";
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
