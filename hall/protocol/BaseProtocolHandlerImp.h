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

class IBaseProtocolHandlerEvent : public JBX::IEvent {
public:
    virtual void OnConnConnected(bool /*success*/, int /*error*/) {}
    virtual void OnConnDisConnect() {}  // lost
    virtual void OnReleaseConn() {}     // our side is about to close it
};

class CBaseProtocolHandlerImp final : public JBX::IEventProducerImpl<IBaseProtocolHandlerEvent>,
                                      INetEvent,
                                      IZankLoginInfoEvent {
public:
    // Takes one of the network manager's connections. When none is free, nothing ever leaves.
    explicit CBaseProtocolHandlerImp(CTamboHallImp& hall, RandomSource random = SecureRandom);
    ~CBaseProtocolHandlerImp() override { Unitialize(); }

    void Unitialize();  // gives the connection back without an event, and forgets the handlers

    // Disconnects first. False when the attempt failed at once; otherwise OnConnConnected follows, perhaps
    // before this returns.
    bool ConnectToServer(const std::string& host, std::uint16_t port);
    void Disconnect();
    void Abandon();                    // as Disconnect; what has not reached the server by now never will
    void DoSimulatorDisconnect();      // as if the server had hung up
    bool IsBaseProtocolValid() const;  // connected

    void RegisterProtocolHandler(IProtocolHandler& handler);  // until one of the two goes

    // The number that the room server gave the player; -1 for none.
    void SetProtocolHeadField(std::int32_t value) { headField_ = value; }

    // Both are false when the link did not take it.
    bool SendPackage(BytesView message, Signature signature);
    bool SendRaw(BytesView bytes);  // as they are, for a gateway that stands before the server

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

    std::int16_t dialogId() const;

    const CTamboHallImp& hall_;
    const CZankLoginInfoImp& player_;
    ConnectionPtr connection_;
    hall::ListenerList<IProtocolHandler> handlers_;
    CSymmetryCrypt crypt_;
    std::int32_t headField_ = -1;
    std::uint32_t uin_ = 0;
    std::optional<CryptKey> key_;
    Bytes signature_;
    hall::Subscription network_, login_;
};

}  // namespace SorvGame
