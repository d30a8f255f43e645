#include "hall/platform/crypto/Random.h"

#include <openssl/rand.h>

#include <stdexcept>

namespace SorvGame {

void SecureRandom(std::span<std::uint8_t> bytes) {
    if (RAND_bytes(bytes.data(), bytes.size()) != 1) throw std::runtime_error("no secure random bytes");
}

}  // namespace SorvGame
