#include "hall/core/net/TCPConn.h"

#include <netdb.h>

#include <algorithm>
#include <cerrno>
#include <random>

#include "hall/core/net/NetManagerImp.h"
#include "hall/log/Log.h"

namespace SorvGame {
namespace {

void note(const std::string& text) {
    hall::log(hall::LogLevel::Info, "NET", text);
}

std::string textOf(const sockaddr_storage& address) {
    char text[NI_MAXHOST]{};
    ::getnameinfo(reinterpret_cast<const sockaddr*>(&address), sizeof address, text, sizeof text, nullptr, 0,
                  NI_NUMERICHOST);
    return text;
}

}  // namespace

void CTCPConn::Initialize(const std::string& host, std::uint16_t port) {
    host_ = host;
    port_ = port;
    ports.clear();
}

bool CTCPConn::ChangePort() {
    if (ports.size() < 2) return false;
    const auto current = std::ranges::find(ports, port_);
    if (current != ports.end()) ports.erase(current);
    static std::minstd_rand random{std::random_device{}()};
    port_ = ports[random() % ports.size()];
    note("Change Port to:" + std::to_string(port_));
    return true;
}

bool CTCPConn::NBConnectToServer() {
    Reset();
    lookup_.start(host_, port_);
    lookingUp_ = true;
    auto addresses = lookup_.take();
    if (!addresses) return true;
    lookingUp_ = false;
    addresses_ = {addresses->rbegin(), addresses->rend()};
    return tryAddresses() != Attempt::Failed;
}

void CTCPConn::continueLookup() {
    if (!lookingUp_) return;
    auto addresses = lookup_.take();
    if (!addresses) return;
    lookingUp_ = false;
    error_ = EHOSTUNREACH;
    addresses_ = {addresses->rbegin(), addresses->rend()};
    report(tryAddresses());
}

void CTCPConn::continueConnect() {
    error_ = socket_.finishConnect();
    note((error_ ? "connect error, errno=" + std::to_string(error_) : "Connection Established Successfully") +
         " (" + host_ + ":" + std::to_string(port_) + ")");
    report(error_ ? tryAddresses() : Attempt::Connected);
}

CTCPConn::Attempt CTCPConn::tryAddresses() {
    socket_.close();
    while (!addresses_.empty()) {
        note("NBConnect. domain:" + host_ + " port:" + std::to_string(port_) +
             " ip:" + textOf(addresses_.back()));
        error_ = socket_.connect(addresses_.back(), kind_);
        addresses_.pop_back();
        if (!error_) return Attempt::UnderWay;
        note("connect error, errno=" + std::to_string(error_));
    }
    return Attempt::Failed;
}

void CTCPConn::report(Attempt attempt) {
    if (attempt != Attempt::UnderWay)
        manager_.CallConnConnected(*this, attempt == Attempt::Connected, error_);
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
    lookup_.cancel();
    lookingUp_ = false;
    addresses_.clear();
    error_ = 0;
    hasMore = false;
    socket_.close();
}

void CTCPConn::DoSimulatorDisconnect() {
    Close();
    manager_.CallDisConnectEvent(*this);
}

}  // namespace SorvGame
