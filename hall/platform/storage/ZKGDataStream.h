// Bytes that are read and written value by value: little-endian, without padding or tags.
//
//     stream << uin << openid << accountType;
//     while (stream >> line) use(line);  // ends with the stream
//
// A std::string is written with a zero behind it, by which it is found again; a `const char*` without. What the bytes
// lie in, says the derived class: ZKGFileDataStream, ZKGMemoryDataStream.
#pragma once

#include <cstdint>
#include <cstring>
#include <memory>
#include <span>
#include <string>
#include <type_traits>

namespace ZKGPlatform {

template <class Type>
concept Arithmetic = std::is_arithmetic_v<Type>;

class ZKGDataStream {
public:
    virtual ~ZKGDataStream() = default;

    // How many bytes were moved: fewer at the end, on a full disk, or when nothing is open.
    virtual std::size_t Read(std::span<std::uint8_t> bytes) = 0;
    virtual std::size_t Write(std::span<const std::uint8_t> bytes) = 0;

    virtual void Seek(std::uint64_t position) = 0;
    virtual std::uint64_t Tell() const = 0;
    virtual std::uint64_t Size() const = 0;
    bool Eof() const { return Tell() + 1 >= Size(); }  // from the last byte on

    // True until a write, or the reading of a value, fails.
    explicit operator bool() const { return !failed_; }

    template <Arithmetic Number>
    ZKGDataStream& operator<<(Number number) {
        Write({reinterpret_cast<const std::uint8_t*>(&number), sizeof number});
        return *this;
    }
    ZKGDataStream& operator<<(const std::string& text);
    ZKGDataStream& operator<<(const char* text);

    // What cannot be read whole stays as it was.
    template <Arithmetic Number>
    ZKGDataStream& operator>>(Number& number) {
        std::uint8_t bytes[sizeof number];
        if (!readWhole(bytes)) return *this;
        if constexpr (std::is_same_v<Number, bool>)
            number = bytes[0] != 0;
        else
            std::memcpy(&number, bytes, sizeof number);
        return *this;
    }
    ZKGDataStream& operator>>(std::string& text);
    ZKGDataStream& operator>>(std::unique_ptr<char[]>& text);  // a new one, with a zero at its end

protected:
    bool failed_ = false;

private:
    bool readWhole(std::span<std::uint8_t> bytes);
};

void CopyBytes(void* to, const void* from, int count);  // nothing for a count below 1

}  // namespace ZKGPlatform
