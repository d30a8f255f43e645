// A link to a server over TCP: what the hall's links (hall/core/net) and those of ZKGTcpConnection.h have in common. It
// finds the host, tries its addresses one after the other, and keeps what the server doesn't take yet. It never blocks and
// has no clock; whoever owns it polls its socket and has it go on.
//
//     link.connect("hall.example", 8000);
//     ...
//     pollfd socket = link.wanted();
//     ::poll(&socket, 1, 0);
//     const auto ended = link.goOnConnecting(socket.revents);  // until it has a value: 0, and the link stands
#pragma once

#include <poll.h>

#include <cerrno>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "hall/platform/net/HostLookup.h"
#include "hall/platform/net/ZKGSocket.h"

namespace ZKGPlatform {

class TcpLink {
public:
    using BytesView = std::span<const std::uint8_t>;
    enum class State { Idle = 0, Connecting = 1, Connected = 2, Resolving = 3 };
    static constexpr int ClosedByPeer = ESHUTDOWN;  // the error of an orderly end

    // `left` sees the bytes that have left, each time that some have. The sizes are those of ZKGSocket.
    explicit TcpLink(std::function<void(BytesView)> left, int sendBufferSize = 0, int recvBufferSize = 0)
        : left_(std::move(left)), socket_(sendBufferSize, recvBufferSize) {}

    void connect(const std::string& host, std::uint16_t port);
    // How the attempt has ended: 0, or why the host's last address didn't answer. Nothing while it is under way.
    std::optional<int> goOnConnecting(short found = 0);
    void close();  // and forgets what waits

    // Takes all bytes, and keeps what can't leave now for the next `flush`. False when the server takes no more for now.
    bool send(BytesView data);
    bool flush();
    std::size_t unsent() const { return queue_.size() - gone_; }
    int error() const { return error_; }  // why nothing can be sent any more; 0

    // How many bytes have come, 0 when there are no more for now. Below 0 the link is lost: the error, negated. Another
    // thread may send meanwhile.
    long receive(std::span<std::uint8_t> buffer);

    State state() const { return state_; }
    const std::string& server() const { return server_; }  // as the log names it
    pollfd wanted() const;                                 // what to poll for
    ZKGSocket& socket() { return socket_; }

private:
    std::optional<int> tryAddresses(int error);

    const std::function<void(BytesView)> left_;
    State state_ = State::Idle;
    std::string server_;
    HostLookup lookup_;
    std::vector<sockaddr_storage> addresses_;  // not tried yet, the next one last
    ZKGSocket socket_;
    std::vector<std::uint8_t> queue_;
    std::size_t gone_ = 0;  // bytes at the queue's front that have left
    int error_ = 0;
};

}  // namespace ZKGPlatform
