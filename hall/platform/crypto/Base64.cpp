/*
 * Turns bytes into base64 and back with OpenSSL's block functions, sizing the buffers for them and
 * cutting off the filling.
 */
#include "hall/platform/crypto/Base64.h"

#include <openssl/evp.h>

std::string base64_encode(SorvGame::BytesView bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // the library adds a zero
    text.resize(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), bytes.data(), bytes.size()));
    return text;
}

SorvGame::Bytes base64_decode(std::string_view text) {
    std::string digits(
        text.substr(0, text.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz"
                                              "0123456789+/")));
    // A single digit left over holds six bits, too few for a byte.
    if (digits.size() % 4 == 1) digits.pop_back();
    // "YWI" has 3 digits, so 2 bytes; filled up to "YWIA" it decodes to 3, and the last is cut.
    const std::size_t length = digits.size() * 3 / 4;

    // The library takes whole groups only.
    digits.resize((digits.size() + 3) / 4 * 4, 'A');
    SorvGame::Bytes bytes(digits.size() / 4 * 3);
    EVP_DecodeBlock(bytes.data(), reinterpret_cast<const unsigned char*>(digits.data()), digits.size());
    bytes.resize(length);
    return bytes;
}
