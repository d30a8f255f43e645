// Sends what the player says at the table. It comes back as a notice to everyone there, himself included.
#pragma once

#include "hall/room/Room.h"

namespace SorvGame {

class CTalkOnTableProtocolHandler final : public IProtocolHandler {
public:
    explicit CTalkOnTableProtocolHandler(Room& room) { room.link.RegisterProtocolHandler(*this); }

    bool TalkOnTable(std::int16_t firstWord, const BexoGameSvr::CRequestTalkOnTableBXG& talk) {
        return send({.shMsgID = 15821, .service = 3, .firstWord = firstWord, .secondWord = talk.nTalkID},
                    talk, Signature::Always);
    }
};

}  // namespace SorvGame
