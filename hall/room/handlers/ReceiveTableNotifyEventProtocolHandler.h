// Events at the table that a room server tells in a format of its own, beside those of the room.
#pragma once

#include <vector>

#include "hall/room/Room.h"

namespace SorvGame {

struct tagNotifyGameEventParam {
    struct Event {
        std::int32_t iValue = 0;
        BytesView data{};  // at most 10240 bytes
    };
    std::int16_t shLeadValue = 0;
    std::vector<Event> events{};  // at most 4
};

class CReceiveTableNotifyEventProtocolHandler final : public IProtocolHandler {
public:
    explicit CReceiveTableNotifyEventProtocolHandler(Room& room);

    using IProtocolHandler::IsInCommandScope;
    bool IsInCommandScope(const _tagMsgHead& head) const override;
};

}  // namespace SorvGame
