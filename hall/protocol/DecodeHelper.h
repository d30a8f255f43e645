// Reads the fields of a message one behind the other, big-endian.
//
//     CDecodeHelper in(message.body);
//     const std::uint32_t uin = in.DecodeInt32();
//     const std::string nick = in.DecodeString(40);
//     if (!in.isComplete()) return;
//
// A field that is not there reads as 0 or empty, and so does everything behind it.
#pragma once

#include <cstdint>
#include <string>

#include "hall/platform/crypto/Bytes.h"
#include "hall/protocol/WithoutEffect.h"

namespace SorvGame {

class CDecodeHelper : public CodecWithoutEffect {
public:
    explicit CDecodeHelper(BytesView bytes) : rest_(bytes) {}

    std::uint8_t DecodeChar() { return take(1); }
    std::int16_t DecodeInt16() { return take(2); }
    std::int32_t DecodeInt32() { return take(4); }
    std::int64_t DecodeInt64() { return take(8); }
    BytesView DecodeBuffer(std::size_t length);
    void Skip(std::size_t length) { DecodeBuffer(length); }

    // Texts end at a zero byte. One that is cut short by the end of the message is read as far as it goes.
    std::string DecodeString(std::size_t maxLength = SIZE_MAX);  // GBK, never ends in half a character
    std::string DecodeStringWithCharHead(std::size_t maxLength = SIZE_MAX);  // the same, with an 8-bit length
    std::string DecodeString_Ex(std::size_t maxLength = SIZE_MAX);           // any bytes

    // Bytes that stand elsewhere, as a text of less than `room` characters. Empty when they are more.
    static std::string DecodeNetBufferToString(BytesView bytes, std::size_t room = SIZE_MAX);

    BytesView rest() const { return rest_; }
    bool isComplete() const { return complete_; }  // no field was missing so far

private:
    std::uint64_t take(std::size_t width);
    std::string_view text(std::size_t length);

    BytesView rest_;
    bool complete_ = true;
};

}  // namespace SorvGame
