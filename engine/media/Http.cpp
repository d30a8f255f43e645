/*
 * Numbers each request, keeps its callback until an answer comes, and carries that answer over to
 * the main thread. `send` stores the callback before it calls `start`, because a back end may call
 * `finish` at once, as the table does. `finish` only posts, so the callback runs when the main
 * queue gets to it.
 */
#include "engine/media/Http.h"

#include "engine/loop/MainQueue.h"
#include "engine/media/BackEnd.h"

namespace engine {
namespace {

using Seat = BackEnd<Http, HttpTable>;

}  // namespace

// Stays on the main thread, and with it all that the completion functions hold.
struct Http::Waiting {
    struct Sender {
        Weak<Ref> owner;
        Done done;
    };
    std::unordered_map<Id, Sender> senders;
    Id last = 0;
};

Http::Http() : waiting_(std::make_shared<Waiting>()) {}
Http::~Http() = default;

Http::Id Http::send(HttpRequest request, Ref* owner, Done done) {
    const Id id = ++waiting_->last;
    waiting_->senders[id] = {owner, std::move(done)};
    start(id, std::move(request));
    return id;
}

void Http::forget(Id request) {
    waiting_->senders.erase(request);
}

void Http::finish(Id id, HttpResponse response) {
    // The list is held weakly: an answer still queued when its Http is gone finds nothing and is
    // dropped.
    mainQueue().post([waiting = std::weak_ptr(waiting_), id, response = std::move(response)] {
        const auto senders = waiting.lock();
        if (!senders) return;
        // Taken out before the call, so a callback runs once at most and may itself send or
        // forget.
        const auto sender = senders->senders.extract(id);
        if (sender && sender.mapped().owner) sender.mapped().done(response);
    });
}

void HttpTable::answer(std::string partOfAddress, int code, std::string body) {
    // In front, so that the loop in `start` meets the latest answer first.
    answers_.insert(answers_.begin(), {std::move(partOfAddress), code, std::move(body)});
}

void HttpTable::start(Id id, HttpRequest request) {
    sent.push_back(request);
    for (const Answer& answer : answers_) {
        if (request.url.find(answer.part) == std::string::npos) continue;
        if (answer.body.size() > request.largest)
            return finish(id, {.request = std::move(request), .error = "too large", .tooLarge = true});
        return finish(id, {std::move(request), answer.code, answer.body});
    }
    finish(id, {.request = std::move(request), .error = "no network"});
}

Http& http() {
    return Seat::get();
}
void useHttp(std::unique_ptr<Http> http) {
    Seat::use(std::move(http));
}
HttpTable& recordHttp() {
    return Seat::record();
}

}  // namespace engine
