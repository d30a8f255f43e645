// The way into a room, with the player's answers and the next screens played by the test.
#include "game/models/room/SelectFieldModel.h"

#include <gmock/gmock.h>

#include "engine/ui/Ui.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/MatchModel.h"
#include "game/models/friends/FriendModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/TableScreen.h"
#include "game/notices/Network.h"
#include "game/notices/Rooms.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/AtTable.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/shell/screens/ways/Table.h"
#include "hall/core/InviteData.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Scenes of the loaded configuration, which the tests below rely on: kHidden needs level 3 and is
// a ROOM_SIGUO_ANQI, kTwo a ROOM_DANTIAO_ANQI, and kFlip belongs to the flip variant.
constexpr std::int32_t kHidden = 11087, kTwo = 10087, kFlip = 41087;

// Stands in for the real table under the same layer type, so that the model finds, closes and
// replaces it as usual. It does nothing but remember whether it was told to wait.
struct Table : UIBaseLayer, TableScreen {
    Table() : UIBaseLayer({.type = UI_TYPE_GAME_CONTROLLER, .replace = true}) {}
    void InitPlayerHeadView() override {}
    void InitGroupGameUI() override {}
    void removeChessSprite(int) override {}
    void refreshGameLayer() override {}
    void showTips(const std::string&) override {}
    void NotifyGameContinue() override {}
    void GameLeaveTransitionProcess() override {}
    void WaitForGame() override { waits = true; }
    // Nothing sets it back, so a test that looks at it needs a newly opened table.
    bool waits = false;
};

// Runs the real models and replaces the screens they open with empty layers. Answers of the server
// go in through OnCommandDataRecv, so the routes of the model are tested along with the handlers.
struct SelectFieldModelTest : ScreenTest {
    static constexpr std::uint32_t kMe = 10001;

    SelectFieldModelTest() {
        ConfigLoadModel::GetInstance().Init();
        model().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        TCMD_LOGIN_INFO info;
        info.dwUin = kMe;
        // Only the section with the level is marked as known. The one with the coins isn't, and
        // AGameHasItsPrice builds on that when it sets the coins to 0.
        info.iRspQueryFlag = LogicSvc_PersonalInfo::BIT_FLAG_QUERY_PLAYER_INFO;
        PlayerModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_PERSONAL_INFO, info});
        // Enough level and coins for the ordinary rooms, so that a test has to change only what it
        // is about.
        me().iLevel = 9;
        me().llCoin = 12'800;

        addScreen(ways::Table, [] { return openScreen<Table>() != nullptr; });
        leads(ways::GameResult, UI_TYPE_GAME_RESULT);
        leads(ways::Match, UI_TYPE_MATCH);
        leads(ways::Rooms, UI_TYPE_SELECT_FIELD);
        leads(ways::CoinsLack, UI_TYPE_MONEY_LACK);
        const auto hear = [this](const auto& notice) {
            // The notice is captured by reference, so it must live as long as the observer. The
            // names are collected in the order of posting, which the tests compare.
            engine::notices().observe(&ear, notice, [this, &notice] { heard.push_back(notice.name); });
        };
        hear(NotifyOnEnterRoomBegin);
        hear(NotifyOnEnterRoomEnd);
        hear(NOTIFY_ON_ENTER_ROOM_SUCCESS);
        hear(NOTIFY_ONENTERROOM_LOCKED);
    }

    // Opens a bare layer of the given type for a way, whatever arguments the way takes. That is
    // enough for isOpen to tell which screen the model has chosen.
    template <class With>
    void leads(const Way<With>& way, eUIType type) {
        addScreen(way, [type](const auto&...) {
            return openScreen<UIBaseLayer>(Screen::Manner{.type = type, .replace = true}) != nullptr;
        });
    }
    static SelectFieldModel& model() { return SelectFieldModel::GetInstance(); }
    // A reference to the stored record, so an assignment through it changes what the model reads
    // next.
    static PlayerOnlineInfo& me() { return PlayerModel::GetInstance().AddPlayerInfo(kMe); }
    // Request and success in one step. Afterwards nobody waits any more, so a refusal that follows
    // meets Entry::None.
    static void enter(std::int32_t scene) {
        model().ReqEnterGame(scene);
        model().OnCommandDataRecv(Answer(SC_TAMBOHALL_ENTER_ROOM_SUCCESS));
    }
    static void refuse(int result, std::string_view text = {}) {
        // A negative result wraps around here, -11 to 4294967285, and the model casts it back.
        TCMD_ENTER_ROOM_FAILED refusal{std::uint32_t(result), text};
        model().OnCommandDataRecv({SC_TAMBOHALL_ENTER_ROOM_FAILED, refusal});
    }
    static std::string message() {
        auto* box = UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX);
        // Empty if no message box is open, so a comparison with a text fails instead of crashing.
        return box ? engine::textOf(box->find("Text_tips")) : "";
    }
    // Empties the list as well, so the next call returns only what came in between.
    std::vector<std::string> taken() { return std::exchange(heard, {}); }

    engine::Ref ear;
    std::vector<std::string> heard;
};

TEST_F(SelectFieldModelTest, ARoomOpensItsTable) {
    // Two screens that have to be gone in the end, as the model clears the layers before the table
    // opens.
    openScreen(ways::Rooms, {});
    openScreen(ways::GameResult);  // a friend has called him from there
    model().ReqEnterGame(kTwo);
    EXPECT_TRUE(isOpen(UI_TYPE_LOADING));
    model().OnCommandDataRecv(Answer(SC_TAMBOHALL_ENTER_ROOM_SUCCESS));
    EXPECT_THAT(taken(), ElementsAre("NotifyOnEnterRoomBegin", "NotifyOnEnterRoomEnd",
                                     "NOTIFY_ON_ENTER_ROOM_SUCCESS"));
    EXPECT_TRUE(isOpen(UI_TYPE_GAME_CONTROLLER));
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING) || isOpen(UI_TYPE_SELECT_FIELD) || isOpen(UI_TYPE_GAME_RESULT));
    EXPECT_EQ(model().m_eGameRoomType, ROOM_DANTIAO_ANQI);
    EXPECT_EQ(model().m_nCurSceneId, kTwo);

    // He goes straight from room to room without leaving. The flip mode must follow the type of
    // each new room, on for the first and off again for the second.
    enter(kFlip);
    EXPECT_TRUE(isPlayed(Play::FlipVariant));
    enter(kHidden);
    EXPECT_FALSE(isPlayed(Play::FlipVariant));
    EXPECT_EQ(model().m_eGameRoomType, ROOM_SIGUO_ANQI);
}

TEST_F(SelectFieldModelTest, OnlyWhoHasTheLevelMayAskForARoom) {
    // One level short for kHidden. The scenes 0 and -1 fail earlier, as no scene is below 1, and
    // none of the three may start a wait or post a notice.
    me().iLevel = 2;
    for (const std::int32_t scene : {kHidden, 0, -1}) model().ReqEnterGame(scene);
    EXPECT_THAT(taken(), IsEmpty());
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING));
    // Exactly the level needed is enough, because only a smaller one is refused.
    me().iLevel = 3;
    model().ReqEnterGame(kHidden);
    EXPECT_THAT(taken(), ElementsAre("NotifyOnEnterRoomBegin"));

    // A level of 0 that the server has told keeps him out. The same 0 with no known section lets
    // him ask.
    me().iLevel = 0;
    EXPECT_FALSE(model().CanEnterRoom(kTwo));
    me().iKnownSections = 0;
    EXPECT_TRUE(model().CanEnterRoom(kTwo)) << "only the room knows it";
}

TEST_F(SelectFieldModelTest, RefusalsSayWhy) {
    // The same text comes with each refusal, but only 10612 shows it. The others have wording of
    // their own, some with the number in it, and -1 and -11 read alike.
    for (const auto& [result, text] : {std::pair(10601, "暂时不能进入房间，请稍后重试。\n错误码：10601"),
                                       {10612, "房间满了"},
                                       {2300203, "比赛开放时间：现在没有比赛,请届时再来。"},
                                       {2300201, "暂时不能参加比赛，请稍后重试。\n错误码：2300201"},
                                       {-1, "进入房间超时，请稍后重试。"},
                                       {-11, "进入房间超时，请稍后重试。"},
                                       {77, "进入房间失败（77），请稍后重试。"}}) {
        // A new request for each result, so the refusal meets an entry that waits, and the loading
        // layer is there to be taken down.
        model().ReqEnterGame(kTwo);
        refuse(result, "房间满了");
        EXPECT_EQ(message(), text) << result;
        EXPECT_FALSE(isOpen(UI_TYPE_LOADING)) << "he can try again";
        // Otherwise the next round could read the message of this one.
        UIManager::GetInstance().ClearAllUILayer();
    }
    // Without a request this time. This result opens a screen in place of a message, unlike on the
    // way back into a game, where the later test expects a text for it.
    refuse(10810);
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_TRUE(isOpen(UI_TYPE_MONEY_LACK)) << "he is offered coins";
}

// His line was lost, say, and his game ended just before.
TEST_F(SelectFieldModelTest, ARefusalAtTheTableLeadsBackToTheRooms) {
    enter(kTwo);
    // Makes isRunning true, so the check below shows that the answer to the message really ends
    // the game.
    GameModel::GetInstance().SetGameState(GAME_STATE_PLAY);
    openScreen(ways::GameResult);
    // This isn't one of the codes for a lost line, so it is told even though a table is open and
    // nobody waits.
    refuse(10601);
    EXPECT_TRUE(isOpen(UI_TYPE_GAME_CONTROLLER)) << "until he has read it";
    // Only the button starts the callback that closes the table and the result and opens the list.
    tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find("Button_ok"));
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_CONTROLLER) || GameModel::GetInstance().isRunning());
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_RESULT)) << "nobody would see it, but the next search and game would";
    EXPECT_TRUE(isOpen(UI_TYPE_SELECT_FIELD));
}

TEST_F(SelectFieldModelTest, ALockedRoomIsTold) {
    // Enough for the match scene, which would otherwise be refused before anything is sent.
    me().iLevel = 20;
    model().ReqEnterGame(MatchModel::kScene);
    EXPECT_TRUE(MatchModel::IsMatchMode());
    // A lock as it is by default doesn't tell of a search for this scene, so the model ends the
    // entry and asks.
    TCMD_ROOM_LOCKED lock;
    model().OnCommandDataRecv({SC_TAMBOHALL_ROOM_LOCKED, lock});
    EXPECT_THAT(taken(),
                ElementsAre("NotifyOnEnterRoomBegin", "NotifyOnEnterRoomEnd", "NOTIFY_ONENTERROOM_LOCKED"));
    // The match is left when the question is put, not when it is answered.
    EXPECT_FALSE(MatchModel::IsMatchMode());
    EXPECT_FALSE(isOpen(UI_TYPE_LOADING));
}

// The status server has told of it, or the way to another room, or that room's own server.
TEST_F(SelectFieldModelTest, WhoCannotGetBackIntoHisGameReadsWhyAndMayLeaveIt) {
    // The first is the kind that lets an entry go on if the scene is the same. The second is
    // simply another kind, which always ends it.
    constexpr int kOnSearch = 1, kAtTheDoor = 2;
    const auto press = [](const char* button) {
        tap(*UIManager::GetInstance().GetUILayer(UI_TYPE_MESSAGE_BOX)->find(button));
    };
    // The lock names kTwo whatever room was asked for. With kHidden the scenes differ, with kTwo
    // the kind does, so both end in the question.
    const auto touch = [](std::int32_t room, int lockedWhere) {
        TCMD_ROOM_LOCKED lock{lockedWhere, kTwo};
        model().ReqEnterGame(room);
        model().OnCommandDataRecv({SC_TAMBOHALL_ROOM_LOCKED, lock});
    };
    // Four ways to the same question. The first and the last come back as RunningGame, the two in
    // between as LockedRoom. In the last the offer only raises the entry, and the refusal then
    // brings the question.
    const std::function<void()> tellings[] = {[] { model().OfferRunningGame(kTwo); },
                                              [&] { touch(kHidden, kOnSearch); },
                                              [&] { touch(kTwo, kAtTheDoor); },
                                              [&] {  // too late to ask him, for he is on his way there
                                                  model().ReqEnterGame(kTwo);
                                                  model().OfferRunningGame(kTwo);
                                                  refuse(10601);
                                              }};
    for (const auto& tell : tellings) {
        SCOPED_TRACE(&tell - tellings);
        tell();
        // Each yes starts a new entry and each refusal must ask again, with the reason in front.
        // So three rounds run on one telling, and 10810 gives a text here, not the screen for
        // coins.
        for (const auto& [result, why] : {std::pair(10601, "暂时不能进入房间，请稍后重试。\n错误码：10601"),
                                          {10810, "暂时不能进入房间，请稍后重试。\n错误码：10810"},
                                          {77, "进入房间失败（77），请稍后重试。"}}) {
            press("Button_ok");
            EXPECT_TRUE(isOpen(UI_TYPE_LOADING));
            refuse(result);
            EXPECT_EQ(message(), why + std::string("\n您还有一局没下完，请先下完它。"));
        }
        // After a no nobody waits. The first telling depends on this when it is repeated, since
        // OfferRunningGame asks only at Entry::None.
        press("Button_cancel");
        EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX) || isOpen(UI_TYPE_LOADING)) << "he does something else";

        tell();
        press("Button_ok");
        openScreen(ways::Match);  // or whatever else is open
        model().OnCommandDataRecv(Answer(SC_TAMBOHALL_ENTER_ROOM_SUCCESS));
        EXPECT_FALSE(isOpen(UI_TYPE_MATCH));
        EXPECT_EQ(model().m_eGameRoomType, ROOM_DANTIAO_ANQI);
        // The table has to wait although no room has reported a game of his: the kind of entry
        // alone says that he came back for one.
        EXPECT_TRUE(UIManager::GetInstance().GetUILayer<Table>(UI_TYPE_GAME_CONTROLLER)->waits);
        // Closes the table too. With one open, OfferRunningGame would return at once and the next
        // round would have no question to press.
        UIManager::GetInstance().ClearAllUILayer();
    }
}

TEST_F(SelectFieldModelTest, AGameHasItsPrice) {
    enter(kTwo);
    // The fee of this room, its rate times its base coins.
    EXPECT_EQ(model().GetServerTax(), 50);
    // The limit of this room from both sides: 500 is enough, 499 is one short.
    me().llCoin = 500;
    EXPECT_TRUE(model().JudgeCoinNum());
    me().llCoin = 499;
    EXPECT_FALSE(model().JudgeCoinNum());
    // Above 4294967295, the most that an unsigned 32-bit number holds. Cut to 32 bits it could
    // come out too small.
    me().llCoin = 5'000'000'000;
    EXPECT_TRUE(model().JudgeCoinNum()) << "more than 32 bits hold";
    // The coins section isn't marked as known yet, so this 0 means nothing. The next lines mark
    // it, and the same 0 is too little.
    me().llCoin = 0;
    EXPECT_TRUE(model().JudgeCoinNum()) << "no server has told it";
    me().iKnownSections |= LogicSvc_PersonalInfo::BIT_FLAG_QUERY_ECSYS;
    EXPECT_FALSE(model().JudgeCoinNum());

    // Two ranks with different tickets. Rank 1 has to find the 700, so a price taken from rank 0
    // would show.
    LogicSvc_PersonalInfo::CMatchRankData ranks[2];
    ranks[1].iTicket = 700;
    MatchModel::GetInstance().SetMatchCfgInfo(ranks);
    me().stMatchInfo.astMatchInfoData[0].iMatchCurrRank = 1;
    me().iLevel = 20;
    enter(MatchModel::kScene);
    EXPECT_EQ(model().GetServerTax(), 700);
    // In a match the ticket is the limit, and neither the minimum of a room nor the 500 plays a
    // part: 700 passes, 699 doesn't.
    for (const auto& [coins, isEnough] : {std::pair(700, true), {699, false}}) {
        me().llCoin = coins;
        EXPECT_EQ(model().JudgeCoinNum(), isEnough) << coins;
    }
}

TEST_F(SelectFieldModelTest, WhoWasInvitedPlaysAlongWithHisFriend) {
    constexpr std::uint32_t kFriend = 10002;
    // The invite data is replaced between request and success. ReqEnterGame writes the inviter
    // itself, so data set earlier would be changed by it, and later data would come after
    // takeGroup has read it.
    const auto friendAfter = [](const SorvGame::_tagInviteData& answer) {
        model().ReqEnterGame(kTwo);
        SorvGame::GetInviteData() = answer;
        model().OnCommandDataRecv(Answer(SC_TAMBOHALL_ENTER_ROOM_SUCCESS));
        return FriendModel::GetInstance().m_groupMember.dwUin;
    };
    EXPECT_EQ(friendAfter({.invited = true, .inviter = kFriend}), kFriend);
    // No friend may be left over from the round before.
    EXPECT_EQ(friendAfter({}), 0) << "he has gone into another room alone";
    // Invited, but with a result other than 0: the friend isn't taken, just as without an
    // invitation.
    EXPECT_EQ(friendAfter({.invited = true, .result = 13003, .inviter = kFriend}), 0);
    // The data belongs to the hall and not to the fixture, so it would otherwise reach the tests
    // that follow.
    SorvGame::GetInviteData() = {};
}

// The same call opens different lists. The scene of the last entry decides: an ordinary room leads
// to the list of its type, the match scene to the match screen.
TEST_F(SelectFieldModelTest, LeavingATableLeadsWhereThePlayerCameFrom) {
    enter(kTwo);
    model().ShowSelectUI();
    EXPECT_TRUE(isOpen(UI_TYPE_SELECT_FIELD));
    me().iLevel = 20;
    enter(MatchModel::kScene);
    model().ShowSelectUI();
    EXPECT_TRUE(isOpen(UI_TYPE_MATCH));
}

}  // namespace
}  // namespace game
