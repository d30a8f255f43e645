#include "localserver/LinkServer.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <system_error>
#include <utility>

namespace localserver {

using SorvGame::Bytes;
using SorvGame::BytesView;

LinkServer::LinkServer() {
    place_ = bind();
    comeBack();
}

LinkServer::~LinkServer() {
    for (const auto& [client, link] : links_) ::close(client);
    ::close(listener_);
    ::close(place_);
}

int LinkServer::bind() {
    const int bound = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    const int yes = 1;
    ::setsockopt(bound, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(port_);
    socklen_t size = sizeof address;
    auto* raw = reinterpret_cast<sockaddr*>(&address);
    if (::bind(bound, raw, size) || ::getsockname(bound, raw, &size))
        throw std::system_error(errno, std::generic_category(), "no port to listen on");
    port_ = ntohs(address.sin_port);
    return bound;
}

void LinkServer::comeBack() {
    if (listener_ >= 0) return;
    listener_ = bind();
    if (::listen(listener_, 8))
        throw std::system_error(errno, std::generic_category(), "no port to listen on");
}

void LinkServer::goDown() {
    hangUpAll();
    if (listener_ >= 0) ::close(std::exchange(listener_, -1));
}

std::vector<pollfd> LinkServer::watched() const {
    std::vector<pollfd> watched = {{listener_, POLLIN, 0}};
    for (const auto& [client, link] : links_)
        watched.push_back({client, static_cast<short>(link.unsent.empty() ? POLLIN : POLLIN | POLLOUT), 0});
    return watched;
}

void LinkServer::wait(const std::vector<const LinkServer*>& servers, std::chrono::milliseconds time) {
    std::vector<pollfd> all;
    for (const LinkServer* server : servers)
        for (const pollfd& descriptor : server->watched()) all.push_back(descriptor);
    ::poll(all.data(), all.size(), static_cast<int>(time.count()));
}

void LinkServer::Update(std::chrono::milliseconds wait) {
    std::vector<pollfd> watched = this->watched();
    if (::poll(watched.data(), watched.size(), static_cast<int>(wait.count())) > 0) {
        for (std::size_t i = 1; i < watched.size(); ++i)
            if (watched[i].revents & ~POLLOUT) read(watched[i].fd);
        if (watched[0].revents)
            accept();  // last, for a new link may get the number of one that was just closed
    }
    for (auto& [client, link] : links_) flush(client, link);
}

void LinkServer::accept() {
    const int client = ::accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (client < 0) return;
    const int atOnce = 1;
    ::setsockopt(client, IPPROTO_TCP, TCP_NODELAY, &atOnce, sizeof atOnce);
    links_.emplace(client, Link());
}

void LinkServer::read(int client) {
    auto link = links_.find(client);
    if (link == links_.end()) return;
    Bytes chunk(1 << 16);
    const auto count = ::recv(client, chunk.data(), chunk.size(), 0);
    if (count < 0 && errno == EAGAIN) return;
    if (count <= 0) return hangUp(client);

    // Not in the link meanwhile, which may be closed by whoever reads them.
    Bytes bytes = std::exchange(link->second.received, {});
    bytes.insert(bytes.end(), chunk.begin(), chunk.begin() + count);
    received(client, bytes);
    if (isOpen(client)) links_[client].received = std::move(bytes);
}

void LinkServer::write(int client, BytesView bytes) {
    auto link = links_.find(client);
    if (link == links_.end()) return;
    link->second.unsent.insert(link->second.unsent.end(), bytes.begin(), bytes.end());
}

void LinkServer::flush(int client, Link& link) const {
    Bytes& unsent = link.unsent;
    if (unsent.empty()) return;
    if (beforeSending) beforeSending();
    const auto count = ::send(client, unsent.data(), unsent.size(), MSG_NOSIGNAL);
    if (count > 0) unsent.erase(unsent.begin(), unsent.begin() + count);
}

void LinkServer::hangUp(int client) {
    const auto link = links_.find(client);
    if (link == links_.end()) return;
    flush(client, link->second);
    links_.erase(link);
    ::close(client);
    closed(client);
}

void LinkServer::hangUpAll() {
    while (!links_.empty()) hangUp(links_.begin()->first);
}

void LinkServer::refuse(int client, const std::string& why) {
    hangUp(client);
    if (onRefusal) onRefusal(why);
}

}  // namespace localserver
