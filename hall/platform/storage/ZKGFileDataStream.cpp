#include "hall/platform/storage/ZKGFileDataStream.h"

namespace ZKGPlatform {
namespace {

struct Mode {
    const char* name = nullptr;
    std::initializer_list<unsigned> flags;
};

const char* modeOf(unsigned flags) {
    static const Mode modes[] = {
        {"rb", {1}},   {"wb", {2, 10}},  {"r+b", {3}},     {"ab", {4, 6}},       {"a+b", {7}},
        {"w+b", {11}}, {"r+", {17, 19}}, {"w+", {18, 27}}, {"a+", {20, 22, 23}},
    };
    for (const Mode& mode : modes)
        if (std::ranges::count(mode.flags, flags)) return mode.name;
    return nullptr;
}

}  // namespace

bool ZKGFileDataStream::Open(const std::string& path, unsigned flags) {
    const char* mode = modeOf(flags);
    if (!mode) return file_ != nullptr;
    Close();
    failed_ = false;
    file_.reset(std::fopen(path.c_str(), mode));
    // Appending goes to the end anyway; this makes `Tell` say so before the first write.
    if (file_ && (flags & OpenAppend)) std::fseek(file_.get(), 0, SEEK_END);
    return file_ != nullptr;
}

bool ZKGFileDataStream::Close() {
    size_ = 0;
    if (file_ && std::fclose(file_.release()) != 0) failed_ = true;
    return !failed_;
}

bool ZKGFileDataStream::Flush() {
    if (file_ && std::fflush(file_.get()) != 0) failed_ = true;
    return !failed_;
}

std::size_t ZKGFileDataStream::Read(std::span<std::uint8_t> bytes) {
    return file_ ? std::fread(bytes.data(), 1, bytes.size(), file_.get()) : 0;
}

std::size_t ZKGFileDataStream::Write(std::span<const std::uint8_t> bytes) {
    const std::size_t written = file_ ? std::fwrite(bytes.data(), 1, bytes.size(), file_.get()) : 0;
    if (written < bytes.size()) failed_ = true;
    return written;
}

void ZKGFileDataStream::Seek(std::uint64_t position) {
    if (file_) fseeko(file_.get(), static_cast<off_t>(position), SEEK_SET);
}

std::uint64_t ZKGFileDataStream::Tell() const {
    return file_ ? static_cast<std::uint64_t>(std::max<off_t>(ftello(file_.get()), 0)) : 0;
}

std::uint64_t ZKGFileDataStream::Size() const {
    if (size_ == 0 && file_) {
        const off_t position = ftello(file_.get());
        fseeko(file_.get(), 0, SEEK_END);
        size_ = Tell();
        fseeko(file_.get(), position, SEEK_SET);
    }
    return size_;
}

}  // namespace ZKGPlatform
