// The real network behind Http.h: one thread carries all transfers side by side.
#include <curl/curl.h>

#include <mutex>
#include <thread>

#include "engine/media/Http.h"

namespace engine {
namespace {

template <auto destroy>
struct CurlDelete {
    template <class T>
    void operator()(T* object) const {
        destroy(object);
    }
};

struct Transfer {
    Http::Id id;
    HttpResponse response;
    std::unique_ptr<curl_slist, CurlDelete<curl_slist_free_all>> headers{};
    std::unique_ptr<CURL, CurlDelete<curl_easy_cleanup>> handle{curl_easy_init()};
};

std::size_t receive(const char* bytes, std::size_t, std::size_t count, void* into) {
    static_cast<std::string*>(into)->append(bytes, count);
    return count;
}

class Web : public Http {
public:
    explicit Web(HttpTimeouts timeouts) : timeouts_(timeouts), thread_([this] { carry(); }) {}
    ~Web() override {
        {
            const std::lock_guard guard(lock_);
            stop_ = true;
        }
        curl_multi_wakeup(multi_.get());
        thread_.join();
    }

private:
    void start(Id id, HttpRequest request) override {
        {
            const std::lock_guard guard(lock_);
            fresh_.push_back(std::make_unique<Transfer>(Transfer{id, {std::move(request)}}));
        }
        curl_multi_wakeup(multi_.get());
    }

    void carry() {
        while (takeFresh()) {
            int running = 0;
            curl_multi_perform(multi_.get(), &running);
            int left = 0;
            while (const CURLMsg* message = curl_multi_info_read(multi_.get(), &left)) {
                if (message->msg == CURLMSG_DONE) land(message->easy_handle, message->data.result);
            }
            constexpr int kLongest = 60'000;  // it is woken when there is something to do
            curl_multi_poll(multi_.get(), nullptr, 0, kLongest, nullptr);
        }
        for (const auto& [handle, transfer] : under_way_) curl_multi_remove_handle(multi_.get(), handle);
    }

    bool takeFresh() {
        std::vector<std::unique_ptr<Transfer>> fresh;
        {
            const std::lock_guard guard(lock_);
            if (stop_) return false;
            fresh.swap(fresh_);
        }
        for (auto& transfer : fresh) {
            prepare(*transfer);
            CURL* handle = transfer->handle.get();
            curl_multi_add_handle(multi_.get(), handle);
            under_way_[handle] = std::move(transfer);
        }
        return true;
    }

    void prepare(Transfer& transfer) const {
        CURL* handle = transfer.handle.get();
        const HttpRequest& request = transfer.response.request;
        curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
        // An answer may send us on, but not to our own files.
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS, long(timeouts_.connect * 1000));
        curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, long(timeouts_.whole * 1000));
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, receive);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer.response.body);
        if (request.method == HttpRequest::Post) {
            curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
            curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body.data());
        }
        if (!request.cookie.empty()) curl_easy_setopt(handle, CURLOPT_COOKIE, request.cookie.c_str());
        for (const std::string& line : request.headers) {
            transfer.headers.reset(curl_slist_append(transfer.headers.release(), line.c_str()));
        }
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer.headers.get());
    }

    void land(CURL* handle, CURLcode result) {
        const auto transfer = std::move(under_way_.extract(handle).mapped());
        HttpResponse& response = transfer->response;
        if (result == CURLE_OK) {
            long code = 0;
            curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &code);
            response.code = int(code);
        } else {
            response.error = curl_easy_strerror(result);  // half an answer is none
            response.body.clear();
        }
        curl_multi_remove_handle(multi_.get(), handle);
        finish(transfer->id, std::move(response));
    }

    const HttpTimeouts timeouts_;
    std::mutex lock_;
    std::vector<std::unique_ptr<Transfer>> fresh_;
    bool stop_ = false;
    std::unique_ptr<CURLM, CurlDelete<curl_multi_cleanup>> multi_{curl_multi_init()};
    std::unordered_map<CURL*, std::unique_ptr<Transfer>> under_way_;  // of the thread alone
    std::thread thread_;                                              // last: it uses all the others
};

}  // namespace

std::unique_ptr<Http> makeWeb(HttpTimeouts timeouts) {
    return std::make_unique<Web>(timeouts);
}

}  // namespace engine
