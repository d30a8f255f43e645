// The byte fields of a record whose count is another field. They hold texts, keys and whole packed records.
//
//   setText(request.szOpenID, request.nOpenIDLen, openId);      cut to the field, never within a character
//   name = textOf(reply.szNickName, reply.iNickNameLen);        up to the first NUL
//   mail.unpack(bytesOf(entry.szM_acMsgPara, entry.iM_iMsgParaLen));
//
// A count outside of its field counts as the nearest one inside.
#pragma once
#include <algorithm>
#include <concepts>
#include <cstring>
#include <string_view>

#include "messages/runtime/PdxBuffers.h"

template <class Byte, std::size_t capacity, std::integral Count>
requires(sizeof(Byte) == 1) gemlo_pdx::BytesView bytesOf(const Byte (&field)[capacity], Count count) {
    return {field, static_cast<std::size_t>(std::clamp<std::int64_t>(count, 0, capacity))};
}

template <class Byte, std::size_t capacity, std::integral Count>
std::string_view textOf(const Byte (&field)[capacity], Count count) {
    auto text = reinterpret_cast<const char*>(field);
    return {text, strnlen(text, bytesOf(field, count).size)};
}

template <class Byte, std::size_t capacity, std::integral Count>
requires(sizeof(Byte) == 1) void setText(Byte (&field)[capacity], Count& count, std::string_view text,
                                         std::size_t limit = capacity) {
    std::size_t size = std::min({text.size(), limit, capacity});
    auto insideCharacter = [&] { return size < text.size() && (text[size] & 0xC0) == 0x80; };
    while (size > 0 && insideCharacter()) --size;
    std::copy_n(text.data(), size, field);
    count = static_cast<Count>(size);
}
