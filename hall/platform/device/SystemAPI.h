// What the hall asks of the device it runs on: a clock, folders, versions, and a few actions.
//
//     auto* system = GetSystemFactoryInstance()->GetSystemAPI();
//     const std::string file = system->GetSaveFilePath() + "/newsvrlist.ini";
//
// Most answers come from the app's Java side (host/Host.h). Where it gives none, a text is empty and a number
// 0, but for the defaults named below. Any thread may ask.
#pragma once

#include <cstdint>
#include <ctime>
#include <string>
#include <vector>

namespace SorvGame {

class ISystemAPI {
public:
    virtual ~ISystemAPI() = default;

    // By the client's clocks (clocks/Clocks.h).
    virtual std::uint64_t GetCurrentTime() const = 0;   // the uptime
    virtual std::int64_t GetSystemTimeVal() const = 0;  // seconds since the epoch
    virtual std::tm GetSystemTime() const = 0;          // now, in local time
    virtual int GetCurrentProcessID() const = 0;
    virtual std::uint64_t GetCurrentThreadID() const = 0;

    // Folders carry no "/" at their end.
    virtual std::string GetSaveFilePath() const = 0;  // where the hall keeps its files
    virtual std::string GetRootPath() const = 0;
    // The full path of a file that comes with the app; empty without a root path.
    virtual std::string Relative2AbsolutePath(const std::string& relative) const = 0;
    virtual bool SetAppDirToCurrDir() const = 0;
    virtual bool IsFileExist(const std::string& path) const = 0;
    virtual bool IsDirExist(const std::string& path) const = 0;
    // Makes the missing folders of a path; what follows its last "/" counts as a file name.
    virtual bool EnsurePathExist(const std::string& path) const = 0;
    virtual void RemoveFile(const std::string& path) const = 0;
    virtual void CleanApplicationData() const = 0;

    // "1.46.2.0" is the number 0x012E0002.
    virtual std::uint32_t GetGameVersion() const = 0;
    virtual std::string GetGameVersionString() const = 0;
    virtual std::uint32_t GetSystemVersion() const = 0;
    virtual std::string GetSystemVersionString() const = 0;
    virtual std::string GetSystemName() const = 0;
    virtual int GetSystemType() const = 0;
    virtual int GetDeviceType() const = 0;
    virtual std::string GetDeviceName() const = 0;
    virtual std::string GetDeviceLang() const = 0;
    virtual std::string GetDeviceIMEI() const = 0;  // "00000000000001" when unknown
    virtual std::string GetDeviceIMSI() const = 0;  // likewise
    virtual void GetDeviceScreenSize(int& width, int& height) const = 0;

    virtual int GetAPNType() const = 0;  // the Java side's own code; ApnService.h gives it a meaning
    virtual std::string GetAPNTypeStr() const = 0;
    virtual std::string GetTelephonyCarrierName() const = 0;
    // 1 Wi-Fi; else by the SIM card: 2 China Unicom, 3 China Mobile, 4 China Telecom, 6 any other.
    virtual int GetNetWorkType() const = 0;
    virtual bool IsCanUseSDCard() const = 0;
    virtual bool IsCanUseSIMCard() const = 0;

    virtual void SetLibCoreHelpVM(void* javaVM) const = 0;  // hands the app's Java VM over
    virtual std::string GetAccount() const = 0;             // of the system, as the Java side names it
    virtual std::vector<std::uint8_t> GetMd5ByteArray() const = 0;  // of its password
    virtual int GetLaunchType() const = 0;                          // 1: launched from the hall's own app
    virtual std::string GetHallChid() const = 0;                    // the channel, fields separated by "|"
    virtual void NotifyHallLoginSucc() const = 0;
    virtual bool IsSupportVibrate() const = 0;
    virtual bool PlayVibrate() const = 0;
    virtual void OpenURL(const std::string& url) const = 0;
    virtual void Terminate() const = 0;
};

class ISystemAPIFactory {
public:
    virtual ~ISystemAPIFactory() = default;
    virtual bool Initialize() = 0;  // nothing needs either of them
    virtual void Finalize() = 0;
    virtual ISystemAPI* GetSystemAPI() = 0;
};

}  // namespace SorvGame

// Hosts find it by its name, as they do the functions of SystemFunctions.cpp.
extern "C" [[gnu::visibility("default")]] SorvGame::ISystemAPIFactory* GetSystemFactoryInstance();
