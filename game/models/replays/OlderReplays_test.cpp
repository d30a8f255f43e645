/*
 * Checks that ReviewDataManager stores replays in a fixed layout, keeps a limited number of recent
 * ones and loses none when a disk is full or a file damaged. A game is one .alt file named by its
 * time key, with a record in summary.idx of the same folder. The tests store games through
 * AutoSaveReplay() under a clock they move themselves, then read the index, single games or the
 * raw bytes.
 */
#include <gmock/gmock.h>

#include "engine/assets/FullDisk.h"
#include "engine/scene/StageTest.h"
#include "game/models/replays/ReplayTest.h"
#include "game/models/replays/ReviewDataManager.h"
#include "game/settings/player/TableSession.h"

namespace game {
namespace {

using namespace std::string_view_literals;
using engine::files;

// The phone is optional so that the bodies can set the order: shared objects are released before
// it is made, and again after it is gone.
struct OlderReplaysTest : engine::StageTest {
    OlderReplaysTest() {
        releaseShared();
        phone.emplace();
    }
    ~OlderReplaysTest() override {
        phone.reset();
        releaseShared();
    }
    std::string path(const char* folder, const std::string& name) const {
        return phone->folder + folder + "/10001" + name;
    }
    void store(int games) {
        // The clock moves on a minute after each game, which gives each its own time key. The
        // number of the game is both its result and its second byte, so it can be told apart
        // later.
        for (int i = 0; i < games; ++i, phone->clock += std::chrono::minutes(1))
            ASSERT_TRUE(replays.AutoSaveReplay(std::array<std::uint8_t, 2>{7, std::uint8_t(i)}, i));
    }

    std::optional<ReplayPhone> phone;
    const ReviewDataManager replays{};
};

TEST_F(OlderReplaysTest, FilesAreAsOtherVersionsOfTheClientReadThem) {
    TableSession::GetInstance().m_nGameRoomType = ROOM_DANTIAO_ANQI;
    TableSession::GetInstance().m_adwSeatUin[0] = ReplayPhone::kMe;
    PlayerModel::GetInstance().AddPlayerInfo(ReplayPhone::kMe).cGender = 'F';
    ASSERT_TRUE(replays.AutoSaveReplay(std::array<std::uint8_t, 3>{1, 2, 3}, 5));

    // An index is 8 bytes and then 104 for each record. Both strings start as zeros, so the
    // comparison also covers the bytes that aren't put below.
    std::string index(8 + 104, '\0'), game(8264, '\0');
    const auto put = [](std::string& file, std::size_t at, std::string_view part) {
        part.copy(file.data() + at, part.size());
    };
    // The suffix keeps the zeros inside; a plain literal would end at the first of them. The 5 at
    // place 8 is the result given above.
    put(index, 0, "\1\0\0\0\1\0\0\0\5"sv);
    put(index, 12, "2020-01-0112:00:00");
    put(index, 44, "\2");
    put(index, 78, "2020-01-01 12:00");
    put(index, 108, "F");
    EXPECT_EQ(files().read(path("zuijinFupan", "summary.idx")), index);
    put(game, 0, "\1");
    put(game, 4, "2020-01-01 12:00");
    put(game, 36, "\2");
    put(game, 70, "\1\2\3");
    EXPECT_EQ(files().read(path("zuijinFupan", "2020-01-0112:00:00.alt")), game);
}

TEST_F(OlderReplaysTest, TheThirtyLatestStayAndASavedOneMovesWhole) {
    store(32);
    auto recent = replays.getReviewIndex(REVIEW_FILE_RECENT);
    ASSERT_EQ(recent.size(), 30u);
    // Of the results 0 to 31 the two oldest have gone, so the list runs from 31 down to 2.
    EXPECT_EQ(recent.front().result, 31);
    EXPECT_EQ(recent.back().result, 2);
    EXPECT_FALSE(replays.GetSelectItem("2020-01-0112:00:00", REVIEW_FILE_RECENT))
        << "it went with its record";

    // The positions run from 0 to 29, so 30 is just past the end.
    EXPECT_FALSE(replays.UserSaveReplay(30));
    // Position 4 holds result 27. It leaves the recent list, which then runs 31, 30, 29, 28, 26,
    // so position 1 below is 30.
    EXPECT_TRUE(replays.UserSaveReplay(4));
    EXPECT_TRUE(replays.UserSaveReplay(1));
    const auto saved = replays.getReviewIndex(REVIEW_FILE_SAVED);
    ASSERT_EQ(saved.size(), 2u);
    EXPECT_EQ(saved[0].result, 30) << "the newest first";
    // Result 27 is 0x1b, the second byte that store() gave that game.
    EXPECT_EQ(replays.GetSelectItem(saved[1].timeKey, REVIEW_FILE_SAVED)->data.substr(0, 3), "\7\x1b\0"sv);
    EXPECT_FALSE(replays.GetSelectItem(saved[1].timeKey, REVIEW_FILE_RECENT));
    EXPECT_EQ(replays.getReviewIndex(REVIEW_FILE_RECENT).size(), 28u);
    EXPECT_TRUE(replays.DeleteSelectItems(0, REVIEW_FILE_SAVED));
    // One saved game is left after the first deletion, so position 1 no longer exists.
    EXPECT_FALSE(replays.DeleteSelectItems(1, REVIEW_FILE_SAVED));
}

TEST_F(OlderReplaysTest, WhatCannotBeReadOrCopiedIsNoLoss) {
    store(3);
    {
        // The disk is full just within these braces; the count afterwards shows that neither
        // failure touched the three games.
        const engine::FullDisk full;
        EXPECT_FALSE(replays.UserSaveReplay(0));
        EXPECT_FALSE(replays.AutoSaveReplay({}, 9));
    }
    EXPECT_EQ(replays.getReviewIndex(REVIEW_FILE_RECENT).size(), 3u);
    const std::string newest = replays.getReviewIndex(REVIEW_FILE_RECENT).front().timeKey;
    const std::string file = files().read(path("zuijinFupan", newest + ".alt"));
    files().write(path("zuijinFupan", newest + ".alt"), file.substr(0, file.size() - 1));
    EXPECT_FALSE(replays.GetSelectItem(newest, REVIEW_FILE_RECENT)) << "a byte is missing";
    EXPECT_FALSE(replays.UserSaveReplay(0));
    EXPECT_EQ(replays.getReviewIndex(REVIEW_FILE_RECENT).size(), 3u);

    std::string index = files().read(path("zuijinFupan", "summary.idx"));
    // The number at places 4 to 7 is spoilt and the last record loses a byte. Two of three records
    // still come back, so reading goes by the bytes that are there.
    index[4] = index[5] = index[6] = index[7] = char(0xFF);
    files().write(path("zuijinFupan", "summary.idx"), index.substr(0, index.size() - 1));
    EXPECT_EQ(replays.getReviewIndex(REVIEW_FILE_RECENT).size(), 2u) << "the whole ones";
}

}  // namespace
}  // namespace game
