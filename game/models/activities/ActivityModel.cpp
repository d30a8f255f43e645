#include "game/models/activities/ActivityModel.h"

#include <algorithm>

#include "engine/assets/Prefs.h"
#include "game/bridge/community/CommunityCommands.h"
#include "game/config/ConfigTable.h"
#include "game/models/TimeModel.h"
#include "game/models/payments/Payments.h"
#include "game/models/player/PlayerModel.h"
#include "game/models/rewards/PackageRewardCfg.h"
#include "game/models/tasks/TaskModel.h"
#include "game/notices/Activities.h"
#include "game/notices/Tasks.h"
#include "game/shell/screens/MessageBoxUILayer.h"
#include "game/text/StringParser.h"

namespace game {
namespace {

using namespace ZIVOActivity;

constexpr std::int32_t kHasEnded = 1012;

template <auto id>
void ask(std::int32_t command, std::int32_t kind, std::int32_t number) {
    using Command = std::remove_const_t<typename decltype(id)::Record>;
    if constexpr (requires { Command{command, kind, number}; })
        NetManager::sharedNetManager().OnSendMessage({id, Command{command, kind, number}});
    else
        NetManager::sharedNetManager().OnSendMessage({id, Command{command, kind}});
}

// Those that have something to tell, each by a request of its own.
constexpr struct Kind {
    int kind;
    void (*ask)(std::int32_t command, std::int32_t kind, std::int32_t number);
    const engine::Notice<>* answered;
    bool endsQuietly = false;
} kKinds[] = {
    {ACTIVITY_SPEC_LOGIN, ask<CS_TAMBOHALL_SPEC_LOGIN_ACTIVITY>, &NOTIFY_ON_QUERY_ACTIVITY_SPEC_LOGIN},
    {ACTIVITY_ACC_LOGIN, ask<CS_TAMBOHALL_ACC_LOGIN_ACTIVITY>, &NOTIFY_ON_QUERY_ACTIVITY_ACC_LOGIN, true},
    {ACTIVITY_VIP_LEVEL, ask<CS_TAMBOHALL_VIP_LEVEL_ACTIVITY>, &NOTIFY_ON_QUERY_ACTIVITY_VIP_LEVEL},
    {ACTIVITY_CHARGE, ask<CS_TAMBOHALL_CHARGE_ACTIVITY>, &NOTIFY_ON_QUERY_ACTIVITY_CHARGE, true},
    {ACTIVITY_TICKET, ask<CS_TAMBOHALL_TICKET_ACTIVITY>, &NOTIFY_ON_QUERY_ACTIVITY_TICKET},
    {ACTIVITY_DIAMOND, ask<CS_TAMBOHALL_DIAMOND_ACTIVITY>, &NOTIFY_ON_QUERY_ACTIVITY_DIAMOND},
    {ACTIVITY_KEY_EXCHANGE, ask<CS_TAMBOHALL_KEY_EXCHANGE_ACTIVITY>, &NOTIFY_ON_QUERY_ACTIVITY_KEY_EXCHANGE},
    {ACTIVITY_LIMIT_TOTAL_CHARGE, ask<CS_TAMBOHALL_LIMIT_TOTAL_CHARGE_ACTIVITY>,
     &NOTIFY_ON_QUERY_ACTIVITY_LIMIT_TOTAL_CHARGE, true},
    {ACTIVITY_COMMENT, ask<CS_TAMBOHALL_COMMENT_ACTIVITY>, &NOTIFY_ON_QUERY_ACTIVITY_COMMENT},
};

const Kind* findKind(int kind) {
    const auto* found = std::ranges::find(kKinds, kind, &Kind::kind);
    return found == std::end(kKinds) ? nullptr : found;
}

// The answers say the same in different words.
template <class Answer>
ActivityState stateOf(const Answer& answer) {
    ActivityState state{.command = answer.iCmdID};
    if constexpr (requires { answer.nAccLoginDays; }) state.reached = answer.nAccLoginDays;
    if constexpr (requires { answer.nMaxVipLvl; }) state.reached = answer.nMaxVipLvl;
    if constexpr (requires { answer.iTotalPay; }) state.reached = answer.iTotalPay;
    if constexpr (requires { answer.iKeyCount; }) state.reached = answer.iKeyCount;
    if constexpr (requires { answer.iClientValue1; }) state.reached = answer.iClientValue1;

    if constexpr (requires { answer.nFlag; }) state.taken = {answer.nFlag != 0};
    if constexpr (requires { answer.szGetPrizeFlag; })
        for (const auto flag : answer.bytes_szGetPrizeFlag()) state.taken.push_back(flag == 1);
    if constexpr (requires { answer.szFirstBuyFlag; })
        for (const auto flag : answer.bytes_szFirstBuyFlag()) state.taken.push_back(flag != 0);
    if constexpr (requires { answer.szExchangeTimes; })
        for (const auto times : answer.bytes_szExchangeTimes()) state.taken.push_back(times);

    for (const PrizeItem& prize : answer.list_astPrizeList()) state.items.push_back({prize.iID, prize.iPara});
    return state;
}

std::string firstLookKey(int kind) {
    return "ActFirstPoint_" + std::to_string(kind) + "_" +
           std::to_string(std::int32_t(PlayerModel::GetInstance().GetMyUin()));
}

}  // namespace

std::span<const ActivityModel::Route> ActivityModel::routes() {
    using Me = ActivityModel;
    static constexpr Route kRoutes[] = {
        route<SC_TAMBOHALL_ALL_ACTIVITY, &Me::OnQueryAllActivityInfo>,
        route<SC_TAMBOHALL_SPEC_LOGIN_ACTIVITY,
              &Me::OnQueryActivity<ACTIVITY_SPEC_LOGIN, CRspSpecLoginActivity>>,
        route<SC_TAMBOHALL_ACC_LOGIN_ACTIVITY,
              &Me::OnQueryActivity<ACTIVITY_ACC_LOGIN, CRspAccLoginActivity>>,
        route<SC_TAMBOHALL_VIP_LEVEL_ACTIVITY, &Me::OnQueryActivity<ACTIVITY_VIP_LEVEL, CRspVipLvlActivity>>,
        route<SC_TAMBOHALL_CHARGE_ACTIVITY, &Me::OnQueryActivity<ACTIVITY_CHARGE, CRspAccPayActivity>>,
        route<SC_TAMBOHALL_TICKET_ACTIVITY, &Me::OnQueryActivity<ACTIVITY_TICKET, CRspBuyDianQuanActivity>>,
        route<SC_TAMBOHALL_DIAMOND_ACTIVITY, &Me::OnQueryActivity<ACTIVITY_DIAMOND, CRspBuyDiamondActivity>>,
        route<SC_TAMBOHALL_KEY_EXCHANGE_ACTIVITY,
              &Me::OnQueryActivity<ACTIVITY_KEY_EXCHANGE, CRspBexoExchangeActivity>>,
        route<SC_TAMBOHALL_LIMIT_TOTAL_CHARGE_ACTIVITY,
              &Me::OnQueryActivity<ACTIVITY_LIMIT_TOTAL_CHARGE, CRspCommonAccPayActivity>>,
        route<SC_TAMBOHALL_COMMENT_ACTIVITY,
              &Me::OnQueryActivity<ACTIVITY_COMMENT, CRspClientDrivenRewardActivity>>,
    };
    return kRoutes;
}

void ActivityModel::Init() {
    NetModel::Init();
    forgetPlayer();
    m_extras.Start();
    engine::notices().observe(this, NOTIFY_ON_GET_TASK_LIST,
                              [] { engine::notices().post(NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE); });
}

void ActivityModel::Destroy() {
    NetModel::Destroy();
    m_extras.Stop();
    engine::notices().removeAll(this);
}

void ActivityModel::forgetPlayer() {
    m_running.clear();
    m_open.clear();
    m_awaited.clear();
    m_states.clear();
    m_vipLoginDays = 0;
}

// --- questions and claims

void ActivityModel::QueryAllActivityInfo() {
    request(CS_TAMBOHALL_QUERY_ALL_ACTIVITY);
}

void ActivityModel::QueryActivity(int kind, ActivityCommand command, std::int32_t number, AskedBy by) {
    if (by == AskedBy::Screen) m_awaited.insert(kind);
    TaskModel& tasks = TaskModel::GetInstance();
    if (GetActivityCfg(kind).iIsTask != 0)
        return command == ACTIVITY_CLAIM ? tasks.ReqGetTaskReward(number) : tasks.ReqGetTaskList();
    if (command == ACTIVITY_REPORT) m_states[kind].reached = number;
    if (const Kind* asked = findKind(kind)) asked->ask(command, kind, number);
}

// --- answers

void ActivityModel::OnQueryAllActivityInfo(const CRspFetchActivityInfo& answer) {
    m_running.clear();
    for (const ActivityInfo& activity : answer.list_astActivityInfo()) m_running.insert(activity.iActivityID);
    m_open.insert(m_running.begin(), m_running.end());
    const auto isTask = [this](int kind) { return GetActivityCfg(kind).iIsTask != 0; };
    const auto isShop = [](int kind) { return kind == ACTIVITY_TICKET || kind == ACTIVITY_DIAMOND; };
    for (const int kind : m_running)
        if (!isTask(kind) && !isShop(kind)) QueryActivity(kind, ACTIVITY_QUERY, 0, AskedBy::Model);
    if (std::ranges::any_of(m_running, isTask)) TaskModel::GetInstance().ReqGetTaskList();
    engine::notices().post(NOTIFY_ON_ALL_ACTIVITY);
}

template <int kind, class Answer>
void ActivityModel::OnQueryActivity(const Answer& answer) {
    if (answer.iResult != 0) return refuse(kind, answer.iCmdID, answer.iResult);
    m_open.insert(kind);
    m_states[kind] = stateOf(answer);
    if (answer.iCmdID == ACTIVITY_CLAIM) Payments::ReqPurse();
    engine::notices().post(*findKind(kind)->answered);
    m_awaited.erase(kind);
    engine::notices().post(NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE);
}

void ActivityModel::refuse(int kind, std::int32_t command, std::int32_t result) {
    m_awaited.erase(kind);
    const bool isClaim = command == ACTIVITY_CLAIM;
    if (!isClaim) m_open.erase(kind);
    if (isClaim || result != kHasEnded || !findKind(kind)->endsQuietly)
        MessageBoxUILayer::ShowMessage(GetResultInfo(result));
    engine::notices().post(NOTIFY_ON_ACTIVITY_REFUSED, kind);
}

std::string ActivityModel::GetResultInfo(std::int32_t result) {
    constexpr std::int32_t kFirst = 1000, kLast = 1015;
    if (result < kFirst || result > kLast) return textOf("can_not_get_reward", {result});
    return textOf("ActivityGetRewardError" + std::to_string(result - kFirst));
}

// --- what there is

const TActivityCfg& ActivityModel::GetActivityCfg(int kind) const {
    static const TActivityCfg kNone;
    const TActivityCfg* activity = configTable<ActivityCfgLoader>().find(kind);
    return activity ? *activity : kNone;
}

std::vector<const TActivityCfg*> ActivityModel::GetRunningActivities() const {
    std::vector<const TActivityCfg*> running;
    for (const auto& [kind, activity] : configTable<ActivityCfgLoader>().rows())
        if (m_running.contains(kind)) running.push_back(&activity);
    std::ranges::stable_sort(running, {}, [](const TActivityCfg* activity) { return activity->iOrder; });
    return running;
}

std::vector<ItemCount> ActivityModel::GetPackage(std::int32_t package) const {
    std::vector<ItemCount> items;
    const TPackageRewardCfg* found = configTable<PackageRewardCfgLoader>().find(package);
    if (!found) return items;
    for (const auto& reward : found->rewards) items.push_back({reward.iItemID, reward.iCount});
    for (const std::int32_t item : found->itemIDs) items.push_back({item, 1});
    return items;
}

std::vector<std::int32_t> ActivityModel::GetSteps(int kind) const {
    switch (kind) {
        case ACTIVITY_SPEC_LOGIN:
            return {0};  // it is enough to come
        case ACTIVITY_ACC_LOGIN:
            return {3, 6, 9};
        case ACTIVITY_VIP_LEVEL:
            return {3, 6, 9, 12, 15};
        case ACTIVITY_KEY_EXCHANGE:
            return GetActivityCfg(kind).costs;
        default:
            return GetActivityCfg(kind).limits;
    }
}

// --- how far he is

const ActivityState& ActivityModel::GetState(int kind) const {
    static const ActivityState kUnknown;
    const auto state = m_states.find(kind);
    return state == m_states.end() ? kUnknown : state->second;
}

std::vector<Murnel::CQuestInfoDetail> ActivityModel::GetTasks(int kind) const {
    constexpr int kPlaceBits = 0xF, kGroupShift = 8;
    const std::int32_t group = GetActivityCfg(kind).iIsTask;
    const auto& quests = TaskModel::GetInstance().GetQuests();
    std::vector<Murnel::CQuestInfoDetail> tasks;
    for (const auto list :
         {quests.list_astDailyList(), quests.list_astWeeklyList(), quests.list_astAchieveList(),
          quests.list_astActivityList(), quests.list_astLinearList()})
        std::ranges::copy_if(list, std::back_inserter(tasks), [group](const Murnel::CQuestInfoDetail& quest) {
            const TQuestCfg* task = TaskModel::GetTaskCfg(quest.iQuestID);
            return group != 0 && task && task->iType == TQuestCfg::kOfActivity &&
                   task->iActivityKey >> kGroupShift == group;
        });
    std::ranges::stable_sort(tasks, {}, [](const Murnel::CQuestInfoDetail& quest) {
        return TaskModel::GetTaskCfg(quest.iQuestID)->iActivityKey & kPlaceBits;
    });
    return tasks;
}

// Members are invited no more, and grow for two weeks.
bool ActivityModel::GetActOpenState(int kind) const {
    constexpr int kDaysOfGrowth = 13;
    const bool grows = m_vipLoginDays > 0 && m_vipLoginDays <= kDaysOfGrowth;
    if (kind == ACTIVITY_COMMENT || (kind == ACTIVITY_VIP_INVITE && m_vipLoginDays > 0) ||
        (kind == ACTIVITY_VIP_GROW && !grows))
        return false;
    return m_open.contains(kind);
}

void ActivityModel::SetVipLoginDays(int days) {
    m_vipLoginDays = days;
    engine::notices().post(NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE);
}

// --- red points

bool ActivityModel::GetRedPointState(int kind) const {
    if (!m_running.contains(kind)) return false;
    const TActivityCfg& activity = GetActivityCfg(kind);
    if (activity.iIsTask != 0)
        return std::ranges::count(GetTasks(kind), QUEST_REWARD_WAITS,
                                  &Murnel::CQuestInfoDetail::bQuestState) > 0;
    const auto state = m_states.find(kind);
    if (state == m_states.end()) return false;

    constexpr std::size_t kExchangesLookedAt = 4;
    std::vector<std::int32_t> steps = kind == ACTIVITY_CHARGE ? std::vector{6, 30, 100} : GetSteps(kind);
    if (kind == ACTIVITY_KEY_EXCHANGE)
        steps.resize(std::min({steps.size(), activity.limits.size(), kExchangesLookedAt}));
    for (std::size_t prize = 0; prize < steps.size(); ++prize) {
        const int times = kind == ACTIVITY_KEY_EXCHANGE ? activity.limits[prize] : 1;
        if (state->second.reached >= steps[prize] && state->second.timesTaken(prize) < times) return true;
    }
    return false;
}

bool ActivityModel::GetFirstRedPointState(int kind) const {
    return engine::Prefs::truth(firstLookKey(kind), true);
}

void ActivityModel::SetFirstRedPointState(int kind, bool isNew) {
    engine::Prefs::set(firstLookKey(kind), isNew);
    engine::notices().post(NOTIFY_ON_ACTIVITY_RED_POINT_CHANGE);
}

bool ActivityModel::IsNormalActRedPoint() const {
    constexpr int kNormal[] = {ACTIVITY_ACC_LOGIN,    ACTIVITY_CHARGE,     ACTIVITY_VIP_GROW,
                               ACTIVITY_VIP_INVITE,   ACTIVITY_SPEC_LOGIN, ACTIVITY_LIMIT_TOTAL_CHARGE,
                               ACTIVITY_TASK,         ACTIVITY_MORE_TASKS, ACTIVITY_FESTIVAL_TASKS,
                               ACTIVITY_KEY_EXCHANGE, ACTIVITY_MONTH_CARD};
    if (std::ranges::any_of(kNormal, [this](int kind) { return GetActOpenState(kind) && HasNews(kind); }))
        return true;
    const std::int64_t now = TimeModel::GetInstance().GetServerTime();
    return std::ranges::any_of(m_extras.all(), [this, now](const auto& extra) {
        return extra.second.isOpen(now) && GetFirstRedPointState(ACTIVITY_EXTRA + extra.first);
    });
}

bool ActivityModel::IsVipActRedPoint() const {
    return std::ranges::any_of(std::array{ACTIVITY_VIP_LEVEL, ACTIVITY_VIP_GROW},
                               [this](int kind) { return GetActOpenState(kind) && HasNews(kind); });
}

}  // namespace game
