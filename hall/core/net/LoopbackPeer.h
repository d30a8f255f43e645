// The other end of a link, for tests: a server on a free port of this machine that takes one client at a
// time. Its calls never block; a test steps both ends in turn.
#pragma once

#include <arpa/inet.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstdint>
#include <span>
#include <system_error>
#include <utility>
#include <vector>

namespace SorvGame {

// As when a phone loses its network: nothing arrives at this socket any more, and nobody says so. Packets of this machine
// have half of their lives before them at most, and the socket takes none but new ones. (A socket filter is not for everybody.)
inline void loseNetwork(int descriptor) {
    constexpr int kNewest = 255;
    if (::setsockopt(descriptor, IPPROTO_IP, IP_MINTTL, &kNewest, sizeof kNewest))
        throw std::system_error(errno, std::generic_category(), "the line can't be cut");
}

class LoopbackPeer {
public:
    LoopbackPeer() {
        listener_ = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        ::bind(listener_, reinterpret_cast<sockaddr*>(&address), size);
        ::listen(listener_, 8);
        ::getsockname(listener_, reinterpret_cast<sockaddr*>(&address), &size);
        port_ = ntohs(address.sin_port);
    }
    LoopbackPeer(const LoopbackPeer&) = delete;
    ~LoopbackPeer() {
        hangUp();
        refuse();
    }

    std::uint16_t port() const { return port_; }
    void refuse() { ::close(std::exchange(listener_, -1)); }  // from now on nobody listens
    void hangUp() {
        if (client_ >= 0) ::close(std::exchange(client_, -1));
    }

    bool accept() {
        const int next = ::accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK);
        if (next < 0) return false;
        hangUp();
        client_ = next;
        return true;
    }

    void vanish() { loseNetwork(client_); }

    // How much the client's machine took.
    std::size_t write(std::span<const std::uint8_t> data) {
        const auto count = ::send(client_, data.data(), data.size(), MSG_NOSIGNAL);
        return count > 0 ? count : 0;
    }
    std::vector<std::uint8_t> read() {
        std::vector<std::uint8_t> data(1 << 16);
        const auto count = ::recv(client_, data.data(), data.size(), 0);
        data.resize(count > 0 ? count : 0);
        return data;
    }

private:
    int listener_ = -1;
    int client_ = -1;
    std::uint16_t port_ = 0;
};

}  // namespace SorvGame
