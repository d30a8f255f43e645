/*
 * Tries FriendModel in two ways. FriendTest hands it records as if they had come from the server,
 * then looks at its lists, the tips and the invitations that were shown; there each answer is
 * handed in by the test itself. FriendsOnlineTest lets it talk to a local server, steps until the
 * answers are in, and moves the time of the server's people by hand. Both work on the one shared
 * FriendModel, so a test that needs it empty halfway through calls forgetPlayer.
 */
#include <gmock/gmock.h>

#include <numeric>

#include "clocks/TestClock.h"
#include "engine/loop/Ticker.h"
#include "game/bridge/account/QuickLogin.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/notices/Friends.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Tutorials.h"
#include "game/text/StringParser.h"
#include "localserver/Otherwise.h"
#include "sdk/IOrvoQuickLoginService.h"

namespace game {
namespace {

using AppStatusSvr::CNotifyEventPara;
using testing::ElementsAre;
using testing::IsEmpty;

constexpr std::uint32_t kMe = 10001, kHuang = 20001, kYan = 20002, kLei = 20004;
constexpr int kInvited = 14715;

struct FriendTest : ScreenTest {
    FriendTest() {
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        friends.Init();
        // In place of the invitation screen: notes who sent the newest invitation in the queue,
        // and opens a bare layer of the same type, so that isOpen can find it.
        addScreen(ways::Invitation, [this] {
            shown.push_back(friends.m_inviteQueue.back().dwSrcUin);
            return openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_FRIEND_INVITE_NOTIFY}) != nullptr;
        });
    }

    template <class Record>
    void come(TamboHallCallbackID<Record> id, std::type_identity_t<Record> record) {
        friends.OnCommandDataRecv({id, record});
    }
    void lists(std::vector<std::uint32_t> known, std::vector<std::uint32_t> applicants, int result = 0) {
        Murnel::CRspGetGameFriendPara lists{.iResult = result};
        lists.stGameUinList.set_UinList(known);
        lists.stRecvApplyList.set_UinList(applicants);
        come(SC_TAMBOHALL_GAME_FRIEND, lists);
    }
    // Room 1 has scene 10088, room 2 has 10089. Server 7 is the same as in answered(), because an
    // answer is matched to its invitation by inviter, server and room.
    void invite(std::uint32_t from, int room) {
        come(SC_TAMBOHALL_FRIEND_NOTIFY_EVENT,
             {.dwSrcUin = from, .iEvenID = kInvited, .iRoomID = room, .iSceneID = 10087 + room, .iSvrID = 7});
    }
    void answered(std::uint32_t inviter, int room, bool accepted, int result = 0) {
        come(SC_TAMBOHALL_FRIEND_GROUP_INVITE_CONFIRM,
             {.iResultID = result, .dwSrcUin = inviter, .iRoomID = room, .iSvrID = 7, .iOperID = accepted});
    }
    std::vector<std::uint32_t> taken() { return std::exchange(shown, {}); }

    FriendModel& friends = FriendModel::GetInstance();
    std::vector<std::uint32_t> shown;  // whose invitations
};

TEST_F(FriendTest, TellsOfWhatIsNew) {
    lists({1, 2}, {});
    EXPECT_FALSE(friends.m_bNewFriendRedPoint) << "these were friends before";
    lists({1, 2, 3}, {4});
    EXPECT_TRUE(friends.m_bNewFriendRedPoint && friends.m_bNewApplyRedPoint);

    friends.m_bNewFriendRedPoint = friends.m_bNewApplyRedPoint = false;
    lists({1}, {});
    lists({1, 2, 3, 4}, {5, 6}, 5);
    EXPECT_THAT(friends.m_gameFriends, ElementsAre(1)) << "a refusal brings no list";
    EXPECT_FALSE(friends.m_bNewFriendRedPoint || friends.m_bNewApplyRedPoint);

    PlayerModel::GetInstance().SetMyUin(10002);
    // After this the next list is a first one again, so 7 and 8 are not news to the new player.
    friends.forgetPlayer();
    EXPECT_THAT(friends.m_gameFriends, IsEmpty());
    lists({7, 8}, {});
    EXPECT_FALSE(friends.m_bNewFriendRedPoint);
}

TEST_F(FriendTest, ARefusalIsTold) {
    lists({1}, {4});
    // 24 is among the codes with a text of their own; 99 is not, so it gets the general text with
    // the number behind it.
    const std::pair<int, std::string> refusals[] = {{24, textOf("FriOperErrorTips24")},
                                                    {99, textOf("FriOperErrorTips") + "99"}};
    for (const auto& [result, words] : refusals) {
        come(SC_TAMBOHALL_OPER_GAME_FRIEND, {.iResult = result, .nOperType = 5});
        EXPECT_EQ(tip(), words);
        TipsLayer::RemoveTipsLayer(scene);
    }
    EXPECT_THAT(friends.m_recvApplyList, ElementsAre(4));
}

TEST_F(FriendTest, RecommendsSomeOfEachKind) {
    AppStatusSvr::CRspFriendRecommPara players{.iResult = 0, .iGamePlayerNum = 7, .iActivePlayerNum = 10};
    std::iota(std::begin(players.GamePlayerList), std::end(players.GamePlayerList), 1);
    std::iota(std::begin(players.ActivePlayerList), std::end(players.ActivePlayerList), 101);
    come(SC_TAMBOHALL_FRIEND_RECOMM, players);
    // Of the seven whom he has met, 1 to 5 are taken, which leaves five places for 101 to 105.
    // Then 1 goes to the front and 2 to 5 to the end.
    EXPECT_THAT(friends.m_recommList, ElementsAre(1, 101, 102, 103, 104, 105, 2, 3, 4, 5));
    come(SC_TAMBOHALL_FRIEND_RECOMM, {.iResult = 3});
    EXPECT_EQ(friends.m_recommList.size(), 10u);
}

TEST_F(FriendTest, WhoCanPlayComesFirst) {
    constexpr struct {
        std::uint32_t uin;
        int state, score, matchRank;
    } kPlayers[] = {{1, 0, 900, 5}, {2, 2, 100, 5}, {3, 1, 100, 9}, {4, 1, 500, 4}, {5, 3, 950, 5}};
    std::vector<std::uint32_t> uins;
    for (const auto& [uin, state, score, matchRank] : kPlayers) {
        PlayerOnlineInfo& player = PlayerModel::GetInstance().AddPlayerInfo(uin);
        player.iOnlineState = state;
        player.iFFQMilitaryRankScore = score;
        player.stMatchInfo.astMatchInfoData[0].iMatchCurrRank = matchRank;
        uins.push_back(uin);
    }
    // Online are 4 and 3, with scores 500 and 100; then comes 2, who plays; then 5 and 1, whose
    // states 3 and 0 share the last group, with 950 and 900.
    EXPECT_THAT(friends.GetSortedFriendList(uins), ElementsAre(4, 3, 2, 5, 1));
    TableSession::GetInstance().setCurGameSceneID(51087);  // matches; I have no rank
    // My rank counts as 0, so all are more than one away and the higher rank leads: 9 before 4.
    // Players 1 and 5 both have rank 5 and keep the order in which they were given.
    EXPECT_THAT(friends.GetSortedFriendList(uins), ElementsAre(3, 4, 2, 1, 5));
    uins.push_back(99);
    EXPECT_EQ(friends.GetSortedFriendList(uins), uins) << "nobody knows the last one";
}

TEST_F(FriendTest, GoesToTheFriendWhomHeAnswered) {
    invite(kHuang, 1);
    invite(kYan, 2);
    EXPECT_THAT(taken(), ElementsAre(kHuang, kYan));
    // The older invitation is answered while the newer one is shown, so the answer must find its
    // own, not the last.
    answered(kHuang, 1, true);
    EXPECT_EQ(friends.m_acceptedInvite.dwSrcUin, kHuang);
    EXPECT_EQ(TableSession::GetInstance().getCurGameSceneID(), 10088);
    EXPECT_THAT(taken(), IsEmpty());
}

TEST_F(FriendTest, TheNextInvitationWaitsForTheAnswer) {
    invite(kLei, 3);
    invite(kHuang, 1);
    invite(kYan, 2);
    taken();
    answered(30003, 2, true);  // who has not invited him
    EXPECT_EQ(friends.m_inviteQueue.size(), 3u);
    // An answer takes out its own invitation and brings up the newest of those left: after kYan
    // comes kHuang, then kLei. The error result further down does so too, but begins no group.
    answered(kYan, 2, false);
    EXPECT_THAT(taken(), ElementsAre(kHuang));
    answered(kHuang, 1, true, 1471502);
    EXPECT_THAT(taken(), ElementsAre(kLei));
    EXPECT_EQ(friends.m_groupMember.dwUin, 0u) << "the server has refused";
    friends.ForgetInvite(friends.m_inviteQueue[0]);
    friends.ShowNextInvite();
    EXPECT_FALSE(isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY));
    answered(kLei, 3, true);  // to an invitation that is gone
    EXPECT_EQ(friends.m_groupMember.dwUin, 0u);
}

TEST_F(FriendTest, WhoAsksAgainAsksOnce) {
    // A later invitation from the same player takes the place of his earlier one, so the last room
    // stands, yet each is shown.
    for (const int room : {1, 2, 3}) invite(kHuang, room);
    EXPECT_THAT(taken(), ElementsAre(kHuang, kHuang, kHuang));
    ASSERT_EQ(friends.m_inviteQueue.size(), 1u);
    EXPECT_EQ(friends.m_inviteQueue[0].iRoomID, 3);
}

TEST_F(FriendTest, HoweverOftenSomebodyInvitesHimHeCanAnswer) {
    using std::chrono::milliseconds;
    clocks::TestClock clock;
    // 199 invitations, 300 milliseconds apart, the last at 59.4 seconds: all fall within a minute
    // of the first, and only those at 0, 0.3 and 0.6 seconds are shown.
    for (int times = 0; times < 199; ++times) {
        invite(kHuang, 1);
        clock += milliseconds(300);
    }
    EXPECT_THAT(taken(), ElementsAre(kHuang, kHuang, kHuang));
    for (int times = 0; times < 3; ++times) invite(kYan, 2);
    EXPECT_THAT(taken(), ElementsAre(kYan, kYan, kYan)) << "each has his own count";
    // The loop ended at 59.7 seconds; 299 milliseconds more make 59.999, just short of a minute.
    // At 60 the first one drops out and makes room for one more. Those that were not shown do not
    // count, or there would be no room.
    clock += milliseconds(299);
    invite(kHuang, 1);
    EXPECT_THAT(taken(), IsEmpty());
    clock += milliseconds(1);
    invite(kHuang, 1);
    EXPECT_THAT(taken(), ElementsAre(kHuang)) << "a minute after his first one";

    // After another minute nobody's own count holds him back, so what stops the last two of the
    // twelve is the limit of 10.
    clock += std::chrono::minutes(1);
    for (std::uint32_t player = 1; player <= 12; ++player) invite(player, 1);
    EXPECT_EQ(taken().size(), 10u) << "of all together";
}

TEST_F(FriendTest, WhomHeWantsToPlayWithHeHearsAnew) {
    const auto answer = [this](bool accept) {
        friends.ReqFriendGroupInviteConfirm(friends.m_inviteQueue.back(), accept);
    };
    const struct {
        const char* what;
        std::function<void()> happens;
        bool hears;
    } cases[] = {
        {"accepts, and no answer comes", [&] { answer(true); }, true},
        {"accepts in vain", [&] { answer(true), answered(kHuang, 1, true, 1471502); }, true},
        {"meets him otherwise",
         [this] { come(SC_TAMBOHALL_GROUP_NOTIFY_EVENT, {.iEventID = 15801, .dwUin = kHuang}); }, true},
        {"refuses", [&] { answer(false), answered(kHuang, 1, false); }, false},
        {"accepts another one's", [&] { invite(kYan, 2), answer(true); }, false},
    };
    for (const auto& [what, happens, hears] : cases) {
        SCOPED_TRACE(what);
        friends.forgetPlayer();
        // Three invitations use up the count of kHuang. After the case has happened, four more
        // show whether it began anew: three are shown if so, none if not.
        for (int times = 0; times < 3; ++times) invite(kHuang, 1);
        happens();
        // A friend in the group would keep every invitation away, and the result would say nothing
        // about the count.
        friends.ClearGroupMemberInfo();
        taken();
        for (int times = 0; times < 4; ++times) invite(kHuang, 1);
        EXPECT_EQ(taken().size(), hears ? 3u : 0u);
    }
}

TEST_F(FriendTest, ALateAnswerTakesNobodyWhereHeNoLongerWantsToGo) {
    PlayerModel::GetInstance().AddPlayerInfo(kMe);
    invite(kHuang, 1);
    // Asking leaves the invitation in the queue, so both can be sent for the same one. The later
    // refusal holds when the answer to the acceptance arrives.
    for (const bool accept : {true, false})
        friends.ReqFriendGroupInviteConfirm(friends.m_inviteQueue[0], accept);
    answered(kHuang, 1, true);
    EXPECT_EQ(friends.m_groupMember.dwUin, 0u) << "he has refused since";
    answered(kHuang, 1, false);
    EXPECT_THAT(friends.m_inviteQueue, IsEmpty());

    invite(kHuang, 1);
    friends.ReqFriendGroupInviteConfirm(friends.m_inviteQueue[0], true);
    const Playing game(Play::Game);
    answered(kHuang, 1, true);
    EXPECT_EQ(friends.m_groupMember.dwUin, 0u) << "he plays";
}

TEST_F(FriendTest, IntoALockedRoomNobodyFollows) {
    PlayerModel::GetInstance().AddPlayerInfo(kMe).iLevel = 1;
    invite(kHuang, 1);
    answered(kHuang, 1, true);
    EXPECT_EQ(friends.m_groupMember.dwUin, 0u);
    taken();
    // The locked room must leave no mark of a group behind, or this invitation would be kept away.
    invite(kYan, 1);
    EXPECT_THAT(taken(), ElementsAre(kYan)) << "others can still invite him";
}

TEST_F(FriendTest, NobodyIsCalledAwayFromAGame) {
    for (const Play play : {Play::Game, Play::Tutorial}) {
        const Playing game(play);
        invite(kHuang, 1);
    }
    auto* flipTutorial = openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_FF_NEWBIE});
    invite(kHuang, 1);
    flipTutorial->Hide();
    friends.m_groupMember = {.dwUin = kYan};
    invite(kHuang, 1);
    EXPECT_THAT(taken(), IsEmpty());
    friends.ClearGroupMemberInfo();
    // Four invitations from kHuang were dropped before this one, more than the three a minute that
    // he may have shown. Dropped ones do not count, so this one still gets through.
    invite(kHuang, 1);
    EXPECT_THAT(taken(), ElementsAre(kHuang));
}

TEST_F(FriendTest, WhatWaitsWhenAGameBeginsIsForgotten) {
    invite(kHuang, 1);
    invite(kYan, 2);
    // Beginning to play closes the notice and empties the queue, so after the game the refusal to
    // kLei brings up neither of the older two.
    GameModel::GetInstance().SetGameState(GAME_STATE_PLAY);
    EXPECT_FALSE(isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY));
    GameModel::GetInstance().SetGameState(GAME_STATE_NONE);
    taken();
    invite(kLei, 3);
    answered(kLei, 3, false);
    EXPECT_THAT(taken(), ElementsAre(kLei)) << "the others have long stopped waiting";
}

TEST_F(FriendTest, AnInvitationFromOutsideLeadsToTheFriend) {
    QuickLogin::Renew();
    const auto inviter = [this] { return std::exchange(friends.m_acceptedInvite, {}).dwSrcUin; };
    const auto wake = [&] {
        NOrvo::_tagWakeupInfo info;
        info.Platform = OBase::OrvoPlatform::Lurvi;
        info.MessageExt = "20001x3x10088x7";
        NOrvo::IOrvoQuickLoginService::GetInstance().WakeUp(info);
        frames();
        return inviter();
    };
    {
        const Playing game(Play::Game);
        // Nothing happens during the game, but the invitation is not lost: FollowInvitation takes
        // it up afterwards, and once used it is gone.
        EXPECT_EQ(wake(), 0u);
    }
    friends.FollowInvitation();  // back home
    EXPECT_EQ(inviter(), kHuang);
    EXPECT_EQ(TableSession::GetInstance().getCurGameSceneID(), 10088);
    EXPECT_EQ(wake(), kHuang) << "anywhere else he goes at once";
    friends.FollowInvitation();
    EXPECT_EQ(inviter(), 0u) << "once";
}

TEST_F(FriendTest, FollowsTheGroupInTheRoom) {
    std::string told;
    engine::Ref ear;
    const auto hear = [&](const auto& notice, const char* word) {
        engine::notices().observe(&ear, notice, [&told, word] { told += word; });
    };
    hear(NOTIFY_FRIEND_GROUP_MEMBER_ENTER_ROOM, "come ");
    hear(NOTIFY_FRIEND_GROUP_MEMBER_READY, "ready ");
    hear(NOTIFY_FRIEND_GROUP_SHOW_MATCHING, "sit ");
    hear(NOTIFY_FRIEND_GROUP_MEMBER_LEAVE_ROOM, "gone ");
    const auto event = [this](int id) {
        come(SC_TAMBOHALL_GROUP_NOTIFY_EVENT, {.iEventID = id, .dwUin = kHuang});
        return friends.m_groupMember;
    };
    EXPECT_TRUE(event(15801).bInGroup);
    EXPECT_EQ(event(15803).dwUin, kHuang);
    EXPECT_TRUE(event(15854).bReady);
    come(SC_TAMBOHALL_GROUP_MEMBER_READY, {kMe});
    come(SC_TAMBOHALL_GROUP_READY, {.dwKey = 42});
    EXPECT_TRUE(friends.m_readyMember.bReady);
    EXPECT_EQ(friends.m_groupReady.dwKey, 42u);
    // With 15802 as with 15804 the friend is gone, and the player's own mark goes with him; it has
    // to be set anew for the next one.
    for (const int isGone : {15802, 15804}) {
        EXPECT_EQ(event(isGone).dwUin, 0u);
        EXPECT_FALSE(friends.m_readyMember.bReady) << "who comes next finds him waiting";
        event(15801);
        come(SC_TAMBOHALL_GROUP_MEMBER_READY, {kMe});
    }
    // 15801 and 15803 give one "come" between them. "ready" is told for either member, first the
    // friend and then the player. Each round of the loop adds "gone come ready".
    EXPECT_EQ(told, "come ready ready sit gone come ready gone come ready ");
}

// --- with the community server

struct FriendsOnlineTest : OnlineTest {
    // The order matters: the link to the community must be in use before anything is asked, and
    // the tests count on his own data and his three friends being there.
    FriendsOnlineTest() {
        PlayerModel::GetInstance().Init();
        friends.Init();
        logIn("lurvi-ming");
        EXPECT_TRUE(stepUntil([&] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));
        PlayerModel::GetInstance().SetMyUin(kMe);
        PlayerModel::GetInstance().ReqPersonalInfo(kMe);
        EXPECT_TRUE(stepUntil([&] { return PlayerModel::GetInstance().GetMyInfo(); }));
        friends.ReqGetGameFriend();
        EXPECT_TRUE(stepUntil([&] { return friends.m_gameFriends.size() == 3; }));
    }
    void pass(std::chrono::seconds seconds) { server.community.people.advance(seconds); }

    FriendModel& friends = FriendModel::GetInstance();
};

TEST_F(FriendsOnlineTest, MakesFriendsAndGivesThemCoins) {
    constexpr std::uint32_t kZha = 20006, kLei = 20004;
    EXPECT_EQ(friends.m_recvApplyNicks[0], "一起下棋，加个好友吧！");
    friends.ReqOperGameFriend(kZha, FriendOper::Apply, std::string(60, 'x'));
    ASSERT_TRUE(stepUntil([&] { return friends.IsInSendApplyList(kZha); }));
    pass(std::chrono::seconds(6));
    EXPECT_TRUE(stepUntil([&] {
        // What kZha does is news from another player, for which RspOperGameFriend waits one second
        // of the ticker. These steps of 0.1 let that second pass.
        engine::ticker().step(0.1f);
        return friends.IsMyGameFriend(kZha) && !friends.IsInSendApplyList(kZha);
    }));
    friends.ReqOperGameFriend(kLei, FriendOper::Accept);
    EXPECT_TRUE(stepUntil([&] { return friends.IsMyGameFriend(kLei); }));
    friends.ReqOperGameFriend(0, FriendOper::RejectAll);
    EXPECT_TRUE(stepUntil([&] { return friends.m_recvApplyList.empty(); }));

    EXPECT_FALSE(friends.CanSendCoin(kLei)) << "nobody knows whether he may";
    friends.getToFriendLimit();
    ASSERT_TRUE(stepUntil([&] { return friends.CanSendCoin(kLei); }));
    // The reply now names the giver. If OnPresentGiftToFriend went by it, kMe would be marked
    // instead of kLei, who could then be given coins again.
    localserver::amend<MailMsgPara::CRspPresentGiftToFriend>(
        server.community.frames, 24001,
        [](auto& answer) { answer.dwM_uiUin = PlayerModel::GetInstance().GetMyUin(); });
    server.community.frames.onReply = [](std::int16_t command, auto send) {
        if (command != 24002) send();
    };
    friends.sendCoin(kLei);
    EXPECT_TRUE(stepUntil([&] { return !friends.CanSendCoin(kLei); })) << "though the answer names the giver";
    EXPECT_TRUE(friends.CanSendCoin(kZha));
    EXPECT_THAT(server.refusals, IsEmpty());
}

TEST_F(FriendsOnlineTest, InvitesAndIsInvited) {
    // The lambda below reads the data of kHuang without looking for null, so he must be known
    // first.
    PlayerModel::GetInstance().AddPlayerInfo(kHuang);
    friends.ReqFriendGroupInvite(kHuang);
    ASSERT_TRUE(stepUntil([&] { return server.community.heard.back() == 14715; }));
    stepUntil([&, steps = 0]() mutable { return ++steps > 20; });
    pass(std::chrono::seconds(2));
    const auto answer = [](std::uint32_t uin) {
        return PlayerModel::GetInstance().GetPlayerInfo(uin)->iInviteAnswer;
    };
    EXPECT_TRUE(stepUntil([&] { return answer(kHuang) == 1; }));

    server.community.people.invite(kHuang, kMe);
    ASSERT_TRUE(stepUntil([&] { return !friends.m_inviteQueue.empty(); }));
    friends.ReqFriendGroupInviteConfirm(friends.m_inviteQueue.back(), true);
    EXPECT_TRUE(stepUntil([&] { return friends.m_acceptedInvite.dwSrcUin == kHuang; }));
}

}  // namespace
}  // namespace game
