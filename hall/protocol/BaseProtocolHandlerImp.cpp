#include "hall/protocol/BaseProtocolHandlerImp.h"

#include "hall/core/net/NetManagerImp.h"
#include "hall/log/Log.h"
#include "hall/protocol/MessageWatch.h"
#include "hall/protocol/Package.h"

namespace SorvGame {
namespace {

void note(const std::string& text) {
    hall::log(hall::LogLevel::Trace, "PROTOCOL", text);
}

// From the place of the call, so that a flood of one complaint silences no other.
void warn(const std::string& text, std::source_location where = std::source_location::current()) {
    hall::log(hall::LogLevel::Warning, "PROTOCOL", text, where);
}

}  // namespace

CBaseProtocolHandlerImp::CBaseProtocolHandlerImp(CTamboHallImp& hall, LinkKind kind, RandomSource random)
    : hall_(hall),
      player_(hall.part<CZankLoginInfoImp>()),
      connection_(hall.part<CNetManagerImp>().GetFreeConnection(kind)),
      crypt_(std::move(random)),
      network_(hall.part<CNetManagerImp>().AddEventHandler(this)),
      login_(hall.part<CZankLoginInfoImp>().AddEventHandler(this)) {}

void CBaseProtocolHandlerImp::Unitialize() {
    handlers_.firstToLast([](IProtocolHandler& handler) { handler.SetBaseProtocolHandler(nullptr, {}); });
    handlers_.clear();
    network_ = {};
    login_ = {};
    connection_ = nullptr;
}

bool CBaseProtocolHandlerImp::ConnectToServer(const std::string& host, std::uint16_t port) {
    Disconnect();
    if (!connection_) return false;
    connection_->Initialize(host, port);
    hasTarget_ = true;
    return connection_->NBConnectToServer();
}

void CBaseProtocolHandlerImp::ReConnect() {
    if (connection_ && hasTarget_ && !IsBaseProtocolValid()) connection_->NBConnectToServer();
}

void CBaseProtocolHandlerImp::Disconnect() {
    if (connection_) connection_->Close();
}

void CBaseProtocolHandlerImp::Abandon() {
    if (connection_) connection_->Abandon();
}

void CBaseProtocolHandlerImp::DoSimulatorDisconnect() {
    if (connection_) connection_->DoSimulatorDisconnect();
}

bool CBaseProtocolHandlerImp::IsBaseProtocolValid() const {
    return connection_ && connection_->GetStatus() == ConnStatus::Connected;
}

void CBaseProtocolHandlerImp::RegisterProtocolHandler(IProtocolHandler& handler) {
    handler.SetBaseProtocolHandler(this, handlers_.add(&handler));
}

bool CBaseProtocolHandlerImp::SendPackage(BytesView message, Signature signature, std::uint8_t dwFlag,
                                          const MonitorItem& item) {
    if (!key_) return false;
    _tagPackageHead head{.headField = headField_,
                         .sdialogID = dialogId(dwFlag & kKnownByLogin),
                         .uin = uin_,
                         .isEncrypted = (dwFlag & kEncryptedBody) != 0,
                         .otherFlags = dwFlag};
    if (head.sdialogID < 0 || signature == Signature::Always) head.signature = signature_;
    const Bytes body = head.isEncrypted ? crypt_.SymEnCrypt(message, *key_) : Bytes();
    const Bytes package = writePackage({head, head.isEncrypted ? body : message});
    if (!SendRaw(package)) return false;
    noteSent(message, item, package.size(), connection_->GetConnPort());
    return true;
}

bool CBaseProtocolHandlerImp::SendRaw(BytesView bytes) {
    const auto result = connection_ ? connection_->SendData(bytes) : SendResult::NotConnected;
    if (result != SendResult::Sent)
        warn("the link did not take it: result " + std::to_string(static_cast<int>(result)));
    return result == SendResult::Sent;
}

std::int16_t CBaseProtocolHandlerImp::dialogId(bool isKnownByLogin) const {
    if (headField_ >= 0 && !isKnownByLogin) return headField_ & 0x7FFF;
    switch (hall_.getLoginType()) {
        case LOGINTYPE_NONE:
            return -1;
        case LOGINTYPE_LURVI:
        case LOGINTYPE_ZANK:
        case LOGINTYPE_GUEST:
            return -3;
        case LOGINTYPE_ZANK_PC:
            return -4;
    }
    return 0;
}

void CBaseProtocolHandlerImp::OnConnConnected(ITCPConnection& connection, bool success, int error) {
    if (&connection == connection_.get())
        FireEvent(&IBaseProtocolHandlerEvent::OnConnConnected, success, error);
}
void CBaseProtocolHandlerImp::OnConnDisConnect(ITCPConnection& connection) {
    if (&connection == connection_.get()) FireEvent(&IBaseProtocolHandlerEvent::OnConnDisConnect);
}
void CBaseProtocolHandlerImp::OnReleaseConn(ITCPConnection& connection) {
    if (&connection == connection_.get()) FireEvent(&IBaseProtocolHandlerEvent::OnReleaseConn);
}

void CBaseProtocolHandlerImp::OnReceveData(ITCPConnection& connection, std::span<const std::uint8_t> frame) {
    if (&connection != connection_.get()) return;
    const auto package = readPackage(frame);
    if (!package) return warn("a package ends inside its head");
    // Some servers may send in the clear even here, where all that leaves is encrypted.
    if (!package->head.isEncrypted) return ReceiveMessage(package->body);
    const auto message = key_ ? crypt_.SymDeCrypt(package->body, *key_) : std::nullopt;
    if (!message) return warn("a package with another key");
    ReceiveMessage(*message);
}

void CBaseProtocolHandlerImp::ReceiveMessage(BytesView bytes, Receivers receivers) {
    const auto message = readMessage(bytes);
    if (!message) return warn("a message of another length than it says");
    const std::int16_t command = message->head.shMsgID;
    constexpr std::size_t kLengthWord = 2;  // counts itself
    note("received package cmd: " + std::to_string(command) +
         ", type: " + std::to_string(message->head.type) +
         ", BodyLen : " + std::to_string(message->body.size() + kLengthWord));
    noteReceived(bytes, *message);
    FireEvent(&IBaseProtocolHandlerEvent::OnMessage);
    // Whoever asked has his answer, whoever reads it.
    handlers_.firstToLast([&](IProtocolHandler& handler) { handler.stopWaiting(command); });
    bool isTaken = false;
    handlers_.firstToLast([&](IProtocolHandler& handler) {
        if (!handler.IsInCommandScope(message->head) || (isTaken && receivers == Receivers::First)) return;
        isTaken = true;
        handler.ReceivePackage(*message);
    });
}

void CBaseProtocolHandlerImp::OnAuthSuccess() {
    uin_ = player_.GetUIN();
    signature_ = player_.GetSignature();
    key_ = player_.GetCryptKey();
    if (key_ == CryptKey()) key_ = std::nullopt;  // the store's word for "no account"
}

}  // namespace SorvGame
