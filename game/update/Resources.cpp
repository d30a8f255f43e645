/*
 * Keeps the set of resources that updates have brought, and swaps it for a new one by renaming
 * folders. A new set is unpacked under ".new" and gets its version file last; exchange() then
 * moves the files first and the number after them, while the former files wait under ".old".
 * Wherever that is broken off, what lies on the disk tells settleResources() at the next launch
 * how to go on.
 */
#include "game/update/Resources.h"

#include <unistd.h>

#include <fstream>

#include "base/WholeFile.h"
#include "engine/assets/Files.h"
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
Place installed() {
    return {fs::path(ConfigLoadModel::GetDravoResourceUsePath()).parent_path(),
            fs::path(engine::files().writable()) / kVersionFile};
}
// The ending goes behind the folder's own name, so the places are neighbours, and a rename moves a
// whole set without copying it.
Place beside(const char* ending) {
    const Place place = installed();
    return {place.files.string() + ending, place.version.string() + ending};
}
Place arrived() {
    return beside(".new");
}
Place replaced() {
    return beside(".old");
}
// Where earlier versions unpacked them.
Place unpackedBefore() {
    const fs::path folder = ConfigLoadModel::GetDravoDownLoadPath();
    return {folder / "Resources", folder / kVersionFile};
}

void drop(const Place& place) {
    std::error_code fault;
    // Without its number, a set that is only half removed can't be taken for a complete one.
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
    // "ui/a.png" passes; "/a.png", "ui/" and "ui/../a.png" don't.
    return name.is_relative() && name.has_filename() && std::ranges::find(name, "..") == name.end();
}

// Until the new set's number has its place, the next start goes on from wherever this one was broken off.
bool exchange() {
    const Place from = arrived(), to = installed(), old = replaced();
    // The number vouches for a complete set. If it is there but its files aren't, an earlier run
    // has moved them already, and only the number is left to move.
    if (!ReadDravoVersionFile(from.version)) return false;
    std::error_code fault, none;
    if (fs::exists(from.files, none)) {
        fs::rename(to.files, old.files, none);  // there may be none
        fs::rename(from.files, to.files, fault);
    }
    if (!report(fault, "resources can't be installed")) {
        // The former files go back to the number they still have, for to.version hasn't been
        // touched yet.
        fs::rename(old.files, to.files, none);
        return drop(from), false;
    }
    fs::rename(from.version, to.version, fault);
    fs::remove_all(old.files, none);
    return report(fault, "resources have no number");
}

}  // namespace

std::optional<Archive> readResources(std::string_view bytes, VersionNumber version) {
    auto archive = readArchive(bytes);
    if (!archive || unpackVersion(archive->version) != version) return {};
    for (const auto& [name, data] : archive->entries)
        if (!isBelow(name)) return {};
    return archive;
}

bool arriveResources(const Archive& archive) {
    const Place place = arrived();
    // What an earlier attempt left would mix with the new files.
    drop(place);
    auto& files = engine::files();
    for (const auto& [name, data] : archive.entries) {
        const fs::path path = place.files / name;
        if (!files.makeFolder(path.parent_path()) || !(std::ofstream(path, std::ios::binary) << data).flush())
            return drop(place), false;
    }
    ::sync();  // once for all
    // Written after the sync, so that the number isn't on the disk before the files it vouches
    // for. makeFolder() serves an archive without entries, for which the loop has made no folder.
    const auto version = unpackVersion(archive.version);
    if (version && files.makeFolder(place.files) && WriteDravoVersionFile(place.version, *version))
        return true;
    return drop(place), false;
}

bool CopyDravoFilePath() {
    if (!exchange()) return false;
    // What is held in memory may come from the former set, so it is renewed once the exchange has
    // succeeded.
    engine::files().purgePaths();
    UIManager::ClearTextureMemory();
    StringParser::getInstance().initWithFile("strings.xml");
    return true;
}

void settleResources() {
    const Place now = installed(), old = replaced();
    std::error_code none;
    // If the exchange was broken off between its two renames, the former files lie only under
    // ".old" and come back first. Otherwise ".old" is a remnant, and has to go before exchange(),
    // since a rename can't replace a filled folder.
    if (!fs::exists(now.files, none)) fs::rename(old.files, now.files, none);
    fs::remove_all(old.files, none);
    if (!exchange()) drop(arrived());
    drop(unpackedBefore());
    // An empty optional is less than any version, so files without a number are dropped here too.
    if (GetDravoVersion() < packagedVersion()) drop(now);
}

std::optional<VersionNumber> GetDravoVersion() {
    return ReadDravoVersionFile(installed().version);
}

std::optional<VersionNumber> ReadDravoVersionFile(const fs::path& path) {
    const auto bytes = base::readFile(path);
    std::int32_t magic = 0, packed = 0;
    // Both fields take 8 bytes together; a file of another length is refused before they are read.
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
