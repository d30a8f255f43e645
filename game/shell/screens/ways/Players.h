// Other players: friends, invitations, profiles.
#pragma once

#include <cstdint>

#include "game/shell/screens/ScreenList.h"

namespace game {

SCREEN_TYPE(UI_TYPE_RANK_LIST, 4)
SCREEN_TYPE(UI_TYPE_FRIEND, 5)
SCREEN_TYPE(UI_TYPE_FRIEND_ADD, 6)
SCREEN_TYPE(UI_TYPE_FRIEND_ADD_CONFIRM, 7)
SCREEN_TYPE(UI_TYPE_FRIEND_INVITE_NOTIFY, 8)
SCREEN_TYPE(UI_TYPE_FRIEND_INVITE_LIST, 9)
SCREEN_TYPE(UI_TYPE_PLAYER_CARD, 37)
SCREEN_TYPE(UI_TYPE_PLAYER_INFO, 106)

namespace ways {

inline constexpr Way<std::uint32_t> PlayerInfo{"PlayerInfoUILayer", "个人资料"};  // whose
inline constexpr Way<> Friends{"FriendUILayer", "好友"};
inline constexpr Way<> AddFriend{"FriendAddUILayer", "添加好友"};
inline constexpr Way<std::uint32_t> AskForFriendship{"FriendAddConfirmUILayer", "好友申请"};  // whom
inline constexpr Way<> InviteFriends{"FriendInviteListUILayer", "邀请好友"};
inline constexpr Way<> Invitation{"FriendInviteNotifyUILayer", "好友邀请"};  // the latest that waits

}  // namespace ways
}  // namespace game
