#include "hall/platform/net/ZKGSocket.h"

#include <netinet/in.h>
#include <unistd.h>

#include <cerrno>

namespace ZKGPlatform {

int ZKGSocket::Connect(const sockaddr_storage& address) {
    Close();
    descriptor_ = socket(address.ss_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, IPPROTO_TCP);
    if (descriptor_ < 0) return errno;
    for (const int buffer : {SO_SNDBUF, SO_RCVBUF})
        if (bufferSize_ > 0) setsockopt(descriptor_, SOL_SOCKET, buffer, &bufferSize_, sizeof bufferSize_);
    const socklen_t length = address.ss_family == AF_INET6 ? sizeof(sockaddr_in6) : sizeof(sockaddr_in);
    if (connect(descriptor_, reinterpret_cast<const sockaddr*>(&address), length) == 0) return 0;
    return errno == EINPROGRESS ? 0 : errno;
}

void ZKGSocket::Close() {
    if (descriptor_ >= 0) close(std::exchange(descriptor_, -1));
}

long ZKGSocket::Recv(std::span<std::uint8_t> buffer) {
    return recv(descriptor_, buffer.data(), buffer.size(), 0);
}

long ZKGSocket::Send(std::span<const std::uint8_t> data) {
    return send(descriptor_, data.data(), data.size(), MSG_NOSIGNAL);
}

int ZKGSocket::GetSocketError() const {
    int error = 0;
    socklen_t length = sizeof error;
    return getsockopt(descriptor_, SOL_SOCKET, SO_ERROR, &error, &length) == 0 ? error : errno;
}

}  // namespace ZKGPlatform
