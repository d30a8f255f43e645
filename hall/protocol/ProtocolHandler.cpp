#include "hall/protocol/ProtocolHandler.h"

#include "hall/log/Log.h"
#include "hall/protocol/MessageWatch.h"

namespace SorvGame {
namespace {

constexpr std::int16_t kDownload = 10401;  // takes as long as it takes; whoever asks for it keeps watch

}  // namespace

bool IProtocolHandler::receive(std::int16_t command, Receiver receiver) {
    return receivers_.emplace(command, std::move(receiver)).second;
}

void IProtocolHandler::ReceivePackage(const Message& message) {
    auto receiver = receivers_.find(message.head.shMsgID);
    if (receiver != receivers_.end()) receiver->second(message);
}

bool IProtocolHandler::send(const _tagMsgHead& head, const CEncodeHelper& body, Signature signature,
                            std::int32_t context) {
    return sendBody(head, body.isSpoilt() ? std::nullopt : std::optional<BytesView>(body.bytes()), signature,
                    context);
}

bool IProtocolHandler::sendBody(_tagMsgHead head, std::optional<BytesView> body, Signature signature,
                                std::int32_t context) {
    head.sequence = ++sequence_;
    hall::log(hall::LogLevel::Trace, "PROTOCOL",
              "start encode cmd: " + std::to_string(head.shMsgID) + ", type: " + std::to_string(head.type));
    if (!link_) return false;
    waitForReply(head.shMsgID, context);
    if (body) {
        const Message message{head, *body};
        if (link_->SendPackage(writeMessage(message), signature, kEncryptedBody, monitored(message))) {
            if (IsInCommandScope(head.shMsgID)) link_->tellQuestion();
            return true;
        }
    }
    hall::log(hall::LogLevel::Warning, "PROTOCOL",
              "request not sent: " + std::to_string(head.shMsgID) + (body ? "" : ", it doesn't fit"));
    noteUnsent(head.shMsgID);
    return false;
}

void IProtocolHandler::waitForReply(std::int16_t command, std::int32_t context) {
    if (command == kDownload) return;
    awaited_[command].once(kReplyTime, [this, command, context] {
        link_->tellTimeOut(command, context);
        replyIsMissing(command, context);
    });
}

void IProtocolHandler::stopWaiting(std::int16_t command) {
    awaited_.erase(command);
}

void IProtocolHandler::SetBaseProtocolHandler(IBaseProtocolHandler* link, hall::Subscription registration) {
    link_ = link;
    registration_ = std::move(registration);
    if (!link) awaited_.clear();
}

}  // namespace SorvGame
