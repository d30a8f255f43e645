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

// `OnTimerOut` tells of a request without an answer.
class IBaseProtocolHandlerEvent : public JBX::IEvent {
public:
    virtual void OnConnConnected(bool /*success*/, int /*error*/) {}
    virtual void OnConnDisConnect() {}  // lost
    virtual void OnReleaseConn() {}     // our side is about to close it
};

// How a package leaves. All other bits go into its head as they are.
enum PackageFlag : std::uint8_t {
    kEncryptedBody = 0x01,
    kKnownByLogin =
        0x04,  // the server is to take the player for who has logged in, though he has a number there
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
    void ReConnect();  // to the same server again, unless the link stands
    void Disconnect();
    void Abandon();                    // as Disconnect; what has not reached the server by now never will
    void DoSimulatorDisconnect();      // as if the server had hung up
    bool IsBaseProtocolValid() const;  // connected
    std::uint16_t GetConnectPort() const { return connection_ ? connection_->GetConnPort() : 0; }

    void RegisterProtocolHandler(IProtocolHandler& handler);  // until one of the two goes

    // The number that the room server gave the player; -1 for none.
    void SetProtocolHeadField(std::int32_t value) { headField_ = value; }
    void OnRefreshOptionalDat() {
        OnAuthSuccess();
    }  // the player has another key or signature, without a login

    // Both are false when the link did not take it.
    bool SendPackage(BytesView message, Signature signature, std::uint8_t flags = kEncryptedBody);
    bool SendRaw(BytesView bytes);  // as they are, for a gateway that stands before the server

    // Gives a message to the handlers whose command it has: to all of them or, when it has travelled inside
    // another one, to the first that was registered.
    enum class Receivers { All, First };
    void ReceiveMessage(BytesView message, Receivers receivers = Receivers::All);

private:
    friend IProtocolHandler;

    void OnConnConnected(ITCPConnection& connection, bool success, int error) override;
    void OnConnDisConnect(ITCPConnection& connection) override;
    void OnReleaseConn(ITCPConnection& connection) override;
    void OnReceveData(ITCPConnection& connection, std::span<const std::uint8_t> frame) override;
    void OnAuthSuccess() override;

    std::int16_t dialogId(bool isKnownByLogin) const;
    void tellTimeOut(std::int16_t command, std::int32_t context) const {
        FireEvent(&IBaseProtocolHandlerEvent::OnTimerOut, command, context);
    }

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
