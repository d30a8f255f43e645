// A list of values by tag, packed into a byte field of a message: the sections of a profile, say, or the
// scene that a player is locked in.
//
//   CPdxTLVUtil list;
//   if (list.initTLVDecodeBuffer(reply.bytes_szTLVBuf()) != 0) return;
//   if (auto section = list.FetchTlvData(tag)) diamonds.unpack(*section);
//
// The list stays in the buffer it came in, which holds at most 32767 bytes; whatever they claim, nothing
// outside is read. Of a tag that occurs twice the first one counts. Results below 0 are failures and change
// nothing.
#pragma once
#include <cstdint>
#include <optional>

#include "messages/runtime/PdxBuffers.h"

class CPdxTLVUtil {
public:
    void Reset() { *this = {}; }

    // Takes a received list. -1: no bytes or too many, -2: too few, -3: no entries, -4: cut short.
    int initTLVDecodeBuffer(gemlo_pdx::BytesView list);

    std::optional<gemlo_pdx::BytesView> FetchTlvData(std::uint16_t tag) const;

    // -1: no such tag, -2: the value has another width, or is larger than `value`.
    int Fetch(std::uint16_t tag, std::int8_t& value) const;
    int Fetch(std::uint16_t tag, std::int16_t& value) const;
    int Fetch(std::uint16_t tag, std::int32_t& value) const;
    int Fetch(std::uint16_t tag, gemlo_pdx::WritableBytes value) const;

    // Starts an empty list in `room`, which holds a list from the first Push() on. -1: no room for an entry.
    int initTLVEncodeBuffer(gemlo_pdx::WritableBytes room);

    // -1: no bytes given or no room left, -2: the tag is taken.
    int Push(std::uint16_t tag, std::int8_t value);
    int Push(std::uint16_t tag, std::int16_t value);
    int Push(std::uint16_t tag, std::int32_t value);
    int Push(std::uint16_t tag, gemlo_pdx::BytesView value);
    int SetTlvData(std::uint16_t tag, gemlo_pdx::BytesView value) { return Push(tag, value); }

    int GetTlvCount() const { return count_; }
    std::size_t GetBuffLen() const { return used_; }

private:
    template <class Number>
    int fetchNumber(std::uint16_t tag, Number& value) const;
    template <class Number>
    int pushNumber(std::uint16_t tag, Number value);

    const std::uint8_t* list_ = nullptr;
    std::uint8_t* room_ = nullptr;  // the same place, while writing
    std::size_t capacity_ = 0;
    std::size_t used_ = 0;
    int count_ = 0;
};
