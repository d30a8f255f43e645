#include "hall/platform/device/SystemAPI.h"

#include <pthread.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>

#include "clocks/Clocks.h"
#include "hall/platform/device/Version.h"
#include "host/DeviceLog.h"
#include "host/Host.h"
#include "host/jni/JavaMachine.h"

namespace SorvGame {
namespace {

constexpr std::string_view helper = "com/zankgame/SorvSDK/SorvHelper";
constexpr std::string_view phoneFolder = "/data/data/com.varnok.kwpt.PembaZIVO/files";
constexpr std::string_view unknownIdentifier = "00000000000001";

void note(std::string_view text) {
    if (!text.empty()) host::print(host::Priority::info, "libcorehelpjni", text);
}

template <class Result>
Result ask(std::string_view method, std::string_view complaint = {}) {
    if (auto answer = host::call<Result>(helper, method)) return *std::move(answer);
    note(complaint);
    return {};
}

template <class... Arguments>
void tell(std::string_view method, std::string_view complaint, const Arguments&... arguments) {
    if (!host::call(helper, method, arguments...)) note(complaint);
}

std::string orElse(std::string text, std::string_view otherwise) {
    return text.empty() ? std::string(otherwise) : std::move(text);
}

class CAndroidSystemAPI final : public ISystemAPI {
public:
    std::uint64_t GetCurrentTime() const override { return clocks::uptime(); }
    std::int64_t GetSystemTimeVal() const override { return clocks::seconds(); }
    std::tm GetSystemTime() const override { return clocks::local(); }
    int GetCurrentProcessID() const override { return getpid(); }
    std::uint64_t GetCurrentThreadID() const override { return std::uint64_t(pthread_self()); }

    std::string GetSaveFilePath() const override {
        return orElse(ask<std::string>("GetSaveFilePath", "call java GetSaveFilePath error"), phoneFolder);
    }
    std::string GetRootPath() const override {
        return ask<std::string>("GetRootPath", "call java GetRootPath error");
    }
    std::string Relative2AbsolutePath(const std::string& relative) const override {
        const std::string root = GetRootPath();
        if (root.empty()) return root;
        note("Relative2AbsolutePath: " + root + "/files/" + relative);
        return root + "/files/" + relative;
    }
    bool SetAppDirToCurrDir() const override {
        const std::string root = GetRootPath();
        return !root.empty() && chdir(root.c_str()) == 0;
    }
    bool IsFileExist(const std::string& path) const override { return access(path.c_str(), F_OK) == 0; }
    bool IsDirExist(const std::string& path) const override { return IsFileExist(path); }
    bool EnsurePathExist(const std::string& path) const override {
        for (auto end = path.find('/', 1); end != std::string::npos; end = path.find('/', end + 1)) {
            const std::string folder = path.substr(0, end);
            if (!IsDirExist(folder) && mkdir(folder.c_str(), 0700) != 0 && errno != EEXIST) return false;
        }
        return true;
    }
    void RemoveFile(const std::string& path) const override { tell("RemoveFile", {}, path); }
    void CleanApplicationData() const override {
        tell("cleanApplicationData", "call java CleanApplicationDataJNI error");
    }

    std::uint32_t GetGameVersion() const override { return versionToUint(GetGameVersionString()); }
    std::string GetGameVersionString() const override {
        // The app may not know its version yet at the first question.
        const std::string version = ask<std::string>("GetGameVersion");
        return version.empty() ? ask<std::string>("GetGameVersion") : version;
    }
    std::uint32_t GetSystemVersion() const override { return versionToUint(GetSystemVersionString()); }
    std::string GetSystemVersionString() const override { return ask<std::string>("GetSystemVersion"); }
    std::string GetSystemName() const override { return "Android"; }
    int GetSystemType() const override { return 2; }
    int GetDeviceType() const override { return 4; }
    std::string GetDeviceName() const override {
        return ask<std::string>("GetDeviceName", "call java GetDeviceName error");
    }
    std::string GetDeviceLang() const override {
        return ask<std::string>("getCurrentLanguage", "call java GetDeviceLangJni error");
    }
    std::string GetDeviceIMEI() const override {
        return orElse(ask<std::string>("GetDeviceIMEI"), unknownIdentifier);
    }
    std::string GetDeviceIMSI() const override {
        return orElse(ask<std::string>("GetDeviceIMSI"), unknownIdentifier);
    }
    void GetDeviceScreenSize(int& width, int& height) const override {
        width = ask<std::int32_t>("GetScreenWidth");
        height = ask<std::int32_t>("GetScreenHeight");
    }

    int GetAPNType() const override { return ask<std::int32_t>("GetAPNType"); }
    std::string GetAPNTypeStr() const override { return ask<std::string>("GetAPNTypeStr"); }
    std::string GetTelephonyCarrierName() const override {
        return ask<std::string>("GetSimOperatorName", "call java GetCarrierNameJni error");
    }
    int GetNetWorkType() const override {
        if (ask<bool>("IsWifiActive", "call java IsWifiActive error")) return 1;
        const auto name = ask<std::string>("GetSimOperatorName", "call java GetSimOperatorName error");
        return name == "中国电信" ? 4 : name == "中国移动" ? 3 : name == "中国联通" ? 2 : 6;
    }
    bool IsCanUseSDCard() const override {
        return ask<bool>("IsCanUseSDCard", "call java IsCanUseSDCard error");
    }
    bool IsCanUseSIMCard() const override {
        return ask<bool>("IsCanUseSIMCard", "call java IsCanUseSIMCard error");
    }

    void SetLibCoreHelpVM(void* javaVM) const override { SetLibCoreHelpVMJni(static_cast<JavaVM*>(javaVM)); }
    std::string GetAccount() const override { return ask<std::string>("GetAccount"); }
    std::vector<std::uint8_t> GetMd5ByteArray() const override { return ask<host::Bytes>("GetMd5Pwd"); }
    int GetLaunchType() const override { return ask<std::int32_t>("GetLaunchType"); }
    std::string GetHallChid() const override { return ask<std::string>("GetHallChid"); }
    void NotifyHallLoginSucc() const override { tell("NotifyHallLoginSuc", {}); }
    bool IsSupportVibrate() const override {
        return ask<bool>("IsSupportVibrate", "call java IsSupportVibrate error");
    }
    bool PlayVibrate() const override {
        if (!IsSupportVibrate()) return false;
        tell("PlayVibrate", "call java PlayVibrate error");
        return true;
    }
    void OpenURL(const std::string& url) const override {
        tell("OpenURL", "call java OpenURLJni error", url);
    }
    void Terminate() const override { tell("TerminateProcess", "call java TerminateJni error"); }
};

class CSystemAPIFactoryImpl final : public ISystemAPIFactory {
public:
    bool Initialize() override { return true; }
    void Finalize() override {}
    ISystemAPI* GetSystemAPI() override { return &system_; }

private:
    CAndroidSystemAPI system_;
};

}  // namespace

}  // namespace SorvGame

SorvGame::ISystemAPIFactory* GetSystemFactoryInstance() {
    static SorvGame::CSystemAPIFactoryImpl factory;
    return &factory;
}
