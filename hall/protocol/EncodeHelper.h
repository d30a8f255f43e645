// Writes the fields of a message one behind the other, big-endian.
//
//     CEncodeHelper out;
//     out.EncodeInt32(uin);
//     out.EncodeString(openId);
//
// No call needs to be checked: a text that does not fit its length field spoils the whole, and a spoilt
// message is never sent.
#pragma once

#include <cstdint>

#include "hall/platform/crypto/Bytes.h"
#include "hall/protocol/WithoutEffect.h"

namespace SorvGame {

class CEncodeHelper : public CodecWithoutEffect {
public:
    void EncodeChar(std::uint8_t value) { bytes_.push_back(value); }
    void EncodeInt16(std::uint16_t value) { append(value, 2); }
    void EncodeInt32(std::uint32_t value) { append(value, 4); }
    void EncodeInt64(std::uint64_t value) { append(value, 8); }
    void EncodeBuffer(BytesView bytes) { bytes_.insert(bytes_.end(), bytes.begin(), bytes.end()); }

    void EncodeString(BytesView text);              // led by its length, 16 bits
    void EncodeStringWithCharHead(BytesView text);  // 8 bits

    // Typed fields: type, length, value.
    void EncodeTLVInt16(std::uint16_t type, std::uint16_t value);
    void EncodeTLVInt(std::uint16_t type, std::uint32_t value);
    void EncodeTLVBuffer(std::uint16_t type, BytesView bytes);
    void EncodeTLVToString(std::uint16_t type, std::uint32_t value);  // as decimal text

    // Writes over what stands already, as the length of a list that is written now:
    //
    //     const std::size_t length = out.GetCurrentPosition();
    //     out.EncodeInt32(0);
    //     const std::size_t list = out.GetCurrentPosition();
    //     ...
    //     out.EncodeInt32At(out.GetCurrentPosition() - list, length);
    //
    // False, and nothing happens, where it would reach beyond the end.
    std::size_t GetCurrentPosition() const { return bytes_.size(); }
    bool EncodeCharAt(std::uint8_t value, std::size_t place) { return overwrite(value, 1, place); }
    bool EncodeInt16At(std::uint16_t value, std::size_t place) { return overwrite(value, 2, place); }
    bool EncodeInt32At(std::uint32_t value, std::size_t place) { return overwrite(value, 4, place); }
    bool EncodeBufferAt(BytesView bytes, std::size_t place);

    const Bytes& bytes() const { return bytes_; }
    bool isSpoilt() const { return spoilt_; }

private:
    void append(std::uint64_t value, int width);
    bool overwrite(std::uint64_t value, int width, std::size_t place);

    Bytes bytes_;
    bool spoilt_ = false;
};

}  // namespace SorvGame
