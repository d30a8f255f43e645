// The player's friends, and the group in which he plays with one of them.
//
//     auto& friends = FriendModel::GetInstance();
//     friends.ReqGetGameFriend();                      // "NOTIFY_FRIEND_REDPOINT" when the lists have come
//     friends.ReqFriendGroupInvite(uin);               // come and play at my table
//     if (friends.m_groupMember.dwUin != 0) ...        // a friend plays along
//
// Two sorts of friends: those made in the game (`m_gameFriends`), and those whom he has at his messaging service
// (`GetRelationData`). What is known of each is in PlayerModel.
//
// A group begins when an invitation is accepted, and goes on in the room:
//
//     "NOTIFY_FRIEND_GROUP_MEMBER_ENTER_ROOM"   the friend has come into my room, or has gone ("..._LEAVE_ROOM")
//     "NOTIFY_FRIEND_GROUP_MEMBER_READY"        he is ready
//     "NOTIFY_FRIEND_GROUP_SHOW_MATCHING"       both are: sit down at table `m_groupReady.dwKey`
#pragma once

#include <deque>
#include <string>
#include <vector>

#include "game/models/NetModel.h"
#include "game/shell/screens/EmptyList.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/MailMsgPara.h"
#include "messages/community/Murnel.h"
#include "messages/room/BexoGameSvr.h"

namespace game {

struct TCMD_GROUP_MEMBER_READY;

struct FriendLists {
    std::vector<std::uint32_t> m_gameFriends, m_sentApplyList, m_recvApplyList;
    std::vector<std::string> m_recvApplyNicks;  // what each of `m_recvApplyList` has written
    bool m_hasRecomm = false;                   // an answer about the next ones has come
    std::vector<std::uint32_t> m_recommList;    // players whom he may like, in the order to show them
    bool m_bNewFriendRedPoint = false, m_bNewApplyRedPoint = false;  // until a screen has shown them
    MailMsgPara::CRspFetchGiftMailLimit m_giftLimit;                 // to whom he has sent coins today

protected:
    bool m_bFirstListPending = true;
};

struct GroupMemberInfo {
    std::uint32_t dwUin = 0;  // 0: nobody
    bool bInGroup = false;
    bool bReady = false;
};

// The table and the way into a room set the marks of both members as well.
struct FriendGroup {
    GroupMemberInfo m_readyMember;  // the player himself
    GroupMemberInfo m_groupMember;  // his friend
    BexoGameSvr::CNotifyGroupReadyPara m_groupReady;
    AppStatusSvr::CNotifyEventPara m_acceptedInvite;           // to whose room he is going, or has gone
    bool m_isLeavingForFriend = false;                         // the room that he is still in
    std::deque<AppStatusSvr::CNotifyEventPara> m_inviteQueue;  // that he has not answered, the newest last
    bool m_hasRefused = false;                                 // the one that he has answered last

protected:
    struct Heard {
        std::uint32_t inviter;
        std::uint64_t at;  // clocks::uptime
    };
    std::vector<Heard> m_heard;  // invitations of the last minute
};

enum class FriendOper : std::int16_t { Apply = 1, Accept = 2, Delete = 4, AcceptAll = 5, RejectAll = 6 };

class FriendModel : public NetModel<FriendModel>, public FriendLists, public FriendGroup {
public:
    FriendModel();
    ~FriendModel() override;
    void Init() override;
    void Update() override { ReqGetGameFriend(); }
    void forgetPlayer() override;

    // --- Friends, and who wants to be one
    bool IsMyGameFriend(std::uint32_t uin) const;  // of himself it is true
    bool IsInSendApplyList(std::uint32_t uin) const;
    std::vector<std::uint32_t> GetRelationData() const;
    std::vector<std::uint32_t> GetAllFriend() const;  // those whom he has found in the game as well
    int GetAllOnlineFriendNum() const;

    // Whether those made in the game, those at the messaging service, and players whom he may like are known.
    ListNews GetGameFriendNews() const;
    ListNews GetRelationNews() const;
    ListNews GetRecommNews() const;

    // Who is online first, then who plays; the stronger before the weaker. As it was while somebody is unknown.
    std::vector<std::uint32_t> GetSortedFriendList(std::vector<std::uint32_t> uins) const;

    void ReqGetGameFriend();
    void ReqFriendRecomm();
    void ReqOperGameFriend(std::uint32_t peerUin, FriendOper oper, std::string_view text = {});

    // --- Coins for friends
    bool CanSendCoin(std::uint32_t uin) const;  // once a day to each; never before the limits are known
    void getToFriendLimit();                    // "NOTIFY_GET_TO_FRIEND_LIMIT"
    void sendCoin(std::uint32_t uin);           // "NOTIFY_ON_SEND_COIN"

    // --- Playing together
    void ReqFriendGroupInvite(std::uint32_t friendUin);
    void ReqFriendGroupInviteConfirm(const AppStatusSvr::CNotifyEventPara& invite, bool accept);
    bool IsAnswering() const;                                         // one of them
    void ForgetInvite(const AppStatusSvr::CNotifyEventPara& invite);  // without an answer
    void ForgetInvites();                                             // he is about to play
    void ShowNextInvite();                                            // in place of the one that is shown
    void TakeFriend(std::uint32_t uin);  // who is in his room now, and plays along
    void LoseFriend();                   // who no longer does
    void ClearGroupMemberInfo();
    void GroupPlayerEnterRoom();  // on to the friend's room, if the player has left his own for it
    void FollowInvitation();      // if one by a messaging service has opened the app

    // To friends who are not in the game: by the messaging service that he came with.
    void SendPVPInviteToZank();
    void SendPVPInviteToLRV();

private:
    friend NetModel;
    static std::span<const Route> routes();
    void RspFriendRecomm(const AppStatusSvr::CRspFriendRecommPara& players);
    void RspGetGameFriend(const Murnel::CRspGetGameFriendPara& lists);
    void AskForNews();
    void RspOperGameFriend(const Murnel::CRspOperGameFriendPara& result);
    void OnNoOper(const Unanswered& operation);
    void OnNoGift(const Unanswered& gift);
    void RspFriendGroupInvite(const AppStatusSvr::CRspGroupInvite& result);
    void RspFriendGroupInviteConfirm(const AppStatusSvr::CRspOperGroupInvite& result);
    void RspFriendNotifyEvent(const AppStatusSvr::CNotifyEventPara& event);
    void RspGroupMemberReady(const TCMD_GROUP_MEMBER_READY& member);
    void RspGroupReady(const BexoGameSvr::CNotifyGroupReadyPara& group);
    void RspGroupNotifyEvent(const BexoGameSvr::CNotifyGroupPlayerEventPara& event);
    static void ShowError(const std::string& key, int code, bool hasText);
    static void ShowInviteError(int code, int lastTold);
    const char* WhyBusy() const;            // null: he can follow an invitation
    bool MayInvite(std::uint32_t inviter);  // once more, and that counts
    void HearAnew(std::uint32_t inviter);
    void OnInvited(const AppStatusSvr::CNotifyEventPara& invite);
    void OnInviteAnswered(std::uint32_t uin, bool agreed);
    void AwaitGuest(std::uint32_t uin);
    auto FindInvite(std::uint32_t inviter, std::int32_t server, std::int32_t room);
    void JoinFriend();
    void OnPresentGiftToFriend(const MailMsgPara::CRspPresentGiftToFriend& reply, const Answer& answer);
    void onGetToFriendLimit(const MailMsgPara::CRspFetchGiftMailLimit& limit);
};

}  // namespace game
