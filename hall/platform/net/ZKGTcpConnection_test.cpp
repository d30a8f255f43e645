/*
 * Drives connections against servers on the loopback address, mostly in a single thread that
 * alternates between the pool's `Process` and the server's side. A Diary writes down the events,
 * and the tests compare the whole list, so an event too many fails as surely as a missing one. One
 * test lets threads do the steps instead, and another uses plain sockets without a connection. The
 * resolver is replaced for the whole program, but it is slow only while a test asks for that.
 */
#include "hall/platform/net/ZKGTcpConnection.h"

#include <dlfcn.h>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <netdb.h>
#include <sys/resource.h>

#include <atomic>
#include <thread>

#include "hall/platform/net/LoopbackServer.h"
#include "hall/platform/net/ZKGConnectionPool.h"

using namespace std::chrono_literals;

namespace {

std::atomic<bool> resolverIsSlow = false, resolverHasAnswered = false;

}  // namespace

// Stands in front of the system's resolver, which a test can't make slow.
extern "C" int getaddrinfo(const char* host, const char* service, const addrinfo* hints, addrinfo** found) {
    // RTLD_NEXT finds the definition that comes after this one, which is the system's; a plain
    // call by name would end up here again.
    static const auto resolve = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    // Addresses in digits need no lookup, so they neither wait nor count as an answer.
    if (hints && hints->ai_flags & AI_NUMERICHOST) return resolve(host, service, hints, found);
    // At most 2000 waits of 1 ms, about two seconds. The flag is read each time, so a test that
    // clears it lets a waiting lookup go on at once.
    for (int i = 0; resolverIsSlow && i < 2000; ++i) std::this_thread::sleep_for(1ms);
    resolverHasAnswered = true;
    return resolve(host, service, hints, found);
}

namespace ZKGPlatform {
namespace {

std::span<const std::uint8_t> bytesOf(const std::string& text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

// Writes down what it hears, and does in each event what the test wants.
struct Diary : ITcpConnectionObserver {
    void OnTcpConnected(int code) override { note("connected " + std::to_string(code)); }
    void OnTcpDisconnected(int code) override { note("disconnected " + std::to_string(code)); }
    void OnTcpRecv(int code, BytesView data) override {
        received.append(data.begin(), data.end());
        note("received " + std::to_string(code));
    }
    // Bytes only, no event: how often this is called depends on how the data leaves, which would
    // make the lists of events differ from run to run.
    void OnTcpSent(int, BytesView data) override { sent.append(data.begin(), data.end()); }

    void note(const std::string& event) {
        events.push_back(event);
        if (then) then(event);
    }

    std::vector<std::string> events;
    std::string received, sent;
    std::function<void(const std::string& event)> then;
};

class TcpConnection : public testing::Test {
protected:
    TcpConnection() { link->SetConnectionObserver(&diary); }

    // Looks before the first step, so nothing is processed if the goal is reached already. After
    // ten seconds it gives up and returns false instead of hanging.
    bool processUntil(const std::function<bool()>& reached) {
        const auto limit = std::chrono::steady_clock::now() + 10s;
        while (!reached() && std::chrono::steady_clock::now() < limit) {
            pool.Process();
            std::this_thread::yield();
        }
        return reached();
    }
    bool processUntilIdle() {
        return processUntil([&] { return link->GetState() == ZKGTcpConnection::State::Idle; });
    }
    // The system completes the handshake for a listening socket by itself, so the connection can
    // stand before the server accepts it, and one thread is enough for both sides.
    int connectTo(const LoopbackServer& server) {
        EXPECT_TRUE(link->Connect("127.0.0.1", server.port(), 5s));
        EXPECT_TRUE(processUntil([&] { return link->GetState() == ZKGTcpConnection::State::Connected; }));
        return server.acceptPeer();
    }

    ZKGConnectionPool pool{2};
    // Members are made in the order written, so the pool exists by now. Nothing is connected yet,
    // so this isn't null.
    ZKGTcpConnection* link = pool.GetFreeConnection();
    Diary diary;
};

using Events = std::vector<std::string>;

TEST_F(TcpConnection, deliversAllInOrderToASlowReader) {
    constexpr std::size_t size = 1000, each = 5000;  // 10 MB of two senders
    LoopbackServer server;
    std::string got;
    std::thread reader([&] {
        const int peer = server.acceptPeer();
        for (int reads = 0; got.size() < 2 * size * each; ++reads) {
            // The first 20 reads come at least 5 ms apart, so the senders get ahead and the link
            // has to keep what the socket doesn't take.
            if (reads < 20) std::this_thread::sleep_for(5ms);
            const std::string bytes = LoopbackServer::receive(peer);
            if (bytes.empty()) break;
            got += bytes;
        }
        close(peer);
    });
    ASSERT_TRUE(link->Connect("127.0.0.1", server.port(), 5s));
    // Each message names its sender and its number and is filled up with dots to 1000 bytes: 'w'
    // and 42 give "w42" and 997 dots.
    const auto message = [](char sender, std::size_t number) {
        std::string text = sender + std::to_string(number);
        text.resize(size, '.');
        return text;
    };
    std::thread worker([&] {
        for (std::size_t i = 0; i < each; ++i) EXPECT_TRUE(link->Send(bytesOf(message('w', i))));
    });
    for (std::size_t i = 0; i < each; ++i) {
        EXPECT_TRUE(link->Send(bytesOf(message('m', i))));
        // Steps in between, so that queued bytes leave while both threads are still adding more.
        pool.Process();
    }
    worker.join();
    // The reader closes its end once it has everything, and that makes the link idle.
    EXPECT_TRUE(processUntilIdle());
    reader.join();

    ASSERT_EQ(got.size(), 2 * size * each);
    // How the two senders mix is open, but each one's own messages must come in order, so each has
    // its own counter. Cutting at multiples of 1000 works because `Send` takes a message whole,
    // under the lock.
    std::map<char, std::size_t> next;
    for (std::size_t at = 0; at < got.size(); at += size)
        ASSERT_EQ(got.substr(at, size), message(got[at], next[got[at]]++));
    EXPECT_TRUE(got.starts_with(diary.sent.substr(0, size)));
}

TEST_F(TcpConnection, everyEndIsReportedOnce) {
    // Runs one attempt that must fail and returns its events. The second `Connect` is refused
    // because the first is still under way. The extra `Process` at the end would bring out an
    // event that is told twice.
    const auto failure = [&](const std::string& host, std::uint16_t port, std::chrono::milliseconds timeout) {
        diary.events.clear();
        EXPECT_TRUE(link->Connect(host, port, timeout));
        EXPECT_FALSE(link->Connect(host, port, timeout));
        EXPECT_TRUE(processUntilIdle());
        pool.Process();
        return diary.events;
    };
    // The server is gone at the end of this line, so nobody listens at its port and the connection
    // is refused.
    const std::uint16_t closed = LoopbackServer().port();
    EXPECT_EQ(failure("127.0.0.1", closed, 5s), Events{"connected " + std::to_string(ECONNREFUSED)});
    // A label in a host name may have 63 characters at most, so this one can't be found.
    EXPECT_EQ(failure(std::string(100, 'x'), 443, 5s), Events{"connected " + std::to_string(EHOSTUNREACH)});

    // With its queue full, the server never answers.
    LoopbackServer silent(0);
    int queued[4];
    // These connects don't block and are never accepted. They only take up the room in the
    // server's queue, so the attempt below gets no answer and its 50 ms run out.
    for (int& each : queued) {
        each = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
        connect(each, silent.address(), sizeof(sockaddr_in));
    }
    EXPECT_EQ(failure("127.0.0.1", silent.port(), 50ms), Events{"connected " + std::to_string(ETIMEDOUT)});
    for (int each : queued) close(each);

    diary.events.clear();
    LoopbackServer server;
    const int peer = connectTo(server);
    // The bytes and the end may be found in the same step. The bytes must still be reported first,
    // and the end after them with its own code, once as `OnTcpRecv` and once as
    // `OnTcpDisconnected`.
    LoopbackServer::answer(peer, "last words");
    close(peer);
    EXPECT_TRUE(processUntilIdle());
    pool.Process();
    const std::string code = std::to_string(ZKGTcpConnection::ClosedByPeer);
    EXPECT_EQ(diary.received, "last words");
    EXPECT_EQ(diary.events,
              (Events{"connected 0", "received 0", "received " + code, "disconnected " + code}));
    EXPECT_FALSE(link->Send(bytesOf("too late")));
}

TEST_F(TcpConnection, aNameThatDoesNotResolveHoldsNobodyUp) {
    resolverIsSlow = true;
    resolverHasAnswered = false;
    EXPECT_TRUE(link->Connect("slow.test", 443, 5s));
    // Begins to wait for the slow lookup; `Disconnect` then has to give it up without waiting for
    // it.
    pool.Process();
    link->Disconnect();
    // With no time at all, the first step without a result is already past the deadline. The one
    // event belongs to this attempt, as the first was ended by the user and stays silent.
    EXPECT_TRUE(link->Connect("slow.test", 443, 0s));
    pool.Process();
    EXPECT_EQ(diary.events, Events{"connected " + std::to_string(ETIMEDOUT)});
    // The resolver is still at work, which shows that neither the steps nor `Disconnect` have
    // waited for it.
    EXPECT_FALSE(resolverHasAnswered);
    resolverIsSlow = false;
}

TEST_F(TcpConnection, aSendThatFindsTheLinkBrokenSaysSo) {
    LoopbackServer server;
    const int peer = connectTo(server);
    // Lingering for 0 seconds makes close send a reset instead of an orderly end.
    const linger reset{1, 0};
    setsockopt(peer, SOL_SOCKET, SO_LINGER, &reset, sizeof reset);
    close(peer);
    // The first `Send` runs into the reset. The second is refused because the link remembers its
    // error, though its state isn't idle before the next step.
    EXPECT_FALSE(link->Send(bytesOf("hello")));
    EXPECT_FALSE(link->Send(bytesOf("again")));
    EXPECT_EQ(diary.events, Events{"connected 0"});  // the rest comes with the next step
    EXPECT_TRUE(processUntilIdle());
    // The connect, the failure with its code, and the disconnect.
    EXPECT_EQ(diary.events.size(), 3u);
}

TEST_F(TcpConnection, observerMaySendEndAndRenewInsideItsEvents) {
    LoopbackServer server;
    diary.then = [&](const std::string& event) {
        // Sending inside the event works because `mutex_` is free while the observer is called.
        if (event == "connected 0") link->Send(bytesOf("hello"));
        if (event == "received 0") link->Disconnect();
    };
    int peer = connectTo(server);
    processUntil([&] { return diary.sent == "hello"; });
    EXPECT_EQ(LoopbackServer::receive(peer), "hello");
    // One read takes 8192 bytes at most, so 20000 need at least three. The observer disconnects in
    // the first event, and neither the other reads nor the end of the connection may be heard
    // after that.
    LoopbackServer::answer(peer, std::string(20000, 'x'));  // more than one event's worth
    close(peer);
    EXPECT_TRUE(processUntilIdle());
    pool.Process();
    EXPECT_EQ(diary.events, (Events{"connected 0", "received 0"}));

    diary.events.clear();
    diary.then = [&](const std::string& event) {
        // The link is closed before its loss is told, so `Connect` finds it idle and begins anew.
        // The old connection's `OnTcpDisconnected` must then be left out, and the next event is
        // the new one's "connected 0".
        if (event.starts_with("received")) link->Connect("127.0.0.1", server.port(), 5s);
    };
    close(connectTo(server));
    ASSERT_TRUE(processUntil([&] { return diary.events.size() == 3; }));
    // The server has two connections to accept in this part: the one closed above, and the one
    // that the observer has begun.
    peer = server.acceptPeer();
    const std::string lost = "received " + std::to_string(ZKGTcpConnection::ClosedByPeer);
    EXPECT_EQ(diary.events, (Events{"connected 0", lost, "connected 0"}));
    close(peer);
}

TEST_F(TcpConnection, worksBeyondAThousandDescriptors) {
    rlimit limit{};
    getrlimit(RLIMIT_NOFILE, &limit);
    const rlimit before = limit;
    // Raises the soft limit only as far as the hard one allows, which needs no special rights.
    limit.rlim_cur = std::min<rlim_t>(limit.rlim_max, 2048);
    setrlimit(RLIMIT_NOFILE, &limit);
    std::vector<int> open;
    // With 1100 descriptors taken, the sockets opened below get numbers above 1024, where select's
    // sets end. poll has no such bound.
    for (int i = 0; i < 1100; ++i) open.push_back(::open("/dev/null", O_RDONLY));
    // Once the limit is reached, open returns -1 from then on, so looking at the last one is
    // enough.
    if (open.back() < 0) GTEST_SKIP() << "the system allows too few descriptors";

    LoopbackServer server;
    const int peer = connectTo(server);
    LoopbackServer::answer(peer, "hello");
    EXPECT_TRUE(processUntil([&] { return diary.received == "hello"; }));
    close(peer);
    for (int each : open) close(each);
    setrlimit(RLIMIT_NOFILE, &before);
}

TEST(ThreadedConnection, movesForwardByItselfAfterEachRest) {
    struct Greeter : ITcpConnectionObserver {
        void OnTcpConnected(int code) override {
            EXPECT_EQ(code, 0);
            EXPECT_TRUE(link->Send(bytesOf("hello")));
        }
        void OnTcpDisconnected(int) override {}
        void OnTcpRecv(int, BytesView) override {}
        void OnTcpSent(int, BytesView) override {}
        ZKGTcpConnection* link = nullptr;
    } greeter;
    LoopbackServer server;
    ZKGConnectionPool pool(2, true);
    ASSERT_TRUE(pool.Startup());
    ZKGTcpConnection own(true, false, 4096, 4096);
    // Two ways to be moved forward: the pool's thread, which sleeps and is woken, and the
    // connection's own, which ends when idle and is started again.
    for (ZKGTcpConnection* link : {pool.GetFreeConnection(), &own}) {
        greeter.link = link;
        link->SetConnectionObserver(&greeter);
        // Even rounds connect again at once, when the thread may still be finishing its last step;
        // odd ones give it time to stop. Both must get the new attempt going, or `acceptPeer`
        // would wait in vain.
        for (int round = 0; round < 20; ++round) {
            ASSERT_TRUE(link->Connect("127.0.0.1", server.port(), 5s));
            const int peer = server.acceptPeer();
            EXPECT_EQ(LoopbackServer::receive(peer), "hello");
            close(peer);
            while (link->GetState() != ZKGTcpConnection::State::Idle) std::this_thread::yield();
            if (round % 2) std::this_thread::sleep_for(1ms);  // so that the thread comes to rest
        }
        // Waits for a step that is under way, so `greeter.link` can be changed afterwards without
        // an event reading it.
        link->SetConnectionObserver(nullptr);
    }
    ASSERT_TRUE(own.Connect("127.0.0.1", server.port(), 5s));  // it may go at any time
}

TEST(Socket, carriesDatagramsToo) {
    LoopbackServer server;
    ZKGSocket listener, sender;
    // A family other than the two of IP is refused before a descriptor is made, so `Close` has
    // nothing to close.
    EXPECT_FALSE(sender.Create(AF_UNIX, ZKGSocket::Tcp));
    EXPECT_FALSE(sender.Close());
    ASSERT_TRUE(listener.Create(AF_INET, ZKGSocket::Udp));
    ASSERT_TRUE(sender.Create(AF_INET, ZKGSocket::Udp));
    sockaddr_storage address{};
    std::memcpy(&address, server.address(), sizeof(sockaddr_in));
    // TCP and UDP count their ports apart, so the listener can have the number that the server
    // already holds for TCP.
    ASSERT_EQ(bind(listener.GetDescriptor(), server.address(), sizeof(sockaddr_in)), 0);
    // For a datagram socket this only sets the address that `Send` goes to. The socket stays UDP
    // because `Connect` makes one of its own only when none is open.
    ASSERT_EQ(sender.Connect(address), 0);
    EXPECT_TRUE(sender.CanWrite());
    EXPECT_FALSE(listener.CanRead());
    EXPECT_EQ(sender.Send(bytesOf("ping")), 4);
    EXPECT_TRUE(listener.CanRead());
    EXPECT_FALSE(listener.HasExcept());
    std::uint8_t buffer[8];
    // A datagram comes as a whole, so 4 bytes are read though the buffer has room for 8.
    EXPECT_EQ(listener.Recv(buffer), 4);
}

TEST_F(TcpConnection, poolLendsIdleConnectionsOnly) {
    LoopbackServer server;
    ASSERT_TRUE(link->Connect("127.0.0.1", server.port(), 5s));
    // No step has been made yet: `Connect` itself ends the idle state, so the pool already passes
    // over the first connection.
    ZKGTcpConnection* second = pool.GetFreeConnection();
    ASSERT_NE(second, link);
    ASSERT_TRUE(second->Connect("127.0.0.1", server.port(), 5s));
    EXPECT_EQ(pool.GetFreeConnection(), nullptr);
    link->Disconnect();
    // `Disconnect` gives it back at once, again without a step.
    EXPECT_EQ(pool.GetFreeConnection(), link);
}

}  // namespace
}  // namespace ZKGPlatform
