/*
 * Plays a game to a surrender twice, first with the frames in the order they came, then with the
 * save answer last, and expects one new record in front, marked Won, each time.
 */
#include "game/models/replays/ReviewDataModel.h"
#include "game/table/TableTest.h"

namespace game {
namespace {

struct KeepReplayTest : TableTest {};

TEST_F(KeepReplayTest, AGameIsKeptWithItsResultWhicheverOfThemComesFirst) {
    const auto& replays = ReviewDataModel::GetInstance();
    ReviewDataModel::GetInstance().LoadFile();
    for (const bool isRecordLate : {false, true}) {
        const std::size_t before = replays.GetRecords(REVIEW_FILE_RECENT).size();
        GameResultModel::GetInstance().setAllResult(0, 0);
        enter(ROOM_DANTIAO_ANQI);
        beginGame();
        host->receive(2, XGAME_CMD_DATA(SID_SURRENDER, 2).bytes());
        // Every other frame moves ahead of the save answer and keeps its order, so the result is
        // heard first.
        if (isRecordLate)
            std::ranges::stable_partition(
                coming, [](const Frame& frame) { return frame[0] != SID_ANSWER_SAVE_GAME; });
        hear();
        ASSERT_EQ(replays.GetRecords(REVIEW_FILE_RECENT).size(), before + 1);
        EXPECT_EQ(replays.GetRecords(REVIEW_FILE_RECENT).front().result, GameResultModel::Won);
        controller->Hide();
    }
}

}  // namespace
}  // namespace game
