// MD5 digests, by which the hall's servers know configuration files, and the CRC-32 of IEEE 802.3.
#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <optional>

#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

using Md5Digest = std::array<std::uint8_t, 16>;

Md5Digest Md5HashBuffer(BytesView bytes);

// None when the file is missing or cannot be read to its end.
std::optional<Md5Digest> GetFileHash(const std::filesystem::path& file);

// Start with 0, and go on with the result for the next piece.
std::uint32_t CRC32(std::uint32_t running, BytesView bytes);

}  // namespace SorvGame
