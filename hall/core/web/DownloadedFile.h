// A file that is being downloaded. It grows beside its place, and takes it when it is whole; until then the old one stays:
//
//     map.dat             the file
//     map.dattemp         what has come of the new one; another download may go on there
//     map.dattemp_down    when the file was last changed, as the server has told
#pragma once

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>

namespace SorvGame {

class DownloadedFile {
public:
    DownloadedFile(std::filesystem::path place, bool resume);

    const std::string& lastModified() const { return lastModified_; }  // of the old one; empty when unknown
    std::uint64_t oldSize() const { return oldSize_; }
    std::uint64_t size() const { return size_; }  // of the new one so far

    // Each is false when the disk does not take it.
    bool begin(bool goesOn);  // otherwise the new one starts afresh
    bool append(std::string_view piece);
    bool finish(const std::string& lastModified);

private:
    std::filesystem::path place_, beside_, date_;
    std::string lastModified_;
    std::uint64_t oldSize_ = 0, size_ = 0;
    std::ofstream out_;
};

}  // namespace SorvGame
