/*
 * Shows the daily and the growth tasks in two lists, of which the open tab makes one visible.
 * Start draws what the model has and asks for the list; notices of new data lead back to InitView,
 * which sorts both lists, fills the rows and then shows the open tab.
 */
#include "game/screens/tasks/TaskUILayer.h"

#include "engine/ui/Ui.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/rewards/LoginRewardModel.h"
#include "game/notices/Questions.h"
#include "game/notices/Tasks.h"
#include "game/shell/screens/EmptyList.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/widgets/Grid.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

// Of so many tasks of a day a VIP level brings more.
std::size_t vipTasks() {
    const PlayerModel& players = PlayerModel::GetInstance();
    const PlayerOnlineInfo* me = players.GetMyInfo();
    const TVIPPowerCfg* power = me ? players.GetVipPowerCfg(me->iVipLevel) : nullptr;
    // Negative numbers are cut off before the conversion: -1 would become a huge size_t and make
    // every daily task a VIP one.
    return std::size_t(power ? std::max(power->iTasks, 0) : 0);
}

}  // namespace

TaskUILayer::TaskUILayer()
    : UIBaseLayer({.type = UI_TYPE_TASK, .popUp = true, .bgNameForSideHide = "Image_bg"},
                  {.layout = "UI/TaskUI/Layer.csb",
                   .widgets = {{"Node_Tabs", &m_tabs},
                               {"ListView_daily", &m_lists[Daily].view},
                               {"ListView_grow", &m_lists[Growth].view},
                               {"Image_hot1", &m_lists[Daily].redPoint},
                               {"Image_hot2", &m_lists[Growth].redPoint},
                               {"Txt_NoTask", &m_nothing},
                               {"Button_sign", [] { LoginRewardModel::GetInstance().ShowLoginReward(); }},
                               {"Button_close", &TaskUILayer::OnBtnCloseClick}},
                   .notices = {{NOTIFY_ON_GET_TASK_LIST, &TaskUILayer::InitView},
                               {NOTIFY_UPDATE_TASK_DATA, &TaskUILayer::InitView},
                               {NOTIFY_ON_QUESTION, [this] { ShowTab(m_tabs.open()); }}}}) {}

void TaskUILayer::Start() {
    m_tabs.finishAddBox();
    PlayerModel::GetInstance().ReqGetCoinDiamond();
    TaskModel::GetInstance().ReqGetTaskList();
    InitView();
}

void TaskUILayer::ShowTab(int tab) {
    for (int i = 0; i < Tabs; ++i) show(m_lists[i].view, i == tab);
    // Judges by the rows, so the lists must be filled before this is called. A question's notice
    // comes here too, as the reason for an empty list may have changed.
    showWhyEmpty(m_nothing, m_lists[tab].rows.empty(), TaskModel::GetInstance().GetListNews(),
                 textOf(tab == Daily ? "TasksDoneToday" : "TasksDoneForEver"));
}

// Whose reward waits comes first, then what is to be done. Of today's tasks those that are over stay to be seen.
void TaskUILayer::InitView() {
    const auto& quests = TaskModel::GetInstance().GetQuests();
    // Goes through the list once for each state, so the states set the order and tasks of the same
    // state keep theirs. VIP goes by the place in the list as received: with 2, the tasks at 0 and
    // 1 have it wherever they end up. Tasks without configuration are left out but keep their
    // place in this count.
    const auto sorted = [](auto list, std::initializer_list<QuestState> states, std::size_t vip) {
        std::vector<CTaskInfo> tasks;
        for (const QuestState state : states)
            for (std::size_t i = 0; i < list.size(); ++i)
                if (list[i].bQuestState == state && TaskModel::GetTaskCfg(list[i].iQuestID))
                    tasks.push_back({list[i], i < vip});
        return tasks;
    };
    ShowList(m_lists[Daily], sorted(quests.list_astDailyList(),
                                    {QUEST_REWARD_WAITS, QUEST_RUNNING, QUEST_REWARD_TAKEN}, vipTasks()));
    // Finished growth tasks disappear, and the 0 means that none counts as VIP.
    ShowList(m_lists[Growth], sorted(quests.list_astLinearList(), {QUEST_REWARD_WAITS, QUEST_RUNNING}, 0));
    ShowTab(m_tabs.open());
}

void TaskUILayer::ShowList(List& list, const std::vector<CTaskInfo>& tasks) {
    // Brings the rows to the number of tasks, on which the index in the next line relies.
    EnsureGridCount(list.view, list.rows, int(tasks.size()));
    for (std::size_t i = 0; i < tasks.size(); ++i) list.rows[i]->SetData(tasks[i].quest, tasks[i].vip);
    // Waiting rewards are sorted to the front, so the first task tells whether there is one.
    show(list.redPoint, !tasks.empty() && tasks.front().quest.bQuestState == QUEST_REWARD_WAITS);
}

}  // namespace game
