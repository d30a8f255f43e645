#include "hall/platform/net/ZKGHttpConnection.h"

#include <curl/curl.h>

#include <filesystem>

#include "hall/platform/files/WholeFile.h"

namespace ZKGPlatform {
namespace {

constexpr int noFile = -1;

}  // namespace

bool ZKGHttpConnection::Upload(const std::string& url, const std::string& filePath, const std::string& cookie,
                               std::chrono::milliseconds timeout) {
    std::error_code ignored;
    if (!std::filesystem::is_regular_file(filePath, ignored) || busy_.exchange(true)) return false;
    cancelled_ = false;
    notify(ZKGHttpEvent::Started);
    int code = noFile;
    if (auto content = SorvGame::ReadFile(filePath)) {
        notify(ZKGHttpEvent::FileRead);
        const std::string name = std::filesystem::path(filePath).filename();
        code = transfer({.url = url,
                         .form = {{.field = "file", .name = name, .content = std::move(*content)}},
                         .cookie = cookie,
                         .whole = timeout,
                         .trustedCertificates = trustedCertificates_});
    }
    notify(ZKGHttpEvent::Finished, code);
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
    return reply->code / 100 == 2 ? 0 : CURLE_HTTP_RETURNED_ERROR;
}

void ZKGHttpConnection::notify(ZKGHttpEvent event, int code, double first, double second) const {
    if (observer_) observer_->OnHttpUploadProgress(event, code, first, second);
}

}  // namespace ZKGPlatform
