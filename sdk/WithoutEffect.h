// What the imported services have besides, and nothing comes of here.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string_view>

// --- The update service. Whoever still asks it hears that nothing is new, and is never called back: the game looks for
// updates by itself, and loads them (game/update).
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

// --- What they tell their observers of things that the game doesn't use: groups at the messaging services, pages that talk
// to it, cards. Those that it hears stand with each service.
namespace OBase {
struct _tagOrvoRealNameAuthResult;
}

namespace NOrvo {

struct _tagOrvoGroupResult;
struct _tagOrvoCardResult;
struct _tagOrvoCheckULResult;
struct _tagLaunchAbilityResult;

class OrvoAccountObserverWithoutEffect {
public:
    virtual ~OrvoAccountObserverWithoutEffect() = default;
    virtual void OnRealNameAuthProc(const OBase::_tagOrvoRealNameAuthResult&) {}
};

class OrvoSnsObserverWithoutEffect {
public:
    virtual ~OrvoSnsObserverWithoutEffect() = default;
    virtual void OnQueryGroupInfoNotify(const _tagOrvoGroupResult&) {}
    virtual void OnCreateLRVGroupNotify(const _tagOrvoGroupResult&) {}
    virtual void OnJoinLRVGroupNotify(const _tagOrvoGroupResult&) {}
    virtual void OnUnbindGroupNotify(const _tagOrvoGroupResult&) {}
    virtual void OnQueryLRVGroupStatusNotify(const _tagOrvoGroupResult&) {}
    virtual void OnCreateGroupV2Notify(const _tagOrvoGroupResult&) {}
    virtual void OnJoinGroupV2Notify(const _tagOrvoGroupResult&) {}
    virtual void OnQueryGroupInfoV2Notify(const _tagOrvoGroupResult&) {}
    virtual void OnUnbindGroupV2Notify(const _tagOrvoGroupResult&) {}
    virtual void OnGetGroupCodeV2Notify(const _tagOrvoGroupResult&) {}
    virtual void OnQueryBindGuildV2Notify(const _tagOrvoGroupResult&) {}
    virtual void OnBindExistGroupV2Notify(const _tagOrvoGroupResult&) {}
    virtual void OnGetGroupListV2Notify(const _tagOrvoGroupResult&) {}
    virtual void OnRemindGuildLeaderV2Notify(const _tagOrvoGroupResult&) {}
    virtual void OnBindGroupNotify(const _tagOrvoGroupResult&) {}
    virtual void OnQueryGroupKeyNotify(const _tagOrvoGroupResult&) {}
};

class OrvoCommonObserverWithoutEffect {
public:
    virtual ~OrvoCommonObserverWithoutEffect() = default;
    virtual void OnWebviewNotify(int /*flag*/, std::string_view /*text*/) {}
    virtual void OnJsCallback(std::string_view /*text*/) {}
    virtual void OnWebProgressChanged(std::string_view /*address*/, float /*progress*/) {}
    virtual void OnWebClose() {}
    virtual void OnAddLRVCardNotify(const _tagOrvoCardResult&) {}
    virtual void OnCheckULNotify(const _tagOrvoCheckULResult&) {}
};

class OrvoPayObserverWithoutEffect {
public:
    virtual ~OrvoPayObserverWithoutEffect() = default;
    virtual void OnLaunchAbilityCallback(const _tagLaunchAbilityResult&) {}
};

}  // namespace NOrvo
