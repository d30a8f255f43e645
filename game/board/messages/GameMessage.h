// What the table's messages need of the rest of the client: the way to the room server, and who is to hear what comes
// from there. game/models/room/GameModel.h has it. As it stands here, nothing is sent and nobody hears.
#pragma once

#include <span>

#include "game/board/messages/GameEvents.h"
#include "game/board/messages/WithoutEffect.h"

namespace game {

class GameMessage : public GameMessageWithoutEffect {
public:
    virtual ~GameMessage() = default;

    // To the room server
    virtual void SendGameMsg(std::span<const std::uint8_t> /*frame*/) {}
    virtual void requestReady() {}
    virtual void SendChatMsg(std::string_view /*text*/) {}

    virtual void heard(const GameEvent&) {}

    virtual DEAD_COUNTS deadCounts() const { return {}; }  // of the piece tracker
};

}  // namespace game
