// A socket that never blocks. Failures are told as the system's error numbers. All links stand on it
// (TcpLink.h).
//
//     ZKGSocket socket;
//     if (socket.Connect(address) == 0) ...  // a TCP socket unless `Create` has made another one
#pragma once

#include <sys/socket.h>

#include <cerrno>
#include <cstdint>
#include <span>

namespace ZKGPlatform {

class ZKGSocket {
public:
    enum EProtocol { Udp = 1, Tcp = 2 };

    // The buffers of a TCP socket, in bytes; 0: as the system sees fit.
    explicit ZKGSocket(int sendBufferSize = 0, int recvBufferSize = 0)
        : sendBufferSize_(sendBufferSize), recvBufferSize_(recvBufferSize) {}
    ~ZKGSocket() { Close(); }
    ZKGSocket(const ZKGSocket&) = delete;
    ZKGSocket& operator=(const ZKGSocket&) = delete;

    // Nothing needs these two here.
    static bool Startup(int /*major*/, int /*minor*/) { return true; }
    static bool Cleanup() { return true; }

    // Closes what was open. `family` is AF_INET or AF_INET6.
    bool Create(short family, EProtocol protocol);
    // Begins to connect. 0: under way; it is writable once that has ended.
    int Connect(const sockaddr_storage& address);
    bool Listen(int backlog);
    bool Close();                       // false when nothing was open
    void Reset() { descriptor_ = -1; }  // forgets it: somebody else closes it

    // Bytes moved, or -1 with the reason in errno.
    long Recv(std::span<std::uint8_t> buffer);
    long Send(std::span<const std::uint8_t> data);

    // Whether it is so right now.
    bool CanRead() const;
    bool CanWrite() const;
    bool HasExcept() const;

    bool SetNonBlocking();  // for a descriptor that was made elsewhere; `Create` sees to it
    bool SetSendBufferSize(int bytes) { return set(SO_SNDBUF, bytes); }
    bool SetRecvBufferSize(int bytes) { return set(SO_RCVBUF, bytes); }
    bool SetReuseAddress(bool isOn) { return set(SO_REUSEADDR, isOn); }

    int GetErrorCode() const { return errno; }         // why the last step of this thread failed
    int GetSocketError() const;                        // 0: all is well
    int GetDescriptor() const { return descriptor_; }  // -1: closed

private:
    bool set(int option, int value);
    bool is(short ready) const;

    int sendBufferSize_;
    int recvBufferSize_;
    int descriptor_ = -1;
};

}  // namespace ZKGPlatform
