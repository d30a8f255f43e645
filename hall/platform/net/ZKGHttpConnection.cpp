#include "hall/platform/net/ZKGHttpConnection.h"

#include <curl/curl.h>

#include <filesystem>

namespace ZKGPlatform {
namespace {

constexpr int noFile = -1;
constexpr int noTransfer = -2;

using Handle = std::unique_ptr<CURL, decltype(&curl_easy_cleanup)>;
using Form = std::unique_ptr<curl_mime, decltype(&curl_mime_free)>;

std::size_t dropAnswer(char*, std::size_t size, std::size_t count, void*) {
    return size * count;
}

}  // namespace

ZKGHttpConnection::ZKGHttpConnection() {
    // Never undone: other connections may be at work on their threads.
    [[maybe_unused]] static const CURLcode started = curl_global_init(CURL_GLOBAL_ALL);
}

bool ZKGHttpConnection::Upload(const std::string& url, const std::string& filePath, const std::string& cookie,
                               std::chrono::milliseconds timeout) {
    std::error_code ignored;
    if (!std::filesystem::is_regular_file(filePath, ignored) || busy_.exchange(true)) return false;
    cancelled_ = false;
    notify(ZKGHttpEvent::Started);
    const int code = transfer(url, filePath, cookie, timeout);
    notify(ZKGHttpEvent::Finished, code);
    busy_ = false;
    return code == 0;
}

int ZKGHttpConnection::transfer(const std::string& url, const std::string& filePath,
                                const std::string& cookie, std::chrono::milliseconds timeout) {
    const Handle handle(curl_easy_init(), curl_easy_cleanup);
    if (!handle) return noTransfer;
    CURL* curl = handle.get();

    const Form form(curl_mime_init(curl), curl_mime_free);
    curl_mimepart* part = curl_mime_addpart(form.get());
    curl_mime_name(part, "file");
    if (curl_mime_filedata(part, filePath.c_str()) != CURLE_OK) return noFile;
    notify(ZKGHttpEvent::FileRead);

    const auto progress = [](void* self, curl_off_t, curl_off_t, curl_off_t total, curl_off_t sent) -> int {
        auto* connection = static_cast<ZKGHttpConnection*>(self);
        connection->notify(ZKGHttpEvent::Progress, 0, static_cast<double>(total), static_cast<double>(sent));
        return connection->cancelled_;
    };
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl, CURLOPT_MIMEPOST, form.get());
    curl_easy_setopt(curl, CURLOPT_COOKIE, cookie.c_str());
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, static_cast<long>(timeout.count()));
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);  // time-outs by signal would hit other threads
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, dropAnswer);
    curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, +progress);

    const CURLcode result = curl_easy_perform(curl);
    if (result != CURLE_OK) return result;
    long status = 0;
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
    return status / 100 == 2 ? 0 : CURLE_HTTP_RETURNED_ERROR;
}

void ZKGHttpConnection::notify(ZKGHttpEvent event, int code, double first, double second) const {
    if (observer_) observer_->OnHttpUploadProgress(event, code, first, second);
}

}  // namespace ZKGPlatform
