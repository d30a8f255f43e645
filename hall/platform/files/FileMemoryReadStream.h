// Bytes one after the other, from a file or from memory.
//
//     FileMemoryReadStream stream(path);
//     while (!stream.IsFailed() && !stream.IsEnd()) use(stream.Get());
#pragma once

#include <cstddef>
#include <filesystem>
#include <string>
#include <string_view>

namespace SorvGame {

class FileMemoryReadStream {
public:
    explicit FileMemoryReadStream(const std::filesystem::path& file);
    FileMemoryReadStream(const char* memory, std::size_t length);  // failed when there is none

    bool IsFailed() const { return failed_; }

    // Behind the last byte a file gives EOF, and memory 0.
    int Get();

    // Memory ends with its last byte; a file when there was no more to get.
    bool IsEnd() const;

    std::string_view Rest() const { return std::string_view(bytes_).substr(at_); }

    // Memory can be read from the beginning again.
    void Close();

private:
    std::string bytes_;
    std::size_t at_ = 0;
    bool isFile_;
    bool failed_;
    bool missed_ = false;
};

}  // namespace SorvGame
