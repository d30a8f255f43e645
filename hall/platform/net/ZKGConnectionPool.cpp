/*
 * Moves a fixed set of connections forward with one poll over their sockets, either in the owner's
 * `Process` or on a thread that runs between `Startup` and `Shutdown`. That thread sleeps once a
 * step finds nothing to do, and then needs `wake` before it looks at the connections again.
 */
#include "hall/platform/net/ZKGConnectionPool.h"

namespace ZKGPlatform {

ZKGConnectionPool::ZKGConnectionPool(int count, bool threaded) : threaded_(threaded) {
    for (; count > 0; --count)
        connections_.emplace_back(threaded, true, kBufferSize, kBufferSize).pool_ = threaded ? this : nullptr;
}

bool ZKGConnectionPool::Startup() {
    return !threaded_ || Start();
}

bool ZKGConnectionPool::Shutdown() {
    Terminate();
    wake();
    Wait();
    return true;
}

ZKGTcpConnection* ZKGConnectionPool::GetFreeConnection() {
    const auto idle =
        std::ranges::find(connections_, ZKGTcpConnection::State::Idle, &ZKGTcpConnection::GetState);
    return idle == connections_.end() ? nullptr : &*idle;
}

void ZKGConnectionPool::Process() {
    if (!threaded_) step(0);
}

bool ZKGConnectionPool::step(int patience) {
    std::vector<pollfd> sockets;
    for (const ZKGTcpConnection& each : connections_) sockets.push_back(each.wanted());
    if (patience > 0 || std::ranges::any_of(sockets, [](const pollfd& each) { return each.fd >= 0; }))
        poll(sockets.data(), sockets.size(), patience);

    bool isBusy = false;
    // `|=` doesn't short-circuit, so a busy connection doesn't keep the later ones from their
    // step.
    for (std::size_t i = 0; i < sockets.size(); ++i) isBusy |= connections_[i].process(sockets[i].revents);
    return isBusy;
}

int ZKGConnectionPool::Run() {
    while (IsRunning()) {
        if (step(ZKGTcpConnection::kPatience)) continue;
        ZKGAutoLock lock(&mutex_, true);
        while (!isWoken_) woken_.Wait(&mutex_);
        isWoken_ = false;
    }
    return 1;  // `Shutdown` waits for it
}

void ZKGConnectionPool::wake() {
    ZKGAutoLock lock(&mutex_, true);
    // The flag keeps a wake that comes before `Run` waits; the condition alone would lose it.
    isWoken_ = true;
    woken_.WakeOne();
}

}  // namespace ZKGPlatform
