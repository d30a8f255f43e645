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

bool installApplication(const fs::path& file, const Release&) {
    return host::call("com/varnok/kwpt/PembaZIVO/ActivityMain", "InstallApk", file.string());
}

VersionNumber versionOfConfiguration() {
    return readVersion(ConfigLoadModel::GetInstance().GetVersionString()).value_or(VersionNumber());
}

bool installConfiguration(const fs::path& file, const Release& release) {
    const std::string bytes = base::readFile(file).value_or("");
    const auto archive = readArchive(bytes);
    if (!archive || archive->version != release.version.packed() || !ConfigLoadModel::IsValid(bytes)) return false;
    if (!base::replaceFile(ConfigLoadModel::GetConfigFileName(), bytes)) return false;
    engine::files().purgePaths();
    CXModelManager::GetInstance().Destroy();
    CXModelManager::GetInstance().Init();
    return true;
}

VersionNumber versionOfResources() {
    return GetDravoVersion().value_or(packagedVersion());
}

bool installResources(const fs::path& file, const Release& release) {
    return arriveResources(base::readFile(file).value_or(""), release.version) && CopyDravoFilePath();
}

}  // namespace

const Stage kApplication = {"application", "zozuv.apk", sharedFolder, packagedVersion, installApplication};
const Stage kConfiguration = {"configuration", "config.dat", ownFolder, versionOfConfiguration,
                              installConfiguration};
const Stage kResources = {"resources", "resources.dat", ownFolder, versionOfResources, installResources};

}  // namespace game
