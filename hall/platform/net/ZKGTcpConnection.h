// A TCP connection to a server. Mostly it belongs to a ZKGConnectionPool, whose `Process` moves it forward.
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
// a connection that it ended or renewed don't reach it any more. Any thread may call. Where a thread does the work of
// `Process`, the observer is called there: hold no lock that it takes while you end or renew the connection.
#pragma once

#include <chrono>
#include <mutex>
#include <string>
#include <vector>

#include "hall/platform/net/TcpLink.h"
#include "hall/platform/threads/ZKGThread.h"

namespace ZKGPlatform {

class ZKGConnectionPool;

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

class ZKGTcpConnection : ZKGThread {
public:
    static constexpr int ClosedByPeer = TcpLink::ClosedByPeer;
    using State = TcpLink::State;

    // `threaded`: a thread moves it forward, which is its own unless the connection is in a pool. The sizes are those
    // of the socket's buffers, in bytes.
    ZKGTcpConnection(bool threaded, bool pooled, int sendBufferSize, int recvBufferSize);
    ~ZKGTcpConnection() override;

    void SetConnectionObserver(ITcpConnectionObserver* observer);

    // For the connection that stands; the next one begins with the sizes above.
    bool SetSendBufferSize(int bytes);
    bool SetRecvBufferSize(int bytes);
    bool SetReuseAddress(bool isOn);

    // True when the attempt has begun, or the connection stands already; false while another one is under
    // way, or when there is no thread for it.
    bool Connect(const std::string& host, std::uint16_t port, std::chrono::milliseconds timeout);
    void Disconnect();

    // Takes all bytes, and sends later what cannot go now. False when there is no connection (any more).
    bool Send(std::span<const std::uint8_t> data);

    State GetState() const;

private:
    friend class ZKGConnectionPool;
    static constexpr int kPatience = 10;  // milliseconds that a thread waits for the sockets

    // What to poll the socket for, and one step with what the poll found: false once there is nothing to do.
    pollfd wanted() const;
    bool process(short found);
    bool drive();
    int Run() override;

    void goOnConnecting(short found);
    void receive();
    void reportSent(bool writable);
    void lose(void (ITcpConnectionObserver::*last)(int, ITcpConnectionObserver::BytesView), int code);
    template <class... Arguments>
    bool report(void (ITcpConnectionObserver::*event)(Arguments...),
                std::type_identity_t<Arguments>... arguments);

    void close();

    const bool hasThread_;
    ZKGConnectionPool* pool_ = nullptr;  // whose thread to wake

    // Held during each step, and by whoever ends or renews the connection. Guards what follows.
    std::recursive_mutex step_;
    bool isDriven_ = false;  // by the thread of its own
    ITcpConnectionObserver* observer_ = nullptr;
    std::chrono::steady_clock::time_point deadline_;
    unsigned attempt_ = 0;  // counts what the user began and ended

    // Shared with `Send`. Only who holds the lock above changes the link's state, so he reads it without this one.
    mutable std::mutex mutex_;
    TcpLink link_;
    std::vector<std::uint8_t> sent_;  // not yet reported, as is the next
    bool blocked_ = false;
};

}  // namespace ZKGPlatform
