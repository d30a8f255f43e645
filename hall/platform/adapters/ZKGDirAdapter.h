// Folders as the phone has them: the app's own ones come from its Java side, which hands them over at start.
#pragma once

#include "hall/platform/adapters/ZKGDirAdapter_Unix.h"

namespace ZKGPlatform {

class ZKGDirAdapter final : public ZKGDirAdapter_Unix {
public:
    ZKGDirAdapter();

    std::string GetCachePath() const override;
    std::string GetWritablePath() const override;
    std::string GetAppPath() const override;
    std::string GetLogPath() const override;

    // For all adapters, from any thread.
    static void SetAppPath(const std::string& path);
    static void SetCachePath(const std::string& path);
    static void SetWritablePath(const std::string& path);
    static void SetExternalStoragePath(const std::string& path);
    static void SetExternalStroageRedy(bool isReady);
    static bool IsExternalStorageReady();
};

}  // namespace ZKGPlatform
