/*
 * Turns notices with command 127 into lists of table events and tells them to the room's
 * listeners. The constructor registers the handler first and then its receiver, which decodes each
 * body with read and passes the result on at once.
 */
#include "hall/room/handlers/ReceiveTableNotifyEventProtocolHandler.h"

#include <algorithm>

#include "hall/protocol/DecodeHelper.h"

namespace SorvGame {
namespace {

constexpr std::int16_t kTableNotice = 127;
constexpr int kMostEvents = 4;
constexpr std::size_t kMostData = 10240;

// What a server has more than there is room for is read and dropped.
tagNotifyGameEventParam read(BytesView body) {
    CDecodeHelper in(body);
    tagNotifyGameEventParam notice{.shLeadValue = in.DecodeInt16()};
    // A count of 6 gives four rounds, and zero or a negative count gives none. When the body runs
    // short the loop ends, but the event begun by then stays in the list.
    for (int left = std::min<int>(in.DecodeInt16(), kMostEvents); left > 0 && in.isComplete(); --left) {
        auto& event = notice.events.emplace_back(in.DecodeInt32());
        // A negative length counts as 0. The full length is taken from the body before the cut to
        // 10240, so that the next event is read from its own beginning.
        const BytesView data = in.DecodeBuffer(std::max<int>(in.DecodeInt16(), 0));
        event.data = data.first(std::min(data.size(), kMostData));
    }
    return notice;
}

}  // namespace

CReceiveTableNotifyEventProtocolHandler::CReceiveTableNotifyEventProtocolHandler(Room& room) {
    room.link.RegisterProtocolHandler(*this);
    receive(kTableNotice, [&room](const Message& message) {
        room.tell(&IMainSvrProtocolManagerEvent::OnTableNotifyEvent, read(message.body));
    });
}

// The command alone isn't enough: a message with the number 127 that is no notice is not for this
// handler.
bool CReceiveTableNotifyEventProtocolHandler::IsInCommandScope(const _tagMsgHead& head) const {
    return head.isNotice() && IsInCommandScope(head.shMsgID);
}

}  // namespace SorvGame
