#include "hall/core/net/TCPSocket.h"

#include <netinet/in.h>
#include <netinet/tcp.h>

#include <algorithm>

#include "hall/log/Log.h"

namespace SorvGame {
namespace {

constexpr std::size_t kBufferSize = 102400;

// How long a packet and its answer take, as far as the system has measured it.
int millisecondsThereAndBack(int descriptor) {
    tcp_info line{};
    socklen_t size = sizeof line;
    ::getsockopt(descriptor, IPPROTO_TCP, TCP_INFO, &line, &size);
    return int(line.tcpi_rtt / 1000);
}

// A line can die without a word. Four seconds in which the other side's system acknowledges nothing tell it from a slow
// server, and leave a player time to come back within his turn. A very slow line gets the time that the first probe's
// answer takes, and a second more. On any other a little more would double the wait: the room's hellos are five seconds
// apart, and what is sent on a dead line begins the wait anew.
void loseWhenDead(int descriptor, bool isWatched) {
    constexpr int kOn = 1, kQuietSeconds = 2, kSecondsBetweenProbes = 1, kPatienceMilliseconds = 4000;
    const int firstAnswer = kQuietSeconds * 1000 + millisecondsThereAndBack(descriptor);
    const auto set = [descriptor](int level, int option, int value) {
        ::setsockopt(descriptor, level, option, &value, sizeof value);
    };
    set(IPPROTO_TCP, TCP_USER_TIMEOUT, std::max(kPatienceMilliseconds, firstAnswer + 1000));
    set(IPPROTO_TCP, TCP_KEEPIDLE, kQuietSeconds);
    set(IPPROTO_TCP, TCP_KEEPINTVL, kSecondsBetweenProbes);
    if (isWatched) set(SOL_SOCKET, SO_KEEPALIVE, kOn);
}

}  // namespace

void CTCPSocket::connect(const std::string& host, std::uint16_t port, LinkKind kind) {
    close();
    kind_ = kind;
    link_.connect(host, port);
}

std::optional<int> CTCPSocket::goOnConnecting(short found) {
    const auto ended = link_.goOnConnecting(found);
    if (ended == 0) {
        received_.resize(kBufferSize);
        const int descriptor = link_.socket().GetDescriptor(), on = 1;
        // A move does not wait for the answer to what went before it.
        ::setsockopt(descriptor, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
        // Only now: an attempt to connect may take longer than a link may be silent.
        loseWhenDead(descriptor, kind_ == LinkKind::Watched);
    }
    return ended;
}

ConnStatus CTCPSocket::status() const {
    using State = ZKGPlatform::TcpLink::State;
    if (link_.state() == State::Idle) return ConnStatus::Closed;
    if (link_.state() != State::Connected) return ConnStatus::Connecting;
    return link_.error() ? ConnStatus::SendError : ConnStatus::Connected;
}

void CTCPSocket::close() {
    link_.close();
    received_ = {};
    begin_ = end_ = 0;
}

void CTCPSocket::forgetUnsent() {
    const linger drop{.l_onoff = 1, .l_linger = 0};
    ::setsockopt(link_.socket().GetDescriptor(), SOL_SOCKET, SO_LINGER, &drop, sizeof drop);
}

SendResult CTCPSocket::send(std::span<const std::uint8_t> data) {
    if (status() != ConnStatus::Connected || data.empty() || data.size() > kLargestFrame)
        return SendResult::NotConnected;
    link_.flush();
    // A frame waits behind nothing, so that its sender learns that the link is stuck. A raw request leaves
    // piece by piece.
    const std::size_t unsent = link_.unsent();
    if (unsent > 0 && (kind_ != LinkKind::Raw || unsent + data.size() > kBufferSize))
        return SendResult::Blocked;
    link_.send(data);
    return link_.error() ? SendResult::Failed : SendResult::Sent;
}

CTCPSocket::Read CTCPSocket::read() {
    std::copy(received_.begin() + begin_, received_.begin() + end_, received_.begin());
    end_ -= std::exchange(begin_, 0);
    while (end_ < received_.size()) {
        const long count = link_.receive(std::span(received_).subspan(end_));
        if (count > 0) {
            end_ += count;
            traffic_.OnRecv(count);
            continue;
        }
        // A link on which nothing can be sent any more has no use.
        if (count == 0 && !link_.error()) return Read::Drained;
        hall::log(hall::LogLevel::Info, "NET",
                  link_.server() + (count == -ZKGPlatform::TcpLink::ClosedByPeer
                                        ? " has closed the link"
                                        : ": Recv Data failed! errno = " +
                                              std::to_string(count ? -count : link_.error())));
        return Read::Lost;
    }
    hall::log(hall::LogLevel::Warning, "NET", link_.server() + ": RecvData Buff Full!");
    return Read::MoreWaits;
}

std::optional<std::size_t> CTCPSocket::takeFrame(std::span<std::uint8_t, kLargestFrame> frame) {
    const auto unread = std::span(received_).subspan(begin_, end_ - begin_);
    const auto length =
        kind_ != LinkKind::Raw ? frameLength(unread) : std::optional(std::min(unread.size(), kLargestFrame));
    if (!length)
        hall::log(hall::LogLevel::Error, "NET",
                  link_.server() + ": The recv buffer is abnorm now, Recv Length " +
                      std::to_string(unread[0] << 8 | unread[1]));
    std::copy_n(unread.begin(), length.value_or(0), frame.begin());
    begin_ += length.value_or(0);
    return length;
}

}  // namespace SorvGame
