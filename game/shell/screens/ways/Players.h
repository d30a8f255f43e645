// Other players: friends, invitations, profiles.
#pragma once

#include <cstdint>

#include "game/shell/screens/ScreenList.h"

namespace game {

// Numbers run on across the sections: 10 to 13 belong to ways/Mail.h, so a new screen here can't
// simply take the number after 9.
SCREEN_TYPE(UI_TYPE_RANK_LIST, 4)
SCREEN_TYPE(UI_TYPE_FRIEND, 5)
SCREEN_TYPE(UI_TYPE_FRIEND_ADD, 6)
SCREEN_TYPE(UI_TYPE_FRIEND_ADD_CONFIRM, 7)
SCREEN_TYPE(UI_TYPE_FRIEND_INVITE_NOTIFY, 8)
SCREEN_TYPE(UI_TYPE_FRIEND_INVITE_LIST, 9)
SCREEN_TYPE(UI_TYPE_PLAYER_CARD, 37)
SCREEN_TYPE(UI_TYPE_PLAYER_INFO, 106)

namespace ways {

inline constexpr Way<std::uint32_t> PlayerInfo{"PlayerInfoUILayer"};  // whose
inline constexpr Way<> Friends{"FriendUILayer"};
inline constexpr Way<> AddFriend{"FriendAddUILayer"};
// The same bare 32-bit type as PlayerInfo's: nothing in it tells which player is meant.
inline constexpr Way<std::uint32_t> AskForFriendship{"FriendAddConfirmUILayer"};  // whom
inline constexpr Way<> InviteFriends{"FriendInviteListUILayer"};
// Nothing is passed, so the opener can't pick an invitation.
inline constexpr Way<> Invitation{"FriendInviteNotifyUILayer"};  // the latest that waits

}  // namespace ways
}  // namespace game
