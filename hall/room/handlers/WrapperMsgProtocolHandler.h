// Opens the room server's parcels: one message that holds several. Each goes to the first handler that has its
// command.
#pragma once

#include "hall/room/Room.h"
#include "hall/room/WithoutEffect.h"

namespace SorvGame {

class CWrapperMsgProtocolHandler final : public IProtocolHandler, public WrapperWithoutEffect {
public:
    explicit CWrapperMsgProtocolHandler(Room& room);

private:
    void unwrap(BytesView body);

    Room& room_;
};

}  // namespace SorvGame
