/*
 * Writes a download to a file beside its place and moves it there once whole. The constructor
 * finds out what is on the disk, then come `begin`, `append` for each piece and `finish`.
 */
#include "hall/core/web/DownloadedFile.h"

#include "base/WholeFile.h"

namespace SorvGame {
namespace {

namespace fs = std::filesystem;

std::uint64_t sizeOf(const fs::path& file) {
    std::error_code fault;
    const auto size = fs::file_size(file, fault);
    return fault ? 0 : size;
}

}  // namespace

DownloadedFile::DownloadedFile(fs::path place, bool resume)
    : place_(std::move(place)), beside_(place_.string() + "temp"), date_(beside_.string() + "_down") {
    std::error_code fault;
    if (fs::exists(place_, fault)) {
        std::ifstream date(date_);
        std::getline(date, lastModified_);
        oldSize_ = sizeOf(place_);
    }
    // Beside a file that has a date may lie a part of any later one.
    if (resume && lastModified_.empty()) size_ = sizeOf(beside_);
}

bool DownloadedFile::begin(bool goesOn) {
    if (!goesOn) size_ = 0;
    out_.open(beside_, std::ios::binary | (size_ > 0 ? std::ios::app : std::ios::trunc));
    return out_.is_open();
}

bool DownloadedFile::append(std::string_view piece) {
    // Flushed each time, so a full disk shows at once and `size_` counts only what was written.
    if (!out_.write(piece.data(), std::streamsize(piece.size())).flush()) return false;
    size_ += piece.size();
    return true;
}

bool DownloadedFile::finish(const std::string& lastModified) {
    out_.close();
    // Closing can fail too, so the stream is checked after it. The date follows the move: a new
    // date beside an old file would keep that file from being renewed.
    if (!out_ || !base::putInPlace(beside_, place_)) return false;
    base::replaceFile(date_, lastModified + '\n');
    return true;
}

}  // namespace SorvGame
