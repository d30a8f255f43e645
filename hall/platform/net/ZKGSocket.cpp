/*
 * Wraps one TCP or UDP descriptor in calls that don't wait. `Create` opens it, or `Connect` does
 * so when none is open, and `Close` gives it up. Results come straight from the system, so errno
 * must be read before another call changes it.
 */
#include "hall/platform/net/ZKGSocket.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/ioctl.h>
#include <unistd.h>

namespace ZKGPlatform {

bool ZKGSocket::Create(short family, EProtocol protocol) {
    Close();
    // Set by hand and after `Close`, because the refusal below makes no system call that would set
    // it, and `Connect` returns it.
    errno = EAFNOSUPPORT;
    if (family != AF_INET && family != AF_INET6) return false;
    const int type = protocol == Udp ? SOCK_DGRAM : SOCK_STREAM;
    descriptor_ =
        socket(family, type | SOCK_NONBLOCK | SOCK_CLOEXEC, protocol == Udp ? IPPROTO_UDP : IPPROTO_TCP);
    if (descriptor_ < 0) return false;
    // Before the connect, since TCP settles its window scale in the handshake.
    if (protocol == Tcp && sendBufferSize_ > 0) SetSendBufferSize(sendBufferSize_);
    if (protocol == Tcp && recvBufferSize_ > 0) SetRecvBufferSize(recvBufferSize_);
    return true;
}

int ZKGSocket::Connect(const sockaddr_storage& address) {
    if (descriptor_ < 0 && !Create(short(address.ss_family), Tcp)) return errno;
    const socklen_t length = address.ss_family == AF_INET6 ? sizeof(sockaddr_in6) : sizeof(sockaddr_in);
    if (connect(descriptor_, reinterpret_cast<const sockaddr*>(&address), length) == 0) return 0;
    // EINPROGRESS is the usual answer of a socket that doesn't block.
    return errno == EINPROGRESS ? 0 : errno;
}

bool ZKGSocket::Listen(int backlog) {
    return listen(descriptor_, backlog) == 0;
}

bool ZKGSocket::Close() {
    // The number is forgotten before it is closed, so a second `Close` can't hit a descriptor that
    // the system has given out anew.
    return descriptor_ >= 0 && close(std::exchange(descriptor_, -1)) == 0;
}

long ZKGSocket::Recv(std::span<std::uint8_t> buffer) {
    return recv(descriptor_, buffer.data(), buffer.size(), 0);
}

long ZKGSocket::Send(std::span<const std::uint8_t> data) {
    // A lost peer gives EPIPE here instead of the signal that would end the process.
    return send(descriptor_, data.data(), data.size(), MSG_NOSIGNAL);
}

bool ZKGSocket::CanRead() const {
    return is(POLLIN);
}
bool ZKGSocket::CanWrite() const {
    return is(POLLOUT);
}
bool ZKGSocket::HasExcept() const {
    return is(POLLPRI);
}

bool ZKGSocket::is(short ready) const {
    pollfd socket{descriptor_, ready, 0};
    // poll skips a negative descriptor, so a closed socket is never ready. It also reports errors
    // unasked, hence the mask.
    return poll(&socket, 1, 0) == 1 && (socket.revents & ready);
}

bool ZKGSocket::SetNonBlocking() {
    int on = 1;
    return ioctl(descriptor_, FIONBIO, &on) == 0;
}

bool ZKGSocket::set(int option, int value) {
    return setsockopt(descriptor_, SOL_SOCKET, option, &value, sizeof value) == 0;
}

int ZKGSocket::GetSocketError() const {
    int error = 0;
    socklen_t length = sizeof error;
    return getsockopt(descriptor_, SOL_SOCKET, SO_ERROR, &error, &length) == 0 ? error : errno;
}

}  // namespace ZKGPlatform
