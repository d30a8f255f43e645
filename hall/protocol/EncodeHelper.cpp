#include "hall/protocol/EncodeHelper.h"

#include <algorithm>
#include <limits>
#include <string>

namespace SorvGame {

void CEncodeHelper::append(std::uint64_t value, int width) {
    while (width--) bytes_.push_back(value >> 8 * width);
}

bool CEncodeHelper::overwrite(std::uint64_t value, int width, std::size_t place) {
    CEncodeHelper field;
    field.append(value, width);
    return EncodeBufferAt(field.bytes(), place);
}

bool CEncodeHelper::EncodeBufferAt(BytesView bytes, std::size_t place) {
    if (place > bytes_.size() || bytes.size() > bytes_.size() - place) return false;
    std::ranges::copy(bytes, bytes_.begin() + place);
    return true;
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

void CEncodeHelper::EncodeTLVInt16(std::uint16_t type, std::uint16_t value) {
    EncodeInt16(type);
    EncodeInt16(sizeof value);
    EncodeInt16(value);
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
