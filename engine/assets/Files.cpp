/*
 * Finds files by name and changes those given by path. fullPath tries each folder of searched_
 * below root_ and remembers hits in found_; read and unpack build on it. Changing the root, the
 * search paths or a file through write, remove or rename forgets the hits, since another file may
 * now come first. A writable folder made here is temporary and is removed when another is set, on
 * reset and at the end.
 */
#include "engine/assets/Files.h"

#include <cstdlib>
#include <filesystem>

#include "engine/assets/Log.h"
#include "engine/base/Single.h"

namespace engine {
namespace fs = std::filesystem;
namespace {

fs::path packagedAssets() {
    if (const char* set = std::getenv("ZOZUV_ASSETS")) return fs::absolute(set);
    std::error_code none;
    // If the link can't be read, the path is empty and the result is plain "assets", relative to
    // the working directory.
    return fs::read_symlink("/proc/self/exe", none).parent_path() / "assets";
}

std::string folder(std::string_view path) {
    std::string text(path);
    if (!text.ends_with('/')) text += '/';
    return text;
}

bool report(const std::error_code& fault, const char* what, const std::string& path) {
    if (fault) warn(std::string("cannot ") + what + " " + path + ": " + fault.message());
    return !fault;
}

}  // namespace

Files::Files() {
    setRoot(packagedAssets().string());
}

Files::~Files() {
    dropTemporary();
}

void Files::dropTemporary() {
    std::error_code none;
    // Only a folder made by writable() sets the flag, so one named through setWritable is never
    // deleted. The exchange makes a second call do nothing.
    if (std::exchange(temporary_, false)) fs::remove_all(writable_, none);
}

void Files::setRoot(std::string_view path) {
    root_ = folder(path);
    purgePaths();
}

void Files::setWritable(std::string_view path) {
    dropTemporary();
    writable_ = folder(path);
    makeFolder(writable_);
}

const std::string& Files::writable() {
    if (writable_.empty()) {
        std::error_code none;
        std::string path = (fs::temp_directory_path(none) / "zozuv-XXXXXX").string();
        // mkdtemp writes the real name over the six X in place, so path is right only after this
        // call.
        temporary_ = mkdtemp(path.data()) != nullptr;
        writable_ = folder(path);
    }
    return writable_;
}

void Files::addSearchPath(std::string_view path) {
    if (std::ranges::find(searched_, path) == searched_.end()) searched_.emplace_back(path);
    purgePaths();
}

void Files::addSearchPathInFront(std::string_view path) {
    // A path already listed moves to the front, whereas addSearchPath leaves it where it stands.
    std::erase(searched_, path);
    searched_.emplace(searched_.begin(), path);
    purgePaths();
}

void Files::reset() {
    dropTemporary();
    writable_.clear();
    searched_ = {""};
    setRoot(packagedAssets().string());
}

void Files::purgePaths() {
    found_.clear();
}

std::string Files::fullPath(std::string_view name) {
    if (name.empty()) return {};
    std::error_code none;
    if (name.front() == '/') return fs::is_regular_file(name, none) ? std::string(name) : std::string();
    // Only hits are remembered; a name that wasn't found is sought anew each time.
    if (const auto known = found_.find(std::string(name)); known != found_.end()) return known->second;

    for (const std::string& folder : searched_) {
        // With the root "/r/", the folder "UI" and the name "a.png" this is "/r/UI/a.png"; the
        // folder "" stands for the root itself.
        const fs::path path = fs::path(root_) / folder / name;  // an absolute folder replaces the root
        if (fs::is_regular_file(path, none)) return found_[std::string(name)] = path.string();
    }
    return {};
}

std::string Files::read(std::string_view name) {
    return base::readFile(fullPath(name)).value_or("");
}

bool Files::write(const std::string& path, std::string_view bytes, base::Disk disk) {
    purgePaths();
    if (base::replaceFile(path, bytes, disk)) return true;
    warn("cannot write " + path);
    return false;
}

bool Files::unpack(std::string_view name, const std::string& path) {
    const std::string packaged = read(name);
    if (packaged.empty() || path.empty()) return false;
    // An equal copy is not written again. A missing one reads as "", which can't equal the
    // packaged bytes, known here not to be empty.
    return packaged == read(path) || (makeFolder(fs::path(path).parent_path()) && write(path, packaged));
}

bool Files::remove(const std::string& path) {
    purgePaths();
    std::error_code fault;
    return fs::remove(path, fault) && report(fault, "remove", path);
}

bool Files::rename(const std::string& from, const std::string& to) {
    purgePaths();
    std::error_code fault;
    fs::rename(from, to, fault);
    return report(fault, "rename to", to);
}

bool Files::makeFolder(const std::string& path) {
    std::error_code fault;
    // The returned bool is no use here: it is false when the folder already stands. Only the error
    // code tells.
    fs::create_directories(path, fault);
    return report(fault, "make the folder", path);
}

Files& files() {
    // Built on the first call and destroyed when the program exits normally, which removes the
    // temporary folder.
    static const struct AtExit {
        ~AtExit() { single<Files>().dropTemporary(); }
    } atExit;
    return single<Files>();
}

}  // namespace engine
