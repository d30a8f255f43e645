/*
 * Turns the steps of a TcpLink into events for an observer. `process` makes one step, called by
 * the pool or by the connection's own thread: it goes on connecting, or reads what has come and
 * then reports what has left. `step_` is held throughout a step, events included, and is recursive
 * so that the observer may call back. `mutex_` is taken inside it, briefly, for what `Send`
 * shares, and is released before an event.
 */
#include "hall/platform/net/ZKGTcpConnection.h"

#include "hall/platform/net/ZKGConnectionPool.h"

namespace ZKGPlatform {

using Observer = ITcpConnectionObserver;

// The callback runs inside `send` and `flush`, whose callers here hold `mutex_`, so it may add to
// `sent_`.
ZKGTcpConnection::ZKGTcpConnection(bool threaded, bool pooled, int sendBufferSize, int recvBufferSize)
    : hasThread_(threaded && !pooled),
      link_([this](auto sent) { sent_.insert(sent_.end(), sent.begin(), sent.end()); }, sendBufferSize,
            recvBufferSize) {}

ZKGTcpConnection::~ZKGTcpConnection() {
    // Leaves the link idle, so the connection's own thread ends with its next step and `Wait`
    // returns.
    Disconnect();
    Wait();
}

void ZKGTcpConnection::SetConnectionObserver(ITcpConnectionObserver* observer) {
    std::lock_guard step(step_);
    observer_ = observer;
}

bool ZKGTcpConnection::SetSendBufferSize(int bytes) {
    std::lock_guard step(step_);
    return link_.socket().SetSendBufferSize(bytes);
}
bool ZKGTcpConnection::SetRecvBufferSize(int bytes) {
    std::lock_guard step(step_);
    return link_.socket().SetRecvBufferSize(bytes);
}
bool ZKGTcpConnection::SetReuseAddress(bool isOn) {
    std::lock_guard step(step_);
    return link_.socket().SetReuseAddress(isOn);
}

bool ZKGTcpConnection::Connect(const std::string& host, std::uint16_t port,
                               std::chrono::milliseconds timeout) {
    std::lock_guard step(step_);
    if (link_.state() != State::Idle) return link_.state() == State::Connected;
    deadline_ = std::chrono::steady_clock::now() + timeout;
    ++attempt_;
    {
        std::lock_guard lock(mutex_);
        link_.connect(host, port);
    }
    if (drive()) return true;
    close();
    return false;
}

// Sees to it that somebody goes on from here.
bool ZKGTcpConnection::drive() {
    if (pool_) pool_->wake();
    // `Run` clears `isDriven_` in the same hold of `step_` as its last step. So either the thread
    // still sees the new attempt and goes on, or a new thread is needed.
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
    close();
}

bool ZKGTcpConnection::Send(std::span<const std::uint8_t> data) {
    std::lock_guard lock(mutex_);
    // Data is taken from the start of the attempt; only an idle or broken link refuses it.
    if (data.empty() || link_.state() == State::Idle || link_.error() != 0) return false;
    blocked_ |= !link_.send(data);
    return link_.error() == 0;
}

ZKGTcpConnection::State ZKGTcpConnection::GetState() const {
    std::lock_guard lock(mutex_);
    return link_.state();
}

pollfd ZKGTcpConnection::wanted() const {
    std::lock_guard lock(mutex_);
    return link_.wanted();
}

// What was found stays true meanwhile: others may close the socket, but only a step opens a new one.
bool ZKGTcpConnection::process(short found) {
    std::lock_guard step(step_);
    if (link_.state() == State::Connected) {
        const unsigned attempt = attempt_;
        // Errors and hang-ups count as well as input, since reading is what brings out their code.
        if (found & ~POLLOUT) receive();
        if (link_.state() == State::Connected && attempt_ == attempt) reportSent(found & POLLOUT);
    } else if (link_.state() != State::Idle) {
        goOnConnecting(found);
    }
    return link_.state() != State::Idle;
}

void ZKGTcpConnection::goOnConnecting(short found) {
    std::unique_lock lock(mutex_);
    auto code = link_.goOnConnecting(found);
    // A result wins over the deadline: one that comes late but before this look still counts.
    if (!code && std::chrono::steady_clock::now() >= deadline_) {
        link_.close();
        code = ETIMEDOUT;
    }
    // The observer may call `Send`, which takes `mutex_`; holding it on would deadlock.
    lock.unlock();
    if (code) report(&Observer::OnTcpConnected, *code);
}

void ZKGTcpConnection::receive() {
    std::array<std::uint8_t, 8192> buffer;
    long count = 0;
    // Goes on until nothing is left, or until the observer ends or renews the connection; the rest
    // of the old bytes is then dropped. `mutex_` isn't held, so others may send meanwhile.
    while ((count = link_.receive(buffer)) > 0)
        if (!report(&Observer::OnTcpRecv, 0, std::span(buffer).first(static_cast<std::size_t>(count))))
            return;
    if (count < 0) lose(&Observer::OnTcpRecv, static_cast<int>(-count));
}

void ZKGTcpConnection::reportSent(bool writable) {
    std::unique_lock lock(mutex_);
    if (writable) blocked_ |= !link_.flush();
    // Taken out under the lock, so bytes that leave during the events are kept for the next step.
    const auto sent = std::exchange(sent_, {});
    const bool blocked = std::exchange(blocked_, false);
    const int failure = link_.error();
    lock.unlock();
    if (!sent.empty() && !report(&Observer::OnTcpSent, 0, sent)) return;
    if (blocked && !report(&Observer::OnTcpSent, 0, {})) return;
    if (failure != 0) lose(&Observer::OnTcpSent, failure);
}

void ZKGTcpConnection::lose(void (Observer::*last)(int, Observer::BytesView), int code) {
    // Closed first, so the observer finds the connection idle and may call `Connect` in the last
    // event. `close` leaves `attempt_` alone, else `report` couldn't tell the user's doing from
    // this one.
    close();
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

void ZKGTcpConnection::close() {
    std::lock_guard lock(mutex_);
    link_.close();
    sent_.clear();
    blocked_ = false;
}

}  // namespace ZKGPlatform
