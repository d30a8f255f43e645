// The records that travel between the client and the game services. A record names its fields in the order in
// which they are written:
//
//     struct _tagOrvoToken {
//         std::int32_t type = 0;
//         std::string value;
//         void pass(auto& fields) { fields(type, value); }
//     };
//
//     const std::string bytes = OBase::encode(token);
//     const auto token = OBase::decode<_tagOrvoToken>(bytes);
//
// Numbers are big-endian, a truth is one byte, texts and arrays follow their length. Fields that the bytes do
// not reach keep what a new record holds.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace OBase {

using OString = std::string;
using AString = OString;
template <class Item>
using OArray = std::vector<Item>;
template <class Item>
using AArray = OArray<Item>;

class COrvoBufferWriter {
public:
    template <class... Fields>
    void operator()(Fields&... fields) {
        (put(fields), ...);
    }
    std::string take() { return std::move(bytes_); }

private:
    template <class Number>
    requires std::is_arithmetic_v<Number> || std::is_enum_v<Number>
    void put(Number number) {
        for (int shift = 8 * sizeof(Number) - 8; shift >= 0; shift -= 8)
            bytes_ += char(std::uint64_t(number) >> shift);
    }
    void put(const std::string& text) {
        put(std::int32_t(text.size()));
        bytes_ += text;
    }
    template <class Item>
    void put(std::vector<Item>& items) {
        put(std::int32_t(items.size()));
        for (Item& item : items) item.pass(*this);
    }

    std::string bytes_;
};

class COrvoBufferReader {
public:
    explicit COrvoBufferReader(std::string_view bytes) : rest_(bytes) {}

    template <class... Fields>
    void operator()(Fields&... fields) {
        (get(fields), ...);
    }
    bool isWhole() const { return isWhole_; }  // until now each field was there

private:
    template <class Number>
    requires std::is_arithmetic_v<Number> || std::is_enum_v<Number>
    void get(Number& number) {
        if (rest_.size() < sizeof(Number)) {
            rest_ = {};
            isWhole_ = false;
            return;
        }
        std::uint64_t value = 0;
        for (unsigned char byte : rest_.substr(0, sizeof(Number))) value = value << 8 | byte;
        number = Number(value);
        rest_.remove_prefix(sizeof(Number));
    }
    void get(std::string& text) {
        std::int32_t length = 0;
        get(length);
        isWhole_ = isWhole_ && length >= 0 && std::size_t(length) <= rest_.size();
        if (length <= 0 || std::size_t(length) > rest_.size()) return;
        text = rest_.substr(0, length);
        rest_.remove_prefix(length);
    }
    template <class Item>
    void get(std::vector<Item>& items) {
        std::int32_t count = 0;
        get(count);
        for (; count > 0 && !rest_.empty(); --count) items.emplace_back().pass(*this);
        isWhole_ = isWhole_ && count <= 0;
    }

    std::string_view rest_;
    bool isWhole_ = true;
};

template <class Record>
std::string encode(Record record) {
    COrvoBufferWriter out;
    record.pass(out);
    return out.take();
}

// Into a buffer that must be larger than the record, and then ends with it. False: both are as they were.
template <class Record>
bool encode(Record record, std::span<char>& buffer) {
    const std::string bytes = encode(std::move(record));
    if (bytes.size() >= buffer.size()) return false;
    bytes.copy(buffer.data(), bytes.size());
    buffer = buffer.first(bytes.size());
    return true;
}

// False when the bytes end before the record does, which then has as much as there was.
template <class Record>
bool Convert(std::string_view bytes, Record& record) {
    COrvoBufferReader in(bytes);
    record.pass(in);
    return in.isWhole();
}

template <class Record>
Record decode(std::string_view bytes) {
    Record record;
    Convert(bytes, record);
    return record;
}

}  // namespace OBase
