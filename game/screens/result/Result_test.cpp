// The screens after a game, with the test as player, servers and table at once.
#include <gmock/gmock.h>

#include "engine/media/Device.h"
#include "engine/media/Sound.h"
#include "engine/ui/LoadingBar.h"
#include "engine/ui/Ui.h"
#include "game/board/model/ChessLogic.h"
#include "game/board/result/GameResultModel.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/account/LoginInfoManager.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/MatchModel.h"
#include "game/models/TimeModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/room/GameModel.h"
#include "game/models/room/SelectFieldModel.h"
#include "game/models/room/TableScreen.h"
#include "game/models/tutorial/NewbieModel.h"
#include "game/notices/Players.h"
#include "game/notices/Replays.h"
#include "game/notices/Rooms.h"
#include "game/notices/Table.h"
#include "game/screens/result/GameReportUILayer.h"
#include "game/screens/result/GameResultUILayer.h"
#include "game/screens/result/RankUpUILayer.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/AroundGame.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Items.h"
#include "game/shell/screens/ways/Table.h"

namespace game {
namespace {

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The order matters: the values go to setAllResult as numbers, 0 for drawn, 1 for won and 2 for
// lost.
enum Result { Drawn, Won, Lost };

// Takes the place of the table beneath the result and writes down, in order, what the buttons ask
// of it. Calls that do not matter to these tests do nothing.
struct Table : UIBaseLayer, TableScreen {
    // The type is chosen while the table is being made, so a test of the flip variant needs its
    // Playing before it opens one.
    explicit Table(std::vector<std::string>& heard)
        : UIBaseLayer({.type = isPlayed(Play::FlipVariant) ? UI_TYPE_FANFAN_GAME : UI_TYPE_GAME_CONTROLLER,
                       .showMask = false}),
          calls(heard) {}
    void InitPlayerHeadView() override {}
    void InitGroupGameUI() override {}
    void removeChessSprite(int) override {}
    void refreshGameLayer() override { calls.push_back("empty table"); }
    void showTips(const std::string&) override {}
    void NotifyGameContinue() override { calls.push_back("continue"); }
    void LookForAnotherTable() override { calls.push_back("another table"); }
    void GameLeaveTransitionProcess() override { Hide(); }
    // Belongs to the test, so the calls can still be read after the table has closed.
    std::vector<std::string>& calls;
};

// Each test starts at a table of four with himself at seat 0 and no profile known. From there it
// writes the end of the game into the model, opens the result, and lets notices, taps and time do
// the rest.
struct ResultTest : ScreenTest {
    static constexpr std::uint32_t kMe = 10001, kOthers = 20000;  // and the seat

    ResultTest() {
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        sitDown(ROOM_SIGUO_ANQI);
    }

    // My side is 1, so that sides and seats differ.
    void sitDown(GameRoomType room) {
        auto& session = TableSession::GetInstance();
        session.m_nGameRoomType = room;
        // Set together with the room type before the loop, which dereferences what GetSideBySeat
        // returns.
        ChessLogic::Singleton().SetMySide(room == ROOM_SIGUO_ANQI ? 1 : 0);
        ChessLogic::Singleton().SetRoomType(room);
        for (int seat = 0; seat < SideCount; ++seat) {
            const SIDE side = room == ROOM_FANFAN ? seat : *ChessLogic::Singleton().GetSideBySeat(seat);
            // Seat 0 is himself and seat 2, for example, is 20002. Both lists in the session
            // agree, so at first nobody has left.
            session.m_adwSeatUin[side] = session.m_adwSeatUinKept[side] = seat ? kOthers + seat : kMe;
            // The session is indexed by side, the finished game by seat.
            GameResultModel::GetInstance().lastGame.players[seat] = session.m_adwSeatUin[side];
        }
    }
    static NOTIFY_GAME_END& end() { return GameResultModel::GetInstance().lastGame.gameEnd; }
    // For entries in end() that go by side, such as bonuses and rewards. Scores, experience and
    // stars go by seat, where his own index is 0.
    static SIDE mySide() { return ChessLogic::Singleton().mySide(); }

    GameResultUILayer& openResult(Result how) {
        // The outcome must be in the model before the screen opens. What a test wants to change in
        // end() has to be written earlier still.
        GameResultModel::GetInstance().setAllResult(0, how);
        result = openScreen<GameResultUILayer>();
        // Ends the test with a clear message, where a null pointer would be followed in the next
        // line.
        if (!result) throw std::runtime_error("the result does not open");
        return *result;
    }
    // What the server tells of me when the game has changed it.
    static void knowMe(int score, int level = 5) {
        // Called before openResult it makes the profile known from the start; called afterwards it
        // is the late answer that an open screen has to take up.
        PlayerOnlineInfo& me = PlayerModel::GetInstance().AddPlayerInfo(kMe);
        me.iJQMilitaryRankScore = score;
        me.iLevel = level;
        notices().post(NOTIFY_UPDATE_GAMERESULT);
    }

    std::string text(std::string_view name) { return textOf(result->find(name)); }
    bool shown(std::string_view name) { return result->find(name)->visible(); }
    // findIfAny is for nodes that may rightly be absent; text and shown expect theirs to exist.
    bool has(std::string_view name) { return result->findIfAny(name) != nullptr; }
    // Reads the flying score by the names of its pictures, one for the sign and one for each
    // digit, with a space after each: 42 points give "jia jia4 jia2 ".
    std::string score() {
        std::string read;
        for (const auto& picture : result->find("sp_score")->children().at(0)->children())
            read += picture->name() + " ";
        return read;
    }
    static Screen* screen(eUIType type) { return UIManager::GetInstance().GetUILayer(type); }
    // The screen must be open, as its pointer is used unchecked. The two frames let it close and
    // the next one appear.
    static void press(eUIType type, const char* button) {
        tap(*screen(type)->find(button));
        frames(2);
    }

    SilentSound& sounds = recordSound();
    // Points to the screen opened last and is of use only while that one lives.
    GameResultUILayer* result = nullptr;
    std::vector<std::string> calls;
};

TEST_F(ResultTest, EveryGameEndsInItsOwnWay) {
    constexpr const char *kWin = "music/jiesuandejinbi.mp3", *kLose = "music/jiesuankoujinbi.mp3";
    const struct {
        GameRoomType room;
        Result how;
        std::int64_t score;
        // No sound stands for silence, as after a draw. The sign in the digits follows the score
        // and not the outcome: a draw with 300 points still shows a plus.
        const char *layout, *sound, *digits;
    } kCases[] = {
        {ROOM_DANTIAO_ANQI, Won, 7, "1V1Win", kWin, "jia jia7 "},
        {ROOM_DANTIAO_ANQI, Lost, -300, "1V1Lose", kLose, "jian jian3 jian0 jian0 "},
        {ROOM_DANTIAO_ANQI, Drawn, 0, "1V1Pingju", nullptr, "jia0 "},
        {ROOM_SIGUO_ANQI, Won, 42, "2V2Win", kWin, "jia jia4 jia2 "},
        {ROOM_SIGUO_ANQI, Lost, -42, "2V2Lose", kLose, "jian jian4 jian2 "},
        {ROOM_SIGUO_ANQI, Drawn, 300, "2V2Pingju", nullptr, "jia jia3 jia0 jia0 "},
        {ROOM_FANFAN, Won, 299, "FanFanWin", kWin, "jia jia2 jia9 jia9 "},
        {ROOM_FANFAN, Lost, -1, "FanFanLose", kLose, "jian jian1 "},
        {ROOM_FANFAN, Drawn, 0, "FanFanPingju", nullptr, "jia0 "},
    };
    for (const auto& game : kCases) {
        SCOPED_TRACE(game.layout);
        std::optional<Playing> flipVariant;
        // Lives for one turn of the loop, so that the case after it is not played as the flip
        // variant.
        if (game.room == ROOM_FANFAN) flipVariant.emplace(Play::FlipVariant);
        // All cases share one fixture, so the sounds of the case before have to go.
        sounds.effects.clear();
        sitDown(game.room);
        end().lMilitaryRankScore[0] = game.score;
        // Empties the list of names not found, so that the check at the end of the turn speaks of
        // this case alone.
        takeMissingNames();
        openResult(game.how);
        EXPECT_THAT(result->find("Sp_bg")->sceneFile(), HasSubstr("GameResultUI"));
        // The layout of the outcome is the last child, which puts it above the common background.
        EXPECT_THAT(result->children().back()->sceneFile(), HasSubstr(game.layout));
        if (game.sound)
            EXPECT_THAT(sounds.effects, ElementsAre(game.sound));
        else
            EXPECT_THAT(sounds.effects, IsEmpty());
        // The wait grows with the score, 31 seconds for 300 points, so that the digits have come
        // to rest before they are read.
        seconds(std::abs(game.score) * 0.1f + 1);
        EXPECT_EQ(score(), game.digits);
        EXPECT_EQ(has("btn_share"), game.how == Won);
        // Lets the part that needs a profile look for its nodes too, before the names not found
        // are checked.
        knowMe(0);
        EXPECT_THAT(takeMissingNames(), IsEmpty());
    }
}

TEST_F(ResultTest, AMatchShowsTheOldRankAndThenTheNewOne) {
    LogicSvc_PersonalInfo::CMatchRankData ranks[6];
    for (auto& rank : ranks) {
        rank.iStar = 3;
        // The distance from the start of the array is the rank's index, so the six ranks are
        // called A to F.
        rank.szName[0] = std::int8_t('A' + (&rank - ranks));
    }
    MatchModel::GetInstance().SetMatchCfgInfo(ranks);
    TableSession::GetInstance().setCurGameSceneID(MatchModel::kScene);
    // A rank holds three stars. One more on a full rank 1 leads to rank 2 with one star, and one
    // less on an empty rank 2 leads to rank 1 with two. The top rank counts on without limit, here
    // from 7 to 8, and the lowest one cannot fall below zero.
    const struct {
        Result how;
        MatchStand before;
        int change;
        const char *ribbon, *rank, *stars;  // those that shine, or their number
    } kCases[] = {
        {Won, {1, 1}, 1, "", "B", "2"},
        {Won, {1, 3}, 1, "sp_win_jinsheng", "C", "1"},
        {Won, {5, 7}, 1, "", "F", "x8"},
        {Lost, {1, 2}, -1, "", "B", "1"},
        {Lost, {2, 0}, -1, "sp_lose_jiangji", "B", "2"},
        {Lost, {0, 0}, -1, "", "A", "0"},
        {Drawn, {3, 2}, 0, "", "D", "2"},
    };
    const auto stars = [this] {
        // The top rank shows its stars as a number such as "x8"; for the others the lit ones are
        // counted.
        if (shown("NodeMultiStar2")) return text("NodeMultiStar2/TextStar");
        int lit = 0;
        for (int star = 1; star <= 3; ++star) lit += shown("NodeStar" + std::to_string(star) + "/Light");
        return std::to_string(lit);
    };
    for (const auto& game : kCases) {
        SCOPED_TRACE(testing::Message() << game.how << " at " << game.before.rank);
        auto& mine = PlayerModel::GetInstance().AddPlayerInfo(kMe).stMatchInfo.astMatchInfoData[0];
        // The profile holds the stand before the game. The change comes separately in stStar, and
        // the screen has to work out the new stand from both.
        mine.iMatchCurrRank = game.before.rank;
        mine.iMatchCurrStar = game.before.stars;
        end().stStar[0] = game.change;
        end().ExpChange[0] = -5;
        sounds.effects.clear();
        takeMissingNames();
        openResult(game.how);
        // Read at once after the opening, when the old rank must still be there.
        EXPECT_EQ(text("DuanWei/TextName"), std::string(1, char('A' + game.before.rank)));
        EXPECT_EQ(text("TextExp"), "-5 经验");
        for (const char* ribbon : {"sp_win_jinsheng", "sp_lose_jiangji"})
            EXPECT_EQ(shown(ribbon), std::string(ribbon) == game.ribbon);
        seconds(1);
        EXPECT_EQ(sounds.effects.size(), 1) << "as long as the rank is the old one";
        // Now 3.5 seconds after the opening, when the change of rank is over.
        seconds(2.5f);
        EXPECT_EQ(text("DuanWei/TextName"), game.rank);
        EXPECT_EQ(stars(), game.stars);
        EXPECT_EQ(has("btn_share"), game.how == Won);
        knowMe(0);
        EXPECT_FALSE(shown("Progress")) << "it is about another rank";
        EXPECT_THAT(takeMissingNames(), IsEmpty());
    }
}

TEST_F(ResultTest, NothingLiesAboveANewRankBeforeItIsSeen) {
    TableSession::GetInstance().setCurGameSceneID(MatchModel::kScene);
    // A reward for a new level is waiting from the start, so the level screen would open as soon
    // as it is allowed to.
    PlayerModel::GetInstance().setLevelUpReward(500);
    knowMe(90);
    openResult(Won);
    // At 3 seconds the change of rank may still be going on, and at 4 it is over; the level screen
    // has to come between the two.
    seconds(3);
    EXPECT_FALSE(isOpen(UI_TYPE_LEVEL_UP));
    seconds(1);
    EXPECT_TRUE(isOpen(UI_TYPE_LEVEL_UP));
}

TEST_F(ResultTest, RowsTellWhoWonWhat) {
    auto& players = PlayerModel::GetInstance();
    end().ScoreChange = {1200, -30, 0, 5};
    // Five thousand millions do not fit into 32 bits, so the number must stay in 64 bits all the
    // way to the label.
    end().ExpChange = {20, -20, 0, 5'000'000'000};
    players.AddPlayerInfo(kOthers + 2).strDisplayNick = "小红帽大战狼外婆";
    players.AddPlayerInfo(kOthers + 2).strFacePath = "strings.xml";  // no picture at all
    openResult(Won);
    EXPECT_EQ(text("Player_0/txt_num"), "+1200");
    EXPECT_EQ(text("Player_1/txt_num"), "-30");
    EXPECT_EQ(text("Player_1/txt_exp"), "-20 经验");
    EXPECT_EQ(text("Player_2/txt_exp"), "+0 经验");
    EXPECT_EQ(text("Player_3/txt_exp"), "+5000000000 经验");
    // For seat 1 no profile has been added, so the name is made of a V and the uin.
    EXPECT_EQ(text("Player_1/txt_nick"), "V20001") << "nobody has told of him yet";
    // The name has eight characters and the row 14 places. Each of these characters takes two, so
    // seven remain.
    EXPECT_EQ(text("Player_2/txt_nick"), "小红帽大战狼外");

    players.AddPlayerInfo(kOthers + 1).strDisplayNick = "子龙";
    players.AddPlayerInfo(kOthers + 1).iJQMilitaryRankScore = 150;
    // Changing the profile alone is not enough; it is the notice that makes the open screen fill
    // its rows again.
    notices().post(NOTIFY_GET_PLAYER_INFO, kOthers + 1);
    EXPECT_EQ(text("Player_1/txt_nick"), "子龙");
    EXPECT_EQ(text("Player_1/txt_JXLevel"), "[上等兵]");
}

TEST_F(ResultTest, BonusesAreCountedAndExplained) {
    end().lWinFlag[0] = 1;
    // Indexed by side. The first value is the base of 20, against which the others are measured.
    end().bonuses[mySide()] = {20, 10, 0, 0, 5, 0, 0, 150};  // the last is beyond reason
    openResult(Won);
    EXPECT_TRUE(shown("vovidadud"));
    EXPECT_FALSE(shown("sp_sanliansheng"));
    // 10 and 5 count, so 15 * 100 / 20 is 75. The 150 lies above the limit of 100 and does not
    // enter the sum.
    EXPECT_EQ(text("jiacheng/txt_jiacheng"), "+75%");
    // The first win alone: 10 * 100 / 20.
    EXPECT_EQ(text("NodeTips/Vovidadud/add"), "+50%");
    EXPECT_EQ(text("NodeTips/Card"), "双倍积分卡");
    knowMe(600);
    // knowMe sets no membership level, so the line is taken out as soon as the profile has come.
    EXPECT_FALSE(has("NodeTips/VIP")) << "without a level that brings more";

    // Gives the screen time to come in before the button is touched.
    seconds(1.6f);
    const Vec2 button = middle(*result->find("btn_tips"));
    // The explanation stays only as long as the finger does, so pressing and lifting are sent
    // separately and not as one tap.
    finger(TouchPhase::Began, button);
    EXPECT_TRUE(shown("tips"));
    finger(TouchPhase::Ended, button);
    EXPECT_FALSE(shown("tips"));
}

TEST_F(ResultTest, InAMatchHisServiceIsShownThoughItAddsNothing) {
    enum Came { ByZank = 2, ByLurvi = 4 };
    const struct {
        LoginType login;
        // Measured against a base of 20, so 4 appears as "+20%".
        int scene, added;
        // In a match the login alone decides which badge is there, even with nothing added.
        // Outside one, the Zank badge also appears under a Lurvi login, and both badges need a
        // percentage above zero.
        std::string shown;
    } kCases[] = {
        {LoginType::Zank, MatchModel::kScene, 4, "zank+20%"},
        {LoginType::Zank, MatchModel::kScene, 0, "zank"},
        {LoginType::Lurvi, MatchModel::kScene, 4, "lurvi+20%"},
        {LoginType::Lurvi, MatchModel::kScene, 0, "lurvi"},
        {LoginType::Lurvi, 0, 4, "lurvi+20%zank+20%"},
        {LoginType::Lurvi, 0, 0, ""},
    };
    for (const auto& [login, scene, added, expected] : kCases) {
        LoginInfoManager::GetInstance().setLoginType(login);
        TableSession::GetInstance().setCurGameSceneID(scene);
        // He has come by both services in every case, so the differences stem from the login, the
        // scene and the amount.
        PlayerModel::GetInstance().AddPlayerInfo(kMe).iPlatformLogin = ByZank | ByLurvi;
        // Clears what the case before left, and only then sets the base and the two bonuses.
        end().bonuses[mySide()] = {};
        end().bonuses[mySide()][BONUS_BASE_EXPERIENCE] = 20;
        for (const auto bonus : {BONUS_ZANK_EXPERIENCE, BONUS_LURVI_EXPERIENCE})
            end().bonuses[mySide()][bonus] = added;
        openResult(Won);
        knowMe(600);
        std::string read;
        if (shown("VIPBuff")) read += "lurvi" + text("VIPBuff/txt_jiacheng");
        if (shown("Node_ZankTQ")) read += "zank" + text("Node_ZankTQ/txt_jiacheng");
        EXPECT_EQ(read, expected);
        result->Hide();
        // Lets the closing take effect before the next case opens its own screen.
        frames();
    }
}

TEST_F(ResultTest, WhatIsNotKnownYetFillsInLater) {
    // No profile is known here. The screen must open all the same and keep the part about the rank
    // hidden.
    openResult(Won);
    seconds(1.6f);
    EXPECT_FALSE(shown("Progress"));
    EXPECT_TRUE(isOpen(UI_TYPE_GAME_RESULT));
    knowMe(800);
    // The bar needs about a second for its forty steps, so by now it stands still.
    seconds(1.5f);
    EXPECT_TRUE(shown("Progress"));
    EXPECT_EQ(text("txt_jindu"), "800/1000");
    // 800 of 1000 points. The bar is a sum of forty small additions, hence the tolerance.
    EXPECT_NEAR(result->find<LoadingBar>("LoadingBar")->percent(), 80, 0.1f);
    tap(*result->find("btn_report"));
    EXPECT_TRUE(isOpen(UI_TYPE_GAME_REPORT));
}

TEST_F(ResultTest, AfterHisFirstWinHeLearnsThatGamesCanBeKept) {
    constexpr const char* kSlip = "TextContext";
    int saved = 0;
    // Counts how often saving is asked for and always answers that a screen has opened.
    addScreen(ways::SaveGame, [&saved] { return ++saved > 0; });
    // Both conditions are needed, a win and the flag GUIDE_REWARDED. The case that fulfils them
    // has to be the last, because the lines after the loop go on with its screen.
    const struct {
        Result how;
        GuideFlag flag;
        bool isTold;
    } kCases[] = {{Lost, GUIDE_REWARDED, false}, {Won, GUIDE_SAVE_TIP, false}, {Won, GUIDE_REWARDED, true}};
    for (const auto& game : kCases) {
        NewbieModel::GetInstance().m_nGuideFlag = game.flag;
        openResult(game.how);
        seconds(2);
        EXPECT_EQ(has(kSlip), game.isTold);
    }
    tap(*result->find("btn_save"));
    EXPECT_EQ(saved, 1);
    // Once he has followed the hint, it goes away.
    EXPECT_FALSE(has(kSlip));

    const auto isDimmed = [this] { return result->find("btn_save")->opacity() < 255; };
    EXPECT_FALSE(isDimmed()) << "its record is yet to come";
    // It is the notice that dims the button, not the tap, and after it a further tap must not ask
    // for saving again.
    notices().post(NOTIFY_ON_REVIEW_SAVED);
    EXPECT_TRUE(isDimmed());
    tap(*result->find("btn_save"));
    EXPECT_EQ(saved, 1);
}

TEST_F(ResultTest, AllThatIsEarnedIsShownOnceAndInTurn) {
    std::vector<ItemCount> items;
    // Keeps what was received and opens a plain layer of the expected type, so that there is a
    // real screen to wait for and to close.
    addScreen(ways::ItemsReceived, [&items](const ReceivedItems& received) {
        items = received.items;
        return openScreen<UIBaseLayer>(Screen::Manner{.type = UI_TYPE_ITEM_GET}) != nullptr;
    });
    addScreen<RankUpUILayer>(ways::FriendOvertaken);
    // A week's list of two, himself at the given place and a friend right behind him.
    const auto comeTo = [](int place) {
        RankListManager::GetInstance().OnResponseRelationRankDate(
            RANK_FRIENDS_WEEK,
            {.myPlace = place,
             .players = {{.place = place, .uin = kMe}, {.place = place + 1, .uin = kOthers}}});
    };
    // Place 5 is known before the game, so a later list with place 4 is a rise.
    comeTo(5);
    knowMe(90);
    // The number of rewards, then their ids, then how many there are of each.
    end().rewards[mySide()] = {2, {2007000013, 2007000014}, {1, 3}};
    PlayerModel::GetInstance().setLevelUpReward(500);
    openResult(Won);
    // Level 5 becomes 6, and the score goes from 90 to 120, which is enough for the next rank.
    // With the list that follows and the rewards, four things are now waiting.
    knowMe(120, 6);
    comeTo(4);
    EXPECT_FALSE(isOpen(UI_TYPE_LEVEL_UP)) << "the screen still comes in";

    // The order checked from here on is new level, friend overtaken, new rank, items; each opens
    // when the one before it is closed.
    seconds(3);
    ASSERT_TRUE(isOpen(UI_TYPE_LEVEL_UP));
    EXPECT_TRUE(screen(UI_TYPE_LEVEL_UP)->findIfAny("sp_6"));
    press(UI_TYPE_LEVEL_UP, "btn_close");
    ASSERT_TRUE(isOpen(UI_TYPE_RANK_UP));
    // The same list once more while its news is being read must not put it in the queue a second
    // time.
    comeTo(4);
    press(UI_TYPE_RANK_UP, "btn_close");
    // The new rank uses the same type as the new level, so being open is not proof enough, and the
    // text is read as well.
    ASSERT_TRUE(isOpen(UI_TYPE_LEVEL_UP));
    EXPECT_EQ(textOf(screen(UI_TYPE_LEVEL_UP)->find("txt_junxian")), "上等兵");
    // The screen of the new rank gets some time before its button is pressed.
    seconds(1.5f);
    press(UI_TYPE_LEVEL_UP, "btn_continue");
    ASSERT_TRUE(isOpen(UI_TYPE_ITEM_GET));
    ASSERT_EQ(items.size(), 2);
    EXPECT_EQ(items[1].count, 3);
    screen(UI_TYPE_ITEM_GET)->Hide();

    // Level, score and place are the same as before, so nothing may open again.
    knowMe(120, 6);
    comeTo(4);
    seconds(2);
    for (const eUIType type : {UI_TYPE_LEVEL_UP, UI_TYPE_RANK_UP, UI_TYPE_ITEM_GET})
        EXPECT_FALSE(isOpen(type));
}

TEST_F(ResultTest, AFriendWhomHeHasPassedIsNews) {
    addScreen<RankUpUILayer>(ways::FriendOvertaken);
    knowMe(90);
    // Builds a week of four with himself at the given place, and tells whether the news has opened
    // a few frames later.
    const auto listComes = [](int place) {
        Ranking week{.myPlace = place};
        for (int i = 1; i <= 4; ++i)
            week.players.push_back({.place = i, .uin = i == place ? kMe : kOthers + i});
        RankListManager::GetInstance().OnResponseRelationRankDate(RANK_FRIENDS_WEEK, week);
        frames(3);
        return isOpen(UI_TYPE_RANK_UP);
    };
    // The stand before the game, to which the later lists are compared.
    listComes(3);
    openResult(Won);
    seconds(3);
    // Staying at 3 is no news, and rising to 2 is. Afterwards neither the same place again nor a
    // fall back to 3 may open the screen.
    EXPECT_FALSE(listComes(3));
    ASSERT_TRUE(listComes(2));
    press(UI_TYPE_RANK_UP, "btn_close");
    EXPECT_FALSE(listComes(2)) << "he has heard of it";
    EXPECT_FALSE(listComes(3));
}

TEST_F(ResultTest, TwoNoticesAreBothRead) {
    AppStatusSvr::CNotifyVelmoEvent played;
    played.iRemindedType = 1;
    // 7300 seconds are a little over two hours, and the text gives the whole ones.
    played.iCurrGameTime = 7300;
    TimeModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_VELMO_EVENT, played});
    // Two bits set at once, so that two messages are due after the same game.
    end().lWinFlag[0] = 1 << 16 | 1 << 18;
    end().notice = 12;
    openResult(Lost);
    seconds(2);
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    // Both messages use the same type of box, so only their texts tell which of them is open. The
    // time played comes first.
    EXPECT_THAT(textOf(screen(UI_TYPE_MESSAGE_BOX)->find("Text_tips")), HasSubstr("2小时"));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    // Closing the first box has to bring the second.
    ASSERT_TRUE(isOpen(UI_TYPE_MESSAGE_BOX));
    EXPECT_THAT(textOf(screen(UI_TYPE_MESSAGE_BOX)->find("Text_tips")), HasSubstr("12分"));
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    EXPECT_FALSE(isOpen(UI_TYPE_MESSAGE_BOX));
}

TEST_F(ResultTest, OnlyAPlayerWhoLeavesEndsTheCompany) {
    openResult(Won);
    const auto canGoOn = [this] { return result->find<Widget>("btn_continue")->enabled(); };
    // Numbers that name none of the other three: one below the range, his own seat, and one past
    // the last. None of them may switch the button off.
    for (const int nobody : {-1, 0, 4}) notices().post(NOTIFY_RECONNECTOK_PLAYERSTAND, nobody);
    EXPECT_TRUE(canGoOn());
    notices().post(NOTIFY_RECONNECTOK_PLAYERSTAND, 3);
    EXPECT_FALSE(canGoOn());
}

TEST_F(ResultTest, ThePlayersTellWhetherTheyGoOn) {
    TableSession& session = TableSession::GetInstance();
    const SIDE side = *ChessLogic::Singleton().GetSideBySeat(3);
    // The finished game still has 20003 at this seat. The difference between the two is how the
    // screen can know, without a notice, that he has gone.
    session.m_adwSeatUin[side] = session.m_adwSeatUinKept[side] = 30000;  // a stranger has his seat by now
    std::uint32_t reported = 0;
    // The assignment is also the answer: a uin other than zero counts as a screen that has opened.
    addScreen(ways::ReportPlayer, [&reported](const PlayerReport& player) { return reported = player.uin; });
    openScreen<Table>(calls);
    openResult(Won);
    // Visible right after the opening, before a notice has come.
    EXPECT_TRUE(shown("Player_3/txt_leave"));
    EXPECT_EQ(text("Player_3/txt_nick"), "V20003") << "who has left is still named";
    notices().post(NOTIFY_QIPAO_SEATID, 3);
    // The notice names a seat and not a person, so the bubble that says he has left must hold
    // against it.
    EXPECT_TRUE(shown("Player_3/txt_leave")) << "it is the stranger who plays on";
    seconds(2);
    tap(*result->find("btn_continue"));
    EXPECT_THAT(calls, IsEmpty()) << "there is nobody to go on with";
    tap(*result->find("Player_3/btn_reportPeople"));
    // The report goes against the one who played, 20003, and not against the stranger 30000 who
    // sits there now.
    EXPECT_EQ(reported, kOthers + 3);

    notices().post(NOTIFY_QIPAO_SEATID, 1);
    EXPECT_TRUE(shown("Player_1/txt_continue"));
    // The other way round it does change: who wanted to go on can still leave, and the bubble then
    // says so.
    notices().post(NOTIFY_RECONNECTOK_PLAYERSTAND, 1);
    EXPECT_FALSE(shown("Player_1/txt_continue"));
    EXPECT_TRUE(shown("Player_1/txt_leave"));
    notices().post(NOTIFY_RECONNECTOK_PLAYERSTAND, 0);
    // His own row gets no bubble, even if a notice names his seat.
    EXPECT_FALSE(has("Player_0/bg_qipao"));
}

TEST_F(ResultTest, AnotherGameAnotherTable) {
    openScreen<Table>(calls);
    TableSession::GetInstance().setCurGameSceneID(11087);
    PlayerModel::GetInstance().AddPlayerInfo(kMe).llCoin = 1'000'000;
    openResult(Won);
    seconds(2);
    tap(*result->find("btn_continue"));
    tap(*result->find("btn_continue"));
    // Two taps, one call: until the answer comes, the button must not ask again.
    EXPECT_THAT(calls, ElementsAre("continue"));
    EXPECT_TRUE(isOpen(UI_TYPE_GAME_RESULT));
    // The result stays open until this notice says that the table is ready for the next game.
    notices().post(NOTIFY_ENTERREADYLAYER);
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_RESULT));

    openResult(Lost);
    seconds(2);
    tap(*result->find("btn_change"));
    // The list still holds the call from the first half. Changing tables closes the result at
    // once, without waiting for a notice.
    EXPECT_THAT(calls, ElementsAre("continue", "empty table"));
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_RESULT));
}

TEST_F(ResultTest, WhoHasNoSeatAnyMoreNeedNotStandUp) {
    // Stands before the table and the result are opened, since both choose what they are by it,
    // and lasts for the whole test.
    const Playing flipVariant(Play::FlipVariant);
    sitDown(ROOM_FANFAN);
    openScreen<Table>(calls);
    openResult(Lost);
    seconds(2);
    tap(*result->find("btn_change"));
    EXPECT_THAT(calls, IsEmpty()) << "first he stands up";
    // With no uin at any side he has no seat to give up, so the same button now leads straight to
    // another table.
    TableSession::GetInstance().m_adwSeatUin = {};  // the opponent has gone
    tap(*result->find("btn_change"));
    EXPECT_THAT(calls, ElementsAre("another table"));
}

TEST_F(ResultTest, OutOfTheRoomThereIsOnlyTheWayBack) {
    openScreen<Table>(calls);
    openResult(Won);
    seconds(2);
    // From here on he is out of the room, and both buttons bring a message in place of a game.
    notices().post(NOTIFY_ONLEAVEROOM);
    tap(*result->find("btn_change"));
    // The box needs its frames to open, because press uses the screen without asking whether it is
    // there.
    frames(2);
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    // After the wish for another table, the message leaves the result open; after the wish to go
    // on, closing the message closes the result too.
    EXPECT_TRUE(isOpen(UI_TYPE_GAME_RESULT));
    tap(*result->find("btn_continue"));
    frames(2);
    press(UI_TYPE_MESSAGE_BOX, "Button_ok");
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_RESULT));
    EXPECT_THAT(calls, IsEmpty());
}

TEST_F(ResultTest, NothingIsInventedWithoutASeat) {
    // The session is emptied while the finished game keeps its players. Empty seats alone must not
    // be shown as players who have left.
    TableSession::GetInstance().m_adwSeatUin = {};
    ChessLogic::Singleton().SetRoomType(ROOM_SIGUO_ANQI);
    openResult(Lost);
    EXPECT_FALSE(has("bg_qipao"));
    seconds(2);
    knowMe(50);
    // No bonuses were written, so the base is zero and the percentage stays hidden, also after the
    // profile has come.
    EXPECT_FALSE(shown("jiacheng"));
}

TEST_F(ResultTest, ALogoutWhileItComesInEndsIt) {
    // A reward is waiting and a score of 200 is to fly in, so there is plenty left to happen when
    // the screens go.
    PlayerModel::GetInstance().setLevelUpReward(500);
    end().lMilitaryRankScore[0] = 200;
    knowMe(10);
    openResult(Won);
    seconds(0.4f);
    UIManager::GetInstance().ClearAllUILayer();
    frame({1136, 640});
    // Long enough for everything that was started to fall due. Nothing of it may touch the closed
    // screen or open the next one.
    seconds(4);
    EXPECT_FALSE(isOpen(UI_TYPE_LEVEL_UP));
}

TEST_F(ResultTest, TheReportCountsPiecesAndStars) {
    GameData game;
    game.kills = 7;
    // Indexed by the kind of piece. Two engineers belong in the row Kill_13, and a kind that was
    // not set reads "0".
    game.reportRecord[CHESS_ENGINEER] = 2;
    game.reportScore = {241, 22, 0};
    auto& report = *openScreen<GameReportUILayer>(game);
    // Counts the visible ones among the five stars of a row.
    const auto stars = [&report](const char* row) {
        int lit = 0;
        for (int star = 1; star <= 5; ++star)
            lit += report.find(std::string(row) + "/img_star" + std::to_string(star))->visible();
        return lit;
    };
    EXPECT_EQ(textOf(report.find("txt_KillTotal")), "7");
    EXPECT_EQ(textOf(report.find("Kill_13/txtKillCount")), "2");
    EXPECT_EQ(textOf(report.find("Kill_2/txtKillCount")), "0");
    // The scores go to the rows in the order attack, defence and overall: 241 gives all five
    // stars, 22 gives one, and 0 gives none.
    EXPECT_EQ(stars("Attack"), 5);
    EXPECT_EQ(stars("Defence"), 1);
    EXPECT_EQ(stars("Overall"), 0);
    // A tap near the corner, outside any button looked up here, closes the report.
    tap(Vec2{20, 20});
    EXPECT_FALSE(isOpen(UI_TYPE_GAME_REPORT));
}

}  // namespace
}  // namespace game
