#include "hall/logger/ZKGLoggerService.h"

#include <cstdlib>

#include "hall/platform/files/WholeFile.h"
#include "hall/platform/storage/ZKGDir.h"
#include "hall/platform/system/ZKGConsole.h"
#include "hall/platform/system/ZKGSystem.h"
#include "hall/platform/time/ZKGDateTime.h"

namespace ZKGLoggerSystem {
namespace {

using ZKGPlatform::ZKGDateTime;

constexpr std::size_t kLongestText = 2046;

struct Level {
    int number;
    char letter;
};

Level levelOf(hall::LogLevel level) {
    switch (level) {
        case hall::LogLevel::Trace:
            return {1, 'T'};
        case hall::LogLevel::Info:
            return {2, 'I'};
        case hall::LogLevel::Debug:
            return {3, 'D'};
        default:
            return {4, 'E'};
    }
}

std::string placeOf(const std::source_location& where) {
    const std::string_view path = where.file_name();
    return std::string(path.substr(path.rfind(ZKGPlatform::ZKGDir::NATIVE_SEPARATOR) + 1)) + ":" +
           std::to_string(where.line());
}

// A number for players that have only an openid: the sum of its whole 32-bit words.
std::uint32_t StringToIndex(std::string_view text) {
    std::uint32_t sum = 0;
    for (; text.size() >= sizeof sum; text.remove_prefix(sizeof sum)) {
        std::uint32_t word;
        std::memcpy(&word, text.data(), sizeof word);
        sum += word;
    }
    return sum;
}

std::shared_ptr<ZKGLoggerService> instance;

void endInstance() {
    hall::setLogSink({});
    instance->Stop();
    instance.reset();
}

}  // namespace

ZKGLoggerService::ZKGLoggerService()
    : config_([] {
          ZKGLoggerConfig config;
          config.Load();
          return config;
      }()),
      lastUpload_(ZKGDateTime::currentSecsSinceEpoch()) {
    worker_.Post([days = config_.expiryDays] { LogFiles::removeOld(days); });
    worker_.Every(std::chrono::milliseconds(config_.flushInterval), [this] { FlushLog(); });
}

ZKGLoggerService::~ZKGLoggerService() {
    worker_.Stop();
    FlushLog();
}

void ZKGLoggerService::Trace(const hall::LogEntry& entry) {
    const Level level = levelOf(entry.level);
    std::string_view text = entry.text.substr(0, kLongestText);
    if (text.ends_with('\n')) text.remove_suffix(1);

    std::string line = ZKGDateTime::currentDateTime().toString();
    line.append({' ', level.letter, ' '}).append(entry.module);
    line.append("(").append(placeOf(entry.where)).append("):").append(text).append("\n");

    ZKGPlatform::ZKGConsole::Print(std::string_view(line).substr(0, line.size() - 1));
    if (auto callback = logCallback()) (*callback)(level.number, line);
    keep(std::move(line), config_.keeps(level.letter, entry.module));
}

std::shared_ptr<const ZKGLoggerService::LogCallback> ZKGLoggerService::logCallback() {
    std::lock_guard lock(mutex_);
    return callback_;
}

void ZKGLoggerService::keep(std::string line, bool forTheFiles) {
    std::unique_lock lock(mutex_);
    latest_.add(line);
    if (!forTheFiles) return;
    const std::size_t capacity = config_.logCacheCapacity;
    const std::size_t before = std::exchange(waitingBytes_, waitingBytes_ + line.size());
    waiting_.push_back(std::move(line));
    // Only the line that fills the cache, for the worker may be busy. Should it get no thread, the next
    // cacheful asks again.
    const bool isFull = before / capacity < waitingBytes_ / capacity;
    lock.unlock();
    if (isFull) worker_.Post([this] { FlushLog(); });
}

void ZKGLoggerService::trace(std::string_view text, std::source_location where) {
    Trace({hall::LogLevel::Trace, "Logger", text, where});
}

void ZKGLoggerService::SetLogCallback(LogCallback callback) {
    auto shared = callback ? std::make_shared<const LogCallback>(std::move(callback)) : nullptr;
    std::lock_guard lock(mutex_);
    callback_.swap(shared);
}

void ZKGLoggerService::SetUploader(Uploader uploader) {
    std::lock_guard files(fileMutex_);
    uploader_ = std::move(uploader);
}

void ZKGLoggerService::FlushLog() {
    std::lock_guard files(fileMutex_);
    std::vector<std::string> lines;
    {
        std::lock_guard lock(mutex_);
        lines.swap(waiting_);
        waitingBytes_ = 0;
    }
    if (lines.empty()) return;
    for (const std::string& line : lines) bytesSinceUpload_ += files_.write(line);
    files_.flush();
    uploadIfDue();
}

void ZKGLoggerService::uploadIfDue() {
    const std::int64_t now = ZKGDateTime::currentSecsSinceEpoch();
    const std::int64_t limit = config_.uploadParam;
    if (!uploader_ || limit == 0 || now >= config_.uploadExpired) return;
    const bool isDue = config_.uploadStrategy == "FileSize"      ? bytesSinceUpload_ >= config_.uploadParam
                       : config_.uploadStrategy == "LogDuration" ? now - lastUpload_ >= limit
                                                                 : false;
    if (!isDue) return;
    lastUpload_ = now;
    worker_.Post([upload = uploader_, path = files_.current(), size = std::exchange(bytesSinceUpload_, 0)] {
        upload(path, size);
    });
}

void ZKGLoggerService::closeFile() {
    FlushLog();
    std::lock_guard files(fileMutex_);
    files_.close();
}

void ZKGLoggerService::EnterBackground() {
    trace("Enter Background -------------------------");
    closeFile();
}

void ZKGLoggerService::EnterForeground() {
    trace("Enter Foreground -------------------------");
}

void ZKGLoggerService::Stop() {
    trace("Terminate -------------------------");
    trace("******************** END LOG *******************");
    worker_.Stop();
    closeFile();
}

void ZKGLoggerService::SaveKey(std::string_view text, std::source_location where) {
    std::string line = ZKGDateTime::currentDateTime().timeToString() + "  " + placeOf(where) + "|";
    line.append(text);
    line.resize(std::min(line.size(), kLongestText));
    std::lock_guard lock(mutex_);
    latest_.addKey(line + "\n");
}

std::string ZKGLoggerService::GetLogContent(std::size_t size) {
    FlushLog();
    return LogFiles::readLast(size);
}

std::string ZKGLoggerService::GetLatestLogContent() {
    trace("******************** Crash Occur *******************");
    std::lock_guard lock(mutex_);
    return latest_.take();
}

void ZKGLoggerService::WriteLatestLogContent() {
    const std::string content = GetLatestLogContent();
    ZKGPlatform::ZKGFileDataStream file;
    LogFiles::makeFolder();
    if (file.Open(LogFiles::latestFile(), ZKGPlatform::OpenAppend | ZKGPlatform::OpenText))
        file << content.c_str();
}

void ZKGLoggerService::SetLoginAccount(std::int64_t uin, const std::string& openid, std::int32_t type) {
    const Account account{uin != 0 ? uin : StringToIndex(openid),
                          openid.empty() ? std::to_string(uin) : openid, type};
    std::lock_guard files(fileMutex_);
    if (account == account_) return;
    account_ = account;
    LogFiles::makeFolder();
    std::string content(reinterpret_cast<const char*>(&account.uin), sizeof account.uin);
    content.append(account.openid.c_str(), account.openid.size() + 1);
    content.append(reinterpret_cast<const char*>(&account.type), sizeof account.type);
    SorvGame::ReplaceFile(LogFiles::folder() + "LogUserInfo.dat", content);
}

ZKGLoggerService* CreatLoggerServiceInstance() {
    if (instance || !ZKGPlatform::ZKGSystem::GetInstance()) return instance.get();
    instance = std::make_shared<ZKGLoggerService>();
    // A thread that logs while the process ends keeps the service alive until it is through.
    hall::setLogSink([service = instance](const hall::LogEntry& entry) { service->Trace(entry); });
    std::atexit(endInstance);
    return instance.get();
}

ZKGLoggerService* GetLoggerServiceInstance() {
    return instance.get();
}

}  // namespace ZKGLoggerSystem
