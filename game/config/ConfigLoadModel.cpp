/*
 * Chooses between the downloaded archive and the packaged one, and keeps the entries of the chosen
 * one. `Init` gets both through `Load`, which has `Read` check the bytes, and then compares their
 * versions. `GetConfigFileData` hands out views into the kept entries, and the edition tells the
 * tables in ConfigTable.h when to read theirs again.
 */
#include "game/config/ConfigLoadModel.h"

#include "engine/assets/Files.h"
#include "game/config/Archive.h"
#include "game/log/Log.h"
#include "hall/platform/storage/ZKGDir.h"

namespace game {
namespace {

constexpr std::size_t kLargestArchive = 2 << 20;

}  // namespace

std::optional<ConfigLoadModel::Configuration> ConfigLoadModel::Read(std::string_view bytes) {
    const auto archive = bytes.size() > kLargestArchive ? std::nullopt : readArchive(bytes);
    if (!archive) return {};
    // Copies the entries into strings, since the archive's views are good only as long as `bytes`.
    return Configuration{archive->version, {archive->entries.begin(), archive->entries.end()}};
}

bool ConfigLoadModel::IsValid(std::string_view archive) {
    return Read(archive).has_value();
}

std::optional<ConfigLoadModel::Configuration> ConfigLoadModel::Load(std::string_view name) {
    // Each round removes the damaged file it found, so that the next search can find another one
    // of that name. A file that can't be removed ends the loop, which would otherwise find it for
    // ever.
    for (auto& files = engine::files(); files.exists(name);) {
        const std::string path = files.fullPath(name);
        if (auto archive = Read(files.read(path))) return archive;
        fault("damaged configuration: " + path);
        // Behind a copy that an update has brought, the packaged one is found.
        if (!path.starts_with(files.writable()) || !files.remove(path)) break;
    }
    return {};
}

void ConfigLoadModel::Init() {
    auto archive = Load(GetConfigFileName());
    auto packaged = Load("config/config.dat");
    if (packaged && (!archive || archive->version < packaged->version)) archive = std::move(packaged);
    // When neither can be read, the entries and the edition stay as they were.
    if (!archive) return;
    archive_ = std::move(*archive);
    ++edition_;
}

std::span<const std::uint8_t> ConfigLoadModel::GetConfigFileData(std::string_view name) const {
    const auto entry = archive_.entries.find(name);
    if (entry == archive_.entries.end()) return {};
    // An empty entry still has a pointer that isn't null, which tells it from a missing one.
    return bytesOf(entry->second);
}

std::string ConfigLoadModel::GetVersionString() const {
    const std::uint32_t version = archive_.version;
    std::string text;
    for (int shift = 24; shift >= 0; shift -= 8) {
        text += std::to_string(version >> shift & 0xFF);
        if (shift) text += '.';
    }
    return text;
}

std::string ConfigLoadModel::GetConfigFileName() {
    return engine::files().writable() + "config.dat";
}
std::string ConfigLoadModel::GetDravoDownLoadPath() {
    return ZKGPlatform::ZKGDir::GetWritablePath() + "Log/";
}
std::string ConfigLoadModel::GetDravoResourceUsePath() {
    return engine::files().writable() + "Resources/";
}

}  // namespace game
