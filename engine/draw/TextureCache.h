// Pictures in memory, each by what it was made from. One that nobody has held or asked for in the last seconds is
// forgotten: the next screen may still want what the last one has shown.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

#include "engine/draw/Texture.h"

namespace engine {

class TextureCache {
public:
    // None when it isn't known; null when it is known to be no picture.
    std::optional<std::shared_ptr<Texture>> find(const std::string& key);
    void keep(const std::string& key, std::shared_ptr<Texture> texture);
    bool isHeld(const std::string& key) const;  // by others
    void age(float seconds);

    void forget(const std::string& key) { known_.erase(key); }
    template <class Condition>
    void forgetIf(const Condition& ofKey) {
        std::erase_if(known_, [&](const auto& entry) { return ofKey(entry.first); });
    }

private:
    struct Known {
        std::shared_ptr<Texture> texture;
        float idle = 0;  // seconds
    };
    std::unordered_map<std::string, Known> known_;
};

// The program's: of files and plates (Texture.h), and of texts (Text.h). The stage lets them age.
TextureCache& pictures();
TextureCache& texts();

}  // namespace engine
