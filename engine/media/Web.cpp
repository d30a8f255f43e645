// The real network behind Http.h: one thread carries all transfers side by side.
#include "web/Transfers.h"

#include <mutex>
#include <thread>

#include "engine/media/Http.h"

namespace engine {
namespace {

// Cuts off what is below a millisecond: 2.5 gives 2500, and 0.0004 gives 0.
std::chrono::milliseconds milliseconds(float seconds) {
    return std::chrono::milliseconds(long(seconds * 1000));
}

// Requests reach the thread through `fresh_`, which `lock_` guards along with `stop_`. The thread
// passes them to `transfers_`, and `finish` brings the replies back to the main thread.
class Web : public Http {
public:
    Web(HttpTimeouts timeouts, std::string trustedCertificates)
        : timeouts_(timeouts),
          trustedCertificates_(std::move(trustedCertificates)),
          thread_([this] { carry(); }) {}
    ~Web() override {
        {
            // The flag is set before the wake, so that the woken thread sees it in `sendFresh`.
            // Requests still in `fresh_` then go without an answer.
            const std::lock_guard guard(lock_);
            stop_ = true;
        }
        transfers_.wake();
        thread_.join();
    }

private:
    struct Fresh {
        Id id;
        HttpRequest request;
    };

    // Runs on the sender's thread and only queues. The wake comes after the lock is released, so
    // the thread doesn't wake just to wait for it.
    void start(Id id, HttpRequest request) override {
        {
            const std::lock_guard guard(lock_);
            fresh_.push_back({id, std::move(request)});
        }
        transfers_.wake();
    }

    void carry() {
        while (sendFresh()) transfers_.step(std::chrono::minutes(1));  // it is woken when there is news
    }

    bool sendFresh() {
        // The list is swapped out under the lock and worked through without it, so `start` need
        // not wait for the transfers. False tells `carry` to end.
        std::vector<Fresh> fresh;
        {
            const std::lock_guard guard(lock_);
            if (stop_) return false;
            fresh.swap(fresh_);
        }
        for (Fresh& one : fresh) {
            transfers_.send({.url = one.request.url,
                             .post = one.request.method == HttpRequest::Post,
                             .body = one.request.body,
                             .headers = one.request.headers,
                             .cookie = one.request.cookie,
                             .followsRedirects = true,
                             .connecting = milliseconds(timeouts_.connect),
                             .whole = milliseconds(timeouts_.whole),
                             .trustedCertificates = trustedCertificates_,
                             .largest = one.request.largest},
                            [this, one](web::Reply reply) {
                                // Works on its own copy of the request, because `fresh` ends with
                                // `sendFresh`.
                                finish(one.id, {one.request, reply.code, std::move(reply.body),
                                                std::move(reply.error), reply.tooLarge});
                            });
        }
        return true;
    }

    // Never changed after construction, so the thread reads both settings without the lock.
    const HttpTimeouts timeouts_;
    const std::string trustedCertificates_;
    std::mutex lock_;
    std::vector<Fresh> fresh_;
    bool stop_ = false;
    web::Transfers transfers_;  // of the thread alone
    std::thread thread_;        // last: it uses all the others
};

}  // namespace

std::unique_ptr<Http> makeWeb(HttpTimeouts timeouts, std::string trustedCertificates) {
    return std::make_unique<Web>(timeouts, std::move(trustedCertificates));
}

}  // namespace engine
