// A message: what hall and server tell each other in one package, told apart by its command.
#pragma once

#include <cstdint>
#include <optional>

#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

struct _tagMsgHead {
    std::int16_t shMsgID = 0;   // the command
    std::int16_t type = 0;      // 2 in what a server sends by itself, and in some requests
    std::int32_t sequence = 0;  // a reply repeats that of its request
    std::uint8_t firstByte = 0;
    std::uint8_t service = 0;  // which of the servers behind the link is meant
    std::int16_t firstWord = -1;
    std::int16_t secondWord = -1;  // to the room server: its number of the player

    bool isNotice() const { return type == 2; }  // of a message that has come: nobody has asked for it
};

struct Message {
    _tagMsgHead head;
    BytesView body = {};
};

Bytes writeMessage(const Message& message);
std::optional<Message> readMessage(BytesView bytes);  // none when the body is not as long as the head says

}  // namespace SorvGame
