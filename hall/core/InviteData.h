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

    bool m_bInvitePending = false;  // the four values below wait for the home screen
    std::uint32_t pendingInviterUin = 0;
    std::uint32_t pendingRoomId = 0;
    std::uint32_t pendingServerId = 0;
    std::uint32_t pendingSceneId = 0;
};

_tagInviteData& GetInviteData();

}  // namespace SorvGame
