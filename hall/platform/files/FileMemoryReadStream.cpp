/*
 * Takes the whole source into memory at once, so that Get and IsEnd just move through a string and
 * differ by where it came from.
 */
#include "hall/platform/files/FileMemoryReadStream.h"

#include <cstdio>

#include "base/WholeFile.h"

namespace SorvGame {

FileMemoryReadStream::FileMemoryReadStream(const std::filesystem::path& file) : isFile_(true) {
    std::optional<std::string> content = base::readFile(file);
    failed_ = !content;
    if (content) bytes_ = std::move(*content);
}

FileMemoryReadStream::FileMemoryReadStream(const char* memory, std::size_t length)
    : bytes_(memory ? std::string(memory, length) : ""), isFile_(false), failed_(bytes_.empty()) {}

int FileMemoryReadStream::Get() {
    // The cast keeps bytes from 0x80 up positive, so 0xFF can't be taken for EOF.
    if (at_ < bytes_.size()) return static_cast<unsigned char>(bytes_[at_++]);
    missed_ = true;
    return isFile_ ? EOF : 0;
}

bool FileMemoryReadStream::IsEnd() const {
    return isFile_ ? missed_ : at_ == bytes_.size();
}

void FileMemoryReadStream::Close() {
    // A closed file has no bytes left and gives EOF from then on.
    if (isFile_) bytes_.clear();
    at_ = 0;
}

}  // namespace SorvGame
