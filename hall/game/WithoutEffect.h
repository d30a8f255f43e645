// What may be asked between the game and its room, and has no effect.
#pragma once

#include <cstdint>

#include "hall/core/events/Event.h"
#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

class IGameMessageDispatcherEvent : public JBX::IEvent {};

struct DispatcherWithoutEffect : JBX::IEventProducerImpl<IGameMessageDispatcherEvent> {
    void ProcessGameExit(bool) {}                                // the game asks to stand up
    void ProcessKickPlayerFromGame(std::uint32_t /*player*/) {}  // only the room server throws somebody out
    // No server takes messages in a format of the room's own.
    void SendGameRoomMessageToServer(BytesView /*data*/, std::int16_t) {}
};

}  // namespace SorvGame
