/*
 * Checks how RankListManager takes in lists, what it tells and what it keeps. Most tests build a
 * reply in friendsCome() or worldComes() and hand it to OnCommandDataRecv(), so that it passes
 * through the routes as a real one would. Pictures are answered by a recorded HTTP table, and the
 * notices of both kinds of list are counted together in told. The last test asks the servers of
 * OnlineTest instead and waits for their answers.
 */
#include <gmock/gmock.h>

#include "clocks/TestClock.h"
#include "engine/media/Http.h"
#include "game/bridge/testing/OnlineTest.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/ranks/RankListManager.h"
#include "game/notices/Friends.h"
#include "game/shell/screens/ScreenTest.h"
#include "hall/community/messages/Ranks.h"

namespace game {
namespace {

using SorvGame::_ResponseRelationRankPara;
using SorvGame::_ResponseWorldRankPara;

constexpr std::uint32_t kMe = 10001;

// Sets the player's own uin before any list comes, since the manager treats his row differently
// from the others. The destructor takes the recorded HTTP away again, so that the next test
// doesn't use it.
struct RanksTest : ScreenTest {
    RanksTest() {
        PlayerModel::GetInstance().SetMyUin(kMe);
        for (const auto& notice : {NOTIFY_RANKSUCCESS, NOTIFY_RANKSUCCESSWORLD})
            engine::notices().observe(&ear, notice, [this] { ++told; });
    }
    ~RanksTest() override { engine::useHttp(nullptr); }

    // The first is at the top; each is named after his place.
    void friendsCome(std::int32_t list, int count, int result = 0) {
        auto reply = std::make_unique<_ResponseRelationRankPara>();
        reply->m_shResultID = std::int16_t(result);
        reply->m_unUin = kMe;
        reply->m_iRankID = list;
        reply->m_iMyRank = 2;
        for (int place = 1; place <= count; ++place) {
            auto& info = reply->add_m_stRankInfo();
            // The second row is the player himself, in line with m_iMyRank; the others get 501,
            // 503, 504 and so on. His value is thus 100 - 2 = 98.
            info.m_unUin = place == 2 ? kMe : 500 + place;
            info.m_iRank = place;
            info.m_iValue = 100 - place;
            info.m_stExData.set_m_abNick("棋友" + std::to_string(place));
            // The third has no address, for the case where there is nothing to fetch.
            if (place != 3) info.m_stExData.set_m_abAlbumURL("http://heads.example/?u=http://x&s=");
            // With the next byte these set bits 0 and 2 of the flags, which makes the 5 that is
            // expected below.
            info.m_stExData.m_abIdent[0] = 0x80;
            info.m_stExData.m_abIdent[1] = 0x02;
        }
        ranks.OnCommandDataRecv({SC_TAMBOHALL_RELATION_RANK, *reply});
    }
    void worldComes(std::int16_t list, int count) {
        auto reply = std::make_unique<_ResponseWorldRankPara>();
        reply->nRankID = list;
        // More than 32 bits hold, so a value cut short on its way would show.
        reply->stPlayerBestRankInfo.iBestScore = 5'000'000'000;
        reply->stPlayerBestRankInfo.iRank = 777;
        for (int place = 1; place <= count; ++place) {
            auto& info = reply->add_astBestRankInfos();
            // Place and uin go together: 1001 is first, 1300 is the 300th.
            info.dwUin = 1000 + place;
            info.iRank = place;
        }
        ranks.OnCommandDataRecv({SC_TAMBOHALL_WORLD_RANK, *reply});
    }

    engine::HttpTable& web = engine::recordHttp();
    RankListManager& ranks = RankListManager::GetInstance();
    engine::Ref ear;
    int told = 0;
};

TEST_F(RanksTest, EveryListIsKeptByItsNumber) {
    friendsCome(RANK_FRIENDS_WEEK, 3);
    friendsCome(RANK_FRIENDS_WEALTH, 1);
    worldComes(RANK_WORLD_MATCH, 300);
    // Two lists of friends and one of the world, one notice for each.
    EXPECT_EQ(told, 3);

    const Ranking& week = ranks.GetRelationRankData(RANK_FRIENDS_WEEK);
    EXPECT_EQ(week.myPlace, 2);
    EXPECT_EQ(week.myValue, 98);
    EXPECT_EQ(week.at(3)->nick, "棋友3");
    EXPECT_EQ(week.at(3)->vipFlags, 5);
    EXPECT_FALSE(week.at(4));
    EXPECT_EQ(ranks.GetRelationRankData(RANK_FRIENDS_WEALTH).players.size(), 1u);

    const Ranking& world = ranks.GetWorldRankData(RANK_WORLD_MATCH);
    EXPECT_EQ(world.players.size(), 300u);
    EXPECT_EQ(world.myPlace, 777);
    EXPECT_EQ(world.myValue, 5'000'000'000);
    // The whole list is kept, but a screen gets no more than 120 of it.
    EXPECT_EQ(ranks.GetCommonRankDate(RANK_WORLD_MATCH).size(), 120u);
    EXPECT_EQ(PlayerModel::GetInstance().GetPlayerInfo(1300)->iWorldRank, 300);
}

TEST_F(RanksTest, ThisWeeksPlaceIsToldBeforeTheListIsKept) {
    std::vector<std::pair<int, int>> places;  // told, and known at that time
    // Looks up the kept list from within the notice, since afterwards the new one would be there
    // in either order.
    engine::notices().observe(&ear, NOTIFY_RANKUP_DATA, [&](int place) {
        places.emplace_back(place, ranks.GetRelationRankData(RANK_FRIENDS_WEEK).myPlace);
    });
    for (const auto list : {RANK_FRIENDS_WEALTH, RANK_FRIENDS_WEEK}) friendsCome(list, 3);
    // One entry, as the wealth list doesn't post this notice. Its 2 is the new place, its 0 that
    // of the empty ranking kept until then.
    EXPECT_EQ(places, (std::vector<std::pair<int, int>>{{2, 0}}));
}

TEST_F(RanksTest, WhatBringsNothingChangesNothing) {
    friendsCome(RANK_FRIENDS_WEEK, 3);
    worldComes(RANK_WORLD_MATCH, 9);
    told = 0;
    // A result other than 0 ends the matter before any list is made; below, a world list without
    // players is dropped. Neither posts a success notice.
    friendsCome(RANK_FRIENDS_WEEK, 0, 1);
    worldComes(RANK_WORLD_MATCH, 0);
    EXPECT_EQ(told, 0);
    EXPECT_EQ(ranks.GetRelationRankData(RANK_FRIENDS_WEEK).players.size(), 3u);
    EXPECT_EQ(ranks.GetWorldRankData(RANK_WORLD_MATCH).players.size(), 9u);

    friendsCome(2003, 3);  // nobody has such a list, but these are friends all the same
    EXPECT_EQ(told, 1);
    // Its 3 is left out by isList(), so the notice comes but nothing is kept.
    EXPECT_TRUE(ranks.GetRelationRankData(2003).players.empty());
}

TEST_F(RanksTest, HeadsAreFetchedOnce) {
    web.answer("heads.example", 200, "picture");
    // Player 501 is named by two lists before his picture has come and by a third after the frames
    // in which it arrives; one request must do for all.
    friendsCome(RANK_FRIENDS_WEEK, 3);
    friendsCome(RANK_FRIENDS_WEALTH, 3);
    frames(2);
    friendsCome(RANK_FRIENDS_WEEK, 3);
    ASSERT_EQ(web.sent.size(), 1u) << "the second is the player himself, the third has none";
    // The outer address is asked for by https, the one inside it stays as it is, and the size 40
    // is added at the end.
    EXPECT_EQ(web.sent[0].url, "https://heads.example/?u=http://x&s=40");
    EXPECT_FALSE(PlayerModel::GetInstance().GetPlayerInfo(501)->strFacePath.empty());
    EXPECT_FALSE(PlayerModel::GetInstance().GetMyInfo()) << "his profile is still to come";
}

TEST_F(RanksTest, NotEverythingIsAPicture) {
    clocks::TestClock clock;
    // Every try uses the same player 501 and what he has is carried over, so the failures must
    // come before the success.
    const auto hasFile = [&](int code, const std::string& body) {
        clock += std::chrono::minutes(1);  // so soon after a failure nobody tries again
        web.answer("heads.example", code, body);
        friendsCome(RANK_FRIENDS_WEEK, 1);
        frames(2);
        return !PlayerModel::GetInstance().GetPlayerInfo(501)->strFacePath.empty();
    };
    EXPECT_FALSE(hasFile(404, "picture"));
    EXPECT_FALSE(hasFile(200, ""));
    // The body is no real picture: a status of 200 and something in it are enough here, even a
    // mebibyte of it.
    EXPECT_TRUE(hasFile(200, std::string(1 << 20, 'x')));
}

TEST_F(RanksTest, TheBestOfTheHighestRankWearAnother) {
    worldComes(RANK_WORLD_MATCH, 60);
    // Place 50 is the last to be raised, and rank 8 stays 8 even for the first. Uin 1200 isn't
    // among the 60 players, so his 9 stays too.
    for (const auto& [rank, place, worn] : {std::tuple(9, 50, 10), {9, 51, 9}, {8, 1, 8}, {9, 200, 9}})
        EXPECT_EQ(ranks.CheckMatchRankHonor(rank, 1000 + place), worn) << place;
}

struct RanksOnlineTest : OnlineTest {};

TEST_F(RanksOnlineTest, BothKindsComeFromTheServers) {
    auto& ranks = RankListManager::GetInstance();
    ranks.Init();
    logIn("lurvi-ming");
    // The questions go over the community link, so the test waits for it before asking.
    ASSERT_TRUE(stepUntil([&] { return hall().part<SorvGame::CCommunityLink>().isInUse(); }));
    ranks.refreshRankFromIndex(0, RANK_FRIENDS_WEEK, 100);
    ranks.refreshRankFromIndex(0, RANK_WORLD_MATCH, 100);
    // Waits for both together, as either answer may come first.
    EXPECT_TRUE(stepUntil([&] {
        return ranks.GetRelationRankData(RANK_FRIENDS_WEEK).myPlace > 0 &&
               ranks.GetWorldRankData(RANK_WORLD_MATCH).myPlace > 0;
    }));
    // The player's row is found by his own place, which shows that place and rows belong together.
    const int place = ranks.GetRelationRankData(RANK_FRIENDS_WEEK).myPlace;
    EXPECT_EQ(ranks.GetRelationRankData(RANK_FRIENDS_WEEK).at(place)->openId, "lurvi-ming");
}

}  // namespace
}  // namespace game
