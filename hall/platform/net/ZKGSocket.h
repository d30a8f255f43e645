// A TCP socket that never blocks. Failures are told as the system's error numbers. The hall's links stand on it as well as
// those of this folder.
#pragma once

#include <sys/socket.h>

#include <cstdint>
#include <span>

namespace ZKGPlatform {

class ZKGSocket {
public:
    explicit ZKGSocket(int bufferSize = 0) : bufferSize_(bufferSize) {}  // 0: as the system sees fit
    ~ZKGSocket() { Close(); }
    ZKGSocket(const ZKGSocket&) = delete;
    ZKGSocket& operator=(const ZKGSocket&) = delete;

    // Opens a new socket and begins to connect it. 0: under way; it is writable once that has ended.
    int Connect(const sockaddr_storage& address);
    void Close();

    // Bytes moved, or -1 with the reason in errno.
    long Recv(std::span<std::uint8_t> buffer);
    long Send(std::span<const std::uint8_t> data);

    int GetSocketError() const;                        // 0: all is well
    int GetDescriptor() const { return descriptor_; }  // -1: closed

private:
    int bufferSize_;
    int descriptor_ = -1;
};

}  // namespace ZKGPlatform
