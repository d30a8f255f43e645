// The way into the ranked matches, with the test as player and servers.
#include <gmock/gmock.h>

#include "engine/ui/Ui.h"
#include "game/config/ConfigLoadModel.h"
#include "game/models/LoginModel.h"
#include "game/models/MatchModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/notices/Network.h"
#include "game/notices/Rooms.h"
#include "game/screens/match/MatchUILayer.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ScreenTest.h"
#include "game/shell/screens/ways/Rooms.h"
#include "game/text/StringParser.h"
#include "messages/community/Pellor.h"

namespace game {
namespace {

using namespace engine;

// Gives the tests a player and eight ranks. stand() changes the player silently, while
// tellSeason() goes through the model's handler and so reaches an open screen too.
struct MatchTest : ScreenTest {
    static constexpr std::uint32_t kMe = 10001;
    static constexpr std::int32_t kCoins = 2004000003, kFrame = 2007030009;

    MatchTest() {
        ConfigLoadModel::GetInstance().Init();
        PlayerModel::GetInstance().SetMyUin(kMe);
        LogicSvc_PersonalInfo::CMatchRankData ranks[8];
        for (auto& rank : ranks) {
            rank.iStar = 3;
            // The distance from the start of the array is the rank, so rank 0 is "A" and rank 2 is
            // "C". With eight entries rank 7 is the highest, on which the cases for the reward
            // rely.
            rank.szName[0] = std::int8_t('A' + (&rank - ranks));
        }
        MatchModel::GetInstance().SetMatchCfgInfo(ranks);
    }
    // Posts no notice. It has to be called before the screen is opened, or before a tellSeason()
    // that refreshes it. The assignment also resets the other fields of the entry.
    void stand(int rank, int best, int stars = 0) {
        auto& mine = PlayerModel::GetInstance().AddPlayerInfo(kMe).stMatchInfo.astMatchInfoData[0];
        mine = {.iMatchCurrRank = rank, .iMatchMaxRank = best, .iMatchCurrStar = stars};
    }
    // Rank 1 wins one item, rank 2 two, rank 3 three.
    static void tellSeason(std::int32_t id) {
        MatchSvr::CRspMatchInfoPara info{.iResult = 0};
        auto& match = info.add_astMatchTypeInfo();
        match = {.bMatchType = 0, .iMatchID = id, .iPeriod = 1};
        match.stMatchCfg.add_astOpenTimeSectionArray() = {{9, 5, 0}, {21, 30, 0}};
        // The place of a prize in the list is its rank, so rank 0 gets an empty one and there is
        // none from rank 4 on. The second item of a prize is the frame for 7 days and the others
        // are coins: rank 3 wins coins, the frame and coins again.
        for (int rank = 0; rank < 4; ++rank) {
            auto& prize = info.add_astTMatchPrizeCfg();
            for (int item = 0; item < rank; ++item)
                prize.add_astFixRewardList() =
                    item == 1 ? MatchSvr::MatchPrizeData{kFrame, 7} : MatchSvr::MatchPrizeData{kCoins, 500};
        }
        MatchModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_MATCH_INFO, info});
    }
    std::string text(const char* name) { return textOf(screen->find(name)); }
    std::size_t cells() { return screen->find("NodeRewardItem")->children().size(); }
    // Puts a space after each digit's name, the last one included, so season 11 reads "season1
    // season1 ".
    std::string season() {
        std::string read;
        for (const auto& digit : screen->find("NodeSeasonNum")->children()) read += digit->name() + " ";
        return read;
    }

    MatchUILayer* screen = nullptr;
};

TEST_F(MatchTest, WhatIsKnownFillsInAsItComes) {
    // Takes away what was gathered before, so that the check at the end concerns this screen
    // alone.
    takeMissingNames();
    screen = openScreen<MatchUILayer>();
    EXPECT_FALSE(screen->find("DuanWei")->visible());
    EXPECT_FALSE(screen->find("TextTime2")->visible());
    EXPECT_EQ(text("Text1"), game::textOf("MATCH_REWARD_TIP"));
    EXPECT_FALSE(screen->find("NodeSeasonNum")->visible()) << "there is no season 0";

    // The screen is already open and doesn't notice this by itself; the season told next refreshes
    // the badge as well.
    stand(2, 2, 1);
    tellSeason(12);
    EXPECT_TRUE(screen->find("NodeSeasonNum")->visible());
    // Match 12 is season 11, since the first match doesn't count.
    EXPECT_EQ(season(), "season1 season1 ");
    EXPECT_EQ(text("TextTime2"), "09:05-21:30");
    EXPECT_FALSE(screen->find("TextTime3")->visible());
    EXPECT_EQ(text("DuanWei/TextName"), "C");
    // One star of three is lit. The fourth is hidden because the fixture gives each rank three
    // stars.
    EXPECT_TRUE(screen->find("DuanWei/NodeStar1/Light")->visible());
    EXPECT_FALSE(screen->find("DuanWei/NodeStar2/Light")->visible());
    EXPECT_FALSE(screen->find("DuanWei/NodeStar4")->visible());
    // The first ID past the limit of 100 counts as no season, so the number disappears again.
    tellSeason(101);
    EXPECT_FALSE(screen->find("NodeSeasonNum")->visible());

    Pellor::CRspGetSceneOnlinePara numbers{.iResult = 0, .nNum = 1};
    numbers.OnlineTypeID[0] = MatchModel::kScene;
    numbers.PlayerNum[0] = 46;
    LoginModel::GetInstance().OnCommandDataRecv({SC_TAMBOHALL_ONLINE_PLAYER_NUM, numbers});
    // The number is shown multiplied by a factor for the scene; 46 staying 46 means that the
    // factor is 1 here.
    EXPECT_EQ(text("TextOnlineNum"), "46");
    EXPECT_THAT(takeMissingNames(), testing::IsEmpty());
}

TEST_F(MatchTest, TheBestRankIsRewarded) {
    const std::string frame = viewOf({kFrame, 7}).name + "(7天)", coins = viewOf({kCoins, 1}).name;
    // The third case tells the best rank from the current one: the player stands at 0 but is shown
    // the prize of rank 2. In the fourth, three rewards become the coins and one box, so two cells
    // and not three.
    const struct {
        int rank, best;
        std::string title, summary;
        std::size_t cells;
    } kCases[] = {
        {0, 0, game::textOf("MATCH_REWARD_TIP"), "", 0},
        {1, 1, "B", coins, 1},
        {0, 2, "C", coins + "," + frame, 2},
        {3, 3, "D", coins + ",D礼包", 2},
        {4, 4, game::textOf("MATCH_REWARD_TIP"), "", 0},  // beyond the table of prizes
        {7, 2, game::textOf("MATCH_REWARD_TIP"), "", 0},  // the highest, whatever the best is said to be
    };
    // The prizes are in the model before the first screen opens, so each opening shows its case at
    // once.
    tellSeason(2);
    for (const auto& player : kCases) {
        SCOPED_TRACE(player.best);
        stand(player.rank, player.best);
        screen = openScreen<MatchUILayer>();
        EXPECT_EQ(text("Text1"), player.title);
        EXPECT_EQ(text("Text3"), player.summary);
        EXPECT_EQ(cells(), player.cells);
    }
}

// The last two of the eight ranks show one star with a count instead of single stars, each with a
// node of its own.
TEST_F(MatchTest, TheHighestRanksCountTheirStars) {
    for (const auto& [rank, shown] : {std::pair(6, "NodeMultiStar1"), {7, "NodeMultiStar2"}}) {
        stand(rank, rank, 12);
        screen = openScreen<MatchUILayer>();
        EXPECT_TRUE(screen->find(shown)->visible());
        EXPECT_EQ(textOf(screen->find(std::string(shown) + "/TextStar")), "x12");
        EXPECT_FALSE(screen->find("Node_Star")->visible());
    }
}

TEST_F(MatchTest, TheButtonLeadsIntoTheRoomOfTheMatches) {
    Ref ear;
    std::int32_t entered = 0;
    // The scene is read inside the notice, at the moment when entering begins, and not after the
    // tap has run its course.
    notices().observe(&ear, NotifyOnEnterRoomBegin,
                      [&] { entered = TableSession::GetInstance().getCurGameSceneID(); });
    screen = openScreen<MatchUILayer>();
    tap(*screen->find("BtnStartGame"));
    EXPECT_EQ(entered, MatchModel::kScene);
    // No room answers here, so the test posts the success itself, and the screen has to close on
    // it.
    notices().post(NOTIFY_ON_ENTER_ROOM_SUCCESS);
    EXPECT_FALSE(isOpen(UI_TYPE_MATCH));
}

}  // namespace
}  // namespace game
