/*
 * Keeps invitations in the order they came and shows them to the game through the proxy: type 6
 * carries an invitation, while 7 and 8 come with an empty block once the list has been cleared.
 */
#include "hall/game/FriendIviteMsg.h"

#include "hall/game/GameProxyImp.h"
#include "hall/game/OtherMsgBlock.h"

namespace SorvGame {
namespace {

constexpr std::size_t kMost = 50;
constexpr std::uint8_t kInvitation = 6;
constexpr std::int32_t kNoneLeft = 7, kServerChanged = 8;

}  // namespace

void FriendIviteMsg::PushInviteMsg(const _FriendIviteData& invitation) {
    // Dropping the oldest before the push keeps the list at 50: the 51st invitation pushes out the
    // first.
    if (invitations_.size() == kMost) invitations_.pop_front();
    invitations_.push_back(invitation);
    NotifyNextInviteMsg();
}

bool FriendIviteMsg::GetLastInviteMsg(_FriendIviteData& invitation) const {
    if (invitations_.empty()) return false;
    invitation = invitations_.back();
    return true;
}

void FriendIviteMsg::NotifyNextInviteMsg() const {
    if (!invitations_.empty()) NotifyFriendInviteToViewer(invitations_.back());
}

void FriendIviteMsg::NotifyFriendInviteToViewer(const _FriendIviteData& invitation, bool) const {
    proxy_.SendLirraMessageToGame(kInvitation, bytesOf(*blockOf(kInvitation, invitation)));
}

void FriendIviteMsg::PopInviteMsg() {
    // With two kept, the older one stays and the game hears nothing. With one or none the list is
    // reset, and the game gets type 7.
    if (invitations_.size() > 1) return invitations_.pop_back();
    ResetInviteMsg();
}

void FriendIviteMsg::ResetInviteMsg() {
    forget(kNoneLeft);
}

void FriendIviteMsg::SetSvrStutas(int /*status*/) {
    forget(kServerChanged);
}

void FriendIviteMsg::forget(std::int32_t why) {
    invitations_.clear();
    proxy_.SendLirraMessageToGame(why, bytesOf(*std::make_unique<OtherMsgBlock>()));
}

}  // namespace SorvGame
