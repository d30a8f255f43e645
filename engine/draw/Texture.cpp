/*
 * Finds the texture and rectangle for a picture's name, be it a sheet's frame, a loose file or a
 * painted plate, and shares what it has loaded through the cache of pictures. A lookup tries the
 * frame records, then adds the sheet of the name's folder and tries them again, and last takes the
 * name for a file. The records hold paths and rectangles but no textures, so they outlive a
 * texture that the cache has dropped, and the next lookup loads it again. Whether a picture is
 * still in use is asked of the cache, which counts the holders beside itself.
 */
#include "engine/draw/Texture.h"

#include <cmath>
#include <set>

#include "engine/assets/Files.h"
#include "engine/assets/Log.h"
#include "engine/assets/Sax.h"
#include "engine/base/Number.h"
#include "engine/base/Single.h"
#include "engine/draw/PictureFile.h"
#include "engine/draw/SdlCanvas.h"
#include "engine/draw/TextureCache.h"

namespace engine {
namespace {

// A drawing of ours is read when it is drawn. Of any other file it must be known at once whether it is a picture.
std::shared_ptr<Texture> load(const std::string& path) {
    const std::string drawing = path.substr(0, path.rfind('.'));
    const bool isOurs = files().exists(drawing + SdlTexture::kFiner);
    // Only the size is taken here. Where the file yields none, it is loaded like any other
    // picture.
    const auto size = isOurs ? sizeOfPng(files().read(path)) : std::nullopt;
    if (size) return std::make_shared<SdlTexture>(*size, drawing);
    Surface pixels = loadPixels(path);
    return pixels ? std::make_shared<SdlTexture>(std::move(pixels)) : nullptr;
}

// Files are known by their full paths, plates by name and size.
std::shared_ptr<Texture> picture(const std::string& path) {
    if (path.empty()) return nullptr;
    // A null is an answer too: a file that was no picture isn't read again until its entry has
    // left the cache.
    if (auto known = pictures().find(path)) return *known;
    auto texture = load(path);
    pictures().keep(path, texture);
    return texture;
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
    // The near sides are cut first, as they are the lower bounds for the far ones; so no length
    // falls below 0. In a picture 100 wide, x 60 with width 64 becomes 60 and 40, and x 120
    // becomes 100 and 0.
    const float left = std::clamp(area.x, 0.f, picture.width), top = std::clamp(area.y, 0.f, picture.height);
    return {left, top, std::clamp(area.right(), left, picture.width) - left,
            std::clamp(area.top(), top, picture.height) - top};
}

// "AtlasCommon/coin.png" lies in "AtlasCommon/AtlasCommon.plist", if that is there.
std::string sheetOf(std::string_view name) {
    // Only the first folder counts. A name without a slash is taken whole: "coin.png" asks for
    // "coin.png/coin.png.plist".
    const std::string folder(name.substr(0, name.find('/')));
    return folder + "/" + folder + ".plist";
}

// Of middling brightness, so that light and dark letters can both be read on it.
Colour colourOf(std::string_view name) {
    std::uint32_t hash = 2166136261;
    for (const unsigned char letter : name) hash = (hash ^ letter) * 16777619;
    const float hue = float(hash % 360) * float(M_PI / 180);
    // The parts stand a third of a circle apart and stay between 80 and 170, so that the 50 added
    // for a plate's rim still fits a byte. Hue 0 gives 170, 102, 102.
    const auto part = [&](float turn) {
        return std::uint8_t(125 + 45 * std::cos(hue - turn * float(M_PI / 1.5)));
    };
    return {part(0), part(1), part(2), 255};
}

}  // namespace

// A record names its sheet just as `add` was given it, so `remove` needs the same spelling.
struct Sheets::State {
    struct Known {
        std::string picture;  // its full path
        Rect area;
        std::string sheet;
    };
    std::unordered_map<std::string, Known> frames;  // of the sheets, by their names
    std::set<std::string, std::less<>> added;
};

Sheets::Sheets() : state_(std::make_unique<State>()) {}
Sheets::~Sheets() = default;

void Sheets::add(std::string_view sheetFile) {
    const std::string path = files().fullPath(sheetFile);
    // Most pictures are loose files, and their sheets exist by name only.
    if (path.empty() || !state_->added.emplace(sheetFile).second) return;
    // The sheet is marked as added before it is read, so a broken one is warned of once and not at
    // each lookup. What was read before the error is still used.
    SheetReader reader;
    if (!reader.parse(files().read(path))) warn("broken sheet: " + path);
    const std::string beside = path.substr(0, path.rfind('/') + 1) + reader.picture;
    const auto texture = picture(beside);
    if (!texture) return warn("sheet without its picture: " + path);
    for (const auto& [name, area] : reader.frames) {
        // A name that two sheets share goes to the one added later, and removing the earlier one
        // then leaves it in place.
        state_->frames[name] = {beside, within(area, texture->size()), std::string(sheetFile)};
    }
}

void Sheets::remove(std::string_view sheetFile) {
    std::erase_if(state_->frames, [&](const auto& entry) { return entry.second.sheet == sheetFile; });
    if (const auto sheet = state_->added.find(sheetFile); sheet != state_->added.end())
        state_->added.erase(sheet);
}

void Sheets::dropUnused(std::span<const std::string> keptPrefixes) {
    std::set<std::string> kept;  // pictures
    // Use is judged by the picture, not the frame: while anyone holds a sheet's picture, all the
    // frames recorded for it stay.
    std::erase_if(state_->frames, [&](const auto& entry) {
        const auto& [name, known] = entry;
        if (std::ranges::any_of(keptPrefixes, [&](auto& prefix) { return name.starts_with(prefix); }) ||
            pictures().isHeld(known.picture)) {
            kept.insert(known.picture);
            return false;
        }
        state_->added.erase(known.sheet);  // may be added again
        return true;
    });
    // Pictures of frames that were spared for their prefix stay even when nobody holds them.
    // Plates have no record, so they go unless held.
    pictures().forgetIf(
        [&](const std::string& key) { return !kept.contains(key) && !pictures().isHeld(key); });
}

std::optional<Frame> Sheets::frame(std::string_view name) {
    const auto known = [&]() -> std::optional<Frame> {
        const auto found = state_->frames.find(std::string(name));
        if (found == state_->frames.end()) return {};
        auto texture = picture(found->second.picture);
        return texture ? std::optional(Frame{std::move(texture), found->second.area}) : std::nullopt;
    };
    if (const auto frame = known()) return frame;
    // Also reached when the name is recorded but its picture can't be loaded.
    add(sheetOf(name));
    const auto frame = known();
    return frame ? frame : file(name);
}

std::optional<Frame> Sheets::file(std::string_view name, std::optional<Rect> area) {
    const auto texture = picture(files().fullPath(name));
    if (!texture) return {};
    const Size size = texture->size();
    return Frame{texture, area ? within(*area, size) : Rect{0, 0, size.width, size.height}};
}

Frame Sheets::plate(std::string_view name, Size size) {
    constexpr float kLargest = 2048;
    const int width = int(std::clamp(size.width, 1.f, kLargest)),
              height = int(std::clamp(size.height, 1.f, kLargest));
    // Made from the sides after they are cut to whole pixels, so widths of 100.2 and 100.9 share
    // one plate.
    const std::string key = std::string(name) + '\n' + std::to_string(width) + 'x' + std::to_string(height);
    auto texture = pictures().find(key);
    if (!texture) {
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
        texture = std::make_shared<SdlTexture>(std::move(pixels));
        pictures().keep(key, *texture);
    }
    // The cache has a pointer of its own, so moving this one out leaves its entry whole.
    return {std::move(*texture), {0, 0, float(width), float(height)}};
}

// Only the texture goes. The frame records keep the areas that they had.
void Sheets::forget(std::string_view file) {
    pictures().forget(files().fullPath(file));
}

void Sheets::reset() {
    *state_ = {};
    // Nodes keep the textures they hold, and the cache of texts is left alone.
    pictures().forgetIf([](const std::string&) { return true; });
}

Sheets& sheets() {
    return single<Sheets>();
}

}  // namespace engine
