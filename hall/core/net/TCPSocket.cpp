#include "hall/core/net/TCPSocket.h"

#include <netinet/in.h>
#include <netinet/tcp.h>

#include <cerrno>

#include "hall/log/Log.h"

namespace SorvGame {
namespace {

constexpr std::size_t kBufferSize = 102400;

bool wouldBlock(int error) {
    return error == EAGAIN || error == EWOULDBLOCK;
}

// A line can die without a word. Four seconds in which the other side's system acknowledges nothing tell it from a slow
// server, and leave a player time to come back within his turn. Longer than the room's hellos are apart it must not be:
// what is sent on a dead line begins the wait anew.
void loseWhenDead(int descriptor) {
    constexpr int kOn = 1, kQuietSeconds = 2, kSecondsBetweenProbes = 1, kPatienceMilliseconds = 4000;
    const auto set = [descriptor](int level, int option, int value) {
        ::setsockopt(descriptor, level, option, &value, sizeof value);
    };
    set(IPPROTO_TCP, TCP_USER_TIMEOUT, kPatienceMilliseconds);
    set(IPPROTO_TCP, TCP_KEEPIDLE, kQuietSeconds);
    set(IPPROTO_TCP, TCP_KEEPINTVL, kSecondsBetweenProbes);
    set(SOL_SOCKET, SO_KEEPALIVE, kOn);
}

}  // namespace

int CTCPSocket::connect(const sockaddr_storage& address, LinkKind kind) {
    close();
    if (const int error = socket_.Connect(address)) {
        close();
        return error;
    }
    // A move does not wait for the answer to what went before it.
    const int on = 1;
    ::setsockopt(descriptor(), IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
    kind_ = kind;
    status_ = ConnStatus::Connecting;
    received_.resize(kBufferSize);
    return 0;
}

int CTCPSocket::finishConnect() {
    const int error = socket_.GetSocketError();
    if (!error) connected();
    return error;
}

// Only now: an attempt to connect may take longer than a link may be silent.
void CTCPSocket::connected() {
    status_ = ConnStatus::Connected;
    loseWhenDead(descriptor());
}

void CTCPSocket::close() {
    socket_.Close();
    status_ = ConnStatus::Closed;
    unsent_ = {};
    received_ = {};
    begin_ = end_ = 0;
}

void CTCPSocket::forgetUnsent() {
    const linger drop{.l_onoff = 1, .l_linger = 0};
    if (descriptor() >= 0) ::setsockopt(descriptor(), SOL_SOCKET, SO_LINGER, &drop, sizeof drop);
}

SendResult CTCPSocket::send(std::span<const std::uint8_t> data) {
    if (status_ != ConnStatus::Connected || data.empty() || data.size() > kLargestFrame)
        return SendResult::NotConnected;
    flush();
    // A frame waits behind nothing, so that its sender learns that the link is stuck. A raw request leaves
    // piece by piece.
    if (hasUnsent() && (kind_ == LinkKind::Framed || unsent_.size() + data.size() > kBufferSize))
        return SendResult::Blocked;
    const std::size_t sent = hasUnsent() ? 0 : sendNow(data);
    if (status_ == ConnStatus::SendError) return SendResult::Failed;
    unsent_.insert(unsent_.end(), data.begin() + sent, data.end());
    return SendResult::Sent;
}

void CTCPSocket::flush() {
    if (hasUnsent()) unsent_.erase(unsent_.begin(), unsent_.begin() + sendNow(unsent_));
}

std::size_t CTCPSocket::sendNow(std::span<const std::uint8_t> data) {
    std::size_t sent = 0;
    while (status_ == ConnStatus::Connected && sent < data.size()) {
        const auto count = socket_.Send(data.subspan(sent));
        if (count >= 0) {
            sent += count;
            traffic_.OnSend(count);
        } else if (wouldBlock(errno)) {
            break;
        } else if (errno != EINTR) {
            hall::log(hall::LogLevel::Warning, "NET", "send failed: error " + std::to_string(errno));
            status_ = ConnStatus::SendError;
        }
    }
    return sent;
}

CTCPSocket::Read CTCPSocket::read() {
    std::copy(received_.begin() + begin_, received_.begin() + end_, received_.begin());
    end_ -= std::exchange(begin_, 0);
    while (end_ < received_.size()) {
        const auto count = socket_.Recv(std::span(received_).subspan(end_));
        if (count > 0) {
            end_ += count;
            traffic_.OnRecv(count);
        } else if (count == 0) {
            hall::log(hall::LogLevel::Info, "NET", "the peer has closed the link");
            return Read::Lost;
        } else if (errno != EINTR) {
            // A link on which nothing can be sent any more has no use.
            if (wouldBlock(errno) && status_ == ConnStatus::Connected) return Read::Drained;
            hall::log(hall::LogLevel::Info, "NET", "Recv Data failed! errno = " + std::to_string(errno));
            return Read::Lost;
        }
    }
    return Read::MoreWaits;
}

std::optional<std::size_t> CTCPSocket::takeFrame(std::span<std::uint8_t, kLargestFrame> frame) {
    const std::size_t available = end_ - begin_;
    std::size_t length = std::min(available, kLargestFrame);
    if (kind_ == LinkKind::Framed) {
        if (available < 2) return 0;
        length = received_[begin_] << 8 | received_[begin_ + 1];
        if (length < kSmallestFrame || length > kLargestFrame) return std::nullopt;
        if (available < length) return 0;
    }
    std::copy_n(received_.begin() + begin_, length, frame.begin());
    begin_ += length;
    return length;
}

}  // namespace SorvGame
