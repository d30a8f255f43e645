#include "hall/protocol/ProtocolHandler.h"

#include "hall/log/Log.h"
#include "hall/protocol/BaseProtocolHandlerImp.h"

namespace SorvGame {
namespace {

using namespace std::chrono_literals;

constexpr auto kReplyTime = 15s;
constexpr std::int16_t kDownload = 10401;  // takes as long as it takes; whoever asks for it keeps watch

}  // namespace

IProtocolHandler::~IProtocolHandler() {
    if (link_) link_->UnregisterProtocolHandler(*this);
}

bool IProtocolHandler::receive(std::int16_t command, Receiver receiver) {
    return receivers_.emplace(command, std::move(receiver)).second;
}

void IProtocolHandler::ReceivePackage(const Message& message) {
    auto receiver = receivers_.find(message.head.shMsgID);
    if (receiver != receivers_.end()) receiver->second(message);
}

bool IProtocolHandler::send(const _tagMsgHead& head, const CEncodeHelper& body, Signature signature) {
    return sendBody(head, body.isSpoilt() ? std::nullopt : std::optional<BytesView>(body.bytes()), signature);
}

bool IProtocolHandler::sendBody(_tagMsgHead head, std::optional<BytesView> body, Signature signature) {
    head.sequence = ++sequence_;
    if (!link_) return false;
    waitForReply(head.shMsgID);
    if (body && link_->SendPackage(writeMessage({head, *body}), signature)) return true;
    hall::log(hall::LogLevel::Warning, "PROTOCOL", "request not sent: " + std::to_string(head.shMsgID));
    return false;
}

void IProtocolHandler::waitForReply(std::int16_t command) {
    if (command == kDownload) return;
    replyTimers_.once(eumTimerReply + command, kReplyTime, [this, command] { replyIsMissing(command); });
}

void IProtocolHandler::stopWaiting(std::int16_t command) {
    replyTimers_.stop(eumTimerReply + command);
}

void IProtocolHandler::SetBaseProtocolHandler(CBaseProtocolHandlerImp* link) {
    link_ = link;
    if (!link) replyTimers_.stopAll();
}

}  // namespace SorvGame
