#include "hall/platform/crypto/Digest.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <cstdio>

namespace SorvGame {

Md5Digest Md5HashBuffer(BytesView bytes) {
    Md5Digest digest{};
    EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr);
    return digest;
}

std::optional<Md5Digest> GetFileHash(const std::filesystem::path& path) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(path.c_str(), "rb"), std::fclose);
    if (!file) return std::nullopt;

    const std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    EVP_DigestInit_ex(context.get(), EVP_md5(), nullptr);
    std::array<std::uint8_t, 4096> piece;
    while (const std::size_t length = std::fread(piece.data(), 1, piece.size(), file.get())) {
        EVP_DigestUpdate(context.get(), piece.data(), length);
    }
    if (std::ferror(file.get())) return std::nullopt;

    Md5Digest digest;
    EVP_DigestFinal_ex(context.get(), digest.data(), nullptr);
    return digest;
}

Sha256::Sha256() : context_(EVP_MD_CTX_new()) {
    EVP_DigestInit_ex(context_.get(), EVP_sha256(), nullptr);
}

void Sha256::add(BytesView piece) {
    EVP_DigestUpdate(context_.get(), piece.data(), piece.size());
}

Sha256::Digest Sha256::digest() {
    Digest digest{};
    EVP_DigestFinal_ex(context_.get(), digest.data(), nullptr);
    return digest;
}

void Sha256::Free::operator()(evp_md_ctx_st* context) const {
    EVP_MD_CTX_free(context);
}

std::uint32_t CRC32(std::uint32_t running, BytesView bytes) {
    return bytes.empty() ? running : crc32_z(running, bytes.data(), bytes.size());
}

}  // namespace SorvGame
