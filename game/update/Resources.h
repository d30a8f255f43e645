// The resources that updates have brought: pictures, scene files, texts. They lie in a folder of their own, are sought
// before the packaged ones, and count as a whole or not at all:
//
//     arriveResources(archive, version);     // unpacked elsewhere; nothing changes yet
//     CopyDravoFilePath();                   // now they count, in place of those before
//     settleResources();                     // at launch: ends what was broken off, drops what is older than the program
//
// A small file beside either set says which version it is. It is written when the set is complete, so a set without one
// is none.
#pragma once

#include <filesystem>

#include "game/update/VersionNumber.h"

namespace game {

bool arriveResources(std::string_view archive, VersionNumber version);
bool CopyDravoFilePath();  // false: those before still count
void settleResources();

std::optional<VersionNumber> GetDravoVersion();  // of those that count; none: only what is packaged does

std::optional<VersionNumber> ReadDravoVersionFile(const std::filesystem::path& path);
bool WriteDravoVersionFile(const std::filesystem::path& path, VersionNumber version);

}  // namespace game
