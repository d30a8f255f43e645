/*
 * Reads files whole, and replaces them by writing a new file beside the old one and renaming it. A
 * lock on the unfinished file, held from before the first byte until after the rename, tells a
 * writer at work from one that was stopped. `removeUnfinished` takes away only what nobody holds.
 */
#include "base/WholeFile.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <memory>
#include <vector>

namespace base {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view kUnfinished = ".unfinished-";

struct Closer {
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using File = std::unique_ptr<std::FILE, Closer>;

// Who writes a file holds it for as long as it has this name.
bool hold(std::FILE* file) {
    return flock(fileno(file), LOCK_EX | LOCK_NB) == 0;
}

}  // namespace

std::optional<std::string> readFile(const fs::path& path) {
    const File file(std::fopen(path.c_str(), "rb"));
    if (!file) return std::nullopt;

    // In one piece. What tells no size, or has grown since, follows in others.
    struct stat facts {};
    fstat(fileno(file.get()), &facts);
    std::string content;
    // One byte more than the size is asked for, so a file of 10 bytes gives 10 of 11 and the loop
    // ends at once. A full read means there may be more.
    for (std::size_t room = std::size_t(facts.st_size) + 1, read = room; read == room; room = 4096) {
        const std::size_t length = content.size();
        content.resize(length + room);
        read = std::fread(content.data() + length, 1, room, file.get());
        content.resize(length + read);
    }
    return std::ferror(file.get()) ? std::nullopt : std::optional(content);
}

bool replaceFile(const fs::path& path, const std::function<bool(std::FILE*)>& writer, Disk disk) {
    // Each writer's own: another client may save the same file.
    std::string beside = path.string().append(kUnfinished) + "XXXXXX";
    // `mkstemp` writes the real name into `beside`. It is in the same folder as the target, since
    // a rename works only within one file system.
    const int descriptor = mkstemp(beside.data());
    const File file(descriptor < 0 ? nullptr : fdopen(descriptor, "wb"));
    if (!file) return false;
    hold(file.get());
    // The flush must come first: `putInPlace` opens the file by its name, and `fsync` knows
    // nothing of bytes still in this buffer.
    if (writer(file.get()) && std::fflush(file.get()) == 0 && putInPlace(beside, path, disk)) return true;
    std::error_code none;
    fs::remove(beside, none);
    return false;
}

bool replaceFile(const fs::path& path, std::string_view content, Disk disk) {
    const auto write = [&](std::FILE* file) {
        return content.empty() || std::fwrite(content.data(), 1, content.size(), file) == content.size();
    };
    return replaceFile(path, write, disk);
}

bool putInPlace(const fs::path& finished, const fs::path& place, Disk disk) {
    // The content must be on the disk before the name points to it.
    const File file(std::fopen(finished.c_str(), "rb"));
    if (!file || (disk == Disk::Wait && fsync(fileno(file.get())) != 0)) return false;
    std::error_code fault;
    fs::rename(finished, place, fault);
    return !fault;
}

void removeUnfinished(const fs::path& folder) {
    std::error_code fault;
    // Collected first and removed afterwards, so that the folders don't change while they are
    // walked through.
    std::vector<fs::path> found;
    for (fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, fault),
         end;
         !fault && entry != end; entry.increment(fault))
        if (entry->path().filename().string().find(kUnfinished) != std::string::npos)
            found.push_back(entry->path());
    for (const fs::path& path : found) {
        const File file(std::fopen(path.c_str(), "rb"));
        // The system drops a lock when its process dies, so a lock that can be had means that the
        // writer is gone.
        if (file && hold(file.get())) fs::remove(path, fault);
    }
}

}  // namespace base
