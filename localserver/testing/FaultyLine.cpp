/*
 * Relays TCP between players and a server on the loopback address, moved by Update alone. Each
 * call accepts at most one player and moves at most one piece each way on a link. Pieces wait in a
 * queue until their time of arrival, and bytes that go out count down left_, which all links and
 * both directions share. At zero the fault strikes the link that was sending.
 */
#include "localserver/testing/FaultyLine.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <system_error>

#include "clocks/Clocks.h"

namespace localserver {
namespace {

sockaddr_in loopback(std::uint16_t port) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(port);
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    return address;
}

// Without this, Nagle's algorithm could hold back small pieces and add waits that `delay` does not
// account for.
void sendAtOnce(int descriptor) {
    const int on = 1;
    ::setsockopt(descriptor, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
}

}  // namespace

FaultyLine::FaultyLine(std::uint16_t server) : server_(server) {
    listener_ = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    // Port 0 lets the system choose a free one, which getsockname then tells.
    sockaddr_in address = loopback(0);
    socklen_t size = sizeof address;
    auto* raw = reinterpret_cast<sockaddr*>(&address);
    if (::bind(listener_, raw, size) || ::listen(listener_, 8) || ::getsockname(listener_, raw, &size))
        throw std::system_error(errno, std::generic_category(), "no port to listen on");
    port_ = ntohs(address.sin_port);
}

FaultyLine::~FaultyLine() {
    for (Link& link : links_) close(link, false);
    ::close(listener_);
}

void FaultyLine::breakAfter(std::size_t bytes, Fault fault) {
    left_ = bytes;
    fault_ = fault;
}

bool FaultyLine::Update() {
    bool moved = accept();
    for (Link& link : links_) {
        moved |= carry(link, link.up);
        moved |= carry(link, link.down);
        if (link.up.isClosed || link.down.isClosed) close(link, false);
    }
    // Links are only marked when they close and leave the list here, after the loop over them.
    links_.remove_if([](const Link& link) { return link.up.from < 0; });
    return moved;
}

bool FaultyLine::accept() {
    const int player = ::accept4(listener_, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (player < 0) return false;
    const int server = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const sockaddr_in address = loopback(server_);
    if (::connect(server, reinterpret_cast<const sockaddr*>(&address), sizeof address)) {
        ::close(server);
        ::close(player);
        // A player whom the server refuses is hung up on, which counts as movement but not in
        // connects_.
        return true;
    }
    sendAtOnce(player);
    sendAtOnce(server);
    ++connects_;
    links_.push_back({.up = {player, server}, .down = {server, player}});
    return true;
}

void FaultyLine::read(Way& way) const {
    // An empty piece marks the sender's end, so nothing is read after it. Otherwise recv would
    // report the same end at each call.
    if (!way.onTheWay.empty() && way.onTheWay.back().bytes.empty()) return;
    std::uint8_t chunk[8192];
    const auto count = ::recv(way.from, chunk, sizeof chunk, MSG_DONTWAIT);
    if (count < 0 && errno == EAGAIN) return;
    way.onTheWay.push_back({clocks::uptime() + std::uint64_t(delay.count()),
                            {chunk, chunk + std::max<std::ptrdiff_t>(count, 0)},
                            count < 0});
}

// What a player sent before he closed a stalled line still arrives, unless he has reset it.
bool FaultyLine::carry(Link& link, Way& way) {
    if (link.up.from < 0 || way.isClosed) return false;
    read(way);
    if (way.onTheWay.empty() || way.onTheWay.front().arrives > clocks::uptime()) return false;
    const Piece piece = std::move(way.onTheWay.front());
    way.onTheWay.pop_front();
    way.isClosed = piece.bytes.empty();
    way.bytes.insert(way.bytes.end(), piece.bytes.begin(), piece.bytes.end());
    // A stalled line gathers bytes without passing them on, until the sender's end arrives.
    if (link.isStalled && !way.isClosed) return true;
    if (link.isStalled && piece.isReset) way.bytes.clear();

    // With 100 bytes left and 300 waiting, 100 go out, the fault strikes, and 200 stay in
    // way.bytes. Exactly 100 waiting strike as well.
    const bool strikes = !link.isStalled && way.bytes.size() >= left_;
    const std::size_t size = strikes ? left_ : way.bytes.size();
    ::send(way.to, way.bytes.data(), size, MSG_NOSIGNAL);
    way.bytes.erase(way.bytes.begin(), way.bytes.begin() + static_cast<std::ptrdiff_t>(size));
    if (strikes)
        strike(link);
    else if (left_ != SIZE_MAX && !link.isStalled)
        left_ -= size;
    return true;
}

void FaultyLine::strike(Link& link) {
    // Disarmed before onBroken is called, so that the callback can set the next fault with
    // breakAfter.
    left_ = SIZE_MAX;
    if (fault_ == Fault::Stall)
        link.isStalled = true;
    else
        close(link, fault_ == Fault::Reset);
    if (onBroken) onBroken(fault_);
}

// Both ways share the same two sockets, so closing those of `up` is enough. Its -1 marks the link
// as closed and makes a second call harmless.
void FaultyLine::close(Link& link, bool hard) {
    if (link.up.from < 0) return;
    for (const int descriptor : {link.up.from, link.up.to}) {
        // Lingering for zero seconds makes close send a reset instead of an orderly end.
        const linger drop{.l_onoff = 1, .l_linger = 0};
        if (hard) ::setsockopt(descriptor, SOL_SOCKET, SO_LINGER, &drop, sizeof drop);
        ::close(descriptor);
    }
    link.up.from = -1;
}

}  // namespace localserver
