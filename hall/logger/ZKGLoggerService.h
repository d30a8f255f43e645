// The logging service: it keeps what the hall logs.
//
//     CreatLoggerServiceInstance();                        // once, when the game starts
//     hall::log(hall::LogLevel::Info, "NET", "connected");
//
// becomes the line
//
//     2024-03-05 09:07:05.042 I NET(NetManager.cpp:70):connected
//
// on the device's console, at the log callback, and within `FlushInterval` (10 seconds) in a file of the log
// folder (LogFiles.h). The letters are T, D and I for what goes its way and E for all that went wrong.
//
// The lines wait in memory until a worker thread writes them; nobody who logs waits for a disk. What is left
// is written when the app goes to the background, stops or exits. ZKGLoggerConfig.h has the settings.
//
// All functions may be called from any thread.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "hall/log/Log.h"
#include "hall/logger/LatestLines.h"
#include "hall/logger/LogFiles.h"
#include "hall/logger/ZKGLoggerConfig.h"
#include "hall/platform/threads/ZKGThread.h"

namespace ZKGLoggerSystem {

class ZKGLoggerService {
public:
    ZKGLoggerService();
    ~ZKGLoggerService();

    void Trace(const hall::LogEntry& entry);

    // Hears every line (levels: 1 T, 2 I, 3 D, 4 E) on the thread that logs it, and so must hand it over to
    // the thread where it is used. A line that is under way may still reach the callback before.
    using LogCallback = std::function<void(int level, const std::string& line)>;
    void SetLogCallback(LogCallback callback);

    // The folder of the log files, with a separator at its end.
    static std::string GetLogFilePath() { return LogFiles::folder(); }

    // Keeps the account in a file beside the logs. Without a uin the openid gives one, and the other way
    // round.
    void SetLoginAccount(std::int64_t uin, const std::string& openid, std::int32_t accountType);

    // Writes all lines that wait, and returns when they are in the file.
    void FlushLog();
    void EnterBackground();
    void EnterForeground();
    void Stop();

    // Key lines don't go to the files, but outlast other lines in what is read back here.
    void SaveKey(std::string_view text, std::source_location where = std::source_location::current());
    std::string GetLogContent(std::size_t size);  // the end of all log files together
    std::string GetLatestLogContent();
    void WriteLatestLogContent();

    // Sends the first bytes of a log file to the game's makers. Called on the worker, whenever the settings
    // ask for it; until one is set, nothing is sent.
    using Uploader = std::function<void(const std::string& path, std::uint64_t size)>;
    void SetUploader(Uploader uploader);

private:
    struct Account {
        std::int64_t uin = 0;
        std::string openid;
        std::int32_t type = 0;
        bool operator==(const Account&) const = default;
    };

    void trace(std::string_view text, std::source_location where = std::source_location::current());
    std::shared_ptr<const LogCallback> logCallback();
    void keep(std::string line, bool forTheFiles);
    void uploadIfDue();
    void closeFile();

    const ZKGLoggerConfig config_;

    std::mutex mutex_;  // guards what follows
    std::shared_ptr<const LogCallback> callback_;
    std::vector<std::string> waiting_;
    std::size_t waitingBytes_ = 0;
    LatestLines latest_;

    std::mutex fileMutex_;  // guards what follows; taken before the other
    LogFiles files_;
    Account account_;
    Uploader uploader_;
    std::uint64_t bytesSinceUpload_ = 0;
    std::int64_t lastUpload_;  // or the start, in seconds since the epoch

    ZKGPlatform::ZKGThread worker_;  // ends first
};

// The service of this process, which from then on until the process exits keeps what `hall::log` is told. Null
// until the platform's system object exists. Both functions are for the engine's thread.
ZKGLoggerService* CreatLoggerServiceInstance();
ZKGLoggerService* GetLoggerServiceInstance();  // null before

}  // namespace ZKGLoggerSystem
