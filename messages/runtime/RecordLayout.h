// Records as data: what construct() and the text dump read, once for all records. DefineRecords.inc fills the
// tables; only the runtime and tests that walk over all records look into them.
#pragma once
#include <concepts>
#include <cstdint>
#include <span>

#include "messages/runtime/Record.h"

namespace gemlo_pdx {

enum class Number : std::uint8_t { kInt8, kUint8, kInt16, kUint16, kInt32, kUint32, kInt64, kUint64 };

template <class T>
constexpr Number numberOf() {
    constexpr int kWidth = sizeof(T) == 1 ? 0 : sizeof(T) == 2 ? 2 : sizeof(T) == 4 ? 4 : 6;
    return Number(kWidth + std::unsigned_integral<T>);
}

std::int64_t readNumber(const void* at, Number type);
void writeNumber(void* at, Number type, std::int64_t value);
constexpr std::size_t widthOf(Number type) {
    return std::size_t{1} << (int(type) / 2);
}
constexpr bool isUnsigned(Number type) {
    return int(type) % 2 != 0;
}

struct Field {
    enum Kind : std::uint8_t {
        kNumber,
        kSize,
        kArray,
        kRecords,
        kFixed,
        kFixedRecords,
        kNested,
        kString,
        kUnion
    };

    const char* label;  // "[iSeq]"
    Kind kind;
    std::uint32_t offset;
    Number type = {};  // of a number or of an array's elements
    std::uint32_t capacity = 1;
    std::uint32_t governor = 0;  // offset of the count or the selector
    Number governorType = {};
    std::int64_t initial = 0;
    const RecordLayout* record = nullptr;
    const UnionLayout* members = nullptr;
    bool secret = false;  // the dump tells no more than its length

    std::int64_t governorIn(const void* record) const;
};

struct RecordLayout {
    const char* name;
    std::size_t size;
    bool cleared;  // construct() clears the arrays as well
    std::span<const Field> fields;
    std::size_t statedSize;  // the largest packed one; 0: that of all fields
};

struct UnionLayout {
    struct Case {
        std::int64_t selector;
        const char* label;
        const RecordLayout* record;
    };
    std::span<const Case> cases;

    const Case* find(std::int64_t selector) const;
};

}  // namespace gemlo_pdx
