// Friends on the screen. What the servers make of it is told by game/models/friends.
#include <gmock/gmock.h>

#include "engine/media/Keyboard.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/notices/Friends.h"
#include "game/notices/Players.h"
#include "game/notices/Questions.h"
#include "game/screens/friends/FriendAddConfirmUILayer.h"
#include "game/screens/friends/FriendAddUILayer.h"
#include "game/screens/friends/FriendInviteListUILayer.h"
#include "game/screens/friends/FriendState.h"
#include "game/screens/friends/FriendUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Players.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using namespace engine;

// Opens real screens over the real models, but replaces the ways to a profile and to an
// application with recorders, so a test reads from profile and asked whom a tap has led to.
struct FriendsTest : ScreenTest {
    FriendsTest() {
        files().addSearchPath("UI");
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(10001);
        // Stores the number and reports success for whatever isn't 0, so the calling screen
        // believes that the profile has opened.
        addScreen(ways::PlayerInfo, [this](std::uint32_t uin) { return (profile = uin) != 0; });
        addScreen(ways::AskForFriendship, [this](std::uint32_t uin) { return (asked = uin) != 0; });
    }

    // Lets frames pass after the tap, so that what it causes has happened before the test looks.
    void press(std::string_view widget) {
        tap(*scene->find(widget));
        frames();
    }
    // Gives the record back so that a test can set more on it. A result of 0 marks the player as
    // found; the search test sets 1 for one who is not.
    static PlayerOnlineInfo& meet(std::uint32_t uin, const std::string& nick) {
        PlayerOnlineInfo& player = PlayerModel::GetInstance().AddPlayerInfo(uin);
        player.strNickName = player.strDisplayNick = nick;
        player.iPlayInfoResult = 0;
        return player;
    }

    FriendModel& friends = FriendModel::GetInstance();
    // The last number asked for; 0 while nobody has been.
    std::uint32_t profile = 0, asked = 0;
};

TEST_F(FriendsTest, SearchesForNumbersThatAPlayerCanHave) {
    const auto search = [&](std::string_view digits) {
        // A tip left from the search before would otherwise be read as the answer to this one.
        TipsLayer::RemoveTipsLayer(scene);
        openScreen<FriendAddUILayer>();
        press("Btn_ShowKB");
        for (const char digit : digits) press(std::string("Btn_KB") + digit);
        press("Btn_Search");
    };
    const std::string nobody = textOf("FriendSearchError");
    // 1234 is a digit shorter than 12345, which passes below. 4294967296 is one more than 32 bits
    // hold and would wrap to 0; 99999999999 would wrap to 1215752191, which looks like a player's
    // number. So the length has to be checked before the number is narrowed.
    for (const char* digits : {"1234", "00000", "4294967296", "99999999999"}) {
        search(digits);
        EXPECT_EQ(tip(), nobody) << digits;
        EXPECT_TRUE(scene->find("ListView_Re")->visible());
    }
    // No digits at all bring a message box instead of a tip, and it has to be closed before the
    // next search can be typed.
    search("");
    EXPECT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    press("Button_ok");

    // An answer about 20001 arrives while 12345 is awaited: it must neither show a player nor
    // raise a tip. Only the awaited number fills the result.
    search("12345");
    meet(20001, "老黄");
    notices().post(NOTIFY_GET_PLAYER_INFO, 20001u);
    EXPECT_FALSE(scene->find("Btn_Bg")->visible()) << "he was not asked for";
    EXPECT_EQ(tip(), "");
    meet(12345, "小明");
    notices().post(NOTIFY_GET_PLAYER_INFO, 12345u);
    EXPECT_EQ(textOf(scene->find("Txt_Name")), "小明");
    press("Btn_ApplyFriend");
    EXPECT_EQ(asked, 12345u);

    search("12347");
    notices().post(NOTIFY_ON_QUESTION, CS_TAMBOHALL_QUERY_PERSONAL_INFO);
    EXPECT_EQ(tip(), textOf("NetTimeOut")) << "nobody has answered";
    EXPECT_TRUE(scene->find("ListView_Re")->visible());

    // The refusal comes before the notice that the question is over. Had it not been remembered,
    // the second notice would say NetTimeOut, as it does for 12347 above.
    search("12348");
    const TCMD_QUERY_PERSONAL_INFO question{.dwUin = 12348};
    notices().post(NOTIFY_ON_REFUSAL, {CS_TAMBOHALL_QUERY_PERSONAL_INFO, question});
    notices().post(NOTIFY_ON_QUESTION, CS_TAMBOHALL_QUERY_PERSONAL_INFO);
    EXPECT_EQ(tip(), nobody) << "says the server";

    // A record exists here, but its result of 1 counts as nobody found.
    search("12346");
    meet(12346, "").iPlayInfoResult = 1;
    notices().post(NOTIFY_GET_PLAYER_INFO, 12346u);
    EXPECT_EQ(tip(), nobody);
}

TEST_F(FriendsTest, AnEmptyListSaysWhy) {
    // Finds the layer by its type, because both screens are open at once. A hidden node gives an
    // empty text, so a message that is written but not shown fails the comparison.
    const auto says = [](eUIType screen, const char* word) {
        engine::Node* empty = UIManager::GetInstance().GetUILayer(screen)->find(word);
        return empty->visible() ? textOf(empty->find("Text")) : "";
    };
    openScreen<FriendUILayer>();
    openScreen<FriendAddUILayer>();
    EXPECT_EQ(says(UI_TYPE_FRIEND, "Txt_NoMsg"), textOf("ListOnItsWay"));
    EXPECT_EQ(says(UI_TYPE_FRIEND_ADD, "Node_Nobody"), textOf("ListDidNotCome"));
    seconds(16);
    EXPECT_EQ(says(UI_TYPE_FRIEND, "Txt_NoMsg"), textOf("ListDidNotCome"));
    RankListManager::GetInstance().OnResponseRelationRankDate(RANK_FRIENDS_WEALTH, {});
    // A result of 0 without entries is a real answer, so the text changes from "did not come" to
    // "nobody".
    AppStatusSvr::CRspFriendRecommPara nobody{.iResult = 0};
    friends.OnCommandDataRecv({SC_TAMBOHALL_FRIEND_RECOMM, nobody});
    notices().post(NOTIFY_GET_FRIENDLIST);
    EXPECT_EQ(says(UI_TYPE_FRIEND, "Txt_NoMsg"), textOf("FriendNobody"));
    EXPECT_EQ(says(UI_TYPE_FRIEND_ADD, "Node_Nobody"), textOf("FriendNoRecommendation"));
}

// Coming back to the tab starts the wait anew. At 10 + 14 = 24 seconds after opening, the list is
// still on its way, and 2 seconds later it is given up: the wait lies between 14 and 16 seconds.
TEST_F(FriendsTest, AListThatNeverComesSaysSoAlsoToWhoHasLookedElsewhere) {
    openScreen<FriendUILayer>();
    seconds(10);
    press("Btn_GameFri");
    press("Btn_ZankLRVFri");
    const auto why = [&] { return textOf(scene->find("Txt_NoMsg/Text")); };
    seconds(14);
    EXPECT_EQ(why(), textOf("ListOnItsWay"));
    seconds(2);
    EXPECT_EQ(why(), textOf("ListDidNotCome"));
}

// The scores decide the order: with 100 the first heads the list, until the second gets 200 and
// takes row 0 from under the finger.
TEST_F(FriendsTest, NobodyIsInvitedWhoHasJustTakenTheRow) {
    constexpr std::uint32_t kFirst = 20001, kSecond = 20002;
    for (const std::uint32_t uin : {kFirst, kSecond}) {
        meet(uin, std::to_string(uin)).iOnlineState = STATE_ONLINE;
        // Any value but -1 will do, since an invitation shows itself by setting the answer to -1.
        PlayerModel::GetInstance().GetPlayerInfo(uin)->iInviteAnswer = 1;
    }
    meet(kFirst, "first").iJQMilitaryRankScore = 100;
    friends.m_gameFriends = {kFirst, kSecond};
    auto* screen = openScreen<FriendInviteListUILayer>();
    const auto invites = [&](std::uint32_t uin) {
        tapAgain(middle(*screen->find<ListView>("ListView_FriendList")->item(0)->find("Btn_Invite")));
        return PlayerModel::GetInstance().GetPlayerInfo(uin)->iInviteAnswer == -1;
    };
    // Lets the pause after the rows first appeared run out, so that the refusal below can come
    // only from the change of places.
    seconds(1);
    meet(kSecond, "second").iJQMilitaryRankScore = 200;
    notices().post(NOTIFY_GET_FRIENDLIST);
    EXPECT_FALSE(invites(kSecond)) << "his finger was on its way to the first";
    // Just longer than the 0.6 seconds of ReadingTime.
    seconds(0.7f);
    EXPECT_TRUE(invites(kSecond));
}

// The list shrinks from the front, from three rows to one, so a row gets another applicant each
// time. In the second round row 0 passes from 20001 to 20002, whose empty text must replace the
// old one. 20003 is never met and therefore appears as V20003.
TEST_F(FriendsTest, EachRowShowsItsOwnApplicant) {
    struct Applicant {
        std::uint32_t uin;
        std::string name, text;
        bool operator==(const Applicant&) const = default;
    };
    const std::vector<Applicant> all = {
        {20001, "老黄", "一起下棋"}, {20002, "小燕", ""}, {20003, "V20003", "你好"}};
    meet(20001, "老黄");
    meet(20002, "小燕");
    openScreen<FriendUILayer>();
    press("Btn_Msg");
    for (std::size_t gone = 0; gone < all.size(); ++gone) {
        friends.m_recvApplyList.clear();
        friends.m_recvApplyNicks.clear();
        for (std::size_t i = gone; i < all.size(); ++i) {
            friends.m_recvApplyList.push_back(all[i].uin);
            friends.m_recvApplyNicks.push_back(all[i].text);
        }
        notices().post(NOTIFY_GET_FRIENDLIST);
        frames();
        auto* list = scene->find<ListView>("ListView_Msg");
        // Stops the test on a wrong count, as the loop below relies on rows and applicants
        // matching.
        ASSERT_EQ(list->count(), int(all.size() - gone));
        for (int i = 0; i < list->count(); ++i) {
            Node& row = *list->item(i);
            tap(*row.find("Btn_Bg"));
            // The tap on the row has just put its number into profile, so number, name and text
            // are compared as one.
            EXPECT_EQ((Applicant{profile, textOf(row.find("Txt_Name")), textOf(row.find("Txt_ApplyMsg"))}),
                      all[gone + i]);
        }
    }
}

// The warning begins at 35 of 40; 34 and 35 stand on either side of that limit.
TEST_F(FriendsTest, CountsApplications) {
    openScreen<FriendUILayer>();
    press("Btn_Msg");
    const std::tuple<int, bool, bool> cases[] = {
        {0, false, false}, {34, true, false}, {35, true, true}, {40, true, true}};
    for (const auto& [count, hasAny, isNearlyFull] : cases) {
        friends.m_recvApplyList.assign(count, 20001);
        notices().post(NOTIFY_GET_FRIENDLIST);
        EXPECT_EQ(textOf(scene->find("Txt_CurNum")), std::to_string(count) + "/40");
        EXPECT_EQ(scene->find("Btn_AllAccept")->visible(), hasAny);
        EXPECT_EQ(scene->find("Btn_AllReject")->visible(), hasAny);
        EXPECT_EQ(scene->find("Txt_FullTips")->visible(), isNearlyFull);
    }
    // The list still holds 40 here, so it is the notice itself that must take the button away.
    notices().post(NOTIFY_FRIEND_YIJIAN_SUCCESS);
    EXPECT_FALSE(scene->find("Btn_AllAccept")->visible());
}

// The same application arrives twice. With another tab open it lights the red point; with the
// applications open it must not, neither on the screen nor in the model.
TEST_F(FriendsTest, WhoeverAppearsInTheOpenListIsSeen) {
    openScreen<FriendUILayer>();
    const auto* point = scene->find("RedPoint_Msg");
    Murnel::CRspOperGameFriendPara applied{.iResult = 0, .nOperType = 1, .chOperMode = 1};
    for (const auto& [tab, isOpen] : {std::pair{"Btn_GameFri", false}, {"Btn_Msg", true}}) {
        press(tab);
        friends.OnCommandDataRecv({SC_TAMBOHALL_OPER_GAME_FRIEND, applied});
        notices().post(NOTIFY_GET_FRIENDLIST);
        EXPECT_NE(point->visible(), isOpen);
        EXPECT_NE(friends.m_bNewApplyRedPoint, isOpen);
    }
}

// Nineteen friends make row 18 the last one. The answer about gifts must change the buttons in the
// rows that stand there; a list filled anew would lose the place it was scrolled to.
TEST_F(FriendsTest, AGiftLeavesTheListWhereItStands) {
    for (std::uint32_t uin = 20001; uin < 20020; ++uin) {
        meet(uin, "棋友");
        friends.m_gameFriends.push_back(uin);
    }
    openScreen<FriendUILayer>();
    press("Btn_GameFri");
    auto* list = scene->find<ListView>("ListView_GameFri");
    const auto canGive = [&](int row) {
        return cast<Widget>(list->item(row)->find("Btn_SendCoin"))->enabled();
    };
    EXPECT_FALSE(canGive(18)) << "nobody knows whether he may";
    list->jumpToBottom();
    const Vec2 place = list->inner().position();

    MailMsgPara::CRspFetchGiftMailLimit limit{.iM_iResultID = 0};
    friends.OnCommandDataRecv({SC_TAMBOHALL_TO_FRIEND_LIMIT, limit});
    EXPECT_TRUE(canGive(18));
    EXPECT_EQ(list->inner().position(), place);
}

TEST_F(FriendsTest, ADragScrollsAndPressesNothing) {
    for (std::uint32_t uin = 20001; uin < 20020; ++uin) {
        meet(uin, "棋友");
        friends.m_gameFriends.push_back(uin);
    }
    openScreen<FriendUILayer>();
    press("Btn_GameFri");
    auto* list = scene->find<ListView>("ListView_GameFri");
    const Vec2 at = middle(*list->item(2)), place = list->inner().position();
    finger(TouchPhase::Began, at);
    // Eleven steps of 6 with frames between them, so that the list sees a finger travelling and
    // not a jump of 60.
    for (float up = 0; up <= 60; up += 6) finger(TouchPhase::Moved, {at.x, at.y + up}), frames();
    finger(TouchPhase::Ended, {at.x, at.y + 60});
    EXPECT_EQ(profile, 0u);
    // The list may glide on after the finger has gone; only then is the place compared and row 2
    // tapped.
    seconds(2);
    EXPECT_GT(list->inner().position().y, place.y);
    tap(*list->item(2));
    EXPECT_EQ(profile, 20003u) << "the first tap counts";
}

// The limit is 51 bytes, not characters: 51 letters x, or 17 Chinese characters of 3 bytes each in
// UTF-8. The cut falls between characters.
TEST_F(FriendsTest, AnApplicationIsAsLongAsTheOtherWillRead) {
    const auto written = [&](std::string_view text) {
        openScreen<FriendAddConfirmUILayer>(20001u);
        press("txt_context");
        keyboard().type(text);
        return textOf(scene->find("txt_context"));
    };
    EXPECT_EQ(written(std::string(60, 'x')), std::string(51, 'x'));
    EXPECT_EQ(written("一二三四五六七八九十一二三四五六七八九十"), "一二三四五六七八九十一二三四五六七");
}

// Each unit is rounded down, with at least 1 minute and at most 7 days: 3599 seconds are 59
// minutes, 86399 are 23 hours. In the last case the time of leaving is 0, which also reads as 7
// days.
TEST_F(FriendsTest, TellsHowLongAFriendIsAway) {
    constexpr std::int64_t kNow = 1'767'225'600, kHour = 3600, kDay = 86400;
    const std::pair<std::int64_t, std::string> cases[] = {
        {0, "1分钟"},         {90, "1分钟"}, {kHour - 1, "59分钟"}, {kHour, "1小时"},
        {kDay - 1, "23小时"}, {kDay, "1天"}, {kNow, "7天"},  // nobody knows
    };
    PlayerOnlineInfo gone;
    for (const auto& [away, words] : cases) {
        gone.iLastOfflineTime = std::int32_t(kNow - away);
        EXPECT_EQ(friendState(gone, kNow), words + "前在线");
    }
    // Beyond the 2147483647 of a signed 32-bit number, so the field holds a negative value. It has
    // to be read as unsigned for the difference to come out as 2 hours.
    constexpr std::int64_t kIn2040 = 2'208'988'800;
    gone.iLastOfflineTime = std::int32_t(std::uint32_t(kIn2040 - 2 * kHour));
    EXPECT_EQ(friendState(gone, kIn2040), "2小时前在线");
}

}  // namespace
}  // namespace game
