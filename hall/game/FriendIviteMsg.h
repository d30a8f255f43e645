// The invitations that have come for the player, the newest last. The game hears of each one at once, and may ask for the
// newest again.
#pragma once

#include <deque>

#include "hall/community/messages/FriendIviteData.h"

namespace SorvGame {

class CGameProxyImp;

class FriendIviteMsg {
public:
    explicit FriendIviteMsg(const CGameProxyImp& proxy) : proxy_(proxy) {}

    void PushInviteMsg(const _FriendIviteData& invitation);  // the oldest goes when there are 50
    bool GetLastInviteMsg(_FriendIviteData& invitation) const;
    void NotifyNextInviteMsg() const;
    // Of this one, kept or not.
    void NotifyFriendInviteToViewer(const _FriendIviteData& invitation, bool = false) const;
    void PopInviteMsg();                // the newest. The game is told when it was the last one
    void ResetInviteMsg();              // all, and the game is told
    void SetSvrStutas(int /*status*/);  // all, because the server's state has changed: the game is told that

private:
    void forget(std::int32_t why);

    const CGameProxyImp& proxy_;
    std::deque<_FriendIviteData> invitations_;
};

}  // namespace SorvGame
