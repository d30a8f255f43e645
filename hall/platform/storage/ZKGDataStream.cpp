/*
 * Turns texts into bytes and back on top of the Read and Write of the derived class. A read that
 * gets nothing, or too little for a number, sets the failure flag that ends a reading loop.
 */
#include "hall/platform/storage/ZKGDataStream.h"

#include <bit>

namespace ZKGPlatform {

static_assert(std::endian::native == std::endian::little, "the files are little-endian");

ZKGDataStream& ZKGDataStream::operator<<(const std::string& text) {
    Write({reinterpret_cast<const std::uint8_t*>(text.c_str()), text.size() + 1});
    return *this;
}

ZKGDataStream& ZKGDataStream::operator<<(const char* text) {
    Write({reinterpret_cast<const std::uint8_t*>(text), std::strlen(text)});
    return *this;
}

ZKGDataStream& ZKGDataStream::operator>>(std::string& text) {
    text.clear();
    std::uint8_t byte = 0;
    // A zero at once is an empty text and no failure; only the end of the stream before any byte
    // is.
    while (Read({&byte, 1}) == 1) {
        if (byte == 0) return *this;
        text.push_back(static_cast<char>(byte));
    }
    // The last text of a file that was cut short still counts.
    if (text.empty()) failed_ = true;
    return *this;
}

ZKGDataStream& ZKGDataStream::operator>>(std::unique_ptr<char[]>& text) {
    std::string read;
    *this >> read;
    // make_unique zeroes the array, which supplies the closing zero, also after a failed read.
    text = std::make_unique<char[]>(read.size() + 1);
    CopyBytes(text.get(), read.data(), int(read.size()));
    return *this;
}

bool ZKGDataStream::readWhole(std::span<std::uint8_t> bytes) {
    if (Read(bytes) == bytes.size()) return true;
    failed_ = true;
    return false;
}

void CopyBytes(void* to, const void* from, int count) {
    // memmove allows the ranges to overlap. A negative count would turn into a huge size_t.
    if (count > 0) std::memmove(to, from, std::size_t(count));
}

}  // namespace ZKGPlatform
