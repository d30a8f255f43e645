// Texts of fixed fields, as many of the community server's older messages have them: led by a length of 16 bits.
//
//     takeText(in, entry.m_abNick, entry.shNickLen);
//
// A length beyond what the message allows stands alone, and the next field follows at once.
#pragma once

#include <algorithm>

#include "hall/protocol/DecodeHelper.h"

namespace SorvGame {

// Some messages allow for more than the field has room for: the rest is dropped.
template <class Char, std::size_t room>
void takeText(CDecodeHelper& in, Char (&field)[room], std::int16_t& length, std::int16_t longest = room) {
    const std::int16_t announced = in.DecodeInt16();
    const bool isThere = announced > 0 && announced <= longest;
    const BytesView text = in.DecodeBuffer(isThere ? announced : 0);
    length = static_cast<std::int16_t>(std::min(text.size(), room));
    std::copy_n(text.begin(), length, field);
}

// For requests: what is too long is left out.
template <class Value>
Value whole(const Value& value, std::size_t longest) {
    return value.size() <= longest ? value : Value();
}
template <class Value, class Char, std::size_t room>
Value whole(const Value& value, const Char (&/*field*/)[room]) {
    return whole(value, room);
}

}  // namespace SorvGame
