/*
 * Turns the service's JSON list into releases by name. An entry that isn't fit to be loaded is
 * left out, and the others still count.
 */
#include "game/update/Release.h"

#include "hall/platform/text/Hex.h"
#include "hall/web/WebJson.h"

namespace game {
namespace {

// A size of 0 is refused, since the progress is divided by it. Only a real true makes a release
// forced.
std::optional<Release> readRelease(const Json::Value& json) {
    if (!json.isObject() || !json["size"].isUInt64() || json["size"] == 0) return {};
    const auto version = readVersion(SorvGame::jsonText(json, "version").value_or(""));
    const auto digest = ZKGPlatform::HexStringToBuffer(SorvGame::jsonText(json, "sha256").value_or(""));
    Release release{.size = json["size"].asUInt64(),
                    .url = SorvGame::jsonText(json, "url").value_or(""),
                    .isForced = json["forced"].isBool() && json["forced"].asBool()};
    // The digest needs its exact length, for it is copied into a fixed array below.
    if (!version || digest.size() != release.digest.size() || !release.url.starts_with("https://")) return {};
    release.version = *version;
    std::ranges::copy(digest, release.digest.begin());
    return release;
}

}  // namespace

Releases readReleases(std::string_view list) {
    Releases releases;
    const auto json = SorvGame::readJsonObject(list);
    if (!json) return releases;
    for (const std::string& name : json->getMemberNames())
        if (const auto release = readRelease((*json)[name])) releases[name] = *release;
    return releases;
}

}  // namespace game
