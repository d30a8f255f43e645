#include "hall/web/HttpsClient.h"

#include <curl/curl.h>

#include <unordered_map>
#include <vector>

#include "hall/log/Log.h"
#include "hall/web/WebSettings.h"

namespace SorvGame {
namespace {

template <auto destroy>
struct CurlDelete {
    template <class T>
    void operator()(T* object) const {
        destroy(object);
    }
};

struct Transfer {
    WebRequest request;
    std::function<void(const WebReply&)> answer;
    WebReply reply{};
    std::unique_ptr<CURL, CurlDelete<curl_easy_cleanup>> handle{curl_easy_init()};
};

std::size_t receive(const char* bytes, std::size_t, std::size_t count, void* into) {
    static_cast<std::string*>(into)->append(bytes, count);
    return count;
}

void prepare(Transfer& transfer, std::chrono::milliseconds timeout) {
    CURL* handle = transfer.handle.get();
    const WebRequest& request = transfer.request;
    curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(timeout.count()));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body.data());
    if (!request.cookie.empty()) curl_easy_setopt(handle, CURLOPT_COOKIE, request.cookie.c_str());
    const std::string trusted = GetWebSettings().trustedCertificates.string();
    if (!trusted.empty()) curl_easy_setopt(handle, CURLOPT_CAINFO, trusted.c_str());
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer.reply.body);
}

void conclude(Transfer& transfer, CURLcode result) {
    WebReply& reply = transfer.reply;
    if (result == CURLE_OK) {
        long status = 0;
        curl_easy_getinfo(transfer.handle.get(), CURLINFO_RESPONSE_CODE, &status);
        reply.code = static_cast<int>(status);
        return;
    }
    reply = {.code = result == CURLE_OPERATION_TIMEDOUT ? WebReply::kTimedOut : WebReply::kNotReached};
    hall::log(hall::LogLevel::Warning, "Web", transfer.request.url + ": " + curl_easy_strerror(result));
}

}  // namespace

struct HttpsClient::Transfers {
    ~Transfers() {
        for (const auto& [handle, transfer] : underWay) curl_multi_remove_handle(multi.get(), handle);
    }
    std::vector<std::unique_ptr<Transfer>> takeFinished();

    std::unique_ptr<CURLM, CurlDelete<curl_multi_cleanup>> multi{curl_multi_init()};
    std::unordered_map<CURL*, std::unique_ptr<Transfer>> underWay;
    bool closed = false;
};

std::vector<std::unique_ptr<Transfer>> HttpsClient::Transfers::takeFinished() {
    std::vector<std::unique_ptr<Transfer>> finished;
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi.get(), &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        const CURLcode result = message->data.result;
        finished.push_back(std::move(underWay.extract(message->easy_handle).mapped()));
        conclude(*finished.back(), result);
        curl_multi_remove_handle(multi.get(), finished.back()->handle.get());
    }
    return finished;
}

HttpsClient::HttpsClient(std::chrono::milliseconds timeout)
    : transfers_(std::make_shared<Transfers>()), timeout_(timeout) {}

HttpsClient::~HttpsClient() {
    transfers_->closed = true;
}

void HttpsClient::send(WebRequest request, std::function<void(const WebReply&)> answer) {
    auto transfer = std::make_unique<Transfer>(Transfer{std::move(request), std::move(answer)});
    prepare(*transfer, timeout_);
    CURL* handle = transfer->handle.get();
    curl_multi_add_handle(transfers_->multi.get(), handle);
    transfers_->underWay[handle] = std::move(transfer);
}

void HttpsClient::step() {
    const auto transfers = transfers_;
    int running = 0;
    curl_multi_perform(transfers->multi.get(), &running);
    for (const auto& transfer : transfers->takeFinished())
        if (!transfers->closed) transfer->answer(transfer->reply);
}

}  // namespace SorvGame
