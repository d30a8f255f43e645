/*
 * Keeps a pool of web clients that grows when none is free and does not shrink. Each handler
 * listens to its own client, gathers the answer in `reply` and passes it on at the end: to the
 * function that came with a request of the hall, otherwise to the game's sinks. The constructor
 * offers `carry` as the way for the hall's requests, and `end` withdraws it before it stops them.
 */
#include "hall/core/web/HttpHandlers.h"

#include <algorithm>

namespace SorvGame {

struct CHttpHandlers::Handler final : IHttpProtocolHandlerEvent {
    explicit Handler(CTamboHallImp& hall) : owner(hall), client(hall), heard(client.AddEventHandler(this)) {}

    void OnHttpRequestSuccess(int code, std::uint64_t) override { reply = {.code = code}; }
    void OnHttpRedirect(const std::vector<std::string>&) override { reply = {.code = 302}; }
    void OnHttpReceive(BytesView body, int) override { reply.body.assign(body.begin(), body.end()); }
    void OnHttpUploadFinished(BytesView body, int index) override { OnHttpReceive(body, index); }
    void OnHttpFinished(int index) override { conclude(index); }
    void OnHttpRequestFailed(int code, int index) override {
        reply = {.code = code};
        conclude(index);
    }

    // The client is freed and `reply` and `answer` are emptied before anyone is told, so the
    // listener may start its next request on this very handler. For the game only 200 is a
    // success: a redirection arrives as failure 302.
    void conclude(int index) {
        client.Unitialize();
        const WebReply ended = std::exchange(reply, {});
        if (const auto listener = std::exchange(answer, nullptr)) return listener(ended);
        if (ended.code != 200)
            return owner.tell(&ITamboHallEventToGame::OnHttpRequestFailed, ended.code, index);
        owner.tell(&ITamboHallEventToGame::OnHttpReceive, BytesView(ended.body), index);
    }

    CTamboHallImp& owner;
    CConcreteHttpProtocolHandler client;
    hall::Subscription heard;
    std::function<void(const WebReply&)> answer;  // of a request of the hall
    WebReply reply;
};

CHttpHandlers::CHttpHandlers(CTamboHallImp& hall) : hall_(hall) {
    SetWebClients([this](auto request, auto answer) { return carry(std::move(request), std::move(answer)); });
}

CHttpHandlers::~CHttpHandlers() = default;

void CHttpHandlers::end() {
    SetWebClients(nullptr);
    FreeAllHttpHandler();
}

CHttpHandlers::Handler& CHttpHandlers::freeHandler() {
    const auto free =
        std::ranges::find_if(pool_, [](const auto& handler) { return handler->client.IsFree(); });
    if (free != pool_.end()) return **free;
    return *pool_.emplace_back(std::make_unique<Handler>(hall_));
}

CConcreteHttpProtocolHandler& CHttpHandlers::GetHttpHandler() {
    return freeHandler().client;
}

bool CHttpHandlers::carry(WebRequest request, std::function<void(const WebReply&)> answer) {
    constexpr int kNobodys = 0;
    Handler& handler = freeHandler();
    if (!handler.client.HttpRequestURL(request.url, std::move(request.body), request.type, kNobodys))
        return false;
    handler.answer = std::move(answer);
    return true;
}

void CHttpHandlers::FreeHttpHandler(int index) {
    // The hall's own requests have an `answer` and are passed over, so the game cannot end one by
    // its index, 0.
    for (const auto& handler : pool_)
        if (!handler->answer && handler->client.GetIndex() == index) return handler->client.Unitialize();
}

void CHttpHandlers::FreeAllHttpHandler() {
    for (const auto& handler : pool_) {
        handler->client.Unitialize();
        handler->answer = nullptr;
    }
}

void CHttpHandlers::step() {
    // By index, since a listener may ask for another client meanwhile and the pool may grow, which
    // would invalidate iterators.
    for (std::size_t i = 0; i < pool_.size(); ++i) pool_[i]->client.step();
}

}  // namespace SorvGame
