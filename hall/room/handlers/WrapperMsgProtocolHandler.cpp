#include "hall/room/handlers/WrapperMsgProtocolHandler.h"

#include "hall/protocol/DecodeHelper.h"

namespace SorvGame {
namespace {

constexpr std::int16_t kWrapper = 15814;
constexpr std::int16_t kRoute = 7601;  // the gateway answers, before there are parcels

}  // namespace

CWrapperMsgProtocolHandler::CWrapperMsgProtocolHandler(Room& room) : room_(room) {
    room.link.RegisterProtocolHandler(*this);
    receive(kWrapper, [this](const Message& message) { unwrap(message.body); });
}

void CWrapperMsgProtocolHandler::unwrap(BytesView body) {
    CDecodeHelper in(body);
    for (int count = in.DecodeInt16(); count > 0; --count) {
        const std::int16_t length = in.DecodeInt16();
        if (length < 0) return;
        const BytesView inner = in.DecodeBuffer(length);
        if (!in.isComplete()) return;
        // One in another would let a few bytes call us as deep as they like.
        const std::int16_t command = CDecodeHelper(inner).DecodeInt16();
        if (command != kWrapper && command != kRoute)
            room_.link.ReceiveMessage(inner, CBaseProtocolHandlerImp::Receivers::First);
    }
}

}  // namespace SorvGame
