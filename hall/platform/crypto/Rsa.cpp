#include "hall/platform/crypto/Rsa.h"

#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

#include "hall/platform/crypto/Base64.h"
#include "hall/platform/crypto/Tea.h"

namespace SorvGame {
namespace {

template <auto Free>
struct Freer {
    void operator()(auto* object) const { Free(object); }
};
using Bio = std::unique_ptr<BIO, Freer<BIO_free>>;
using Key = std::unique_ptr<EVP_PKEY, Freer<EVP_PKEY_free>>;
using KeyContext = std::unique_ptr<EVP_PKEY_CTX, Freer<EVP_PKEY_CTX_free>>;

// The library notes failures for the whole thread. Whoever uses it next, a TLS connection for one, must not
// find ours.
struct ErrorMark {
    ErrorMark() { ERR_set_mark(); }
    ~ErrorMark() { ERR_pop_to_mark(); }
};

Key ReadPublicKey(BIO* file) {
    unsigned char* der = nullptr;
    long length = 0;
    if (!PEM_bytes_read_bio(&der, &length, nullptr, "RSA PUBLIC KEY", file, nullptr, nullptr)) return nullptr;
    const unsigned char* at = der;
    Key key(d2i_PublicKey(EVP_PKEY_RSA, nullptr, &at, length));
    OPENSSL_free(der);
    return key;
}

std::optional<Bytes> EncryptBlock(EVP_PKEY* key, const Bytes& block) {
    const KeyContext context(EVP_PKEY_CTX_new(key, nullptr));
    Bytes cipher(block.size());
    std::size_t length = cipher.size();
    const bool done =
        context && EVP_PKEY_encrypt_init(context.get()) == 1 &&
        EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_NO_PADDING) == 1 &&
        EVP_PKEY_encrypt(context.get(), cipher.data(), &length, block.data(), block.size()) == 1;
    return done ? std::optional(cipher) : std::nullopt;
}

}  // namespace

std::nullopt_t COpensslRSA::Fail(std::string text) {
    error_ = std::move(text);
    return std::nullopt;
}

std::optional<std::string> COpensslRSA::PublicEncryptBase64(std::string_view text) {
    const ErrorMark mark;
    const Bio file(BIO_new_file(publicKey_.c_str(), "r"));
    if (!file) return Fail("open public key file error, path is " + publicKey_.string());
    const Key key = ReadPublicKey(file.get());
    if (!key) return Fail("PEM_read_RSAPublicKey failed");

    Bytes block(text.begin(), text.end());
    const std::size_t size = EVP_PKEY_get_size(key.get());
    if (block.size() > size) return Fail("text is longer than the public key");
    block.resize(size);
    const std::optional<Bytes> cipher = EncryptBlock(key.get(), block);
    if (!cipher) return Fail("RSA_public_encrypt failed");
    return base64_encode(*cipher);
}

std::optional<Bytes> COpensslRSA::SymmetricDecBase64(std::string_view text, BytesView key) {
    const Bytes cipher = base64_decode(text);
    if (cipher.empty()) return Fail("base64_decode failed!");
    if (key.size() != TeaKey::extent) return Fail("DecryptData error!iRet = -1");
    std::optional<Bytes> plain = CSymmetryCrypt().SymDeCrypt(cipher, key.first<TeaKey::extent>());
    if (!plain) return Fail("DecryptData error!iRet = -3");
    return plain;
}

}  // namespace SorvGame
