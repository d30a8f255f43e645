#include "hall/platform/net/ZKGConnectionPool.h"

#include <poll.h>

namespace ZKGPlatform {

ZKGTcpConnection* ZKGConnectionPool::GetFreeConnection() {
    const auto idle =
        std::ranges::find(connections_, ZKGTcpConnection::State::Idle, &ZKGTcpConnection::GetState);
    return idle == connections_.end() ? nullptr : &*idle;
}

void ZKGConnectionPool::Process() {
    std::vector<pollfd> sockets;
    for (const ZKGTcpConnection& each : connections_)
        sockets.push_back({each.socket_.GetDescriptor(), each.wanted(), 0});
    if (std::ranges::any_of(sockets, [](const pollfd& each) { return each.fd >= 0; }))
        poll(sockets.data(), sockets.size(), 0);

    // What was found stays true for its connection: observers may close the socket of another one, but only
    // the step of that one opens a new socket.
    for (std::size_t i = 0; i < sockets.size(); ++i)
        if (connections_[i].state_ != ZKGTcpConnection::State::Idle)
            connections_[i].process(sockets[i].revents);
}

}  // namespace ZKGPlatform
