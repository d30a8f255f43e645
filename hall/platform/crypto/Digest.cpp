/*
 * Computes MD5 and SHA-256 with OpenSSL, and CRC-32 with zlib. Whole buffers and files both go
 * through PiecewiseDigest, a file in pieces of up to 4096 bytes. The functions at the end offer
 * MD5 with C linkage and write into 16 bytes of the caller's.
 */
#include "hall/platform/crypto/Digest.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <algorithm>
#include <cstdio>

namespace SorvGame {

Md5Digest Md5HashBuffer(BytesView bytes) {
    MD5state_st sum;
    sum.add(bytes);
    return sum.digest();
}

std::optional<Md5Digest> GetFileHash(const std::filesystem::path& path) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose);
    if (!file) return std::nullopt;

    MD5state_st sum;
    std::array<std::uint8_t, 4096> piece;
    while (const std::size_t length = std::fread(piece.data(), 1, piece.size(), file.get()))
        sum.add(BytesView(piece).first(length));
    // A length of 0 ends the loop at the end of the file and on an error alike; only this tells
    // them apart.
    if (std::ferror(file.get())) return std::nullopt;
    return sum.digest();
}

template <std::size_t size>
PiecewiseDigest<size>::PiecewiseDigest() : context_(EVP_MD_CTX_new()) {
    // The size picks the algorithm: 16 bytes mean MD5, otherwise it is SHA-256.
    EVP_DigestInit_ex(context_.get(), size == Md5Digest().size() ? EVP_md5() : EVP_sha256(), nullptr);
}

template <std::size_t size>
void PiecewiseDigest<size>::add(BytesView piece) {
    EVP_DigestUpdate(context_.get(), piece.data(), piece.size());
}

template <std::size_t size>
auto PiecewiseDigest<size>::digest() -> Digest {
    Digest digest{};
    EVP_DigestFinal_ex(context_.get(), digest.data(), nullptr);
    return digest;
}

// Stands here because the header only declares the context's type.
template <std::size_t size>
void PiecewiseDigest<size>::Free::operator()(evp_md_ctx_st* context) const {
    EVP_MD_CTX_free(context);
}

// The members are defined in this file, so a size not listed here would not link.
template class PiecewiseDigest<16>;
template class PiecewiseDigest<32>;

std::uint32_t CRC32(std::uint32_t running, BytesView bytes) {
    // For a null pointer zlib answers 0, which would lose the running value.
    return bytes.empty() ? running : crc32_z(running, bytes.data(), bytes.size());
}

// The same for callers who know the library by its names alone.

#define EXPORT extern "C" [[gnu::visibility("default")]]

EXPORT void Md5HashBuffer(std::uint8_t* digest, const void* bytes, int length) {
    // A negative length counts as 0.
    const BytesView all(static_cast<const std::uint8_t*>(bytes), std::size_t(std::max(length, 0)));
    std::ranges::copy(Md5HashBuffer(all), digest);
}
// False, and a digest of zeros, when the file is missing or cannot be read to its end.
EXPORT bool GetFileHash(const char* path, std::uint8_t* digest) {
    const auto known = path ? GetFileHash(std::filesystem::path(path)) : std::nullopt;
    std::ranges::copy(known.value_or(Md5Digest()), digest);
    return known.has_value();
}

}  // namespace SorvGame
