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
template <std::size_t size>
class PiecewiseDigest {
public:
    using Digest = std::array<std::uint8_t, size>;

    PiecewiseDigest();
    void add(BytesView piece);
    Digest digest();  // of all; nothing can be added after it

private:
    struct Free {
        void operator()(evp_md_ctx_st* context) const;
    };
    std::unique_ptr<evp_md_ctx_st, Free> context_;
};
using Sha256 = PiecewiseDigest<32>;
using MD5state_st = PiecewiseDigest<16>;

inline void MD5_Init(MD5state_st& state) {
    state = {};
}
inline void MD5_Update(MD5state_st& state, BytesView piece) {
    state.add(piece);
}
inline Md5Digest MD5_Final(MD5state_st& state) {
    return state.digest();
}

// Start with 0, and go on with the result for the next piece.
std::uint32_t CRC32(std::uint32_t running, BytesView bytes);

}  // namespace SorvGame
