// The line that leads each chunk of an HTTP body, without its line end: "1F", or "1f;name=value".
#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

// The chunk's size. Nothing for a line that makes no sense, a size above 2 GB, or 100 characters and more.
std::optional<std::uint32_t> StringToHex(std::string_view sizeLine);
