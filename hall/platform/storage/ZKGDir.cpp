#include "hall/platform/storage/ZKGDir.h"

#include <sys/stat.h>
#include <unistd.h>

#include <cstdio>
#include <mutex>

#include "host/Host.h"

namespace ZKGPlatform {
namespace {

// Written on a thread of the Java side, read on any.
class AppFolders {
public:
    AppFolders() {
        for (auto [setter, folder] :
             {std::pair{"setAppPath", &app_}, std::pair{"setCachePath", &cache_},
              std::pair{"setWritablePath", &writable_}, std::pair{"setSDPath", &storage_}})
            host::onCall("com/varnok/zgame/dir/ZKGDir", setter, [this, folder = folder](std::string path) {
                std::lock_guard lock(mutex_);
                *folder = std::move(path);
            });
    }

    std::string app() const { return read(app_); }
    std::string cache() const { return read(cache_); }
    std::string writable() const { return read(writable_); }
    std::string storage() const { return read(storage_); }

private:
    std::string read(const std::string& folder) const {
        std::lock_guard lock(mutex_);
        return folder;
    }

    mutable std::mutex mutex_;
    std::string app_, cache_, writable_, storage_;
};

const AppFolders& appFolders() {
    static const AppFolders folders;
    return folders;
}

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

std::string ZKGDir::GetAppPath() {
    return appFolders().app();
}
std::string ZKGDir::GetWritablePath() {
    return appFolders().writable();
}
std::string ZKGDir::GetLogPath() {
    return appFolders().cache();
}
std::string ZKGDir::GetCachePath() {
    return appFolders().storage() + "Android/data/com.varnok.kwpt.PembaZIVO/files/";
}

bool ZKGDir::Exists(const std::string& path) {
    return access(path.c_str(), F_OK) == 0;
}
bool ZKGDir::MakeDir(const std::string& path) {
    return mkdir(path.c_str(), 0700) == 0;
}
bool ZKGDir::RemoveDir(const std::string& path) {
    return rmdir(path.c_str()) == 0;
}
bool ZKGDir::Remove(const std::string& path) {
    return std::remove(path.c_str()) == 0;
}

bool ZKGDir::FindFile(const std::string& pattern) {
    Close();
    if (pattern.empty()) return false;
    std::size_t separator = pattern.rfind(NATIVE_SEPARATOR);
    if (separator == std::string::npos) separator = pattern.rfind('\\');
    if (separator != std::string::npos) root_ = pattern.substr(0, separator + 1);
    const std::string name = pattern.substr(separator + 1);
    if (name.find('.') != std::string::npos) extension_ = extensionOf(name);
    folder_.reset(opendir(root_.c_str()));
    return folder_ != nullptr;
}

bool ZKGDir::findNextFile() {
    while (const dirent* entry = folder_ ? readdir(folder_.get()) : nullptr) {
        name_ = entry->d_name;
        if (extension_.empty() || extension_ == "*" || extensionOf(name_) == extension_) return true;
        if (IsDirectory()) return true;
    }
    name_.clear();
    return false;
}

void ZKGDir::Close() {
    folder_.reset();
    name_.clear();
}

std::string ZKGDir::GetFileName() const {
    return name_;
}
std::string ZKGDir::getFileTitle() const {
    return name_.substr(0, name_.rfind('.'));
}
std::string ZKGDir::GetFilePath() const {
    return name_.empty() ? "" : root_ + name_;
}
std::uint64_t ZKGDir::GetFileSize() const {
    return static_cast<std::uint64_t>(statusOf(GetFilePath()).st_size);
}
bool ZKGDir::IsDots() const {
    return name_ == "." || name_ == "..";
}
bool ZKGDir::IsDirectory() const {
    return S_ISDIR(statusOf(GetFilePath()).st_mode);
}
std::int64_t ZKGDir::GetCreationTime() const {
    return statusOf(GetFilePath()).st_ctime;
}
std::int64_t ZKGDir::GetLastAccessTime() const {
    return statusOf(GetFilePath()).st_atime;
}
std::int64_t ZKGDir::GetLastWriteTime() const {
    return statusOf(GetFilePath()).st_mtime;
}

}  // namespace ZKGPlatform
