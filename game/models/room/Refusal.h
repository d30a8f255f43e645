// What the player reads when the room server won't have him: at the door, on his way to a seat, or before the game.
//
//     if (reply.dwResultID != 0) showRefusal(kNotSeated, reply.dwResultID, reply.stResult);
//
// Who has too few coins is offered some instead.
#pragma once

#include "game/shell/screens/MessageBoxUILayer.h"

namespace game {

// Keys of the texts for one step on the way into a game.
struct RefusalTexts {
    const char* known;            // goes before the text of the server's code, where that has one
    const char* other;            // takes a code that nobody knows
    const char* late = nullptr;   // no answer has come
    const char* alone = nullptr;  // there are no opponents for him
};
inline constexpr RefusalTexts kNotEntered{"ERR_ENTER_ROOM2", "ERR_ENTER_ROOM", "OnLeaveRoomTimeout"},
    kNotSeated{"ERR_SITDOWN", "SitDownFail", "ERR_SITDOWN_TIMEOUT", "mattchFailed"},
    kNotReady{"ERR_TABLE_READY2", "ERR_TABLE_READY"};

std::string refusalText(const RefusalTexts& texts, std::uint32_t result, std::string_view serverText);
void showRefusal(const RefusalTexts& texts, std::uint32_t result, std::string_view serverText,
                 MessageBoxUILayer::Answer answer = {});

// Somebody else has logged in with his account, and he is out. The owner is the table's screen.
void tellLoggedInElsewhere(engine::Ref* owner);

}  // namespace game
