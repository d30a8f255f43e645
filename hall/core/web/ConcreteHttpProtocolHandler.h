// The hall's own web client, for programs that bring none. It carries one request at a time, over plain http:
//
//     heard_ = client.AddEventHandler(this);
//     client.HttpRequestURL("http://.../a?b", body, HttpType::Post, 500);      // false: an address that it can't reach
//     ... client.step();                                                      // every frame; events come in here
//
// Each request ends with one OnHttpFinished or one OnHttpRequestFailed. The client stays busy until its owner says
// `Unitialize`, also in the middle of an event. The account's cookie goes to the hosts of the server configuration only.
#pragma once

#include <chrono>
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "hall/core/TamboHall.h"
#include "hall/core/events/Event.h"
#include "hall/core/timers/Timers.h"
#include "hall/platform/crypto/Bytes.h"
#include "hall/web/WebExchange.h"

namespace web {
struct Reply;
struct Request;
}  // namespace web

namespace SorvGame {

// Texts and bytes are valid during the call.
class IHttpProtocolHandlerEvent : public JBX::IEvent {
public:
    virtual void OnGetHost() {}  // it is on its way to the host
    virtual void OnConnConnected(bool /*success*/, int /*error*/) {}
    virtual void OnConnDisConnect() {}  // the host has hung up in the middle of its answer, or before it
    virtual void OnHttpHeadResponse(std::string_view /*head*/) {}
    virtual void OnHttpRequestSuccess(int /*code*/, std::uint64_t /*size*/) {}  // 0: not announced
    virtual void OnHttpReceive(BytesView /*body*/, int /*index*/) {}            // whole; not when it is empty
    virtual void OnHttpRedirect(const std::vector<std::string>& /*urls*/) {}    // which nobody follows
    virtual void OnDownloadProgress(std::uint64_t /*bytes*/, std::uint64_t /*total*/, int /*index*/) {}
    // In place of OnHttpReceive, when the answer to an upload has not announced its size.
    virtual void OnHttpUploadFinished(BytesView /*reply*/, int /*index*/) {}
    virtual void OnHttpFinished(int /*index*/) {}
    // A status, or one of WebReply's codes.
    virtual void OnHttpRequestFailed(int /*code*/, int /*index*/) {}
};

class CConcreteHttpProtocolHandler final : public JBX::IEventProducerImpl<IHttpProtocolHandlerEvent> {
public:
    explicit CConcreteHttpProtocolHandler(CTamboHallImp& hall);
    ~CConcreteHttpProtocolHandler() override;

    // Each ends the request before. The index comes back with the events.
    bool HttpRequestURL(const std::string& url, std::string body, HttpType type, int index);
    // With `resume` it goes on where a broken one has ended. A file that the server has not changed stays.
    bool HttpDownloadFromURL(const std::string& url, const std::filesystem::path& file, int index,
                             bool resume);
    // As the only part of a form, which has the file's name, too.
    bool HttpUploadToURL(const std::string& url, std::string_view data, const std::string& fileName,
                         std::chrono::milliseconds timeout, int index);
    void Unitialize();
    void step();

    bool IsFree() const { return !exchange_; }
    int GetIndex() const;  // of the request; -1 when free
    // In seconds, by the last answer; 0: unknown. `text` gets it as it came.
    std::int64_t GetServersTime(std::string* text = nullptr) const {
        if (text) *text = m_strCGIServerTime;
        return serversTime_;
    }

private:
    struct Exchange;

    bool start(const std::string& url, web::Request request, Exchange exchange);
    void waitForMore();
    bool takeHead(int code, std::string_view head);
    bool takeBody(std::string_view piece);
    void conclude(const web::Reply& reply);
    void finish();
    void fail(int code);
    std::string cookieFor(const std::string& url) const;
    std::string referer() const;

    CTamboHallImp& hall_;
    std::shared_ptr<Exchange> exchange_;  // events know it weakly: it may end in any of them
    Timer patience_;
    std::int64_t serversTime_ = 0;
    std::string m_strCGIServerTime;
};

}  // namespace SorvGame
