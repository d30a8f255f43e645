/*
 * Reads a file whole, posts it as a multipart form through web::Transfers and tells the observer
 * of the stages. `busy_` admits one upload at a time: `Upload` sets it, and `upload` clears it at
 * its end, on the caller's thread or on the connection's own. `cancelled_` is looked at between
 * the steps of a transfer.
 */
#include "hall/platform/net/ZKGHttpConnection.h"

#include <curl/curl.h>

#include <filesystem>

#include "base/WholeFile.h"

namespace ZKGPlatform {
namespace {

constexpr int noFile = -1;
std::atomic<int> startups = 0;

}  // namespace

ZKGHttpConnection::~ZKGHttpConnection() {
    Cancel();
    Wait();
}

int ZKGHttpConnection::Startup() {
    const int error = curl_global_init(CURL_GLOBAL_ALL);
    if (error == 0) ++startups;
    return error;
}

void ZKGHttpConnection::Shutdown() {
    if (startups == 0) return;  // it is the game's own
    --startups;
    curl_global_cleanup();
}

bool ZKGHttpConnection::Upload(const std::string& url, const std::string& filePath, const std::string& cookie,
                               std::chrono::milliseconds timeout, bool async) {
    std::error_code ignored;
    // The exchange comes last, so a missing file leaves `busy_` alone. Of two callers at once,
    // only one gets false from it and goes on.
    if (!std::filesystem::is_regular_file(filePath, ignored) || busy_.exchange(true)) return false;
    cancelled_ = false;
    file_ = {url, filePath, cookie, timeout};
    if (!async) return upload();
    Wait();  // for the thread of the upload before, which has nothing left to do
    if (Start()) return true;
    busy_ = false;
    return false;
}

int ZKGHttpConnection::Run() {
    upload();
    return 1;  // somebody waits for it
}

bool ZKGHttpConnection::upload() {
    notify(ZKGHttpEvent::Started);
    int code = noFile;
    if (auto content = base::readFile(file_.path)) {
        notify(ZKGHttpEvent::FileRead);
        const std::string name = ExtractFileName(file_.path);
        code = transfer({.url = file_.url,
                         .form = {{.field = "file", .name = name, .content = std::move(*content)}},
                         .cookie = file_.cookie,
                         .connecting = file_.timeout,
                         .whole = file_.timeout,
                         .trustedCertificates = trustedCertificates_});
    }
    notify(ZKGHttpEvent::Finished, code);
    // Only after `Finished` has been told: an upload that the observer tries to begin inside an
    // event is still refused, and `file_` stays as it is until then.
    busy_ = false;
    return code == 0;
}

int ZKGHttpConnection::transfer(web::Request request) {
    constexpr std::chrono::milliseconds kLookForCancel{100};
    request.receive = [](int, std::string_view) { return true; };  // whatever it says, only the status counts
    request.progress = [this](double whole, double sent) { notify(ZKGHttpEvent::Progress, 0, whole, sent); };
    std::optional<web::Reply> reply;
    web::Transfers transfers;
    transfers.send(std::move(request), [&reply](web::Reply come) { reply = std::move(come); });
    while (!reply && !cancelled_) transfers.step(kLookForCancel);
    if (!reply) return CURLE_ABORTED_BY_CALLBACK;
    if (reply->errorCode != 0) return reply->errorCode;
    // The division leaves the class of the status: 204 / 100 is 2 and passes, 302 / 100 is 3 and
    // fails.
    return reply->code / 100 == 2 ? 0 : CURLE_HTTP_RETURNED_ERROR;
}

void ZKGHttpConnection::notify(ZKGHttpEvent event, int code, double first, double second) const {
    if (observer_) observer_->OnHttpUploadProgress(event, code, first, second);
}

}  // namespace ZKGPlatform
