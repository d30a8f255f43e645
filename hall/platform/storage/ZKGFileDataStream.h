// A file that is read and written value by value: little-endian, without padding or tags.
//
//     ZKGFileDataStream file;
//     if (!file.Open(path, OpenRead | OpenWrite | OpenTruncate)) return false;
//     file << uin << openid << accountType;
//     return file.Close();  // false when the disk was full
//
//     while (file >> line) use(line);  // ends with the file
//
// A std::string is written with a zero behind it, by which it is found again; a `const char*` without.
#pragma once

#include <cstdint>
#include <cstdio>
#include <cstring>
#include <memory>
#include <span>
#include <string>
#include <type_traits>

namespace ZKGPlatform {

enum EOpenFlag : unsigned { OpenRead = 1, OpenWrite = 2, OpenAppend = 4, OpenTruncate = 8, OpenText = 16 };

template <class Type>
concept Arithmetic = std::is_arithmetic_v<Type>;

class ZKGFileDataStream {
public:
    // Closes what was open. Text files open for both reading and writing. Flags that make no sense together
    // change nothing; the answer is then whether a file is open.
    bool Open(const std::string& path, unsigned flags);
    // False when something that was written, now or before, did not reach the file. So too `Flush`.
    bool Close();
    bool Flush();

    // How many bytes were moved: fewer at the end of the file, on a full disk, or when nothing is open.
    std::size_t Read(std::span<std::uint8_t> bytes);
    std::size_t Write(std::span<const std::uint8_t> bytes);

    void Seek(std::uint64_t position);
    std::uint64_t Tell() const;
    std::uint64_t Size() const;  // as first measured since `Open`; later writes don't change it
    bool Eof() const;            // from the last byte on

    // True until a write, or the reading of a value, fails; `Open` starts afresh.
    explicit operator bool() const { return !failed_; }

    template <Arithmetic Number>
    ZKGFileDataStream& operator<<(Number number) {
        Write({reinterpret_cast<const std::uint8_t*>(&number), sizeof number});
        return *this;
    }
    ZKGFileDataStream& operator<<(const std::string& text);
    ZKGFileDataStream& operator<<(const char* text);

    // What cannot be read whole stays as it was.
    template <Arithmetic Number>
    ZKGFileDataStream& operator>>(Number& number) {
        std::uint8_t bytes[sizeof number];
        if (!readWhole(bytes)) return *this;
        if constexpr (std::is_same_v<Number, bool>)
            number = bytes[0] != 0;
        else
            std::memcpy(&number, bytes, sizeof number);
        return *this;
    }
    ZKGFileDataStream& operator>>(std::string& text);

private:
    struct CloseFile {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };

    bool readWhole(std::span<std::uint8_t> bytes);

    std::unique_ptr<std::FILE, CloseFile> file_;
    mutable std::uint64_t size_ = 0;  // 0: not measured
    bool failed_ = false;
};

}  // namespace ZKGPlatform
