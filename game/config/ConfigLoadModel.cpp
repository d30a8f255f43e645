#include "game/config/ConfigLoadModel.h"

#include "engine/assets/Files.h"
#include "game/config/ReadBuffer.h"
#include "hall/log/Log.h"
#include "hall/platform/storage/ZKGDir.h"

namespace game {
namespace {

constexpr std::size_t kLargestArchive = 2 << 20;
constexpr std::size_t kLongestName = 127;

std::span<const std::uint8_t> bytesOf(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

// A block led by its length; nothing when it reaches beyond the end.
std::optional<std::string_view> takeBlock(std::string_view& rest) {
    std::uint32_t length = 0;
    if (!ReadBuffer(bytesOf(rest)).value(length)) return {};
    rest.remove_prefix(sizeof(length));
    if (length > rest.size()) return {};
    const std::string_view block = rest.substr(0, length);
    rest.remove_prefix(length);
    return block;
}

}  // namespace

std::optional<ConfigLoadModel::Archive> ConfigLoadModel::Read(std::string_view bytes) {
    std::uint32_t unused = 0, count = 0;
    Archive archive;
    if (bytes.size() > kLargestArchive) return {};
    if (!ReadBuffer(bytesOf(bytes)).value(unused).value(archive.version).value(count)) return {};

    bytes.remove_prefix(12);
    for (std::uint32_t i = 0; i < count; ++i) {
        const auto name = takeBlock(bytes);
        const auto data = name ? takeBlock(bytes) : std::nullopt;
        if (!data || name->size() > kLongestName) return {};
        archive.entries.try_emplace(std::string(*name), *data);
    }
    return archive;
}

bool ConfigLoadModel::IsValid(std::string_view archive) {
    return Read(archive).has_value();
}

std::optional<ConfigLoadModel::Archive> ConfigLoadModel::Load(std::string_view name) {
    for (auto& files = engine::files(); files.exists(name);) {
        const std::string path = files.fullPath(name);
        if (auto archive = Read(files.read(path))) return archive;
        hall::log(hall::LogLevel::Error, "Zozuv", "damaged configuration: " + path);
        // Behind a copy that an update has brought, the packaged one is found.
        if (!path.starts_with(files.writable()) || !files.remove(path)) break;
    }
    return {};
}

void ConfigLoadModel::Init() {
    auto archive = Load(GetConfigFileName());
    auto packaged = Load("config/config.dat");
    if (packaged && (!archive || archive->version < packaged->version)) archive = std::move(packaged);
    if (!archive) return;
    archive_ = std::move(*archive);
    ++edition_;
}

std::span<const std::uint8_t> ConfigLoadModel::GetConfigFileData(std::string_view name) const {
    const auto entry = archive_.entries.find(name);
    if (entry == archive_.entries.end()) return {};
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
