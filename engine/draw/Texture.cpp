#include "engine/draw/Texture.h"

#include <cmath>
#include <set>

#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/assets/Sax.h"
#include "engine/base/Number.h"
#include "engine/base/Single.h"
#include "engine/draw/SdlCanvas.h"

namespace engine {
namespace {

std::shared_ptr<Texture> load(const std::string& path) {
    Surface pixels = loadPixels(path);
    if (!pixels) return nullptr;
    const std::string finer = path.substr(0, path.rfind('.')) + "@2x.png";
    return std::make_shared<SdlTexture>(std::move(pixels), files().fullPath(finer));
}

// <sheet picture="Common.png"><frame name="AtlasCommon/ok.png" x="0" y="0" w="64" h="64"/>...</sheet>
class SheetReader : public Sax {
public:
    std::string picture;
    std::map<std::string, Rect> frames;

private:
    void opened(std::string_view element, const Attributes& of) override {
        if (element == "sheet") picture = of["picture"];
        if (element == "frame") {
            const auto number = [&](const char* name) { return numberOf<float>(of[name]); };
            frames[std::string(of["name"])] = {number("x"), number("y"), number("w"), number("h")};
        }
    }
};

// The part of the picture that `area` covers.
Rect within(const Rect& area, Size picture) {
    const float left = std::clamp(area.x, 0.f, picture.width), top = std::clamp(area.y, 0.f, picture.height);
    return {left, top, std::clamp(area.right(), left, picture.width) - left,
            std::clamp(area.top(), top, picture.height) - top};
}

// "AtlasCommon/coin.png" lies in "AtlasCommon/AtlasCommon.plist", if that is there.
std::string sheetOf(std::string_view name) {
    const std::string folder(name.substr(0, name.find('/')));
    return folder + "/" + folder + ".plist";
}

// Of middling brightness, so that light and dark letters can both be read on it.
Colour colourOf(std::string_view name) {
    std::uint32_t hash = 2166136261;
    for (const unsigned char letter : name) hash = (hash ^ letter) * 16777619;
    const float hue = float(hash % 360) * float(M_PI / 180);
    const auto part = [&](float turn) {
        return std::uint8_t(125 + 45 * std::cos(hue - turn * float(M_PI / 1.5)));
    };
    return {part(0), part(1), part(2), 255};
}

}  // namespace

struct Sheets::State {
    struct Known {
        Frame frame;
        std::string sheet;
    };
    std::unordered_map<std::string, Known> frames;  // of the sheets, by their names
    std::set<std::string, std::less<>> added;
    std::unordered_map<std::string, std::shared_ptr<Texture>> pictures;  // by full path
    std::unordered_map<std::string, Frame> plates;

    std::shared_ptr<Texture> picture(std::string_view file) {
        const std::string path = files().fullPath(file);
        if (path.empty()) return nullptr;
        if (const auto known = pictures.find(path); known != pictures.end()) return known->second;
        auto texture = load(path);
        if (texture) pictures.emplace(path, texture);
        return texture;
    }
};

Sheets::Sheets() : state_(std::make_unique<State>()) {}
Sheets::~Sheets() = default;

void Sheets::add(std::string_view sheetFile) {
    const std::string path = files().fullPath(sheetFile);
    // Most pictures are loose files, and their sheets exist by name only.
    if (path.empty() || !state_->added.emplace(sheetFile).second) return;
    SheetReader reader;
    if (!reader.parse(files().read(path))) warn("broken sheet: " + path);
    const std::string beside = path.substr(0, path.rfind('/') + 1) + reader.picture;
    const auto texture = state_->picture(beside);
    if (!texture) return warn("sheet without its picture: " + path);
    for (const auto& [name, area] : reader.frames) {
        state_->frames[name] = {{texture, within(area, texture->size())}, std::string(sheetFile)};
    }
}

void Sheets::remove(std::string_view sheetFile) {
    std::erase_if(state_->frames, [&](const auto& entry) { return entry.second.sheet == sheetFile; });
    if (const auto sheet = state_->added.find(sheetFile); sheet != state_->added.end())
        state_->added.erase(sheet);
}

void Sheets::dropUnused(std::span<const std::string> keptPrefixes) {
    std::unordered_map<const Texture*, long> ours;  // references that the cache itself holds
    for (const auto& [name, known] : state_->frames) ++ours[known.frame.texture.get()];
    for (const auto& [path, texture] : state_->pictures) ++ours[texture.get()];

    std::erase_if(state_->frames, [&](const auto& entry) {
        const auto& [name, known] = entry;
        const bool kept =
            std::ranges::any_of(keptPrefixes, [&](auto& prefix) { return name.starts_with(prefix); });
        if (kept || known.frame.texture.use_count() > ours[known.frame.texture.get()]) return false;
        --ours[known.frame.texture.get()];
        state_->added.erase(known.sheet);  // may be added again
        return true;
    });
    std::erase_if(state_->pictures, [](const auto& entry) { return entry.second.use_count() == 1; });
    std::erase_if(state_->plates, [](const auto& entry) { return entry.second.texture.use_count() == 1; });
}

std::optional<Frame> Sheets::frame(std::string_view name) {
    const auto known = [&]() -> std::optional<Frame> {
        const auto found = state_->frames.find(std::string(name));
        if (found == state_->frames.end()) return {};
        return found->second.frame;
    };
    if (const auto frame = known()) return frame;
    add(sheetOf(name));
    const auto frame = known();
    return frame ? frame : file(name);
}

std::optional<Frame> Sheets::file(std::string_view name, std::optional<Rect> area) {
    const auto texture = state_->picture(name);
    if (!texture) return {};
    const Size size = texture->size();
    return Frame{texture, area ? within(*area, size) : Rect{0, 0, size.width, size.height}};
}

Frame Sheets::plate(std::string_view name, Size size) {
    constexpr float kLargest = 2048;
    const int width = int(std::clamp(size.width, 1.f, kLargest)),
              height = int(std::clamp(size.height, 1.f, kLargest));
    Frame& plate =
        state_->plates[std::string(name) + '\n' + std::to_string(width) + 'x' + std::to_string(height)];
    if (!plate.texture) {
        Surface pixels = SdlTexture::blank(width, height);
        const Colour colour = colourOf(name);
        const auto paint = [&](const SDL_Rect& area, int brighter) {
            SDL_FillRect(
                pixels.get(), &area,
                SDL_MapRGBA(pixels->format, std::uint8_t(colour.r + brighter),
                            std::uint8_t(colour.g + brighter), std::uint8_t(colour.b + brighter), 255));
        };
        paint({0, 0, width, height}, 50);  // a rim, so that plates on plates can be told apart
        paint({1, 1, width - 2, height - 2}, 0);
        plate = {std::make_shared<SdlTexture>(std::move(pixels)), {0, 0, float(width), float(height)}};
    }
    return plate;
}

void Sheets::forget(std::string_view file) {
    state_->pictures.erase(files().fullPath(file));
}

void Sheets::reset() {
    *state_ = {};
}

Sheets& sheets() {
    return single<Sheets>();
}

}  // namespace engine
