/*
 * Asks for a player's backgrounds and turns the reply into a tagBackgroundDetail for the
 * listeners. The flag isRequesting_ lets one request out at a time; a reply, a missing reply, a
 * failed send and forgetRequest each clear it.
 */
#include "hall/community/handlers/QueryBackgroundProtocolHandler.h"

#include "hall/protocol/DecodeHelper.h"

namespace SorvGame {
namespace {

constexpr std::uint16_t kMostItems = 32;

}  // namespace

CQueryBackgroundProtocolHandler::CQueryBackgroundProtocolHandler(const CTamboHallImp& hall) : hall_(hall) {
    receive(9907, [this](const Message& message) {
        // Cleared before the listeners hear of the reply, so that one of them can ask again from
        // within its callback.
        isRequesting_ = false;
        if (!message.body.empty()) read(message.body);
    });
}

bool CQueryBackgroundProtocolHandler::RequestBackground(std::uint32_t uin) {
    if (isRequesting_) return false;
    CEncodeHelper body;
    body.EncodeInt16(0);
    body.EncodeInt32(uin);
    body.EncodeInt16(hall_.GetGameID());
    return isRequesting_ = send({.shMsgID = 9907, .service = 99}, body);
}

void CQueryBackgroundProtocolHandler::replyIsMissing(std::int16_t command) {
    isRequesting_ = false;
    FireEvent(&IQueryBackgroundProtocolHandlerEvent::OnTimerOut, command, -1);
}

void CQueryBackgroundProtocolHandler::read(BytesView body) {
    CDecodeHelper in(body);
    in.Skip(2);
    tagBackgroundDetail detail;
    detail.unUin = in.DecodeInt32();
    detail.iValue = in.DecodeInt32();
    // Widened without a sign: a code sent as FFFF becomes 65535, and cannot be confused with the
    // -1 set below.
    int result = static_cast<std::uint16_t>(in.DecodeInt16());
    const std::uint16_t count = in.DecodeInt16();
    while (detail.items.size() < std::min(count, kMostItems)) {
        const tagBackgroundDetail::Item item{in.DecodeInt32(), in.DecodeInt32()};
        if (!in.isComplete()) break;
        detail.items.push_back(item);
    }
    // With 5 items announced and 3 there, listeners get those 3 and -1.
    if (!in.isComplete() && result == 0) result = -1;
    FireEvent(&IQueryBackgroundProtocolHandlerEvent::OnResponseBackground, result, detail);
}

}  // namespace SorvGame
