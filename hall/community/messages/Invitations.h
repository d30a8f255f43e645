// The friends' invitations among what the message box sends by itself: push 11004.
#pragma once

#include <memory>
#include <vector>

#include "hall/community/messages/FriendIviteData.h"
#include "hall/protocol/DecodeHelper.h"

namespace SorvGame {

struct Invitations : std::vector<_FriendIviteData> {
    static std::unique_ptr<Invitations> read(BytesView body);
};

// Reads over a parameter that leads to one of the service's own pages. False when another one stands there, or it is
// longer than 1,024 bytes.
bool DecodeMsgParaJumpID(CDecodeHelper& in, std::int16_t id);

}  // namespace SorvGame
