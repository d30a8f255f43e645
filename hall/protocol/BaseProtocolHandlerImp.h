// A link to one of the hall's servers. The session that talks to that server owns it, with the protocol
// handlers that write and read the messages (ProtocolHandler.h):
//
//     CBaseProtocolHandlerImp link_{hall};
//     heard_ = link_.AddEventHandler(this);
//     link_.RegisterProtocolHandler(hello_);
//     link_.ConnectToServer(host, port);       // OnConnConnected tells how it ended
//
// What the player's login brought (user id, session key, signature) comes to the link by itself. Before the
// first login it sends no message. It never connects again by itself.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "hall/core/login/ZankLoginInfo.h"
#include "hall/core/net/NetManager.h"
#include "hall/platform/crypto/Tea.h"
#include "hall/protocol/ProtocolHandler.h"

namespace SorvGame {

class CBaseProtocolHandlerImp final
    : public JBX::IEventProducerImpl<IBaseProtocolHandlerEvent, IBaseProtocolHandler>,
      INetEvent,
      IZankLoginInfoEvent {
public:
    // Takes one of the network manager's connections. When none is free, nothing ever leaves.
    explicit CBaseProtocolHandlerImp(CTamboHallImp& hall, LinkKind kind = LinkKind::Framed,
                                     RandomSource random = SecureRandom);
    ~CBaseProtocolHandlerImp() override { Unitialize(); }

    void Unitialize();  // gives the connection back without an event, and forgets the handlers

    bool ConnectToServer(const std::string& host, std::uint16_t port) override;
    void ReConnect() override;
    void Disconnect() override;
    void Abandon();  // as Disconnect; what has not reached the server by now never will
    void DoSimulatorDisconnect() override;
    bool IsBaseProtocolValid() const override;
    std::uint16_t GetConnectPort() const override { return connection_ ? connection_->GetConnPort() : 0; }

    void RegisterProtocolHandler(IProtocolHandler& handler) override;
    void SetProtocolHeadField(std::int32_t value) override { headField_ = value; }
    void OnRefreshOptionalDat() {
        OnAuthSuccess();
    }  // the player has another key or signature, without a login

    bool SendPackage(BytesView message, Signature signature, std::uint8_t dwFlag,
                     const MonitorItem& item) override;
    bool SendRaw(BytesView bytes) override;
    void tellQuestion() const override { FireEvent(&IBaseProtocolHandlerEvent::OnQuestion); }
    void tellTimeOut(std::int16_t command, std::int32_t context) const override {
        FireEvent(&IBaseProtocolHandlerEvent::OnTimerOut, command, context);
    }

    // Gives a message to the handlers whose command it has: to all of them or, when it has travelled inside
    // another one, to the first that was registered.
    enum class Receivers { All, First };
    void ReceiveMessage(BytesView message, Receivers receivers = Receivers::All);

private:
    void OnConnConnected(ITCPConnection& connection, bool success, int error) override;
    void OnConnDisConnect(ITCPConnection& connection) override;
    void OnReleaseConn(ITCPConnection& connection) override;
    void OnReceveData(ITCPConnection& connection, std::span<const std::uint8_t> frame) override;
    void OnAuthSuccess() override;

    std::int16_t dialogId(bool isKnownByLogin) const;

    const CTamboHallImp& hall_;
    const CZankLoginInfoImp& player_;
    ConnectionPtr connection_;
    bool hasTarget_ = false;
    hall::ListenerList<IProtocolHandler> handlers_;
    CSymmetryCrypt crypt_;
    std::int32_t headField_ = -1;
    std::uint32_t uin_ = 0;
    std::optional<CryptKey> key_;
    Bytes signature_;
    hall::Subscription network_, login_;
};

}  // namespace SorvGame
