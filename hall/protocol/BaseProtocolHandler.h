// A link to one of the hall's servers, as its owner and the protocol handlers on it (ProtocolHandler.h) see it. The hall's
// own is CBaseProtocolHandlerImp.
#pragma once

#include <cstdint>
#include <string>

#include "hall/core/events/Event.h"
#include "hall/platform/crypto/Bytes.h"
#include "hall/protocol/MonitorItem.h"

namespace SorvGame {

class IProtocolHandler;

// `OnTimerOut` tells of a request without an answer.
class IBaseProtocolHandlerEvent : public JBX::IEvent {
public:
    virtual void OnConnConnected(bool /*success*/, int /*error*/) {}
    virtual void OnConnDisConnect() {}  // lost
    virtual void OnReleaseConn() {}     // our side is about to close it
    virtual void OnQuestion() {}        // has left: the server owes a word
    virtual void OnMessage() {}         // from the server, whoever it is for
};

// The server knows a player without a room by the signature of his login; it goes along by itself until the
// room server has given him a number.
enum class Signature { WhenNeeded, Always };

// How a package leaves. All other bits go into its head as they are.
enum PackageFlag : std::uint8_t {
    kEncryptedBody = 0x01,
    kKnownByLogin = 0x04,  // the server knows him by his login, even when he has a number there
};

class IBaseProtocolHandler : public JBX::IEventProducer<IBaseProtocolHandlerEvent> {
public:
    // Disconnects first. False when the attempt failed at once; otherwise OnConnConnected follows, perhaps
    // before this returns.
    virtual bool ConnectToServer(const std::string& host, std::uint16_t port) = 0;
    virtual void ReConnect() = 0;  // to the same server again, unless the link stands
    virtual void Disconnect() = 0;
    virtual void DoSimulatorDisconnect() = 0;      // as if the server had hung up
    virtual bool IsBaseProtocolValid() const = 0;  // connected
    virtual std::uint16_t GetConnectPort() const = 0;

    virtual void RegisterProtocolHandler(IProtocolHandler& handler) = 0;  // until one of the two goes

    // The number that the room server gave the player; -1 for none.
    virtual void SetProtocolHeadField(std::int32_t value) = 0;

    // Both are false when the link did not take it. `dwFlag` are PackageFlags.
    virtual bool SendPackage(BytesView message, Signature signature, std::uint8_t dwFlag,
                             const MonitorItem& item) = 0;
    virtual bool SendRaw(BytesView bytes) = 0;  // as they are, for a gateway that stands before the server

    // To all who listen.
    virtual void tellQuestion() const = 0;
    virtual void tellTimeOut(std::int16_t command, std::int32_t context) const = 0;
};

}  // namespace SorvGame
