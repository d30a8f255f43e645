/*
 * Keeps the folders that the Java side reports and answers the adapters' questions about them. The
 * first adapter built subscribes to the reports; each then goes through a static setter into one
 * `Folders` shared by the process, so adapters made earlier or later see the same paths. One lock
 * guards each read and write.
 */
#include "hall/platform/adapters/ZKGDirAdapter.h"

#include <mutex>

#include "base/Single.h"
#include "hall/platform/adapters/ZKGConsoleAdapter.h"
#include "host/Host.h"

namespace ZKGPlatform {
namespace {

struct Folders {
    std::mutex lock;  // guards what follows
    std::string app{}, cache{}, writable{}, storage{};
    bool storageIsReady = false;
};

template <class Type>
void set(Type Folders::*folder, const Type& next) {
    auto& folders = base::single<Folders>();
    std::lock_guard guard(folders.lock);
    folders.*folder = next;
}

// Returns a copy, made under the lock, so the caller can use it while another thread sets a new
// path.
auto get(auto Folders::*folder) {
    auto& folders = base::single<Folders>();
    std::lock_guard guard(folders.lock);
    return folders.*folder;
}

// What the Java side said before is made up for.
bool listen() {
    const auto hear = [](std::string_view method, std::string word, void (*set)(const std::string& path)) {
        // Captures by value, since the handler outlives both `hear` and its arguments.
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

}  // namespace

ZKGDirAdapter::ZKGDirAdapter() {
    // A local static is initialised once, even when threads build adapters together, so the
    // handlers are not registered again.
    [[maybe_unused]] static const bool listens = listen();
}

std::string ZKGDirAdapter::GetCachePath() const {
    // No separator is added, so the storage path must end in one. Before it is reported, the
    // result is a relative path.
    return get(&Folders::storage) + "Android/data/com.varnok.kwpt.PembaZIVO/files/";
}
std::string ZKGDirAdapter::GetWritablePath() const {
    return get(&Folders::writable);
}
std::string ZKGDirAdapter::GetAppPath() const {
    return get(&Folders::app);
}
// What Java reports through `setCachePath` comes out here, not from `GetCachePath`.
std::string ZKGDirAdapter::GetLogPath() const {
    return get(&Folders::cache);
}

void ZKGDirAdapter::SetAppPath(const std::string& path) {
    set(&Folders::app, path);
}
void ZKGDirAdapter::SetCachePath(const std::string& path) {
    set(&Folders::cache, path);
}
void ZKGDirAdapter::SetWritablePath(const std::string& path) {
    set(&Folders::writable, path);
}
void ZKGDirAdapter::SetExternalStoragePath(const std::string& path) {
    set(&Folders::storage, path);
}
void ZKGDirAdapter::SetExternalStroageRedy(bool isReady) {
    set(&Folders::storageIsReady, isReady);
}
// The state last reported; false until the first report.
bool ZKGDirAdapter::IsExternalStorageReady() {
    return get(&Folders::storageIsReady);
}

}  // namespace ZKGPlatform
