#include "hall/protocol/EncodeHelper.h"

#include <limits>
#include <string>

namespace SorvGame {

void CEncodeHelper::append(std::uint64_t value, int width) {
    while (width--) bytes_.push_back(value >> 8 * width);
}

void CEncodeHelper::EncodeString(BytesView text) {
    spoilt_ |= text.size() > std::numeric_limits<std::int16_t>::max();  // readers take the length as signed
    EncodeInt16(text.size());
    EncodeBuffer(text);
}

void CEncodeHelper::EncodeStringWithCharHead(BytesView text) {
    spoilt_ |= text.size() > std::numeric_limits<std::uint8_t>::max();
    EncodeChar(text.size());
    EncodeBuffer(text);
}

void CEncodeHelper::EncodeTLVInt(std::uint16_t type, std::uint32_t value) {
    EncodeInt16(type);
    EncodeInt16(sizeof value);
    EncodeInt32(value);
}

void CEncodeHelper::EncodeTLVBuffer(std::uint16_t type, BytesView bytes) {
    EncodeInt16(type);
    EncodeString(bytes);
}

void CEncodeHelper::EncodeTLVToString(std::uint16_t type, std::uint32_t value) {
    EncodeTLVBuffer(type, std::to_string(value));
}

}  // namespace SorvGame
