/*
 * Runs one HTTP request at a time: a plain one, a download into a file or an upload, each handed
 * to start() as a web::Request. step() drives the transfer, whose callbacks lead to takeHead(),
 * takeBody() and at last conclude(), which chooses between finish(), fail(), a redirect and an
 * unchanged file. They share exchange_, the state of the current request. A listener may start or
 * drop a request from within an event, so weak pointers to the exchange tell afterwards whether it
 * is still the current one.
 */
#include "hall/core/web/ConcreteHttpProtocolHandler.h"

#include <strings.h>

#include <algorithm>
#include <cctype>
#include <charconv>
#include <ctime>

#include "hall/core/login/GameLogin.h"
#include "hall/core/servers/MixDataManagerImp.h"
#include "hall/core/web/DownloadedFile.h"
#include "hall/log/Log.h"
#include "hall/logger/ZKGLoggerService.h"
#include "hall/web/WebSettings.h"
#include "messages/runtime/Strptime.h"
#include "web/Transfers.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using Event = IHttpProtocolHandlerEvent;

constexpr std::chrono::milliseconds kPatience = 15s;
constexpr int kWhole = 200, kFromThere = 206, kElsewhere = 302, kNotModified = 304;

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "ZelSDK", text);
}

// The trail of what happened last (hall/logger/records) has all that comes and goes.
void record(std::string_view text, bool isRequest) {
    if (auto* logger = ZKGLoggerSystem::GetLoggerServiceInstance()) logger->RecordData(text, isRequest);
}

std::string textOf(const web::Request& request) {
    std::string text = (request.post || !request.form.empty() ? "POST " : "GET ") + request.url + "\r\n";
    for (const std::string& line : request.headers) text += line + "\r\n";
    if (!request.cookie.empty()) text += "Cookie: " + request.cookie + "\r\n";
    return text + "\r\n" + request.body;
}

// What follows "?" may be secret.
std::string withoutQuery(const std::string& url) {
    return url.substr(0, url.find('?'));
}

// Only "http://host/path", with a port behind the host or without.
bool isReachable(std::string_view url) {
    constexpr std::string_view kScheme = "http://";
    constexpr std::size_t kLongestHost = 259, kLongestPath = 4095;
    const auto isPlain = [](unsigned char c) { return c > ' ' && c != 0x7F; };
    if (!url.starts_with(kScheme) || !std::ranges::all_of(url, isPlain)) return false;
    url.remove_prefix(kScheme.size());
    const std::size_t path = url.find('/');
    if (path == url.npos || url.size() - path > kLongestPath) return false;

    const std::string_view server = url.substr(0, path), host = server.substr(0, server.find(':'));
    const auto isOfHost = [](unsigned char c) { return std::isalnum(c) || c == '.' || c == '-' || c == '_'; };
    if (host.empty() || host.size() > kLongestHost || !std::ranges::all_of(host, isOfHost)) return false;
    if (host.size() == server.size()) return true;
    // A port must be a whole number from 1 to 65535. For a.test:8080 the text behind the colon is
    // read to its end, while an empty port, 80x and 65536 fail.
    std::uint16_t port = 0;
    const auto [end, fault] =
        std::from_chars(server.data() + host.size() + 1, server.data() + server.size(), port);
    return fault == std::errc() && end == server.data() + server.size() && port != 0;
}

// The values of all lines with this name, without empty ones.
std::vector<std::string> linesOf(std::string_view head, std::string_view name) {
    std::vector<std::string> values;
    // Takes one line after the other off the head. The last may lack its line break, so no more is
    // removed than there is.
    while (!head.empty()) {
        const std::string_view line = head.substr(0, head.find("\r\n"));
        head.remove_prefix(std::min(head.size(), line.size() + 2));
        // The colon has to follow right behind the name, so Date does not match Date-Extra. The
        // length is checked first, which keeps the index inside the line.
        if (line.size() <= name.size() || line[name.size()] != ':') continue;
        if (::strncasecmp(line.data(), name.data(), name.size()) != 0) continue;
        const std::string_view value = line.substr(name.size() + 1);
        const std::size_t begin = value.find_first_not_of(" \t");
        if (begin != value.npos) values.emplace_back(value.substr(begin));
    }
    return values;
}

std::string lineOf(std::string_view head, std::string_view name) {
    const auto values = linesOf(head, name);
    return values.empty() ? "" : values.front();
}

}  // namespace

// All that belongs to one request. Only exchange_ owns it, so a weak pointer to it expires as soon
// as another request begins or this one is dropped.
struct CConcreteHttpProtocolHandler::Exchange {
    HttpType type{};
    int index = 0;
    std::chrono::milliseconds patience = kPatience;
    std::shared_ptr<DownloadedFile> file{};  // of a download
    std::function<void()> again{};           // when the answer was no http

    std::shared_ptr<web::Transfers> transfers = std::make_shared<web::Transfers>();
    bool isConnected = false;
    int code = 0;  // since the head has come
    std::string head{}, body{};
    // Stays 0 when the head names no length; for a resumed download it includes what the file had
    // before.
    std::uint64_t size = 0;  // announced
};

CConcreteHttpProtocolHandler::CConcreteHttpProtocolHandler(CTamboHallImp& hall) : hall_(hall) {}
CConcreteHttpProtocolHandler::~CConcreteHttpProtocolHandler() = default;

// The index stays after the end of a request, until the next one begins or Unitialize() is called.
int CConcreteHttpProtocolHandler::GetIndex() const {
    return exchange_ ? exchange_->index : -1;
}

void CConcreteHttpProtocolHandler::Unitialize() {
    patience_.stop();
    exchange_ = nullptr;
}

void CConcreteHttpProtocolHandler::step() {
    if (exchange_ && exchange_->transfers) exchange_->transfers->step();
}

// --- Requests

bool CConcreteHttpProtocolHandler::HttpRequestURL(const std::string& url, std::string body, HttpType type,
                                                  int index) {
    // Each line that names nothing keeps one of the library's own away.
    web::Request request{
        .post = type == HttpType::Post,
        .body = std::move(body),
        .headers = {"Connection: Keep-Alive", "Content-Type: */*", "Accept:", "Accept-Encoding:", "Expect:"},
        .cookie = cookieFor(url)};
    if (!request.post && request.body.empty()) request.headers.push_back("Content-Length: 0");
    return start(url, std::move(request), {.type = type, .index = index});
}

bool CConcreteHttpProtocolHandler::HttpDownloadFromURL(const std::string& url,
                                                       const std::filesystem::path& file, int index,
                                                       bool resume) {
    const auto place = std::make_shared<DownloadedFile>(file, resume);
    Exchange exchange{.type = HttpType::Download, .index = index, .file = place};
    // The second try begins the file anew and gets no further try, so this happens at most once.
    // The lambda holds copies of the arguments, as it runs long after this call.
    if (resume) exchange.again = [=, this] { HttpDownloadFromURL(url, file, index, false); };
    const std::string& date = place->lastModified();
    return start(url,
                 {.headers = {"Accept: */*", "Accept-Encoding: identity", "referer: " + referer(),
                              "User-Agent: ZankGame", "Connection: Keep-Alive",
                              date.empty() ? "If-Modified-Since;" : "If-Modified-Since: " + date,
                              "RANGE: bytes:" + std::to_string(place->size()) + "-"},
                  .cookie = cookieFor(url)},
                 std::move(exchange));
}

bool CConcreteHttpProtocolHandler::HttpUploadToURL(const std::string& url, std::string_view data,
                                                   const std::string& fileName,
                                                   std::chrono::milliseconds timeout, int index) {
    // Checked before start(), so a request under way goes on.
    if (data.empty()) return false;
    const std::string name = fileName.empty() ? "emptyFileName" : fileName;
    return start(url,
                 {.form = {{name, name, std::string(data), "text/plain"}},
                  .headers = {"Referer: " + referer(), "Accept-Language: zh-CN", "User-Agent: ZankGame",
                              "Pragma: no-cache", "Expect:"}},
                 {.type = HttpType::Upload, .index = index, .patience = timeout > 0ms ? timeout : kPatience});
}

bool CConcreteHttpProtocolHandler::start(const std::string& url, web::Request request, Exchange exchange) {
    // The old request ends even when the new address is then refused; for that the caller gets
    // false and no event.
    Unitialize();
    if (!isReachable(url)) return note("HttpRequestURL: not reachable: " + withoutQuery(url)), false;
    note("HttpRequestURL:" + withoutQuery(url));
    exchange_ = std::make_shared<Exchange>(std::move(exchange));
    // The callbacks for connection, head and body ask this pointer whether the exchange is still
    // theirs before they touch it.
    const std::weak_ptr<Exchange> mine = exchange_;
    request.url = url;
    record(textOf(request), true);
    request.connecting = request.whole = 0ms;  // `patience_` watches over it
    request.connected = [this, mine] {
        if (mine.expired()) return false;
        exchange_->isConnected = true;
        FireEvent(&Event::OnConnConnected, true, 0);
        return !mine.expired();
    };
    request.head = [this, mine](int code, std::string_view head) {
        return !mine.expired() && takeHead(code, head);
    };
    request.receive = [this, mine](int, std::string_view piece) {
        return !mine.expired() && takeBody(piece);
    };
    exchange_->transfers->send(std::move(request), [this](const web::Reply& reply) { conclude(reply); });
    waitForMore();
    FireEvent(&Event::OnGetHost);
    return true;
}

void CConcreteHttpProtocolHandler::waitForMore() {
    // Arms the same timer again, so the time counts from the latest sign of life. With 15 s, a
    // download that brings a piece every 10 s can go on for minutes.
    patience_.once(exchange_->patience, [this] { fail(WebReply::kTimedOut); });
}

std::string CConcreteHttpProtocolHandler::cookieFor(const std::string& url) const {
    const auto& servers = hall_.part<CMixDataManagerImp>();
    // The cookie goes only to addresses under these two hosts. The slash ends the host's name, so
    // a.test does not match a.test.other.
    for (const std::string& host : {servers.GetLoginCGIHost(), servers.GetGameCGIHost()})
        if (url.starts_with(host + "/")) return hall_.part<CGameLogin>().GetCGIFixedCookie();
    return "";
}

std::string CConcreteHttpProtocolHandler::referer() const {
    return GetWebSettings().referer + "/" + std::to_string(hall_.GetGameID()) + "/" +
           std::to_string(hall_.GetClientType()) + "/0";
}

// --- Answers

bool CConcreteHttpProtocolHandler::takeHead(int code, std::string_view head) {
    waitForMore();
    record(head, false);
    exchange_->code = code;
    exchange_->head = head;
    exchange_->size = std::strtoull(lineOf(head, "Content-Length").c_str(), nullptr, 10);
    std::tm parts{};
    const std::string date = lineOf(head, "Date");
    // The server's time changes only when the date can be read; timegm() takes it as UTC, as HTTP
    // dates are.
    if (gemlo_pdx::strptime(date.c_str(), "%a, %e %b %Y %H:%M:%S", parts)) {
        serversTime_ = ::timegm(&parts);
        m_strCGIServerTime = date;
    }

    // The code and head are kept by now, so conclude() can still tell a redirect from a failure.
    if (code != kWhole && code != kFromThere) return false;  // nobody reads what it says besides
    // Refused by its announced length before a byte is collected; takeBody() watches over answers
    // that announce none.
    if (!exchange_->file && exchange_->size > GetWebSettings().largestAnswer) return false;
    if (const auto& file = exchange_->file) {
        if (!file->begin(code == kFromThere)) return false;
        // Content-Length counts only what is sent now. With 300 bytes in the file and 700 to come
        // the listener hears of 1000; an unknown length stays 0.
        if (exchange_->size > 0) exchange_->size += file->size();
    }
    const std::uint64_t size = exchange_->size;
    const std::weak_ptr<Exchange> mine = exchange_;
    FireEvent(&Event::OnHttpHeadResponse, head);
    if (!mine.expired()) FireEvent(&Event::OnHttpRequestSuccess, code, size);
    return !mine.expired();
}

bool CConcreteHttpProtocolHandler::takeBody(std::string_view piece) {
    waitForMore();
    record(piece, false);
    if (const auto file = exchange_->file) {
        if (!file->append(piece)) return false;
        const std::weak_ptr<Exchange> mine = exchange_;
        const std::uint64_t size = exchange_->size;
        const int index = exchange_->index;
        FireEvent(&Event::OnDownloadProgress, file->size(), size, index);
        return !mine.expired();
    }
    std::string& body = exchange_->body;
    // Compared by subtraction: the body so far is within the limit, so the difference does not
    // fall below 0, and no sum can overflow.
    if (piece.size() > GetWebSettings().largestAnswer - body.size()) return false;
    body += piece;
    return true;
}

void CConcreteHttpProtocolHandler::conclude(const web::Reply& reply) {
    constexpr int kNoHttp = 1, kHungUp[] = {18, 52, 55, 56};
    patience_.stop();
    const int code = exchange_->code, index = exchange_->index;
    const std::weak_ptr<Exchange> mine = exchange_;
    // A copy of the function is called, since the new request destroys the exchange that holds the
    // original.
    if (reply.errorCode == kNoHttp && exchange_->again) return std::function(exchange_->again)();
    // A connection that never came is told as a failed one; one that broke off, as closed.
    if (!exchange_->isConnected)
        FireEvent(&Event::OnConnConnected, false, reply.errorCode);
    else if (std::ranges::count(kHungUp, reply.errorCode))
        FireEvent(&Event::OnConnDisConnect);
    if (mine.expired()) return;
    // A good head is not enough: with a reply code of 0 the request still counts as failed.
    if (code == kWhole || code == kFromThere) return reply.code ? finish() : fail(WebReply::kNotReached);
    // Before a head has come the code is 0, which the listener gets as kNotReached; a 404 is
    // passed on as it is.
    if (code != kElsewhere && code != kNotModified) return fail(code ? code : WebReply::kNotReached);

    if (code == kElsewhere) {
        // Redirects are not followed here; the listener gets the new addresses. Only 302 comes
        // this far, while a 301 has gone to fail().
        FireEvent(&Event::OnHttpRedirect, linesOf(exchange_->head, "Location"));
    } else {
        // An unchanged file is complete already, so its progress is reported as full.
        const std::uint64_t size = exchange_->file ? exchange_->file->oldSize() : 0;
        FireEvent(&Event::OnDownloadProgress, size, size, index);
    }
    if (!mine.expired()) FireEvent(&Event::OnHttpFinished, index);
}

void CConcreteHttpProtocolHandler::finish() {
    const int index = exchange_->index;
    const std::weak_ptr<Exchange> mine = exchange_;
    if (const auto file = exchange_->file) {
        if (!file->finish(lineOf(exchange_->head, "Last-Modified"))) return fail(WebReply::kNotReached);
        FireEvent(&Event::OnDownloadProgress, file->size(), file->size(), index);
    } else {
        // Moved out, so that the listener can still read it after starting a new request.
        const std::string body = std::move(exchange_->body);
        // An upload whose answer announces no length is told as finished even when the answer is
        // empty. One with a length goes to OnHttpReceive like other answers.
        const bool isUpload = exchange_->type == HttpType::Upload && exchange_->size == 0;
        if (isUpload)
            FireEvent(&Event::OnHttpUploadFinished, BytesView(body), index);
        else if (!body.empty())
            FireEvent(&Event::OnHttpReceive, BytesView(body), index);
    }
    if (!mine.expired()) FireEvent(&Event::OnHttpFinished, index);
}

void CConcreteHttpProtocolHandler::fail(int code) {
    const int index = exchange_->index;
    patience_.stop();
    exchange_->transfers = nullptr;
    note("HttpRequestURL: failed: " + std::to_string(code));
    // Comes last, because the listener may begin a new request here.
    FireEvent(&Event::OnHttpRequestFailed, code, index);
}

}  // namespace SorvGame
