// A file as a stream of values.
//
//     ZKGFileDataStream file;
//     if (!file.Open(path, OpenRead | OpenWrite | OpenTruncate)) return false;
//     file << uin << openid << accountType;
//     return file.Close();  // false when the disk was full
#pragma once

#include <cstdio>

#include "hall/platform/storage/ZKGDataStream.h"

namespace ZKGPlatform {

enum EOpenFlag : unsigned { OpenRead = 1, OpenWrite = 2, OpenAppend = 4, OpenTruncate = 8, OpenText = 16 };

class ZKGFileDataStream : public ZKGDataStream {
public:
    // Closes what was open, and starts afresh after a failure. Text files open for both reading and writing. Flags that
    // make no sense together change nothing; the answer is then whether a file is open.
    bool Open(const std::string& path, unsigned flags);
    // False when something that was written, now or before, did not reach the file. So too `Flush`.
    bool Close();
    bool Flush();

    std::size_t Read(std::span<std::uint8_t> bytes) override;
    std::size_t Write(std::span<const std::uint8_t> bytes) override;

    void Seek(std::uint64_t position) override;
    std::uint64_t Tell() const override;
    std::uint64_t Size() const override;  // as first measured since `Open`; later writes don't change it

private:
    struct CloseFile {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };

    std::unique_ptr<std::FILE, CloseFile> file_;
    mutable std::uint64_t size_ = 0;  // 0: not measured
};

}  // namespace ZKGPlatform
