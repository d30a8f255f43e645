/*
 * Encrypts and decrypts single blocks with RSA keys from PEM files, makes and saves key pairs, and
 * encrypts data under a shared key with CSymmetryCrypt. What differs between public and private
 * work is kept in two constants of type Half, so Crypt and Save serve both. Key files are read
 * anew at each call, from the paths that InitalKeyFile has set. Failures go through Fail, which
 * keeps their text in error_.
 */
#include "hall/platform/crypto/Rsa.h"

#include <fcntl.h>
#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>
#include <sys/stat.h>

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
    // Takes back only what was noted since the mark; older errors stay.
    ~ErrorMark() { ERR_pop_to_mark(); }
};

}  // namespace

// What sets the public half of a key apart from the private one. Crypt and Save ask nothing else
// about the half they work on, so a new difference belongs here too.
struct COpensslRSA::Half {
    // A pointer to member, since the path differs by object while the two constants are shared.
    std::filesystem::path COpensslRSA::*file;
    const char* name;
    const char* label;
    mode_t readers;
    decltype(&d2i_PublicKey) fromBytes;
    decltype(&i2d_PublicKey) toBytes;
    decltype(&EVP_PKEY_encrypt_init) prepare;
    decltype(&EVP_PKEY_encrypt) crypt;
    const char* unreadable;
    const char* failed;
};

// The label and the byte functions go together: both mean the bare RSA form of a key. A PEM block
// under another label, such as "PUBLIC KEY", is passed over.
const COpensslRSA::Half COpensslRSA::kPublic{&COpensslRSA::publicKey_,
                                             "public",
                                             "RSA PUBLIC KEY",
                                             0644,
                                             d2i_PublicKey,
                                             i2d_PublicKey,
                                             EVP_PKEY_encrypt_init,
                                             EVP_PKEY_encrypt,
                                             "PEM_read_RSAPublicKey failed",
                                             "RSA_public_encrypt failed"};
const COpensslRSA::Half COpensslRSA::kPrivate{&COpensslRSA::privateKey_,
                                              "private",
                                              "RSA PRIVATE KEY",
                                              0600,
                                              d2i_PrivateKey,
                                              i2d_PrivateKey,
                                              EVP_PKEY_decrypt_init,
                                              EVP_PKEY_decrypt,
                                              "PEM_read_RSAPrivateKey failed",
                                              "RSA_private_decrypt failed"};

void COpensslRSA::InitalKeyFile(std::filesystem::path publicKey, std::filesystem::path privateKey) {
    publicKey_ = std::move(publicKey);
    privateKey_ = std::move(privateKey);
}

// The result converts to whatever optional the caller returns, so it can fail and leave in one
// statement. Success does not clear the text, which therefore means something only after a
// failure.
std::nullopt_t COpensslRSA::Fail(std::string text) {
    error_ = std::move(text);
    return std::nullopt;
}

std::optional<Bytes> COpensslRSA::Crypt(const Half& half, BytesView text) {
    // Declared first and so destroyed last, after the objects below are freed.
    const ErrorMark mark;
    const std::string path = this->*half.file, name = half.name;
    const Bio file(BIO_new_file(path.c_str(), "r"));
    if (!file) return Fail("open " + name + " key file error, path is " + path);

    unsigned char* der = nullptr;
    long length = 0;
    char noPassphrase[] = "";  // otherwise the library asks for one on the terminal
    PEM_bytes_read_bio(&der, &length, nullptr, half.label, file.get(), nullptr, noPassphrase);
    // The decoder moves the pointer it is given, and der must keep the start for the release.
    const unsigned char* at = der;
    const Key key(der ? half.fromBytes(EVP_PKEY_RSA, nullptr, &at, length) : nullptr);
    // Wipes the bytes before freeing them, as they may be a private key.
    OPENSSL_clear_free(der, length);
    if (!key) return Fail(half.unreadable);

    std::size_t size = EVP_PKEY_get_size(key.get());
    if (text.size() > size) return Fail("text is longer than the " + name + " key");
    Bytes block(text.begin(), text.end()), result(size);
    // Without padding RSA takes a block exactly as long as the key: with 2048 bits, 8 characters
    // get 248 zeros behind them, and decryption gives these back too.
    block.resize(size);

    const KeyContext context(EVP_PKEY_CTX_new(key.get(), nullptr));
    // The padding is a setting of the operation, so prepare must have chosen that first. A block
    // that is a number above the modulus fails in crypt.
    const bool done = context && half.prepare(context.get()) == 1 &&
                      EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_NO_PADDING) == 1 &&
                      half.crypt(context.get(), result.data(), &size, block.data(), block.size()) == 1;
    if (!done) return Fail(half.failed);
    return result;
}

std::optional<Bytes> COpensslRSA::PublicEncrypt(BytesView text) {
    return Crypt(kPublic, text);
}
std::optional<Bytes> COpensslRSA::PrivateDecrypt(BytesView block) {
    return Crypt(kPrivate, block);
}

std::optional<std::string> COpensslRSA::PublicEncryptBase64(std::string_view text) {
    const std::optional<Bytes> cipher = PublicEncrypt(text);
    return cipher ? std::optional(base64_encode(*cipher)) : std::nullopt;
}

std::optional<Bytes> COpensslRSA::PrivateDecryptBase64(std::string_view text) {
    const Bytes cipher = base64_decode(text);
    if (cipher.empty()) return Fail("base64_decode failed!");
    return PrivateDecrypt(cipher);
}

bool COpensslRSA::Save(const Half& half, const evp_pkey_st* key) {
    const ErrorMark mark;
    unsigned char* der = nullptr;
    // With der null the library allocates the buffer itself, and it is ours to free.
    const int length = key ? half.toBytes(key, &der) : 0;
    if (length <= 0) {
        Fail("pRsa is NULL");
        return false;
    }

    const std::string path = this->*half.file;
    // The mode given here counts only for a new file, and the umask can narrow it. fchmod sets it
    // in either case, before a byte of the key is written.
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, half.readers);
    // BIO_CLOSE hands the descriptor over, so it is closed along with the BIO.
    const Bio out(file < 0 ? nullptr : BIO_new_fd(file, BIO_CLOSE));
    // A file that was there before keeps its readers otherwise.
    const bool saved =
        out && fchmod(file, half.readers) == 0 && PEM_write_bio(out.get(), half.label, "", der, length) > 0;
    OPENSSL_clear_free(der, length);
    if (!saved) Fail("create file " + path + " failed!");
    return saved;
}

bool COpensslRSA::SavePriKeyIntoFile(const evp_pkey_st* key) {
    return Save(kPrivate, key);
}
bool COpensslRSA::SavePubKeyIntoFile(const evp_pkey_st* key) {
    return Save(kPublic, key);
}

bool COpensslRSA::GenPairKey() {
    const ErrorMark mark;
    const Key key(EVP_RSA_gen(2048));
    if (!key) Fail("RSA_generate_key_ex failed, iRet = 0");
    // The private key goes first; if it cannot be saved, the public file is left alone.
    return key && SavePriKeyIntoFile(key.get()) && SavePubKeyIntoFile(key.get());
}

std::optional<std::string> COpensslRSA::SymmetricEncBase64(BytesView data, BytesView key) {
    constexpr std::size_t kRoomOfReaders = 4096;
    if (data.empty() || key.size() != TeaKey::extent) return Fail("EncryptData error!iRet = -1");
    // Asked before encrypting: 4086 bytes make 4096 and pass, 4087 make more and do not.
    if (CSymmetryCrypt::GetEnCryptLength(data.size()) > kRoomOfReaders)
        return Fail("EncryptData error!iRet = -2");
    return base64_encode(CSymmetryCrypt().SymEnCrypt(data, key.first<TeaKey::extent>()));
}

std::optional<Bytes> COpensslRSA::SymmetricDecBase64(std::string_view text, BytesView key) {
    const Bytes cipher = base64_decode(text);
    if (cipher.empty()) return Fail("base64_decode failed!");
    if (key.size() != TeaKey::extent) return Fail("DecryptData error!iRet = -1");
    // first<> needs the size checked above. No result here means another key or a damaged text.
    std::optional<Bytes> plain = CSymmetryCrypt().SymDeCrypt(cipher, key.first<TeaKey::extent>());
    if (!plain) return Fail("DecryptData error!iRet = -3");
    return plain;
}

}  // namespace SorvGame
