// What the player says at a table goes to all who sit there, unless he has only just said something. Of what is heard there,
// the last of each seat is shown.
//
//     if (!talk_.say(text)) showTips(...);
//     talk_.show(seat, *bubble);
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "game/screens/chat/ChatPaoPaoLayer.h"

namespace game {

class TableTalk {
public:
    bool say(const std::string& text);
    void show(int seat, ChatPaoPaoLayer& bubble);

private:
    std::optional<std::uint64_t> last_;
    std::map<int, engine::Weak<ChatPaoPaoLayer>> shown_;  // by seat
};

}  // namespace game
