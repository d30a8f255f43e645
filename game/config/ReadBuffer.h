// Reads the fields of a table row one behind the other, little-endian and without padding:
//
//     in.value(id).text(name, 256).value(price).list(prizes, 5);
//     if (!in) ...        // the data ended too early, or makes no sense; what comes behind that is as it was
#pragma once

#include <algorithm>
#include <bit>
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Number.h"

namespace game {

class ReadBuffer {
public:
    explicit ReadBuffer(std::span<const std::uint8_t> data) : rest_(data) {}

    template <class Number>
    requires std::is_arithmetic_v<Number> ReadBuffer& value(Number& number) {
        static_assert(std::endian::native == std::endian::little);
        const auto bytes = take(sizeof(Number));
        if (whole_) std::memcpy(&number, bytes.data(), sizeof(Number));
        return *this;
    }
    // A text in a field of fixed width, which ends at the first zero.
    ReadBuffer& text(std::string& text, std::size_t width) {
        const auto bytes = take(width);
        if (whole_) text.assign(bytes.begin(), std::find(bytes.begin(), bytes.end(), 0));
        return *this;
    }
    // A number that is written as a text, in such a field.
    template <class Number>
    ReadBuffer& number(Number& number, std::size_t width) {
        std::string digits;
        text(digits, width);
        if (whole_) number = engine::numberOf<Number>(digits);
        return *this;
    }
    // A list with room for so many entries, used or not; the number before them tells how many count. An entry is a number
    // or reads itself.
    template <class Count = std::int32_t, class Entry>
    ReadBuffer& list(std::vector<Entry>& list, int room) {
        Count count = 0;
        return value(count).entries(list, count, room);
    }
    template <class Entry>
    ReadBuffer& entries(std::vector<Entry>& list, std::int64_t count, int room) {
        require(count >= 0 && count <= room);
        list.clear();
        for (int place = 0; place < room && whole_; ++place) {
            Entry entry{};
            if constexpr (std::is_arithmetic_v<Entry>)
                value(entry);
            else
                entry.read(*this);
            if (place < count) list.push_back(std::move(entry));
        }
        return *this;
    }
    // What comes next makes no sense otherwise.
    void require(bool condition) { whole_ = whole_ && condition; }
    explicit operator bool() const { return whole_; }

private:
    std::span<const std::uint8_t> take(std::size_t width) {
        whole_ = whole_ && width <= rest_.size();
        if (!whole_) return {};
        const auto bytes = rest_.first(width);
        rest_ = rest_.subspan(width);
        return bytes;
    }

    std::span<const std::uint8_t> rest_;
    bool whole_ = true;
};

}  // namespace game
