// The encryption of the hall's login: what goes out is encrypted with the login server's public key, what
// comes back with a key that went out with it.
//
//     COpensslRSA rsa;
//     rsa.InitalKeyFile(publicKeyPath);
//     std::optional<std::string> a1 = rsa.PublicEncryptBase64(openid);
//     std::optional<Bytes> signature = rsa.SymmetricDecBase64(reply, randomKey);  // 16 characters
//
// After an answer of none, ErrorText tells why.
#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>

#include "hall/platform/crypto/Bytes.h"

struct evp_pkey_st;  // OpenSSL's

namespace SorvGame {

class COpensslRSA {
public:
    // PEM files, "RSA PUBLIC KEY" and "RSA PRIVATE KEY", which are read anew each time. A client has no private one.
    void InitalKeyFile(std::filesystem::path publicKey, std::filesystem::path privateKey = {});

    // The login server expects the text alone at the start of a block of zeros: no padding scheme.
    std::optional<Bytes> PublicEncrypt(BytesView text);
    std::optional<std::string> PublicEncryptBase64(std::string_view text);

    // Gives the whole block, zeros included.
    std::optional<Bytes> PrivateDecrypt(BytesView block);
    std::optional<Bytes> PrivateDecryptBase64(std::string_view text);

    std::optional<std::string> SymmetricEncBase64(BytesView data, BytesView key);
    std::optional<Bytes> SymmetricDecBase64(std::string_view text, BytesView key);

    // Makes a new pair and puts it into the two files. The private one can be read by its owner alone.
    bool GenPairKey();
    bool SavePriKeyIntoFile(const evp_pkey_st* key);
    bool SavePubKeyIntoFile(const evp_pkey_st* key);

    const std::string& ErrorText() const { return error_; }

private:
    struct Half;  // what differs between the two keys of a pair
    static const Half kPublic, kPrivate;

    std::optional<Bytes> Crypt(const Half& half, BytesView text);
    bool Save(const Half& half, const evp_pkey_st* key);
    std::nullopt_t Fail(std::string text);

    std::filesystem::path publicKey_;
    std::filesystem::path privateKey_;
    std::string error_;
};

}  // namespace SorvGame
