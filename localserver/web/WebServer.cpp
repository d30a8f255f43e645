#include "localserver/web/WebServer.h"

#include <openssl/err.h>
#include <strings.h>

#include <charconv>
#include <optional>
#include <stdexcept>

namespace localserver {
namespace {

using SorvGame::Bytes;
using SorvGame::BytesView;

constexpr std::string_view kLineEnd = "\r\n";
constexpr std::size_t kLargestRequest = 1 << 26;  // a log file

std::string_view takeLine(std::string_view& text) {
    const std::size_t end = text.find(kLineEnd);
    const std::string_view line = text.substr(0, end);
    text.remove_prefix(line.size() + kLineEnd.size());
    return line;
}

bool isHeader(std::string_view line, std::string_view name) {
    return line.size() > name.size() && line[name.size()] == ':' &&
           ::strncasecmp(line.data(), name.data(), name.size()) == 0;
}

std::string_view valueOf(std::string_view line) {
    line.remove_prefix(line.find(':') + 1);
    line.remove_prefix(std::min(line.find_first_not_of(' '), line.size()));
    return line;
}

struct Head {
    WebQuestion question;
    std::size_t bodyLength = 0;
};

// `text` is a whole head, with the end of its last line.
std::optional<Head> readHead(std::string_view text) {
    constexpr std::string_view kGet = "GET ", kPost = "POST ", kVersion = " HTTP/1.1";
    std::string_view first = takeLine(text);
    const bool isGet = first.starts_with(kGet);
    if (!(isGet || first.starts_with(kPost)) || !first.ends_with(kVersion)) return std::nullopt;
    first.remove_prefix(isGet ? kGet.size() : kPost.size());
    first.remove_suffix(kVersion.size());

    Head head{.question = {.path = std::string(first)}};
    bool hasLength = isGet;
    while (!text.empty()) {
        const std::string_view line = takeLine(text);
        if (line.substr(0, line.find(':')).find(' ') != line.npos) return std::nullopt;
        const std::string_view value = valueOf(line);
        if (isHeader(line, "Cookie")) head.question.cookie = value;
        if (isHeader(line, "Referer")) head.question.referer = value;
        if (isHeader(line, "Content-Type")) head.question.type = value;
        constexpr std::string_view kRange = "bytes=";
        if (isHeader(line, "Range") && value.starts_with(kRange))
            std::from_chars(value.data() + kRange.size(), value.data() + value.size(), head.question.from);
        if (!isHeader(line, "Content-Length")) continue;
        const auto* end = value.data() + value.size();
        const auto result = std::from_chars(value.data(), end, head.bodyLength);
        hasLength = result.ec == std::errc() && result.ptr == end && head.bodyLength <= kLargestRequest;
    }
    return hasLength ? std::optional(std::move(head)) : std::nullopt;
}

}  // namespace

WebServer::WebServer() : context_(SSL_CTX_new(TLS_server_method())) {
    if (!context_ || SSL_CTX_use_certificate(context_.get(), certificate_.certificate.get()) != 1 ||
        SSL_CTX_use_PrivateKey(context_.get(), certificate_.key.get()) != 1)
        throw std::runtime_error("no TLS");
}

void WebServer::beginTls(Link& link) {
    link.tls.reset(SSL_new(context_.get()));
    SSL_set_bio(link.tls.get(), BIO_new(BIO_s_mem()), BIO_new(BIO_s_mem()));
    SSL_set_accept_state(link.tls.get());
}

void WebServer::received(int client, Bytes& bytes) {
    constexpr std::uint8_t kPlain = 'G';  // of GET; nothing in TLS begins with it
    const auto [found, isNew] = open_.try_emplace(client);
    Link& link = found->second;
    if (isNew && bytes.front() != kPlain) beginTls(link);
    if (link.tls) {
        BIO_write(SSL_get_rbio(link.tls.get()), bytes.data(), static_cast<int>(bytes.size()));
        const bool goesOn = decrypt(link);
        flush(client);
        if (!goesOn) return hangUp(client);
    } else {
        link.received.append(bytes.begin(), bytes.end());
    }
    bytes.clear();

    while (isOpen(client)) {
        std::string& text = link.received;
        const std::size_t headEnd = text.find("\r\n\r\n");
        if (headEnd == text.npos && text.size() <= kLargestRequest) return;
        auto head = readHead(std::string_view(text).substr(0, headEnd + kLineEnd.size()));
        if (!head) return refuse(client, "not a web request");
        const std::size_t bodyBegin = headEnd + 2 * kLineEnd.size();
        if (text.size() < bodyBegin + head->bodyLength) return;
        head->question.body = text.substr(bodyBegin, head->bodyLength);
        head->question.isPlain = !link.tls;
        text.erase(0, bodyBegin + head->bodyLength);

        answer(client, onRequest ? onRequest(head->question) : WebAnswer{.status = 404});
    }
}

void WebServer::answer(int client, const WebAnswer& answer) {
    if (answer.way == WebAnswer::Way::HangUp) return hangUp(client);
    if (answer.way == WebAnswer::Way::KeepSilent) return;
    const std::string head = "HTTP/1.1 " + std::to_string(answer.status) +
                             " -\r\nContent-Length: " + std::to_string(answer.body.size()) + "\r\n\r\n";
    if (answer.bytesPerSecond != WebAnswer::kAll) {
        Link& link = open_.at(client);
        link.unsent = answer.body;
        link.bytesPerSecond = answer.bytesPerSecond;
        link.sentAt = std::chrono::steady_clock::now();
        return send(client, head);
    }
    send(client, head + answer.body.substr(0, answer.cutAfter));
    if (answer.cutAfter < answer.body.size()) hangUp(client);
}

void WebServer::sendSlowly() {
    const auto now = std::chrono::steady_clock::now();
    std::vector<int> clients;
    for (const auto& [client, link] : open_)
        if (!link.unsent.empty()) clients.push_back(client);
    for (const int client : clients) {
        Link& link = open_.at(client);
        const std::chrono::duration<double> elapsed = now - link.sentAt;
        const auto due = std::size_t(elapsed.count() * double(link.bytesPerSecond));
        if (due == 0) continue;
        link.sentAt = now;
        const std::string piece = link.unsent.substr(0, due);
        link.unsent.erase(0, due);
        send(client, piece);
    }
}

bool WebServer::decrypt(Link& link) {
    ERR_clear_error();  // SSL_get_error would take what others left there for its own
    char chunk[8192];
    int count = 0;
    while ((count = SSL_read(link.tls.get(), chunk, sizeof chunk)) > 0) link.received.append(chunk, count);
    return SSL_get_error(link.tls.get(), count) == SSL_ERROR_WANT_READ;
}

void WebServer::send(int client, std::string_view text) {
    if (!isOpen(client)) return;
    SSL* tls = open_.at(client).tls.get();
    if (!tls) return write(client, text);
    SSL_write(tls, text.data(), static_cast<int>(text.size()));
    flush(client);
}

void WebServer::flush(int client) {
    BIO* out = SSL_get_wbio(open_.at(client).tls.get());
    char* bytes = nullptr;
    const long count = BIO_get_mem_data(out, &bytes);
    write(client, std::string_view(bytes, static_cast<std::size_t>(count)));
    BIO_reset(out);
}

}  // namespace localserver
