#pragma once

#include <cstdint>
#include <filesystem>
#include <span>

namespace ZKGPlatform {

// Reads a file into a buffer that has room for all of it. Gives its length, or 0 and an untouched buffer.
std::size_t readImgDataFrom(const std::filesystem::path& path, std::span<std::uint8_t> buffer);

}  // namespace ZKGPlatform
