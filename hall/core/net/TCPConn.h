// One connection of the network manager's pool, used again for link after link.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "hall/core/net/NetManager.h"
#include "hall/core/net/TCPSocket.h"
#include "hall/core/net/WithoutEffect.h"

namespace SorvGame {

class CNetManagerImp;

class CTCPConn final : public ITCPConnection, public ConnectionWithoutEffect {
public:
    CTCPConn(CNetManagerImp& manager, LinkKind kind) : manager_(manager), kind_(kind) {}

    void Initialize(const std::string& host, std::uint16_t port) override;
    bool NBConnectToServer() override;
    void Close() override;
    void Abandon() override;
    void Reset() override;
    void DoSimulatorDisconnect() override;
    SendResult SendData(std::span<const std::uint8_t> data) override { return socket_.send(data); }
    ConnStatus GetStatus() const override { return socket_.status(); }
    std::uint16_t GetConnPort() const override { return port_; }
    std::uint64_t GetConnAddr() const override { return !host_.empty(); }
    bool ChangePort() override;
    void GetEntityInfo(std::int16_t& type, std::int16_t& id, std::uint64_t& address) const {
        type = GetEntityType();
        id = GetEntityID();
        address = GetConnAddr();
    }

    LinkKind kind() const { return kind_; }
    CTCPSocket& socket() { return socket_; }
    // Changes whenever the socket is closed or opened: tells a link from a later one on the same connection.
    std::uint32_t link() const { return link_; }

    void goOnConnecting(short found);  // reports how it ended

    std::vector<std::uint16_t> ports;  // of the server, for ChangePort. No server list names any yet
    bool isInUse = false;
    bool hasMore = false;  // what has come was too much for one pass

private:
    CNetManagerImp& manager_;
    const LinkKind kind_;
    std::string host_;
    std::uint16_t port_ = 0;
    CTCPSocket socket_;
    std::uint32_t link_ = 0;
};

}  // namespace SorvGame
