/*
 * Checks how a quest row is read from raw bytes, and how the task model follows the server's
 * messages. The reading test builds a row field by field and reads it back, with list counts at
 * and beyond their limits. The model tests hand records straight to the model's receive method,
 * then look at its counts, its lists and the last notice heard. The model is a singleton and
 * outlives each test, so the tests that need a list send one first.
 */
#include <gmock/gmock.h>

#include "game/config/ConfigLoadModel.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/tasks/TaskModel.h"
#include "game/notices/Tasks.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/ScreenTest.h"

namespace game {
namespace {

using Murnel::CQuestInfoDetail;

// A row of the table, each field where it stands in the file.
struct QuestRow {
    // Starts as zeros, so a field that isn't put reads as zero or as empty text. The last field
    // put below begins at 1162 and takes 4 bytes, which ends the row at 1166.
    std::vector<std::uint8_t> bytes = std::vector<std::uint8_t>(1166);
    QuestRow& put(std::size_t at, std::int32_t number, std::size_t width = 4) {
        // On a little-endian machine these are the low bytes: with a width of 2, 1 is stored as 01
        // 00. The width may not exceed the 4 bytes of the number.
        std::memcpy(&bytes[at], &number, width);
        return *this;
    }
    // No terminator is copied; the zeros that are already in the row end the text.
    QuestRow& put(std::size_t at, std::string_view text) {
        text.copy(reinterpret_cast<char*>(&bytes[at]), text.size());
        return *this;
    }
};

// The answer is the state of the buffer after reading, and `quest` is filled in even when the
// reading has failed.
bool isRead(const QuestRow& row, TQuestCfg* quest = nullptr) {
    ReadBuffer in(row.bytes);
    TQuestCfg read;
    read.read(in);
    if (quest) *quest = read;
    return bool(in);
}

TEST(QuestCfgTest, ListsHaveRoomThatIsNotUsed) {
    TQuestCfg quest;
    EXPECT_TRUE(isRead(QuestRow()
                           .put(0, 2005010001)
                           .put(36, "完成1局")
                           .put(436, 1)
                           .put(452, "对局")
                           .put(1000, "宝箱")
                           .put(1032, 2)
                           .put(1048, 2004000005)
                           .put(1104, 1, 2)
                           .put(1106, 2004000003)
                           .put(1162, 12),
                       &quest));
    EXPECT_EQ(quest.szDesc, "完成1局");
    ASSERT_EQ(quest.conditions.size(), 1u);
    EXPECT_EQ(quest.conditions[0].text, "对局");
    EXPECT_EQ(quest.szLotteryName, "宝箱");
    // The count at 1032 is 2, so two of the five places are kept, although only the second one was
    // given an item.
    ASSERT_EQ(quest.prizes.size(), 2u);
    EXPECT_EQ(quest.prizes[1].item, 2004000005);
    ASSERT_EQ(quest.vipPrizes.size(), 1u);
    EXPECT_EQ(quest.vipPrizes[0].item, 2004000003);
    EXPECT_EQ(quest.iGoto, 12);

    const std::pair<std::size_t, int> lists[] = {
        {436, 4}, {1032, 5}, {1104, 2}};  // their counts, and their room
    for (const auto& [at, room] : lists) {
        EXPECT_TRUE(isRead(QuestRow().put(at, room, 2)));
        // The list at 436 has room for 4: a count of 4 is read, and 5 makes the whole row fail.
        EXPECT_FALSE(isRead(QuestRow().put(at, room + 1, 2)));
        // A negative count needs the full width of its field. Two bytes of -1 in a field of four
        // would read as 65535, and test only the upper limit again.
        EXPECT_FALSE(isRead(QuestRow().put(at, -1, at == 1104 ? 2 : 4)));
    }
}

struct TasksTest : ScreenTest {
    TasksTest() {
        ConfigLoadModel::GetInstance().Init();
        // The name is copied into the handler, because `notice` refers to a list that is gone
        // after the loop.
        for (const auto& notice : {NOTIFY_ON_GET_TASK_LIST, NOTIFY_UPDATE_TASK_DATA})
            engine::notices().observe(&ear, notice, [this, name = notice.name] { heard = name; });
    }

    // The record's type is deduced from the id alone, which lets a test pass a bare braced list
    // such as {.iResult = 5}.
    template <class Record>
    void come(TamboHallCallbackID<Record> id, std::type_identity_t<Record> record) {
        tasks.OnCommandDataRecv({id, record});
    }
    // Each number in `done` becomes a condition with that much finished out of 9; {5, 3} makes two
    // conditions, 5 of 9 and 3 of 9.
    static CQuestInfoDetail quest(std::int32_t id, QuestState state, std::initializer_list<int> done = {}) {
        CQuestInfoDetail quest{.iQuestID = id, .bQuestState = state};
        for (const int number : done) quest.add_astCondList() = {.iExpectNum = 9, .iFinishedNum = number};
        return quest;
    }
    void listComes() {
        Murnel::CRspGetQuestInfoPara list{.iResult = 0};
        list.add_astDailyList() = quest(1, QUEST_REWARD_WAITS);
        list.add_astDailyList() = quest(2, QUEST_RUNNING, {3});
        list.add_astDailyList() = quest(2005030001, QUEST_RUNNING, {5, 3});  // the week card
        list.add_astWeeklyList() = quest(3, QUEST_REWARD_WAITS);
        list.add_astLinearList() = quest(4, QUEST_REWARD_WAITS);
        list.add_astLinearList() = quest(5, QUEST_REWARD_TAKEN);
        come(SC_TAMBOHALL_TASK_LIST, list);
    }

    TaskModel& tasks = TaskModel::GetInstance();
    engine::Ref ear;
    std::string_view heard;
};

TEST_F(TasksTest, RewardsThatWaitAreCounted) {
    listComes();
    EXPECT_EQ(heard, NOTIFY_ON_GET_TASK_LIST.name);
    // Quests 1 and 4 count. Quest 3 waits too but is a weekly one, 2 is still running, and the
    // reward of 5 is taken.
    EXPECT_EQ(tasks.GetFinishTaskNum(), 2) << "those of a week are shown nowhere";
    // This is the progress of the second condition in the week card's quest, which was sent as {5,
    // 3}.
    EXPECT_EQ(TableSession::GetInstance().m_nWeekCardValidateDay, 3);

    come(SC_TAMBOHALL_TASK_LIST, {.iResult = 5});
    EXPECT_EQ(tasks.GetFinishTaskNum(), 2) << "a refusal brings no list";
    // Unlike the refusal, this is a valid list without the week card's quest, so the days left
    // drop to zero.
    come(SC_TAMBOHALL_TASK_LIST, {.iResult = 0});
    EXPECT_EQ(TableSession::GetInstance().m_nWeekCardValidateDay, 0) << "it has run out";
    tasks.forgetPlayer();
    EXPECT_EQ(tasks.GetFinishTaskNum(), 0);
}

TEST_F(TasksTest, ProgressComesWhileHePlays) {
    listComes();
    Murnel::CNotifyUpdateQuest news{.nCount = 0};
    news.add_astQuestInfoList() = quest(2, QUEST_REWARD_WAITS, {9});
    news.add_astQuestInfoList() = quest(77, QUEST_REWARD_WAITS);
    come(SC_TAMBOHALL_TASK_UPDATE, news);
    EXPECT_EQ(heard, NOTIFY_UPDATE_TASK_DATA.name);
    // Quest 2 now waits as well, which makes 3. Quest 77 was in no list, so its update adds
    // nothing.
    EXPECT_EQ(tasks.GetFinishTaskNum(), 3) << "nothing is known of the last one";
    EXPECT_EQ(tasks.GetQuests().astDailyList[1].astCondList[0].iFinishedNum, 9);
}

TEST_F(TasksTest, TheTableHasThemAll) {
    const TQuestCfg* warmUp = TaskModel::GetTaskCfg(2005010001);
    ASSERT_TRUE(warmUp);
    EXPECT_FALSE(warmUp->szDesc.empty());
    // An id that isn't in the table gives null, so callers have to check before they use the row.
    EXPECT_FALSE(TaskModel::GetTaskCfg(1));
}

}  // namespace
}  // namespace game
