// The logging service: it keeps what the hall logs, and sends it to the game's makers when they need it.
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
// Logs are sent when the game asks for it, when the settings do, and when the logging server does (LogUploads.h). The
// server is only there after `Startup`, as is the trail of what happened last (records/ZKGRecordService.h).
//
// All functions may be called from any thread, but for those that concern the server.
#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "hall/log/Log.h"
#include "hall/logger/LatestLines.h"
#include "hall/logger/LogFiles.h"
#include "hall/logger/LogUploads.h"
#include "hall/logger/LoggerNetwork.h"
#include "hall/logger/ZKGLoggerConfig.h"
#include "hall/logger/records/ZKGRecordService.h"
#include "hall/platform/system/ZKGConsole.h"
#include "hall/platform/threads/Worker.h"

namespace ZKGLoggerSystem {

class ILoggerServiceObserver {
public:
    virtual ~ILoggerServiceObserver() = default;
    virtual void OnNotifyUpdateLogCfg(const std::string& path) = 0;  // the server has sent other settings
};

class ZKGLoggerService final : public ILoggerNetworkObserver {
public:
    ZKGLoggerService();
    ~ZKGLoggerService();

    void Trace(const hall::LogEntry& entry);

    // Hears every line (levels: 1 T, 2 I, 3 D, 4 E) on the thread that logs it, and so must hand it over to
    // the thread where it is used. A line that is under way may still reach the callback before. Level 5, "nextLog":
    // a log has arrived at the game's makers.
    using LogCallback = std::function<void(int level, const std::string& line)>;
    void SetLogCallback(LogCallback callback);

    // The folder of the log files, with a separator at its end.
    static std::string GetLogFilePath() { return LogFiles::folder(); }

    // Writes all lines that wait, and returns when they are in the file.
    void FlushLog();
    void ClearLogCache();  // drops them

    // Key lines don't go to the files, but outlast other lines in what is read back here.
    void SaveKey(std::string_view text, std::source_location where = std::source_location::current());
    std::string GetLogContent(std::size_t size);  // the end of all log files together
    static std::string GetLogContent(std::size_t size, const std::string& path);  // how a file begins
    std::uint64_t GetCurrentLogFileSize();
    std::string GetLatestLogContent();
    void WriteLatestLogContent();

    // Both only begin it. False when that fails.
    bool Upload(const std::string& path, std::uint32_t size);  // the first bytes of a file
    bool UploadCurrFile();  // the log of this hour, and of ten minutes at least

    // --- The engine's thread only

    void EnterBackground();
    void EnterForeground();
    void Stop();

    // Keeps the account in a file beside the logs. Without a uin the openid gives one, and the other way
    // round.
    void SetLoginAccount(std::int64_t uin, const std::string& openid, std::int32_t accountType);

    // From now on the logging server is greeted, and told the player. `latest` is how many bytes are kept for the report
    // of a crash; `isForced` writes and records everything, whatever the settings say.
    void Startup(std::size_t latest, std::unique_ptr<ILoggerNetwork> server, std::int32_t gameId,
                 bool isForced = false);
    void SetObserver(ILoggerServiceObserver* observer) { observer_ = observer; }
    void OnLogHelloResp(std::uint32_t start, std::uint32_t end, std::uint32_t size,
                        const ZKGLoggerConfig::Digest& digest, std::string_view document) override;
    LogHello GetLogHello() const override;

    void Process();  // once a frame: moves the link to the server on, and counts the frame

    // What the trail keeps; nothing before `Startup`. A secret leaves only its length there.
    void RecordText(std::string_view text) {
        if (records_) records_->Record(text.substr(0, kLongestRecord));
    }
    void RecordInfo(std::string_view text, std::source_location where = std::source_location::current());
    void RecordData(std::uint16_t command, std::string_view message, bool isRequest, bool isSecret) {
        if (records_) records_->Record(command, message, isRequest, isSecret);
    }
    void RecordData(std::string_view webText, bool isRequest) {
        if (records_) records_->RecordHttp(webText, isRequest);
    }
    void RecordTouch(const Touch& touch, std::string_view message) {
        if (records_) records_->Record(touch, message);
    }
    void SetRecordScene(std::string_view scene) {
        if (records_) records_->SetRecordScene(scene);
    }
    void SetRecordSection(std::uint32_t section) {
        if (records_) records_->SetRecordSection(section);
    }
    void SetRecordInfo(std::string_view /*info*/) {}  // without effect

private:
    static constexpr std::size_t kLongestRecord = 1022;  // bytes of a text, without its place

    void trace(std::string_view text, std::source_location where = std::source_location::current());
    std::shared_ptr<const LogCallback> logCallback() const;
    ZKGLoggerConfig config() const;
    void keep(std::string line);
    void removeOldOnceADay();
    void uploadIfDue();
    void closeFile();
    bool send(std::function<std::optional<LogArchive>()> make);
    void tellUpload(LogUploads::Event event, int code);
    std::string currentFile();
    void LoadUserInfo();
    void SaveUserInfo(const LogAccount& account) const;
    LogAccount account() const;
    void greet();
    void takeSettings(std::string_view document, const ZKGLoggerConfig::Digest& digest);

    const ZKGPlatform::ZKGConsole console_;

    mutable std::mutex mutex_;  // guards what follows
    ZKGLoggerConfig config_;
    std::shared_ptr<const LogCallback> callback_;
    std::vector<std::string> waiting_;
    std::size_t waitingBytes_ = 0;
    LatestLines latest_;
    LogAccount account_;
    std::int32_t gameId_ = 0;
    bool isForced_ = false;

    std::mutex fileMutex_;  // guards what follows; taken before the other
    LogFiles files_;
    std::int64_t day_ = 0;                             // on which old files were last removed
    std::int64_t lastUpload_;                          // or the start, in seconds since the epoch
    std::atomic<std::uint64_t> bytesSinceUpload_ = 0;  // read without it

    // Of the engine's thread.
    std::uint32_t loginTime_ = 0;
    ILoggerServiceObserver* observer_ = nullptr;
    std::unique_ptr<ZKGRecordService> records_;
    std::optional<std::uint64_t> oldRecordsWait_;  // since then, to be sent
    std::unique_ptr<ILoggerNetwork> server_;

    LogUploads uploads_;          // ends before all that it sends
    ZKGPlatform::Worker worker_;  // ends first
};

// The service of this process, which from then on until the process exits keeps what `hall::log` is told. Null
// until the platform's system object exists. These functions are for the engine's thread.
ZKGLoggerService* CreatLoggerServiceInstance();
ZKGLoggerService* GetLoggerServiceInstance();  // null before
void EndLoggerServiceInstance();               // for tests, which want another

}  // namespace ZKGLoggerSystem
