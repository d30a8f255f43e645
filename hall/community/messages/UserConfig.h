// The small configuration that the statistics service hands out: push 14703.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "hall/platform/crypto/Digest.h"

namespace SorvGame {

struct UserConfig {
    std::string logLevel = "Off";
    std::int32_t helloInterval = 120000;  // milliseconds; 0 for no hellos
    std::int32_t monitorFrequency = 20;

    // What a text does not say stays as it is here. None when it is no configuration at all.
    std::optional<UserConfig> changedBy(const std::string& xml) const;
};

struct UserConfigNotice {
    Md5Digest digest{};
    std::string text{};

    static std::unique_ptr<UserConfigNotice> read(BytesView body);  // whole, or not at all
};

}  // namespace SorvGame
