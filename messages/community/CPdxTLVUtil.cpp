/*
 * Reads and writes a list of tagged values in place, in a buffer that the caller keeps alive: a
 * big-endian 16-bit count, then per entry a 16-bit tag, a 16-bit length and the value. An init
 * call for decoding or encoding comes first. Lookups work after either, as both set the same
 * start, used size and count. The typed Fetch() and Push() calls turn numbers into big-endian
 * bytes and back, on top of FetchTlvData() and the Push() for bytes.
 */
#include "messages/community/CPdxTLVUtil.h"

namespace {

constexpr std::size_t kCount = 2;   // bytes of the number of entries, in front of the list
constexpr std::size_t kHeader = 4;  // bytes of tag and length, in front of each value
constexpr std::size_t kLargest = INT16_MAX;

std::uint16_t read16(const std::uint8_t* at) {
    return static_cast<std::uint16_t>(at[0] << 8 | at[1]);
}

void write16(std::uint8_t* at, std::size_t value) {
    at[0] = static_cast<std::uint8_t>(value >> 8);
    at[1] = static_cast<std::uint8_t>(value);
}

}  // namespace

int CPdxTLVUtil::initTLVDecodeBuffer(gemlo_pdx::BytesView list) {
    if (!list.data() || list.size() == 0 || list.size() > kLargest) return -1;
    // The least is 2 + 4 + 1 = 7 bytes, so a lone entry with an empty value is refused.
    if (list.size() < kCount + kHeader + 1) return -2;
    // Read as signed, a count from 0x8000 up turns negative and fails the next test.
    auto count = static_cast<std::int16_t>(read16(list.data()));
    if (count <= 0) return -3;
    std::size_t at = kCount;
    // A list may hold fewer entries than it counts: a rest too short for another one is no error.
    for (int i = 0; i < count && list.size() - at > kHeader; ++i) {
        std::size_t length = read16(list.data() + at + 2);
        at += kHeader;
        if (length > list.size() - at) return -4;
        at += length;
    }
    *this = {};
    list_ = list.data();
    capacity_ = used_ = list.size();
    count_ = count;
    return 0;
}

std::optional<gemlo_pdx::BytesView> CPdxTLVUtil::FetchTlvData(std::uint16_t tag) const {
    std::size_t at = kCount;
    // The count is tested first: in a fresh object used_ is 0, and used_ - at would wrap around.
    for (int i = 0; i < count_ && used_ - at >= kHeader; ++i) {
        const std::uint8_t* entry = list_ + at;
        std::size_t length = read16(entry + 2);
        at += kHeader;
        // Decoding skips a header that ends the list exactly, so its length may still point past
        // the end.
        if (length > used_ - at) break;
        if (read16(entry) == tag) return gemlo_pdx::BytesView(entry + kHeader, length);
        at += length;
    }
    return std::nullopt;
}

template <class Number>
int CPdxTLVUtil::fetchNumber(std::uint16_t tag, Number& value) const {
    auto found = FetchTlvData(tag);
    if (!found) return -1;
    if (found->size() != sizeof(Number)) return -2;
    std::uint32_t bits = 0;
    // The first byte is the highest: ff fe gives 0xfffe, which is -2 as an int16.
    for (std::size_t i = 0; i < sizeof(Number); ++i) bits = bits << 8 | found->data()[i];
    value = static_cast<Number>(bits);
    return 0;
}

int CPdxTLVUtil::Fetch(std::uint16_t tag, std::int8_t& value) const {
    return fetchNumber(tag, value);
}
int CPdxTLVUtil::Fetch(std::uint16_t tag, std::int16_t& value) const {
    return fetchNumber(tag, value);
}
int CPdxTLVUtil::Fetch(std::uint16_t tag, std::int32_t& value) const {
    return fetchNumber(tag, value);
}

int CPdxTLVUtil::Fetch(std::uint16_t tag, gemlo_pdx::WritableBytes value) const {
    auto found = FetchTlvData(tag);
    if (!found) return -1;
    if (found->size() > value.size()) return -2;
    std::copy_n(found->data(), found->size(), value.data());
    return 0;
}

int CPdxTLVUtil::initTLVEncodeBuffer(gemlo_pdx::WritableBytes room) {
    if (!room.data() || room.size() < kCount + kHeader || room.size() > kLargest) return -1;
    *this = {};
    list_ = room_ = room.data();
    capacity_ = room.size();
    used_ = kCount;
    return 0;
}

int CPdxTLVUtil::Push(std::uint16_t tag, gemlo_pdx::BytesView value) {
    // After decoding room_ is null, so a received list can't be extended.
    if (!room_ || !value.data()) return -1;
    std::size_t left = capacity_ - used_;
    // Subtracting from the room left, not adding to the size, keeps a huge size from wrapping
    // around.
    if (left < kHeader || value.size() > left - kHeader) return -1;
    if (FetchTlvData(tag)) return -2;
    std::uint8_t* entry = room_ + used_;
    write16(entry, tag);
    write16(entry + 2, value.size());
    std::copy_n(value.data(), value.size(), entry + kHeader);
    used_ += kHeader + value.size();
    // The count is rewritten each time, so the buffer holds a complete list after every Push().
    write16(room_, static_cast<std::size_t>(++count_));
    return 0;
}

template <class Number>
int CPdxTLVUtil::pushNumber(std::uint16_t tag, Number value) {
    std::uint8_t bytes[sizeof(Number)];
    for (std::size_t i = 0; i < sizeof(Number); ++i)
        bytes[i] = static_cast<std::uint8_t>(value >> 8 * (sizeof(Number) - 1 - i));
    return Push(tag, bytes);
}

int CPdxTLVUtil::Push(std::uint16_t tag, std::int8_t value) {
    return pushNumber(tag, value);
}
int CPdxTLVUtil::Push(std::uint16_t tag, std::int16_t value) {
    return pushNumber(tag, value);
}
int CPdxTLVUtil::Push(std::uint16_t tag, std::int32_t value) {
    return pushNumber(tag, value);
}
