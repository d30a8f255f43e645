// The resources that updates have brought: pictures, scene files, texts. They lie in a folder of their own, are sought
// before the packaged ones, and count as a whole or not at all:
//
//     const auto archive = readResources(bytes, version);  // none: damaged, or another one
//     arriveResources(*archive);  // unpacked beside those that count; nothing changes yet
//     CopyDravoFilePath();        // now they count: they take that place by its name
//     settleResources();          // at launch: ends what was broken off, drops what is older than the program
//
// A small file beside either set says which version it is. It is written when the set is complete, so a set without one
// is none.
#pragma once

#include <filesystem>
#include <optional>
#include <string_view>

#include "game/config/Archive.h"
#include "game/update/VersionNumber.h"

namespace game {

std::optional<Archive> readResources(std::string_view bytes, VersionNumber version);
bool arriveResources(const Archive& archive);  // false: there is no room
bool CopyDravoFilePath();                      // false: those before still count
void settleResources();

std::optional<VersionNumber> GetDravoVersion();  // of those that count; none: only what is packaged does

std::optional<VersionNumber> ReadDravoVersionFile(const std::filesystem::path& path);
bool WriteDravoVersionFile(const std::filesystem::path& path, VersionNumber version);

}  // namespace game
