// Files that are read and written as a whole.
//
//     std::optional<std::string> text = readFile(path);
//     replaceFile(path, text);     // a stop in between leaves the old content, never half of the new one
//
// Until the new content is on the disk, it lies beside its place, in a file of a name like "settings.unfinished-a1B2c3".
// Who is stopped in between leaves that behind; `removeUnfinished` takes it away at the next start.
#pragma once

#include <cstdio>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace base {

// None when the file is missing or cannot be read to its end.
std::optional<std::string> readFile(const std::filesystem::path& path);

// Waiting for the disk takes a moment. Who can have the content again from elsewhere needs none of that; his file may be
// broken after the phone has lost its power.
enum class Disk { Wait, DontWait };

// False, with the old file untouched, when the new content could not be written whole.
bool replaceFile(const std::filesystem::path& path, std::string_view content, Disk disk = Disk::Wait);
bool replaceFile(const std::filesystem::path& path, const std::function<bool(std::FILE*)>& writer,
                 Disk disk = Disk::Wait);

// A finished file takes its place, and whatever stood there goes. False: both are as they were.
bool putInPlace(const std::filesystem::path& finished, const std::filesystem::path& place,
                Disk disk = Disk::Wait);

// In a folder and all below it. What another client is writing just now stays.
void removeUnfinished(const std::filesystem::path& folder);

}  // namespace base
