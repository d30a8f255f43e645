// MD5 digests, by which the hall's servers know configuration files, the CRC-32 of IEEE 802.3, and SHA-256 for what
// nobody may forge.
#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>

#include "hall/platform/crypto/Bytes.h"

struct evp_md_ctx_st;  // OpenSSL's

namespace SorvGame {

using Md5Digest = std::array<std::uint8_t, 16>;

Md5Digest Md5HashBuffer(BytesView bytes);

// None when the file is missing or cannot be read to its end.
std::optional<Md5Digest> GetFileHash(const std::filesystem::path& file);

// Of what comes piece by piece:
//
//     Sha256 sum;
//     while (...) sum.add(piece);
//     if (sum.digest() == announced) ...
class Sha256 {
public:
    using Digest = std::array<std::uint8_t, 32>;

    Sha256();
    void add(BytesView piece);
    Digest digest();  // of all; nothing can be added after it

private:
    struct Free {
        void operator()(evp_md_ctx_st* context) const;
    };
    std::unique_ptr<evp_md_ctx_st, Free> context_;
};

// Start with 0, and go on with the result for the next piece.
std::uint32_t CRC32(std::uint32_t running, BytesView bytes);

}  // namespace SorvGame
