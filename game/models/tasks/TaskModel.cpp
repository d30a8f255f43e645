/*
 * Keeps the player's tasks as the servers last told them, claims rewards and reports events.
 * Requests go out by `request`, and `routes` leads what comes back to the handlers. A full list
 * replaces `m_quests`, an update overwrites single entries in it, and both renew the days of the
 * cards in `TableSession` before they post their notice. A claim that has gone out ends with a new
 * request for the list, so the state of a task is never worked out here.
 */
#include "game/models/tasks/TaskModel.h"

#include <algorithm>

#include "game/bridge/community/CommunityCommands.h"
#include "game/models/activities/ActivityModel.h"
#include "game/models/items/ItemModel.h"
#include "game/notices/Network.h"
#include "game/notices/Tasks.h"
#include "game/settings/player/TableSession.h"
#include "game/shell/screens/AtHome.h"
#include "game/shell/screens/ways/Items.h"

namespace game {
namespace {

using Murnel::CQuestInfoDetail;

// Cards that the player has bought are tasks, too: their progress is the days that are left.
void takeCards(std::span<const CQuestInfoDetail> quests) {
    auto& session = TableSession::GetInstance();
    // The second of each pair is a reference: assigning to `daysLeft` below writes into the
    // session, although the pairs are const.
    const std::pair<std::int32_t, std::int32_t&> cards[] = {{2005030001, session.m_nWeekCardValidateDay},
                                                            {2005040001, session.m_nMonthCardValidateDay}};
    for (const auto& [card, daysLeft] : cards) {
        const auto quest = std::ranges::find(quests, card, &CQuestInfoDetail::iQuestID);
        daysLeft = 0;  // one that has run out may not be listed
        if (quest == quests.end()) continue;
        const auto conditions = quest->list_astCondList();
        // The last condition holds the days. A card that is listed without conditions keeps the 0.
        if (!conditions.empty()) daysLeft = conditions.back().iFinishedNum;
    }
}

// A task that isn't in this list is passed over, not added, so the same change can be tried on one
// list after another.
void replaceIn(std::span<CQuestInfoDetail> quests, const CQuestInfoDetail& changed) {
    const auto quest = std::ranges::find(quests, changed.iQuestID, &CQuestInfoDetail::iQuestID);
    if (quest != quests.end()) *quest = changed;
}

}  // namespace

std::span<const TaskModel::Route> TaskModel::routes() {
    // The update has no handler for a missing answer, since it comes without a question.
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_TASK_LIST, &TaskModel::OnGetTaskList, &TaskModel::OnNoTaskList>,
        route<SC_TAMBOHALL_TASK_AWARD, &TaskModel::OnGetTaskReward, &TaskModel::OnNoTaskReward>,
        route<SC_TAMBOHALL_TASK_UPDATE, &TaskModel::OnNotifyTaskUpdate>,
    };
    return kRoutes;
}

void TaskModel::Init() {
    NetModel::Init();
    // The answer to a claim may have been lost with the line.
    engine::notices().observe(this, NOTIFY_ONRECONNECTINCHOOSEPLAYSCENE, [this] { ReqGetTaskList(); });
}

void TaskModel::forgetPlayer() {
    m_quests = *std::make_unique<Murnel::CRspGetQuestInfoPara>();  // too large for a phone's stack
    m_silences = 0;
}

void TaskModel::ReqGetTaskList() {
    request(CS_TAMBOHALL_QUERY_TASK_LIST);
}
// `OnGetTaskList` doesn't store a failed answer, so a list that has once come stays known while
// later requests fail.
ListNews TaskModel::GetListNews() const {
    return {.isKnown = m_quests.iResult == 0, .isAsked = isOpen({CS_TAMBOHALL_QUERY_TASK_LIST})};
}
// A question that is asked again and again would look like a list on its way for ever. After the
// third silence in a row this is false, even with the question still open.
bool TaskModel::IsListComing() const {
    constexpr int kMostSilences = 3;  // one may be the line's
    return GetListNews().isAsked && m_silences < kMostSilences;
}
void TaskModel::ReqGetTaskReward(std::int32_t quest) {
    request(CS_TAMBOHALL_QUERY_TASK_AWARD, {quest});
}
bool TaskModel::IsClaiming() const {
    return isOpen({CS_TAMBOHALL_QUERY_TASK_AWARD});
}
void TaskModel::NotifyInviteFriend(std::int32_t event) {
    request(CS_TAMBOHALL_NOTIFY_INVITE_FRIEND, {event});
}

int TaskModel::GetFinishTaskNum() const {
    // Only the daily and the linear list count; a reward that waits in one of the other three
    // isn't in this number.
    const auto waiting = [](std::span<const CQuestInfoDetail> quests) {
        return int(std::ranges::count(quests, QUEST_REWARD_WAITS, &CQuestInfoDetail::bQuestState));
    };
    return waiting(m_quests.list_astDailyList()) + waiting(m_quests.list_astLinearList());
}

void TaskModel::OnGetTaskList(const Murnel::CRspGetQuestInfoPara& quests) {
    // An error is an answer too: it ends the row of silences, but leaves the old tasks in place.
    m_silences = 0;
    if (quests.iResult != 0) return;
    m_quests = quests;
    takeCards(m_quests.list_astDailyList());
    engine::notices().post(NOTIFY_ON_GET_TASK_LIST);
    engine::notices().post(NOTIFY_GETTASKDATA, quests);
}

// They know which cards he has.
void TaskModel::OnNoTaskList(const Unanswered& question) {
    ++m_silences;
    // The count doesn't stop the asking, it only tells `IsListComing` to give up hope. A refusal
    // is counted as well, but not asked again.
    if (question.end != End::Refused) askAgain(question);
}

void TaskModel::OnGetTaskReward(const Murnel::CRspGetQuestPrize& prize) {
    // Both are asked for before the result is looked at: a refused claim, say for a reward already
    // taken, can mean that what is known here is out of date.
    ItemModel::AskWhatHeHas(SC_TAMBOHALL_TASK_AWARD);
    ReqGetTaskList();
    engine::notices().post(NOTIFY_GET_TASK_REWARD, prize);
    if (prize.iResult != 0) return tellOutcome(ActivityModel::GetResultInfo(prize.iResult));
    std::vector<ItemCount> items;
    for (const Murnel::CPrizeItem& item : prize.list_astPrizeList()) items.push_back({item.iID, item.iPara});
    // A prize without items opens no window.
    if (!items.empty()) openAtHome(ways::ItemsReceived, items);
}

void TaskModel::OnNoTaskReward(const Unanswered& claim) {
    ItemModel::GetInstance().TellOfNoAnswer(claim);
    // A claim that was never sent has changed nothing. After any other end the servers may have
    // carried it out, and only a new list can tell.
    if (claim.end != End::NotSent) ReqGetTaskList();
}

void TaskModel::OnNotifyTaskUpdate(const Murnel::CNotifyUpdateQuest& news) {
    for (const CQuestInfoDetail& changed : news.list_astQuestInfoList()) {
        // Only the first `nDailyCnt` entries of the array count, and the search must not reach
        // those behind them.
        replaceIn(std::span(m_quests.astDailyList).first(m_quests.nDailyCnt), changed);
        replaceIn(std::span(m_quests.astWeeklyList).first(m_quests.nWeeklyCnt), changed);
        replaceIn(std::span(m_quests.astAchieveList).first(m_quests.nAchieveCnt), changed);
        replaceIn(std::span(m_quests.astActivityList).first(m_quests.nActivityCnt), changed);
        replaceIn(std::span(m_quests.astLinearList).first(m_quests.nLinearCnt), changed);
        // This is set even if none of the five lists holds the task, and nothing in this model
        // takes it back.
        if (changed.bQuestState == QUEST_REWARD_WAITS)
            TableSession::GetInstance().m_bTaskRewardPending = true;
    }
    takeCards(m_quests.list_astDailyList());
    engine::notices().post(NOTIFY_UPDATE_TASK_DATA);
}

}  // namespace game
