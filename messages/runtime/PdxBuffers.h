// The two cursors that every record is written to and read from. Both move over a caller's bytes; one that writes
// can bring storage of its own.
//
// Anything made of single bytes converts to BytesView (and, when it may be written, to WritableBytes): a string,
// a vector, a span, a byte array inside another record.
#pragma once
#include <cstddef>
#include <cstdint>
#include <iterator>
#include <memory>
#include <span>

namespace gemlo_pdx {

template <class Range, class Byte>
concept BytesOf = requires(Range& range) {
    requires sizeof(*std::data(range)) == 1;
    reinterpret_cast<Byte*>(std::data(range));
    std::size(range);
};

template <class Byte>
struct BasicBytes : std::span<Byte> {
    BasicBytes() = default;
    BasicBytes(std::nullptr_t, std::size_t count) : BasicBytes(static_cast<Byte*>(nullptr), count) {}

    template <class Element>
    BasicBytes(Element* first, std::size_t count) : std::span<Byte>(reinterpret_cast<Byte*>(first), count) {
        static_assert(sizeof(Element) == 1);
    }

    template <class Range>
    requires BytesOf<Range, Byte> BasicBytes(Range&& range)
        : BasicBytes(std::data(range), std::size(range)) {}
};
using BytesView = BasicBytes<const std::uint8_t>;
using WritableBytes = BasicBytes<std::uint8_t>;

struct PdxWriteBuf {
    std::uint8_t* data;
    std::size_t used = 0;
    std::size_t capacity;
    std::unique_ptr<std::uint8_t[]> owned;  // what data points to, when it is not the caller's

    explicit PdxWriteBuf(WritableBytes block) : data(block.data()), capacity(block.size()) {}
    explicit PdxWriteBuf(std::size_t size)
        : capacity(size), owned(std::make_unique_for_overwrite<std::uint8_t[]>(size)) {
        data = owned.get();
    }

    std::size_t room() const { return capacity - used; }

    // Appends printf-formatted text. The NUL behind it stands in the buffer but is not counted. -1 and nothing
    // appended when both do not fit.
    [[gnu::format(printf, 2, 3)]] int textize(const char* format, ...);
};

struct PdxReadBuf {
    const std::uint8_t* data;
    std::size_t used = 0;
    std::size_t length;

    explicit PdxReadBuf(BytesView block) : data(block.data()), length(block.size()) {}
};

}  // namespace gemlo_pdx
