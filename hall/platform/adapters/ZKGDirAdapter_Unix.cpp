/*
 * Walks a folder entry by entry with opendir and readdir, and makes, removes and tests paths.
 * FindFile splits a pattern into folder and extension and opens the folder; findNextFile then
 * moves on to the next match, which the getters describe. Size, kind and times are asked of the
 * file system anew at each call, by the path built from root_ and name_. With no current entry
 * that path is empty, and size and times read 0.
 */
#include "hall/platform/adapters/ZKGDirAdapter_Unix.h"

#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>

namespace ZKGPlatform {
namespace {

// All zeros stand for a failed stat; S_ISDIR does not take them for a folder.
struct stat statusOf(const std::string& path) {
    struct stat status {};
    if (stat(path.c_str(), &status) != 0) return {};
    return status;
}

std::string_view extensionOf(std::string_view name) {
    const std::size_t dot = name.rfind('.');
    return dot == name.npos ? "" : name.substr(dot + 1);
}

}  // namespace

bool ZKGDirAdapter_Unix::FindFile(const std::string& pattern) {
    Close();
    if (pattern.empty()) return false;
    std::size_t separator = pattern.rfind(GetNativeSeparator());
    if (separator == std::string::npos) separator = pattern.rfind('\\');
    if (separator != std::string::npos) root_ = pattern.substr(0, separator + 1);
    const std::string name = pattern.substr(separator + 1);
    if (name.find('.') != std::string::npos) extension_ = extensionOf(name);
    folder_.reset(opendir(root_.c_str()));
    return folder_ != nullptr;
}

bool ZKGDirAdapter_Unix::findNextFile() {
    while (const dirent* entry = folder_ ? readdir(folder_.get()) : nullptr) {
        name_ = entry->d_name;
        if (extension_.empty() || extension_ == "*" || extensionOf(name_) == extension_) return true;
        // Folders pass whatever their extension, "." and ".." among them; IsDots tells those two
        // apart.
        if (IsDirectory()) return true;
    }
    name_.clear();
    return false;
}

void ZKGDirAdapter_Unix::Close() {
    folder_.reset();
    name_.clear();
}

std::string ZKGDirAdapter_Unix::GetFilePath() const {
    return name_.empty() ? "" : root_ + name_;
}
std::string ZKGDirAdapter_Unix::getFileTitle() const {
    // "a.tar.gz" gives "a.tar"; without a dot the whole name stays.
    return name_.substr(0, name_.rfind('.'));
}
std::uint64_t ZKGDirAdapter_Unix::GetLength() const {
    return static_cast<std::uint64_t>(statusOf(GetFilePath()).st_size);
}
bool ZKGDirAdapter_Unix::IsDirectory() const {
    return S_ISDIR(statusOf(GetFilePath()).st_mode);
}
std::int64_t ZKGDirAdapter_Unix::GetCreationTime() const {
    return statusOf(GetFilePath()).st_ctime;
}
std::int64_t ZKGDirAdapter_Unix::GetLastAccessTime() const {
    return statusOf(GetFilePath()).st_atime;
}
std::int64_t ZKGDirAdapter_Unix::GetLastWriteTime() const {
    return statusOf(GetFilePath()).st_mtime;
}

bool ZKGDirAdapter_Unix::MakeDir(const std::string& path) {
    // One level only: false when the parent is missing or the path exists already.
    return mkdir(path.c_str(), 0700) == 0;
}
bool ZKGDirAdapter_Unix::RemoveDir(const std::string& path) {
    return rmdir(path.c_str()) == 0;
}
bool ZKGDirAdapter_Unix::Remove(const std::string& path) {
    return std::remove(path.c_str()) == 0;
}
bool ZKGDirAdapter_Unix::Exists(const std::string& path) const {
    return access(path.c_str(), F_OK) == 0;
}

}  // namespace ZKGPlatform
