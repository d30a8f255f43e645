// What a device does for the hall's platform: an adapter for each service, and the factory that makes the phone's. Nobody
// else uses them but the classes that own one: ZKGConsole, ZKGTimer, ZKGDir, ZKGApnManager, ZKGDeviceInfo, and in device/
// the hall's network service and device information, which make adapters of their own. All else that the hall asks of the
// phone stands in device/SystemAPI.h.
//
// For another platform, write its adapters and make them in `CreateAdapterFactory`.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace ZKGPlatform {

class IConsoleAdapter {
public:
    virtual ~IConsoleAdapter() = default;
    virtual void Print(const char* text) const = 0;  // one entry; from any thread
};

class ITimerObserver {
public:
    virtual ~ITimerObserver() = default;
    virtual void OnTimer(std::uint32_t timerId) = 0;
};

class ITimerAdapter {
public:
    virtual ~ITimerAdapter() = default;
    virtual std::uint32_t Start(std::uint32_t milliseconds) = 0;  // anew; the new id, or 0
    virtual void Stop() = 0;
    virtual void SetObserver(ITimerObserver* observer) = 0;
    virtual std::uint32_t GetTimerID() const = 0;
};

// One folder to walk through, and the app's own ones. ZKGDir.h tells what each answer means.
class IDirAdapter {
public:
    virtual ~IDirAdapter() = default;
    virtual bool FindFile(const std::string& pattern) = 0;
    virtual bool findNextFile() = 0;
    virtual void Close() = 0;

    virtual std::string GetRoot() const = 0;
    virtual std::string GetFileName() const = 0;
    virtual std::string GetFilePath() const = 0;
    virtual std::string getFileTitle() const = 0;
    virtual std::uint64_t GetLength() const = 0;
    virtual bool IsDots() const = 0;
    virtual bool IsDirectory() const = 0;
    virtual std::int64_t GetCreationTime() const = 0;
    virtual std::int64_t GetLastAccessTime() const = 0;
    virtual std::int64_t GetLastWriteTime() const = 0;

    virtual bool MakeDir(const std::string& path) = 0;
    virtual bool RemoveDir(const std::string& path) = 0;
    virtual bool Remove(const std::string& path) = 0;
    virtual bool Exists(const std::string& path) const = 0;

    virtual std::string GetCachePath() const = 0;
    virtual std::string GetWritablePath() const = 0;
    virtual std::string GetAppPath() const = 0;
    virtual std::string GetResourcePath() const { return {}; }
    virtual std::string GetLogPath() const = 0;
    virtual char GetNativeSeparator() const = 0;
};

// Types: 0 no network, 1 Wi-Fi, 2 2G, 3 3G, 4 4G, 5 unknown. Carriers: 1 China Mobile, 2 China Unicom, 3 China Telecom,
// 4 China Tietong, 0 unknown.
class IApnAdapterObserver {
public:
    virtual ~IApnAdapterObserver() = default;
    virtual void OnApnChanged(int last, int current) = 0;
    virtual void OnPingResult(bool ok) = 0;
};

class IApnAdapter {
public:
    virtual ~IApnAdapter() = default;
    // Called on the thread that the device reports on, unless the adapter keeps its reports for `Process`.
    virtual void SetObserver(IApnAdapterObserver* observer) = 0;
    virtual void Process() {}
    virtual int GetApnType() const = 0;
    virtual int GetCarrier() const = 0;
    virtual bool PingRoutes(const std::string& host) = 0;  // the observer hears how it ended
    virtual void CancelPingRoutes() = 0;
};

class IDeviceInfoAdapter {
public:
    virtual ~IDeviceInfoAdapter() = default;
    virtual int getPlatform() const = 0;
    virtual std::string getSoftwareVersion() const = 0;
    virtual std::string getOSVersion() const = 0;
    virtual std::string getDeviceVersion() const = 0;
    virtual int getScreenWidth() const = 0;
    virtual int getScreenHeight() const = 0;
    virtual float getScreenDPI() const = 0;
    virtual std::string getMacAddress() const = 0;
    virtual std::string getCPUType() const = 0;
    virtual std::uint32_t getMemoryCapacity() const = 0;
    virtual std::string getDeviceID() const = 0;
};

class IAdapterFactory {
public:
    virtual ~IAdapterFactory() = default;
    virtual std::unique_ptr<IConsoleAdapter> CreateConsoleAdapter() = 0;
    virtual std::unique_ptr<ITimerAdapter> CreateTimerAdapter() = 0;
    virtual std::unique_ptr<IDirAdapter> CreateDirAdapter() = 0;
    virtual std::unique_ptr<IApnAdapter> CreateApnAdapter() = 0;
    virtual std::unique_ptr<IDeviceInfoAdapter> CreateDeviceInfoAdapter() = 0;
    virtual int GetPlatform() const = 0;  // 1 Windows, 2 iOS, 3 Android
    virtual std::string GetPlatformString() const = 0;
};

std::unique_ptr<IAdapterFactory> CreateAdapterFactory();

}  // namespace ZKGPlatform
