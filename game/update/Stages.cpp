/*
 * Describes the three things that are kept up to date: where each download goes, which version
 * counts now, and how a proven file is installed. The install functions answer 0 for success.
 * Those for the configuration and the resources compare the version inside the file with the
 * announced one before they change what is in use.
 */
#include "game/update/Stages.h"

#include "base/WholeFile.h"
#include "engine/assets/Files.h"
#include "game/config/Archive.h"
#include "game/config/ConfigLoadModel.h"
#include "game/device/DeviceUtils.h"
#include "game/shell/models/CXModelManager.h"
#include "game/update/Resources.h"
#include "host/Host.h"

namespace game {
namespace {

namespace fs = std::filesystem;

fs::path ownFolder() {
    return ConfigLoadModel::GetDravoDownLoadPath();
}

// The system's installer reads it, so it lies where others may read.
fs::path sharedFolder() {
    return fs::path(Utils::getExternalDirectory()) / "Log";
}

UpdateError installApplication(const fs::path& file, const Release&) {
    const bool isAsked = host::call("com/varnok/kwpt/PembaZIVO/ActivityMain", "InstallApk", file.string());
    // 0 says only that the call went through, not that the new program is installed.
    return isAsked ? 0 : kNotInstalled;
}

VersionNumber versionOfConfiguration() {
    return readVersion(ConfigLoadModel::GetInstance().GetVersionString()).value_or(VersionNumber());
}

UpdateError installConfiguration(const fs::path& file, const Release& release) {
    const std::string bytes = base::readFile(file).value_or("");
    const auto archive = readArchive(bytes);
    if (!archive || archive->version != release.version.packed() || !ConfigLoadModel::IsValid(bytes))
        return kNotInstalled;
    // Up to here nothing has changed. The models are destroyed and built again only afterwards, so
    // that Init() runs with the new file in place.
    if (!base::replaceFile(ConfigLoadModel::GetConfigFileName(), bytes)) return kNoRoom;
    engine::files().purgePaths();
    CXModelManager::GetInstance().Destroy();
    CXModelManager::GetInstance().Init();
    return 0;
}

VersionNumber versionOfResources() {
    return GetDravoVersion().value_or(packagedVersion());
}

UpdateError installResources(const fs::path& file, const Release& release) {
    const std::string bytes = base::readFile(file).value_or("");
    const auto archive = readResources(bytes, release.version);
    // Checked while the download still exists: after its removal the content is only in memory,
    // and if unpacking fails, it has to be loaded again.
    if (!archive) return kNotInstalled;
    std::error_code none;
    fs::remove(file, none);  // what is in it needs that room
    if (!arriveResources(*archive)) return kNoRoom;
    return CopyDravoFilePath() ? 0 : kNotInstalled;
}

}  // namespace

// Folders and versions are functions, so they are asked for when needed and not when these
// constants are built.
const Stage kApplication = {"application", "zozuv.apk", sharedFolder, packagedVersion, installApplication};
const Stage kConfiguration = {"configuration", "config.dat", ownFolder, versionOfConfiguration,
                              installConfiguration};
const Stage kResources = {"resources", "resources.dat", ownFolder, versionOfResources, installResources};

}  // namespace game
