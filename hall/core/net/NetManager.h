// The hall's TCP links. The network manager owns them, steps them once a frame, and reports what happened on
// them.
//
//     auto connection = network.GetFreeConnection(LinkKind::Framed);
//     connection->Initialize("hall.example", 8000);
//     connection->NBConnectToServer();   // OnConnConnected tells how it ended
//     connection->SendData(frame);
//
// A framed link carries frames of 3 to 32767 bytes, each beginning with its own length (16 bits, big-endian),
// and delivers them whole, length included. A raw link (for the web client) delivers bytes as they come.
//
// Every listener hears of every connection and compares it with its own. All events come on the hall's
// thread, and a handler may send, close, connect again or end the hall.
#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "hall/core/events/Event.h"

namespace SorvGame {

enum class ConnStatus { Closed = 0, Connected = 2, SendError = 3, Connecting = 4 };

enum class SendResult {
    Sent = 0,           // or kept, to leave as soon as the peer reads on
    NotConnected = -1,  // or nothing to send, or too much for one frame
    Blocked = -2,       // earlier bytes still wait; these were not taken
    Failed = -3,        // the link is lost; OnConnDisConnect follows
};

class ITCPConnection {
public:
    virtual ~ITCPConnection() = default;

    virtual void Initialize(const std::string& host, std::uint16_t port) = 0;  // where to connect to
    // Ends the link that was there without a word. False when the attempt failed at once; otherwise
    // OnConnConnected follows, perhaps before this returns.
    virtual bool NBConnectToServer() = 0;
    virtual void Close() = 0;    // OnReleaseConn, then closed; nothing when it is closed already
    virtual void Abandon() = 0;  // as Close; what has not reached the peer by now never will
    virtual void Reset() = 0;    // closed without a word
    virtual void DoSimulatorDisconnect() = 0;  // as if the peer had gone: OnReleaseConn, OnConnDisConnect
    virtual SendResult SendData(std::span<const std::uint8_t> data) = 0;
    virtual ConnStatus GetStatus() const = 0;
    virtual std::uint16_t GetConnPort() const = 0;
    virtual std::uint64_t GetConnAddr() const = 0;  // 1 when it knows where to connect to, else 0
    // The next attempt goes to another port of the same server. False when it has none.
    virtual bool ChangePort() = 0;
};

class INetEvent : public JBX::IEvent {
public:
    // How an attempt to connect ended, once for each. After a failure the connection is closed.
    virtual void OnConnConnected(ITCPConnection& /*connection*/, bool /*success*/, int /*error*/) {}
    // Lost: closed by the peer, by an error, or because the line has been dead for some seconds (LinkKind).
    virtual void OnConnDisConnect(ITCPConnection& /*connection*/) {}
    // Our side is about to close it.
    virtual void OnReleaseConn(ITCPConnection& /*connection*/) {}
    // A whole frame, or 1 to 32767 raw bytes; valid during the call.
    virtual void OnReceveData(ITCPConnection& /*connection*/, std::span<const std::uint8_t> /*data*/) {}
};

// On a watched link, which is framed, too, a dead line is known within seconds though nobody says anything. That costs two
// packets every two seconds, and a phone's radio never rests. On the others an unanswered message tells.
enum class LinkKind { Framed, Watched, Raw };

class INetManager;

// Gives a connection back to its manager.
struct ReturnToPool {
    INetManager* manager = nullptr;
    void operator()(ITCPConnection* connection) const;
};
using ConnectionPtr = std::unique_ptr<ITCPConnection, ReturnToPool>;

class INetManager : public JBX::IEventProducer<INetEvent> {
public:
    // One pass over all links. Waits for the first event at most that long. A link with more than a frame of the game can
    // bear goes on in the next pass.
    virtual void Update(std::chrono::microseconds wait) = 0;

    // Null when all five framed links are taken. Give it back before the manager goes.
    virtual ConnectionPtr GetFreeConnection(LinkKind kind) = 0;
    virtual void ReleaseConnection(ITCPConnection& connection) = 0;

    // Between the two, received data is held back; Restore delivers it in order.
    virtual void Pause() = 0;
    virtual void Restore() = 0;
};

inline void ReturnToPool::operator()(ITCPConnection* connection) const {
    manager->ReleaseConnection(*connection);
}

}  // namespace SorvGame
