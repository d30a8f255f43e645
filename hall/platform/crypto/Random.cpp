/*
 * Draws bytes from OpenSSL's generator, and characters by means of them.
 */
#include "hall/platform/crypto/Random.h"

#include <openssl/rand.h>

#include <stdexcept>

namespace SorvGame {

void SecureRandom(std::span<std::uint8_t> bytes) {
    if (RAND_bytes(bytes.data(), bytes.size()) != 1) throw std::runtime_error("no secure random bytes");
}

std::string SecureRandomText(std::string_view alphabet, std::size_t length) {
    // The highest multiple of the alphabet's size: 248 for 62 characters. Bytes from 248 up are
    // drawn again, or the first 8 characters would come more often.
    const std::size_t fair = 256 / alphabet.size() * alphabet.size();
    std::string text;
    while (text.size() < length) {
        std::uint8_t byte = 0;
        SecureRandom({&byte, 1});
        if (byte < fair) text += alphabet[byte % alphabet.size()];
    }
    return text;
}

}  // namespace SorvGame
