// What the update service has to offer. One small file lists it, and whatever else it names is proven by the digest there:
//
//     {"application":   {"version": "1.47.0.0", "size": 31457280, "sha256": "9f86d081...", "forced": true,
//                        "url": "https://download.zozuv.example/zozuv-1.47.0.0.apk"},
//      "configuration": {...}, "resources": {...}}
#pragma once

#include <map>
#include <string>

#include "game/update/VersionNumber.h"
#include "hall/platform/crypto/Digest.h"

namespace game {

struct Release {
    VersionNumber version{};
    std::uint64_t size = 0;
    SorvGame::Sha256::Digest digest{};
    std::string url{};
    bool isForced = false;  // who doesn't take it can't play
};

using Releases = std::map<std::string, Release, std::less<>>;

Releases readReleases(std::string_view list);  // those that are whole

}  // namespace game
