/*
 * Keeps textures by key and drops those that have been idle too long; each lookup and each outside
 * holder sets the idle time back to 0.
 */
#include "engine/draw/TextureCache.h"

#include "engine/base/Single.h"

namespace engine {
namespace {

constexpr float kLately = 5;  // seconds

struct Caches {
    TextureCache pictures, texts;
};

}  // namespace

std::optional<std::shared_ptr<Texture>> TextureCache::find(const std::string& key) {
    const auto known = known_.find(key);
    if (known == known_.end()) return {};
    known->second.idle = 0;
    return known->second.texture;
}

void TextureCache::keep(const std::string& key, std::shared_ptr<Texture> texture) {
    known_[key] = {std::move(texture)};
}

bool TextureCache::isHeld(const std::string& key) const {
    const auto known = known_.find(key);
    // One owner is the cache itself, so only a second one counts. A null has none.
    return known != known_.end() && known->second.texture.use_count() > 1;
}

void TextureCache::age(float seconds) {
    // Nulls age as well, so a failed file is tried again later. At 4.9 idle seconds, another 0.2
    // drops an entry.
    for (auto& [key, known] : known_) known.idle = known.texture.use_count() > 1 ? 0 : known.idle + seconds;
    std::erase_if(known_, [](const auto& entry) { return entry.second.idle > kLately; });
}

TextureCache& pictures() {
    return single<Caches>().pictures;
}
TextureCache& texts() {
    return single<Caches>().texts;
}

}  // namespace engine
