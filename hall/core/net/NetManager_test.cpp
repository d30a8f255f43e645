/*
 * Tests the network manager over real loopback sockets, with the fixture itself as the listener.
 * It adds a word to `events` for each connection event and a copy of each delivery to `received`,
 * so comparing them checks number and order as well as kind. Manager and peer run on the test's
 * thread, and the tests step both by hand. A connection made by connect() starts with an empty
 * `events`, so a test sees only what came after.
 */
#include <thread>

#include "hall/core/net/LoopbackPeer.h"
#include "hall/core/net/NetManagerImp.h"
#include "hall/log/Log.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;
using Bytes = std::vector<std::uint8_t>;
using Frames = std::vector<Bytes>;

// The length counts its own two bytes: 300 gives 0x01 0x2C and 298 bytes of filler. It must be at
// least 2, or the header doesn't fit.
Bytes frame(std::size_t length, std::uint8_t fill = 'f') {
    Bytes bytes(length, fill);
    bytes[0] = length >> 8;
    bytes[1] = length & 0xFF;
    return bytes;
}

class NetManagerTest : public testing::Test, protected INetEvent {
protected:
    ~NetManagerTest() override { connection.reset(); }

    void OnConnConnected(ITCPConnection&, bool success, int) override {
        events += success ? "connected " : "failed ";
    }
    void OnConnDisConnect(ITCPConnection&) override { events += "lost "; }
    void OnReleaseConn(ITCPConnection&) override { events += "released "; }
    void OnReceveData(ITCPConnection&, std::span<const std::uint8_t> data) override {
        received.emplace_back(data.begin(), data.end());
        // After the data is stored, so a frame still counts when its handler replaces the link.
        if (onData) onData();
    }

    // Steps both ends until `done`, for at most a few seconds.
    template <class Done>
    bool stepUntil(Done done) {
        // The condition is tried before each pass and may itself do the peer's share, such as
        // reading or writing.
        const auto end = std::chrono::steady_clock::now() + 5s;
        while (!done()) {
            if (std::chrono::steady_clock::now() > end) return false;
            manager.Update(200us);
        }
        return true;
    }
    // Gives a second, unwanted event the time to show up.
    void steps(int count = 20) {
        while (count--) manager.Update(200us);
    }
    void connect(LinkKind kind = LinkKind::Framed, const std::string& host = "127.0.0.1") {
        // The new connection is taken before the old one goes back, so a repeated connect() gets
        // another one from the pool.
        connection = manager.GetFreeConnection(kind);
        reconnect(host);
    }
    void reconnect(const std::string& host = "127.0.0.1") {
        connection->Initialize(host, peer.port());
        EXPECT_TRUE(connection->NBConnectToServer());
        // The peer accepts only once our side is connected, and accepting hangs up the client it
        // had before.
        EXPECT_TRUE(
            stepUntil([&] { return connection->GetStatus() == ConnStatus::Connected && peer.accept(); }));
        events.clear();
    }

    // Declared first and so destroyed last: giving a connection back calls into the manager.
    CNetManagerImp manager;
    LoopbackPeer peer;
    ConnectionPtr connection;
    std::string events;
    Frames received;
    std::function<void()> onData;
    hall::Subscription networkEvents = manager.AddEventHandler(this);
};

TEST_F(NetManagerTest, FramesComeWholeHoweverTheStreamIsCut) {
    connect();
    // The smallest and the largest frame allowed, and with 300 one that needs both bytes of the
    // length.
    const Frames frames = {frame(3), frame(4, 'a'), frame(300, 'b'), frame(32766, 'c'), frame(32767, 'd')};
    Bytes stream;
    for (auto& one : frames) {
        EXPECT_EQ(connection->SendData(one), SendResult::Sent);
        stream.insert(stream.end(), one.begin(), one.end());
    }

    Bytes echo;
    // The frames make 65840 bytes and the peer reads at most 65536 at a time, so one read can't be
    // enough.
    ASSERT_TRUE(stepUntil([&] {
        const Bytes part = peer.read();
        echo.insert(echo.end(), part.begin(), part.end());
        return echo.size() == stream.size();
    }));
    EXPECT_EQ(echo, stream);

    // The first three frames end after 307 bytes, so this also cuts the fourth one's length in two
    // and stops one byte behind it.
    for (std::size_t cut = 0; cut < 310; ++cut) {  // byte by byte, then all the rest at once
        peer.write({&echo[cut], 1});
        manager.Update(0us);
    }
    peer.write({&echo[310], echo.size() - 310});
    EXPECT_TRUE(stepUntil([&] { return received.size() == frames.size(); }));
    EXPECT_EQ(received, frames);
}

// 200 frames of 1003 bytes make 200600, more than one link may take in a pass, so the rest must
// carry over to later ones.
TEST_F(NetManagerTest, ABurstBeyondTheBufferArrivesWhole) {
    connect();
    Bytes burst;
    for (int i = 0; i < 200; ++i) {
        const Bytes one = frame(1003, i);
        burst.insert(burst.end(), one.begin(), one.end());
    }
    std::size_t sent = 0;
    EXPECT_TRUE(stepUntil([&] {
        // The kernel may take only a part; `sent` remembers where to go on.
        sent += peer.write({burst.data() + sent, burst.size() - sent});
        return received.size() == 200;
    }));
    EXPECT_EQ(received.back(), frame(1003, 199));
}

TEST_F(NetManagerTest, AFloodIsSpreadOverManyPasses) {
    connect();
    // At 1 ms or more for each frame, the 5 ms of a link are used up after five; the check below
    // leaves one to spare.
    onData = [] { std::this_thread::sleep_for(1ms); };
    for (int i = 0; i < 100; ++i) peer.write(frame(100, i));
    // The end of the stream lies behind all the frames, so the loss may be reported only after the
    // last of them.
    peer.hangUp();
    std::size_t most = 0, before = 0;
    EXPECT_TRUE(stepUntil([&] {
        // The difference is what the latest pass delivered.
        most = std::max(most, received.size() - std::exchange(before, received.size()));
        return !events.empty();
    }));
    EXPECT_LE(most, 6u);
    EXPECT_EQ(received.size(), 100u);
    EXPECT_EQ(received.back(), frame(100, 99));
    EXPECT_EQ(events, "lost ");
}

TEST_F(NetManagerTest, RawBytesComeInPiecesThatFitAFrame) {
    connect(LinkKind::Raw);
    // More than twice the largest piece of 32767 bytes, so it takes three pieces at least.
    const Bytes page(90000, 'x');
    std::size_t sent = 0, got = 0;
    EXPECT_TRUE(stepUntil([&] {
        sent += peer.write({page.data() + sent, page.size() - sent});
        got = 0;
        for (auto& piece : received) got += piece.size();
        return got >= page.size();
    }));
    EXPECT_EQ(got, page.size());
    for (auto& piece : received) EXPECT_LE(piece.size(), kLargestFrame);
}

TEST_F(NetManagerTest, AnImpossibleLengthEndsTheLinkBehindTheGoodFrames) {
    // 0 and 2 are less than the smallest frame of 3, and 0x8000 is 32768, one more than the
    // largest.
    for (const Bytes& bad : {Bytes{0, 0}, Bytes{0, 2}, Bytes{0x80, 0}}) {
        connect();
        received.clear();
        Bytes stream = frame(5);
        stream.insert(stream.end(), bad.begin(), bad.end());
        peer.write(stream);
        EXPECT_TRUE(stepUntil([&] { return !events.empty(); }));
        steps();
        EXPECT_EQ(events, "lost ");
        EXPECT_EQ(received, Frames{frame(5)});
        EXPECT_EQ(connection->GetStatus(), ConnStatus::Closed);
    }
}

TEST_F(NetManagerTest, WhatThePeerSentBeforeHeHungUpStillComes) {
    connect();
    peer.write(frame(5, 'a'));
    peer.write(frame(5, 'b'));
    peer.hangUp();
    EXPECT_TRUE(stepUntil([&] { return !events.empty(); }));
    EXPECT_EQ(received.size(), 2u);
    EXPECT_EQ(events, "lost ");
}

// The helper gives up after 8 s, so a line that is never found dead fails the limit of 7.
TEST_F(NetManagerTest, ADeadLineIsLostInSecondsAndASlowServerNever) {
    const auto secondsUntilLost = [this] {
        const auto begin = std::chrono::steady_clock::now();
        const auto passed = [begin] { return std::chrono::steady_clock::now() - begin; };
        while (events.empty() && passed() < 8s) manager.Update(10ms);
        return std::chrono::duration<double>(passed()).count();
    };
    for (const LinkKind kind : {LinkKind::Watched, LinkKind::Framed}) {
        connect(kind);
        peer.vanish();
        // Nothing watches this link, so only a message that stays unanswered can show that the
        // line is dead.
        if (kind == LinkKind::Framed) connection->SendData(frame(5));
        EXPECT_LT(secondsUntilLost(), 7);
        EXPECT_EQ(events, "lost ");
    }

    connect(LinkKind::Watched);
    // The peer's kernel acknowledges the bytes even though no one reads them, so the link must
    // outlast the full 8 s.
    connection->SendData(frame(5));  // which the server doesn't even read
    secondsUntilLost();
    EXPECT_EQ(events, "");
}

TEST_F(NetManagerTest, ARefusedConnectIsReportedOnce) {
    peer.refuse();
    // The number can be tried directly, while the name has to be looked up first; both ways must
    // end in a single report.
    for (const char* host : {"127.0.0.1", "localhost"}) {
        events.clear();
        connection = manager.GetFreeConnection(LinkKind::Framed);
        connection->Initialize(host, peer.port());
        EXPECT_TRUE(connection->NBConnectToServer());
        EXPECT_TRUE(stepUntil([&] { return !events.empty(); }));
        steps();
        EXPECT_EQ(events, "failed ");
        EXPECT_EQ(connection->GetStatus(), ConnStatus::Closed);
    }
}

TEST_F(NetManagerTest, WhereOnePortIsClosedAnotherMayBeOpen) {
    connect();
    const std::uint16_t open = peer.port(), closed = 1;
    // Changes only where the next attempt goes; the open link stays, and the list of ports is
    // emptied.
    connection->Initialize("127.0.0.1", closed);
    EXPECT_FALSE(connection->ChangePort()) << "it has no other";
    static_cast<CTCPConn&>(*connection).ports = {closed, open};
    // The closed port is struck off the list, which leaves one to choose from.
    EXPECT_TRUE(connection->ChangePort());
    EXPECT_EQ(connection->GetConnPort(), open);
    // The earlier link ends silently, so `events` holds only the new connect.
    EXPECT_TRUE(connection->NBConnectToServer());
    EXPECT_TRUE(stepUntil([&] { return events == "connected "; }));
    EXPECT_FALSE(connection->ChangePort()) << "one is left, and it stands there";
}

TEST_F(NetManagerTest, ANameIsLookedUpBesideTheGame) {
    connect(LinkKind::Framed, "localhost");
    EXPECT_EQ(connection->SendData(frame(5)), SendResult::Sent);
}

TEST_F(NetManagerTest, AStalledReaderGetsTheLastFrameAndClosingNeverWaits) {
    connect();
    // Nobody reads, so the buffers fill until a frame is refused; `taken` counts those accepted
    // before it.
    std::size_t taken = 0;
    while (connection->SendData(frame(30000)) == SendResult::Sent) ++taken;
    Bytes stream;
    EXPECT_TRUE(stepUntil([&] {
        const Bytes part = peer.read();
        stream.insert(stream.end(), part.begin(), part.end());
        // Each accepted frame must arrive in full and nothing of the refused one, so the total is
        // an exact multiple of 30000.
        return stream.size() >= taken * 30000;
    }));
    EXPECT_EQ(stream.size(), taken * 30000) << "a refused frame left in part";

    while (connection->SendData(frame(30000)) == SendResult::Sent) continue;
    // The buffers are full again, so Close has to give up on unsent bytes instead of waiting for
    // the reader.
    const auto begin = std::chrono::steady_clock::now();
    connection->Close();
    EXPECT_LT(std::chrono::steady_clock::now() - begin, 50ms);
    EXPECT_EQ(events, "released ");
}

TEST_F(NetManagerTest, DataHeldInAPauseComesInOrderButNeverToALaterLink) {
    connect();
    manager.Pause();
    for (char name : {'a', 'b', 'c'}) peer.write(frame(5, name));
    steps();
    EXPECT_TRUE(received.empty());
    manager.Restore();
    EXPECT_EQ(received, (Frames{frame(5, 'a'), frame(5, 'b'), frame(5, 'c')}));

    received.clear();
    manager.Pause();
    peer.write(frame(5, 'o'));
    steps();
    // The frame 'o' is still held under the old link's number, so Restore must drop it and deliver
    // only 'n'.
    reconnect();
    peer.write(frame(5, 'n'));
    steps();
    manager.Restore();
    EXPECT_EQ(received, Frames{frame(5, 'n')});
}

TEST_F(NetManagerTest, AListenerMayConnectAnewInsideAnEvent) {
    connect();
    // Replaces the link while its first frame is being delivered; 'b' and the hang-up then belong
    // to a link that is gone. The peer needn't accept the new one, as the listening socket's
    // backlog completes the connect.
    onData = [&] { connection->NBConnectToServer(); };
    peer.write(frame(5, 'a'));
    peer.write(frame(5, 'b'));
    peer.hangUp();
    EXPECT_TRUE(stepUntil([&] { return !events.empty(); }));
    steps();
    EXPECT_EQ(events, "connected ") << "the old link's end reached the new one";
    EXPECT_EQ(received, Frames{frame(5, 'a')}) << "the old link's data reached the new one";
}

TEST_F(NetManagerTest, TheLogTellsInTheEndWhatCameAndWent) {
    connect();
    connection->SendData(frame(5));
    peer.write(frame(7));
    EXPECT_TRUE(stepUntil([&] { return !received.empty(); }));
    std::string log;
    // Catches the lines that end() writes: 7 bytes came in and 5 went out, lengths included.
    hall::setLogSink([&](const hall::LogEntry& entry) { log += entry.text; });
    manager.end();
    // The sink refers to the local `log` and must not outlive it.
    hall::setLogSink({});
    EXPECT_THAT(log, testing::HasSubstr("connection 0\n收到的数据总和：7,发出的数据总和：5\n"));
}

TEST_F(NetManagerTest, FiveFramedLinksAndAnyNumberOfRawOnes) {
    std::vector<ConnectionPtr> taken;
    for (int i = 0; i < 5; ++i) EXPECT_TRUE(taken.emplace_back(manager.GetFreeConnection(LinkKind::Framed)));
    EXPECT_FALSE(manager.GetFreeConnection(LinkKind::Framed));
    EXPECT_TRUE(taken.emplace_back(manager.GetFreeConnection(LinkKind::Raw)));
    // Destroying the pointer gives its connection back, which makes room for the request below.
    taken.erase(taken.begin());
    EXPECT_TRUE(manager.GetFreeConnection(LinkKind::Framed));
}

}  // namespace
}  // namespace SorvGame
