/*
 * Declares the manager that owns the connection pool, with the state that one pass over it needs.
 * Update fills two parallel lists of open links and works through them; frames are read into one
 * shared buffer and go on to the listeners, or into a queue until Restore.
 */
#pragma once

#include <poll.h>

#include <array>
#include <chrono>
#include <deque>
#include <memory>
#include <vector>

#include "hall/core/TamboHall.h"
#include "hall/core/net/NetManager.h"
#include "hall/core/net/TCPConn.h"

namespace SorvGame {

class CNetManagerImp final : public HallPart, public JBX::IEventProducerImpl<INetEvent, INetManager> {
public:
    void end() override;
    void Update(std::chrono::microseconds wait) override;
    ConnectionPtr GetFreeConnection(LinkKind kind) override;
    void ReleaseConnection(ITCPConnection& connection) override;
    void Pause() override { paused_ = true; }
    void Restore() override;

    // By its place in the pool. Null beyond it.
    ITCPConnection* GetConnection(std::uint32_t id) const {
        return id < pool_.size() ? pool_[id].get() : nullptr;
    }
    void TraceConnnect() const;  // prints how much came and went on each

    void CallConnConnected(CTCPConn& connection, bool success, int error);
    void CallDisConnectEvent(CTCPConn& connection);
    void CallReleaseConnEvent(CTCPConn& connection);

private:
    // Data that came during a pause, with the number of its link; Restore drops it if the
    // connection has moved on to another link.
    struct Held {
        CTCPConn* connection;
        std::uint32_t link;
        std::vector<std::uint8_t> data;
    };

    struct Watched {
        CTCPConn* connection;
        std::uint32_t link;
        bool hasMore;
    };

    std::string trafficOf(std::size_t id) const;
    void countTraffic();
    void watchLinks();
    void step(CTCPConn& connection, short seen, bool hasMore);
    void receive(CTCPConn& connection);
    void deliver(CTCPConn& connection, std::span<const std::uint8_t> data);

    std::vector<std::unique_ptr<CTCPConn>>
        pool_;  // only grows: whoever had a connection may still point to it
    std::deque<Held> held_;
    std::chrono::steady_clock::time_point counted_ = std::chrono::steady_clock::now();
    bool paused_ = false;
    // Set during a pass; a nested Update returns at once.
    bool updating_ = false;
    std::vector<Watched> watched_;
    std::vector<pollfd> polled_;  // the same links
    // One buffer serves all links in turn, so the bytes a listener sees are overwritten by the
    // next frame.
    std::array<std::uint8_t, kLargestFrame> frame_;
};

}  // namespace SorvGame
