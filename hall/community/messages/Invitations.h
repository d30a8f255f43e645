// The friends' invitations among what the message box sends by itself: push 11004.
#pragma once

#include <memory>
#include <vector>

#include "hall/community/messages/FriendIviteData.h"
#include "hall/platform/crypto/Bytes.h"

namespace SorvGame {

struct Invitations : std::vector<_FriendIviteData> {
    static std::unique_ptr<Invitations> read(BytesView body);
};

}  // namespace SorvGame
