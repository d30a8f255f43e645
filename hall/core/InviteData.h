// The invitation to a group that started or woke the app. The game fills it; entering a room and sitting down
// carry it to the room server.
#pragma once

#include <cstdint>

namespace SorvGame {

struct _tagInviteData {
    std::uint32_t inviterUin = 0;  // sent with the room login
    bool invited = false;          // the room server took the login for an invited one
    std::uint32_t result = 0;      // why a group could not be entered: 13003 to 13006
    std::uint32_t inviter = 0;
    std::int32_t status = 0;
    std::uint32_t inviteKey = 0;  // sent with the request to sit down

    bool isPending = false;  // the player has not answered this one yet
    std::uint32_t pendingInviter = 0;
    std::uint32_t pendingValues[2]{};
    std::uint32_t pendingScene = 0;
};
static_assert(sizeof(_tagInviteData) == 44);  // hosts read it as it lies in memory

_tagInviteData& GetInviteData();

}  // namespace SorvGame
