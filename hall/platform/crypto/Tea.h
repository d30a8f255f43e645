// The hall's cipher: TEA with 16 cycles, chained over blocks of 8 bytes, with random padding in front.
//
//     CSymmetryCrypt crypt;
//     Bytes sent = crypt.SymEnCrypt(body, key);                       // key: 16 bytes
//     std::optional<Bytes> body = crypt.SymDeCrypt(received, key);    // none when the key or the bytes are
//     wrong
//
// A test that compares whole packages gives the object a random source of its own:
//
//     CSymmetryCrypt crypt([](std::span<std::uint8_t> bytes) { std::ranges::fill(bytes, 0); });
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>

#include "hall/platform/crypto/Bytes.h"
#include "hall/platform/crypto/Random.h"

namespace SorvGame {

using TeaBlock = std::array<std::uint8_t, 8>;
using TeaKey = std::span<const std::uint8_t, 16>;

TeaBlock TeaEncryptECB(TeaBlock block, TeaKey key);
TeaBlock TeaDecryptECB(TeaBlock block, TeaKey key);

class CSymmetryCrypt {
public:
    explicit CSymmetryCrypt(RandomSource random = SecureRandom) : random_(std::move(random)) {}

    static std::size_t GetEnCryptLength(std::size_t plainLength);

    Bytes SymEnCrypt(BytesView plain, TeaKey key) const;
    std::optional<Bytes> SymDeCrypt(BytesView cipher, TeaKey key) const;

private:
    RandomSource random_;
};

}  // namespace SorvGame
