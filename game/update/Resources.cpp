#include "game/update/Resources.h"

#include <unistd.h>

#include <fstream>

#include "base/WholeFile.h"
#include "engine/assets/Files.h"
#include "game/config/Archive.h"
#include "game/config/ConfigLoadModel.h"
#include "game/config/ReadBuffer.h"
#include "game/log/Log.h"
#include "game/shell/screens/UIManager.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

namespace fs = std::filesystem;

constexpr std::int32_t kMagic = 0x67437321;
constexpr const char* kVersionFile = "korvu_version.dat";

// A set of resources, and the file that says which one it is.
struct Place {
    fs::path files, version;
};
Place arrived() {
    const fs::path folder = ConfigLoadModel::GetDravoDownLoadPath();
    return {folder / "Resources", folder / kVersionFile};
}
Place installed() {
    return {fs::path(ConfigLoadModel::GetDravoResourceUsePath()).parent_path(),
            fs::path(engine::files().writable()) / kVersionFile};
}
fs::path beside(const Place& place, const char* ending) {
    return place.files.string() + ending;
}

void drop(const Place& place) {
    std::error_code fault;
    fs::remove(place.version, fault);  // first: what is left then is no set
    fs::remove_all(place.files, fault);
}

bool report(const std::error_code& error, const char* what,
            std::source_location where = std::source_location::current()) {
    if (error) fault(std::string(what) + ": " + error.message(), where);
    return !error;
}

// Names come with the archive, and may lead nowhere else.
bool isBelow(const fs::path& name) {
    return name.is_relative() && name.has_filename() && std::ranges::find(name, "..") == name.end();
}

// The new set is complete before the old one goes, and that one stays until it is known which the new one is.
bool exchange() {
    const Place from = arrived(), to = installed();
    const auto version = ReadDravoVersionFile(from.version);
    if (!version) return false;
    const fs::path fresh = beside(to, ".new"), old = beside(to, ".old");
    std::error_code fault, none;
    fs::remove_all(fresh, none);
    fs::remove_all(old, none);
    fs::copy(from.files, fresh, fs::copy_options::recursive, fault);
    if (!report(fault, "resources can't be copied")) return fs::remove_all(fresh, none), false;
    ::sync();

    fs::rename(to.files, old, none);  // there may be none
    fs::rename(fresh, to.files, fault);
    if (!report(fault, "resources can't be installed") || !WriteDravoVersionFile(to.version, *version)) {
        fs::remove_all(to.files, none);
        fs::rename(old, to.files, none);
        fs::remove_all(fresh, none);
        return false;
    }
    fs::remove_all(old, none);
    drop(from);
    return true;
}

}  // namespace

bool arriveResources(std::string_view bytes, VersionNumber version) {
    const auto archive = readArchive(bytes);
    if (!archive || archive->version != version.packed()) return false;
    for (const auto& [name, data] : archive->entries)
        if (!isBelow(name)) return false;

    const Place place = arrived();
    drop(place);
    auto& files = engine::files();
    for (const auto& [name, data] : archive->entries) {
        const fs::path path = place.files / name;
        if (!files.makeFolder(path.parent_path()) || !(std::ofstream(path, std::ios::binary) << data).flush())
            return drop(place), false;
    }
    ::sync();  // once for all
    return files.makeFolder(place.files) && WriteDravoVersionFile(place.version, version);
}

bool CopyDravoFilePath() {
    if (!exchange()) return false;
    engine::files().purgePaths();
    UIManager::ClearTextureMemory();
    StringParser::getInstance().initWithFile("strings.xml");
    return true;
}

void settleResources() {
    const Place now = installed();
    std::error_code none;
    if (!fs::exists(now.files, none)) fs::rename(beside(now, ".old"), now.files, none);
    fs::remove_all(beside(now, ".old"), none);
    fs::remove_all(beside(now, ".new"), none);

    const auto waiting = ReadDravoVersionFile(arrived().version);
    if (waiting && *waiting >= packagedVersion() && waiting > GetDravoVersion()) exchange();
    if (GetDravoVersion() < packagedVersion()) drop(now);
}

std::optional<VersionNumber> GetDravoVersion() {
    return ReadDravoVersionFile(installed().version);
}

std::optional<VersionNumber> ReadDravoVersionFile(const fs::path& path) {
    const auto bytes = base::readFile(path);
    std::int32_t magic = 0, packed = 0;
    if (!bytes || bytes->size() != sizeof magic + sizeof packed) return {};
    ReadBuffer(bytesOf(*bytes)).value(magic).value(packed);
    return magic == kMagic ? unpackVersion(packed) : std::nullopt;
}

bool WriteDravoVersionFile(const fs::path& path, VersionNumber version) {
    const auto packed = version.packed();
    if (!packed) return false;
    const std::int32_t fields[] = {kMagic, *packed};
    return base::replaceFile(path, std::string_view(reinterpret_cast<const char*>(fields), sizeof fields));
}

}  // namespace game
