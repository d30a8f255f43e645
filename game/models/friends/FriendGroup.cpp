// How two friends come to one table.
#include "clocks/Clocks.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/account/Invites.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/log/Log.h"
#include "game/models/LoginModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/room/TableScreen.h"
#include "game/models/sharing/Sharing.h"
#include "game/notices/Friends.h"
#include "game/playing/Playing.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/TipsLayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/text/StringParser.h"
#include "hall/core/InviteData.h"
#include "hall/core/TamboHall.h"
#include "hall/core/reconnect/MixGameRecon.h"

namespace game {
namespace {

using AppStatusSvr::CNotifyEventPara;

constexpr int kInvited = 14715, kAnswered = 14716;  // events of the community server
constexpr int kAgreed = 1;
// The first code of this family; ShowInviteError compares with it.
constexpr int kFirstError = 1471501;

Screen* findScreen(eUIType type) {
    return UIManager::GetInstance().GetUILayer(type);
}

// Where the player is, as the friend's game reads it when a messaging service opens it (QuickLogin.h).
std::string gameSite() {
    // Four numbers with an x between: the player, room, scene and server. Room and server are read
    // as signed 16 bits, so 65535 is written as -1. Without a hall the text is empty.
    const auto* hall = SorvGame::GetTamboHallInstance();
    if (!hall) return {};
    const auto& last = const_cast<SorvGame::CTamboHallImp*>(hall)->part<SorvGame::CMixGameRecon>();
    return std::to_string(hall->GetUIN()) + "x" + std::to_string(std::int16_t(last.GetSceneRoomID())) + "x" +
           std::to_string(last.GetSceneID()) + "x" + std::to_string(std::int16_t(last.GetServerID()));
}

}  // namespace

// --- the player invites

void FriendModel::ReqFriendGroupInvite(std::uint32_t friendUin) {
    // As long as his own info is missing, nothing is sent, and so no answer will come.
    if (const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo())
        request(CS_TAMBOHALL_FRIEND_GROUP_INVITE, {.dwUin = me->dwUin, .dwDstUin = friendUin});
}

void FriendModel::RspFriendGroupInvite(const AppStatusSvr::CRspGroupInvite& result) {
    if (result.iResultID == 0) return TipsLayer::showTips(textOf("GroupInviteSendTips"));
    ShowInviteError(result.iResultID, 1471512);
}

// Whether the code lies between kFirstError and the last one told is handed on with it. The end
// differs by caller: 1471509 is within the range after inviting, which ends at 1471512, but not
// after answering, where it ends at 1471505.
void FriendModel::ShowInviteError(int code, int lastTold) {
    ShowError("GroupInviteError", code, code >= kFirstError && code <= lastTold);
}

// Other events of the community server pass without effect.
void FriendModel::RspFriendNotifyEvent(const CNotifyEventPara& event) {
    if (event.iEvenID == kInvited) OnInvited(event);
    if (event.iEvenID == kAnswered) OnInviteAnswered(event.dwSrcUin, event.iEvenValue == kAgreed);
}

// The inviter's side. The friend may be unknown here: then no answer is noted, and the tip of a
// refusal goes without a name. Only a refusal posts the notice for the list.
void FriendModel::OnInviteAnswered(std::uint32_t uin, bool agreed) {
    PlayerOnlineInfo* player = PlayerModel::GetInstance().GetPlayerInfo(uin);
    if (player) player->iInviteAnswer = agreed;
    if (agreed) {
        AwaitGuest(uin);
        return TipsLayer::showTips(textOf("FriendInviteBeAccepted"));
    }
    TipsLayer::showTips((player ? player->strDisplayNick : "") + textOf("FriendInviteBeRejected"));
    engine::notices().post(NOTIFY_FRIEND_INVITE_LISTVIEW_UPDATE);
}

// Who has invited him meanwhile comes here now. Following that invitation, each would stand in the other's room.
void FriendModel::AwaitGuest(std::uint32_t uin) {
    // Outside a room the friend's own invitation stays in the queue. The dialog is renewed only if
    // one was really removed, so that another's isn't closed and opened for nothing.
    const bool isInRoom = findScreen(UI_TYPE_GAME_CONTROLLER) != nullptr;
    if (isInRoom &&
        std::erase_if(m_inviteQueue, [uin](const auto& invite) { return invite.dwSrcUin == uin; }))
        ShowNextInvite();
}

// --- he is invited

const char* FriendModel::WhyBusy() const {
    // The first reason that fits, or null when he is free. A group member counts from the moment
    // JoinFriend names him, before both are in the room. The words are only for the log; callers
    // ask whether there are any.
    const bool learns = isPlayed(Play::Tutorial) || findScreen(UI_TYPE_FF_NEWBIE);
    return m_groupMember.dwUin != 0         ? "in group!"
           : findScreen(UI_TYPE_GAME_MATCH) ? "matching!"
           : isPlayed(Play::Game)           ? "in game!"
           : learns                         ? "in the tutorial!"
                                            : nullptr;
}

// Each invitation takes the place of the last one. Without an end to them he could answer none.
bool FriendModel::MayInvite(std::uint32_t inviter) {
    // Invitations older than a minute are dropped first, then those left are counted, for this
    // inviter and for all. One turned away isn't noted, so trying again doesn't lengthen the wait:
    // after three at 0, 10 and 20 seconds, a fourth at 30 is refused, and one at 60 passes, as the
    // first has just expired.
    constexpr std::uint64_t kMinute = 60'000;
    constexpr std::size_t kMostOfOne = 3, kMost = 10;
    const std::uint64_t now = clocks::uptime();
    std::erase_if(m_heard, [now](const Heard& invite) { return now - invite.at >= kMinute; });
    const auto ofOne = std::size_t(std::ranges::count(m_heard, inviter, &Heard::inviter));
    if (ofOne >= kMostOfOne || m_heard.size() >= kMost) return false;
    m_heard.push_back({inviter, now});
    return true;
}

// Only invitations that he doesn't want count.
void FriendModel::HearAnew(std::uint32_t inviter) {
    // Happens when he accepts and when the friend enters the room; that inviter then starts from
    // nothing, while the others' counts stay.
    std::erase_if(m_heard, [inviter](const Heard& invite) { return invite.inviter == inviter; });
}

// Being busy is checked first, so what is turned away for that doesn't use up the inviter's share.
// The older invitation of the same player goes before the new one is added at the back: the queue
// holds at most one of each.
void FriendModel::OnInvited(const CNotifyEventPara& invite) {
    if (const char* reason = WhyBusy())
        return note("FriendModel::RspFriendNotifyEvent " + std::string(reason));
    if (!MayInvite(invite.dwSrcUin)) return note("FriendModel::RspFriendNotifyEvent too often!");
    std::erase_if(m_inviteQueue, [&](const auto& older) { return older.dwSrcUin == invite.dwSrcUin; });
    m_inviteQueue.push_back(invite);
    ShowNextInvite();
}

// Nobody waits for an answer as long as a game lasts.
void FriendModel::ForgetInvites() {
    // With the queue empty, the call below does no more than hide the dialog.
    m_inviteQueue.clear();
    ShowNextInvite();
}

// The dialog is hidden in any case, even when nothing follows. While he is busy the queue is kept,
// and a later call can show what is left in it.
void FriendModel::ShowNextInvite() {
    if (Screen* dialog = findScreen(UI_TYPE_FRIEND_INVITE_NOTIFY)) dialog->Hide();
    if (!m_inviteQueue.empty() && !WhyBusy()) openScreen(ways::Invitation);
}

// IsAnswering must be asked before the request goes out, or this answer would count as the one
// still open. The flag lets RspFriendGroupInviteConfirm drop an agreement that has been overtaken:
// if he accepted, that request is no longer open and he then refuses, the late yes no longer takes
// him away.
void FriendModel::ReqFriendGroupInviteConfirm(const CNotifyEventPara& invite, bool accept) {
    if (!IsAnswering()) m_hasRefused = !accept;
    if (accept) HearAnew(invite.dwSrcUin);
    if (const PlayerOnlineInfo* me = PlayerModel::GetInstance().GetMyInfo())
        request(CS_TAMBOHALL_FRIEND_GROUP_INVITE_CONFIRM, {.dwUin = me->dwUin,
                                                           .dwSrcUin = invite.dwSrcUin,
                                                           .iRoomID = invite.iRoomID,
                                                           .iSceneID = invite.iSceneID,
                                                           .iSvrID = invite.iSvrID,
                                                           .iOperID = accept});
}

bool FriendModel::IsAnswering() const {
    return isOpen({CS_TAMBOHALL_FRIEND_GROUP_INVITE_CONFIRM});
}

// The latest of that player into that room, or into any. A refusal may leave out whose it was: then it was the latest of all.
auto FriendModel::FindInvite(std::uint32_t inviter, std::int32_t server, std::int32_t room) {
    // Two points for an invitation of this player into this very room and server, one for the
    // player alone, none for somebody else's. An inviter of 0 fits everybody.
    const auto fit = [=](const CNotifyEventPara& invite) {
        if (inviter != 0 && invite.dwSrcUin != inviter) return 0;
        return invite.iRoomID == room && invite.iSvrID == server ? 2 : 1;
    };
    // With less_equal an equal score takes the place of the one found before, so the last of the
    // best is chosen: of 1, 2, 2, 1 it is the third.
    const auto best = std::ranges::max_element(m_inviteQueue, std::ranges::less_equal(), fit);
    // The end is tested before best is read, for an empty queue. A best score of 0 means that
    // nobody fits, and counts as not found.
    return best != m_inviteQueue.end() && fit(*best) > 0 ? best : m_inviteQueue.end();
}

// Does nothing if there is none. Unlike ForgetInvites it leaves the dialog alone.
void FriendModel::ForgetInvite(const CNotifyEventPara& invite) {
    const auto forgotten = FindInvite(invite.dwSrcUin, invite.iSvrID, invite.iRoomID);
    if (forgotten != m_inviteQueue.end()) m_inviteQueue.erase(forgotten);
}

// A failure and a refusal both make way for the next invitation; an agreement doesn't, since he is
// about to leave. An answer to which no invitation fits any more is dropped without a word, its
// error too.
void FriendModel::RspFriendGroupInviteConfirm(const AppStatusSvr::CRspOperGroupInvite& answer) {
    const bool hasFailed = answer.iResultID != 0;
    const bool isAgreed = !hasFailed && answer.iOperID == kAgreed;
    if (isAgreed && m_hasRefused) return;  // since: this one comes late
    const auto answered = FindInvite(answer.dwSrcUin, answer.iSvrID, answer.iRoomID);
    if (answered == m_inviteQueue.end()) return;
    // A copy, because erasing ends the life of what the iterator points to.
    const CNotifyEventPara invite = *answered;
    m_inviteQueue.erase(answered);

    if (!isAgreed) ShowNextInvite();
    if (hasFailed) return ShowInviteError(answer.iResultID, 1471505);
    m_acceptedInvite = invite;
    // Asked again here, since a match or a game may have begun between his answer and the
    // server's.
    if (isAgreed && !WhyBusy()) JoinFriend();
}

// The way in from outside, by an invitation that QuickLogin holds. It fills the same
// m_acceptedInvite as an answered one and joins directly, without a confirmation to the server or
// the question whether he is busy.
void FriendModel::FollowInvitation() {
    const auto invitation = QuickLogin::GetInstance().takeInvitation();
    if (!invitation) return;
    m_acceptedInvite = {.dwSrcUin = invitation->inviter,
                        .iRoomID = invitation->room,
                        .iSceneID = std::int32_t(invitation->scene),
                        .iSvrID = invitation->server};
    JoinFriend();
}

// Needs m_acceptedInvite to be set. Whether he can enter is settled before the friend is named as
// group member: named too early, he would count as busy after a failure and get no more
// invitations.
void FriendModel::JoinFriend() {
    if (Screen* dialog = findScreen(UI_TYPE_FRIEND_INVITE_NOTIFY)) dialog->Hide();
    if (!SelectFieldModel::GetInstance().CanEnterRoom(m_acceptedInvite.iSceneID)) return;
    m_groupMember = {.dwUin = m_acceptedInvite.dwSrcUin, .bInGroup = true};
    // Must be set before either way goes on, since GroupPlayerEnterRoom drops the friend without
    // it. At an open table he asks to leave first; otherwise he enters at once.
    m_isLeavingForFriend = true;
    if (openTable()) return GameModel::GetInstance().requestExitGame(false);
    GroupPlayerEnterRoom();
}

// Whoever was with him in a room that he has left otherwise stays there, or goes his own way.
void FriendModel::GroupPlayerEnterRoom() {
    // Reading the flag also resets it, so it is good for one entry. A further call without a new
    // JoinFriend clears the group instead.
    if (!std::exchange(m_isLeavingForFriend, false)) return ClearGroupMemberInfo();
    SelectFieldModel::GetInstance().ReqEnterGame(m_acceptedInvite.iSceneID, m_acceptedInvite.dwSrcUin);
}

// --- both are in the room

void FriendModel::RspGroupMemberReady(const TCMD_GROUP_MEMBER_READY& member) {
    // Kept apart from m_groupMember, which the IsReady event below fills; both post the same
    // notice.
    m_readyMember = {.dwUin = member.dwUin, .bInGroup = true, .bReady = true};
    engine::notices().post(NOTIFY_FRIEND_GROUP_MEMBER_READY);
}

void FriendModel::RspGroupReady(const BexoGameSvr::CNotifyGroupReadyPara& group) {
    // Stored before the notice, so that those who hear it can read the new group.
    m_groupReady = group;
    engine::notices().post(NOTIFY_FRIEND_GROUP_SHOW_MATCHING);
}

void FriendModel::RspGroupNotifyEvent(const BexoGameSvr::CNotifyGroupPlayerEventPara& event) {
    // An event with another number is written to the log and changes nothing.
    enum { HasCome = 15801, HasLeft = 15802, IsDropped = 15804, IsReady = 15854 };
    note("FriendModel::RspGroupNotifyEvent eventID=" + std::to_string(event.iEventID) +
         " uin=" + std::to_string(event.dwUin));
    auto& notices = engine::notices();
    switch (event.iEventID) {
        case HasCome:
            return TakeFriend(event.dwUin);
        case HasLeft:
        case IsDropped:
            return LoseFriend();
        case IsReady:
            m_groupMember = {.dwUin = event.dwUin, .bInGroup = true, .bReady = true};
            return notices.post(NOTIFY_FRIEND_GROUP_MEMBER_READY);
    }
}

// Whoever comes in isn't ready yet, so what was known of an earlier member's readiness goes. He
// may also invite again as if for the first time.
void FriendModel::TakeFriend(std::uint32_t uin) {
    HearAnew(uin);
    m_readyMember = {};
    m_groupMember = {.dwUin = uin, .bInGroup = true};
    engine::notices().post(NOTIFY_FRIEND_GROUP_MEMBER_ENTER_ROOM);
}

// Who has stood up is without the friend already, and may look for others by now.
void FriendModel::LoseFriend() {
    // Without a member there is only the tip: nothing is reset and no notice goes out.
    if (m_groupMember.dwUin == 0) return TipsLayer::showTips(textOf("GroupMemberLeave"));
    m_readyMember = m_groupMember = {};
    engine::notices().post(NOTIFY_FRIEND_GROUP_MEMBER_LEAVE_ROOM);
}

// Also calls off a change of rooms that is under way: with the flag gone, GroupPlayerEnterRoom no
// longer leads to the friend.
void FriendModel::ClearGroupMemberInfo() {
    note("FriendModel::ClearGroupMemberInfo");
    m_readyMember = m_groupMember = {};
    m_isLeavingForFriend = false;
    SorvGame::GetInviteData().inviterUin = 0;  // or a lost line would lead back to him
}

// --- by the messaging services

void FriendModel::SendPVPInviteToZank() {
    // Leaves before awaitAnswer, so that nothing waits for a letter that was never sent.
    if (!LoginModel::IsZankInstalled())
        return MessageBoxUILayer::ShowMessage({.text = textOf("zank_not_install"), .cancel = "取消"});
    Sharing::GetInstance().awaitAnswer(Letter::Invitation);
    // The place travels inside the link, as its gamedata.
    PLWSendInviteToZank(2, textOf("inviteFriendTitle"), textOf("GroupInviteFriendSummary"),
                        gameCentreLink("msg_pvp") + "&gamedata=" + gameSite(), gameCentrePicture());
    request(CS_TAMBOHALL_QUERY_TASK_LIST);
}

// Here the place is an argument of its own and not part of a link, and whether the app is
// installed isn't asked first.
void FriendModel::SendPVPInviteToLRV() {
    Sharing::GetInstance().awaitAnswer(Letter::Invitation);
    PLWSendInviteToLRV(textOf("inviteFriendTitle"), textOf("GroupInviteFriendSummary"), "MSG_heart_send",
                       gameIcon(), gameSite(), {});
    request(CS_TAMBOHALL_QUERY_TASK_LIST);
}

}  // namespace game
