// A TCP connection to a server. It belongs to a ZKGConnectionPool, whose `Process` moves it forward.
//
//     ZKGTcpConnection* link = pool.GetFreeConnection();
//     link->SetConnectionObserver(this);
//     link->Connect("log.example.org", 443, 20s);
//     link->Send(hello);  // waits until the connection stands
//     ...
//     link->Disconnect();  // gives it back to the pool
//     link->SetConnectionObserver(nullptr);
//
// The observer is called inside `Process` only, and may there do with the connection what it likes; events of
// a connection that it ended or renewed don't reach it any more. `Send` may be called from any thread,
// everything else on the thread that calls `Process`.
#pragma once

#include <cerrno>
#include <chrono>
#include <mutex>
#include <string>
#include <vector>

#include "hall/platform/net/HostLookup.h"
#include "hall/platform/net/ZKGSocket.h"

namespace ZKGPlatform {

// Codes are the system's error numbers; 0 is good news.
class ITcpConnectionObserver {
public:
    using BytesView = std::span<const std::uint8_t>;  // good during the call

    virtual ~ITcpConnectionObserver() = default;
    // The attempt has ended: ETIMEDOUT after the time-out, EHOSTUNREACH when the host has no address.
    virtual void OnTcpConnected(int code) = 0;
    virtual void OnTcpDisconnected(int code) = 0;
    // Both also come without bytes: with the code of a failure, right before `OnTcpDisconnected`; and
    // `OnTcpSent` with code 0 when the peer takes no more for now.
    virtual void OnTcpRecv(int code, BytesView data) = 0;
    virtual void OnTcpSent(int code, BytesView data) = 0;
};

class ZKGTcpConnection {
public:
    static constexpr int ClosedByPeer = ESHUTDOWN;  // the code of an orderly end

    enum class State { Idle = 0, Connecting = 1, Connected = 2, Resolving = 3 };

    void SetConnectionObserver(ITcpConnectionObserver* observer) { observer_ = observer; }

    // True when the attempt has begun, or the connection stands already; false while another one is under
    // way.
    bool Connect(const std::string& host, std::uint16_t port, std::chrono::milliseconds timeout);
    void Disconnect();

    // Takes all bytes, and sends later what cannot go now. False when there is no connection (any more).
    bool Send(std::span<const std::uint8_t> data);

    State GetState() const;

private:
    friend class ZKGConnectionPool;
    static constexpr int kBufferSize = 4096;  // the links here carry little, and the phone's memory is dear

    // For the pool: what to poll the socket for, and one step with what the poll found.
    short wanted() const;
    void process(short found);

    void connectResolved();
    void finishConnecting(int code);
    void receive();
    void reportSent(bool writable);
    void lose(void (ITcpConnectionObserver::*last)(int, ITcpConnectionObserver::BytesView), int code);
    template <class... Arguments>
    bool report(void (ITcpConnectionObserver::*event)(Arguments...),
                std::type_identity_t<Arguments>... arguments);

    void enter(State state);
    void writeQueue();

    // Of the thread that calls `Process`.
    ITcpConnectionObserver* observer_ = nullptr;
    HostLookup lookup_;
    std::chrono::steady_clock::time_point deadline_;
    unsigned attempt_ = 0;  // counts what the user began and ended

    // Shared with `Send`. Only the thread above changes state and socket, so it reads them without the lock.
    mutable std::mutex mutex_;
    State state_ = State::Idle;
    ZKGSocket socket_{kBufferSize};
    std::vector<std::uint8_t> queue_;
    std::size_t written_ = 0;         // bytes at the queue's front that are gone
    std::vector<std::uint8_t> sent_;  // not yet reported, as are the next two
    bool blocked_ = false;
    int failure_ = 0;
};

}  // namespace ZKGPlatform
