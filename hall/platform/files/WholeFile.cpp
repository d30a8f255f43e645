/*
 * Reads a file whole, and replaces one by writing a temporary file beside it and renaming that
 * over the old name. Readers therefore see either the old or the new content.
 */
#include "hall/platform/files/WholeFile.h"

#include <unistd.h>

namespace SorvGame {
namespace {

struct Closer {
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using File = std::unique_ptr<std::FILE, Closer>;

}  // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    const File file(std::fopen(path.c_str(), "rb"));
    if (!file) return std::nullopt;

    std::string content;
    std::array<char, 4096> piece;
    while (const std::size_t length = std::fread(piece.data(), 1, piece.size(), file.get())) {
        content.append(piece.data(), length);
    }
    // fread gives 0 both at the end and on an error; ferror tells them apart, so a partly read
    // file is not passed off as whole.
    return std::ferror(file.get()) ? std::nullopt : std::optional(content);
}

bool ReplaceFile(const std::filesystem::path& path, const std::function<bool(std::FILE*)>& writer) {
    std::string beside =
        path.string() + ".XXXXXX";  // each writer's own: another client may save the same file
    // mkstemp puts the chosen name into beside, which the rename and the removal below rely on.
    const int descriptor = mkstemp(beside.data());
    File file(descriptor < 0 ? nullptr : fdopen(descriptor, "wb"));
    if (!file) return false;

    // The content must be on the disk before the name points to it.
    const bool written = writer(file.get()) && std::fflush(file.get()) == 0 && fsync(fileno(file.get())) == 0;
    // Closing can still report a failed write. release() hands the file over, so Closer doesn't
    // close it a second time.
    const bool closed = std::fclose(file.release()) == 0;
    std::error_code error;
    if (written && closed) std::filesystem::rename(beside, path, error);
    if (written && closed && !error) return true;
    // The temporary file must not stay behind when writing, closing or renaming failed.
    std::filesystem::remove(beside, error);
    return false;
}

bool ReplaceFile(const std::filesystem::path& path, std::string_view content) {
    return ReplaceFile(path, [&](std::FILE* file) {
        return std::fwrite(content.data(), 1, content.size(), file) == content.size();
    });
}

}  // namespace SorvGame

std::size_t ZKGPlatform::readImgDataFrom(const std::filesystem::path& path, std::span<std::uint8_t> buffer) {
    const std::string content = SorvGame::ReadFile(path).value_or("");
    if (content.size() > buffer.size()) return 0;
    std::ranges::copy(content, buffer.begin());
    return content.size();
}
