#include "hall/platform/net/ZKGTcpConnection.h"

#include <poll.h>

namespace ZKGPlatform {

using Observer = ITcpConnectionObserver;

bool ZKGTcpConnection::Connect(const std::string& host, std::uint16_t port,
                               std::chrono::milliseconds timeout) {
    if (state_ != State::Idle) return state_ == State::Connected;
    lookup_.start(host, port);
    deadline_ = std::chrono::steady_clock::now() + timeout;
    ++attempt_;
    enter(State::Resolving);
    return true;
}

void ZKGTcpConnection::Disconnect() {
    ++attempt_;
    enter(State::Idle);
}

bool ZKGTcpConnection::Send(std::span<const std::uint8_t> data) {
    std::lock_guard lock(mutex_);
    if (data.empty() || state_ == State::Idle || failure_ != 0) return false;
    queue_.insert(queue_.end(), data.begin(), data.end());
    if (state_ == State::Connected) writeQueue();
    return failure_ == 0;
}

ZKGTcpConnection::State ZKGTcpConnection::GetState() const {
    std::lock_guard lock(mutex_);
    return state_;
}

short ZKGTcpConnection::wanted() const {
    std::lock_guard lock(mutex_);
    if (state_ == State::Connecting) return POLLOUT;
    return written_ < queue_.size() ? POLLIN | POLLOUT : POLLIN;
}

void ZKGTcpConnection::process(short found) {
    if (state_ == State::Connected) {
        const unsigned attempt = attempt_;
        if (found & (POLLIN | POLLHUP | POLLERR)) receive();
        if (state_ == State::Connected && attempt_ == attempt) reportSent(found & POLLOUT);
        return;
    }
    if (state_ == State::Resolving)
        connectResolved();
    else if (found)
        finishConnecting(socket_.GetSocketError());

    const bool waiting = state_ == State::Resolving || state_ == State::Connecting;
    if (waiting && std::chrono::steady_clock::now() >= deadline_) finishConnecting(ETIMEDOUT);
}

void ZKGTcpConnection::connectResolved() {
    const auto addresses = lookup_.take();
    if (!addresses) return;
    int code = EHOSTUNREACH;
    for (const sockaddr_storage& address : *addresses) {
        code = socket_.Connect(address);
        if (code == 0) return enter(State::Connecting);
    }
    finishConnecting(code);
}

void ZKGTcpConnection::finishConnecting(int code) {
    enter(code == 0 ? State::Connected : State::Idle);
    report(&Observer::OnTcpConnected, code);
}

void ZKGTcpConnection::receive() {
    std::array<std::uint8_t, 8192> buffer;
    long count = 0;
    while ((count = socket_.Recv(buffer)) > 0)
        if (!report(&Observer::OnTcpRecv, 0, std::span(buffer).first(static_cast<std::size_t>(count))))
            return;
    if (count == 0)
        lose(&Observer::OnTcpRecv, ClosedByPeer);
    else if (errno != EAGAIN && errno != EINTR)
        lose(&Observer::OnTcpRecv, errno);
}

void ZKGTcpConnection::reportSent(bool writable) {
    std::unique_lock lock(mutex_);
    if (writable) writeQueue();
    const auto sent = std::exchange(sent_, {});
    const bool blocked = std::exchange(blocked_, false);
    const int failure = failure_;
    lock.unlock();
    if (!sent.empty() && !report(&Observer::OnTcpSent, 0, sent)) return;
    if (blocked && !report(&Observer::OnTcpSent, 0, {})) return;
    if (failure != 0) lose(&Observer::OnTcpSent, failure);
}

void ZKGTcpConnection::lose(void (Observer::*last)(int, Observer::BytesView), int code) {
    enter(State::Idle);
    if (report(last, code, {})) report(&Observer::OnTcpDisconnected, code);
}

// False when the observer has ended or renewed the connection: nothing more is to be said about the old one.
template <class... Arguments>
bool ZKGTcpConnection::report(void (Observer::*event)(Arguments...),
                              std::type_identity_t<Arguments>... arguments) {
    const unsigned attempt = attempt_;
    if (observer_) (observer_->*event)(arguments...);
    return attempt_ == attempt;
}

void ZKGTcpConnection::enter(State state) {
    std::lock_guard lock(mutex_);
    state_ = state;
    if (state != State::Idle) return;
    socket_.Close();
    queue_.clear();
    written_ = 0;
    sent_.clear();
    blocked_ = false;
    failure_ = 0;
}

// Under the lock.
void ZKGTcpConnection::writeQueue() {
    while (written_ < queue_.size()) {
        const long count = socket_.Send(std::span(queue_).subspan(written_));
        if (count < 0) {
            blocked_ = errno == EAGAIN || errno == EINTR || errno == ENOBUFS;
            if (!blocked_) failure_ = errno;
            break;
        }
        const auto begin = queue_.begin() + static_cast<std::ptrdiff_t>(written_);
        sent_.insert(sent_.end(), begin, begin + count);
        written_ += static_cast<std::size_t>(count);
    }
    // Not at every write, or a long queue would be moved again and again.
    if (written_ > queue_.size() / 2) {
        queue_.erase(queue_.begin(), queue_.begin() + static_cast<std::ptrdiff_t>(written_));
        written_ = 0;
    }
}

}  // namespace ZKGPlatform
