// The player's tasks, and what they bring him.
//
//     auto& tasks = TaskModel::GetInstance();
//     tasks.ReqGetTaskList();                          // "NOTIFY_ON_GET_TASK_LIST" when they have come
//     for (const auto& quest : tasks.GetQuests().list_astDailyList()) ...
//     tasks.ReqGetTaskReward(quest.iQuestID);
//
// However a claim ends, the player is told here, wherever he has gone, and the tasks are asked for anew. Until then
// `IsClaiming`.
//
// While he plays, the servers tell how he gets on: "NOTIFY_UPDATE_TASK_DATA", and the tasks are up to date.
#pragma once

#include "game/config/ConfigTable.h"
#include "game/models/NetModel.h"
#include "game/models/tasks/QuestCfg.h"
#include "game/shell/screens/EmptyList.h"
#include "messages/community/Murnel.h"

namespace game {

enum QuestState : std::uint8_t { QUEST_RUNNING = 1, QUEST_REWARD_WAITS = 2, QUEST_REWARD_TAKEN = 3 };

class TaskModel : public NetModel<TaskModel> {
public:
    void Update() override { ReqGetTaskList(); }
    void Init() override;
    void forgetPlayer() override;

    void ReqGetTaskList();
    void ReqGetTaskReward(std::int32_t quest);
    bool IsClaiming() const;
    // Of what only this client knows: 32 friends invited, 35 a game shown to others, 36 to one friend.
    void NotifyInviteFriend(std::int32_t event);

    const Murnel::CRspGetQuestInfoPara& GetQuests() const { return m_quests; }
    ListNews GetListNews() const;
    bool IsListComing() const;     // false also when the servers have left him without one again and again
    int GetFinishTaskNum() const;  // whose rewards wait
    static const TQuestCfg* GetTaskCfg(std::int32_t quest) {
        return configTable<QuestCfgLoader>().find(quest);
    }

private:
    friend NetModel;
    static std::span<const Route> routes();
    void OnGetTaskList(const Murnel::CRspGetQuestInfoPara& quests);
    void OnNoTaskList(const Unanswered& question);
    void OnGetTaskReward(const Murnel::CRspGetQuestPrize& prize);
    void OnNoTaskReward(const Unanswered& claim);
    void OnNotifyTaskUpdate(const Murnel::CNotifyUpdateQuest& news);

    Murnel::CRspGetQuestInfoPara m_quests;
    int m_silences = 0;  // questions for them without an answer, since the last one
};

}  // namespace game
