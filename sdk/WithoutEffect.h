// The imported update service. Whoever still asks it hears that nothing is new, and is never called back: the game looks
// for updates by itself, and loads them (game/update).
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string_view>

namespace cu {

class IVersionMgrCallback {
public:
    enum VersionStage {
        VersionInfo = 3,
        DownloadVersion = 4,
        DownloadData = 5,
        DiffUpdate = 8,
        FullUpdate = 9,
        FullUpdateExtract = 11,
        FullUpdateFileList = 12,
        FullUpdateMetaFile = 13,
        FullUpdateCompareMetaFile = 14,
        DownloadApkConfig = 15,
        CreateApk = 16,
        CheckApkMd5 = 17,
        FullUpdateCreateTask = 18,
        Success = 99,
        Failure = 100,
    };
    struct _tagVersionInfo {
        bool isNew = false, isForced = false;
        std::array<std::uint16_t, 4> version{};
        std::uint64_t size = 0;  // bytes to fetch
    };

    virtual ~IVersionMgrCallback() = default;
    virtual bool OnGetNewVersionInfo(const _tagVersionInfo& info) = 0;
    virtual void OnProgress(VersionStage stage, std::uint64_t totalSize, std::uint64_t nowSize) = 0;
    // The network failed when errorCode >> 20 is 337.
    virtual void OnError(VersionStage stage, std::uint32_t errorCode) = 0;
    virtual void OnSuccess() = 0;
    virtual bool OnNoticeInstallApk(std::string_view path) = 0;
    virtual void SaveConfig(std::string_view config) = 0;
    virtual bool OnActionMsgArrive(std::string_view /*text*/) { return true; }
};

class IVersionMgr {
public:
    virtual ~IVersionMgr() = default;
    virtual bool Initialize(IVersionMgrCallback& callback, std::string_view json) = 0;
    virtual bool CheckAppUpdate() = 0;        // false: it could not start
    virtual bool Poll() = 0;                  // whether work remains
    virtual void Proceed(bool download) = 0;  // from an announced version to its download
    virtual std::uint32_t GetLastError() const = 0;
};

}  // namespace cu

std::unique_ptr<cu::IVersionMgr> CreateVersionMgr();
