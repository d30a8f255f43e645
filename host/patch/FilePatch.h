// Rebuilds a file from the one before it and the difference between them, as the tool `bsdiff` writes it. The app's
// downloader saves its players the way of a whole package with it.
//
//     if (!patchFile("installed.apk", "new.apk", "difference")) ...     // the device's log tells why
//
// A patch comes from outside and may be damaged or forged. The new file appears when it is whole, or not at all.
//
// A patch is a header of 32 bytes, and three blocks that are packed each by itself: what to do, in steps of three numbers;
// bytes to add to the old file's; new bytes.
#pragma once

#include <filesystem>

namespace host {

bool patchFile(const std::filesystem::path& oldFile, const std::filesystem::path& newFile,
               const std::filesystem::path& patch);

}  // namespace host
