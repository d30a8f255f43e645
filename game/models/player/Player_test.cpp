#include <gmock/gmock.h>

#include "game/board/result/GameResultModel.h"
#include "game/bridge/HallRecords.h"
#include "game/bridge/community/PersonalInfo.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/player/DisplayNick.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Players.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Everywhere.h"
#include "game/shell/screens/ways/Vip.h"
#include "messages/community/AppStatusSvr.h"
#include "messages/community/PostSvr.h"
#include "messages/community/ZIVOVip.h"

namespace game {
namespace {

using namespace LogicSvc_PersonalInfo;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(DisplayNickTest, CountsChineseTwice) {
    const std::string half = std::string("军棋").substr(0, 5);
    const std::pair<std::string, std::string> kNicks[] = {
        {"", ""},
        {"abcdefghij", "abcdefghij"},
        {"abcdefghijk", "abcdefghij..."},
        {"四国军棋好玩", "四国军棋好..."},
        {"a四国军棋好", "a四国军棋..."},
        {"好😀", "好😀"},
        {half, "军"},  // as servers cut names
        {"ab\x80"
         "cd",
         "ab"},
    };
    for (const auto& [nick, shown] : kNicks) EXPECT_EQ(displayNick(nick), shown) << nick;
    EXPECT_EQ(oneLine(half), "军");
    EXPECT_EQ(GetUtf8Len("a四😀"), 5);
}

struct PlayerTest : ScreenTest {
    static constexpr std::uint32_t kMe = 10001;

    PlayerTest() {
        ConfigLoadModel::GetInstance().Init();
        players().Init();
        players().SetMyUin(kMe);
        const auto hear = [this](const auto& notice) {
            engine::notices().observe(&ear, notice, [this, &notice](const auto&... uin) {
                heard.push_back((notice.name + ... + std::to_string(uin)));
            });
        };
        hear(NOTIFY_ON_COIN_CHANGE);
        hear(NOTIFY_UPDATE_GAMERESULT);
        hear(NOTIFY_GET_PLAYER_INFO);
        const auto opens = [this](const char* screen, int with) {
            heard.push_back("screen " + (screen + std::to_string(with)));
            return true;
        };
        addScreen(ways::VipLevel, [opens](int level) { return opens("level ", level); });
    }

    static PlayerModel& players() { return PlayerModel::GetInstance(); }
    static void come(TCMD_LOGIN_INFO info) {
        players().OnCommandDataRecv({SC_TAMBOHALL_PERSONAL_INFO, info});
    }
    std::vector<std::string> told() { return std::exchange(heard, {}); }

    engine::Ref ear;
    std::vector<std::string> heard;
};

TEST_F(PlayerTest, TakesOnlyTheSectionsThatWereAnswered) {
    TCMD_LOGIN_INFO info;
    info.dwUin = kMe;
    info.iRspQueryFlag = BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_PLAYER_INFO | BIT_FLAG_QUERY_FACE_NICK;
    info.llBeanAmt = 500;
    info.iDiamond = 9;
    info.iPlayerLvl = 4;
    info.iOpenInfo = 1;
    info.strNickName = "四国军棋好玩";
    info.strFaceUrl = "https://zank-head.example/7/";
    EXPECT_FALSE(players().GetMyInfo());
    come(info);
    const PlayerOnlineInfo& me = *players().GetMyInfo();
    EXPECT_THAT(told(), ElementsAre("NOTIFY_ON_COIN_CHANGE", "NOTIFY_UPDATE_GAMERESULT",
                                    "NOTIFY_GET_PLAYER_INFO10001"));
    EXPECT_EQ(me.llCoin, 500);
    EXPECT_EQ(me.iDiamond, 0);
    EXPECT_EQ(me.strDisplayNick, "四国军棋好...");
    EXPECT_EQ(me.strFaceUrl, "https://zank-head.example/7/40");

    info.iOpenInfo = 0;
    info.llBeanAmt = 700;
    info.iRspQueryFlag = BIT_FLAG_QUERY_PLAYER_INFO;
    come(info);
    EXPECT_EQ(me.llCoin, 500);
    EXPECT_EQ(me.iOpenInfo, 1);
    told();

    info.dwUin = 10002;
    info.iSceneNum = 32;
    info.iRspQueryFlag = BIT_FLAG_QUERY_ECSYS | BIT_FLAG_QUERY_PLAYER_INFO | BIT_FLAG_QUERY_SCENE_INFO;
    come(info);
    EXPECT_THAT(told(), ElementsAre("NOTIFY_GET_PLAYER_INFO10002"));
    EXPECT_EQ(players().GetPlayerInfo(10002)->iOpenInfo, 0);
    EXPECT_EQ(&me, players().GetMyInfo());
}

TEST_F(PlayerTest, CelebratesANewVipLevel) {
    TCMD_LOGIN_INFO info;
    info.iRspQueryFlag = BIT_FLAG_QUERY_PLAYER_INFO;
    std::string story;
    const auto levels = [&](std::uint32_t uin, std::initializer_list<int> all) {
        told();
        info.dwUin = uin;
        players().SetMyUin(uin);
        for (int level : all) {
            info.iVipLvl = level;
            come(info);
        }
        std::erase_if(heard, [](auto& word) { return !word.starts_with("screen"); });
        return told();
    };
    EXPECT_THAT(levels(kMe, {3, 3, 5, 4, 5}), ElementsAre("screen level 5"));
    EXPECT_THAT(levels(10002, {6}), IsEmpty()) << "another player's level is no news";

    const auto toldByServer = [&] {
        PostSvr::CNtfEventMsg event;
        event.nM_shEventType = 1;
        players().OnCommandDataRecv({SC_TAMBOHALL_NOTIFY_EVENT, event});
        return told();
    };
    levels(10003, {0});
    EXPECT_THAT(toldByServer(), ElementsAre("screen level 1"));
    EXPECT_THAT(levels(10003, {1}), IsEmpty()) << "once";
    EXPECT_THAT(toldByServer(), IsEmpty());
}

TEST_F(PlayerTest, EachAnswerToAVipOpensItsScreen) {
    constexpr int kInvited = 1608801;
    const struct {
        int command, result, growth, coupons, flag;
        std::string opens;
    } cases[] = {
        {2, 0, 0, 0, 0, ""},
        {2, 0, 10, 5, 0, "gift 2 of 10 and 5"},
        {2, 0, 10, 0, 1, "gift 1 of 10 and 0"},
        {2, 0, 0, 5, 2, "gift 3 of 0 and 5"},
        {2, 7, 10, 5, 0, ""},
        {2, kInvited, 10, 5, 0, "invitation"},
        {1, 0, 10, 5, 0, ""},  // the letter is open
    };
    std::string opened;
    addScreen(ways::VipInvitation, [&] { return opened = "invitation", true; });
    addScreen(ways::VipGift, [&](const DailyVipGift& gift) {
        opened = "gift " + std::to_string(gift.kind) + " of " + std::to_string(gift.growth) + " and " +
                 std::to_string(gift.coupons);
        return true;
    });
    for (const auto& [command, result, growth, coupons, flag, opens] : cases) {
        ZIVOVip::CRspVipEventPara event{.iCmdID = command};
        event.iResult = result;
        event.iPrizeVipGrowth = growth;
        event.iPrizeVipDianQuan = coupons;
        event.iPrizeFlag = flag;
        players().OnCommandDataRecv({SC_TAMBOHALL_VIP_EVENT, event});
        EXPECT_EQ(std::exchange(opened, ""), opens) << result << " " << flag;
    }
}

TEST_F(PlayerTest, IsOfferedTheGameThatHoldsHim) {
    constexpr int kPlaying = 1, kFlipRoom = 41087, kHiddenRoom = 11087;
    const auto isOffered = [](int status, int scene) {
        AppStatusSvr::CRspFetchPlayerGameStatus answer{.iSceneID = scene, .iPlayerGameStatus = status};
        players().OnCommandDataRecv({SC_TAMBOHALL_PLAYER_STATUS, answer});
        return UIManager::GetInstance().Close(UI_TYPE_MESSAGE_BOX);
    };
    EXPECT_TRUE(isOffered(kPlaying, kHiddenRoom));
    EXPECT_TRUE(isOffered(kPlaying, kFlipRoom));
    EXPECT_FALSE(isOffered(0, kFlipRoom));
}

TEST_F(PlayerTest, ExperienceLeadsFromLevelToLevel) {
    LevelTable levels;
    levels.read("exp=9\n; 1\n[0]\r\nexp = 30 ; a remark\r\nexp=5\n[x]\nexp=6\n [2]\n  exp=70\nother=1");
    EXPECT_EQ(std::vector({levels.expOf(0), levels.expOf(1), levels.expOf(2), levels.expOf(3)}),
              std::vector({-1, 30, -1, 70}));

    constexpr int kFirst = 50, kSecond = 110, kHighest = 30;
    players().UpdatePlayerLevel(5);  // nobody knows him yet
    EXPECT_FALSE(players().GetMyInfo());
    PlayerOnlineInfo& me = players().AddPlayerInfo(kMe);
    const struct {
        int level, had, earns, nowLevel, nowHas;
    } cases[] = {
        {1, 0, kFirst - 1, 1, kFirst - 1},     {1, 40, 10, 2, 0}, {1, 0, kFirst + kSecond + 7, 3, 7},
        {kHighest, 3, 1'000'000, kHighest, 3}, {1, 3, 0, 1, 3},   {1, 3, -9, 1, 3},
    };
    for (const auto& [level, had, earns, nowLevel, nowHas] : cases) {
        me.iLevel = level;
        me.llExp = had;
        players().UpdatePlayerLevel(earns);
        EXPECT_EQ(std::pair(me.iLevel, me.llExp), std::pair(nowLevel, std::int64_t(nowHas)))
            << earns << " at level " << level;
    }
}

TEST_F(PlayerTest, WhoeverHoldsARecordKeepsIt) {
    PlayerOnlineInfo& other = players().AddPlayerInfo(10002);
    EXPECT_EQ(players().DelPlayerInfo(10002), 0);
    EXPECT_EQ(players().DelPlayerInfo(10002), -1);
    EXPECT_NE(&players().AddPlayerInfo(10002), &other);
    EXPECT_EQ(other.dwUin, 10002);
}

TEST_F(PlayerTest, VipLevelsGrow) {
    for (const auto& [growth, level] : {std::pair(-1, -1), {0, 0}, {99, 0}, {100, 1}, {1'000'000, 15}})
        EXPECT_EQ(players().GetVipLevel(growth), level) << growth;
    EXPECT_GT(players().GetVipPowerCfg(15)->fRate, 0);
    EXPECT_FALSE(players().GetVipPowerCfg(16));
}

TEST_F(PlayerTest, ReadsListsOfPlayers) {
    const auto list = std::make_unique<AppStatusSvr::CRspQueryPlayerBaseInfo>();
    list->iResult = 0;
    list->iCount = 2;
    list->astPlayerInfoList[0] = {.dwUin = kMe, .Value = {99}};
    list->astPlayerInfoList[1] = {.dwUin = 10002, .iState = 1, .Value = {7, 2, 1200, 0, 300, 5, 3}};
    players().OnCommandDataRecv({SC_TAMBOHALL_ONLINE_LIST, *list});
    EXPECT_FALSE(players().GetPlayerInfo(kMe));
    const PlayerOnlineInfo& other = *players().GetPlayerInfo(10002);
    EXPECT_EQ(other.iLevel, 7);
    EXPECT_EQ(other.iFFQMilitaryRankScore, 300);
    EXPECT_EQ(other.stMatchInfo.astMatchInfoData[0].iMatchCurrStar, 3);
    EXPECT_EQ(other.iOnlineState, 0) << "not asked for";

    GameResultModel::GetInstance().Init();
    EXPECT_EQ(PlayerModel::GetPlayerMiltryName(other, true), "[下士]V10002");
}

}  // namespace
}  // namespace game
