// Files that are read and written as a whole.
//
//     std::optional<std::string> text = ReadFile(path);
//     ReplaceFile(path, text);     // a stop in between leaves the old content, never half of the new one
#pragma once

#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace SorvGame {

// None when the file is missing or cannot be read to its end.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// False, with the old file untouched, when the new content could not be written whole.
bool ReplaceFile(const std::filesystem::path& path, std::string_view content);
bool ReplaceFile(const std::filesystem::path& path, const std::function<bool(std::FILE*)>& writer);

}  // namespace SorvGame

namespace ZKGPlatform {

// Reads a file into a buffer that has room for all of it. Gives its length, or 0 and an untouched buffer.
std::size_t readImgDataFrom(const std::filesystem::path& path, std::span<std::uint8_t> buffer);

}  // namespace ZKGPlatform
