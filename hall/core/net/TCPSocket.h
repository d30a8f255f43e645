// A client socket that never blocks. What the peer cannot take yet waits here; what he sent is cut into
// frames, each led by its length (16 bits, big-endian, counting itself), or in a raw link into pieces.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "hall/core/net/NetManager.h"
#include "hall/platform/net/ZKGSocket.h"
#include "hall/stats/Statistics.h"

namespace SorvGame {

constexpr std::size_t kSmallestFrame = 3;
constexpr std::size_t kLargestFrame = 32767;

class CTCPSocket {
public:
    // 0 when the socket is connected or connecting, else the error, and it is closed.
    int connect(const sockaddr_storage& address, LinkKind kind);
    int finishConnect();  // once it is writable: 0 and connected, or the error
    void close();
    // The system goes on sending for minutes after a close. After this it does not.
    void forgetUnsent();

    SendResult send(std::span<const std::uint8_t> data);
    void flush();  // sends what waits

    enum class Read { Drained, MoreWaits, Lost };
    Read read();
    // The length of the frame copied to `frame`; 0 while none is complete, nothing when the stream makes no
    // sense.
    std::optional<std::size_t> takeFrame(std::span<std::uint8_t, kLargestFrame> frame);

    int descriptor() const { return socket_.GetDescriptor(); }
    ConnStatus status() const { return status_; }
    bool hasUnsent() const { return !unsent_.empty(); }
    CStatistics& traffic() { return traffic_; }  // of all links of this socket, one after the other

private:
    void connected();
    std::size_t sendNow(std::span<const std::uint8_t> data);

    ZKGPlatform::ZKGSocket socket_;
    ConnStatus status_ = ConnStatus::Closed;
    LinkKind kind_ = LinkKind::Framed;
    std::vector<std::uint8_t> unsent_;
    // Unread bytes are [begin, end). The memory is there only while the socket is open.
    std::vector<std::uint8_t> received_;
    std::size_t begin_ = 0;
    std::size_t end_ = 0;
    CStatistics traffic_;
};

}  // namespace SorvGame
