// For tests: a listening socket on 127.0.0.1, on a port that the system picks.
#pragma once

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdint>
#include <string>

namespace ZKGPlatform {

class LoopbackServer {
public:
    explicit LoopbackServer(int backlog = 16) {
        address_.sin_family = AF_INET;
        address_.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof address_;
        auto* address = reinterpret_cast<sockaddr*>(&address_);
        bind(listener_, address, length);
        listen(listener_, backlog);
        getsockname(listener_, address, &length);
        endWaiting(listener_);
    }
    ~LoopbackServer() { close(listener_); }
    LoopbackServer(const LoopbackServer&) = delete;
    LoopbackServer& operator=(const LoopbackServer&) = delete;

    std::uint16_t port() const { return ntohs(address_.sin_port); }
    const sockaddr* address() const { return reinterpret_cast<const sockaddr*>(&address_); }

    // Below 0 when nobody comes.
    int acceptPeer() const {
        const int peer = accept(listener_, nullptr, nullptr);
        endWaiting(peer);
        return peer;
    }

    // Empty when the peer has closed, or says nothing more.
    static std::string receive(int peer) {
        std::string bytes(65536, '\0');
        // The connections have small buffers and wait for each acknowledgement.
        const int atOnce = 1;
        setsockopt(peer, IPPROTO_TCP, TCP_QUICKACK, &atOnce, sizeof atOnce);
        const ssize_t count = recv(peer, bytes.data(), bytes.size(), 0);
        bytes.resize(count > 0 ? static_cast<std::size_t>(count) : 0);
        return bytes;
    }
    static std::string receiveUntil(int peer, bool (*isWhole)(const std::string& bytes)) {
        std::string all;
        for (std::string more = "more"; !isWhole(all) && !more.empty(); all += more) more = receive(peer);
        return all;
    }
    static void answer(int peer, const std::string& bytes) {
        send(peer, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    }

private:
    // Longer than any test waits: one that fails shall end.
    static void endWaiting(int socket) {
        const timeval most{.tv_sec = 20, .tv_usec = 0};
        setsockopt(socket, SOL_SOCKET, SO_RCVTIMEO, &most, sizeof most);
    }

    int listener_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address_{};
};

}  // namespace ZKGPlatform
