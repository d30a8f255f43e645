/*
 * Owns the pool of TCP links and moves all of them forward from one thread. Update carries on
 * pending connects, polls the sockets that aren't closed, and steps those with an event or with
 * data left over from the last pass; received frames then go through deliver to the listeners, or
 * into a queue during a pause. Listeners may close or reopen a link in any callback, so the code
 * notes a link's number beforehand and compares it before going on with that connection.
 */
#include "hall/core/net/NetManagerImp.h"

#include <ctime>

#include "hall/log/Log.h"
#include "hall/platform/text/Gbk.h"

namespace SorvGame {
namespace {

constexpr int kFramedConnections = 5;

// What one link may take of a pass. There are two links in a game, and a frame has 33 ms.
constexpr auto kLinkTime = std::chrono::milliseconds(5);
// Checked after a frame is delivered, so a link can overshoot by one frame. Four of the largest
// make 131068 bytes, just under these 131072, and a fifth still goes out.
constexpr std::size_t kLinkBytes = 128 * 1024;

void logTraffic(const std::string& gbk) {
    hall::log(hall::LogLevel::Info, "NET", GBK_HELPER::GB2312ToUTF_8(gbk));
}

}  // namespace

void CNetManagerImp::end() {
    // By index, because a listener told of the closing may ask for another connection and so grow
    // the pool, which would invalidate iterators.
    for (std::size_t i = 0; i < pool_.size(); ++i) {
        pool_[i]->Close();
        pool_[i]->Reset();  // should a listener have connected anew
        CStatistics& traffic = pool_[i]->socket().traffic();
        traffic.Update(std::chrono::seconds(1), i);  // the sum knows whole seconds only
        hall::log(hall::LogLevel::Info, "NET", trafficOf(i));
        traffic.Reset();
    }
    // What was held back is dropped, not delivered, and the pause ends with it.
    held_.clear();
    paused_ = false;
}

std::string CNetManagerImp::trafficOf(std::size_t id) const {
    return "connection " + std::to_string(id) +
           GBK_HELPER::GB2312ToUTF_8(pool_[id]->socket().traffic().OutInfo());
}

void CNetManagerImp::TraceConnnect() const {
    for (std::size_t id = 0; id < pool_.size(); ++id) std::puts(trafficOf(id).c_str());
}

void CNetManagerImp::Update(std::chrono::microseconds wait) {
    // A handler that calls Update from inside a pass gets no nested one: that would overwrite the
    // lists and the frame buffer still in use here.
    if (updating_) return;
    updating_ = true;
    countTraffic();
    for (std::size_t i = 0; i < pool_.size(); ++i) pool_[i]->goOnConnecting(0);  // a name may have been found
    watchLinks();
    // What was left over may already be out of the kernel, where ppoll can't see it, so the pass
    // must not sleep.
    if (std::ranges::any_of(watched_, &Watched::hasMore)) wait = {};
    // For example, 1'500'000 µs become 1 s and 500'000'000 ns.
    const timespec timeout{.tv_sec = wait.count() / 1'000'000, .tv_nsec = wait.count() % 1'000'000 * 1000};
    ::ppoll(polled_.data(), polled_.size(), &timeout, nullptr);
    for (std::size_t i = 0; i < polled_.size(); ++i) {
        const auto& [connection, link, hasMore] = watched_[i];
        const short seen = polled_[i].revents;
        // A listener may have closed the link that was watched, and opened another.
        if ((seen || hasMore) && connection->link() == link) step(*connection, seen, hasMore);
    }
    updating_ = false;
}

void CNetManagerImp::countTraffic() {
    const auto elapsed =
        std::chrono::floor<std::chrono::milliseconds>(std::chrono::steady_clock::now() - counted_);
    // Moves on by whole milliseconds only, so the remainder counts next time: after 16.7 ms, 16
    // are counted and 0.7 stay.
    counted_ += elapsed;
    for (std::uint32_t id = 0; id < pool_.size(); ++id) {
        const std::string line = pool_[id]->socket().traffic().Update(elapsed, id);
        if (!line.empty()) logTraffic(line);
    }
}

void CNetManagerImp::watchLinks() {
    watched_.clear();
    polled_.clear();
    for (auto& connection : pool_) {
        const auto& socket = connection->socket();
        if (socket.status() == ConnStatus::Closed) continue;
        // The link number is the one of this moment; Update compares it before each step. Both
        // lists must grow together, since Update pairs them by index.
        watched_.push_back({connection.get(), connection->link(), connection->hasMore});
        polled_.push_back(socket.wanted());
    }
}

void CNetManagerImp::step(CTCPConn& connection, short seen, bool hasMore) {
    if (connection.GetStatus() == ConnStatus::Connecting) return connection.goOnConnecting(seen);
    if (seen & POLLOUT) connection.socket().flush();
    // Errors and hang-ups also lead to receive, since reading is what finds the link lost.
    if (hasMore || seen & ~POLLOUT) receive(connection);
}

// Takes the frames already buffered, reads when no whole one is left, and repeats until the socket
// has no more, the link is lost or the pass's share is used up. A loss found by reading ends the
// loop only after the frames buffered before it have gone out.
void CNetManagerImp::receive(CTCPConn& connection) {
    const auto link = connection.link();
    const auto end = std::chrono::steady_clock::now() + kLinkTime;
    std::size_t bytes = 0;
    connection.hasMore = false;
    auto read = CTCPSocket::Read::MoreWaits;
    while (true) {
        const auto length = connection.socket().takeFrame(frame_);
        // No value means that the stream can't be continued, such as an impossible length; 0 means
        // that no whole frame is there yet.
        if (!length) read = CTCPSocket::Read::Lost;
        if (length.value_or(0) == 0) {
            if (read != CTCPSocket::Read::MoreWaits) break;
            read = connection.socket().read();
            continue;
        }
        deliver(connection, std::span(frame_).first(*length));
        // The listener closed or replaced the link, so neither its remaining data nor its end may
        // touch this connection now.
        if (connection.link() != link) return;
        bytes += *length;
        connection.hasMore = bytes >= kLinkBytes || std::chrono::steady_clock::now() >= end;
        if (connection.hasMore) return;
    }
    if (read != CTCPSocket::Read::Lost) return;
    // Before the event, so that a listener can connect again inside it; a later Reset would close
    // the new link.
    connection.Reset();
    CallDisConnectEvent(connection);
}

// Held data has to be copied, since the next frame overwrites the buffer it lies in.
void CNetManagerImp::deliver(CTCPConn& connection, std::span<const std::uint8_t> data) {
    if (paused_)
        held_.push_back({&connection, connection.link(), {data.begin(), data.end()}});
    else
        FireEvent(&INetEvent::OnReceveData, connection, data);
}

void CNetManagerImp::Restore() {
    paused_ = false;
    // A listener may pause again in the middle; the rest then stays queued in order. Each entry
    // leaves the queue before it is delivered, so a handler may also empty the queue.
    while (!paused_ && !held_.empty()) {
        const Held next = std::move(held_.front());
        held_.pop_front();
        if (next.connection->link() == next.link) deliver(*next.connection, next.data);
    }
}

ConnectionPtr CNetManagerImp::GetFreeConnection(LinkKind kind) {
    auto isFree = [&](const auto& connection) { return connection->kind() == kind && !connection->isInUse; };
    auto found = std::ranges::find_if(pool_, isFree);
    if (found == pool_.end()) {
        const auto raw = std::ranges::count(pool_, LinkKind::Raw, &CTCPConn::kind);
        // Framed and watched links share the limit and raw ones don't count: with five in the
        // pool, one of them raw, there is room for one more.
        if (kind != LinkKind::Raw && std::ssize(pool_) - raw >= kFramedConnections) return nullptr;
        // Here `found` is the end, so the new one is appended and the others keep their ids.
        found = pool_.insert(found, std::make_unique<CTCPConn>(*this, kind));
    }
    (*found)->isInUse = true;
    return {found->get(), {this}};
}

void CNetManagerImp::ReleaseConnection(ITCPConnection& connection) {
    // Also changes the link number, so data still held for the former owner never reaches the
    // next.
    connection.Reset();
    connection.Initialize({}, 0);  // whoever gets it next has a server of his own
    static_cast<CTCPConn&>(connection).isInUse = false;
}

void CNetManagerImp::CallConnConnected(CTCPConn& connection, bool success, int error) {
    FireEvent(&INetEvent::OnConnConnected, connection, success, error);
}
void CNetManagerImp::CallDisConnectEvent(CTCPConn& connection) {
    FireEvent(&INetEvent::OnConnDisConnect, connection);
}
void CNetManagerImp::CallReleaseConnEvent(CTCPConn& connection) {
    FireEvent(&INetEvent::OnReleaseConn, connection);
}

}  // namespace SorvGame
