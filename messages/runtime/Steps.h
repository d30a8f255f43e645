// The steps that a record's pack() and unpack() consist of. Each works on a copy of the cursor, which the
// compiler keeps in registers, and gives it back when it goes out of scope or calls another record.
#pragma once
#include <bit>
#include <concepts>
#include <cstdint>
#include <cstring>

#include "messages/runtime/PdxBuffers.h"
#include "messages/runtime/PdxError.h"

#define PDX_INLINE [[gnu::always_inline]] inline

namespace gemlo_pdx {

// Does nothing, but lets number() treat one-byte values like the wider ones.
PDX_INLINE std::uint8_t bigEndian(std::uint8_t value) {
    return value;
}
PDX_INLINE std::uint16_t bigEndian(std::uint16_t value) {
    return __builtin_bswap16(value);
}
PDX_INLINE std::uint32_t bigEndian(std::uint32_t value) {
    return __builtin_bswap32(value);
}
PDX_INLINE std::uint64_t bigEndian(std::uint64_t value) {
    return __builtin_bswap64(value);
}
// The swaps above are unconditional and would produce the wrong order on a big-endian machine.
static_assert(std::endian::native == std::endian::little);

// pack() or unpack() over a caller's block.
template <class Buffer, class Block, class Operation>
int overBlock(Block block, std::size_t* used, Operation operation) {
    if (!block.data()) return PdxError::kNullPointer;
    Buffer buffer(block);
    const int result = operation(buffer);
    // Steps created inside the operation are gone by now and have written their cursor back, so
    // this is also right after a failure.
    if (used) *used = buffer.used;
    return result;
}

// How many elements of an array travel, checked before any of them does.
struct CountCheck {
    // A count equal to the capacity passes. The sign is tested before the cast, which would turn
    // -1 into a huge number and report the wrong error.
    template <std::integral Count>
    PDX_INLINE static int check(Count count, std::size_t capacity) {
        if (std::signed_integral<Count> && count < Count{}) return PdxError::kNegativeCount;
        return static_cast<std::size_t>(count) > capacity ? PdxError::kCountTooLarge : 0;
    }
};

// Writes fields in wire order through its own cursor. While another record packs into the same
// buffer, out_.used holds the position: pause() stores it, resume() takes it back. A copy would
// write its own cursor back on destruction, hence no copying.
class PackSteps : public CountCheck {
public:
    PDX_INLINE explicit PackSteps(PdxWriteBuf& out) : out_(out) { resume(); }
    PDX_INLINE ~PackSteps() { pause(); }
    PackSteps(const PackSteps&) = delete;

    template <std::integral T>
    PDX_INLINE int number(T value) {
        if (room() < sizeof(T)) return PdxError::kNoRoom;
        // bigEndian() exists for unsigned types alone; the cast keeps the bits of a negative
        // value.
        auto wire = bigEndian(static_cast<std::make_unsigned_t<T>>(value));
        std::memcpy(at_, &wire, sizeof wire);
        at_ += sizeof wire;
        return 0;
    }

    template <std::integral T>
    PDX_INLINE int numbers(const T* values, std::size_t count) {
        // Bytes need no swapping and are copied in one go or not at all. Wider elements go one by
        // one, so three 16-bit numbers in five bytes write two before kNoRoom.
        if constexpr (sizeof(T) == 1) {
            if (room() < count) return PdxError::kNoRoom;
            std::memcpy(at_, values, count);
            at_ += count;
        } else {
            for (std::size_t i = 0; i < count; ++i)
                if (int error = number(values[i])) return error;
        }
        return 0;
    }

    template <class Record>
    PDX_INLINE int records(const Record* records, std::size_t count) {
        // The record packs from out_.used on; without pause() it would overwrite what these steps
        // have written since the last one.
        pause();
        int error = 0;
        for (std::size_t i = 0; i < count && !error; ++i) error = records[i].pack(out_);
        return finish(error);
    }

    // The count must have passed check() before, as it is merely cast here.
    PDX_INLINE int countedNumbers(const auto* values, std::integral auto count) {
        return numbers(values, static_cast<std::size_t>(count));
    }
    PDX_INLINE int countedRecords(const auto* records, std::integral auto count) {
        return this->records(records, static_cast<std::size_t>(count));
    }

    template <class Union>
    PDX_INLINE int member(const Union& value, std::int64_t selector) {
        pause();
        return finish(value.pack(selector, out_));
    }

    // Sends the length including the NUL, the characters and the NUL. Searching capacity - 1
    // characters leaves room for the NUL, so a full array loses its last one.
    int string(const char* text, std::size_t capacity) {
        if (room() < 4) return PdxError::kNoRoom;
        auto length = static_cast<std::uint32_t>(strnlen(text, capacity - 1));
        std::uint8_t* start = at_;
        at_ += 4;
        if (room() < length + 1) return PdxError::kNoRoom;
        std::uint32_t wire = bigEndian(length + 1);
        std::memcpy(start, &wire, 4);
        std::memcpy(at_, text, length);
        at_[length] = 0;
        at_ += length + 1;
        return 0;
    }

    // The size of the next record or union member. Its true value is written over it once that is packed.
    template <std::integral T>
    PDX_INLINE int size(T value) {
        // The value given is a placeholder; finish() needs the place behind it to go back and to
        // count from.
        if (int error = number(value)) return error;
        sized_ = at_;
        sizeWidth_ = sizeof(T);
        return 0;
    }

private:
    // Fills in the size after a successful record or member. It counts the bytes behind the size
    // field and is written backwards from there, low byte first, which gives big-endian order for
    // any width: 300 in two bytes puts 2c last and 01 before it. Forgetting sized_ afterwards
    // keeps the next record from changing it again.
    PDX_INLINE int finish(int error) {
        resume();
        if (!sized_ || error) return error;
        auto size = static_cast<std::size_t>(at_ - sized_);
        for (std::size_t i = 1; i <= sizeWidth_; ++i, size >>= 8)
            *(sized_ - i) = static_cast<std::uint8_t>(size);
        sized_ = nullptr;
        return 0;
    }
    PDX_INLINE std::size_t room() const { return static_cast<std::size_t>(end_ - at_); }
    PDX_INLINE void pause() { out_.used = static_cast<std::size_t>(at_ - out_.data); }
    PDX_INLINE void resume() {
        at_ = out_.data + out_.used;
        end_ = out_.data + out_.capacity;
    }

    PdxWriteBuf& out_;
    std::uint8_t* at_;
    std::uint8_t* end_;
    std::uint8_t* sized_ = nullptr;  // behind the size field
    std::size_t sizeWidth_ = 0;
};

// Reads what PackSteps writes, with the same handing over of the cursor. Missing data gives
// kNoData, and a number that is cut off leaves its target unchanged.
class UnpackSteps : public CountCheck {
public:
    PDX_INLINE explicit UnpackSteps(PdxReadBuf& in) : in_(in) { resume(); }
    PDX_INLINE ~UnpackSteps() { pause(); }
    UnpackSteps(const UnpackSteps&) = delete;

    template <std::integral T>
    PDX_INLINE int number(T& value) {
        std::make_unsigned_t<T> wire;
        if (left() < sizeof wire) return PdxError::kNoData;
        std::memcpy(&wire, at_, sizeof wire);
        value = static_cast<T>(bigEndian(wire));
        at_ += sizeof wire;
        return 0;
    }

    // left() guards the source alone. That count fits into values is up to the caller, by check()
    // or a fixed size.
    template <std::integral T>
    PDX_INLINE int numbers(T* values, std::size_t count) {
        if constexpr (sizeof(T) == 1) {
            if (left() < count) return PdxError::kNoData;
            std::memcpy(values, at_, count);
            at_ += count;
        } else {
            for (std::size_t i = 0; i < count; ++i)
                if (int error = number(values[i])) return error;
        }
        return 0;
    }

    template <class Record>
    PDX_INLINE int records(Record* records, std::size_t count) {
        pause();
        int error = 0;
        for (std::size_t i = 0; i < count && !error; ++i) error = records[i].unpack(in_);
        return finish(error);
    }

    // Where a message ends inside a list, the count says how much of it has come.
    template <std::integral Count>
    PDX_INLINE int countedNumbers(auto* values, Count& count) {
        const int error = numbers(values, static_cast<std::size_t>(count));
        // Wider elements may have arrived in part, but none of them is counted.
        if (error) count = 0;
        return error;
    }
    template <class Record, std::integral Count>
    PDX_INLINE int countedRecords(Record* records, Count& count) {
        pause();
        int error = 0;
        // The count shrinks to the complete records: if five are announced and the third fails, it
        // becomes 2.
        for (Count i = 0; i < count && !error; ++i) {
            error = records[i].unpack(in_);
            if (error) count = i;
        }
        return finish(error);
    }

    template <class Union>
    PDX_INLINE int member(Union& value, std::int64_t selector) {
        pause();
        return finish(value.unpack(selector, in_));
    }

    // The length has to fit the remaining data, then the array, before anything is copied. It
    // includes the NUL, which must be the first one in the string: 61 00 63 00 with length 4 has
    // its first at 1 instead of 3 and is refused.
    int string(char* text, std::size_t capacity) {
        std::uint32_t length;
        if (int error = number(length)) return error;
        if (left() < length) return PdxError::kNoData;
        if (length > capacity) return PdxError::kStringTooLong;
        if (length == 0) return PdxError::kStringTooShort;
        std::memcpy(text, at_, length);
        at_ += length;
        if (strnlen(text, length) == length - 1) return 0;
        // The bytes are already in the array, so even a refused string gets an end.
        text[capacity - 1] = 0;
        return PdxError::kStringLengthWrong;
    }

    template <std::integral T>
    PDX_INLINE int size(T& value) {
        if (int error = number(value)) return error;
        // With this check the announced end cannot lie behind the data, and finish() may jump
        // there without another test.
        if (value < 0 || static_cast<std::size_t>(value) > left()) return PdxError::kNoData;
        announcedEnd_ = at_ + value;
        return 0;
    }

private:
    // A newer server may send more than we know of: what a record or member left over is not the next field's.
    PDX_INLINE int finish(int error) {
        // If a size of 10 was announced and the record read 8, the cursor moves on by 2. After an
        // error it stays where reading stopped. The announced end is dropped in both cases, as it
        // belongs to one record.
        resume();
        if (!error && announcedEnd_ && at_ < announcedEnd_) at_ = announcedEnd_;
        announcedEnd_ = nullptr;
        return error;
    }
    PDX_INLINE std::size_t left() const { return static_cast<std::size_t>(end_ - at_); }
    PDX_INLINE void pause() { in_.used = static_cast<std::size_t>(at_ - in_.data); }
    PDX_INLINE void resume() {
        at_ = in_.data + in_.used;
        end_ = in_.data + in_.length;
    }

    PdxReadBuf& in_;
    const std::uint8_t* at_;
    const std::uint8_t* end_;
    const std::uint8_t* announcedEnd_ = nullptr;
};

}  // namespace gemlo_pdx
