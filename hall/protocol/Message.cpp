#include "hall/protocol/Message.h"

#include "hall/protocol/DecodeHelper.h"
#include "hall/protocol/EncodeHelper.h"

namespace SorvGame {
namespace {

constexpr std::size_t kLengthWord = 2;  // counts itself

}  // namespace

Bytes writeMessage(const Message& message) {
    const _tagMsgHead& head = message.head;
    CEncodeHelper out;
    out.EncodeInt16(head.shMsgID);
    out.EncodeInt16(head.type);
    out.EncodeInt32(head.sequence);
    out.EncodeChar(head.firstByte);
    out.EncodeChar(head.service);
    out.EncodeInt16(head.firstWord);
    out.EncodeInt16(head.secondWord);
    out.EncodeInt16(kLengthWord + message.body.size());
    out.EncodeBuffer(message.body);
    return out.bytes();
}

std::optional<Message> readMessage(BytesView bytes) {
    CDecodeHelper in(bytes);
    _tagMsgHead head;
    head.shMsgID = in.DecodeInt16();
    head.type = in.DecodeInt16();
    head.sequence = in.DecodeInt32();
    head.firstByte = in.DecodeChar();
    head.service = in.DecodeChar();
    head.firstWord = in.DecodeInt16();
    head.secondWord = in.DecodeInt16();
    const std::size_t length = static_cast<std::uint16_t>(in.DecodeInt16());
    if (length < kLengthWord || length - kLengthWord > in.rest().size()) return std::nullopt;
    return Message{head, in.DecodeBuffer(length - kLengthWord)};
}

}  // namespace SorvGame
