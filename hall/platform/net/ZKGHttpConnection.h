// Uploads one file at a time to a web address, as the part "file" of a multipart form.
//
// `Upload` returns when the transfer has ended, so it is called on a worker thread, or leaves it to the connection's
// own. The observer hears there how it goes; the last word is `Finished`, whose code is 0 only when the server has
// accepted the file.
#pragma once

#include <atomic>
#include <chrono>
#include <string>

#include "hall/platform/threads/ZKGThread.h"
#include "web/Transfers.h"

namespace ZKGPlatform {

enum class ZKGHttpEvent {
    Started = 1,
    FileRead = 2,
    Finished = 3,  // code: 0 accepted, -1 no such file to read, else libcurl's error
    Progress = 4,  // bytes to send in all, bytes sent
};

class IHttpConnectionObserver {
public:
    virtual ~IHttpConnectionObserver() = default;
    virtual void OnHttpUploadProgress(ZKGHttpEvent event, int code, double first, double second) = 0;
};

class ZKGHttpConnection : ZKGThread {
public:
    enum class EMethod {};

    ~ZKGHttpConnection() override;  // ends the upload that is running

    // A host that uses libcurl itself may have it made ready: 0, or its error. Each start has its end.
    static int Startup();
    static void Shutdown();

    // Not while an upload runs.
    void SetHttpConnectionObserver(IHttpConnectionObserver* observer) { observer_ = observer; }
    void SetTrustedCertificates(std::string pemFile) { trustedCertificates_ = std::move(pemFile); }

    // True when the server has accepted the file. A missing file, or an upload while another one runs, is
    // refused without a word to the observer. The file is read whole first, so it may change meanwhile. The time-out is
    // for the whole transfer. `async`: on the connection's own thread; true when it has begun.
    bool Upload(const std::string& url, const std::string& filePath, const std::string& cookie,
                std::chrono::milliseconds timeout, bool async = false);

    // Nothing stands behind these two: they send nothing.
    bool Request(const std::string& /*url*/, std::span<const std::uint8_t> /*data*/, EMethod,
                 std::chrono::milliseconds /*timeout*/) {
        return false;
    }
    bool Download(const std::string& /*url*/, const std::string& /*filePath*/) { return false; }

    static std::string ExtractFileName(const std::string& path) { return path.substr(path.rfind('/') + 1); }

    // Ends the upload that is running, from any thread; it then fails.
    void Cancel() { cancelled_ = true; }

private:
    struct File {
        std::string url, path, cookie;
        std::chrono::milliseconds timeout;
    };

    int Run() override;
    bool upload();
    int transfer(web::Request request);
    void notify(ZKGHttpEvent event, int code = 0, double first = 0, double second = 0) const;

    IHttpConnectionObserver* observer_ = nullptr;
    std::string trustedCertificates_;
    File file_;  // under way
    std::atomic<bool> busy_ = false;
    std::atomic<bool> cancelled_ = false;
};

}  // namespace ZKGPlatform
