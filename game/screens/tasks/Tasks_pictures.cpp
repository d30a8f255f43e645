/*
 * Stages the task screen for a set of named pictures. Each entry calls open, which goes to the
 * screen, taps a tab if one is named, and a little later hands TaskModel a made-up list by the
 * same call that takes in the servers' answer. The fill function decides which quests are in that
 * list, and the VIP level is borrowed only while the model handles it.
 */
#include "engine/loop/Ticker.h"
#include "game/bridge/NetManager.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/tasks/TaskModel.h"
#include "game/shell/screens/Pictures.h"
#include "game/shell/screens/ways/Home.h"

namespace game {
namespace {

using Quests = Murnel::CRspGetQuestInfoPara;

// The slot is one just appended to a list. Assigning the whole quest comes first, as it would wipe
// a condition added before it.
void add(Murnel::CQuestInfoDetail& quest, std::int32_t id, QuestState state, std::int32_t done,
         std::int32_t wanted) {
    quest = {.iQuestID = id, .bQuestState = state};
    quest.add_astCondList() = {.iExpectNum = wanted, .iFinishedNum = done};
}

// The servers have answered by then, the home screen's question as well, and would say something else.
void open(const char* tab, int vipLevel, const std::function<void(Quests&)>& fill) {
    openScreen(ways::Tasks);
    if (tab) tap(tab);
    TaskModel& tasks = TaskModel::GetInstance();
    engine::ticker().once(&tasks, "pictures", 1.1f, [&tasks, vipLevel, fill](float) {
        PlayerModel& players = PlayerModel::GetInstance();
        PlayerOnlineInfo& me = players.AddPlayerInfo(players.GetMyUin());
        // The handling below sees the borrowed level; it is put back right after, so one picture
        // leaves no level behind for the next.
        const int level = std::exchange(me.iVipLevel, vipLevel);
        auto quests = std::make_unique<Quests>();
        quests->iResult = 0;
        fill(*quests);
        tasks.OnCommandDataRecv({SC_TAMBOHALL_TASK_LIST, *quests});
        me.iVipLevel = level;
    });
}

// Mixes the three states and keeps progress between nothing and complete, such as 47 of 50, so
// that one picture shows each kind of row.
void today(Quests& quests) {
    add(quests.add_astDailyList(), 2005010001, QUEST_REWARD_TAKEN, 1, 1);
    add(quests.add_astDailyList(), 2005010002, QUEST_RUNNING, 0, 1);
    add(quests.add_astDailyList(), 2005010003, QUEST_RUNNING, 2, 3);
    add(quests.add_astDailyList(), 2005010004, QUEST_REWARD_WAITS, 3, 3);
    add(quests.add_astLinearList(), 2005020001, QUEST_REWARD_WAITS, 5, 5);
    add(quests.add_astLinearList(), 2005020002, QUEST_RUNNING, 47, 50);
    add(quests.add_astLinearList(), 2005020004, QUEST_RUNNING, 3, 5);
}

const Pictures kTasks = {
    "tasks",
    {
        {"today", [] { open(nullptr, 0, today); }},
        {"today, with VIP rewards", [] { open(nullptr, 15, today); }},
        {"once", [] { open("Button_grow", 0, today); }},
        {"all done", [] { open("Button_grow", 0, [](Quests&) {}); }},
    },
};

}  // namespace
}  // namespace game
