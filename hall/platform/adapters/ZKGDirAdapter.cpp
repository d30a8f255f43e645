#include "hall/platform/adapters/ZKGDirAdapter.h"

#include <mutex>

#include "hall/platform/adapters/ZKGConsoleAdapter.h"
#include "host/Host.h"

namespace ZKGPlatform {
namespace {

std::mutex lock;  // guards what follows
std::string appPath, cachePath, writablePath, storagePath;
bool storageIsReady = false;

void set(auto& value, const auto& next) {
    std::lock_guard guard(lock);
    value = next;
}

// What the Java side said before is made up for.
bool listen() {
    const auto hear = [](std::string_view method, std::string word, void (*set)(const std::string& path)) {
        host::onCall("com/varnok/zgame/dir/ZKGDir", method, [=](const std::string& path) {
            ZKGConsoleAdapter().Print((word + "=" + path).c_str());
            set(path);
        });
    };
    hear("setAppPath", "appPath", ZKGDirAdapter::SetAppPath);
    hear("setCachePath", "cachePath", ZKGDirAdapter::SetCachePath);
    hear("setWritablePath", "writablePath", ZKGDirAdapter::SetWritablePath);
    hear("setSDPath", "sdPath", ZKGDirAdapter::SetExternalStoragePath);
    host::onCall("com/varnok/zgame/dir/ZKGDir", "notifySDState", [](bool isReady) {
        ZKGConsoleAdapter().Print(isReady ? "ready=1" : "ready=0");
        ZKGDirAdapter::SetExternalStroageRedy(isReady);
    });
    return true;
}

auto get(const auto& value) {
    std::lock_guard guard(lock);
    return value;
}

}  // namespace

ZKGDirAdapter::ZKGDirAdapter() {
    [[maybe_unused]] static const bool listens = listen();
}

std::string ZKGDirAdapter::GetCachePath() const {
    return get(storagePath) + "Android/data/com.varnok.kwpt.PembaZIVO/files/";
}
std::string ZKGDirAdapter::GetWritablePath() const {
    return get(writablePath);
}
std::string ZKGDirAdapter::GetAppPath() const {
    return get(appPath);
}
std::string ZKGDirAdapter::GetLogPath() const {
    return get(cachePath);
}

void ZKGDirAdapter::SetAppPath(const std::string& path) {
    set(appPath, path);
}
void ZKGDirAdapter::SetCachePath(const std::string& path) {
    set(cachePath, path);
}
void ZKGDirAdapter::SetWritablePath(const std::string& path) {
    set(writablePath, path);
}
void ZKGDirAdapter::SetExternalStoragePath(const std::string& path) {
    set(storagePath, path);
}
void ZKGDirAdapter::SetExternalStroageRedy(bool isReady) {
    set(storageIsReady, isReady);
}
bool ZKGDirAdapter::IsExternalStorageReady() {
    return get(storageIsReady);
}

}  // namespace ZKGPlatform
