// A link as the hall has it: what the peer sent is cut into frames (hall/platform/net/Frame.h), or in a raw link into
// pieces, and what comes and goes is counted.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "hall/core/net/NetManager.h"
#include "hall/platform/net/Frame.h"
#include "hall/platform/net/TcpLink.h"
#include "hall/stats/Statistics.h"

namespace SorvGame {

class CTCPSocket {
public:
    // As those of TcpLink.h.
    void connect(const std::string& host, std::uint16_t port, LinkKind kind);
    std::optional<int> goOnConnecting(short found = 0);
    pollfd wanted() const { return link_.wanted(); }
    void close();
    // The system goes on sending for minutes after a close. After this it does not.
    void forgetUnsent();

    SendResult send(std::span<const std::uint8_t> data);
    void flush() { link_.flush(); }  // sends what waits

    enum class Read { Drained, MoreWaits, Lost };
    Read read();
    // The length of the frame copied to `frame`; 0 while none is complete, nothing when the stream makes no
    // sense.
    std::optional<std::size_t> takeFrame(std::span<std::uint8_t, kLargestFrame> frame);

    ConnStatus status() const;
    CStatistics& traffic() { return traffic_; }  // of all links of this socket, one after the other

private:
    CStatistics traffic_;
    ZKGPlatform::TcpLink link_{[this](auto sent) { traffic_.OnSend(sent.size()); }};
    LinkKind kind_ = LinkKind::Framed;
    // Unread bytes are [begin, end). The memory is there only while the link stands.
    std::vector<std::uint8_t> received_;
    std::size_t begin_ = 0;
    std::size_t end_ = 0;
};

}  // namespace SorvGame
