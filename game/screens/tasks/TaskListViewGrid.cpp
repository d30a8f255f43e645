/*
 * Shows one task with its reward and progress, and offers the button that suits its state. SetData
 * keeps a copy of the quest, from which the later presses take their number. Claiming goes through
 * TaskModel; going to the task looks up a place in a table and closes the task screen.
 */
#include "game/screens/tasks/TaskListViewGrid.h"

#include "engine/ui/Ui.h"
#include "game/models/items/ItemModel.h"
#include "game/notices/Questions.h"
#include "game/screens/home/HomeUILayer.h"
#include "game/shell/screens/UIManager.h"
#include "game/shell/screens/ways/Home.h"
#include "game/shell/screens/ways/Players.h"
#include "game/shell/screens/ways/Store.h"
#include "game/shell/widgets/Once.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using engine::show;

// Calls a method of the home screen, or does nothing if that screen is not there. Method and
// arguments are template arguments, so each instance is a plain void() and fits the pointer in
// kPlaces.
template <auto press, int... with>
void atHome() {
    if (auto* home = UIManager::GetInstance().GetUILayer<HomeUILayer>(UI_TYPE_HOME)) (home->*press)(with...);
}

void goToFriendRanks() {
    atHome<&HomeUILayer::OnBtnPageClick>();
    // The page is pressed first, then the tab with the number 1.
    atHome<&HomeUILayer::OnRankTabClick, 1>();
}

// Where tasks send the player. There are others, for which he stays at home.
constexpr struct {
    std::int32_t kind;
    void (*go)();
} kPlaces[] = {
    {1, [] { openScreen(ways::Recharge, RECHARGE_TAB_DIAMOND); }},
    {2, [] { openScreen(ways::Recharge, RECHARGE_TAB_COIN); }},
    {4, atHome<&HomeUILayer::OnBtnAnqiClick>},
    {5, atHome<&HomeUILayer::OnBtnMingqiClick>},
    {6, atHome<&HomeUILayer::OnBtnDantiaoClick>},
    {7, atHome<&HomeUILayer::OnBtnMatchClick>},
    {9, goToFriendRanks},
    {10, [] { openScreen(ways::Friends); }},
    {11, [] { openScreen(ways::Friends); }},
    {12, atHome<&HomeUILayer::OnBtnFanfanClick>},
    {13, atHome<&HomeUILayer::PlayNodeRight2Animation>},
};

ItemView viewOf(const TQuestCfg::Prize& prize) {
    constexpr int kLongest = 500;
    ItemView view = game::viewOf(ItemCount{prize.item, prize.count});
    // isTimed must be read before view.time is overwritten in the next line. 7 days give "7" with
    // the ending; 0 or 501 days count as for ever.
    const bool ends = prize.days >= 1 && prize.days <= kLongest, isTimed = !view.time.empty();
    view.time = ends ? std::to_string(prize.days) + textOf("loginCountEnd") : textOf("item_forever");
    view.text = isTimed ? view.time : std::to_string(prize.count);  // one is lent for days, and not counted
    return view;
}

// A prize that is drawn has a name of its own.
ItemView drawnPrize(const TQuestCfg& task) {
    const TLotteryCfg* lottery = ItemModel::GetLotteryCfg(task.iLotteryID);
    // Without a lottery entry the view starts empty, but the task's own name for the prize is
    // still shown.
    ItemView view = lottery ? game::viewOf(ItemCount{lottery->iItemID, 1}) : ItemView();
    view.text.clear();
    view.name = task.szLotteryName;
    view.time = textOf("item_forever");
    return view;
}

ItemView rewardOf(const TQuestCfg& task, bool vip) {
    // A VIP gets the ordinary prizes if the task has none for him. Only the first prize of the
    // list is shown.
    const auto& prizes = vip && !task.vipPrizes.empty() ? task.vipPrizes : task.prizes;
    if (!prizes.empty()) return viewOf(prizes.front());
    return task.iLottery > 0 ? drawnPrize(task) : ItemView();
}

}  // namespace

TaskListViewGrid::TaskListViewGrid() {
    build(*this, {.layout = "UI/TaskUI/grid.csb",
                  .widgets = {{"Text_itemName", &m_txtItemName},
                              {"Text_des", &m_txtDes},
                              {"Text_finish", &m_txtFinish},
                              {"Image_proNode", &m_proNode},
                              {"LoadingBar_pro", &m_barPro},
                              {"Text_proNum", &m_txtProNum},
                              {"Button_get", &m_btnGet, once([this] { OnBtnGetClick(); })},
                              {"Button_goto", &m_btnGoto, &TaskListViewGrid::OnBtnGotoClick},
                              {"Image_vip", &m_imgVip},
                              {"Image_mask", &m_imgMask}},
                  .notices = {{NOTIFY_ON_QUESTION, &TaskListViewGrid::EnableGet}}});
    // If the layout has no such place, the reward is in no tree, but m_reward still owns it and it
    // can be filled as usual.
    if (engine::Node* place = find("Image_itemIcon")) place->add(m_reward);
}

void TaskListViewGrid::SetData(const Murnel::CQuestInfoDetail& quest, bool vip) {
    m_quest = quest;
    const TQuestCfg* task = TaskModel::GetTaskCfg(quest.iQuestID);
    engine::setText(m_txtDes, task ? task->szDesc : "");
    // A task missing from the configuration is shown as an empty one, without description or
    // reward.
    ShowReward(task ? *task : TQuestCfg(), vip);
    show(m_imgVip, vip);
    ShowProgress();
}

void TaskListViewGrid::ShowReward(const TQuestCfg& task, bool vip) {
    const ItemView reward = rewardOf(task, vip);
    m_reward->setVisible(reward.id != 0);
    m_reward->SetData(reward);
    // The name stands in m_txtItemName, together with the count or the days.
    m_reward->HideName();
    engine::setText(m_txtItemName, reward.text + reward.name);
}

void TaskListViewGrid::ShowProgress() {
    const bool isRunning = m_quest.bQuestState == QUEST_RUNNING;
    const auto conditions = m_quest.list_astCondList();
    show(m_txtFinish, !isRunning);
    show(m_btnGet, m_quest.bQuestState == QUEST_REWARD_WAITS);
    show(m_btnGoto, isRunning);
    // Running offers the way there, a waiting reward offers the claim, and every other state is
    // masked.
    show(m_imgMask, !isRunning && m_quest.bQuestState != QUEST_REWARD_WAITS);
    show(m_proNode, isRunning && !conditions.empty());
    // Stands before the return, since a task without conditions can have a reward to claim too.
    EnableGet();
    if (conditions.empty()) return;
    const auto [wanted, done] = conditions.front();
    // Multiplied in 64 bits, as 30,000,000 * 100 would not fit into 32. 7 of 30 give 700 / 30 = 23
    // percent; a wanted 0 gives 0 instead of a division by zero.
    engine::setPercent(m_barPro, wanted == 0 ? 0.f : float(std::int64_t{done} * 100 / wanted));
    engine::setText(m_txtProNum, std::to_string(done) + "/" + std::to_string(wanted));
}

void TaskListViewGrid::EnableGet() {
    // One claim under way blocks the button in every row. The notice bound in the constructor
    // brings each row back here.
    engine::setEnabled(m_btnGet, !TaskModel::GetInstance().IsClaiming());
}

void TaskListViewGrid::OnBtnGetClick() {
    TaskModel::GetInstance().ReqGetTaskReward(m_quest.iQuestID);
}

void TaskListViewGrid::OnBtnGotoClick() {
    const TQuestCfg* task = TaskModel::GetTaskCfg(m_quest.iQuestID);
    // A missing task looks for 0, which is not in the table. The task screen closes even if no
    // place is found.
    const auto* place =
        std::ranges::find(kPlaces, task ? task->iGoto : 0, [](auto& row) { return row.kind; });
    if (place != std::end(kPlaces)) place->go();
    if (Screen* tasks = UIManager::GetInstance().GetUILayer(UI_TYPE_TASK)) tasks->Hide();
}

}  // namespace game
