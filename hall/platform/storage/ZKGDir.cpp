/*
 * Forwards each call to an IDirAdapter, of which there are two kinds of owner. The static methods
 * share one adapter for the whole process, while a walk uses the adapter its own ZKGDir holds, so
 * asking for a path or removing a file in the middle of a walk goes through a different adapter
 * object.
 */
#include "hall/platform/storage/ZKGDir.h"

namespace ZKGPlatform {
namespace {

// Made on the first call and kept from then on; C++ guarantees that a local static is initialized
// once, even when several threads arrive together. The factory must deliver an adapter, as the
// result is dereferenced unchecked.
IDirAdapter& folders() {
    static const std::unique_ptr<IDirAdapter> adapter = CreateAdapterFactory()->CreateDirAdapter();
    return *adapter;
}

}  // namespace

std::string ZKGDir::GetAppPath() {
    return folders().GetAppPath();
}
std::string ZKGDir::GetWritablePath() {
    return folders().GetWritablePath();
}
std::string ZKGDir::GetCachePath() {
    return folders().GetCachePath();
}
std::string ZKGDir::GetLogPath() {
    return folders().GetLogPath();
}
std::string ZKGDir::GetResourcePath() {
    return folders().GetResourcePath();
}

bool ZKGDir::Exists(const std::string& path) {
    return folders().Exists(path);
}
bool ZKGDir::MakeDir(const std::string& path) {
    return folders().MakeDir(path);
}
bool ZKGDir::RemoveDir(const std::string& path) {
    return folders().RemoveDir(path);
}
bool ZKGDir::Remove(const std::string& path) {
    return folders().Remove(path);
}

// `adapter_` is null if the constructor was given null or the object has been moved from. The walk
// then fails at once, and the getters below give their empty values.
bool ZKGDir::FindFile(const std::string& pattern) {
    return adapter_ && adapter_->FindFile(pattern);
}
bool ZKGDir::findNextFile() {
    return adapter_ && adapter_->findNextFile();
}
void ZKGDir::Close() {
    if (adapter_) adapter_->Close();
}

std::string ZKGDir::GetRoot() const {
    return adapter_ ? adapter_->GetRoot() : "";
}
std::string ZKGDir::GetFileName() const {
    return adapter_ ? adapter_->GetFileName() : "";
}
std::string ZKGDir::getFileTitle() const {
    return adapter_ ? adapter_->getFileTitle() : "";
}
std::string ZKGDir::GetFilePath() const {
    return adapter_ ? adapter_->GetFilePath() : "";
}
std::uint64_t ZKGDir::GetFileSize() const {
    return adapter_ ? adapter_->GetLength() : 0;
}
bool ZKGDir::IsDots() const {
    return adapter_ && adapter_->IsDots();
}
bool ZKGDir::IsDirectory() const {
    return adapter_ && adapter_->IsDirectory();
}
std::int64_t ZKGDir::GetCreationTime() const {
    return adapter_ ? adapter_->GetCreationTime() : 0;
}
std::int64_t ZKGDir::GetLastAccessTime() const {
    return adapter_ ? adapter_->GetLastAccessTime() : 0;
}
std::int64_t ZKGDir::GetLastWriteTime() const {
    return adapter_ ? adapter_->GetLastWriteTime() : 0;
}

}  // namespace ZKGPlatform
