/*
 * Runs one outgoing TCP connection without blocking, driven by a poll loop: wanted says what to
 * wait for, and goOnConnecting takes what was found. A link goes from Resolving to Connecting to
 * Connected, trying one address after the other. Bytes to send wait in a queue that flush empties
 * as far as the socket allows.
 */
#include "hall/platform/net/TcpLink.h"

#include <netdb.h>

#include "hall/log/Log.h"

namespace ZKGPlatform {
namespace {

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "NET", text);
}

void noteFailure(int error) {
    note("connect error, errno=" + std::to_string(error));
}

std::string textOf(const sockaddr_storage& address) {
    char text[NI_MAXHOST]{};
    ::getnameinfo(reinterpret_cast<const sockaddr*>(&address), sizeof address, text, sizeof text, nullptr, 0,
                  NI_NUMERICHOST);
    return text;
}

bool isOnlyForNow(int error) {
    return error == EAGAIN || error == EWOULDBLOCK || error == ENOBUFS;
}

}  // namespace

void TcpLink::connect(const std::string& host, std::uint16_t port) {
    close();
    server_ = host + ":" + std::to_string(port);
    lookup_.start(host, port);
    state_ = State::Resolving;
}

std::optional<int> TcpLink::goOnConnecting(short found) {
    if (state_ == State::Resolving) {
        const auto addresses = lookup_.take();
        if (!addresses) return std::nullopt;
        // Turned round so that pop_back takes the addresses in the resolver's order. An unknown
        // host gives an empty list, and then EHOSTUNREACH is the result.
        addresses_ = {addresses->rbegin(), addresses->rend()};
        return tryAddresses(EHOSTUNREACH);
    }
    if (state_ != State::Connecting || !found) return std::nullopt;
    // Poll also reports a socket whose connect has failed, so only the socket's own error tells
    // the two apart.
    if (const int error = socket_.GetSocketError()) {
        noteFailure(error);
        return tryAddresses(error);
    }
    note("Connection Established Successfully " + server_);
    state_ = State::Connected;
    return 0;
}

// `error` is why those before have failed.
std::optional<int> TcpLink::tryAddresses(int error) {
    while (!addresses_.empty()) {
        const sockaddr_storage address = addresses_.back();
        addresses_.pop_back();
        note("NBConnect. " + server_ + " ip:" + textOf(address));
        // Each address gets a fresh try; the socket of the one before is closed first.
        socket_.Close();
        state_ = State::Connecting;
        error = socket_.Connect(address);
        if (error == 0) return std::nullopt;
        noteFailure(error);
    }
    // This resets error_, but the reason returned is the local one. Zero is never returned here,
    // as it would mean connected.
    close();
    return error;
}

void TcpLink::close() {
    state_ = State::Idle;
    lookup_.cancel();
    addresses_.clear();
    socket_.Close();
    queue_ = {};
    gone_ = 0;
    error_ = 0;
}

bool TcpLink::send(BytesView data) {
    // Bytes given before the connection stands are kept, and go out with a later flush.
    queue_.insert(queue_.end(), data.begin(), data.end());
    return flush();
}

// False means only that the socket is full for now. A real failure stays in error_, stops further
// sending and still returns true.
bool TcpLink::flush() {
    bool isBlocked = false;
    while (state_ == State::Connected && unsent() > 0 && error_ == 0 && !isBlocked) {
        const BytesView rest = BytesView(queue_).subspan(gone_);
        const long count = socket_.Send(rest);
        if (count >= 0) {
            // This view points into queue_ and holds only until the queue changes.
            left_(rest.first(std::size_t(count)));
            gone_ += std::size_t(count);
        } else if (isOnlyForNow(errno)) {
            isBlocked = true;
        } else if (errno != EINTR) {
            error_ = errno;
            hall::log(hall::LogLevel::Warning, "NET", "send failed: error " + std::to_string(error_));
        }
    }
    // Not at every write, or a long queue would be moved again and again.
    if (gone_ > queue_.size() / 2) queue_.erase(queue_.begin(), queue_.begin() + std::exchange(gone_, 0));
    return !isBlocked;
}

long TcpLink::receive(std::span<std::uint8_t> buffer) {
    while (true) {
        const long count = socket_.Recv(buffer);
        if (count > 0) return count;
        // Zero bytes mean the peer has closed, so the buffer must not be empty. The caller gets 0
        // when there is nothing yet, and a negative number for an end or error.
        if (count == 0) return -ClosedByPeer;
        if (errno != EINTR) return isOnlyForNow(errno) ? 0 : -errno;
    }
}

pollfd TcpLink::wanted() const {
    const bool connects = state_ == State::Connecting;
    // Writing is asked for only while connecting or with bytes left; an idle socket is nearly
    // always writable and would wake poll at once.
    const int reading = connects ? 0 : POLLIN, writing = connects || unsent() > 0 ? POLLOUT : 0;
    return {socket_.GetDescriptor(), short(reading | writing), 0};
}

}  // namespace ZKGPlatform
