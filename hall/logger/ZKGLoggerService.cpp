/*
 * Takes log lines from the sink and passes them to the console, the callback, the memory kept for
 * a crash and, if files are wanted, a waiting list. FlushLog moves that list into the files, on
 * the worker's timer, when the cache fills, or before somebody reads them. Archives are made on
 * the uploads' thread, while answers of the logging server order logs or change the settings.
 * mutex_ guards the lists, settings and account, fileMutex_ the files; where both are held,
 * fileMutex_ is taken first.
 */
#include "hall/logger/ZKGLoggerService.h"

#include <cstdlib>
#include <filesystem>

#include "base/WholeFile.h"
#include "clocks/Clocks.h"
#include "hall/platform/storage/ZKGDir.h"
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

// Warning, Error and Fatal share E with number 4, one above the highest level that the settings
// know.
Level levelOf(hall::LogLevel level) {
    switch (level) {
        case hall::LogLevel::Trace:
            return {1, 'T'};
        case hall::LogLevel::Info:
            return {2, 'I'};
        case hall::LogLevel::Debug:
            return {3, 'D'};
        case hall::LogLevel::Warning:
        case hall::LogLevel::Error:
        case hall::LogLevel::Fatal:
            return {4, 'E'};
    }
    return {0, 'O'};
}

// Keeps the file name without its folders, as in "Lobby.cpp:12". If there is no separator, rfind
// gives npos, and adding 1 wraps to 0, so the whole name stays.
std::string placeOf(const std::source_location& where) {
    const std::string_view path = where.file_name();
    return std::string(path.substr(path.rfind(ZKGPlatform::ZKGDir::NATIVE_SEPARATOR) + 1)) + ":" +
           std::to_string(where.line());
}

// A number for players that have only an openid: the sum of its whole 32-bit words.
std::uint32_t StringToIndex(std::string_view text) {
    std::uint32_t sum = 0;
    // Up to three bytes at the end do not count: of ten characters the first eight make two words.
    // A text under four bytes gives 0. memcpy is used because the text need not be aligned for a
    // 32-bit read.
    for (; text.size() >= sizeof sum; text.remove_prefix(sizeof sum)) {
        std::uint32_t word;
        std::memcpy(&word, text.data(), sizeof word);
        sum += word;
    }
    return sum;
}

std::string GetUserInfoFilePath() {
    return LogFiles::folder() + "LogUserInfo.dat";
}

std::shared_ptr<ZKGLoggerService> instance;

}  // namespace

// The settings are loaded before the worker gets its first job, since the interval and the age
// limit for old files come from them.
ZKGLoggerService::ZKGLoggerService()
    : lastUpload_(ZKGDateTime::currentSecsSinceEpoch()),
      uploads_([this](LogUploads::Event event, int code) { tellUpload(event, code); }) {
    config_.Load();
    worker_.Post([this] { FlushLog(); });
    worker_.Every(std::chrono::milliseconds(config_.flushInterval), [this] { FlushLog(); });
}

// The jobs of both threads use this object, so the threads end before its members go. The last
// flush then runs on the calling thread.
ZKGLoggerService::~ZKGLoggerService() {
    worker_.Stop();
    uploads_.stop();
    FlushLog();
}

void ZKGLoggerService::Trace(const hall::LogEntry& entry) {
    const Level level = levelOf(entry.level);
    std::string_view text = entry.text.substr(0, kLongestText);
    // Takes off one line break, because the line gets its own below. This comes after the cut to
    // kLongestText, which may already have removed it.
    if (text.ends_with('\n')) text.remove_suffix(1);

    std::string line = ZKGDateTime::currentDateTime().toString();
    line.append({' ', level.letter, ' '}).append(entry.module);
    line.append("(").append(placeOf(entry.where)).append("):").append(text).append("\n");

    // The length leaves out the final line break. As an argument, the text may contain percent
    // signs without being read as a format.
    console_.Print("%.*s", int(line.size()) - 1, line.data());
    if (auto callback = logCallback()) (*callback)(level.number, line);
    keep(std::move(line));
}

// Hands out a share, so that the callback runs without mutex_ held. It may call SetLogCallback
// itself, and a function that is replaced meanwhile lives until its call is over.
std::shared_ptr<const ZKGLoggerService::LogCallback> ZKGLoggerService::logCallback() const {
    std::lock_guard lock(mutex_);
    return callback_;
}

// A copy, because takeSettings may replace the settings while another thread still reads them.
ZKGLoggerConfig ZKGLoggerService::config() const {
    std::lock_guard lock(mutex_);
    return config_;
}

LogAccount ZKGLoggerService::account() const {
    std::lock_guard lock(mutex_);
    return account_;
}

void ZKGLoggerService::keep(std::string line) {
    std::unique_lock lock(mutex_);
    // Comes before the test for files: the lines for a crash are collected even when no files are
    // written. It also has to come before the line is moved away.
    latest_.add(line);
    if (!isForced_ && !config_.hasFiles()) return;
    const std::size_t capacity = config_.logCacheCapacity;
    // The total before and after this line tells whether it crossed a multiple of the capacity.
    // With 10240, going from 10200 to 10300 asks for a flush, 10300 to 10400 does not, and
    // crossing 20480 asks again. The capacity is never 0, as readNumber refuses that.
    const std::size_t before = std::exchange(waitingBytes_, waitingBytes_ + line.size());
    waiting_.push_back(std::move(line));
    // Only the line that fills the cache, for the worker may be busy. Should it get no thread, the next
    // cacheful asks again.
    const bool isFull = before / capacity < waitingBytes_ / capacity;
    lock.unlock();
    if (isFull) worker_.Post([this] { FlushLog(); });
}

// Goes straight to Trace and not through the sink, so the service can still log its last lines
// after EndLoggerServiceInstance has taken the sink away.
void ZKGLoggerService::trace(std::string_view text, std::source_location where) {
    Trace({hall::LogLevel::Trace, "Logger", text, where});
}

void ZKGLoggerService::SetLogCallback(LogCallback callback) {
    // An empty function becomes null, which is what Trace tests for. The old callback leaves with
    // this variable, after the lock is released, so its destructor does not run under mutex_.
    auto shared = callback ? std::make_shared<const LogCallback>(std::move(callback)) : nullptr;
    std::lock_guard lock(mutex_);
    callback_.swap(shared);
}

// fileMutex_ is held throughout, so batches from different threads reach the file one after the
// other. mutex_ is held just for the swap: threads that log do not wait for the disk.
void ZKGLoggerService::FlushLog() {
    std::lock_guard files(fileMutex_);
    removeOldOnceADay();
    std::vector<std::string> lines;
    {
        std::lock_guard lock(mutex_);
        lines.swap(waiting_);
        waitingBytes_ = 0;
    }
    if (lines.empty()) return;
    // Counts what was really written; lines lost to a full disk do not bring an upload nearer.
    for (const std::string& line : lines) bytesSinceUpload_ += files_.write(line);
    files_.flush();
    uploadIfDue();
}

void ZKGLoggerService::removeOldOnceADay() {
    constexpr std::int64_t kDay = 86400;
    // Whole days since the epoch, in UTC: 1709629625 gives 19787. The new day is stored before the
    // removal, so one attempt is made per day. FlushLog holds fileMutex_ here, which guards day_.
    const std::int64_t today = ZKGDateTime::currentSecsSinceEpoch() / kDay;
    if (std::exchange(day_, today) != today) LogFiles::removeOld(config().expiryDays);
}

// Drops the lines that wait for the files; those kept for a crash stay.
void ZKGLoggerService::ClearLogCache() {
    std::lock_guard lock(mutex_);
    waiting_.clear();
    waitingBytes_ = 0;
}

// Called by FlushLog with fileMutex_ held, hence files_.current() and not currentFile(), which
// would lock it a second time.
void ZKGLoggerService::uploadIfDue() {
    const std::int64_t now = ZKGDateTime::currentSecsSinceEpoch();
    const ZKGLoggerConfig settings = config();
    const std::int64_t limit = settings.uploadParam;
    // With a limit of 0 either strategy would be due at every flush.
    if (limit == 0 || now >= settings.uploadExpired) return;
    // With "FileSize" and 65536, the flush that brings the count to 65536 or more starts the
    // upload; with "LogDuration" and 3600, the first flush with new lines an hour after the last
    // one.
    const bool isDue = settings.uploadStrategy == "FileSize"      ? bytesSinceUpload_ >= settings.uploadParam
                       : settings.uploadStrategy == "LogDuration" ? now - lastUpload_ >= limit
                                                                  : false;
    if (!isDue) return;
    lastUpload_ = now;
    // Path and content are taken now, not on the uploads' thread, so the count matches the end of
    // the files before another flush adds to them. It starts again at 0 whether or not the upload
    // succeeds.
    send([path = files_.current(), news = LogFiles::readLast(bytesSinceUpload_.exchange(0))] {
        return LogArchive{.path = path, .content = news};
    });
}

// --- What is sent

bool ZKGLoggerService::send(std::function<std::optional<LogArchive>()> make) {
    // Wraps every archive the service itself makes. The cookie is filled in when the job runs, so
    // it names the account of that moment and not of the request. The lock has to come after the
    // traces, which take mutex_ themselves.
    return uploads_.send({.make = [this, make = std::move(make)] {
        trace("ZKGLoggerService::ProcessUploadLogTask");
        auto log = make();
        if (!log) return log;
        trace("m_pUploadConn->Upload, strZipFilePath = " + log->path + ".zip");
        std::lock_guard lock(mutex_);
        log->cookie = account_.cookie(gameId_);
        return log;
    }});
}

void ZKGLoggerService::tellUpload(LogUploads::Event event, int code) {
    // Left before the trace, or each step of a transfer would add a line to the log.
    if (event == LogUploads::Event::Progress) return;
    trace("ZKGLoggerService::OnHttpUploadProgress eEvent=" + std::to_string(int(event)) +
          "  unErrorCode=" + std::to_string(code));
    if (event != LogUploads::Event::Finished || code != 0) return;
    // 5 is none of the level numbers that Trace passes, so the callback can tell this message from
    // a log line.
    if (const auto callback = logCallback()) (*callback)(5, "nextLog");
}

// True means that the job was accepted, not that anything arrived. Whether the file exists is
// asked when the job runs, as it may be gone by then. The content is taken from the beginning of
// the file.
bool ZKGLoggerService::Upload(const std::string& path, std::uint32_t size) {
    trace("ZKGLoggerService::Upload");
    return !path.empty() && size > 0 && send([path, size]() -> std::optional<LogArchive> {
        if (!ZKGPlatform::ZKGDir::Exists(path)) return {};
        return LogArchive{.path = path, .content = GetLogContent(size, path)};
    });
}

bool ZKGLoggerService::UploadCurrFile() {
    return send([this]() -> std::optional<LogArchive> {
        // Runs on the uploads' thread and brings the waiting lines into the file before it is
        // read.
        FlushLog();
        const std::string path = currentFile();
        // A file begins with each hour and each return from the background, so the current one may say next to nothing.
        constexpr std::int64_t kLeast = 600;
        const std::int64_t now = ZKGDateTime::currentSecsSinceEpoch();
        // At 09:05 the start is 08:55, so the hour before is asked for as well. npos sets no limit
        // to the size.
        std::string content = LogFiles::readHours(now - kLeast, now, std::string::npos);
        if (path.empty() || content.empty()) return {};
        return LogArchive{.path = path, .content = std::move(content)};
    });
}

std::string ZKGLoggerService::currentFile() {
    std::lock_guard files(fileMutex_);
    return files_.current();
}

// --- Away and back

void ZKGLoggerService::closeFile() {
    // Has to come before the lock, because FlushLog takes fileMutex_ itself.
    FlushLog();
    std::lock_guard files(fileMutex_);
    files_.close();
}

void ZKGLoggerService::EnterBackground() {
    // Traced before closeFile, so that the line still goes into the file that is being closed.
    trace("Enter Background -------------------------");
    closeFile();
    if (server_) server_->Shutdown();
}

void ZKGLoggerService::EnterForeground() {
    trace("Enter Foreground -------------------------");
    // EnterBackground ended the regular hellos; this one starts them again.
    if (server_) server_->SayLogHello();
}

void ZKGLoggerService::Stop() {
    trace("Terminate -------------------------");
    trace("******************** END LOG *******************");
    if (server_) server_->Shutdown();
    // Both threads end before closeFile, since their jobs may flush as well and could write after
    // the file was closed.
    worker_.Stop();
    uploads_.stop();
    closeFile();
}

// Goes into the lines kept for a crash and nowhere else.
void ZKGLoggerService::SaveKey(std::string_view text, std::source_location where) {
    std::string line = ZKGDateTime::currentDateTime().timeToString() + "  " + placeOf(where) + "|";
    line.append(text);
    // The limit covers time and place, too, unlike in Trace, where it is for the text alone. The
    // line break is added afterwards and so survives the cut.
    line.resize(std::min(line.size(), kLongestText));
    std::lock_guard lock(mutex_);
    latest_.addKey(line + "\n");
}

std::string ZKGLoggerService::GetLogContent(std::size_t size) {
    // Without it the newest lines would still wait in memory and be left out.
    FlushLog();
    return LogFiles::readLast(size);
}

std::string ZKGLoggerService::GetLogContent(std::size_t size, const std::string& path) {
    return LogFiles::readFirst(path, size);
}

std::uint64_t ZKGLoggerService::GetCurrentLogFileSize() {
    std::error_code isMissing;
    // The error code turns a missing file, or no file so far, into size 0 and not into an
    // exception.
    const auto size = std::filesystem::file_size(currentFile(), isMissing);
    return isMissing ? 0 : size;
}

// The records are closed first, and what they have to say is traced, so that it is part of the
// lines taken at the end. The lock comes last, because trace needs mutex_ as well.
std::string ZKGLoggerService::GetLatestLogContent() {
    if (records_) {
        records_->Shutdown(true);
        trace("Record Extra Info : " + records_->GetExtraInfo());
    }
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

void ZKGLoggerService::RecordInfo(std::string_view text, std::source_location where) {
    if (!records_) return;
    const std::string place = placeOf(where);
    // placeOf always puts a colon before the line number, so one is found: "Lobby.cpp:12" becomes
    // "Lobby.cpp(12)|" before the text.
    const std::size_t colon = place.rfind(':');
    records_->RecordInfo(place.substr(0, colon) + "(" + place.substr(colon + 1) + ")|" +
                         std::string(text.substr(0, kLongestRecord)));
}

// --- The player

void ZKGLoggerService::SetLoginAccount(std::int64_t uin, const std::string& openid, std::int32_t type) {
    // Each identifier stands in for a missing other: a uin of 0 is replaced by the sum over the
    // openid, and an empty openid by the digits of the uin, 12345 giving "12345".
    const LogAccount account{uin != 0 ? uin : StringToIndex(openid),
                             openid.empty() ? std::to_string(uin) : openid, type};
    {
        std::lock_guard lock(mutex_);
        // The same login again neither writes the file nor greets the server.
        if (account == account_) return;
        account_ = account;
    }
    // From here on without the lock: the file may be slow, and greet() locks mutex_ again through
    // account().
    SaveUserInfo(account);
    if (records_) records_->SetLoginInfo(account);
    loginTime_ = std::uint32_t(ZKGDateTime::currentSecsSinceEpoch());
    greet();
}

// The layout is the uin in 8 bytes, the openid with its closing zero, then the type in 4 bytes;
// "abc" makes 16 in all. LoadUserInfo reads the same order, so both have to change together.
void ZKGLoggerService::SaveUserInfo(const LogAccount& account) const {
    LogFiles::makeFolder();
    std::string content(reinterpret_cast<const char*>(&account.uin), sizeof account.uin);
    content.append(account.openid.c_str(), account.openid.size() + 1);
    content.append(reinterpret_cast<const char*>(&account.type), sizeof account.type);
    base::replaceFile(GetUserInfoFilePath(), content);
}

void ZKGLoggerService::LoadUserInfo() {
    ZKGPlatform::ZKGFileDataStream file;
    LogAccount known;
    // The values go into a local object first, so a file that breaks off leaves the account
    // untouched.
    if (!file.Open(GetUserInfoFilePath(), ZKGPlatform::OpenRead) ||
        !(file >> known.uin >> known.openid >> known.type))
        return;
    std::lock_guard lock(mutex_);
    // A login may have come before Startup; it counts more than the player remembered from the
    // last run.
    if (account_ == LogAccount()) account_ = known;
}

// --- The logging server

void ZKGLoggerService::Startup(std::size_t latest, std::unique_ptr<ILoggerNetwork> server,
                               std::int32_t gameId, bool isForced) {
    constexpr const char* kVersion = "1.0";
    {
        // Set before the first trace below, so that the opening line already goes to the files
        // when they are forced.
        std::lock_guard lock(mutex_);
        latest_.capacity = latest;
        gameId_ = gameId;
        isForced_ = isForced;
    }
    // Has to precede the records and the greeting, which both take the account from here.
    LoadUserInfo();
    const ZKGLoggerConfig settings = config();
    trace("******************** Begin Log " + std::string(kVersion) + " *******************");

    records_ = std::make_unique<ZKGRecordService>(
        LogFiles::folder(), gameId,
        ZKGRecordService::Limits{.data = std::size_t(settings.recordCacheCapacity),
                                 .info = std::size_t(settings.recordExtraCacheCapacity)});
    // Process measures from this moment when to send the old records.
    oldRecordsWait_ = clocks::uptime();
    if (settings.recordSwitch || isForced) records_->Startup();
    records_->SetLoginInfo(account());

    server_ = std::move(server);
    // The key is set before greet(), so the first hello can already use it.
    if (!settings.sessionKey.empty()) server_->SetCryptKey(settings.sessionKey);
    loginTime_ = std::uint32_t(ZKGDateTime::currentSecsSinceEpoch());
    greet();
}

void ZKGLoggerService::greet() {
    if (!server_) return;
    const LogAccount player = account();
    // The account goes first, so that the hello is said for the player who is logged in now.
    server_->SetAccount(std::uint32_t(player.uin), player.openid, player.type);
    server_->SayLogHello();
}

void ZKGLoggerService::Process() {
    if (auto* system = ZKGPlatform::ZKGSystem::GetInstance()) system->Process();
    if (!records_) return;
    records_->NextFrame();
    constexpr std::uint64_t kStart = 3000;  // has better things to do
    if (!oldRecordsWait_ || clocks::uptime() - *oldRecordsWait_ < kStart) return;
    // Emptied before sending, so later frames return at the test above and the old records go once
    // per Startup.
    oldRecordsWait_.reset();
    records_->SendOldRecords(uploads_);
}

// The bytes are those since the last upload that the strategy started; uploads ordered by the
// server or a caller do not reset them.
LogHello ZKGLoggerService::GetLogHello() const {
    const ZKGLoggerConfig settings = config();
    return {.since = loginTime_,
            .bytesWritten = std::uint32_t(bytesSinceUpload_),
            .level = settings.levelNumber(),
            .digest = settings.digest,
            .interval = std::chrono::milliseconds(settings.helloInterval)};
}

void ZKGLoggerService::OnLogHelloResp(std::uint32_t start, std::uint32_t end, std::uint32_t size,
                                      const ZKGLoggerConfig::Digest& digest, std::string_view document) {
    // Three zeros mean settings or nothing new. With a size but no end, that many bytes from the
    // start of the current file are sent, and start is ignored. With an end, the hours between the
    // two times are sent.
    if (start == 0 && end == 0 && size == 0) return takeSettings(document, digest);
    if (end == 0) {
        Upload(currentFile(), size);
        return;
    }
    send([this, start, end, size] {
        FlushLog();
        // The name serves for the archive, packed as "Hours.log.zip"; the content is gathered from
        // the log files.
        return LogArchive{.path = LogFiles::folder() + "Hours.log",
                          .content = LogFiles::readHours(start, end, size)};
    });
}

void ZKGLoggerService::takeSettings(std::string_view document, const ZKGLoggerConfig::Digest& digest) {
    const ZKGLoggerConfig before = config();
    // Parsed into a copy, because a document changes just what it mentions. Other threads see the
    // old settings until the finished ones replace them in one step.
    ZKGLoggerConfig next = before;
    if (document.empty() || !next.Parse(document)) return;
    LogFiles::makeFolder();
    next.Save(document, digest);  // they hold, too, when there is no room for them
    {
        std::lock_guard lock(mutex_);
        config_ = next;
    }
    // The worker got the old interval when the service was made, so a change has to be handed to
    // it.
    if (next.flushInterval != before.flushInterval)
        worker_.Every(std::chrono::milliseconds(next.flushInterval), [this] { FlushLog(); });
    // Forced records run whatever the switch says, so a document can neither start nor stop them.
    if (records_ && !isForced_ && next.recordSwitch != before.recordSwitch)
        next.recordSwitch ? records_->Startup() : records_->Shutdown(false);
    if (!observer_) return;
    Trace({hall::LogLevel::Trace, "ZelSDK",
           "Call OnNotifyUpdateLogCfg  strCfgPath = " + ZKGLoggerConfig::path(),
           std::source_location::current()});
    observer_->OnNotifyUpdateLogCfg(ZKGLoggerConfig::path());
}

ZKGLoggerService* CreatLoggerServiceInstance() {
    // A second call gives the same service. Without the system object none is made, and the result
    // is null.
    if (instance || !ZKGPlatform::ZKGSystem::GetInstance()) return instance.get();
    instance = std::make_shared<ZKGLoggerService>();
    // A thread that logs while the process ends keeps the service alive until it is through.
    hall::setLogSink([service = instance](const hall::LogEntry& entry) { service->Trace(entry); });
    // As a static it registers the function once, even if the service is ended and made again.
    [[maybe_unused]] static const int endsInTime = std::atexit(EndLoggerServiceInstance);
    return instance.get();
}

ZKGLoggerService* GetLoggerServiceInstance() {
    return instance.get();
}

void EndLoggerServiceInstance() {
    if (!instance) return;
    // The sink holds a share of the service, so it has to go before the reset below can release
    // the last one. After an explicit end, the call at process exit finds no instance and returns.
    hall::setLogSink({});
    instance->Stop();
    instance.reset();
}

}  // namespace ZKGLoggerSystem
