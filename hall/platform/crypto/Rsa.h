// The encryption of the hall's login: what goes out is encrypted with the login server's public key, what
// comes back with a key that went out with it.
//
//     COpensslRSA rsa;
//     rsa.InitalKeyFile(publicKeyPath);                                           // PEM, "RSA PUBLIC KEY"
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

namespace SorvGame {

class COpensslRSA {
public:
    void InitalKeyFile(std::filesystem::path publicKey) { publicKey_ = std::move(publicKey); }

    // The login server expects the text alone at the start of a block of zeros: no padding scheme. The file
    // is read anew each time.
    std::optional<std::string> PublicEncryptBase64(std::string_view text);

    std::optional<Bytes> SymmetricDecBase64(std::string_view text, BytesView key);

    const std::string& ErrorText() const { return error_; }

private:
    std::nullopt_t Fail(std::string text);

    std::filesystem::path publicKey_;
    std::string error_;
};

}  // namespace SorvGame
