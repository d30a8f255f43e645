#include "hall/platform/crypto/Tea.h"

namespace SorvGame {
namespace {

constexpr std::uint32_t kDelta = 0x9E3779B9;
constexpr int kCycles = 16;

constexpr std::size_t kBlock = sizeof(TeaBlock);
constexpr std::size_t kSalt = 2;
constexpr std::size_t kTail = 7;  // zeros, by which the reader knows that key and bytes are right

std::uint32_t Read(const std::uint8_t* bytes) {
    return std::uint32_t{bytes[0]} << 24 | bytes[1] << 16 | bytes[2] << 8 | bytes[3];
}

void Write(std::uint8_t* bytes, std::uint32_t word) {
    for (int i = 0; i < 4; ++i) bytes[i] = word >> (24 - 8 * i);
}

std::uint32_t Mix(std::uint32_t word, std::uint32_t sum, const std::uint8_t* keyWords) {
    return ((word << 4) + Read(keyWords)) ^ (word + sum) ^ ((word >> 5) + Read(keyWords + 4));
}

void Xor(TeaBlock& block, const std::uint8_t* other) {
    for (std::size_t i = 0; i < kBlock; ++i) block[i] ^= other[i];
}

}  // namespace

TeaBlock TeaEncryptECB(TeaBlock block, TeaKey key) {
    std::uint32_t y = Read(&block[0]), z = Read(&block[4]), sum = 0;
    for (int i = 0; i < kCycles; ++i) {
        sum += kDelta;
        y += Mix(z, sum, &key[0]);
        z += Mix(y, sum, &key[8]);
    }
    Write(&block[0], y);
    Write(&block[4], z);
    return block;
}

TeaBlock TeaDecryptECB(TeaBlock block, TeaKey key) {
    std::uint32_t y = Read(&block[0]), z = Read(&block[4]), sum = kDelta * kCycles;
    for (int i = 0; i < kCycles; ++i) {
        z -= Mix(y, sum, &key[8]);
        y -= Mix(z, sum, &key[0]);
        sum -= kDelta;
    }
    Write(&block[0], y);
    Write(&block[4], z);
    return block;
}

std::size_t CSymmetryCrypt::GetEnCryptLength(std::size_t plainLength) {
    const std::size_t least = 1 + kSalt + plainLength + kTail;
    return (least + kBlock - 1) / kBlock * kBlock;
}

// The stream is a head byte, whose low 3 bits count the padding behind it; the padding; the salt; the text;
// the tail. Each block is mixed with the cipher block before it, and its cipher with what went into the
// cipher before.
Bytes CSymmetryCrypt::SymEnCrypt(BytesView plain, TeaKey key) const {
    Bytes stream(GetEnCryptLength(plain.size()));
    const std::size_t padding = stream.size() - (1 + kSalt + plain.size() + kTail);
    const std::size_t start = 1 + padding + kSalt;
    random_(std::span(stream).first(start));
    stream[0] = (stream[0] & 0xF8) | padding;
    std::ranges::copy(plain, stream.begin() + start);

    TeaBlock lastCipher{}, lastInput{};
    for (std::size_t at = 0; at < stream.size(); at += kBlock) {
        TeaBlock input = lastCipher;
        Xor(input, &stream[at]);
        lastCipher = TeaEncryptECB(input, key);
        Xor(lastCipher, lastInput.data());
        lastInput = input;
        std::ranges::copy(lastCipher, &stream[at]);
    }
    return stream;
}

std::optional<Bytes> CSymmetryCrypt::SymDeCrypt(BytesView cipher, TeaKey key) const {
    if (cipher.size() < 2 * kBlock || cipher.size() % kBlock != 0) return std::nullopt;

    Bytes stream(cipher.size());
    TeaBlock lastCipher{}, lastInput{};
    for (std::size_t at = 0; at < cipher.size(); at += kBlock) {
        Xor(lastInput, &cipher[at]);
        lastInput = TeaDecryptECB(lastInput, key);
        TeaBlock plain = lastInput;
        Xor(plain, lastCipher.data());
        std::ranges::copy(plain, &stream[at]);
        std::ranges::copy(cipher.subspan(at, kBlock), lastCipher.begin());
    }

    const std::size_t start = 1 + (stream[0] & 7) + kSalt;
    const std::size_t end = stream.size() - kTail;
    if (start > end || std::any_of(stream.begin() + end, stream.end(), [](auto byte) { return byte != 0; })) {
        return std::nullopt;
    }
    return Bytes(stream.begin() + start, stream.begin() + end);
}

}  // namespace SorvGame
