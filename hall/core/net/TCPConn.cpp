/*
 * Wraps one socket for the manager's pool and turns what happens to it into the manager's events.
 * Each Reset raises the link number, by which the manager tells stale data and events from those
 * of a later link.
 */
#include "hall/core/net/TCPConn.h"

#include <algorithm>
#include <random>

#include "hall/core/net/NetManagerImp.h"
#include "hall/log/Log.h"

namespace SorvGame {

void CTCPConn::Initialize(const std::string& host, std::uint16_t port) {
    host_ = host;
    port_ = port;
    ports.clear();
}

bool CTCPConn::ChangePort() {
    if (ports.size() < 2) return false;
    const auto current = std::ranges::find(ports, port_);
    // The port left behind is gone for good: from {1, 8000} at port 1 only 8000 remains, and the
    // next call returns false.
    if (current != ports.end()) ports.erase(current);
    static std::minstd_rand random{std::random_device{}()};
    port_ = ports[random() % ports.size()];
    hall::log(hall::LogLevel::Info, "NET", "Change Port to:" + std::to_string(port_));
    return true;
}

bool CTCPConn::NBConnectToServer() {
    Reset();
    socket_.connect(host_, port_, kind_);
    return !socket_.goOnConnecting();
}

void CTCPConn::goOnConnecting(short found) {
    // No value means there is nothing to report yet; 0 means connected.
    if (const auto error = socket_.goOnConnecting(found))
        manager_.CallConnConnected(*this, *error == 0, *error);
}

void CTCPConn::Close() {
    if (GetStatus() == ConnStatus::Closed) return;
    const auto closing = link_;
    manager_.CallReleaseConnEvent(*this);
    if (link_ == closing) Reset();  // unless a listener has connected anew
}

void CTCPConn::Abandon() {
    socket_.forgetUnsent();
    Close();
}

void CTCPConn::Reset() {
    ++link_;
    hasMore = false;
    socket_.close();
}

void CTCPConn::DoSimulatorDisconnect() {
    Close();
    manager_.CallDisConnectEvent(*this);
}

}  // namespace SorvGame
