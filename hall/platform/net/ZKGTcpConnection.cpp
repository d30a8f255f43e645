#include "hall/platform/net/ZKGTcpConnection.h"

#include "hall/platform/net/ZKGConnectionPool.h"

namespace ZKGPlatform {

using Observer = ITcpConnectionObserver;

ZKGTcpConnection::ZKGTcpConnection(bool threaded, bool pooled, int sendBufferSize, int recvBufferSize)
    : hasThread_(threaded && !pooled), socket_(sendBufferSize, recvBufferSize) {}

ZKGTcpConnection::~ZKGTcpConnection() {
    Disconnect();
    Wait();
}

void ZKGTcpConnection::SetConnectionObserver(ITcpConnectionObserver* observer) {
    std::lock_guard step(step_);
    observer_ = observer;
}

bool ZKGTcpConnection::SetSendBufferSize(int bytes) {
    std::lock_guard step(step_);
    return socket_.SetSendBufferSize(bytes);
}
bool ZKGTcpConnection::SetRecvBufferSize(int bytes) {
    std::lock_guard step(step_);
    return socket_.SetRecvBufferSize(bytes);
}
bool ZKGTcpConnection::SetReuseAddress(bool isOn) {
    std::lock_guard step(step_);
    return socket_.SetReuseAddress(isOn);
}

bool ZKGTcpConnection::Connect(const std::string& host, std::uint16_t port,
                               std::chrono::milliseconds timeout) {
    std::lock_guard step(step_);
    if (state_ != State::Idle) return state_ == State::Connected;
    lookup_.start(host, port);
    deadline_ = std::chrono::steady_clock::now() + timeout;
    ++attempt_;
    enter(State::Resolving);
    if (drive()) return true;
    enter(State::Idle);
    return false;
}

// Sees to it that somebody goes on from here.
bool ZKGTcpConnection::drive() {
    if (pool_) pool_->wake();
    if (!hasThread_ || isDriven_) return true;
    Wait();  // for the thread of the connection before, which has nothing left to do
    return isDriven_ = Start();
}

int ZKGTcpConnection::Run() {
    while (true) {
        pollfd socket = wanted();
        poll(&socket, 1, kPatience);
        std::lock_guard step(step_);
        isDriven_ = process(socket.revents);
        if (!isDriven_) return 1;  // somebody waits for it
    }
}

void ZKGTcpConnection::Disconnect() {
    std::lock_guard step(step_);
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

pollfd ZKGTcpConnection::wanted() const {
    std::lock_guard lock(mutex_);
    const bool hasBytes = state_ == State::Connecting || written_ < queue_.size();
    return {socket_.GetDescriptor(), short(hasBytes ? POLLIN | POLLOUT : POLLIN), 0};
}

// What was found stays true meanwhile: others may close the socket, but only a step opens a new one.
bool ZKGTcpConnection::process(short found) {
    std::lock_guard step(step_);
    if (state_ == State::Connected) {
        const unsigned attempt = attempt_;
        if (found & (POLLIN | POLLHUP | POLLERR)) receive();
        if (state_ == State::Connected && attempt_ == attempt) reportSent(found & POLLOUT);
    } else if (state_ != State::Idle) {
        goOnConnecting(found);
    }
    return state_ != State::Idle;
}

void ZKGTcpConnection::goOnConnecting(short found) {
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
        socket_.Close();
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
