// Fields at fixed places in a block of bytes, numbers little-endian. One function lists them, and serves both ways:
//
//     void fields(auto& block, Seat& seat) {
//         block.number(4, seat.side);
//         block.text(7, 64, seat.nick);           // with its NUL
//     }
//     fields(FieldReader{bytes}, seat);
//
// The block has room for all of them: who reads has looked at its size before.
#pragma once

#include <bit>
#include <cstring>
#include <string>
#include <string_view>

namespace game {

static_assert(std::endian::native == std::endian::little);

struct FieldReader {
    template <class Number>
    void number(std::size_t at, Number& value) const {
        std::memcpy(&value, bytes.data() + at, sizeof value);
    }
    void text(std::size_t at, std::size_t room, std::string& value) const {
        const std::string_view field = bytes.substr(at, room);
        value = field.substr(0, field.find('\0'));
    }

    std::string_view bytes;
};

struct FieldWriter {
    template <class Number>
    void number(std::size_t at, const Number& value) const {
        std::memcpy(bytes.data() + at, &value, sizeof value);
    }
    void text(std::size_t at, std::size_t room, const std::string& value) const {
        value.copy(bytes.data() + at, room - 1);
    }

    std::string& bytes;  // zeros until now
};

}  // namespace game
