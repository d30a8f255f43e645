#include "localserver/FrameServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>

#include "hall/platform/crypto/Tea.h"

namespace localserver {
namespace {

using namespace SorvGame;

constexpr std::size_t kSmallestFrame = 3;
constexpr std::size_t kLargestFrame = 32767;

}  // namespace

FrameServer::FrameServer(KeyOf keyOf) : keyOf_(std::move(keyOf)) {
    listener_ = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* raw = reinterpret_cast<sockaddr*>(&address);
    if (::bind(listener_, raw, size) || ::listen(listener_, 8) || ::getsockname(listener_, raw, &size))
        throw std::system_error(errno, std::generic_category(), "no port to listen on");
    port_ = ntohs(address.sin_port);
}

FrameServer::~FrameServer() {
    while (!links_.empty()) hangUp(links_.begin()->first);
    ::close(listener_);
}

void FrameServer::Update(std::chrono::milliseconds wait) {
    std::vector<pollfd> watched = {{listener_, POLLIN, 0}};
    for (auto& [client, link] : links_)
        watched.push_back({client, static_cast<short>(link.unsent.empty() ? POLLIN : POLLIN | POLLOUT), 0});
    if (::poll(watched.data(), watched.size(), wait.count()) <= 0) return;
    for (std::size_t i = 1; i < watched.size(); ++i) {
        if (watched[i].revents & POLLOUT) flush(watched[i].fd);
        if (watched[i].revents & ~POLLOUT) read(watched[i].fd);
    }
    if (watched[0].revents) accept();  // last, for a new link may get the number of one that was just closed
}

void FrameServer::accept() {
    const int client = ::accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (client >= 0) links_.emplace(client, Link());
}

void FrameServer::read(int client) {
    auto link = links_.find(client);
    if (link == links_.end()) return;
    Bytes chunk(1 << 16);
    const auto count = ::recv(client, chunk.data(), chunk.size(), 0);
    if (count < 0 && errno == EAGAIN) return;
    if (count <= 0) return hangUp(client);

    Bytes& received = link->second.received;
    received.insert(received.end(), chunk.begin(), chunk.begin() + count);
    while (received.size() >= 2) {
        const std::size_t length = received[0] << 8 | received[1];
        if (length < kSmallestFrame || length > kLargestFrame) return hangUp(client);
        if (received.size() < length) return;
        const Bytes frame(received.begin(), received.begin() + length);
        received.erase(received.begin(), received.begin() + length);
        if (!open(client, frame)) hangUp(client);
        if (!links_.contains(client)) return;
    }
}

bool FrameServer::open(int client, BytesView frame) {
    const auto package = readPackage(frame);
    if (!package || !package->head.isEncrypted) return false;
    const auto key = keyOf_(package->head.uin);
    const auto bytes = key ? CSymmetryCrypt().SymDeCrypt(package->body, *key) : std::nullopt;
    const auto message = bytes ? readMessage(*bytes) : std::nullopt;
    if (!message) return false;
    links_[client].uin = package->head.uin;
    links_[client].key = *key;
    if (onMessage) onMessage({client, package->head, *message});
    return true;
}

void FrameServer::reply(const Request& request, BytesView body) {
    send(request.client, {request.message.head, body});
}

void FrameServer::send(int client, const Message& message) {
    auto link = links_.find(client);
    if (link == links_.end()) return;
    const Bytes body = CSymmetryCrypt().SymEnCrypt(writeMessage(message), link->second.key);
    write(client, writePackage({{.uin = link->second.uin}, body}));
}

void FrameServer::write(int client, BytesView bytes) {
    auto link = links_.find(client);
    if (link == links_.end()) return;
    link->second.unsent.insert(link->second.unsent.end(), bytes.begin(), bytes.end());
    flush(client);
}

void FrameServer::flush(int client) {
    auto link = links_.find(client);
    if (link == links_.end()) return;
    Bytes& unsent = link->second.unsent;
    const auto count = ::send(client, unsent.data(), unsent.size(), MSG_NOSIGNAL);
    if (count > 0) unsent.erase(unsent.begin(), unsent.begin() + count);
}

void FrameServer::hangUp(int client) {
    if (links_.erase(client)) ::close(client);
}

}  // namespace localserver
