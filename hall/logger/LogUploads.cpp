/*
 * Turns each request into a job on the worker thread: the archive is made there, packed into a
 * temporary file beside the log and given to the HTTP connection. Events of the transfer come back
 * through the observer to the function given at construction. Whatever fails on the way ends the
 * job quietly, and the temporary file goes in either case.
 */
#include "hall/logger/LogUploads.h"

#include <zlib.h>

#include <filesystem>

#include "hall/logger/LoggerSettings.h"
#include "hall/platform/device/ZKGDeviceInfo.h"

namespace ZKGLoggerSystem {
namespace {

constexpr std::chrono::seconds kLongestTransfer{60};

class TemporaryFile {
public:
    explicit TemporaryFile(std::string path) : path_(std::move(path)) {}
    TemporaryFile(const TemporaryFile&) = delete;
    TemporaryFile& operator=(const TemporaryFile&) = delete;
    // With the error code a failed removal, say of a file that could not be created, does not
    // throw out of the destructor.
    ~TemporaryFile() {
        std::error_code ignored;
        std::filesystem::remove(path_, ignored);
    }
    const std::string& path() const { return path_; }

private:
    const std::string path_;
};

bool pack(const std::string& path, const std::string& content) {
    const gzFile file = gzopen(path.c_str(), "wb9");
    if (!file) return false;
    // gzwrite gives 0 for an error but also for nothing to write, so empty content is asked about
    // first. gzclose writes what is still buffered, therefore its result counts as well.
    const bool isWhole = content.empty() || gzwrite(file, content.data(), content.size()) > 0;
    return gzclose(file) == Z_OK && isWhole;
}

}  // namespace

LogUploads::LogUploads(std::function<void(Event event, int code)> tell) : tell_(std::move(tell)) {
    connection_.SetHttpConnectionObserver(this);
}

bool LogUploads::send(LogUpload upload) {
    // The settings are copied when the job is posted; a later change reaches later uploads only.
    return thread_.Post([this, upload = std::move(upload), settings = GetLoggerSettings()] {
        connection_.SetTrustedCertificates(settings.trustedCertificates.string());
        perform(upload, settings.uploadAddress);
    });
}

void LogUploads::perform(const LogUpload& upload, const std::string& address) {
    const auto log = upload.make();
    if (!log) return;
    const TemporaryFile archive(log->path + ".zip");
    if (!pack(archive.path(), log->content)) return;
    if (connection_.Upload(address, archive.path(), log->cookie, kLongestTransfer) && upload.whenAccepted)
        upload.whenAccepted();
}

void LogUploads::OnHttpUploadProgress(Event event, int code, double, double) {
    // A stop reaches a running transfer here, with its next progress call.
    if (thread_.IsStopping()) connection_.Cancel();
    tell_(event, code);
}

std::string LogAccount::cookie(std::int32_t gameId) const {
    std::string account = openid;
    // A semicolon would end the field early and a line break the header: "ab;c\n" goes out as
    // "abc".
    std::erase_if(account, [](unsigned char c) { return c < ' ' || c == ';' || c == 0x7F; });
    const std::string game = std::to_string(gameId);
    return "uin=" + std::to_string(uin) + "; accounttype=" + std::to_string(type) +
           "; clienttype=" + std::to_string(ZKGPlatform::ZKGDeviceInfo().getPlatform()) + "; gameid=" + game +
           "; openid=" + account + "; appid" + game + ";";
}

}  // namespace ZKGLoggerSystem
