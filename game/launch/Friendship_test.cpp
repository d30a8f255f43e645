// How a stranger becomes a friend, and two of them come to one table.
#include <gmock/gmock.h>

#include "engine/media/Http.h"
#include "engine/media/Keyboard.h"
#include "game/board/model/ChessLogic.h"
#include "game/launch/LaunchedTest.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "game/text/StringParser.h"
#include "localserver/Otherwise.h"

namespace game {
namespace {

// Players whom the local server knows. kHuang and kYan can be met as friends; kLei and kMei have
// already asked him for friendship; kYing is still a stranger.
constexpr std::uint32_t kHuang = 20001, kYan = 20002, kLei = 20004, kMei = 20005, kYing = 20008;

// Declared here because the fixture's tests use it before it is defined. The default value may
// stand in one place only, and this is it.
void invite(std::uint32_t from, const localserver::Room& room, int value = 0);

struct FriendshipTest : LaunchedTest {
    FriendshipTest() { engine::files().addSearchPath("UI"); }
    // The text of the daily task whose button leads to the friends.
    static constexpr const char* kTask = "给1位好友赠送金币";
    localserver::People& people() { return server.community.people; }
    static engine::Node& find(eUIType screen, std::string_view widget) {
        return *UIManager::GetInstance().GetUILayer(screen)->find(widget);
    }
    // The first row that bears the player's name, or null. Lists name their players in differently
    // named widgets, so three are tried. Callers look the row up again at each use, since a list
    // may fill or change while they wait.
    static engine::Node* row(eUIType screen, std::string_view list, std::string_view player) {
        auto& rows = *engine::cast<engine::ListView>(&find(screen, list));
        for (int i = 0; i < rows.count(); ++i)
            for (const char* name : {"Txt_Name", "Txt_ReName", "Text_des"})
                if (engine::textOf(rows.item(i)->find(name)) == player) return rows.item(i);
        return nullptr;
    }
    static bool isAtTable() { return isOpen(UI_TYPE_GAME_CONTROLLER); }
    void goToFriends() {
        press(UI_TYPE_HOME, "ImageTaskClick");
        ASSERT_TRUE(live(5, [] { return row(UI_TYPE_TASK, "ListView_daily", kTask); }));
        engine::Node* task = row(UI_TYPE_TASK, "ListView_daily", kTask);
        // The task's button may lie below the visible part of the list, where a tap would miss it.
        // The frames after it let the rows take their new places.
        engine::cast<engine::ListView>(&find(UI_TYPE_TASK, "ListView_daily"))->jumpToBottom();
        frames();
        tap(*task->find("Button_goto"));
        seconds(0.6f);
        ASSERT_TRUE(isOpen(UI_TYPE_FRIEND));
    }
};

TEST_F(FriendshipTest, FromANumberToHisTable) {
    goToFriends();
    press(UI_TYPE_FRIEND, "Btn_AddFri");
    press(UI_TYPE_FRIEND_ADD, "Btn_ShowKB");
    // Types the number on the keys of the screen: 20008 presses Btn_KB2, three times Btn_KB0, then
    // Btn_KB8.
    for (const char digit : std::to_string(kYing)) press(UI_TYPE_FRIEND_ADD, std::string("Btn_KB") + digit);
    press(UI_TYPE_FRIEND_ADD, "Btn_Search");
    ASSERT_TRUE(live(5, [] { return find(UI_TYPE_FRIEND_ADD, "Btn_Bg").visible(); }));
    press(UI_TYPE_FRIEND_ADD, "Btn_ApplyFriend");
    press(UI_TYPE_FRIEND_ADD_CONFIRM, "txt_context");
    engine::keyboard().type("大营守卫你好昨天那局真精彩下次一起下棋吧");
    press(UI_TYPE_FRIEND_ADD_CONFIRM, "btn_send");
    const auto isSent = [](engine::Node* button) {
        return engine::textOf(button) == textOf("FriendApplyHaveSend");
    };
    EXPECT_TRUE(live(5, [&] { return isSent(&find(UI_TYPE_FRIEND_ADD, "Btn_ApplyFriend")); }));
    // Of the 20 characters typed, the first 17 arrive, which are 51 bytes in UTF-8. The cut falls
    // between two characters, so the text stays readable.
    EXPECT_EQ(people().applicationBy(uin(), kYing), "大营守卫你好昨天那局真精彩下次一起");

    // Closed and opened again: that he has applied must be remembered beyond the screen, and show
    // in the list of recommended players too.
    press(UI_TYPE_FRIEND_ADD, "Btn_Close");
    press(UI_TYPE_FRIEND, "Btn_AddFri");
    ASSERT_TRUE(live(5, [] { return row(UI_TYPE_FRIEND_ADD, "ListView_Re", "大营守卫"); }));
    EXPECT_TRUE(isSent(row(UI_TYPE_FRIEND_ADD, "ListView_Re", "大营守卫")->find("Btn_ReApplyFriend")));
    press(UI_TYPE_FRIEND_ADD, "Btn_Close");

    people().advance(std::chrono::seconds(6));  // he makes up his mind
    press(UI_TYPE_FRIEND, "Btn_GameFri");
    EXPECT_TRUE(live(5, [] { return row(UI_TYPE_FRIEND, "ListView_GameFri", "大营守卫"); }));

    // This invitation goes by way of the server, unlike those of the function invite below, so the
    // server can seat both of them.
    people().invite(kYing, uin());
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }));
    seconds(0.6f);
    press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree");
    ASSERT_TRUE(live(10, isAtTable));
    seconds(1);
    press(UI_TYPE_GAME_CONTROLLER, "BtnGroupPlayerReady");
    // Read from the server: ready in the client is not enough, they must really have got a table
    // there.
    ASSERT_TRUE(live(15, [this] { return me().table != nullptr; }));
    ASSERT_TRUE(me().companion);
    EXPECT_EQ(me().companion->uin, kYing);
    // On the whole way the client asked for nothing that the server had to turn down.
    EXPECT_THAT(server.refusals, testing::IsEmpty());
}

TEST_F(FriendshipTest, NobodyHasThatNumber) {
    openScreen(ways::AddFriend);
    seconds(0.6f);
    press(UI_TYPE_FRIEND_ADD, "Btn_ShowKB");
    // Enters 55555, a number that belongs to nobody.
    for (int i = 0; i < 5; ++i) press(UI_TYPE_FRIEND_ADD, "Btn_KB5");
    press(UI_TYPE_FRIEND_ADD, "Btn_Search");
    EXPECT_TRUE(live(5, [] { return tip() == textOf("FriendSearchError"); }));
    EXPECT_TRUE(find(UI_TYPE_FRIEND_ADD, "Txt_Recommend").visible());
}

TEST_F(FriendshipTest, ARefusedSearchHasFoundNobody) {
    // Changes how the local server answers, chosen by this text. He must read the same as when
    // there is no such player.
    otherwise(server, "a profile is refused as a whole");
    openScreen(ways::AddFriend);
    seconds(0.6f);
    press(UI_TYPE_FRIEND_ADD, "Btn_ShowKB");
    for (const char digit : std::to_string(kYing)) press(UI_TYPE_FRIEND_ADD, std::string("Btn_KB") + digit);
    press(UI_TYPE_FRIEND_ADD, "Btn_Search");
    EXPECT_TRUE(live(5, [] { return tip() == textOf("FriendSearchError"); }));
}

TEST_F(FriendshipTest, TellsWhatFriendsAreDoing) {
    for (const char* button : {"ImageMoreClick", "Button_friends"}) press(UI_TYPE_HOME, button);
    ASSERT_TRUE(isOpen(UI_TYPE_FRIEND));
    const std::string nineHoursAgo = "9" + textOf("FriendOfflineHour");
    for (const auto& [tab, list, who, state] :
         {std::tuple("Btn_ZankLRVFri", "ListView_ZankLRVFri", "小红", nineHoursAgo),
          {"Btn_GameFri", "ListView_GameFri", "棋坛小燕", textOf("FriendInGame")}}) {
        press(UI_TYPE_FRIEND, tab);
        // The row can be there before its state is known, so both are waited for together.
        EXPECT_TRUE(live(5, [&] {
            engine::Node* found = row(UI_TYPE_FRIEND, list, who);
            return found && engine::textOf(found->find("Txt_State")) == state;
        })) << who;
    }
}

TEST_F(FriendshipTest, ApplicationsAreAnsweredByTheirRows) {
    goToFriends();
    press(UI_TYPE_FRIEND, "Btn_Msg");
    ASSERT_TRUE(live(5, [] { return row(UI_TYPE_FRIEND, "ListView_Msg", "司令夫人"); }));
    tap(*row(UI_TYPE_FRIEND, "ListView_Msg", "司令夫人")->find("Btn_Accept"));
    const FriendModel& friends = FriendModel::GetInstance();
    EXPECT_TRUE(live(5, [&] { return friends.IsMyGameFriend(kMei); }));
    // The button of one row must answer that application alone; kLei's is still open.
    EXPECT_FALSE(friends.IsMyGameFriend(kLei));
    ASSERT_TRUE(live(5, [] { return !row(UI_TYPE_FRIEND, "ListView_Msg", "司令夫人"); }));

    press(UI_TYPE_FRIEND, "Btn_AllAccept");
    EXPECT_TRUE(live(5, [&] { return friends.IsMyGameFriend(kLei); }));
    // With the last application gone, the empty list says so, and there is nothing left to accept.
    EXPECT_TRUE(live(5, [] { return find(UI_TYPE_FRIEND, "Txt_NoMsg").visible(); }));
    EXPECT_FALSE(find(UI_TYPE_FRIEND, "Btn_AllAccept").visible());
}

TEST_F(FriendshipTest, ManyNoticesLeadToOneRoundOfQuestions) {
    constexpr std::int16_t kLists = 12799;
    constexpr std::uint32_t kFirst = 50001, kLast = 50020;
    const auto& applicants = FriendModel::GetInstance().m_recvApplyList;
    const auto rounds = [&] { return std::ranges::count(server.community.heard, kLists); };
    goToFriends();
    press(UI_TYPE_FRIEND, "Btn_Msg");
    wait(2);
    // Forgets what opening the screen has asked, so that only questions raised by the notices are
    // counted.
    server.community.heard.clear();
    // Twenty applications, 50001 to 50020, about 0.033 seconds apart: under a second in all.
    for (std::uint32_t player = kFirst; player <= kLast; ++player) {
        people().apply(player, uin(), "");
        wait(0.033f);
    }
    wait(2);
    EXPECT_EQ(rounds(), 1);
    ASSERT_FALSE(applicants.empty());
    // The single round has to come late enough to include the last applicant. Asking at the first
    // notice and then keeping silent would pass the count but fail here.
    EXPECT_EQ(applicants.back(), kLast);

    press(UI_TYPE_FRIEND, "Btn_AllReject");
    // The collecting of notices must not slow down his own deeds: 0.3 seconds is all that this may
    // take.
    EXPECT_TRUE(live(0.3f, [&] { return applicants.empty(); })) << "what he does himself is seen at once";
}

// Of whom he plays with he knows all that he may. His friends haven't sat down.
TEST_F(FriendshipTest, AtATableHeReadsHowHisFriendsPlay) {
    for (const char* button : {"button_siguo", "button_mingqi"}) press(UI_TYPE_HOME, button);
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, isAtTable));
    seconds(1);
    press(UI_TYPE_GAME_CONTROLLER, "Btn_InviteFriend");
    // Looked up at each call, because the list is filled while the test waits.
    const auto friendsRow = [] { return row(UI_TYPE_FRIEND_INVITE_LIST, "ListView_FriendList", "小红"); };
    ASSERT_TRUE(live(5, [&] {
        return friendsRow() && engine::textOf(friendsRow()->find("Txt_State")) == textOf("FriendOffline");
    })) << "though he has left the home screen before it had asked for them";
    EXPECT_TRUE(live(5, [] {
        auto* found = row(UI_TYPE_FRIEND_INVITE_LIST, "ListView_FriendList", "黄老将");
        return found && found->find("Btn_Invite")->visible();
    })) << "whom he knows from the game alone";
    engine::cast<engine::ListView>(&find(UI_TYPE_FRIEND_INVITE_LIST, "ListView_FriendList"))->jumpToBottom();
    frames();
    tap(*friendsRow()->find("Btn_bg"));
    ASSERT_TRUE(isOpen(UI_TYPE_PLAYER_INFO));
    // The number is in his profile, which may arrive after the screen has opened.
    EXPECT_TRUE(
        live(5, [] { return engine::textOf(&find(UI_TYPE_PLAYER_INFO, "TextTotalMatchNum")) == "42"; }));
    EXPECT_FALSE(find(UI_TYPE_PLAYER_INFO, "NodeOtherOpenInfo").visible());
    press(UI_TYPE_PLAYER_INFO, "BtnClose");
    press(UI_TYPE_FRIEND_INVITE_LIST, "Btn_Switch");

    press(UI_TYPE_GAME_CONTROLLER, "BtnStartGame");
    // A reference, not a copy: the seat is read only once the game is in play, and then holds the
    // opponent's number.
    const std::uint32_t& opponent = TableSession::GetInstance().m_adwSeatUin[0];
    ASSERT_TRUE(live(15, [&] { return ChessLogic::Singleton().m_gameState == GAME_STATE_PLAY; }));
    wait(1);
    // From here on only what the opponent's screen causes is heard. Opening it must not ask the
    // server for his profile.
    server.community.heard.clear();
    ASSERT_TRUE(openScreen(ways::PlayerInfo, opponent));
    wait(1);
    EXPECT_FALSE(server.community.hasHeard(16033));
}

TEST_F(FriendshipTest, HoweverManyFriendsHeHasTheLineStaysFree) {
    constexpr std::int16_t kProfile = 16033, kInvitation = 14715;
    // Set before the friends are loaded, so that no request for a picture escapes the record.
    engine::HttpTable& web = engine::recordHttp();
    otherwise(server, "he has 150 friends, whose pictures can't be had");
    // The server's change comes after the login, so the client has to ask for the list again to
    // learn of the 150.
    FriendModel::GetInstance().ReqGetGameFriend();
    for (const char* button : {"button_siguo", "button_mingqi"}) press(UI_TYPE_HOME, button);
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, isAtTable));
    seconds(1);
    // The count of profile questions below starts with the opening of the list.
    server.community.heard.clear();
    press(UI_TYPE_GAME_CONTROLLER, "Btn_InviteFriend");
    const auto last = [] { return row(UI_TYPE_FRIEND_INVITE_LIST, "ListView_FriendList", "棋友50150"); };
    // The last of the 150 must be there and ready to be invited within four seconds.
    ASSERT_TRUE(live(4, [&] { return last() && last()->find("Btn_Invite")->visible(); }));
    FriendModel::GetInstance().ReqFriendGroupInvite(kHuang);
    // Half a second only: if questions about 150 friends were queued before it, the invitation
    // would come too late.
    EXPECT_TRUE(live(0.5f, [this] { return server.community.hasHeard(kInvitation); }));
    EXPECT_LE(std::ranges::count(server.community.heard, kProfile), 5) << "lists tell of them all";

    wait(5);
    // The pictures fail, and five seconds are enough for repeated tries to show. Exactly 150 means
    // one request for each friend.
    EXPECT_EQ(std::ranges::count_if(web.sent,
                                    [](const auto& one) { return one.url.find("nobody") != one.url.npos; }),
              150)
        << "each picture is tried once";
}

TEST_F(FriendshipTest, ATableThatDoesNotLetHimGoKeepsNobodyFromAFriend) {
    constexpr std::int16_t kLogout = 15802;
    auto& frames = server.rooms.frames;
    // Wraps the handler that is there. It is copied into the new one before the assignment
    // replaces it; a reference would make the wrapper call itself without end. Requests to log out
    // vanish, others are answered as before.
    frames.onMessage = [answer = frames.onMessage](const localserver::FrameServer::Request& request) {
        if (request.message.head.shMsgID != kLogout) answer(request);
    };
    for (const char* button : {"button_siguo", "button_mingqi"}) press(UI_TYPE_HOME, button);
    press(UI_TYPE_SELECT_FIELD, "ImageItem");
    ASSERT_TRUE(live(5, isAtTable));
    seconds(1);
    people().invite(kHuang, uin());
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }));
    seconds(0.6f);
    press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree");
    // He has to reach his friend although the old room has not confirmed that he left.
    ASSERT_TRUE(live(5, [this] { return me().companion != nullptr; }));
    EXPECT_EQ(me().companion->uin, kHuang);
    EXPECT_TRUE(live(5, isAtTable));
}

TEST_F(FriendshipTest, WhomARoomPutsOutDoesNotFollowHisFriendBackByHimself) {
    constexpr std::int16_t kRemoved = 5, kLoggedInElsewhere = 3;
    // The second turn also shows that being put out leaves nothing behind that would block the
    // next invitation.
    for (const std::int16_t reason : {kRemoved, kLoggedInElsewhere}) {
        people().invite(kHuang, uin());
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); })) << "he is free to follow";
        seconds(0.6f);
        press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree");
        ASSERT_TRUE(live(10, isAtTable));
        wait(1);
        server.rooms.putOut(uin(), reason);
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_MESSAGE_BOX); }));
        // Time in which the client might go back on its own. The server must not have him in a
        // room at the end of it, and confirming the message must not lead him there either.
        wait(3);
        EXPECT_FALSE(me().room);
        press(UI_TYPE_MESSAGE_BOX, "Button_ok");
        EXPECT_FALSE(isAtTable());
    }
}

TEST_F(FriendshipTest, WithoutHisFriendHeStartsAlone) {
    constexpr std::int16_t kGroupEvent = 15856;
    constexpr std::int32_t kIsDropped = 15804;
    const auto shows = [](const char* button) { return find(UI_TYPE_GAME_CONTROLLER, button).visible(); };
    // Follows his friend to the table, where the button to be ready stands in for the one to
    // start. The screen is tested before the button, since the button can only be looked for on an
    // open screen.
    const auto follow = [&] {
        people().invite(kHuang, uin());
        ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }));
        seconds(0.6f);
        press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree");
        ASSERT_TRUE(live(10, [&] { return isAtTable() && shows("BtnGroupPlayerReady"); }));
        seconds(1);
    };
    follow();
    // The room reports that his friend has dropped out. The client must then let him start alone,
    // and say why.
    const BexoGameSvr::CNotifyGroupPlayerEventPara event{.iEventID = kIsDropped, .dwUin = kHuang};
    server.rooms.tell(uin(), kGroupEvent, *gemlo_pdx::packRequest(event));
    EXPECT_TRUE(live(5, [&] { return shows("BtnStartGame") && tip() == textOf("GroupMemberLeave"); }));

    // The second way to learn it: no notice comes, and only the refusal of his being ready shows
    // that the friend is gone.
    otherwise(server, "the room has lost his friend, and refuses to have them ready");
    follow();
    press(UI_TYPE_GAME_CONTROLLER, "BtnGroupPlayerReady");
    EXPECT_TRUE(live(5, [&] { return shows("BtnStartGame"); }));
}

// He has another screen open meanwhile, and can do the same again.
TEST_F(FriendshipTest, WhateverBecomesOfHisWishHeReadsIt) {
    FriendModel& friends = FriendModel::GetInstance();
    // What he wants, the command that answers it, and the call. Several share 12798, so the text
    // tells them apart in a failure.
    const struct {
        const char* what;
        std::int16_t command;
        std::function<void()> act;
    } kDeeds[] = {
        {"asks for friendship", 12798, [&] { friends.ReqOperGameFriend(kYing, FriendOper::Apply); }},
        {"accepts", 12798, [&] { friends.ReqOperGameFriend(kLei, FriendOper::Accept); }},
        {"accepts nobody", 12798, [&] { friends.ReqOperGameFriend(0, FriendOper::RejectAll); }},
        {"ends a friendship", 12798, [&] { friends.ReqOperGameFriend(kYan, FriendOper::Delete); }},
        {"gives coins", 24001, [&] { friends.sendCoin(kHuang); }},
        {"invites", 14715, [&] { friends.ReqFriendGroupInvite(kHuang); }},
        {"answers", 14716, [&] { friends.ReqFriendGroupInviteConfirm({.dwSrcUin = kHuang}, true); }},
    };
    // A message box counts before a tip, as either may bring him the words.
    const auto told = [] {
        Screen* box = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        return box ? engine::textOf(box->find("Text_tips")) : tip();
    };
    const auto reads = [&](const std::function<void()>& act) {
        // Takes away an older tip first, or its words would pass for those of this deed.
        TipsLayer::RemoveTipsLayer(engine::stage().scene());
        act();
        // Ends at the first words. If there are none in 17 seconds, the empty text is returned and
        // fails the check of the caller.
        live(17, [&] { return !told().empty(); });
        const std::string words = told();
        UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);
        return words;
    };
    auto& frames = server.community.frames;
    for (const auto& [what, command, act] : kDeeds) {
        SCOPED_TRACE(what);
        std::function<void()> late;
        // Keeps the answer in place of sending it, so that the deed runs into its time-out while
        // the server has already done its part.
        frames.onReply = [&, lost = command](std::int16_t answered, auto send) {
            answered == lost ? void(late = send) : send();
        };
        press(UI_TYPE_HOME, "ImageTaskClick");
        EXPECT_EQ(reads(act), textOf("NetTimeOut"));
        frames.onReply = nullptr;
        // Proves that the request got as far as an answer. Otherwise the time-out would have
        // another cause, and there would be nothing to send late.
        ASSERT_TRUE(late);
        late();
        wait(1);
        UIManager::GetInstance().Close(UI_TYPE_TASK);
    }
    // The deeds of the first pass have left their traces in the model; the second pass starts
    // without them.
    friends.forgetPlayer();
    otherwise(server, "whatever he wants of friends is refused");
    for (const auto& [what, command, act] : kDeeds) {
        // Puts a fresh invitation before each deed, so that the one who answers has something to
        // answer.
        invite(kHuang, *server.world.findRoom(7, 3));
        const std::string words = reads(act);
        // A refusal must be told in words of its own. Silence fails, and so does the time-out, for
        // the server did answer.
        EXPECT_FALSE(words.empty() || words == textOf("NetTimeOut")) << what << ": " << words;
    }
}

// Hands the model the notice of an invitation directly, as if it had come over the line. The
// server itself knows nothing of it. The room says where the friend sits, and `value` goes along
// as the event's value.
void invite(std::uint32_t from, const localserver::Room& room, int value) {
    AppStatusSvr::CNotifyEventPara event{.dwSrcUin = from,
                                         .iEvenID = 14715,
                                         .iEvenValue = value,
                                         .iRoomID = room.room,
                                         .iSceneID = std::int32_t(room.scene),
                                         .iSvrID = room.server};
    FriendModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_FRIEND_NOTIFY_EVENT, event});
}

TEST_F(FriendshipTest, ASecondTapIsNoAnswerToTheOtherInvitation) {
    const auto& waiting = FriendModel::GetInstance().m_inviteQueue;
    invite(kHuang, *server.world.findRoom(7, 3));
    invite(kYan, *server.world.findRoom(7, 1));
    seconds(0.6f);
    for (const char* button : {"Btn_Reject", "Btn_Agree"}) {
        // The place is taken once and then tapped four times. After the first tap the other
        // invitation may already lie under the finger, which is just the case to be tested.
        const engine::Vec2 place =
            middle(*UIManager::GetInstance().GetUILayer(UI_TYPE_FRIEND_INVITE_NOTIFY)->find(button));
        const std::size_t before = waiting.size();
        for (int taps = 0; taps < 4; ++taps) tap(place), wait(0.05f);
        ASSERT_TRUE(live(5, [&] { return waiting.size() < before; }));
        wait(1);
        // One invitation less, not two, for four taps within a fifth of a second: from 2 to 1
        // after the refusal, then from 1 to 0.
        EXPECT_EQ(waiting.size(), before - 1);
        // After the refusal the other invitation must still be open; after the consent nothing is.
        EXPECT_EQ(isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY), before == 2);
    }
    EXPECT_TRUE(live(5, [this] { return me().companion != nullptr; }));
    // kYan came last and was shown first, so the refusal met him and the consent kHuang.
    EXPECT_EQ(FriendModel::GetInstance().m_acceptedInvite.dwSrcUin, kHuang);
}

TEST_F(FriendshipTest, WhoIsInvitedWithoutEndCanStillAnswer) {
    const auto reads = [this](float time) {
        // An invitation about three times a second for as long as `time` says.
        for (; time > 0; time -= 0.3f) people().invite(kHuang, uin()), wait(0.3f);
    };
    reads(1.5f);
    press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Reject");
    reads(5);
    // Five more seconds of invitations after his refusal must not bring the screen back, or he
    // could do nothing else.
    EXPECT_FALSE(isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY));
}

TEST_F(FriendshipTest, WhoIsInvitedOnHisWayIntoARoomIsAskedThere) {
    for (const char* button : {"button_siguo", "button_mingqi"}) press(UI_TYPE_HOME, button);
    // The invitation arrives first and the way into another room starts right after it, so the
    // table opens while it is unanswered.
    invite(kHuang, *server.world.findRoom(7, 3));
    SelectFieldModel::GetInstance().ReqEnterGame(server.world.findRoom(7, 1)->scene);
    ASSERT_TRUE(live(5, isAtTable));
    seconds(0.6f);
    // Found on the screen of the table: the invitation has outlived the change of screens.
    press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree");
    EXPECT_TRUE(live(5, [this] { return me().companion != nullptr; }));
}

TEST_F(FriendshipTest, IntoARoomThatIsStillLockedHeCannotFollow) {
    // Changed in the client's record alone. The server would still let him in, so the refusal has
    // to be the client's own.
    PlayerModel::GetInstance().AddPlayerInfo(uin()).iLevel = 1;
    people().invite(kHuang, uin());
    ASSERT_TRUE(live(5, [] { return isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY); }));
    seconds(0.6f);
    press(UI_TYPE_FRIEND_INVITE_NOTIFY, "Btn_Agree");
    // Read without waiting, since the client decides this without asking the server.
    EXPECT_EQ(tip(), "3" + textOf("PlayerTypeLimitTip"));
    EXPECT_FALSE(FriendModel::GetInstance().IsAnswering()) << "he stays where he is";
}

// Whichever is shown is the one that he answers. The latest is shown first.
TEST_F(FriendshipTest, TwoInvitations) {
    constexpr int kTooFewCoins = 1471506;
    // The buttons in the order of his touches, whom he ends up with (0 for nobody), and the value
    // that each invitation brings. kHuang invites first and kYan second, so Close and then Agree
    // means kHuang.
    const struct {
        std::vector<const char*> presses;
        std::uint32_t joined;
        int huangsValue = 0, yansValue = 0;
    } cases[] = {
        {{"Btn_Agree"}, kYan},
        {{"Btn_Close", "Btn_Agree"}, kHuang},
        {{"Btn_Reject", "Btn_Agree"}, kHuang},
        {{"Btn_Close", "Btn_Close"}, 0},
        {{"Btn_Close", "Btn_Reject"}, 0},
        {{"Btn_Reject", "Btn_Close"}, 0},
        {{"Btn_Reject", "Btn_Reject"}, 0},
        {{"Btn_Agree"}, kYan, kTooFewCoins, 0},
        {{"Btn_Close", "Btn_Agree"}, kHuang, 0, kTooFewCoins},
        {{"Btn_Close", "Btn_Agree"}, 0, kTooFewCoins, 0},
    };
    FriendModel& friends = FriendModel::GetInstance();
    for (const auto& [presses, joined, huangsValue, yansValue] : cases) {
        SCOPED_TRACE(testing::PrintToString(presses) + std::to_string(joined));
        friends.forgetPlayer();  // with how often he was invited before
        const localserver::Room &huangs = *server.world.findRoom(7, 3), &yans = *server.world.findRoom(7, 1);
        invite(kHuang, huangs, huangsValue);
        invite(kYan, yans, yansValue);
        seconds(0.6f);
        // Counts along with the queue. Each press must take exactly one turn: from 2 to 1, and
        // with a second press to 0.
        std::size_t waiting = 2;
        for (const char* button : presses) {
            press(UI_TYPE_FRIEND_INVITE_NOTIFY, button);
            ASSERT_TRUE(live(5, [&] { return friends.m_inviteQueue.size() < waiting; }));
            --waiting;
            seconds(0.6f);
        }
        if (joined == 0) {
            EXPECT_FALSE(isOpen(UI_TYPE_FRIEND_INVITE_NOTIFY) || isAtTable());
            // Among the cases that lead nowhere, only the last has agreed to an invitation with
            // this value, and it must offer him coins. In the eighth the value belongs to kHuang,
            // whom he never reaches, so it must not keep him from kYan.
            EXPECT_EQ(isOpen(UI_TYPE_MONEY_LACK), huangsValue == kTooFewCoins);
            continue;
        }
        ASSERT_TRUE(live(10, isAtTable));
        // Compared as addresses of the server's own rooms, so he must be in that very room and not
        // one like it.
        EXPECT_EQ(me().room, joined == kHuang ? &huangs : &yans);
        SelectFieldModel::GetInstance().ReqExitGame();
        // The server must have let him go before the next case begins, or he would be invited
        // while still in a room.
        ASSERT_TRUE(live(5, [this] { return !me().room; }));
        switchMainScene(MAIN_SCENE_GAMESELECT);
        seconds(1);
    }
}

}  // namespace
}  // namespace game
